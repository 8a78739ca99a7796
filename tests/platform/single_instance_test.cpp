#include "platform/app/single_instance.h"

#include <future>

#include "support/isolated_test.h"

namespace platform {
namespace {

struct SingleInstanceTest : IsolatedTest {
  using Links = std::vector<std::string>;

  /// Sends in another thread, as a second start does. Returns what the open game hears, and whether the
  /// second start has learned that.
  static std::pair<std::optional<Links>, bool> send(SingleInstance& instance, const Links& links) {
    auto taken = std::async(std::launch::async, [&] { return SingleInstance::send(links); });
    std::optional<Links> heard;
    while (!heard && taken.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready)
      heard = instance.receive();
    return {heard, taken.get()};
  }
};

TEST_F(SingleInstanceTest, ASecondStartHandsItsLinksToTheOpenGame) {
  auto& storage = Folders::ME->storage;
  storage /= std::string(150, 'x');  // longer than the path of a socket may be
  File(storage).createFolder();
  EXPECT_FALSE(SingleInstance::send({})) << "no game is open";
  for (int start = 0; start < 2; ++start) {  // the second one finds the socket of the first
    SingleInstance instance;
    EXPECT_EQ(instance.receive(), std::nullopt);
    for (const Links& links :
         {Links{}, Links{"varlo://open?goto=shop", "", "x?c=7,0"}, Links{std::string(8000, 'x')}}) {
      EXPECT_EQ(send(instance, links), std::pair(std::optional(links), true));
    }
  }
  EXPECT_FALSE(SingleInstance::send({"x"})) << "the game has ended, and left its socket";
}

TEST_F(SingleInstanceTest, NothingIsFollowedOfWhichTheSecondStartHasLearnedNothing) {
  File(Folders::ME->storage).createFolder();
  SingleInstance instance;
  EXPECT_EQ(send(instance, {std::string(10'000, 'x')}), std::pair(std::optional<Links>(), false))
      << "too long";
  EXPECT_FALSE(SingleInstance::send({"x"})) << "the game does not answer in time";
  EXPECT_EQ(instance.receive(), std::nullopt) << "the player knows that the link was lost";
}

}  // namespace
}  // namespace platform
