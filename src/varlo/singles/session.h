#pragma once

#include "domain/money/main_stats.h"
#include "domain/money/stats.h"
#include "domain/texts/locale.h"
#include "varlo/base.h"

namespace varlo {

/// Greets the server. A guest logs in with the device's credential.
class SinglesHello : public RequestDto, public ChangesMoney {
 public:
  void fields(Fields& f) override;
};

/// When the player has logged in on another device, the server ends the session. This class starts a new one,
/// so that the player can continue here.
class SinglesSessionRenewal : public Object {
 public:
  static inline Singleton<SinglesSessionRenewal> ME;
  SinglesSessionRenewal();

  /// Starts a new session if the server has ended the old one. Calls back with whether there is a session.
  void renew(Callback<bool> done);

 private:
  void onAnswer(bool success, const Ref<Dto>& request);

  std::string refused_;  ///< the session that the server has ended
  Ref<Dto> hello_;
  Callback<bool> done_;
};

/// The player and his money.
class SinglesPlayer : public ReplyDto {
 public:
  std::int32_t pid = 0;
  std::string sessionId = "0";  ///< a number, which may have any length
  Ref<Stats> stats;
  std::int32_t loginCount = 0;
  std::int32_t paymentsCount = 0;
  /// the player's language; null when this program does not know it
  const Locale* translationLocale = nullptr;
  const Locale* groupLocale = nullptr;

  void fields(Fields& f) override;
};

/// The server's welcome.
class SinglesWelcome : public ReplyDto {
 public:
  void execute();
};

/// A balance update.
class SinglesPlayerUpdate : public StatsUpdate {
 public:
  using StatsUpdate::StatsUpdate;
  std::string toString() override;
};

/// Stores the player's data after the login, and sends each change of his balance to the server.
class SinglesPlayerCommand : public Object {
 public:
  static inline Singleton<SinglesPlayerCommand> ME;
  SinglesPlayerCommand();

  void execute(const Ref<SinglesPlayer>& reply);
  void update(MainStats::Batch& batch);

 private:
  void onMessage();

  /// True from sending a balance update until the login server has answered it.
  bool dispatching_ = false;
};

/// Registers the messages of the program with one room.
class SinglesRemoteClassRegistry {
 public:
  SinglesRemoteClassRegistry() = delete;
  static void registerAllClasses();
};

}  // namespace varlo
