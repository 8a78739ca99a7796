#pragma once

#include "domain/texts/dictio.h"
#include "view/text/text_field.h"

namespace view {

/// A text of the dictionary: `field->uppercase(true)->key("Stake")->addSuffix(" 1")`.
class DynamicTextField : public MorveskTextField {
 public:
  using MorveskTextField::MorveskTextField;
  ~DynamicTextField() override;

  /// The first key shows its text at once; a later one shows with the next change.
  DynamicTextField* key(const std::string& key);
  DynamicTextField* params(Dictio::Params params);
  DynamicTextField* uppercase(bool on);  ///< shows with the next change
  DynamicTextField* addPrefix(const std::string& text);
  DynamicTextField* addSuffix(const std::string& text);
  void removePrefix() { prefix_.clear(); }  ///< shows with the next change, as the next
  void removeSuffix() { suffix_.clear(); }

  void updateDictio();

  /// Refuses: the text is that of the key.
  void text(std::string value) override;
  using MorveskTextField::text;
  void dispose() override;

 private:
  std::string key_;
  Dictio::Params params_;
  bool uppercase_ = false;
  std::string prefix_;
  std::string suffix_;
};

/// All texts of the dictionary that are on screen.
class DynamicText : public Object {
 public:
  static inline One<DynamicText> ME;

  /// Shows them in the current language.
  void update();

 private:
  friend DynamicTextField;
  std::vector<DynamicTextField*> fields_;
};

/// Display fonts that have no Cyrillic letters give way to one that has them.
class FontResolver {
 public:
  static std::string resolveFontName(const std::string& name);
};

}  // namespace view
