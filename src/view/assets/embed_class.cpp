/*
 * Expands rows of names and endings into a list of members, and turns a member back into a path
 * when its file is read.
 */
#include "view/assets/embed_class.h"

#include <algorithm>

#include "platform/files/file.h"

namespace view {

namespace {
/// Which ending of a member's name stands for which file extension: "SheetATexture" is a .png.
constexpr std::pair<std::string_view, std::string_view> endings[] = {
    {"Texture", ".png"}, {"Bitmap", ".png"}, {"XML", ".xml"}, {"Pex", ".pex"}, {"Bytes", ""}, {"", ".mp3"}};
}  // namespace

EmbedClass::EmbedClass(std::string name, std::string folder, const std::vector<Family>& families)
    : name_(std::move(name)), folder_(std::move(folder)) {
  for (const auto& family : families) {
    for (std::size_t i = 0; i < family.names.size(); ++i) {
      for (auto ending : family.endings) {
        members_.push_back(std::string(family.names[i]) + std::string(ending));
        // All endings of one name share its file. at() throws when a row that names files has
        // fewer of them than names.
        if (!family.files.empty()) files_[members_.back()] = folder_ + "/" + std::string(family.files.at(i));
      }
    }
  }
}

bool EmbedClass::has(std::string_view member) const {
  return std::ranges::find(members_, member) != members_.end();
}

std::string EmbedClass::file(std::string_view member) const {
  if (auto named = files_.find(member); named != files_.end()) return named->second;
  // The first match wins. The empty ending stands last and matches anything, so the search cannot
  // fail: "introBytes" gives "intro" without an extension, and "click" gives "click.mp3".
  auto ending = std::ranges::find_if(endings, [&](const auto& e) { return member.ends_with(e.first); });
  return folder_ + "/" + std::string(member.substr(0, member.size() - ending->first.size())) +
         std::string(ending->second);
}

Bytes EmbedClass::create(std::string_view member) const { return File::install(file(member)).read(); }

}  // namespace view
