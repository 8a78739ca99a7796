#pragma once

#include "domain/money/main_stats.h"
#include "domain/money/stats.h"
#include "domain/texts/locale.h"
#include "varlo/base.h"

namespace varlo {

/// Greets the server: the device's own credential is the whole login of a guest.
class SinglesHello : public RequestDto {
 public:
  void fields(Fields& f) override;
};

/// A session that the server has ended, because the player has come in elsewhere, stays ended. To play here again
/// takes a new greeting.
class SinglesSessionRenewal : public Object {
 public:
  static inline One<SinglesSessionRenewal> ME;
  SinglesSessionRenewal();

  /// Answers whether the player has a session; at once when the server has refused none.
  void renew(Callback<bool> done);

 private:
  void onAnswer(bool success, const Ref<Dto>& request);

  std::string refused_;  ///< the session that was open when the server last said so
  Ref<Dto> hello_;
  Callback<bool> done_;
};

/// Who plays, and what is his.
class SinglesPlayer : public ReplyDto {
 public:
  std::int32_t pid = 0;
  std::uint32_t sessionId = 0;
  Ref<Stats> stats;
  std::int32_t loginCount = 0;
  std::int32_t paymentsCount = 0;
  const Locale* translationLocale = nullptr;  ///< null for one that this program does not know
  const Locale* groupLocale = nullptr;

  void fields(Fields& f) override;
};

/// The server is ready for the player.
class SinglesWelcome : public ReplyDto {
 public:
  void execute();
};

/// A batch of changes of the player's money.
class SinglesPlayerUpdate : public StatsUpdate {
 public:
  using StatsUpdate::StatsUpdate;
  std::string toString() override;
};

/// Installs the player and sends the changes of his money.
class SinglesPlayerCommand : public Object {
 public:
  static inline One<SinglesPlayerCommand> ME;
  SinglesPlayerCommand();

  void execute(const Ref<SinglesPlayer>& reply);
  void update(MainStats::Batch& batch);

 private:
  void onMessage();

  /// A batch has left, and the login channel has been silent since.
  bool dispatching_ = false;
};

/// Makes the messages of the one-room session known by their names on the wire.
class SinglesRemoteClassRegistry {
 public:
  SinglesRemoteClassRegistry() = delete;
  static void registerAllClasses();
};

}  // namespace varlo
