/*
 * Runs the navigation of a program in which one room stays the primary screen: `forceCurrent`
 * accepts it once, and later requests for a room or game are only logged. After an error, `reload`
 * clears the screens and has `RoomBuilder` build the room anew, and `rebuilt` then either resumes
 * or offers another try. `reloading_` stays set through failed tries, and meanwhile `takesScreens`
 * is false.
 */
#include "varlo/navigation/singles_navigation_services.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/games/gamee.h"
#include "domain/texts/dictio.h"
#include "mob/services.h"
#include "qorbin/log/tried.h"
#include "varlo/navigation/remote_event_controller.h"

namespace varlo {

namespace {

/// Asks the player to try again when the room could not be rebuilt. Uses a dialog of the device, because the
/// game may be unable to draw one.
void offerToTryAgain(Callback<> answer) {
  VarloContext::ME->platformServices()->nativeOKPopup(Dictio::get("PopUpErrorTitle"),
                                                      Dictio::get("errorMessage"), Dictio::get("tryAgain"),
                                                      std::move(answer));
}

}  // namespace

void MobSinglesNavigationServices::forceCurrent(PrimaryScreen& screen) {
  if (primary()) throw MorveskError("the room is there already");
  primaryController.forceCurrent(screen);
  initiate();
}

void MobSinglesNavigationServices::triggerPrimary(PrimaryScreen& screen, PrimaryInvocation) {
  Utils::log("THERE IS ONE ROOM, NOT " + screen.id);
}
void MobSinglesNavigationServices::triggerGame(const Gamee& game) {
  Utils::log("THERE IS ONE ROOM, NOT " + game.id);
}

void MobSinglesNavigationServices::triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation,
                                                     Value::List carry) {
  // Dropped before the base class sees it; `LEVEL_UP` and `SHARE`, for example, have this flag.
  if (screen.is(Invocation::ROOMS_ONLY)) return Utils::log("IGNORING NONPRIMARY " + screen.toString());
  PhoneNavigationServices::triggerNonPrimary(screen, std::move(invocation), std::move(carry));
}

void MobSinglesNavigationServices::notifyAppActivation() {
  Utils::log("/*/ AppActivation");
  MainNavigationServices::notifyAppActivation();
  resume();
  MobServices::ME->notifyAppActivation();
}

// --- building the room anew

void MobSinglesNavigationServices::reload() {
  // Sets the flag and reads its old value in one step, so a second call ends here. For the same
  // reason, a retry calls `rebuild` and not `reload`.
  if (std::exchange(reloading_, true)) return Utils::log("/*/ RELOADING ALREADY");
  clearForReload();
  rebuild();
}

void MobSinglesNavigationServices::rebuild() {
  bool began = tried([this] { RoomBuilder::ME->rebuild({this, &MobSinglesNavigationServices::rebuilt}); });
  // A call that did not begin takes the same path as a build that failed.
  if (!began) rebuilt(false);
}

void MobSinglesNavigationServices::rebuilt(bool success) {
  if (!success) {
    Utils::log("/*/ RELOAD FAILED");
    offerToTryAgain({this, &MobSinglesNavigationServices::rebuild});
    return;
  }
  // Cleared before the queues are triggered, because `takesScreens` is false while it is set.
  reloading_ = false;
  queueMode(true);
  RemoteEventController::ME->initialize();
  arrange();
  triggerQueues();
}

}  // namespace varlo
