#pragma once

#include "domain/texts/dictio.h"
#include "view/text/text_field.h"

namespace view {

/// Shows a text of the dictionary: `field->uppercase(true)->key("Stake")->addSuffix(" 1")`.
class DynamicTextField : public MorveskTextField {
 public:
  using MorveskTextField::MorveskTextField;
  ~DynamicTextField() override;

  /// Sets which text of the dictionary is shown. To replace a text that is already on the screen, call
  /// `updateDictio` afterwards.
  DynamicTextField* key(const std::string& key);
  DynamicTextField* params(Dictio::Params params);
  /// Whether the dictionary's text is shown in capitals. The screen changes only at the next `updateDictio`,
  /// which `params`, `addPrefix` and `addSuffix` call.
  DynamicTextField* uppercase(bool on);
  DynamicTextField* addPrefix(const std::string& text);
  DynamicTextField* addSuffix(const std::string& text);
  /// `removePrefix` and `removeSuffix` do not update the screen. It shows the old prefix or suffix until the
  /// next `updateDictio`.
  void removePrefix() { prefix_.clear(); }
  void removeSuffix() { suffix_.clear(); }

  void updateDictio();

  /// Setting the text throws an error. The field shows a text of the dictionary, so call `key` instead.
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

/// All fields on screen that show a text of the dictionary.
class DynamicText : public Object {
 public:
  static inline Singleton<DynamicText> ME;

  /// Shows the text of each `DynamicTextField` again, in the current language.
  void update();

 private:
  friend DynamicTextField;
  std::vector<DynamicTextField*> fields_;
};

/// Replaces display fonts that lack Cyrillic letters by one that has them.
class FontResolver {
 public:
  static std::string resolveFontName(const std::string& name);
};

}  // namespace view
