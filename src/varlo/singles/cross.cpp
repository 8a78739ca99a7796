/*
 * Handles the list of sibling games and the links that advertise them. When the list arrives,
 * `execute` finds the entry of the running game, publishes its store data as properties and makes
 * the list the current one. `pollRandomUninstalledScreen` then draws games to offer from the rest
 * of the list.
 */
#include "varlo/singles/cross.h"

#include <algorithm>

#include "domain/context/context.h"
#include "mob/profile.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "varlo/singles/context.h"

namespace varlo {

namespace {

std::string linkFromHere(const std::string& link) {
  // Begins with "&", so the link must already contain a query. For a game with the id "ABC" it
  // ends in "&pid=singles_abc".
  return link + "&pid=singles_" + lowerCase(SinglesContext::ME->game()->id);
}

}  // namespace

void SinglesScreenSession::fields(Fields& f) {
  if (f.reading()) {
    game = Gamee::read(f.input());
  } else {
    f.object("game", game);
  }
  f.date("lastSession", lastSession);
  f.text("deepLink", deepLink);
  f.text("iosAppId", iosAppId);
  f.text("androidAppId", androidAppId);
  f.secret().text("androidLicenseKey", androidLicenseKey);
}

std::string SinglesScreenSession::appId() const {
  return ofStore(SinglesContext::ME->platform, androidAppId, iosAppId, amazonAppId());
}

std::string SinglesScreenSession::onelink() const { return linkFromHere(deepLink); }

void SinglesScreenSessions::execute(const Ref<SinglesScreenSessions>& list) {
  auto game = SinglesContext::ME->game();
  auto own =
      std::ranges::find_if(list->screens, [&](const auto& screen) { return screen && screen->game == game; });
  if (own == list->screens.end()) {
    // Returns before anything is changed, so an earlier list and its properties stay in force.
    return Utils::logError(MorveskError("the list of games lacks this one"), false);
  }
  // Remembered so that the game does not offer itself later.
  list->own_ = *own;
  ME = list;
  auto& props = Utils::props();
  props.put("onelink", (*own)->onelink());
  props.put("IosAppId", (*own)->iosAppId);
  props.put("AndroidAppId", (*own)->androidAppId);
  props.put("AmazonAppId", (*own)->amazonAppId());
  VarloContext::ME->licenseKey((*own)->androidLicenseKey);
}

Ref<SinglesScreenSession> SinglesScreenSessions::pollRandomUninstalledScreen() {
  // The pool is refilled only when it is empty, so no game is offered twice until the others have
  // had their turn. With three candidates, three calls return each once in random order, and the
  // fourth starts anew. A game that has been played since the pool was filled remains in it until
  // then.
  if (pool_.empty()) {
    std::ranges::copy_if(screens, std::back_inserter(pool_), [this](const auto& screen) {
      return screen && screen != own_ && !screen->lastSession && !screen->deepLink.empty();
    });
  }
  // Still empty after refilling: there is no other game that has a link and was never played.
  if (pool_.empty()) return nullptr;
  auto at = pool_.begin() + Utils::randomNumber(0, static_cast<int>(pool_.size()) - 1);
  auto offered = *at;
  pool_.erase(at);
  return offered;
}

std::string SinglesCrossInstall::onelink() const { return linkFromHere(deepLink_); }

void SinglesCrossInstall::fields(Fields& f) {
  f.int32("pid", pid_);
  f.text("deepLink", deepLink_);
}

}  // namespace varlo
