#pragma once

#include <string>

#include "mob/base.h"
#include "platform/core/value.h"

namespace mob {

/// The phone's services: network state, dialogs, notifications, vibration.
class CoreMobileServices : public Object {
 public:
  static inline Singleton<CoreMobileServices> ME;

  /// Connects the game to the phone's services. Calls `updateNetworkState` now, and after each change of the
  /// phone's network.
  void initiate(Callback<> updateNetworkState);

  bool network() const;  ///< the device is connected; this does not mean that the server can be reached
  std::string getNetworkType() const;  ///< the kind of network: "offline", "mobile", "wifi" or "?"

  /// Shows a dialog with one button. False when the phone has no dialogs: then nothing is shown and no
  /// callback is called.
  bool nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                     Callback<> listener = {});
  /// Asks the player a question. The listener gets true for yes.
  bool nativeYesNoPopup(const std::string& title, const std::string& body, const std::string& yesButton,
                        const std::string& noButton, Callback<bool> listener = {});
  /// Tells the player that the disk is full, but only once in each run of the program.
  void tellNoSpace();
  /// Plans a notification. False when the device refuses. Replaces a waiting one with the same id.
  bool dispatchLocalNotification(int id, int seconds, const std::string& title, const std::string& body,
                                 const std::string& actionButton, const std::string& soundName = "",
                                 const std::string& bigPicture = "");

  /// A record that describes the device, for reports. Null when there is none.
  Value getDeviceDetails() const;
  /// The device's description as the query part of an address.
  std::string getDeviceDetailsURL() const;

 private:
  void vibrate(double seconds);

  bool toldNoSpace_ = false;
};

}  // namespace mob
