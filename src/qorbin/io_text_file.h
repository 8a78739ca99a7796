#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace qorbin {

/// The "version" entry of a small file of `name=value` entries in the storage folder. The other entries
/// belong to others and stay as they are.
class IOTextFile {
 public:
  IOTextFile() = delete;

  static void write(const std::string& file, std::string_view version);
  /// "" when there is no such file or it cannot be read, nothing when it has no version.
  static std::optional<std::string> read(const std::string& file);
  static void remove(const std::string& file);
};

}  // namespace qorbin
