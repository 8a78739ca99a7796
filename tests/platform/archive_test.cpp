/*
 * Runs zip archives built in memory through unpack, inflated and ArchiveReader, and checks what
 * comes out and what is refused. The unpack tests go through contents, which turns a run into one
 * text: the files brought so far, then the error that ended it, if any. The reader tests load from
 * a local server instead and collect events as words in heard while the loop turns.
 */
#include "host/server.h"
#include "platform/net/http.h"
#include "platform/zip/archive_reader.h"
#include "platform/zip/inflate.h"
#include "platform/zip/unpack.h"
#include "support/fuzz.h"
#include "support/isolated_test.h"
#include "support/turning.h"
#include "support/zip.h"

using namespace platform;

namespace {

/// The names and sizes of the files in an archive, or the reason why it is refused.
std::string contents(const std::string& zip, const ArchiveLimits& limits = {}, std::size_t piece = 7) {
  std::string found;
  std::size_t place = 0;
  auto source = [&] {
    // Pieces of seven bytes spread even a single header over several calls. At the end substr
    // gives an empty piece instead of throwing, since place never passes the size of the zip.
    auto bytes = bytesOf(std::string_view(zip).substr(place, piece));
    place += bytes.size();
    return bytes;
  };
  try {
    unpack(source, limits, [&](ArchiveEntry& entry) {
      found += entry.name + "=" + std::to_string(entry.content.size()) + " ";
      return true;
    });
  } catch (const Error& error) {
    found += "! " + error.message;
  }
  return found;
}

TEST(UnpackTest, BringsFilesAndFoldersInTheirOrder) {
  std::string large(300'000, 'x');
  auto zip =
      Zip().add("zavi/", "", false, 040755).add("zavi/b.xml", "<a/>").add("zavi/a.atf", large, true).text();
  EXPECT_EQ(contents(zip), "zavi/=0 zavi/b.xml=4 zavi/a.atf=300000 ");
  // Where the pieces break must not matter: here all bytes come at once.
  EXPECT_EQ(contents(zip, {}, zip.size()), contents(zip));
}

TEST(UnpackTest, RefusesWhatWouldLeaveItsFolder) {
  for (auto name : {"../a", "a/../../b", "/etc/passwd", "a//b", "a/./b", "..\\a", "c:a", "", "a/.."}) {
    EXPECT_TRUE(contents(Zip().add("good", "1").add(name, "2").text()).starts_with("good=1 ! ")) << name;
  }
  // In octal, 0120000 marks a symbolic link and 0777 is its permissions; 040000 marks the folders
  // in the other tests.
  EXPECT_EQ(contents(Zip().add("link", "/etc", false, 0120777).text()),
            "! archive refused: something that is no file");
}

TEST(UnpackTest, RefusesDamage) {
  auto zip = Zip().add("a", "hello", true).add("b", "world").text();
  // PK\1\2 opens the central directory, which stands behind the data of the files. A cut anywhere
  // before it must give an error, even at 0, where nothing is left.
  auto entries = zip.find("PK\1\2");
  for (std::size_t end = 0; end < entries; ++end) {
    EXPECT_NE(contents(zip.substr(0, end)).find("! "), std::string::npos) << "cut at " << end;
  }
  // b is stored uncompressed, so its text can be changed in place. Its length stays right and only
  // the checksum tells, after a has already come out.
  zip[zip.find("world")] = 'W';
  EXPECT_EQ(contents(zip).substr(0, 6), "a=5 ! ");
  EXPECT_NE(contents("<html>not found</html>").find("! "), std::string::npos);
}

TEST(UnpackTest, HoldsItsLimits) {
  auto zip = Zip().add("a", std::string(1000, 'x'), true).add("b", std::string(1000, 'y'), true).text();
  ArchiveLimits exact{.archive = zip.size(), .entry = 1000, .unpacked = 2000, .entries = 2};
  EXPECT_EQ(contents(zip, exact), "a=1000 b=1000 ");
  for (auto lower : {&ArchiveLimits::archive, &ArchiveLimits::entry, &ArchiveLimits::unpacked}) {
    ArchiveLimits limits = exact;
    // Each limit may be reached but not passed, so entry at 999 and unpacked at 1999 must already
    // refuse. The archive limit is recognised by its value and falls by 200.
    limits.*lower -= limits.*lower == zip.size() ? 200 : 1;
    EXPECT_NE(contents(zip, limits).find("! archive refused: too"), std::string::npos);
  }
  exact.entries = 1;
  EXPECT_EQ(contents(zip, exact), "a=1000 ! archive refused: too many entries");
}

TEST(UnpackTest, TakesDamagedArchives) {
  auto plain = Zip().add("a/", "", false, 040755).add("a/b", "hello").add("c", "world").text();
  auto packed =
      // a compressed archive takes much longer to open, so only one of the four originals is compressed
      Zip().add("a", "hello hello hello", true).add("b", "world").text();
  Fuzz({plain, plain, plain, packed}).run([](Fuzz::Input input) {
    contents(std::string(Fuzz::text(input)), {}, input.size());
  });
}

TEST(InflateTest, TakesOneWholeStreamWithinTheLimit) {
  std::string text(100'000, 'x');
  auto packed = deflated(text);
  ASSERT_TRUE(inflated(bytesOf(packed)));
  EXPECT_EQ(textOf(*inflated(bytesOf(packed), text.size())), text);
  // A limit one byte short, a byte after the stream, a missing last byte and plain text give no
  // result. Neither does empty input, unlike the valid stream of an empty text further down.
  EXPECT_FALSE(inflated(bytesOf(packed), text.size() - 1));
  EXPECT_FALSE(inflated(bytesOf(packed + "x")));
  EXPECT_FALSE(inflated(bytesOf(packed).first(packed.size() - 1)));
  EXPECT_FALSE(inflated(bytesOf(text)));
  EXPECT_FALSE(inflated({}));
  EXPECT_EQ(inflated(bytesOf(deflated("")))->size(), 0u);
}

struct ArchiveReaderTest : IsolatedTest {
  ArchiveReaderTest() {
    reader.opened.listen({&listener, [this] { heard += "opened "; }});
    reader.httpStatus.listen({&listener, [this](int status) { heard += std::to_string(status) + " "; }});
    reader.entry.listen({&listener, [this](ArchiveEntry& entry) {
                           heard += entry.name + std::to_string(entry.count) + " ";
                           if (entry.name == stopAt) reader.close();
                         }});
    reader.progress.listen({&listener, [this](double loaded, double all) { part = loaded / all; }});
    reader.complete.listen({&listener, [this] { end("complete"); }});
    reader.ioError.listen({&listener, [this] { end("ioError"); }});
    reader.securityError.listen({&listener, [this] { end("securityError"); }});
    reader.parseError.listen({&listener, [this] { end("parseError"); }});
  }
  // This body runs before the members are destroyed, so the reader is closed and Http dropped
  // while the server still exists.
  ~ArchiveReaderTest() override {
    reader.close();
    Http::ME.reset();
  }

  void end(const std::string& how) {
    heard += how;
    ended = true;
  }
  std::string load(const std::string& path) {
    heard = "";
    ended = false;
    reader.load(server.address() + path);
    EXPECT_EQ(heard, "");
    // No final event comes after close, so the wait also ends when stopAt arrives as the first
    // entry: "a1 " for a. The extra turns give a late event the chance to show up in heard.
    turnUntil([this] { return ended || heard.ends_with(stopAt + "1 "); });
    for (int i = 0; i < 3; ++i) Loop::ME->turn();
    return heard;
  }
  void serve(const std::string& path, std::string body) {
    // The page copies the body for each request, so the same path can be loaded again.
    server.page(path, [body = std::move(body)](const auto&) {
      return host::Server::Page{body, "application/zip"};
    });
  }

  host::Server server;
  Object listener;
  ArchiveReader reader;
  std::string heard, stopAt = "none";
  bool ended = false;
  double part = 0;
};

TEST_F(ArchiveReaderTest, TellsWhatHappensInOrder) {
  serve("/good.zip", Zip().add("a", "1").add("b", std::string(9 << 20, 'x')).add("c", "3").text());
  serve("/bad.zip", Zip().add("a", "1").add("../b", "2").add("c", "3").text());
  EXPECT_EQ(load("/good.zip"), "opened 200 a1 b2 c3 complete");
  EXPECT_EQ(part, 1);
  EXPECT_EQ(load("/bad.zip"), "opened 200 a1 parseError");
  EXPECT_EQ(load("/missing.zip"), "404 ioError");
  EXPECT_EQ(load("/good.zip"), "opened 200 a1 b2 c3 complete") << "a reader can be used again";
  stopAt = "a";
  EXPECT_EQ(load("/good.zip"), "opened 200 a1 ") << "nothing comes after close";
}

}  // namespace
