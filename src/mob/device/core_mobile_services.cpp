/*
 * Gives the game one entrance to the phone's functions. Most methods first ask `PhoneServices`
 * whether the phone is supported and otherwise return a neutral answer such as false, "?" or null.
 * `initiate` ties the events together: the game's vibration requests come in, and changes of the
 * phone's connection go out through the given callback.
 */
#include "mob/device/core_mobile_services.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/features/vibration_controller.h"
#include "domain/texts/dictio.h"
#include "mob/context.h"
#include "platform/core/clock.h"
#include "platform/device/device_info.h"
#include "platform/device/dialogs.h"
#include "platform/device/phone_services.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"

namespace mob {

namespace {

// The division comes before the cast, because a byte count may not fit into 32 bits: 8,000,000,000
// bytes exceed the limit of 4,294,967,295, but the same size in KB is only about 8 million.
std::string megabytes(std::uint64_t bytes) {
  return std::to_string(Statics::toMB(static_cast<std::uint32_t>(bytes / Statics::KB))) + "MB";
}

}  // namespace

void CoreMobileServices::initiate(Callback<> updateNetworkState) {
  // This comes before the check for support, because `vibrate` does that check itself.
  VibrationController::ME->VIBRATION_EVENT.listen({this, &CoreMobileServices::vibrate});
  auto& phone = *PhoneServices::ME;
  // On an unsupported phone `updateNetworkState` is not called at all, not even once.
  if (!phone.supported()) return Utils::log("Core Mobile not AVAILABLE");
  phone.connectionChanged.listen({this, [this, updateNetworkState] {
                                    Utils::print("NETWORK STATE CHANGED:", network(), getNetworkType());
                                    updateNetworkState();
                                  }});
  const auto* store = MobContext::ME->store;
  if (store == &Platform::Android || store == &Platform::Amazon) phone.registerForNotifications();
  Utils::log("CoreMobileServices INITIATED");
  // The caller gets a first state without waiting for a change. The listener is already in place,
  // so no change is lost in between.
  updateNetworkState();
}

bool CoreMobileServices::network() const {
  // `reachable` is asked only on a supported phone.
  return PhoneServices::ME->supported() && PhoneServices::ME->reachable();
}

std::string CoreMobileServices::getNetworkType() const {
  if (!PhoneServices::ME->supported()) return "?";
  // There is no default branch, so a compiler that warns about incomplete switches can point out a
  // new kind of connection. `OTHER` ends in the same "?" as an unsupported phone.
  switch (PhoneServices::ME->connection()) {
    case PhoneServices::Connection::NONE:
      return "offline";
    case PhoneServices::Connection::MOBILE:
      return "mobile";
    case PhoneServices::Connection::WIFI:
      return "wifi";
    case PhoneServices::Connection::OTHER:
      break;
  }
  return "?";
}

bool CoreMobileServices::nativeOKPopup(const std::string& title, const std::string& body,
                                       const std::string& button, Callback<> listener) {
  return PhoneServices::ME->supported() &&
         Dialogs::ME->nativeOKPopup(title, body, button, std::move(listener));
}
bool CoreMobileServices::nativeYesNoPopup(const std::string& title, const std::string& body,
                                          const std::string& yesButton, const std::string& noButton,
                                          Callback<bool> listener) {
  return PhoneServices::ME->supported() &&
         Dialogs::ME->nativeYesNoPopup(title, body, yesButton, noButton, std::move(listener));
}

void CoreMobileServices::tellNoSpace() {
  auto* services = MorveskContext::ME->platformServices();
  // The order of the two tests matters. If the services do not exist yet, the flag stays unset and
  // a later call can still tell the player.
  if (!services || std::exchange(toldNoSpace_, true)) return;
  services->nativeOKPopup(Dictio::upper("attention") + "!", Dictio::get("nofilespace"), Dictio::upper("ok"));
}

bool CoreMobileServices::dispatchLocalNotification(int id, int seconds, const std::string& title,
                                                   const std::string& body, const std::string& actionButton,
                                                   const std::string& soundName,
                                                   const std::string& bigPicture) {
  auto& phone = *PhoneServices::ME;
  // A refusal comes before the cancelling, so a waiting notification with this id then stays as it
  // is.
  if (!phone.supported() || !phone.notificationsAllowed()) return false;
  phone.cancelNotification(id);
  // The time is counted from now. `seconds` is widened before the multiplication, since the
  // product may not fit into an int: 30 days are 2,592,000 seconds, and 1000 times that is more
  // than 2,147,483,647.
  phone.schedule({id, DeviceClock::ME->now() + std::int64_t{seconds} * Statics::SECOND, title, body,
                  actionButton, soundName, bigPicture});
  return true;
}

Value CoreMobileServices::getDeviceDetails() const {
  if (!PhoneServices::ME->supported()) return {};
  auto& device = *DeviceInfo::ME;
  // The memory sizes are stored as double, which is exact for whole numbers up to 2^53.
  return Value::Record{{"os", device.os()},
                       {"model", device.model()},
                       {"manufacturer", device.manufacturer()},
                       {"name", device.name()},
                       {"yearClass", device.yearClass()},
                       {"freeMemory", static_cast<double>(device.freeMemory())},
                       {"totalMemory", static_cast<double>(device.totalMemory())}};
}

// The keys are not those of `getDeviceDetails`: the maker is `man`, and both memory sizes share
// `men` as free/total, for example "men=512MB/4096MB". `MobPlayerStats` appends more pairs, so the
// text must not end in "&".
std::string CoreMobileServices::getDeviceDetailsURL() const {
  auto& device = *DeviceInfo::ME;
  return "os=" + device.os() + "&model=" + device.model() + "&man=" + device.manufacturer() +
         "&name=" + device.name() + "&year=" + std::to_string(device.yearClass()) +
         "&men=" + megabytes(device.freeMemory()) + "/" + megabytes(device.totalMemory());
}

void CoreMobileServices::vibrate(double seconds) {
  Utils::log("VIBRATE::" + numberToText(seconds));
  if (PhoneServices::ME->supported()) PhoneServices::ME->vibrate(seconds);
}

}  // namespace mob
