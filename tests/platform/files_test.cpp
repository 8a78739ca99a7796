/*
 * Tests the files in the storage folder and the encrypted stores on top of them: writes that are
 * cut off, writes and reads that are done later, the lock on the storage, names, and items or keys
 * that are damaged, swapped or lost. Later writes are queued in order, and whatever reads, writes
 * or deletes at once must first wait for them, while their answers come in a turn of the loop. To
 * act out a full disk or a sudden end, a test does its work in a child process with a limit on the
 * length of files.
 */
#include <csignal>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "platform/files/encrypted_store.h"
#include "platform/files/file.h"
#include "support/isolated_test.h"

using namespace platform;
using namespace std::literals;

namespace {

struct FilesTest : IsolatedTest {
  File file = File::storage("caches/m1x1/csv.info");

  static std::string text(const File& file) { return std::string(textOf(file.read())); }

  /// Runs `work` in a process of its own, which cannot write files longer than `bytes`. Returns how that
  /// process ended.
  template <class Work>
  static int withRoom(std::size_t bytes, bool killed, Work work) {
    // The child works on a copy of this process's memory, so what it does is seen here through the
    // files and its exit status alone.
    pid_t child = fork();
    if (child == 0) {
      rlimit limit{bytes, bytes};
      setrlimit(RLIMIT_FSIZE, &limit);
      // A write past the limit raises SIGXFSZ. By default that kills the process in the middle of
      // its work; when it is ignored, the write fails with an error instead, as on a full disk.
      signal(SIGXFSZ, killed ? SIG_DFL : SIG_IGN);
      bool well = true;
      try {
        work();
      } catch (const Error&) {
        well = false;
      }
      // Leaves without running destructors or exit handlers, which belong to the parent's test
      // run.
      _exit(well ? 0 : 1);
    }
    int status = 0;
    waitpid(child, &status, 0);
    return status;
  }
};

TEST_F(FilesTest, AWriteCutOffAtAnyByteLeavesTheOldFileOrTheNewOne) {
  std::string before = "version=7", after = "version=-1";
  // The new text is 10 bytes long, so rooms 0 to 9 must leave "version=7", and room 10 is just
  // enough for "version=-1".
  for (std::size_t room = 0; room <= after.size(); ++room) {
    file.write(before);
    int killed = withRoom(room, true, [&] { file.write(after); });
    EXPECT_EQ(text(file), room < after.size() ? before : after);
    EXPECT_EQ(WIFSIGNALED(killed), room < after.size());

    file.write(before);
    int full = withRoom(room, false, [&] { file.write(after); });
    EXPECT_EQ(text(file), room < after.size() ? before : after);
    EXPECT_EQ(WEXITSTATUS(full), room < after.size()) << "a full disk is reported";
  }
  EXPECT_EQ(File::storage("caches/m1x1").list(), std::vector{file}) << "nothing half written is seen";
}

TEST_F(FilesTest, LaterWritesKeepTheirOrderAndEndBeforeTheProgram) {
  Object listener;
  std::string problems;
  Callback<const std::string&> answer(&listener,
                                      [&](const std::string& problem) { problems += problem + "."; });
  file.writeLater("version=1", answer);
  file.writeLater("version=2", answer);
  // file is no folder, so nothing can be written below it. This one write fails, and the two
  // before it still succeed: their empty problems give the two dots at the start of the expected
  // text.
  file.resolve("below").writeLater("version=3", answer);
  file.finishWrites();
  EXPECT_EQ(text(file), "version=2");
  EXPECT_EQ(problems, "") << "answers come in a later turn";
  Loop::ME->turn();
  EXPECT_EQ(problems, "..cannot make the folder csv.info: File exists.");

  file.writeLater("version=3");
  // Deleting waits for the write that is due. Otherwise that write would make the folder and the
  // file anew afterwards.
  File::storage("caches").remove();
  EXPECT_FALSE(file.exists()) << "what was deleted does not come back";

  // the test's folder is deleted at the end, too, so keep the file
  auto folder = std::exchange(Folders::ME->storage, Folders::ME->storage / "deleted");
  for (int i = 0; i < 100; ++i) file.writeLater("version=" + std::to_string(i), answer);
  // Ends the singletons as the end of the program does. All hundred writes must be done by then,
  // the last one being 99.
  AnySingleton::resetAll();
  EXPECT_EQ(text(file), "version=99");
  std::filesystem::remove_all(folder);
}

TEST_F(FilesTest, WhateverWritesOrReadsWaitsForLaterWrites) {
  Object listener;
  std::string seen;
  // Puts fifty writes in the queue ahead of the one under test, so that it is most likely still
  // due when it is asked for. On an empty queue it could be finished by chance, and the test would
  // prove nothing.
  auto keepBusy = [&] {
    for (int i = 0; i < 50; ++i) File::storage("other").writeLater("x", {&listener, [] {}});
  };
  file.writeLater("version=1", {&listener, [&] {
                                  // Waiting inside an answer must work, too, and must include
                                  // version=2, which was queued after the write that is being
                                  // answered.
                                  file.finishWrites();
                                  seen = text(file);
                                }});
  keepBusy();
  file.writeLater("version=2");
  Loop::ME->turn();
  EXPECT_EQ(seen, "version=2") << "two are due, and the first answer has come";

  keepBusy();
  file.writeLater("version=3");
  // If this did not wait its turn, version=3 would be written later and win.
  file.writeSettled(bytesOf("version=4"));
  Loop::ME->turn();
  EXPECT_EQ(text(file), "version=4") << "a write at once comes after those that are due";

  keepBusy();
  DeviceStore::ME->setLater("purchases", bytesOf("5"));
  EXPECT_TRUE(DeviceStore::ME->get("purchases")) << "an item that is still due";
}

TEST_F(FilesTest, OneProgramAtATimeHasTheStorage) {
  std::filesystem::create_directories(Folders::ME->storage);
  // A flock belongs to the opened file and not to the process, so a second open in the same
  // process competes for it just as another program would.
  int other = open(Folders::ME->storage.c_str(), O_RDONLY);
  ASSERT_EQ(flock(other, LOCK_EX), 0);
  EXPECT_FALSE(Folders::ME->claim(0));
  close(other);
  EXPECT_TRUE(Folders::ME->claim(0));
  other = open(Folders::ME->storage.c_str(), O_RDONLY);
  // LOCK_NB makes flock fail at once, where it would otherwise wait forever for the lock that
  // claim holds.
  EXPECT_NE(flock(other, LOCK_EX | LOCK_NB), 0) << "it is kept";
  close(other);
}

TEST_F(FilesTest, ReadsAnswerOnceOnALaterTurn) {
  struct Reader : Object {
    void got(FileContent& content) {
      heard += textOf(content.bytes).substr(0, 3), heard += content.error.empty() ? "." : "!";
    }
    std::string heard;
  } reader;
  file.write("abc");
  Callback<FileContent&> answer(&reader, &Reader::got);
  file.read(answer);
  file.resolve("missing").read(answer);
  // A dropped read gives no answer, and the second turn below would show one that came late or
  // twice.
  file.read(answer)->drop();
  EXPECT_EQ(reader.heard, "");
  Loop::ME->turn();
  Loop::ME->turn();
  EXPECT_EQ(reader.heard, "abc.!");

  // Large files are read over several turns, so that they do not delay a frame. Here the third read must wait
  // for the second turn.
  file.write(Bytes(6 << 20, 'x'));
  reader.heard = "";
  for (int i = 0; i < 3; ++i) file.read(answer);
  Loop::ME->turn();
  EXPECT_EQ(reader.heard, "xxx.xxx.");
  Loop::ME->turn();
  EXPECT_EQ(reader.heard, "xxx.xxx.xxx.");

  // Here the callback of each read starts the next one. Each turn must do only one of these reads, so that
  // they do not delay the next frame.
  int answers = 0;
  // Declared before it is set, because the lambda refers to it and hands it to the next read.
  Callback<FileContent&> next;
  next = {&reader, [&] {
            ++answers;
            file.read(next);
          }};
  file.read(next);
  for (int i = 0; i < 4; ++i) Loop::ME->turn();
  EXPECT_EQ(answers, 4);
}

TEST_F(FilesTest, NamesStayBelowTheirFolder) {
  EXPECT_EQ(File::storage("/caches//m1x1/./csv.info"), file);
  // The sv literals carry their length, so the zero byte in the last name arrives. As a plain C
  // string that name would end after "a" and be valid.
  for (auto name : {"../a"sv, "a/../../b"sv, "sounds/.."sv, "a\0b"sv}) {
    EXPECT_THROW(File::storage(name), Error) << name;
  }
}

TEST_F(FilesTest, FoldersListInOrderAndGoWithAllThatIsInThem) {
  for (auto name : {"b.mp3", "a.mp3", "c/d.mp3"}) File::storage("sounds").resolve(name).write("x");
  std::string names;
  for (const auto& found : File::storage("sounds").list()) names += found.name() + " ";
  EXPECT_EQ(names, "a.mp3 b.mp3 c ");
  File::storage("sounds").remove();
  // Removing what is already gone is no error.
  File::storage("sounds").remove();
  EXPECT_FALSE(File::storage("sounds").exists());
  EXPECT_TRUE(File::storage("sounds").list().empty());
}

struct EncryptedStoreTest : FilesTest {
  EncryptedStore& store = *EncryptedStore::ME;

