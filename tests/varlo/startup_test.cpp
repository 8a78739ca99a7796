#include "varlo/singles/startup.h"

#include "host/local_host.h"
#include "platform/net/http.h"
#include "support/display.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/sounds/varlo_sounds.h"

using namespace varlo;

/// The whole program on a phone of the test, with a host of its own.
class StartupTest : public Phone {
 protected:
  ~StartupTest() override {
    game.reset();
    platform::Http::ME.reset();
  }

  void start() {
    game = std::make_unique<SinglesMobStartup>(std::make_shared<SinglesProfile>(
        std::make_shared<ZaviSinglesProvider>(), SinglesHosts::at(local.address()), true));
    game->launch();
  }

  /// Lets the program run until something has happened; the network takes real time.
  template <class Condition>
  bool runUntil(Condition happened, int turns = 3000) {
    for (; turns > 0 && !happened(); --turns) {
      platform::Http::ME->wait(5);
      step();
    }
    return happened();
  }

  host::LocalHost local{{.content = std::string(SOURCE_DIR) + "/build/content/static"}};
  std::unique_ptr<SinglesMobStartup> game;
};

TEST_F(StartupTest, EndsInTheRoom) {
  start();
  step(0.1);
  picture("splash");
  ASSERT_TRUE(runUntil([&] { return game->opened(); }));
  step(0.2);
  picture("room_scenery");

  // The announcer's lines come last; then they are heard.
  platform::Ref<platform::SoundChannel> line;
  auto speaks = [&] {
    VarloSounds::ME->playVoice(
        "bingo_prize_CLASS", {game.get(), [&](const platform::Ref<platform::SoundChannel>& c) { line = c; }});
    return line && line->sounding();
  };
  EXPECT_TRUE(runUntil(speaks, 600));
}
