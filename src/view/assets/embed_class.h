#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/bytes.h"
#include "view/base.h"

namespace view {

/// A table of files that ship with the program. Each family of members stands for its names with each of its
/// endings, and the ending says what a member is:
///
///   const EmbedClass CommonAssetEmbeds{
///       "CommonAssetEmbeds", "embeds",
///       {{{"SheetA", "SheetC"}, {"XML", "Texture"}}, {{"ZuvFeedBgPattern"}, {"Bitmap"}}}};
///
/// "SheetAXML" and "SheetATexture" are an atlas, "…Pex" and "…Texture" a particle effect, "…Bitmap" a picture
/// and "…Bytes" anything else. A name without an ending is a sound. Files are named like their members, or as
/// the family says.
class EmbedClass {
 public:
  struct Family {
    std::vector<std::string_view> names;
    std::vector<std::string_view> endings{""};
    std::vector<std::string_view> files;  ///< one for each name, when they are named otherwise
  };
  EmbedClass(std::string name, std::string folder, const std::vector<Family>& families);

  const std::string& name() const { return name_; }
  const std::vector<std::string>& members() const { return members_; }
  bool has(std::string_view member) const;
  /// The file behind a member, below the install folder.
  std::string file(std::string_view member) const;
  /// A fresh copy of its content. Throws when it cannot be read.
  Bytes create(std::string_view member) const;

  /// Calls back with every member whose name contains "Texture", as the name without that word.
  template <class F>
  void eachTexture(F&& f) const {
    constexpr std::string_view word = "Texture";
    for (const auto& member : members_) {
      if (auto at = member.find(word); at != std::string::npos)
        f(member, std::string(member).erase(at, word.size()));
    }
  }

 private:
  std::string name_;
  std::string folder_;
  std::vector<std::string> members_;
  std::map<std::string, std::string, std::less<>> files_;  ///< of the members that are named otherwise
};

}  // namespace view
