#pragma once

#include "engine/data/dto.h"
#include "qorbin/events/event.h"
#include "qorbin/statics.h"
#include "qorbin/time/utimer.h"

namespace engine {

/// Keeps the session alive, and tells the server which screen the player is in. Other features add their data
/// to it.
class Pingo final : public RequestDto, public CheckPidNullDto, public Discardable, public WithoutContent {
 public:
  /// The one ping message, which is sent again and again.
  static const Ref<Pingo>& ME();

  void pigback(Ref<Dto> request) { pigbackk_ = std::move(request); }
  void fields(Fields& f) override;

 private:
  Ref<Dto> pigbackk_;
  std::int32_t pings_ = 1;
};

/// Tells the server that the program is in the foreground again.
class AppActivate final : public RequestDto, public CheckPidNullDto, public WithoutContent {};

/// The timer by which the program asks its servers for news. Features listen to its ticks, and choose from
/// the tick's number when to send their own requests.
class Pinger : public Object {
 public:
  static inline Singleton<Pinger> ME;

  static constexpr double FIRST_PING_INTERVAL = 23 * Statics::SECOND;
  static constexpr double PING_INTERVAL = 42 * Statics::SECOND;

  /// Starts the ticks: one after `firstPingInterval`, and one every `pingInterval`, both counted from now.
  /// Only the first call has an effect.
  void start(double firstPingInterval = FIRST_PING_INTERVAL, double pingInterval = PING_INTERVAL);
  bool isRunning() const { return running_; }
  /// Adds a listener to the ticks. It may take the tick's number, which begins at 0.
  void listen(Callback<int> listener) { PING_EVENT.listen(std::move(listener)); }
  void unlisten(const Callback<int>& listener) { PING_EVENT.unlisten(listener); }
  void makePing();
  void notifyAppActivation() { makePing(); }

  Event<int> PING_EVENT{"PING_EVENT"};

 private:
  void tick();

  UTimer pingTimer_{"Pinger"};
  int pings_ = 0;
  bool running_ = false;
};

}  // namespace engine
