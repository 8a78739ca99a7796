/*
 * Cuts a file's bytes at the zero bytes into pairs, kept in file order with duplicate keys.
 */
#include "platform/files/text_table.h"

#include <string_view>

namespace platform {

std::vector<std::pair<std::string, std::string>> readTextTable(const File& file) {
  Bytes bytes = file.read();
  std::string_view rest = textOf(bytes);
  std::vector<std::pair<std::string, std::string>> table;
  for (auto gap = rest.find('\0'); gap != rest.npos; gap = rest.find('\0')) {
    auto end = rest.find('\0', gap + 1);
    // From "a\0b\0c\0d" the pair a, b is kept, but c is dropped because no zero byte ends its
    // text.
    if (end == rest.npos) break;
    table.emplace_back(rest.substr(0, gap), rest.substr(gap + 1, end - gap - 1));
    rest.remove_prefix(end + 1);
  }
  return table;
}

}  // namespace platform
