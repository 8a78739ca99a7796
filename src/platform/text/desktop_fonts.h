#pragma once

#include <map>
#include <string>
#include <utility>

#include "platform/core/object.h"

namespace platform {

class FontFace;

/// The fonts that are installed on this computer. They draw the scripts for which the program ships no font,
/// such as Chinese. Looking them up for the first time takes some milliseconds, so do it only when one is
/// needed.
class DesktopFonts {
 public:
  DesktopFonts();
  ~DesktopFonts();
  DesktopFonts(const DesktopFonts&) = delete;

  /// The face that the desktop itself would choose for this character. Null when it has none.
  Ref<FontFace> find(char32_t character, bool bold);

 private:
  struct Catalogue;
  std::unique_ptr<Catalogue> catalogue_;
  /// the faces in use, by file and number; null for a file that cannot be drawn
  std::map<std::pair<std::string, int>, Ref<FontFace>> faces_;
};

}  // namespace platform
