#pragma once

#include <string>

#include "domain/player/user_info.h"
#include "domain/texts/locale.h"
#include "engine/data/dto.h"

namespace domain {

class Currency;
class Gamee;

/// The player of this session. When written, it is the short header of every request. When read, it is the
/// server's full record of the player.
class PlayerInfo : public RequestReplyDto {
 public:
  /// The record of this program's player. Records from the server are copied into it.
  static inline Singleton<PlayerInfo> ME;

  Ref<UserInfo> uinfo;
  std::string sessionId = "0";
  std::string gameSessionId = "0";
  int loginCount = 0;
  bool overage = true;
  bool blocked = false;
  int purchaseCount = 0;
  const Currency* currency = nullptr;  ///< null until known
  int timezone = 0;                    ///< whole hours ahead of UTC
  /// has no effect in the program; the server sends it, and gets it back with every balance update
  bool logActions = false;
  std::string country;
  bool paymentDisabled = false;
  std::string cid;  ///< the account's id that the player sees
  const Gamee* game = nullptr;
  const Gamee* lastGame = nullptr;
  /// the group of languages that the player can choose from; null when unknown
  const Locale* groupLocale = &Locale::en_US;
  const Locale* translationLocale = &Locale::en_US;  ///< language of the game's texts; null when unknown
  bool lastBonusEligible = false;
  bool supportEnabled = false;
  bool supportPurchaseEnabled = false;
  bool canAccessRooms = true;  ///< the player may use the chat, and rooms with other players

  /// Copies a new record from the server into `ME`, and tells the game that it has arrived.
  static void execute(const Ref<PlayerInfo>& reply);

  int pid() const { return uinfo ? uinfo->pid : 0; }
  std::string ip() const;  ///< this device's address, as the server sees it
  /// Whether this player counts in statistics and tournaments. False for blocked players.
  bool commit() const { return !blocked; }
  bool verified() const { return !blocked; }
  bool bonusEligible() const { return !blocked; }
  bool connectedPlayer() const { return uinfo && !uinfo->isModerator() && uinfo->isIdentified(); }
  bool isModerator() const { return uinfo && uinfo->isModerator(); }
  bool isGuest() const { return uinfo && uinfo->isGuest(); }
  void disableSupport() { supportEnabled = supportPurchaseEnabled = false; }

  void setGuest();
  void disableGuest();
  /// Makes the player a guest, without an account. In the program with one room, everybody is a guest.
  void setSingles();

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::string sessionText() const;
};
using VarloPlayerInfo = PlayerInfo;

/// The server has ended the player's session, and allows no new one for some time.
class KickSession : public ReplyDto {
 public:
  int timeoutSeconds = 0;

  bool valid() const { return timeoutSeconds > 0; }
  std::string timeout() const;  ///< "2 d", "5 h", "30 min"

  void fields(Fields& f) override { f.int32("timeoutSeconds", timeoutSeconds); }
  std::string toString() override { return "KickSession[" + std::to_string(timeoutSeconds) + "]"; }
};

}  // namespace domain
