#pragma once

#include <string>

#include "varlo/base.h"

namespace varlo {

/// What must be done once after the bar has been made, and once after the server's welcome. After a reload
/// these functions are called again and do nothing.
class HudStartup : public Object {
 public:
  /// Sets the sound presets and links the screens. Then opens the gate behind which other code waits for the
  /// bar.
  void prepare();
  /// Starts the features that open pages and notices by themselves, and follows the link that the program was
  /// started with.
  void finish();
  void welcomed();
  /// Shows the current offers on the store button, after the welcome.
  static void storeButtonFirstActivation();
  bool prepared() const { return prepared_; }

  /// Follows the link that the program was started with. Does nothing while the bar still lacks pictures, or
  /// when the link has been followed already.
  void checkDeeplink();
  /// From now on, opening a push notification follows its link.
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
