/*
 * Checks logging, error reports, stack traces, reflection, platform lookup and the version file
 * through what they leave behind. The fixture's RecordedLog gathers ordinary lines and errors in
 * two separate lists, so a test also sees which of the two a call chose. The version file tests
 * read the stored bytes back and compare them with what IOTextFile returns.
 */
#include <gmock/gmock.h>

#include "platform/files/file.h"
#include "qorbin/io_text_file.h"
#include "qorbin/log/checks.h"
#include "qorbin/log/debug.h"
#include "qorbin/log/reflection.h"
#include "qorbin/log/uncaught_error_handler.h"
#include "qorbin/platform_identity.h"
#include "qorbin/properties.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

using namespace qorbin;

namespace {

struct Chest : Object, MorveskObject {
  std::string toString() override { return "Chest[3]"; }
  void open() { throw MorveskError("locked", "by the test").log("for now"); }
  void warn() { MorveskError::dump("rusty"); }
};

class Log : public IsolatedTest {
 protected:
  RecordedLog log;
};

TEST_F(Log, ShowsValuesAsTheyRead) {
  auto chest = std::make_shared<Chest>();
  Ref<Object> object = chest;
  // One argument gives one line, except that the Error goes to the error list and so is missing
  // from the lines. A comma follows the last item of the vector too.
  Utils::log("a", 0, 1.5, false, chest, object, Value(chest), Ref<Chest>(), std::vector<int>{1, 2},
             Error("e"));
  EXPECT_EQ(log.lines, (std::vector<std::string>{"a", "0", "1.5", "false", "Chest[3]", "Chest[3]", "Chest[3]",
                                                 "null", "[1,2,]"}));
  EXPECT_EQ(log.errors, std::vector<std::string>{"e"});
  EXPECT_EQ(Utils::toString(0), "null");
  EXPECT_EQ(Utils::toString("a\nb", "  "), "a\n  b");
}

TEST_F(Log, ErrorsNameTheClassThatRaisedThem) {
  Chest chest;
  chest.warn();
  EXPECT_EQ(log.errors, std::vector<std::string>{"@Chest rusty"});
  try {
    chest.open();
    FAIL();
  } catch (const Error& error) {
    EXPECT_EQ(error.message, "@Chest locked");
    EXPECT_EQ(log.lines, (std::vector<std::string>{">> by the test", "for now"}));
  }
}

TEST_F(Log, TheDebugSwitchMakesWarningsErrors) {
  Debug::trace("quiet");
  Debug::warning("loose");
  Debug::active = true;
  Debug::trace("loud");
  // With the switch on, a warning is logged as an error line and then thrown; with it off, "loose"
  // was logged and the test went on.
  EXPECT_THROW(Debug::warning("broken"), Error);
  Debug::active = false;
  EXPECT_THAT(log.lines, testing::ElementsAre("SCENE3D WARNING: loose", "loud", "SCENE3D ERROR: broken"));
}

TEST_F(Log, ACallerStackIsAPieceOfTheWholeOne) {
  std::string callers = Utils::getCallerStack(3, 2);
  EXPECT_EQ(std::ranges::count(callers, '\n'), 2);
  EXPECT_THAT(Utils::getStackTrace(), testing::HasSubstr(callers));
  EXPECT_EQ(Utils::getCallerStack(1000, 2), "\n");
}

TEST_F(Log, AClassIsKnownAsItDescribesItself) {
  struct BigChest : Chest {};
  // Reflection knows what is described here by hand. BigChest has no description, so its method
  // list is empty even though it inherits from Chest.
  ReflectionUtils::describe(typeid(Chest), {.annotations = {"Heavy"},
                                            .methods = {{"open", "void", {}, {"A", "B"}}, {"warn", "void"}},
                                            .constants = {{"SLOTS", 3}}});
  auto methods = ReflectionUtils::getDeclaredMethods(Chest());
  EXPECT_EQ(logText(methods), "[[A, B]open() : void,warn() : void,]");
  EXPECT_EQ(ReflectionUtils::getStaticConsts(typeid(Chest)).get("SLOTS").toNumber(), 3);
  EXPECT_TRUE(ReflectionUtils::hasAnnotation(Chest(), "Heavy"));
  EXPECT_TRUE(ReflectionUtils::getDeclaredMethods(BigChest()).empty()) << "what is inherited is left out";
  EXPECT_EQ(ReflectionUtils::getClassName(nullptr), "null");
}

TEST_F(Log, ReportsOnce) {
  EXPECT_TRUE(Utils::logErrorUnique(Error("e", 4)));
  EXPECT_FALSE(Utils::logErrorUnique(Error("e", 4)));
  // The same error counts as new when it is reported as not fatal.
  EXPECT_TRUE(Utils::logErrorUnique(Error("e", 4), false));
  EXPECT_EQ(log.errors, (std::vector<std::string>{"fatal e", "e"}));

  UncaughtErrorHandler handler;
  // Of these three the error list gains one, making 3 with the two above: the second 1009 is a
  // repeat, and 2122 goes to the ordinary log instead.
  for (int id : {1009, 1009, 2122}) handler.handler(Error("u" + std::to_string(id), id));
  EXPECT_EQ(log.errors.size(), 3u);
  EXPECT_EQ(log.errors.back(), "u1009");
  EXPECT_TRUE(log.contains("$$Error: Error/u2122 2122"));

  log.errors.clear();
  // Without ids the messages must tell errors apart, so the second "a" is dropped while "b" and
  // "c" get through.
  for (const char* message : {"a", "b", "a", "c"}) handler.handler(Error(message));
  EXPECT_EQ(log.errors, (std::vector<std::string>{"a", "b", "c"})) << "most errors have no id";
}

TEST_F(Log, TheCallStackTellsWhereEachFrameLies) {
  EXPECT_THAT(Utils::getStackTrace(), testing::ContainsRegex("qorbin_tests\\+0x[0-9a-f]+\n"));
}

TEST_F(Log, AnErrorTellsWhereItHasArisen) {
  std::function<void(int)> dig = [&](int depth) {
    if (depth == 0) throw Error("deep");
    dig(depth - 1);
  };
  auto levels = [&](int depth) -> std::ptrdiff_t {
    try {
      dig(depth);
    } catch (const Error& error) {
      return std::ranges::count(Utils::getStackTrace(error), '\n');
    }
    return 0;
  };
  // Five more nested calls add at least five frames. A call through std::function may add more
  // than one, so the counts are not compared for equality.
  EXPECT_GE(levels(5), levels(0) + 5);
}

TEST_F(Log, GoesToTheRemoteLogOnceItIsOn) {
  std::vector<std::string> remote;
  Object owner;
  Utils::REMOTE_LOG().listen({&owner, [&](const std::string& line) { remote.push_back(line); }});
  Utils::print("too early");
  Utils::activateRemoteLog();
  Utils::print("a", 1);
  Utils::log("line");
  Utils::logError(Error("e", 3), false);
  Utils::console("title", "body");
  // Activation itself sends "so far"; "too early" does not arrive. console sends title and body
  // apart and then once more joined.
  EXPECT_EQ(remote, (std::vector<std::string>{"so far", "a 1", "line", "[Error] 3:e fatal=false", "title",
                                              "body", "[console] title body"}));
}

TEST_F(Log, TheRemoteLogDoesNotHearItself) {
  Object owner;
  int heard = 0;
  Utils::REMOTE_LOG().listen({&owner, [&] {
                                ++heard;
                                Utils::log("sent");
                                Utils::print("sent");
                                throw Error("no line to the server");
                              }});
  Utils::activateRemoteLog();
  // Activation has already reached the listener, so the count starts again from here.
  heard = 0;
  Utils::log("a");
  Utils::print("b");
  // One for log and one for print: what the listener logs itself does not come back, or it would
  // call itself without end.
  EXPECT_EQ(heard, 2);
  EXPECT_EQ(log.errors.back(), "no line to the server");
}

TEST_F(Log, TokensAndTrails) {
  BooleanAsserter token;
  EXPECT_FALSE(token.tryConsume());
  token.produce();
  EXPECT_THROW(token.produce(), MorveskError);
  token.consume();
  EXPECT_TRUE(token.idle());
  Breakpoint trail;
  for (const char* mark : {"", "x", ""}) trail.mark(mark);
  // Unnamed marks get a running number that named ones do not use up, so the mark after x is 2.
  EXPECT_EQ(trail.toString(), "Breakpoint>>  1 x 2");
}

TEST_F(Log, LifeSpanStandsStillInTheBackground) {
  EXPECT_EQ(Utils::lifeSpanInMillis(), 0);
  clock().pass(5);
  Utils::notifyAppDeactivate();
  clock().pass(100);
  // 105 seconds have passed, and the 100 spent in the background are left out.
  EXPECT_EQ(Utils::lifeSpanInMillis(), 5000);
  Utils::notifyAppActivate();
  clock().pass(1);
  EXPECT_EQ(Utils::lifeSpanInMillis(), 6000);
}

TEST_F(Log, PlatformsAreKnownByIdAndNumber) {
  EXPECT_EQ(&Platform::map("ANDROID"), &Platform::Android);
  EXPECT_EQ(&Platform::mapInt(2), &Platform::IOS);
  EXPECT_TRUE(log.errors.empty());
  // Ids are case-sensitive; an unknown id or number logs an error and falls back to Facebook.
  EXPECT_EQ(&Platform::map("android"), &Platform::Facebook);
  EXPECT_EQ(&Platform::mapInt(5), &Platform::Facebook);
  EXPECT_EQ(log.errors.size(), 2u);
  Utils::props().put("hardwareId", "$1");
  EXPECT_EQ(Platform::Android.hid(), "$1");
  EXPECT_EQ(Platform::Facebook.hid(), "");
  EXPECT_THROW(Platform::IOS.hid(), MorveskError);
}

class VersionFile : public Log {
 protected:
  std::string content() {
    auto bytes = File::storage("csv.info").read();
    return std::string(textOf(bytes));
  }
};

TEST_F(VersionFile, KeepsTheEntriesOfOthers) {
  EXPECT_EQ(IOTextFile::read("csv.info"), "");
  File::storage("csv.info").write("version=42&pack1=7");
  EXPECT_EQ(IOTextFile::read("csv.info"), "42");
  IOTextFile::write("csv.info", "43");
  EXPECT_EQ(content(), "version=43&pack1=7");
  File::storage("csv.info").write("pack1=7");
  // A file without a version entry gives nullopt, while a missing file and an undecodable value
  // give an empty string.
  EXPECT_EQ(IOTextFile::read("csv.info"), std::nullopt);
  File::storage("csv.info").write("version=%zz");
  EXPECT_EQ(IOTextFile::read("csv.info"), "");
  IOTextFile::write("csv.info", "44");
  EXPECT_EQ(content(), "version=44");
}

TEST_F(VersionFile, AServersTextCannotAddEntries) {
  IOTextFile::write("csv.info", "7&pack=7");
  // The & and = of the value are escaped, so pack=7 stays part of the version and does not become
  // an entry.
  EXPECT_EQ(content(), "version=7%26pack%3D7");
  EXPECT_EQ(IOTextFile::read("csv.info"), "7&pack=7");
  IOTextFile::remove("csv.info");
  EXPECT_FALSE(File::storage("csv.info").exists());
}

}  // namespace
