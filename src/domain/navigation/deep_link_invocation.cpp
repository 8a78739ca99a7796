/*
 * Parses a link into variables and takes the player to the goal that they name. `loadVariables`
 * stores them. `processActions` hands them to the cross offers, then `checkVarsToTrigger` removes
 * the goal and passes it to `follow`, or tries again later while the navigator takes no links.
 * Each attempt replaces `way_`, which ends the timer or loading callback of the attempt before.
 */
#include "domain/navigation/deep_link_invocation.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/features/server_features.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "platform/data/form.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/utimer.h"

namespace domain {

namespace {

template <class Screen>
Screen* named(const std::vector<Screen*>& screens, const std::string& id) {
  for (auto* screen : screens) {
    if (lowerCase(screen->id) == id) return screen;
  }
  return nullptr;
}

/// A link that must wait is tried again after so many milliseconds.
constexpr double UNTIL_NEXT_TRY = 0.1 * Statics::SECOND;

void clearTheWay(const std::string& goal) {
  navigator()->clearTheWay();
  Utils::log("DEEPLINK GOTO " + goal);
}

}  // namespace

void DeepLinkInvocation::loadVariables(const std::string& link, Origin origin) {
  auto question = link.find('?');
  if (question == std::string::npos) return;
  // A second question mark ends the variables: "x?goto=shop?y" gives only "goto=shop". Without
  // one, `end` is `npos` and the rest of the link is read.
  auto end = link.find('?', question + 1);
  auto form = Form::read(std::string_view(link).substr(question + 1, end - question - 1));
  if (!form) return Utils::log("DEEPLINK that nobody can read");
  // The old variables are cleared only now, so an unreadable link leaves the earlier one in place.
  vars_.clear();
  for (auto& [name, value] : form->entries) vars_.put(name, std::move(value));
  origin_ = origin;
  way_ = nullptr;
  Utils::log("DEEPLINK " + std::string(vars_.get(DEEPLINK_VARIABLE_NAME)));
}

void DeepLinkInvocation::processActions() {
  if (vars_.empty() || PlayerInfo::ME->blocked) return;
  CrossOfferController::ME->processDeepLinkVariables(vars_);
  checkVarsToTrigger();
}

void DeepLinkInvocation::checkVarsToTrigger() {
  if (PlayerInfo::ME->blocked || !navigator() || !vars_.containsKey(DEEPLINK_VARIABLE_NAME)) return;
  // This drops a retry that is still pending, so repeated calls do not leave several timers
  // running.
  way_ = make<Object>();
  if (!navigator()->takesLinks()) {
    UTimer::timeout("DeepLinkInvocation", {way_.get(), [this] { checkVarsToTrigger(); }}, UNTIL_NEXT_TRY);
    return;
  }
  // remove the link's goal first, so that a link which causes an error is not followed again
  std::string goal = vars_.remove(DEEPLINK_VARIABLE_NAME);
  // A goal that names no screen is put back as it was spelled. A refused one is gone, because
  // `follow` returns true for it.
  if (!goal.empty() && !follow(lowerCase(goal))) vars_.put(DEEPLINK_VARIABLE_NAME, goal);
}

bool DeepLinkInvocation::follow(const std::string& goal) {
  const auto& all = *AllScreens::ME;
  // Primary screens must match the whole goal, the others only its first part. From "shop,Coins"
  // the screen "shop" gets "coins", since the goal is in lower case by now.
  if (auto* screen = named(all.ALL_PRIMARY, goal)) return followToGame(*screen);
  if (goal == "zuv") {
    clearTheWay(goal);
    navigator()->triggerDeepLinkZuv();
    return true;
  }
  auto parts = StringUtils::split(goal);
  auto* screen = named(all.ALL_NON_PRIMARY, parts.front());
  if (!screen) return false;
  if (!mayOpen(*screen)) {
    Utils::log("DEEPLINK REFUSED " + screen->id);
    return true;
  }
  clearTheWay(screen->id);
  navigator()->triggerDeepLinkScreen(*screen, Value::List(parts.begin() + 1, parts.end()));
  return true;
}

bool DeepLinkInvocation::mayOpen(const NonPrimaryScreen& screen) const {
  // A list given to `allowOnly` replaces the rule about the origin, also for links from the inbox.
  // An empty list refuses every screen that is checked here.
  if (allowed_) return std::ranges::find(*allowed_, &screen) != allowed_->end();
  return origin_ == Origin::INBOX || screen.is(Invocation::OPEN_TO_OUTSIDE);
}

bool DeepLinkInvocation::followToGame(PrimaryScreen& screen) {
  auto* game = screen.gamee;
  if (game && !screen.controller() && !screen.showing()) {
    Utils::log("DEEPLINK REFUSED " + screen.id);
    return true;
  }
  clearTheWay(screen.id);
  // A link to a screen without a game, such as the lobby, only closes the open popups and pages. So does one to
  // the room in which the player is, or he would lose his round, his board or his race.
  if (!game || navigator()->primary() == &screen) return true;
  if (MorveskContext::ME->mobile()) {
    auto* services = MorveskContext::ME->platformServices();
    // Loading may take a while. If a new link arrives meanwhile, `way_` is replaced and the player
    // is not taken to the old room.
    services->loadGameAssets(screen, {way_.get(), [game] { navigator()->triggerDeepLinkGame(*game); }});
  } else {
    navigator()->triggerDeepLinkGame(*game);
  }
  return true;
}

std::string DeepLinkInvocation::dump() const {
  std::string text;
  for (const auto& [name, value] : vars_)
    text += name + (name == DEEPLINK_VARIABLE_NAME ? ":" + value : "") + "\n";
  return text;
}

}  // namespace domain
