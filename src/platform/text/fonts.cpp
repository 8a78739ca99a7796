/*
 * Decides which face draws a text, and which one steps in for a character that this face lacks.
 * `typeface` looks up a family and marks the styles that must be simulated. `fallback` searches
 * the system faces, then the computer's own fonts, then the registered families, and remembers the
 * result, so registering a device or system face has to empty that memory. System faces are read
 * from the install folder at first need, unless one was registered before.
 */
#include "platform/text/fonts.h"

#include <algorithm>
#include <set>

#include "platform/core/missing.h"
#include "platform/device/device_info.h"
#include "platform/files/file.h"
#include "platform/text/desktop_fonts.h"
#include "platform/text/font_face.h"

namespace platform {

namespace {

/// The family's name without a word such as "Regular".
std::string_view stem(std::string_view family) {
  // The longer ending comes first, or "Sans-Regular" would become "Sans-" instead of "Sans".
  for (std::string_view plain : {"-Regular", "Regular"}) {
    if (family.ends_with(plain)) return family.substr(0, family.size() - plain.size());
  }
  return family;
}

/// Whether two font files have the same content. They begin with the checksums of all their parts, so what follows
/// need not be read.
bool same(ByteView one, ByteView other) {
  constexpr std::size_t CHECKSUMS = 1024;
  auto length = std::min(one.size(), CHECKSUMS);
  return one.size() == other.size() && std::ranges::equal(one.first(length), other.first(length));
}

// Every miss is passed to `Missing`, but the debug line appears once for each name.
void logMissing(const std::string& family) {
  Missing::note(Missing::FONT, family);
  static std::set<std::string> logged;
  if (logged.insert(family).second) debugOutput("there is no font \"" + family + "\"");
}

}  // namespace

/// The bytes of a font file, and what keeps them in memory.
struct FontRegistry::FontFile {
  explicit FontFile(const File& file) {
    auto shipped = std::make_shared<const ShippedBytes>(file.path());
    bytes = shipped->view();
    owner = shipped;
  }
  explicit FontFile(Bytes file) {
    // The bytes move to their final place before the view is taken, so the view stays valid as
    // long as `owner` does.
    auto kept = std::make_shared<const Bytes>(std::move(file));
    bytes = *kept;
    owner = kept;
  }
  // The face shares `owner`, so it can outlive this object, which is only a temporary during
  // registration.
  Ref<FontFace> face() const { return std::make_shared<FontFace>(bytes, owner); }

