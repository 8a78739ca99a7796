/*
 * Shows dictionary texts in fields that can be refreshed together, for example after a change of
 * language. The first `key` puts a field into the list of `DynamicText`, and `update` then makes
 * each listed field build its text again from key, parameters, prefix and suffix. The list holds
 * plain pointers, so a field has to leave it before it is destroyed. The file also replaces fonts
 * for Cyrillic locales and builds such fields for components.
 */
#include "view/text/dynamic_text.h"

#include <algorithm>

#include "domain/player/player_info.h"
#include "qorbin/log/utils.h"
#include "view/component.h"

namespace view {

DynamicTextField::~DynamicTextField() {
  // The list does not own its fields, and a pointer left behind would dangle at the next `update`.
  // There may be no list any more, hence the null check.
  if (auto* all = DynamicText::ME.peek()) std::erase(all->fields_, this);
}

DynamicTextField* DynamicTextField::key(const std::string& key) {
  if (key.empty()) return this;
  bool first = key_.empty();
  key_ = key;
  // Only the first key lists the field and shows the text. After `key("A")`, a call of `key("B")`
  // just stores "B", so the field is never listed twice.
  if (first) {
    DynamicText::ME->fields_.push_back(this);
    updateDictio();
  }
  return this;
}

DynamicTextField* DynamicTextField::params(Dictio::Params params) {
  params_ = std::move(params);
  updateDictio();
  return this;
}

DynamicTextField* DynamicTextField::uppercase(bool on) {
  uppercase_ = on;
  return this;
}

DynamicTextField* DynamicTextField::addPrefix(const std::string& text) {
  if (text.empty()) return this;
  prefix_ += text;
  updateDictio();
  return this;
}

DynamicTextField* DynamicTextField::addSuffix(const std::string& text) {
  if (text.empty()) return this;
  suffix_ += text;
  updateDictio();
  return this;
}

void DynamicTextField::updateDictio() {
  std::string shown;
  if (!key_.empty()) shown = uppercase_ ? Dictio::upper(key_, params_) : Dictio::get(key_, params_);
  // The base class is named explicitly, because this class's own `text` throws. Without a key only
  // prefix and suffix are shown.
  MorveskTextField::text(prefix_ + shown + suffix_);
}

void DynamicTextField::text(std::string) {
  throw MorveskError("do not set text directly, use function key() instead");
}

void DynamicTextField::dispose() {
  std::erase(DynamicText::ME->fields_, this);
  MorveskTextField::dispose();
}

void DynamicText::update() {
  Utils::print("UPDATING DICTIO");
  // `updateDictio` must not add or remove fields, since that would invalidate this loop.
  for (auto* field : fields_) field->updateDictio();
}

std::string FontResolver::resolveFontName(const std::string& name) {
  static constexpr std::string_view latinOnly[] = {
      "IowanBlack",     "ClarendonBlkBT",    "KanitSemiBold",   "AvenirNextLTPro",
      "SourceSansBold", "BalooTammaRegular", "SourceSansBlack", "HawaiianAlohaBtnBold",
      "OswaldBold",     "MontserratBold",    "BoogalooRegular"};
  auto* locale = PlayerInfo::ME->translationLocale;
  // The name must match exactly, including capitals. Without a locale the font stays as it is.
  bool replaced = locale && locale->cyrillic && std::ranges::find(latinOnly, name) != std::end(latinOnly);
  return replaced ? "PTSans-Bold" : name;
}

// --- the builders of components

Ref<DynamicTextField> Component::createDynamicText(int width, int height, const std::string& key,
                                                   bool uppercase, const std::string& fontName,
                                                   const Props& props1, const Props& props2,
                                                   const Props& props3) const {
  guardSize("DynamicTextField", width, height);
  auto field = make<DynamicTextField>(width, height, "", fontName, -1);
  field->blendMode(BlendMode::NORMAL);
  setDynamics(field, props1, props2, props3);
  // `uppercase` has to come before `key`: it only sets a flag, and the first `key` builds the text
  // with it. With an empty key the field is not listed.
  field->uppercase(uppercase)->key(key);
  return field;
}

Ref<DynamicTextField> Component::addDynamicText(int width, int height, const std::string& key, bool uppercase,
                                                const std::string& fontName, const Props& props1,
                                                const Props& props2, const Props& props3) {
  auto field = createDynamicText(width, height, key, uppercase, fontName, props1, props2, props3);
  addChild(field);
  return field;
}

}  // namespace view
