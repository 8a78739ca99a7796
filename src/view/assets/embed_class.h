#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/bytes.h"
#include "view/base.h"

namespace view {

/// A table of files that ship with the program. Each row has names and endings. Every name with every ending
/// is a member of the table, and stands for one file. The ending says what kind of file it is:
///
///   const EmbedClass CommonAssetEmbeds{
///       "CommonAssetEmbeds", "embeds",
///       {{{"SheetA", "SheetC"}, {"XML", "Texture"}}, {{"ZuvFeedBgPattern"}, {"Bitmap"}}}};
///
/// "SheetAXML" and "SheetATexture" are an atlas, "…Pex" and "…Texture" a particle effect, "…Bitmap" a picture
/// and "…Bytes" anything else. A name without an ending is a sound. The file of "SheetATexture" is called
/// "SheetA.png", unless the row gives another name.
class EmbedClass {
 public:
  struct Family {
    std::vector<std::string_view> names;
    std::vector<std::string_view> endings{""};
    /// a file name with its extension for each of `names`, in the same order; empty when the files are called
    /// like `names`
    std::vector<std::string_view> files;
  };
  EmbedClass(std::string name, std::string folder, const std::vector<Family>& families);

  const std::string& name() const { return name_; }
  const std::vector<std::string>& members() const { return members_; }
  bool has(std::string_view member) const;
  /// The path of a member's file, below the install folder.
  std::string file(std::string_view member) const;
  /// Reads the file that the table lists under this name. Throws when that fails.
  Bytes create(std::string_view member) const;

  /// Calls the function for every texture of the table. It gets the member's name, such as "SheetATexture",
  /// and the same name without "Texture", with which the names of the texture's other files begin.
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
  /// the paths of the files that are named in `Family::files`, by member
  std::map<std::string, std::string, std::less<>> files_;
};

}  // namespace view
