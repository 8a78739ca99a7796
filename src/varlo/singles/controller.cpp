/*
 * Starts the session with the login server and holds requests back while the player is unknown.
 * `start` sets up the handlers and interceptors through `startInner`, then connects, then gives
 * the login interceptor its channel. Until `PlayerInfo` has an id other than 0, `intercept` queues
 * what it is given, except the greeting; `releaseQueue` later sends the queue over that channel.
 */
#include "varlo/singles/controller.h"

#include "domain/context/context.h"
#include "domain/features/server_features.h"
#include "domain/flags/flags.h"
#include "domain/player/player_info.h"
#include "domain/store/product_controller.h"
#include "domain/texts/diction.h"
#include "engine/data/protocol.h"
#include "engine/data/remote_props.h"
#include "engine/data/reports.h"
#include "engine/net/pinger.h"
#include "engine/net/remote_connector.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/accounts/credentials.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/shell/rollback_command.h"
#include "varlo/singles/context.h"
#include "varlo/singles/cross.h"
#include "varlo/singles/products.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/session.h"

namespace varlo {

// --- in front of the servers

bool SinglesRemoteInterceptor::intercept(const Ref<Dto>& request) {
  // The result true means that the request is not to be sent now, either because it waits or
  // because it is dropped. This test comes first, so a request marked `SinglesInterceptable` is
  // queued as well while the id is 0, and is not reported through the event.
  if (PlayerInfo::ME->pid() == 0 && !dynamic_cast<SinglesHello*>(request.get())) {
    queue_.push_back(request);
    if (!isMarked<LogIgnore>(*request)) Utils::log("QUEUED " + request->toString());
    return true;
  }
  if (!isMarked<SinglesInterceptable>(*request)) return false;
  INTERCEPTABLE.dispatch(request);
  return true;
}

void SinglesRemoteInterceptor::releaseQueue() {
  // The queue is emptied before the first request is sent. A request that is queued during the
  // loop goes into the new queue and cannot disturb the iteration.
  auto waiting = std::exchange(queue_, {});
  if (!waiting.empty()) Utils::log("RELEASING " + std::to_string(waiting.size()));
  for (const auto& request : waiting) {
    // The reference is weak and the channel can vanish between two requests, so it is tested for
    // each one.
    if (dataSource) {
      dataSource->send(request);
    } else {
      Utils::log("NULL DATASOURCE " + request->toString());
    }
  }
}

// --- the session

namespace {

/// An engine that does nothing. `SinglesController` has it because every controller needs an engine.
class SinglesEngine : public Engine {
 public:
  void initiate() override {}
  void dispose() override {}
};

}  // namespace

SinglesController::SinglesController() : MorveskController(make<SinglesEngine>()) {}

void SinglesController::start(Callback<> callback) {
  // Stored before connecting, because `initiate`, which is handed to `connect` below, takes the
  // callback out of this field and calls it.
  callback_ = std::move(callback);
  MorveskController::start();
  startInner();
  MorveskRemoteConnector::ME->connect(Endpoint::LOGIN, {this, &SinglesController::initiate});
  // Has to follow `startInner`, which creates the interceptor; before that the pointer is null.
  SinglesContext::ME->loginInterceptor->dataSource = VarloContext::ME->loginDataSource;
  Pinger::ME->start(5 * Statics::SECOND, Pinger::PING_INTERVAL);
}

void SinglesController::startInner() {
  // `start` calls this method, but it is public and can be called on its own too. A second run
  // would replace the interceptors and lose the requests waiting in them.
  if (std::exchange(innerStart_, true)) return;
  VarloSinglesCommonProvider::ME->initiateController();
  // A type is registered either with an object and its method, or alone. `SinglesScreenSessions`,
  // for example, is registered alone and has an `execute` of its own.
  VarloContext::ME->loginDataHandler.registerCommand<VersionInfo>()
      .registerCommand<SinglesPlayer>(&*SinglesPlayerCommand::ME, &SinglesPlayerCommand::execute)
      .registerCommand<SinglesWelcome>()
      .registerCommand<MobProducts>(&*SinglesPaymentsController::ME, &SinglesPaymentsController::execute)
      .registerCommand<SinglesBonus>(&*SinglesBonusController::ME, &SinglesBonusController::execute)
      .registerCommand<SinglesCrossInstall>()
      .registerCommand<StoreUpdated>(&*ProductController::ME, &ProductController::storeUpdated)
      .registerCommand<SinglesScreenSessions>()
      .registerCommand<Rollback>(&*RollbackCommand::ME, &RollbackCommand::execute)
      .registerCommand<Ack>()
      .registerCommand<Diction>(&*DictionCommand::ME, &DictionCommand::execute)
      .registerCommand<ErrorDto>()
      .registerCommand<CrossOfferResponse>(&*CrossOfferController::ME, &CrossOfferController::execute)
      .registerCommand<IFlags>(&*IFlagsController::ME, &IFlagsController::execute)
      .registerCommand<RemoteProps>()
      .registerSilently<RemoteLogAck>();
  SinglesSessionRenewal::ME.get();
  auto& context = *SinglesContext::ME;
  // `provider` throws when the profile is not a `SinglesProfile`, so this method can finish only
  // in the program with one room.
  SinglesBonusController::ME->threshold = context.provider().stakeThresholdToDispatchBonus();
  // Each server gets its own interceptor and thus its own queue. Only the one for login receives
  // its channel in this class; for the others `dataSource` must be set before `releaseQueue`, or
  // their waiting requests are dropped.
  context.loginInterceptor = make<SinglesRemoteInterceptor>();
  context.engineInterceptor = make<SinglesRemoteInterceptor>();
  context.chatInterceptor = make<SinglesRemoteInterceptor>();
}

}  // namespace varlo
