#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace qorbin {

/// Reads and writes the "version" entry of a small file of `name=value` entries in the storage folder. All
/// other entries are kept.
class IOTextFile {
 public:
  IOTextFile() = delete;

  static void write(const std::string& file, std::string_view version);
  /// The file's "version" entry, or "" when the file is missing or damaged.
  static std::optional<std::string> read(const std::string& file);
  static void remove(const std::string& file);
};

}  // namespace qorbin
