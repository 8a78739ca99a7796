#include "platform/files/file.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <latch>
#include <map>
#include <system_error>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "platform/core/clock.h"
#include "platform/core/worker.h"

namespace platform {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view NEW_ENDING = ".new";

[[noreturn]] void fail(const char* act, const fs::path& path, int code = errno) {
  throw Error(std::string("cannot ") + act + " " + path.filename().string() + ": " +
              std::generic_category().message(code));
}

/// An open file.
class Handle {
 public:
  Handle() = default;
  Handle(const fs::path& path, int flags) : id_(::open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
  Handle(Handle&& other) noexcept : id_(std::exchange(other.id_, -1)) {}
  Handle& operator=(Handle other) noexcept {
    std::swap(id_, other.id_);
    return *this;
  }
  ~Handle() {
    if (id_ >= 0) ::close(id_);
  }

  explicit operator bool() const { return id_ >= 0; }
  int id() const { return id_; }
  bool flush() const { return ::fdatasync(id_) == 0; }

  bool write(ByteView bytes) const {
    while (!bytes.empty()) {
      auto written = ::write(id_, bytes.data(), bytes.size());
      if (written < 0 && errno == EINTR) continue;
      if (written <= 0) return false;
      bytes = bytes.subspan(static_cast<std::size_t>(written));
    }
    return true;
  }

 private:
  int id_ = -1;
};

/// Writes to a hidden file first and then renames it, so that the old file is replaced in one step. With
/// `whole`, not even a power cut leaves half a file.
Handle replace(const fs::path& path, ByteView content, bool whole) {
  File(path.parent_path()).createFolder();
  fs::path fresh = path.parent_path() / ("." + path.filename().string() + std::string(NEW_ENDING));
  Handle file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
  if (!file) fail("write", path);
  bool written = file.write(content) && (!whole || file.flush());
  if (!written || ::rename(fresh.c_str(), path.c_str()) != 0) {
    int code = errno;
    ::unlink(fresh.c_str());
    fail("write", path, code);
  }
  return file;
}

/// The same, and waits until not even a power cut can restore the old file.
void replaceForGood(const fs::path& path, ByteView content) {
  replace(path, content, true);
  Handle folder(path.parent_path(), O_RDONLY);
  if (!folder || ::fsync(folder.id()) != 0) fail("settle", path);
}

/// Waits for the disk on a thread of its own, so that the picture never does.
class Disk : public Worker {
 public:
  static inline Singleton<Disk> ME;
  Disk() : Worker(1) {}
  ~Disk() override {
    ending_ = true;
    finish();
  }

  /// Begins to write a new file to the disk. Waiting for each one would make unpacking hundreds of files slow.
  /// Instead, `replace` waits for all of them together.
  void add(Handle file) {
    auto added = std::make_shared<Handle>(std::move(file));
    run([this, added] {
      ::sync_file_range(added->id(), 0, 0, SYNC_FILE_RANGE_WRITE);
      auto& place = underway_[next_++ % underway_.size()];
      settle(place);
      place = std::move(*added);
      return 0;
    });
  }
  /// Replaces a file when all that were added before are on the disk. So an updated list of files never names a
  /// new file that a power cut could still destroy. Leaves out what newer content replaces, unless somebody
  /// waits for the answer.
  void replace(const fs::path& path, std::string content, const Callback<const std::string&>& answer) {
    auto& due = due_[path];
    ++due.writes;
    auto outdated = std::make_shared<std::atomic<bool>>(false);
    if (auto older = std::exchange(due.outdated, answer ? nullptr : outdated)) *older = true;
    auto write = [this, path, content = std::move(content), outdated] {
      if (*outdated) return 0;
      for (auto& other : underway_) settle(other);
      if (std::exchange(lost_, false))
        throw Error("cannot write what " + path.filename().string() + " names");
      replaceForGood(path, bytesOf(content));
      return 0;
    };
    run(std::move(write), {this, [this, path, answer](const std::string& problem) {
                             if (--due_[path].writes == 0) due_.erase(path);
                             if (answer) return answer(problem);
                             if (!problem.empty()) reportUncaught(Error(problem));
                           }});
  }
  /// Whether a file will be replaced that is at this path or below it.
  bool replaces(const fs::path& path) const {
    auto next = due_.lower_bound(path);  // what lies below a path comes right after it
    return next != due_.end() && std::ranges::mismatch(path, next->first).in1 == path.end();
  }
  /// Waits until everything is done that was given before.
  void finish() {
    std::latch done(1);
    run([&done] {
      done.count_down();
      return 0;
    });
    done.wait();
  }

 private:
  void settle(Handle& file) {
    if (file && !ending_ && !file.flush()) lost_ = true;
    file = {};
  }

  struct Due {
    int writes = 0;                               ///< how many have not been answered
    std::shared_ptr<std::atomic<bool>> outdated;  ///< makes the last one needless; null when it is awaited
  };
  std::map<fs::path, Due> due_;

  // Only the thread uses these.
  std::array<Handle, 128> underway_;  ///< new files whose content may not be on the disk yet
  std::size_t next_ = 0;
  bool lost_ = false;  ///< one of them could not be written

  /// Whether the program ends. Then it does not wait for new files any more, or it would seem to hang on a
  /// slow disk. If a power cut destroys one now, the next start finds it damaged and downloads it again.
  std::atomic<bool> ending_ = false;
};

/// A file that the `Worker` reads, because a slow disk may need longer than a frame.
class Reading : public Job {
 public:
  explicit Reading(Callback<FileContent&> answer) : answer_(std::move(answer)) {}
  void drop() override { answer_ = {}; }
  void answer(FileContent& content) { std::exchange(answer_, {})(content); }