  void put(std::string_view key, std::string_view value) { store.set(key, bytesOf(value)); }
  // Tells a missing item, "none", from one that is there but empty.
  std::string get(std::string_view key) {
    auto value = store.get(key);
    return value ? std::string(textOf(*value)) : "none";
  }
};

TEST_F(EncryptedStoreTest, KeepsItemsThatNobodyElseCanRead) {
  EXPECT_EQ(get("CachedProps"), "none");
  put("CachedProps", "musicEnabled");
  put("VersionTag", "");
  EXPECT_EQ(get("CachedProps"), "musicEnabled");
  EXPECT_EQ(get("VersionTag"), "");
  for (const auto& item : File::storage("store").list()) {
    EXPECT_EQ(text(item).find("music"), std::string::npos);
    EXPECT_EQ(std::filesystem::status(item.path()).permissions(), std::filesystem::perms(0600));
  }
  DeviceStore::ME->set("androidId", bytesOf("7"));
  store.reset();
  EXPECT_EQ(get("CachedProps"), "none");
  EXPECT_TRUE(DeviceStore::ME->get("androidId"));
}

TEST_F(EncryptedStoreTest, NoticesEveryDamage) {
  put("VersionTag", "21");
  File item = File::storage("store").list().front();
  Bytes good = item.read();
  for (std::size_t i = 0; i < good.size(); ++i) {
    // Each round flips one bit of byte i, then cuts the file to its first i bytes, which for 0 is
    // an empty file. Both must throw and not pass for a missing item.
    Bytes bad = good;
    bad[i] ^= 1;
    item.write(bad);
    EXPECT_THROW(store.get("VersionTag"), Error) << "changed at " << i;
    item.write(ByteView(good).first(i));
    EXPECT_THROW(store.get("VersionTag"), Error) << "cut at " << i;
  }
  EXPECT_FALSE(store.intact("VersionTag"));
  put("VersionTag", "22");
  EXPECT_EQ(get("VersionTag"), "22");
}

TEST_F(EncryptedStoreTest, NoticesItemsThatChangedPlaces) {
  put("VersionTag", "21");
  File version = File::storage("store").list().front();
  // Empties the store, so that the one file listed next is that of CachedProps.
  store.reset();
  put("CachedProps", "fxEnabled");
  File props = File::storage("store").list().front();
  put("VersionTag", "21");
  // The content is whole and made by the same store, but for another key. An item must therefore
  // be bound to its key, not just be undamaged.
  props.write(version.read());
  EXPECT_THROW(store.get("CachedProps"), Error);
  EXPECT_EQ(get("VersionTag"), "21");

  // The program has a second encrypted store, `DeviceStore`. An item whose file was copied from there must be
  // refused.
  DeviceStore::ME->set("VersionTag", bytesOf("99"));
  // A key has the same file name in both stores, so the name alone cannot tell where an item came
  // from.
  version.write(File::storage("device").resolve(version.name()).read());
  EXPECT_THROW(store.get("VersionTag"), Error);
}

TEST_F(EncryptedStoreTest, OneLostDamagedOrUnreadableKeyFileCostsNothing) {
  put("VersionTag", "21");
  const File files[] = {File::storage("master.key"), File::storage("master.key.copy")};
  const Bytes good = files[0].read();
  for (const auto& file : files) {
    const std::pair<const char*, std::function<void()>> losses[] = {
        {"empty", [&] { file.write(""); }},
        {"cut", [&] { file.write(ByteView(good).first(7)); }},
        {"missing", [&] { file.remove(); }},
        {"unreadable", [&] {
           file.remove();
           // A link to itself cannot be opened by anybody, not even by root, whom file permissions
           // would not stop.
           std::filesystem::create_symlink(file.path(), file.path());
         }}};
    for (const auto& [name, lose] : losses) {
      SCOPED_TRACE(file.name() + " " + name);
      lose();
      // Mending the key file fails here for want of room, and that must not keep the item from
      // being read. The read after it has room and mends.
      EXPECT_EQ(WEXITSTATUS(withRoom(0, false, [&] { store.get("VersionTag"); })), 0) << "on a full disk";
      EXPECT_EQ(get("VersionTag"), "21");
      EXPECT_EQ(file.read(), good) << "mended";
    }
  }
  for (const auto& file : files) file.write("damaged");
  put("VersionTag", "23");
  EXPECT_EQ(text(File::storage("master.key.aside")), "damaged") << "it is kept";
}

TEST_F(EncryptedStoreTest, AKeyThatWasBroughtBackCounts) {
  put("VersionTag", "21");
  const auto saved = File::storage().path().string() + "-saved";
  std::filesystem::copy(File::storage().path(), saved, std::filesystem::copy_options::recursive);
  std::filesystem::remove(saved + "/master.key.copy");  // earlier versions had none
  File::storage().remove();
  put("VersionTag", "22");
  std::filesystem::copy(
      saved, File::storage().path(),
      std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
  std::filesystem::remove_all(saved);
  // The old key and item are back, but the copy of the key dates from the newer storage. The main
  // file must win and the copy be renewed from it, or the item would be lost with the main file
  // below.
  EXPECT_EQ(get("VersionTag"), "21");
  File::storage("master.key").remove();
  EXPECT_EQ(get("VersionTag"), "21") << "the copy is of the present key";
}

TEST_F(EncryptedStoreTest, AFullDiskLeavesTheOldItem) {
  put("CachedProps", "old");
  // The value has three bytes, but the stored item needs more than 20.
  EXPECT_EQ(WEXITSTATUS(withRoom(20, false, [&] { put("CachedProps", "new"); })), 1);
  EXPECT_EQ(get("CachedProps"), "old");
}

}  // namespace
