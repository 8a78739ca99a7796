#pragma once

#include "engine/data/dto.h"
#include "qorbin/events/event.h"
#include "qorbin/time/utimer.h"

namespace engine {

/// Keeps the session alive. It also says where the player is and takes along what other features send.
class Pingo final : public RequestDto, public CheckPidNullDto, public Discardable, public WithoutContent {
 public:
  /// The one that is sent each time.
  static const Ref<Pingo>& ME();

  void pigback(Ref<Dto> request) { pigbackk_ = std::move(request); }
  void fields(Fields& f) override;

 private:
  Ref<Dto> pigbackk_;
  std::int32_t pings_ = 1;
};

/// The program has come back to the foreground.
class AppActivate final : public RequestDto, public CheckPidNullDto, public WithoutContent {};

/// The one timer by which the program asks its servers for news. A feature hooks its own question to the
/// ticks and picks its rhythm from their number.
class Pinger : public Object {
 public:
  static inline One<Pinger> ME;

  static constexpr double FIRST_PING_INTERVAL = 23000;
  static constexpr double PING_INTERVAL = 42000;

  /// Both times count from now. Later calls change nothing.
  void start(double firstPingInterval = FIRST_PING_INTERVAL, double pingInterval = PING_INTERVAL);
  bool isRunning() const { return running_; }
  /// The function may take the number of ticks before this one.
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
