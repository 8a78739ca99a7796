#pragma once

#include <optional>

#include "engine/data/dto.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace varlo {

class TimeBonus : public ReplyDto {
 public:
  bool unlocked = false;
  void fields(Fields& f) override;
};

/// That it comes is all that it says.
class TimeBonusRunning : public ReplyDto {
 public:
  void fields(Fields& f) override;
};

class TimeBonusTrigger : public RequestDto, public Resendable {};
class TimeBonusCollect : public RequestDto, public Resendable {};

/// The free spin for a player who has run out of coins in a room: one an hour at most.
class TimeBonusManager : public Object {
 public:
  static inline One<TimeBonusManager> ME;
  TimeBonusManager();

  void execute(const Ref<TimeBonus>& reply) { unlocked_ = reply->unlocked; }
  /// Gives the spin to the room that runs, if somebody waits to tell the player.
  void running(const Ref<TimeBonusRunning>& reply);

  /// The server has unlocked it, and the player cannot pay a round of the room that runs.
  bool isAvailable() const;
  bool canTrigger() const;
  /// Asks the server to start it; the callback comes when the spin is the player's. Without one, an earlier one
  /// stays. Throws unless `canTrigger`.
  void trigger(Callback<> consumeCallback = {});

 private:
  bool collectedLately() const;

  bool unlocked_ = false;
  std::optional<Timestamp> lastCollect_;
  Callback<> consume_;
};

}  // namespace varlo
