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

/// Tells that the server gives the player one free round. The game ignores the message's fields.
class TimeBonusRunning : public ReplyDto {
 public:
  void fields(Fields& f) override;
};

class TimeBonusTrigger : public RequestDto, public Resendable {};
class TimeBonusCollect : public RequestDto, public Resendable {};

/// A free spin for players who have run out of coins in a room, at most once an hour.
class TimeBonusManager : public Object {
 public:
  static inline Singleton<TimeBonusManager> ME;
  TimeBonusManager();

  void execute(const Ref<TimeBonus>& reply) { unlocked_ = reply->unlocked; }
  /// Called when the server has granted the free spin. The player can then play one round in the open room
  /// for free.
  void running(const Ref<TimeBonusRunning>& reply);

  /// Whether the player can get a free round now: he has too little money for a paid one, and the server
  /// allows it.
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
