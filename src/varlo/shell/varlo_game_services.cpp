/*
 * Answers the questions of the shared code from the game's controllers and passes its events on to
 * them. Most methods forward to one controller; the real logic lies in the handling of money that
 * the server has not booked. There `selectRoomMoney` filters the entries and finds the free round
 * they belong to, and `selectRefused` uses its result to decide whether they are booked now or
 * only after the flags are renewed.
 */
#include "varlo/shell/varlo_game_services.h"

#include <algorithm>
#include <limits>

#include "domain/context/context.h"
#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "engine/net/pinger.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/accounts/profl_controller.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/games/control_info.h"
#include "varlo/games/game_events.h"
#include "varlo/games/game_view.h"
#include "varlo/games/inventories.h"
#include "varlo/games/stats_actions.h"
#include "varlo/shell/remote_class_registry.h"

namespace varlo {

double VarloGameServices::elasticity() const { return VarloControlInfo::ME().elasticity(); }

int VarloGameServices::minBlockingDispatchTime() const {
  // The setting is unsigned and may exceed what an `int` holds. 3000000000 becomes 2147483647
  // here, where a plain cast would give a negative time.
  constexpr std::uint32_t LONGEST = std::numeric_limits<int>::max();
  return static_cast<int>(std::min(VarloControlInfo::ME().minBlockingDispatchTime, LONGEST));
}

int VarloGameServices::vipStars() const { return VipStatus2::now().stars; }
void VarloGameServices::unitaryStake(int stake) { VarloControlInfo::unitaryStake(stake); }
void VarloGameServices::registerClasses() { RemoteClassRegistry::registerAllClasses(); }

int VarloGameServices::selectRoomMoney(std::vector<StatsMoney>& money) {
  using Reason = VarloStatsAction;
  static const StatsAction* const ROOM[] = {
      &Reason::ZAVI_NEWROUND,    &Reason::ZAVI_EXTRAS,           &Reason::ZAVI_SUPEREXTRAS,
      &Reason::FREE_SPINS_ZAVI,  &Reason::VIP_SPINS_ZAVI,        &Reason::ZAVI_PAYOUT,
      &Reason::ZAVI_PAYOUTEXTRA, &Reason::ZAVI_PAYOUTSUPEREXTRA, &Reason::ZAVI_CASHFISH,
      &Reason::ZAVI_BONUS_KART,  &Reason::ZAVI_JACKPOT};
  // Filters the caller's vector in place. Actions are compared by address, so an entry counts only
  // if it points to one of the objects in `ROOM`.
  std::erase_if(money, [](const StatsMoney& each) { return !std::ranges::count(ROOM, each.action); });
  auto has = [&](const StatsAction& reason) {
    return std::ranges::count(money, &reason, &StatsMoney::action) > 0;
  };
  namespace Flags = VarloIFlagsInventory;
  // A free round is recognized by two entries together. New round plus `FREE_SPINS_ZAVI` gives the
  // flag, but `FREE_SPINS_ZAVI` alone gives 0. If both kinds of free spin are present,
  // `FREE_SPINS_ZAVI` wins.
  if (!has(Reason::ZAVI_NEWROUND)) return 0;
  return has(Reason::FREE_SPINS_ZAVI)  ? Flags::FREE_SPIN_BONUS_ZAVI
         : has(Reason::VIP_SPINS_ZAVI) ? Flags::FREE_SPIN_VIP_ZAVI
                                       : 0;
}

void VarloGameServices::selectRefused(std::vector<StatsMoney>& money) const {
  int flag = selectRoomMoney(money);
  // With 0 the filtered entries stay in `money` for the caller. Otherwise they move into the
  // callback below and the caller gets an empty vector, so the same money is not booked twice.
  if (!flag) return;
  // When the server still has the free round that the player has used for this, he can play it again.
  IFlagsController::ME->whenRenewed(
      flag, {MainStats::ME.get(), [money = std::exchange(money, {})](bool stillThere) {
               // The flag is gone, so the free round is used up and its money has to be booked
               // after all.
               if (!stillThere) MainStats::ME->bookRefused(money);
             }});
}

/// Tells the tournament what the player spends. What he wins counts only when he has seen it:
/// `zavi::WinReporter` tells that.
void VarloGameServices::moneyBooked(const StatsMoney& money) {
  if (money.coinsEquivalent() <= 0) TourneyController::ME->addMoney(money);
}
void VarloGameServices::gameEngineChanged() { TourneyController::ME->requestQueue(); }
void VarloGameServices::xpGained(double xp) { ZivovoController::ME->addXp(xp); }

void VarloGameServices::dauberChanged() {
  // There may be no navigator or no primary screen yet, and the screen may show something other
  // than a bingo room; in these cases there are no markers to update.
  PrimaryScreen* screen = navigator() ? navigator()->primary() : nullptr;
  if (!screen) return;
  if (auto* room = dynamic_cast<VarloBingoGameView*>(screen->getView().get())) room->updateMarkers();
}

bool VarloGameServices::welcomed() const { return CredentialServices::ME->welcomed(); }

bool VarloGameServices::tester() const {
  const auto& identity = CredentialServices::ME->identity();
  // Without an identity the player does not count as a tester.
  return identity && identity->test;
}

void VarloGameServices::playerArrived() {
  CredentialServices::ME->playerArrived();
  ProflController::ME->initiate();
}

void VarloGameServices::initiate() {
  // `get` is called only to bring the object into being; its result is not needed. The same goes
  // for the events controller below.
  Pinger::ME.get();
  ZivovoController::ME->initiate();
  VarloGameEventsController::ME.get();
}

}  // namespace varlo
