#pragma once

#include <string>

#include "varlo/base.h"

namespace varlo {

/// Steps of the start that are done only once: some when the bar has been made, others after the server's
/// welcome. After a reload these functions are called again, and do only what a new bar needs.
class HudStartup : public Object {
 public:
  /// Gives the screens their controllers. Then opens the gate for code that waits for the bar.
  void prepare();
  /// Starts the features that open pages and notices by themselves, and follows the link that the program was
  /// started with.
  void finish();
  void welcomed();
  /// Shows the current offers on the store button, after the welcome.
  static void storeButtonFirstActivation();
  bool prepared() const { return prepared_; }

  /// Follows the link that the program was started with, but only once. The link must wait until the HUD's
  /// pictures are loaded.
  void checkDeeplink();
  /// After this call, the game follows the link of a push notification when the player opens it.
  void followPushMessages();

 private:
  static void presetSounds();
  static void trackLogin();
  void checkPushNotification(const std::string& flag);

  bool prepared_ = false;
  bool finished_ = false;
  bool welcomed_ = false;
  bool deeplinkFlag_ = false;
};

}  // namespace varlo
