/*
 * Gives the program the folder it used under a former name, by renaming it to the storage path or
 * else pointing `Folders` at the old place. It has to run before anything creates the storage
 * folder, because an existing one ends the work at once.
 */
#include "platform/files/former_storage.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "platform/files/file.h"

namespace platform {

void inheritStorage(std::string_view formerName, std::initializer_list<std::string_view> signs) {
  auto& storage = Folders::ME->storage;
  auto former = storage.parent_path() / formerName;
  std::error_code error;
  auto isThere = [&](std::string_view sign) {
    return std::filesystem::is_regular_file(former / sign, error);
  };
  if (std::filesystem::exists(storage, error) || !std::ranges::all_of(signs, isThere)) return;

  int folder = ::open(former.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  // Only a lock held elsewhere blocks the move, so that a running program keeps its paths.
  bool claimed = ::flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  if (!claimed) std::filesystem::rename(former, storage, error);
  ::close(folder);
  if (std::filesystem::exists(former, error)) storage = former;
}

}  // namespace platform
