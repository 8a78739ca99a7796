/*
 * Transfers the list of won jackpots, looks up the latest one of a game, and turns the player's
 * VIP stars into a bonus percentage.
 */
#include "varlo/features/bingo/jackpots.h"

#include "domain/context/game_services.h"
#include "domain/player/player_info.h"
#include "domain/shared_numbers.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"

namespace varlo {

void JackpotFeed::fields(Fields& f) {
  f.object("uinfo", uinfo);
  f.date("timestamp", timestamp);
  f.object("money", money);
  f.object("gamee", gamee);
  f.text("locale", locale);
}

std::string JackpotFeed::toString() {
  return "JackpotFeed[" + logText(uinfo) + "," + (timestamp ? numberToText(timestamp->time) : "null") + "," +
         logText(money) + "," + logText(gamee) + "," + locale + "]";
}

void JackpotFeeds::fields(Fields& f) {
  f.int32("feedstamp", feedstamp);
  f.objects("feeds", feeds);
}

Ref<JackpotFeed> JackpotFeeds::getJackpotFeed(const Gamee& game) const {
  // The search runs backwards, so the entry nearest the end wins when a game occurs more than
  // once. Games are compared by address: an equal copy of a Gamee finds nothing.
  for (auto feed = feeds.rbegin(); feed != feeds.rend(); ++feed) {
    if (*feed && (*feed)->gamee.get() == &game) return *feed;
  }
  return nullptr;
}

int JackpotMarkupController::myPercentageMarkup() const {
  return resolvePercentageMarkup(PlayerInfo::ME->uinfo.get());
}

int JackpotMarkupController::resolvePercentageMarkup(const UserInfo* user) const {
  if (!user || !user->isMe()) return 0;
  int stars = GameServices::ME->vipStars();
  // A number of stars outside the range throws and gives no bonus. Within it, 3 stars give 30.
  if (stars < 0 || stars > shared::HIGHEST_VIP_LEVEL)
    throw MorveskError("vip stars:" + std::to_string(stars));
  return stars * 10;
}

}  // namespace varlo
