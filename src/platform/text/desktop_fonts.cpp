#include "platform/text/desktop_fonts.h"

#include <fontconfig/fontconfig.h>

#include "platform/core/error.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "platform/text/font_face.h"

namespace platform {

namespace {

bool is(FcPattern* font, const char* property) {
  FcBool value = FcFalse;
  return FcPatternGetBool(font, property, 0, &value) == FcResultMatch && value;
}

}  // namespace

/// All fonts of the computer. Those that fit the player's language best come first.
struct DesktopFonts::Catalogue {
  Catalogue()
      : config(FcInitLoadConfigAndFonts()), normal(sorted(FC_WEIGHT_REGULAR)), bold(sorted(FC_WEIGHT_BOLD)) {}
  ~Catalogue() {
    for (FcFontSet* set : {normal, bold}) {
      if (set) FcFontSetDestroy(set);
    }
    if (config) FcConfigDestroy(config);
  }

  FcFontSet* sorted(int weight) const {
    if (!config) return nullptr;
    FcPattern* wish = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, "sans-serif", FC_WEIGHT, FcTypeInteger,
                                     weight, FC_OUTLINE, FcTypeBool, FcTrue, nullptr);
    FcConfigSubstitute(config, wish, FcMatchPattern);
    FcDefaultSubstitute(wish);
    FcResult result{};
    FcFontSet* set = FcFontSort(config, wish, FcFalse, nullptr, &result);
    FcPatternDestroy(wish);
    return set;
  }

  FcConfig* config;
  FcFontSet* normal;
  FcFontSet* bold;
};

DesktopFonts::DesktopFonts() : catalogue_(std::make_unique<Catalogue>()) {}
DesktopFonts::~DesktopFonts() = default;

Ref<FontFace> DesktopFonts::find(char32_t character, bool bold) {
  const FcFontSet* set = bold ? catalogue_->bold : catalogue_->normal;
  for (int i = 0; set && i < set->nfont; ++i) {
    FcPattern* font = set->fonts[i];
    FcCharSet* characters = nullptr;
    FcChar8* path = nullptr;
    int number = 0;
    if (FcPatternGetCharSet(font, FC_CHARSET, 0, &characters) != FcResultMatch ||
        !FcCharSetHasChar(characters, character) ||
        FcPatternGetString(font, FC_FILE, 0, &path) != FcResultMatch ||
        FcPatternGetInteger(font, FC_INDEX, 0, &number) != FcResultMatch) {
      continue;
    }
    // Only outlines can be drawn, in one colour. A variable font is listed as a whole, and then again with each
    // of its weights, which are what is wanted here.
    if (!is(font, FC_OUTLINE) || is(font, FC_COLOR) || is(font, FC_VARIABLE)) continue;
    std::string file = reinterpret_cast<const char*>(path);
    auto [entry, isNew] = faces_.try_emplace({file, number});
    if (isNew) {
      try {
        // map the file, as those of the program: an update of the system replaces it, but never changes it
        auto bytes = std::make_shared<const ShippedBytes>(file);
        entry->second = std::make_shared<FontFace>(bytes->view(), bytes, number);
      } catch (const Error& error) {
        debugOutput("the font " + file + " cannot be used: " + error.what());
      }
    }
    if (entry->second && entry->second->has(character)) return entry->second;
  }
  return nullptr;
}

}  // namespace platform
