#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "host/options.h"
#include "platform/core/object.h"

namespace app {

/// Shows in dialogs what the game's own host has to tell the player. The host can call `tellCode`,
/// `tellTrouble` and `startAgain` from any thread.
class HostDialogs : public platform::Object {
 public:
  /// Pass the program's arguments, with which it is started again.
  explicit HostDialogs(char** arguments) : arguments_(arguments) {}
  /// Begins to show dialogs. Until the host has started, `startHost` asks the player about its trouble, so
  /// what was told before this call is forgotten.
  void begin();
  /// Shows a login code that the player has asked for, because this computer sends no mail or SMS.
  void tellCode(const host::SentCode& code);
  /// Tells the player that the game cannot go on, because his chips cannot be saved.
  void tellTrouble(const std::string& reason);
  /// Has the program started again in its own place after a second, when a whole folder is copied. To the files
  /// that is as if it had been killed.
  void startAgain();

  /// The text that says so, with the folder in which they should be.
  static std::string trouble(const std::string& reason);

 private:
  void show();
  void showTrouble(const std::string& reason);

  char** arguments_;
  std::mutex mutex_;
  std::vector<host::SentCode> codes_;
  std::optional<std::string> trouble_;
  int turnsToStart_ = 0;  ///< until the game starts again; 0 when it does not
  bool asking_ = false;   ///< whether the dialog about the trouble is open
};

}  // namespace app
