/*
 * Gives access to the player's preferences through getters and setters that share a name. The
 * class holds no values of its own: a getter looks up the stored flag at each call. The dauber
 * functions for the rooms pass a flag number to one private pair, so they differ only in that
 * number.
 */
#pragma once

#include <string>
#include <string_view>

#include "domain/base.h"
#include "platform/core/singleton.h"

namespace domain {

/// The player's preferences. They are stored in the player's flags on the server, so they are the same on
/// every device.
class PlayerSettings : public Object {
 public:
  static inline Singleton<PlayerSettings> ME;

  // Callers pass and receive these texts, but the store holds an index. A text outside the list
  // for its kind is logged and saved as index 0.
  static constexpr std::string_view MALE = "MALE";
  static constexpr std::string_view NO_VOICE = "NO_VOICE";
  static constexpr std::string_view FEMALE = "FEMALE";
  static constexpr std::string_view DAUBER1 = "DAUBER1", DAUBER2 = "DAUBER2", DAUBER3 = "DAUBER3",
                                    DAUBER4 = "DAUBER4", DAUBER5 = "DAUBER5";

  bool tester() const;

  bool fxEnabled() const;
  void fxEnabled(bool on);
  bool musicEnabled() const;
  void musicEnabled(bool on);

  /// The announcer.
  std::string_view voiceEnabled() const;
  void voiceEnabled(std::string_view voice);

  // The mark for called numbers, for each bingo room.
  std::string_view ambloDauber() const { return dauber(54); }
  void ambloDauber(std::string_view text) { dauber(54, text); }
  std::string_view veltoDauber() const { return dauber(56); }
  void veltoDauber(std::string_view text) { dauber(56, text); }
  std::string_view tolvaniDauber() const { return dauber(58); }
  void tolvaniDauber(std::string_view text) { dauber(58, text); }
  std::string_view grellanDauber() const { return dauber(60); }
  void grellanDauber(std::string_view text) { dauber(60, text); }
  std::string_view yulboDauber() const { return dauber(62); }
  void yulboDauber(std::string_view text) { dauber(62, text); }
  std::string_view trundaDauber() const { return dauber(64); }
  void trundaDauber(std::string_view text) { dauber(64, text); }
  // This number does not continue the even series from 54 to 64, so a flag cannot be computed from
  // a room's place.
  std::string_view glimraDauber() const { return dauber(91); }
  void glimraDauber(std::string_view text) { dauber(91, text); }

 private:
  std::string_view dauber(int flag) const;
  void dauber(int flag, std::string_view text);
};
using VarloPlayerSettings = PlayerSettings;

}  // namespace domain
