#pragma once

#include <gtest/gtest.h>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/core/worker.h"
#include "platform/files/file.h"
#include "platform/sound/speaker.h"
#include "support/missing_content.h"

/// A clock that stands still until the test moves it.
class HeldClock : public platform::DeviceClock {
 public:
  std::int64_t now() const override { return wall; }
  std::int64_t steady() const override { return static_cast<std::int64_t>((seconds + skipped) * 1000); }
  double steadySeconds() const override { return seconds; }
  void pass(double by) {
    seconds += by;
    wall += static_cast<std::int64_t>(by * 1000);
  }

  /// Lets time pass for all that waits for a certain moment, but not for timers and animations.
  void skip(double by) {
    skipped += by;
    wall += static_cast<std::int64_t>(by * 1000);
  }

  std::int64_t wall = 1'700'000'000'000;
  double seconds = 1000;
  double skipped = 0;
};

/// An empty storage folder for the test, which is deleted at its end, and the folder with the built content.
class TestFolders : public platform::Folders {
 public:
  TestFolders();
  ~TestFolders() override;
};

/// The base of most tests. Each test begins with new singletons, a stopped clock, an empty storage folder and
/// a silent speaker. A test fails if the game asks for a text, picture or sound that does not exist.
class IsolatedTest : public testing::Test {
 protected:
  IsolatedTest() {
    platform::AnySingleton::resetAll();
    platform::DeviceClock::ME.use<HeldClock>();
    platform::Folders::ME.use<TestFolders>();
    platform::Speaker::ME.use<platform::SilentSpeaker>();
    platform::Worker::awaited = true;
  }
  ~IsolatedTest() override {
    platform::AnySingleton::resetAll();
    platform::DeviceClock::ME.use<platform::DeviceClock>();
  }
  HeldClock& clock() { return static_cast<HeldClock&>(*platform::DeviceClock::ME); }

  MissingContent missingContent;
};
