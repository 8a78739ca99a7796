/*
 * Keeps the login session with the server and reports balance changes to it. A `SinglesHello` goes
 * out; `SinglesPlayerCommand` stores the `SinglesPlayer` that comes back and releases the queued
 * requests, and `SinglesWelcome` opens the welcome semaphore. From then on, `MainStats` hands
 * batches of changes to `update()`, which sends them to the login server. `SinglesSessionRenewal`
 * shares the session id in `PlayerInfo` with that command: it remembers the id that was refused
 * and takes a different one as a new session.
 */
#include "varlo/singles/session.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/games/gamee.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "domain/texts/locale_manager.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/deliver_problem_handler.h"
#include "engine/remoting/round_trip.h"
#include "mob/payments/payments_controller.h"
#include "qorbin/log/utils.h"
#include "varlo/features/accounts/credentials.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/singles/context.h"
#include "varlo/singles/controller.h"
#include "varlo/singles/cross.h"
#include "varlo/singles/products.h"
#include "varlo/singles/provider.h"

namespace varlo {

namespace {

// There is no navigator until the screen is built, and updates sent before that show nothing.
void syncing(bool on) {
  if (auto* navigator = VarloContext::ME->navigator()) navigator->syncing(on);
}

}  // namespace

// --- messages

void SinglesHello::fields(Fields& f) {
  auto credential = make<HardwareCredential>();
  std::string ip = Echo::ME ? Echo::ME->ip : "";
  std::string network = VarloContext::ME->platformServices()->networkType();
  std::int32_t protocol = VersionTag::ME->version();
  double client = textToNumber(VarloSinglesCommonProvider::ME->version());
  std::string locale = LocaleManager::ME->localeCode();
  auto game = SinglesContext::ME->game();
  std::string reserved;

  f.secret().object("credential", credential);
  f.text("address", ip);
  f.text("networkType", network);
  f.int32("versionTag", protocol);
  f.float32("clientVersion", client);
  f.text("locale", locale);
  f.object("game", game);
  f.text("reserved", reserved);
}

void SinglesPlayer::fields(Fields& f) {
  std::string translation, group;
  f.int32("pid", pid);
  f.secret().text("sessionId", sessionId);
  f.object("stats", stats);
  f.int32("loginCount", loginCount);
  f.int32("paymentsCount", paymentsCount);
  f.text("translationLocale", translation);
  f.text("groupLocale", group);
  if (!f.reading()) return;
  // An id that is empty or holds anything but digits becomes "0". So "12a" is replaced, while
  // "0042" is kept with its zeros, because the id stays text.
  if (sessionId.empty() || sessionId.find_first_not_of("0123456789") != sessionId.npos) sessionId = "0";
  translationLocale = Locale::get(translation);
  groupLocale = Locale::get(group);
}

void SinglesWelcome::execute() {
  // The pid is stored by `SinglesPlayerCommand::execute()`, so the player must be handled before
  // the welcome. A later greeting can bring another welcome, hence `tryRelease()`.
  if (PlayerInfo::ME->pid() == 0) throw MorveskError("a welcome without a player");
  VarloContext::ME->WELCOME_SEMAPHORE.tryRelease();
}

std::string SinglesPlayerUpdate::toString() {
  const auto& stats = *MainStats::ME;
  return "SPU[" + std::to_string(stats.cash()) + "," + std::to_string(stats.coins()) + "," +
         VarloSinglesCommonProvider::ME->version() + "]";
}

// --- a session that has ended

SinglesSessionRenewal::SinglesSessionRenewal() {
  // Keeps the id that was current when the refusal came. A login that stores another id ends the
  // refused state without a reset of `refused_`.
  ErrorDto::NOT_VALIDATED.listen({this, [this] { refused_ = PlayerInfo::ME->sessionId; }});
  RemoteMessageDispatch::RESPONSE_EVENT.listen({this, &SinglesSessionRenewal::onAnswer});
}

// `done_` holds a single callback, so let one renewal finish before starting another. If the
// current session was not refused, `done` runs before this method returns.
void SinglesSessionRenewal::renew(Callback<bool> done) {
  if (PlayerInfo::ME->sessionId != refused_) return done(true);
  done_ = std::move(done);
  DeliverProblemHandler::ME->hurry();  // the greeting waits for the balance updates of the old session
  // `hello_` is assigned before `send()` runs, so `onAnswer()` recognises the answer even if it
  // comes during the call.
  VarloContext::ME->loginDataSource->send(hello_ = make<SinglesHello>());
}

void SinglesSessionRenewal::onAnswer(bool, const Ref<Dto>& request) {
  if (request != hello_) return;
  // The stored id decides, not the success flag. With "17" refused, a reply that stored "18" gives
  // true; a lost greeting leaves "17" in place and gives false.
  bool known = PlayerInfo::ME->sessionId != refused_;
  if (known) PaymentsController::ME->sessionRenewed();
  // `done_` is emptied before the call, so that the callback may start another renewal.
  std::exchange(done_, {})(known);
}

// --- the player

SinglesPlayerCommand::SinglesPlayerCommand() {
  VarloContext::ME->loginDataHandler.HANDLE_EVENT.listen({this, &SinglesPlayerCommand::onMessage});
}

void SinglesPlayerCommand::execute(const Ref<SinglesPlayer>& reply) {
  // Both checks come before the first change, so a rejected reply leaves the balance and the
  // player as they were.
  if (reply->pid == 0) throw MorveskError("the server refuses the login");
  if (!reply->stats) throw MorveskError("a player without stats");
  MainStats::ME->reset(reply->stats, {this, &SinglesPlayerCommand::update});

  auto& player = *PlayerInfo::ME;
  player.uinfo->pid = reply->pid;
  player.uinfo->sex("male");
  player.uinfo->firstName(Dictio::get("guestName"));
  player.uinfo->lastName("");
  // Every player counts as experienced, so that rooms do not show the hints for new players.
  player.loginCount = 100;
  player.purchaseCount = 10;
  player.sessionId = reply->sessionId;
  player.gameSessionId = "0";
  if (reply->translationLocale) player.translationLocale = reply->translationLocale;
  if (reply->groupLocale) player.groupLocale = reply->groupLocale;
  player.game = SinglesContext::ME->game().get();
  player.setSingles();
  Analytics::ME->setAppUserId(std::to_string(reply->pid));

  const auto& context = *SinglesContext::ME;
  // The queues are released after the new session id is stored, so that waiting requests do not
  // leave ahead of the login.
  context.loginInterceptor->releaseQueue();
  context.engineInterceptor->releaseQueue();
  context.chatInterceptor->releaseQueue();
  if (hud()) hud()->update();
  Utils::log(MainStats::ME->toString());
}

void SinglesPlayerCommand::update(MainStats::Batch& batch) {
  if (batch.empty()) throw MorveskError("an empty batch");
  // The actions are counted first, because the batch is moved into the update below.
  for (const auto& diff : batch) {
    if (diff->containsMoney() && diff->money().action) StatsDiffsByActions::ME->addMoney(diff->money());
  }
  // Syncing is shown when an update goes out while an earlier one is unanswered. The first call
  // finds false and shows nothing; a second one before the reply finds true and calls
  // `syncing(true)`, which `onMessage()` ends.
  if (std::exchange(dispatching_, true)) syncing(true);
  auto update = make<SinglesPlayerUpdate>(std::move(batch));
  StatsUpdate::STATS_UPDATE_DISPATCHED().dispatch(*update);
  DataSourceDispatcher::ME->sendLogin(update);
  MainStats::ME->dispatched();
}

void SinglesPlayerCommand::onMessage() {
  if (std::exchange(dispatching_, false)) syncing(false);
}

void SinglesRemoteClassRegistry::registerAllClasses() {
  auto& aliases = *AmfAliases::ME;
  // `SinglesHello` stands for the whole list: if it has an alias, a second call adds nothing. The
  // names identify the classes in messages, so both sides must use the same ones.
  if (aliases.aliasOf(typeid(SinglesHello))) return;
  aliases.add<SinglesBonus>("sinbc");
  aliases.add<SinglesBonusCollect>("sinbcc");
  aliases.add<SinglesBonusRequest>("sinbcr");
  aliases.add<SinglesCrossInstall>("sinci");
  aliases.add<SinglesHello>("sinh");
  aliases.add<SinglesPlayer>("sinp");
  aliases.add<SinglesMobProduct>("sinpr");
  aliases.add<SinglesPlayerUpdate>("sinpu");
  aliases.add<SinglesScreenSession>("sinss");
  aliases.add<SinglesScreenSessions>("sinsss");
  aliases.add<SinglesWelcome>("sinwel");
}

}  // namespace varlo