 private:
  Callback<FileContent&> answer_;
};

fs::path claimed;  ///< the storage folder, when `Folders::claim` has locked it

fs::path programFile() {
  std::error_code none;
  auto path = fs::read_symlink("/proc/self/exe", none);
  return none ? fs::path("program") : path;
}

}  // namespace

ShippedBytes::ShippedBytes(const fs::path& path) {
  Handle file(path, O_RDONLY);
  struct stat about {};
  if (!file || ::fstat(file.id(), &about) != 0) fail("read", path);
  auto size = static_cast<std::size_t>(about.st_size);
  if (size == 0) return;
  void* start = ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file.id(), 0);
  if (start == MAP_FAILED) fail("read", path);
  view_ = {static_cast<const std::uint8_t*>(start), size};
}

ShippedBytes::~ShippedBytes() {
  if (!view_.empty()) ::munmap(const_cast<std::uint8_t*>(view_.data()), view_.size());
}

Folders::Folders() {
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  auto base =
      data && *data == '/' ? fs::path(data) : fs::path(home && *home ? home : "/tmp") / ".local/share";
  storage = base / programFile().filename();
  install = programFile().parent_path() / "install";
}

bool Folders::claim(double seconds) const {
  std::error_code none;
  fs::create_directories(storage, none);
  static Handle held;
  held = Handle(storage, O_RDONLY | O_DIRECTORY);
  // the folder cannot be opened, so there is nothing to lock; the first attempt to write to it will report
  // the reason
  if (!held) return true;
  claimed = storage;
  for (double end = DeviceClock::ME->steadySeconds() + seconds; ::flock(held.id(), LOCK_EX | LOCK_NB) != 0;) {
    if (errno != EWOULDBLOCK) return true;  // the file system has no locks, so go on without one
    if (DeviceClock::ME->steadySeconds() >= end) return false;
    ::usleep(20'000);
  }
  return true;
}

File File::storage(std::string_view name) { return File(Folders::ME->storage).resolve(name); }
File File::install(std::string_view name) { return File(Folders::ME->install).resolve(name); }

File File::resolve(std::string_view name) const {
  if (name.find('\0') != name.npos) throw Error("a file name with a null in it");
  fs::path path = path_;
  for (const auto& part : fs::path(name)) {
    if (part == "..") throw Error("a file name that leaves its folder: " + std::string(name));
    if (part != "/" && part != "." && !part.empty()) path /= part;
  }
  return File(path);
}

bool File::exists() const {
  std::error_code problem;
  auto type = fs::status(path_, problem).type();
  if (type == fs::file_type::none) fail("find", path_, problem.value());
  return type != fs::file_type::not_found;
}

bool File::isFolder() const {
  std::error_code none;
  return fs::is_directory(path_, none);
}

std::uint64_t File::size() const {
  std::error_code none;
  auto size = fs::is_regular_file(path_, none) ? fs::file_size(path_, none) : 0;
  return none ? 0 : size;
}

std::vector<File> File::list() const {
  std::vector<File> files;
  std::error_code none;
  for (auto entry = fs::directory_iterator(path_, none); !none && entry != fs::directory_iterator();
       entry.increment(none)) {
    if (!entry->path().filename().string().starts_with('.')) files.emplace_back(entry->path());
  }
  std::ranges::sort(files, {}, &File::name);
  return files;
}

void File::createFolder() const {
  if (isFolder()) return;
  // Who deletes the storage folder while the game is open wants to begin anew.
  if (path_ == claimed) fail("make the folder", path_, ENOENT);
  if (path_.has_parent_path() && path_.parent_path() != path_) File(path_.parent_path()).createFolder();
  if (::mkdir(path_.c_str(), 0700) != 0 && !isFolder()) fail("make the folder", path_);
}

void File::remove() const {
  finishWrites();
  std::error_code problem;
  fs::remove_all(path_, problem);
  if (problem) fail("delete", path_, problem.value());
}

void File::write(ByteView content) const {
  finishWrites();
  bool replaces = exists();
  auto written = replace(path_, content, replaces);
  if (!replaces) Disk::ME->add(std::move(written));
}

void File::writeSettled(ByteView content) const {
  finishWrites();
  replaceForGood(path_, content);
}

void File::writeLater(std::string content, const Callback<const std::string&>& answer) const {
  Disk::ME->replace(path_, std::move(content), answer);
}

void File::finishWrites() const {
  if (auto* disk = Disk::ME.peek(); disk && disk->replaces(path_)) disk->finish();
}

Bytes File::read() const {
  Handle file(path_, O_RDONLY);
  struct stat about {};
  if (!file || ::fstat(file.id(), &about) != 0) fail("read", path_);
  // one byte more than the file has, so that its end is found without enlarging the buffer
  Bytes bytes(static_cast<std::size_t>(about.st_size) + 1);
  std::size_t length = 0;
  while (auto got = ::read(file.id(), bytes.data() + length, bytes.size() - length)) {
    if (got < 0 && errno == EINTR) continue;
    if (got < 0) fail("read", path_);
    length += static_cast<std::size_t>(got);
    if (length == bytes.size()) bytes.resize(2 * length);
  }
  bytes.resize(length);
  return bytes;
}

Ref<Job> File::read(Callback<FileContent&> answer) const {
  auto reading = std::make_shared<Reading>(std::move(answer));
  auto content = std::make_shared<FileContent>();
  auto read = [file = *this, content] {
    content->bytes = file.read();
    return content->bytes.size();
  };
  Worker::ME->run(read, {reading.get(), [reading, content](const std::string& problem) {
                           content->error = problem;
                           reading->answer(*content);
                         }});
  return reading;
}

}  // namespace platform
