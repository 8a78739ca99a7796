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
    /// the file for each entry of `names`, in the same order, such as "chip6.mtl" for "chipMtl"; empty if the
    /// files are called like the entries
    std::vector<std::string_view> files;
  };
  EmbedClass(std::string name, std::string folder, const std::vector<Family>& families);

  const std::string& name() const { return name_; }
  const std::vector<std::string>& members() const { return members_; }
  bool has(std::string_view member) const;
  /// Returns the path of a file that ships with the program. For "SheetATexture" it is "embeds/SheetA.png" in
  /// the install folder.
  std::string file(std::string_view member) const;
  /// Reads a file that ships with the program, such as "SheetA.png" for "SheetATexture" and "SheetA.xml" for
  /// "SheetAXML". Throws when the file cannot be read.
  Bytes create(std::string_view member) const;

  /// Calls the function for each texture in this table of files, and passes two names, such as
  /// "SheetATexture" and "SheetA". The short name helps to find related files, such as "SheetAXML".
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
  /// files whose path does not follow from their name, such as {"chipMtlBytes", "embeds/scene3d/chip6.mtl"}
  std::map<std::string, std::string, std::less<>> files_;
};

}  // namespace view
