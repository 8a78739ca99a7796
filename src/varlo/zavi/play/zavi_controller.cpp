/*
 * Opens the room without depending on the server's answer. The start sets a patience timer, runs
 * the base controller's start, registers the message classes and handlers, and connects; once
 * connected, the hello goes out, and its reply, its failure or the timer leads to the main
 * callback. Jackpot messages go to the session and then refresh the panel, and disposing takes the
 * timer and the handlers away again.
 */
#include "varlo/zavi/play/zavi_controller.h"

#include "domain/context/context.h"
#include "domain/player/player_info.h"
#include "engine/net/remote_connector.h"
#include "varlo/games/games.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"
#include "varlo/zavi/session/jackpot.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

ZaviHello::ZaviHello() : GameHello(ZaviVBB::ME) {}

RemoteCommand ZaviHello::getGameWelcomeCommand() {
  return {ZaviController::ME.get(), [](const Ref<Dto>& reply) {
            ZaviController::ME->onWelcome(std::static_pointer_cast<GameWelcome>(reply));
          }};
}

void ZaviHello::failed() { ZaviController::ME->doMainCallback(); }

void ZaviRemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  // The alias of ZaviHello stands for the whole group, so a second call, from wakeup() or
  // startInner(), adds nothing twice.
  if (aliases.aliasOf(typeid(ZaviHello))) return;
  aliases.add<ZaviHello>("zvh");
  aliases.add<ZaviJackpot>("zvj");
  aliases.add<ZaviJackpotRequest>("zvjr");
  aliases.add<ZaviJackpotWinner>("zvjw");
  aliases.add<ZaviJackpotNotification>("zvjn");
}

void JackpotController::initiate() {
  ZaviJackpotSession::ME->request();
  timer_.setMultipleNonStop(INTERVAL, {ZaviJackpotSession::ME.get(), &ZaviJackpotSession::request});
}

// --- the room

ZaviController::ZaviController() : VarloController(ZaviEngine::ME->ref()) {}

void ZaviController::startInner() {
  // The exchange marks the inner start as done and yields the old value: the first call goes on in
  // either mode, a repeated one returns only in startup mode.
  if (std::exchange(innerStart, true) && startupMode) return;
  initiateProfile();
  ZaviRemoteClassRegistry::registerAllClasses();
  VarloContext::ME->engineDataHandler.registerCommand<GameWelcome>(this, &ZaviController::onWelcome)
      .registerCommand<ZaviJackpot>(this, &ZaviController::onJackpot);
}

void ZaviController::start(Callback<> mainCallback) {
  // Tested before the move below, which gives the callback away. Without a callback nobody is
  // waiting, and patience_ stays null.
  if (mainCallback)
    patience_ = UTimer::timeout("ZaviController", {this, [this] { doMainCallback(); }}, LONGEST_WAIT);
  VarloController::start(std::move(mainCallback));
  startInner();
  MorveskRemoteConnector::ME->connect(Endpoint::ENGINE, {this, &ZaviController::initiate});
}

void ZaviController::initiate() {
  VarloController::initiate();
  VarloContext::ME->engineDataSource->send(make<ZaviHello>());
}

void ZaviController::dispose() {
  if (patience_) patience_->dispose();
  VarloController::dispose();
  VarloContext::ME->engineDataHandler.unregister<GameWelcome>().unregister<ZaviJackpot>();
  Context::gameWelcome.reset();
}

void ZaviController::onWelcome(const Ref<GameWelcome>& welcome) {
  Context::gameWelcome = welcome;
  PlayerInfo::ME->gameSessionId = welcome->gameSessionId;
  doMainCallback();
}

void ZaviController::onJackpot(const Ref<ZaviJackpot>& jackpot) {
  ZaviJackpotSession::ME->jackpot(jackpot);
  if (JackpotPanel::ME) JackpotPanel::ME->update();
}

}  // namespace varlo::zavi
