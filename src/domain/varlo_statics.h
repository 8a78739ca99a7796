#pragma once

#include <string>
#include <string_view>

#include "domain/base.h"
#include "engine/data/dto.h"
#include "qorbin/events/event.h"

namespace domain {

/// Constants and settings of the whole game.
class VarloStatics {
 public:
  VarloStatics() = delete;

  // The counters blink when the balance is below these amounts.
  static constexpr int COINS_BLINKING_THRESHOLD = 30;
  static constexpr int CASH_BLINKING_THRESHOLD = 0;

  static constexpr int FEATURE_CARD_WIDTH = 570;
  static constexpr int FEATURE_CARD_HEIGHT = 220;
  static constexpr int FEATURE_CARD_SPACER = 30;
  /// Seconds between the loading of one live card and the next.
  static double FEATURE_CARD_LOAD_INTERVAL();

  static constexpr double ADJUST_MIRSOLEN = 1.33125;
  /// The scale of pages and popups on this device: 1 on long phones, less on other screens.
  static double SCALE_MIRSOLEN();

  static constexpr bool FLOAT_CONDITIONS = false;  ///< a switch for developers

  // Addresses where players find help. Each deployment has its own.
  static inline std::string MAIL_SUPPORT_EN = "support.en@example.com";
  static inline std::string MAIL_SUPPORT_ES = "support.es@example.com";
  static inline std::string MAIL_SUPPORT_PT = "support.pt@example.com";
  static inline std::string MAIL_SUPPORT_FR = "support.fr@example.com";
  static inline std::string MAIL_SUPPORT_IT = "support.it@example.com";
  static inline std::string BACKPACK_URL = "https://www.example.com/backpack";
  static inline std::string YOUTUBE_EMBED_URL = "https://video.example.com/embed/";
  /// id of the video that explains the room Lostrel
  static inline std::string LOSTREL_HASH = "lostrel";
  static constexpr std::string_view YOUTUBE_LANGUAGE_PARAMS = "hl=";
  static constexpr std::string_view YOUTUBE_SUBTITLE_PARAMS = "cc_lang_pref=";
  static constexpr std::string_view YOUTUBE_POLICY_PARAMS = "cc_load_policy=1";

  /// The name of the game with the given id, in upper case.
  static std::string getGameName(std::string_view gameId);
};

/// Events that one part of the game dispatches to all others.
class VarloEvents : public Object {
 public:
  static inline Singleton<VarloEvents> ME;
  static constexpr int TIME_BONUS_LOCAL_NOTIFICATION = 11;

  Event<bool> TOGGLE_MUSIC_EVENT{"TOGGLE_MUSIC_EVENT"};
  Event<bool> TOGGLE_SOUNDFX_EVENT{"TOGGLE_SOUNDFX_EVENT"};
  Event<const std::string&> CHANGE_LEVEL{"CHANGE_LEVEL"};
  Event<bool> VIP_DESCRIPTION{"VIP_DESCRIPTION"};
  Event<> UPDATE_VIP_STATUS{"UPDATE_VIP_STATUS"};
  Event<> UPDATE_DAILYBONUS{"UPDATE_DAILYBONUS"};
  Event<> LIVE_READY_EVENT{"LIVE_READY_EVENT"};
  Event<> INIT_LOBBY_LIVE{"INIT_LOBBY_LIVE"};
  Event<> MARATHON_UPDATED{"MARATHON_UPDATED"};
  Event<> MARATHON_TEAM_CREATED{"MARATHON_TEAM_CREATED"};
  Event<> LIMITEDPROMO_UPDATED{"LIMITEDPROMO_UPDATED"};
  Event<> BONUSSPIN_UPDATED{"BONUSSPIN_UPDATED"};
  Event<> LUCKYSPIN_UPDATED{"LUCKYSPIN_UPDATED"};
  Event<> PAYMENTBONUS_UPDATED{"PAYMENTBONUS_UPDATED"};
  /// The player has put a VIP badge on a corner of his photo. Dispatched with the corner's number, clockwise
  /// from 0 at the upper left.
  Event<int> PROFL_BADGE_UPDATE{"PROFL_BADGE_UPDATE"};
};

struct PushNotificationEvents : Object {
  static inline Singleton<PushNotificationEvents> ME;
  /// Dispatched with the link of a notification that the player has opened.
  Event<const std::string&> NOTIFY_PUSH_READ_EVENT{"NOTIFY_PUSH_READ_EVENT"};
};

struct UncaughtErrorHandlerEvents : Object {
  static inline Singleton<UncaughtErrorHandlerEvents> ME;
  Event<> ERROR_3691{"ERROR_3691"};
};

struct CredentialsEvents : Object {
  static inline Singleton<CredentialsEvents> ME;
  Event<> UPDATE{"UPDATE"};
};

struct GameEvents : Object {
  static inline Singleton<GameEvents> ME;
  /// Something good has happened, so the player may like to rate the game.
  Event<> RATING_RELEVANT_EVENT{"RATING_RELEVANT_EVENT"};
};

/// The protocol version of this program. Content for later versions is not shown.
class VersionTag : public RequestReplyDto {
 public:
  static inline Singleton<VersionTag> ME;
  static constexpr int VERSION_20 = 20, VERSION_21 = 21, VERSION_22 = 22, VERSION_23 = 23, VERSION_24 = 24,
                       VERSION_25 = 25;

  int version() const { return version_; }
  void version(int version);

  void fields(Fields& f) override { f.int32("version", version_); }
  std::string toString() override { return "VersionTag[" + std::to_string(version_) + "]"; }

 private:
  std::int32_t version_ = VERSION_21;
};

}  // namespace domain
