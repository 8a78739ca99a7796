/*
 * Serialises the player record, differently in each direction, and applies a record that arrives.
 * Writing gives only the user, the session id, a joined session text and the elasticity, while
 * reading takes the first two and then a long run of fields in fixed order. `execute` copies the
 * result into `ME` before it tells the rest of the game. Becoming a guest changes the stored
 * properties, `PlayerAnnex::ME` and the user's own annex together, so that they agree.
 */
#include "domain/player/player_info.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/platform_services.h"
#include "domain/games/gamee.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_annex.h"
#include "domain/store/products.h"
#include "domain/texts/locale_manager.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"

namespace domain {

namespace {

/// Reads a code, such as that of a currency, and passes it to `find`, which looks up the object for it.
template <class Find>
void named(Fields& f, const char* name, Find find) {
  std::string code;
  f.text(name, code);
  // `find` also runs when the code is empty, so it has to cope with an empty string.
  find(code);
}

/// Reads past a field that this program does not need, to get to the next one.
void skip(Fields& f) {
  bool unused = false;
  f.boolean("", unused);
}

void becomeGuest(PlayerInfo& player) {
  for (const char* key : {"uid", "first_name", "last_name"}) Utils::props().put(key, nullptr);
  PlayerAnnex::ME = make<GuestPlayerAnnex>();
  // The annex is emptied, not replaced, so the user keeps its pid and its link to the annex.
  if (player.uinfo && player.uinfo->annex()) player.uinfo->annex()->clear();
}

}  // namespace

void PlayerInfo::execute(const Ref<PlayerInfo>& reply) {
  *ME = *reply;
  // The copy above comes first, so that whatever is called from here on finds the new record in
  // `ME`.
  auto& context = *MorveskContext::ME;
  if (Products::ME && !context.mobile()) Products::ME->loadMyPrices();
  if (context.platformServices()) context.platformServices()->uploadProps();
  GameServices::ME->playerArrived();
  Utils::print(ME->toString());
}

std::string PlayerInfo::ip() const { return Echo::ME ? Echo::ME->ip : ""; }

void PlayerInfo::setGuest() { becomeGuest(*this); }
void PlayerInfo::disableGuest() {
  // The cast also matches `SinglesPlayerAnnex`, which derives from the guest class. An annex that
  // is already a plain `FBPlayerAnnex` does not match and stays.
  if (std::dynamic_pointer_cast<GuestPlayerAnnex>(PlayerAnnex::ME.ref())) {
    PlayerAnnex::ME = make<FBPlayerAnnex>();
  }
}
void PlayerInfo::setSingles() {
  becomeGuest(*this);
  // This must follow `becomeGuest`, which clears the annex and would set the mark back to 0.
  if (uinfo && uinfo->annex()) uinfo->annex()->setSingles();
}

std::string PlayerInfo::sessionText() const {
  const auto& context = *MorveskContext::ME;
  auto* services = context.platformServices();
  auto* screen = context.navigator() ? context.navigator()->primary() : nullptr;
  // A game set on the player wins over the one on the primary screen. Null when there is neither.
  const Gamee* current = game ? game : screen ? screen->gamee : nullptr;
  // The server finds each value by its place in this text. So the place of an unknown device id stays empty.
  bool identified = services && Utils::props().containsKey("hardwareId");
  // Without an echo the address is empty, but an echo with an empty ip gives the word "null".
  std::string address = Echo::ME && ip().empty() ? "null" : ip();
  std::string text = gameSessionId;
  // Empty parts still add their "&". With session "0" and nothing else known, the text is
  // "0&&&&&&".
  for (const auto& part : {address, identified ? services->platform().hid() : "", current ? current->id : "",
                           services ? services->networkType() : "", services ? services->mid() : "",
                           identified ? services->platform().qid() : ""}) {
    text += "&" + part;
  }
  return text;
}

void PlayerInfo::fields(Fields& f) {
  f.object("uinfo", uinfo);
  f.secret().text("sessionId", sessionId);
  // A write ends inside this branch, so the session text and the elasticity are not expected when
  // reading.
  if (!f.reading()) {
    std::string session = sessionText();
    f.secret().text("session", session);
    double elasticity = GameServices::ME->elasticity();
    f.float32("elasticity", elasticity);
    return;
  }
  f.int32("loginCount", loginCount);
  skip(f);
  f.boolean("overage", overage);
  skip(f);
  f.boolean("lastBonusEligible", lastBonusEligible);
  f.boolean("supportEnabled", supportEnabled);
  f.boolean("blocked", blocked);
  f.int32("purchaseCount", purchaseCount);
  named(f, "groupLocale", [&](const auto& code) { groupLocale = LocaleManager::ME->resolve(code); });
  named(f, "currency", [&](const auto& code) { currency = &Currency::resolve(code); });
  f.int32("timezone", timezone);
  f.boolean("logActions", logActions);
  f.text("country", country);
  f.boolean("supportPurchaseEnabled", supportPurchaseEnabled);
  f.boolean("paymentDisabled", paymentDisabled);
  // `blocked` has to be read before this line. A blocked player cannot pay, even if the server
  // sent false for `paymentDisabled`.
  paymentDisabled = paymentDisabled || blocked;
  skip(f);
  f.boolean("canAccessRooms", canAccessRooms);
  named(f, "translationLocale",
        [&](const auto& code) { translationLocale = LocaleManager::ME->resolve(code); });
  f.text("cid", cid);
}

std::string PlayerInfo::toString() {
  std::string text = "VarloPlayerInfo[" + std::to_string(timezone);
  if (uinfo) {
    text += "," + std::to_string(uinfo->pid) + "," + uinfo->name() + "," +
            (uinfo->annex() ? uinfo->annex()->toString() : "null") + "," + uinfo->sex();
  } else {
    // A missing user is logged as an error, and the text goes on without the user's part.
    auto* services = MorveskContext::ME->platformServices();
    Utils::logError(
        MorveskError("uinfo is null. os=" + (services ? services->platform().toString() : "null")), false);
  }
  auto flag = [&](const char* name, bool on) { text += std::string(",") + name + logText(on); };
  text += ",loc=" + (groupLocale ? groupLocale->toString() : "null") + ",log=" + std::to_string(loginCount);
  // "ver" and "bonus" both come from `!blocked`, so they show the opposite of "blo".
  flag("ver=", verified());
  flag("ove=", overage);
  flag("bonus=", bonusEligible());
  flag("lastb=", lastBonusEligible);
  flag("sup=", supportEnabled);
  flag("blo=", blocked);
  flag("log=", logActions);
  text += "," + country;
  flag("", supportPurchaseEnabled);
  return text + "]";
}

// The comparisons are strict and the divisions round down. 90000 seconds give "1 d", but exactly
// 86400 give "24 h", 3600 give "60 min" and 59 give "0 min".
std::string KickSession::timeout() const {
  constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
  if (timeoutSeconds > day) return std::to_string(timeoutSeconds / day) + " d";
  if (timeoutSeconds > hour) return std::to_string(timeoutSeconds / hour) + " h";
  return std::to_string(timeoutSeconds / minute) + " min";
}

}  // namespace domain
