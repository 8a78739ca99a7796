/*
 * Fills `Dictio` from text tables that are installed with the program, one file per language code.
 * `StaticDictio_en_US` supplies the full English table, and the two `initiate` methods supply
 * small tables for the first screens, which replace texts that are already there.
 */
#include "varlo/texts/static_dictio.h"

#include <utility>

#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "domain/texts/locale.h"
#include "domain/texts/locale_manager.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "platform/files/text_table.h"

namespace varlo {

namespace {

struct EnglishTable : Object {
  static inline Singleton<EnglishTable> ME;

  // Shared by `load` and `reload`, so a `load` after either of them does nothing.
  bool loaded = false;
};

File shippedTexts(const std::string& folder, const Locale& language) {
  return File::install(folder).resolve(language.code);
}

void putTexts(const File& file, bool replace) {
  for (auto& [key, text] : readTextTable(file)) {
    if (replace || !Dictio::contains(key)) Dictio::put(std::move(key), std::move(text));
  }
}

/// Loads texts in the first of these languages that the folder has, or in English.
void putFirstTexts(const std::string& folder, std::initializer_list<const Locale*> languages) {
  // The order is the preference: the exact locale before its base locale. Only one file is read,
  // so texts of two languages are not mixed.
  for (const auto* language : languages) {
    if (File own = shippedTexts(folder, *language); own.exists()) return putTexts(own, true);
  }
  putTexts(shippedTexts(folder, Locale::en_US), true);
}

}  // namespace

void StaticDictio_en_US::load() {
  if (std::exchange(EnglishTable::ME->loaded, true)) return;
  // Existing texts are replaced only as long as `everLoaded` is false.
  putTexts(shippedTexts("texts", Locale::en_US), !DictionCommand::ME->everLoaded);
}

void StaticDictio_en_US::reload() {
  EnglishTable::ME->loaded = true;
  putTexts(shippedTexts("texts", Locale::en_US), true);
}

const Locale& deviceLocale() {
  std::string code = DeviceInfo::ME->languages().front();
  // Turns a code like "pt-BR" into "pt_BR" before it is looked up.
  if (auto dash = code.find('-'); dash != code.npos) code[dash] = '_';
  const auto* known = LocaleManager::ME->resolve(code);
  return known ? *known : Locale::en_US;
}

void SinglesStaticDictios::initiate(const Locale& locale) {
  putFirstTexts("texts/first", {&locale.baseLocale()});
}

void MobStaticDictios::initiate(const Locale& locale) {
  putFirstTexts("texts/first_rooms", {&locale, &locale.baseLocale()});
}

}  // namespace varlo
