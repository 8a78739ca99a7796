#include "mob/device/android_utils.h"

#include <algorithm>
#include <array>

#include "domain/context/context.h"
#include "platform/app/app.h"
#include "platform/core/random.h"
#include "platform/device/device_info.h"
#include "platform/files/encrypted_store.h"
#include "platform/files/file.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

namespace {

constexpr const char* HARDWARE_ID = "hardwareId";
constexpr std::string_view PERMISSION_MARKER = "permissioncheckrequested";
constexpr std::string_view INSTALLATION_ID = "installationid";

// Whether the app may read the phone's ids: 1 means yes, 2 and 3 mean that it must ask the user first, and
// any other number means no.
constexpr int GRANTED = 1, ASKABLE = 2, ASKABLE_AGAIN = 3;

constexpr std::array<std::string_view, 39> BOGUS{
    "0+0+0",
    "0+0+0123456789",
    "0+0+01234567890123456789",
    "0+0+0123456789ABCDEF",
    "0+0+unknown",
    "0+0+XD000000",
    "0+0+XD00000000",
    "0+0123456789+0",
    "0+0123456789012345+0",
    "0+01234567890123456789+0",
    "0+0123456789012345678901234567890+0",
    "0+0123456789ABCDE+0",
    "0+0123456789ABCDEF+0",
    "0+0123456789ABCDEFG+0",
    "0+0123456789ABCDEFGHIJ+0",
    "0+11111111+0",
    "0+12345678900+0",
    "0+1234567890ABCDEF+0",
    "0+Android+0",
    "0+F+0",
    "0+Unknown+0",
    "000000000000000+0+0",
    "012345654479745+0+0",
    "012345678901234+0+0",
    "012345678901237+0+0",
    "012345678912345+0+0",
    "0123456789abcde+0+0",
    "356591000000222+DIUUG4AOVM+0",
    "866592020035878+0123456789ABCDEF+0",
    "IMEI=0",
    "IMEI=000000000000000",
    "IMEI=012345678912345",
    "IMEI=null",
    "null+0+0",
    "null+0123456789+0",
    "null+0123456789ABCDEF+0",
    "serial=unknown",
    "serial=XD000000",
    "serial=XD00000000",
};

/// An id for this installation, for devices without an id of their own. It survives a reset of the storage.
std::string installationId() {
  if (auto kept = DeviceStore::ME->intact(INSTALLATION_ID)) return std::string(textOf(*kept));
  std::string id = secureHex(32);
  guarded([&] { DeviceStore::ME->set(INSTALLATION_ID, bytesOf(id)); });
  return id;
}

/// The hardware address of the first network interface that has one, without the colons.
std::string macAddress() {
  for (std::string address : DeviceInfo::ME->hardwareAddresses()) {
    std::erase(address, ':');
    if (!address.empty()) return address;
  }
  return "0";
}

}  // namespace

std::optional<int> AndroidHardwareIdValidator::bogus(std::string_view hardwareId) {
  auto found = std::ranges::find(BOGUS, hardwareId);
  if (found == BOGUS.end()) return std::nullopt;
  return static_cast<int>(found - BOGUS.begin());
}

const Value& CommonAndroidUtils::systemInfo() {
  if (!systemInfo_.isNull()) return systemInfo_;
  try {
    File file("/system/build.prop");
    if (file.exists()) systemInfo_ = parseProperties(textOf(file.read()));
  } catch (const std::exception& error) {
    Utils::print("CommonAndroidUtils.getSystemInfo: ", error);
  }
  return systemInfo_;
}

Value CommonAndroidUtils::parseProperties(std::string_view text) {
  Value tree = Value::Record();
  while (!text.empty()) {
    auto line = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(text.size(), line.size() + 1));
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (line.empty() || line.front() == '#') continue;

    auto path = line.substr(0, line.find('='));
    line.remove_prefix(path.size());
    Value value;
    if (!line.empty()) value = line.substr(1, line.find('=', 1) - 1);

    Value* place = &tree;
    while (place) {
      auto* members = place->record();
      // If Android lists the property "a=1", ignore a later one such as "a.b=2". A `Value` cannot hold both
      // the text "1" and a member "b".
      if (!members) break;
      auto name = path.substr(0, path.find('.'));
      auto member = std::ranges::find(*members, name, &Value::Member::first);
      bool last = name.size() == path.size();
      if (member == members->end()) {
        members->emplace_back(name, last ? Value() : Value(Value::Record()));
        member = members->end() - 1;
      }
      if (last) member->second = value;
      path.remove_prefix(std::min(path.size(), name.size() + 1));
      place = last ? nullptr : &member->second;
    }
  }
  return tree;
}

void CommonAndroidUtils::setHardwareId() {
  int permission = DeviceInfo::ME->phoneStatePermission();
  if (firstQuestion() && (permission == ASKABLE || permission == ASKABLE_AGAIN)) {
    DeviceInfo::ME->requestPhoneState({this, &CommonAndroidUtils::resolve});
  } else {
    resolve(permission);
  }
}

bool CommonAndroidUtils::firstQuestion() {
  try {
    if (EncryptedStore::ME->intact(PERMISSION_MARKER)) return false;
    EncryptedStore::ME->set(PERMISSION_MARKER, Bytes{0, 0, 0, 1});
  } catch (const std::exception& error) {
    Utils::log("supported:" + logText(EncryptedStore::ME->supported()),
               "key:" + std::string(PERMISSION_MARKER), "bytes.length:4", error);
  }
  return true;
}

void CommonAndroidUtils::resolve(int permission) {
  canCollectIMEI = permission == GRANTED;
  auto& props = Utils::props();
  props.put(HARDWARE_ID, "AndroidNoResolution");
  try {
    props.put(HARDWARE_ID, hardwareId());
  } catch (const std::exception& error) {
    Utils::logError(error, false);
    // Do not use a fixed text as the id: all devices whose id cannot be read would share one account.
    std::string id;
    if (!guarded([&] { id = installationId(); })) id = secureHex(32);
    props.put(HARDWARE_ID, "$" + id);
    Utils::log("hardwareId: installation");
  }
  MorveskContext::ME->SYSTEM_PROPS_PERMISSION.tryRelease();
}

std::string CommonAndroidUtils::hardwareId() {
  auto& device = *DeviceInfo::ME;
  if (device.os() != "android") throw MorveskError("this is not an Android device.");
  std::string imei = canCollectIMEI ? device.imei().value_or("null") : "0";
  std::string serial = device.serial().value_or("null");
  bool numbered = imei != "0" || serial != "0";
  std::string id = numbered ? imei + "+" + serial + "+0" : "0+0+" + macAddress();

  auto place = AndroidHardwareIdValidator::bogus(id);
  if (!place) {
    Utils::log(numbered ? "hardwareId: device" : "hardwareId: network");
    return id;
  }
  Utils::log("BADHID " + std::to_string(*place));
  std::string androidId = device.androidId();
  if (androidId.empty()) throw MorveskError("no android id");
  Utils::log("hardwareId: android");
  return "$" + androidId;
}

Point CommonAndroidUtils::getDeviceScreen(bool landscape) const {
  double width = App::ME->screen().width, height = App::ME->screen().height;
  auto [shorter, longer] = std::minmax(width, height);
  return landscape ? Point{longer, shorter} : Point{shorter, longer};
}

}  // namespace mob
