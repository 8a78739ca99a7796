#pragma once

#include <string>

#include "varlo/base.h"

namespace varlo {

/// What is done once in the life of the program when the bar has come, and when the server's welcome has. Each
/// step may be asked for again, by the bar that a reload builds.
class HudStartup : public Object {
 public:
  /// Sound presets and screen links. Then whoever has waited for a bar goes on.
  void prepare();
  /// Starts who opens screens by himself.
  void finish();
  void welcomed();
  bool prepared() const { return prepared_; }

  /// Follows the link with which the program was started, as soon as the bar has all its pictures.
  void checkDeeplink();
  /// From now on a push message that was read opens what it names.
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
