#include "varlo/texts/static_dictio.h"

#include <utility>

#include "domain/texts/dictio.h"
#include "domain/texts/diction.h"
#include "domain/texts/locale.h"
#include "platform/files/file.h"
#include "platform/files/text_table.h"

namespace varlo {

namespace {

struct EnglishTable : Object {
  static inline One<EnglishTable> ME;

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

}  // namespace

void StaticDictio_en_US::load() {
  if (std::exchange(EnglishTable::ME->loaded, true)) return;
  putTexts(shippedTexts("texts", Locale::en_US), !DictionCommand::ME->everLoaded);
}

void StaticDictio_en_US::reload() {
  EnglishTable::ME->loaded = true;
  putTexts(shippedTexts("texts", Locale::en_US), true);
}

void SinglesStaticDictios::initiate(const Locale& locale) {
  File own = shippedTexts("texts/first", locale.baseLocale());
  putTexts(own.exists() ? own : shippedTexts("texts/first", Locale::en_US), true);
}

}  // namespace varlo
