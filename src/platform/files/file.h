#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/loop.h"
#include "platform/data/bytes.h"

namespace platform {

/// The two folders that the program knows. The start-up may choose them; tests get their own.
class Folders : public Object {
 public:
  static inline One<Folders> ME;

  Folders();
  std::filesystem::path storage;  ///< writable, only for this user
  std::filesystem::path install;  ///< what is shipped, only read

  /// Keeps the storage for this program, until it ends in whatever way. Answers false when another program has not
  /// let go of it after so many seconds.
  bool claim(double seconds) const;
};

/// The content of a file that only ships with the program, where the system keeps it: what is never looked at takes
/// neither time nor memory. Throws an `Error` when the file cannot be read.
class ShippedBytes {
 public:
  explicit ShippedBytes(const std::filesystem::path& path);
  ~ShippedBytes();
  ShippedBytes(const ShippedBytes&) = delete;

  ByteView view() const { return view_; }

 private:
  ByteView view_;
};

/// What an asynchronous read brings.
struct FileContent {
  Bytes bytes;
  std::string error;  ///< empty when it went well
};

/// A place on the disk: a file, a folder, or nothing yet.
///
///   File record = File::storage("csv.info");
///   if (record.exists()) version = textOf(record.read());
///   record.write("version=7");
class File {
 public:
  File() = default;
  explicit File(std::filesystem::path path) : path_(std::move(path)) {}
  /// Names below the two folders, parts joined by `/`. A name that would leave the folder throws.
  static File storage(std::string_view name = "");
  static File install(std::string_view name = "");
  /// The same below this one.
  File resolve(std::string_view name) const;

  const std::filesystem::path& path() const { return path_; }
  std::string nativePath() const { return path_.string(); }
  /// The last part of the path, with its ending.
  std::string name() const { return path_.filename().string(); }

  bool exists() const;
  bool isFolder() const;
  std::uint64_t size() const;      ///< 0 when there is no such file
  std::vector<File> list() const;  ///< what lies in the folder, sorted by name; hidden files are left out

  /// Makes the folder and those above it. Throws an `Error` when it cannot.
  void createFolder() const;
  /// Deletes a file, or a folder with all that is in it. What is not there is no error; what cannot be
  /// deleted throws.
  void remove() const;

  /// Replaces the whole content, making the folders above. Whatever happens while it runs, the old content or
  /// the new one is there afterwards. A full disk and the like throw an `Error`.
  void write(ByteView content) const;
  void write(std::string_view content) const { write(bytesOf(content)); }
  /// Waits until the disk has the file under its name. Until then a power cut may bring back the old one.
  void settle() const;

  /// The whole content, at once. Throws an `Error` when it cannot be read.
  Bytes read() const;
  /// The same on a later turn. The answer comes exactly once, unless the job is dropped; nobody needs to keep
  /// it.
  Ref<Job> read(Callback<FileContent&> answer) const;

  bool operator==(const File&) const = default;

 private:
  std::filesystem::path path_;
};

}  // namespace platform