  ByteView bytes;
  std::shared_ptr<const void> owner;
};

FontRegistry::FontRegistry() = default;
FontRegistry::~FontRegistry() = default;

void FontRegistry::registerDeviceFont(const std::string& family, const File& file) {
  add(family, FontFile(file));
}

void FontRegistry::registerDeviceFont(const std::string& family, std::vector<std::uint8_t> file) {
  add(family, FontFile(std::move(file)));
}

void FontRegistry::add(const std::string& family, const FontFile& file) {
  // Families with the same file share a face, so that letters are drawn only once.
  auto known = std::ranges::find_if(deviceFonts_,
                                    [&](const auto& font) { return same(font.second->file(), file.bytes); });
  // Bytes that are no font throw here, before the tables change.
  auto face = known != deviceFonts_.end() ? known->second : file.face();
  // Must run before the assignment below, which creates the entry. A family registered again keeps
  // its old place in the order.
  if (!deviceFonts_.contains(family)) order_.push_back(family);
  deviceFonts_[family] = std::move(face);
  fallbacks_.clear();
}

std::vector<FontRegistry::Face> FontRegistry::deviceFonts() const {
  std::vector<Face> faces;
  for (const auto& name : order_) {
    // `add` enters each name in both tables, so the search cannot fail.
    const auto& face = *deviceFonts_.find(name)->second;
    faces.push_back({name, face.style(), face.type()});
  }
  return faces;
}

void FontRegistry::registerSystemFont(std::vector<std::uint8_t> file) {
  systemFonts_.push_back(FontFile(std::move(file)).face());
  // Keeps `systemFonts` from reading the folder later. If it was read already, the new face simply
  // follows those faces.
  systemFontsRead_ = true;
  fallbacks_.clear();
}

const std::vector<Ref<FontFace>>& FontRegistry::systemFonts() {
  if (!systemFontsRead_) {
    // Set before the loop, so an empty folder is not listed again at every call.
    systemFontsRead_ = true;
    for (const auto& file : File::install("embeds/fonts/system").list()) {
      guarded([&] { systemFonts_.push_back(FontFile(file).face()); });
    }
  }
  return systemFonts_;
}

void FontRegistry::registerBitmapFont(const std::string& name, Ref<BitmapFont> font) {
  bitmapFonts_[name] = std::move(font);
}

Ref<BitmapFont> FontRegistry::getBitmapFont(std::string_view name) const {
  auto found = bitmapFonts_.find(name);
  return found == bitmapFonts_.end() ? nullptr : found->second;
}

Typeface FontRegistry::typeface(const std::string& family, bool bold, bool italic) {
  auto complete = [&](Ref<FontFace> face) {
    return Typeface{face, bold && !face->bold(), italic && !face->italic()};
  };
  auto found = deviceFonts_.find(family);
  if (found != deviceFonts_.end()) {
    if (!bold && !italic) return {found->second};
    std::string_view cut = bold && italic ? "BoldItalic" : bold ? "Bold" : "Italic";
    for (std::string_view joint : {"", "-"}) {
      // For a bold "Sans-Regular" this tries "SansBold", then "Sans-Bold". Bold and italic
      // together look only for a "BoldItalic" face; without one, the family's own face is used and
      // the styles it lacks are simulated.
      auto own = deviceFonts_.find(std::string(stem(family)) + std::string(joint) + std::string(cut));
      if (own != deviceFonts_.end()) return complete(own->second);
    }
    return complete(found->second);
  }

  if (family != SYSTEM) logMissing(family);
  // The name only steers the choice of a system face. `complete` looks at `bold` alone, so an
  // unknown "Sans Bold" is not thickened if all system faces are regular.
  bool wantsBold = bold || family.find("Bold") != family.npos || family.find("Black") != family.npos;
  const auto& system = systemFonts();
  auto best = std::ranges::find_if(system, [&](const auto& face) { return face->bold() == wantsBold; });
  if (best == system.end()) best = system.begin();
  if (best != system.end()) return complete(*best);
  return order_.empty() ? Typeface{} : complete(deviceFonts_.find(order_.front())->second);
}

Typeface FontRegistry::fallback(char32_t character, const Typeface& wanted) {
  bool bold = wanted.thicken || (wanted.face && wanted.face->bold());
  // The lowest bit separates bold from normal: character 65 has the keys 130 and 131. Slant is
  // left out, since it is copied from each request. A search without result is remembered too, as
  // null.
  auto [entry, isNew] = fallbacks_.try_emplace(std::uint64_t(character) << 1 | std::uint64_t(bold));
  if (isNew) {
    auto consider = [&](const Ref<FontFace>& face) {
      if (!face->has(character)) return;
      // The first face with the character wins, unless a later one has the wanted weight and the
      // first has not.
      if (!entry->second || (face->bold() == bold && entry->second->bold() != bold)) entry->second = face;
    };
    for (const auto& face : systemFonts()) consider(face);
    if (!entry->second) {
      if (!desktopFonts_) desktopFonts_ = std::make_unique<DesktopFonts>();
      entry->second = desktopFonts_->find(character, bold);
    }
    if (!entry->second) {
      for (const auto& name : order_) consider(deviceFonts_.find(name)->second);
    }
    // This face lacks the character, but can still draw its box for missing ones.
    if (!entry->second && !systemFonts().empty()) entry->second = systemFonts().front();
  }
  const auto& face = entry->second;
  bool picture = character >= 0x1F000;  // emoji are never drawn in bold, because they would become unreadable
  return face ? Typeface{face, bold && !face->bold() && !picture, wanted.slant} : Typeface{};
}

}  // namespace platform
