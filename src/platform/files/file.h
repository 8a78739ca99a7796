#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/loop.h"
#include "platform/data/bytes.h"

namespace platform {

/// The folder for the data that the program stores, and the folder with the files that ship with it. Tests
/// use folders of their own.
class Folders : public Object {
 public:
  static inline Singleton<Folders> ME;

  Folders();
  std::filesystem::path storage;  ///< the folder for writing, which only this user can open
  std::filesystem::path install;  ///< the folder with the files that ship with the program, for reading only

  /// Locks the storage folder until this program ends. Waits up to `seconds` for another program that uses
  /// it, and returns false if it still does.
  bool claim(double seconds) const;
};

/// The content of a file that ships with the program or the computer, and is replaced but never changed. It is
/// mapped into memory, so only the used parts are loaded. Throws an `Error` when the file cannot be read.
class ShippedBytes {
 public:
  explicit ShippedBytes(const std::filesystem::path& path);
  ~ShippedBytes();
  ShippedBytes(const ShippedBytes&) = delete;

  ByteView view() const { return view_; }

 private:
  ByteView view_;
};

/// The result of an asynchronous read.
struct FileContent {
  Bytes bytes;
  std::string error;  ///< empty after a success
};

/// A path on the disk, which may be a file, a folder, or nothing yet.
///
///   File record = File::storage("csv.info");
///   if (record.exists()) version = textOf(record.read());
///   record.write("version=7");
class File {
 public:
  File() = default;
  explicit File(std::filesystem::path path) : path_(std::move(path)) {}
  /// A path below the folder `storage` or `install` of `Folders`. Throws when the name leads out of that
  /// folder.
  static File storage(std::string_view name = "");
  static File install(std::string_view name = "");
  /// A path below this one.
  File resolve(std::string_view name) const;

  const std::filesystem::path& path() const { return path_; }
  /// The last part of the path, with its ending.
  std::string name() const { return path_.filename().string(); }

  /// Throws an `Error` when the disk does not tell. Otherwise, whoever writes what is missing could replace a
  /// good file after one failed look.
  bool exists() const;
  bool isFolder() const;
  std::uint64_t size() const;      ///< the file's size in bytes; 0 when it does not exist
  std::vector<File> list() const;  ///< the folder's content, sorted by name, without hidden files

  /// Makes the folder and its parents. Throws an `Error` when that fails.
  void createFolder() const;
  /// Deletes a file, or a folder with its content. Does nothing when it does not exist. Throws when it cannot
  /// be deleted.
  void remove() const;

  /// Replaces the file's content, and makes the folders if necessary. If the program ends during this, the
  /// file has either the old or the new content. Throws an `Error` when writing fails.
  void write(ByteView content) const;
  void write(std::string_view content) const { write(bytesOf(content)); }
  /// The same, and waits until the file is on the disk. Before that, a power cut may restore the old content.
  void writeSettled(ByteView content) const;
  /// Replaces the content later, on a thread of its own, so that a slow disk does not stop the game. Such
  /// writes happen in the order of the calls, and the last ones before the program ends. Until then, each
  /// begins when all files are on the disk that were new at the call, so a power cut leaves no list that
  /// names a destroyed file.
  ///
  /// Answers when the file is on the disk, with an empty text, or with the message of an error. Without an
  /// `answer`, the error is reported.
  void writeLater(std::string content, const Callback<const std::string&>& answer = {}) const;
  /// Waits until the file, or each file in the folder, has what `writeLater` was given.
  void finishWrites() const;

  /// Reads the whole file now. Throws an `Error` when that fails. Whoever needs what `writeLater` was given
  /// calls `finishWrites` first.
  Bytes read() const;
  /// Reads the whole file later. Answers exactly once, unless `drop` is called for the returned job. The
  /// caller may ignore the job.
  Ref<Job> read(Callback<FileContent&> answer) const;

  bool operator==(const File&) const = default;

 private:
  std::filesystem::path path_;
};

}  // namespace platform
