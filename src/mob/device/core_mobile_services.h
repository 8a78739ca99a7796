#pragma once

#include <string>

#include "mob/base.h"
#include "platform/core/value.h"

namespace mob {

/// What the phone does for the program beside running it: network, dialogs, notices, shaking.
class CoreMobileServices : public Object {
 public:
  static inline One<CoreMobileServices> ME;

  /// The function hears of each change of the network, and once now.
  void initiate(Callback<> updateNetworkState);

  bool network() const;                ///< the device is connected; whether a server answers is another thing
  std::string getNetworkType() const;  ///< "offline", "mobile", "wifi" or "?"

  /// False when the phone has no dialogs: then none shows and nobody is called.
  bool nativeOKPopup(const std::string& title, const std::string& body, const std::string& button,
                     Callback<> listener = {});
  /// The listener gets whether the answer is yes.
  bool nativeYesNoPopup(const std::string& title, const std::string& body, const std::string& yesButton,
                        const std::string& noButton, Callback<bool> listener = {});
  /// The disk is full: says so to the player, once in a run.
  void tellNoSpace();
  /// Whether the notice will come. The one with the same id that still waits gives way.
  bool dispatchLocalNotification(int id, int seconds, const std::string& title, const std::string& body,
                                 const std::string& actionButton, const std::string& soundName = "",
                                 const std::string& bigPicture = "");

  /// A record of the device, for reports; null when the phone tells nothing.
  Value getDeviceDetails() const;
  /// The same in one line, as the query of an address.
  std::string getDeviceDetailsURL() const;

 private:
  void vibrate(double seconds);

  bool toldNoSpace_ = false;
};

}  // namespace mob
