/*
 * Sends the same ping message again and again on a timer and gives the tick numbers to listeners.
 * Ticks before the user is known are not counted, so the first number is still 0. Moderators get
 * the ticks, but no ping is sent for them.
 */
#include "engine/net/pinger.h"

#include "engine/context.h"
#include "engine/net/data_source_dispatcher.h"

namespace engine {

namespace {

struct OnePingo : Object {
  static inline Singleton<OnePingo> ME;
  Ref<Pingo> ping = make<Pingo>();
};

}  // namespace

const Ref<Pingo>& Pingo::ME() { return OnePingo::ME->ping; }

void Pingo::fields(Fields& f) {
  Value screen = RemoteContext::ME->primaryScreen();
  f.value("screen", screen);
  f.object("pigback", pigbackk_);
  f.int32("pings", pings_);
  // Raised after the write, so the first ping carries 1 and the next 2.
  if (f.writing()) ++pings_;
}

void Pinger::start(double firstPingInterval, double pingInterval) {
  if (std::exchange(running_, true)) return;
  UTimer::timeout("Pinger", {this, &Pinger::tick}, firstPingInterval);
  pingTimer_.setMultipleNonStop(pingInterval, {this, &Pinger::tick});
}

void Pinger::makePing() { DataSourceDispatcher::ME->sendLogin(Pingo::ME()); }

void Pinger::tick() {
  auto& context = *RemoteContext::ME;
  if (!context.userKnown()) return;
  if (context.moderator()) {
    PING_EVENT.dispatch(pings_);
  } else if (context.appActive()) {
    makePing();
    PING_EVENT.dispatch(pings_);
  }
  // Ticks without an active app count too, so a player's listeners may get 3 and then 5.
  ++pings_;
}

}  // namespace engine
