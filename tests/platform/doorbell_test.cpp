#include "platform/app/doorbell.h"

#include <future>

#include "support/world.h"

namespace platform {
namespace {

struct DoorbellTest : World {
  using Links = std::vector<std::string>;

  /// Rings in another thread, as a second start does. Returns what the open game hears, and whether the second
  /// start has learned that.
  static std::pair<std::optional<Links>, bool> ring(Doorbell& bell, const Links& links) {
    auto taken = std::async(std::launch::async, [&] { return Doorbell::ring(links); });
    std::optional<Links> heard;
    while (!heard && taken.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready)
      heard = bell.answer();
    return {heard, taken.get()};
  }
};

TEST_F(DoorbellTest, ASecondStartHandsItsLinksToTheOpenGame) {
  auto& storage = Folders::ME->storage;
  storage /= std::string(150, 'x');  // longer than the path of a socket may be
  File(storage).createFolder();
  EXPECT_FALSE(Doorbell::ring({})) << "no game is open";
  for (int start = 0; start < 2; ++start) {  // the second one finds the socket of the first
    Doorbell bell;
    EXPECT_EQ(bell.answer(), std::nullopt);
    for (const Links& links :
         {Links{}, Links{"varlo://open?goto=shop", "", "x?c=7,0"}, Links{std::string(8000, 'x')}}) {
      EXPECT_EQ(ring(bell, links), std::pair(std::optional(links), true));
    }
  }
  EXPECT_FALSE(Doorbell::ring({"x"})) << "the game has ended, and left its socket";
}

TEST_F(DoorbellTest, NothingIsFollowedOfWhichTheSecondStartHasLearnedNothing) {
  File(Folders::ME->storage).createFolder();
  Doorbell bell;
  EXPECT_EQ(ring(bell, {std::string(10'000, 'x')}), std::pair(std::optional<Links>(), false)) << "too long";
  EXPECT_FALSE(Doorbell::ring({"x"})) << "the game does not answer in time";
  EXPECT_EQ(bell.answer(), std::nullopt) << "the player knows that the link was lost";
}

}  // namespace
}  // namespace platform
