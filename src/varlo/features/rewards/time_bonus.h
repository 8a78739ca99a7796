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

/// Tells that the time bonus, a free spin, has started. The game ignores the message's fields.
class TimeBonusRunning : public ReplyDto {
 public:
  void fields(Fields& f) override;
};

class TimeBonusTrigger : public RequestDto, public Resendable {};
class TimeBonusCollect : public RequestDto, public Resendable {};

/// A free spin for players who have run out of coins in a room, at most once an hour.
class TimeBonusManager : public Object {
 public:
  static inline One<TimeBonusManager> ME;
  TimeBonusManager();

  void execute(const Ref<TimeBonus>& reply) { unlocked_ = reply->unlocked; }
  /// Called when the server has started the free spin. Gives it to the open room, but only if a callback of
  /// `trigger` is waiting, and if no free spin was given in the last hour.
  void running(const Ref<TimeBonusRunning>& reply);

  /// True when the server allows the free spin and the player cannot pay a round in the open room.
  bool isAvailable() const;
  bool canTrigger() const;
  /// Asks the server for the free spin. `consumeCallback` is called when the player has the spin. A call
  /// without `consumeCallback` keeps the callback of an earlier call, if that was not called yet. Throws when
  /// `canTrigger` is false.
  void trigger(Callback<> consumeCallback = {});

 private:
  bool collectedLately() const;

  bool unlocked_ = false;
  std::optional<Timestamp> lastCollect_;
  Callback<> consume_;
};

}  // namespace varlo
