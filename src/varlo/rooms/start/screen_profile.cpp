#include "varlo/rooms/start/screen_profile.h"

#include "platform/amf/amf.h"
#include "platform/files/encrypted_store.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"

namespace varlo {

namespace {

Value pointRecord(int x, int y) { return Value::Record{{"x", x}, {"y", y}}; }

}  // namespace

const ScreenClass& ScreenProfile::getAssetsProps(const platform::Screen& device, double totalMemory) {
  if (const auto* kept = stored(device)) return *kept;
  const auto& chosen = choose(device, totalMemory);
  store(chosen, device);
  return chosen;
}

const ScreenClass& ScreenProfile::choose(const platform::Screen& device, double totalMemory) {
  // The pictures are made for a screen that is smaller than the device's by about this factor. This saves
  // memory, and they still look sharp.
  constexpr double HUD_OVERSIZE = 1.33125;
  return ScreenClass::of(device, HUD_OVERSIZE, totalMemory > 0 && totalMemory < 2 * Statics::GB);
}

const ScreenClass* ScreenProfile::stored(const platform::Screen& device) {
  try {
    auto bytes = EncryptedStore::ME->get(KEY);
    if (!bytes) return nullptr;
    Value record = AmfInput(*bytes).readObject();
    const Value& screen = record["device"];
    if (screen["x"].toInt() != device.width || screen["y"].toInt() != device.height) return nullptr;
    return ScreenClass::find(record["baseAssetID"].toText(), record["baseAssetScale"].toInt());
  } catch (const std::exception& error) {
    Utils::log(std::string("key:") + KEY + " " + error.what());
    return nullptr;
  }
}

/// Stores which size of pictures was chosen for this device. If that fails, the next start chooses again.
void ScreenProfile::store(const ScreenClass& pictures, const platform::Screen& device) {
  AmfOutput output;
  output.writeObject(Value(Value::Record{{"baseAssetID", std::string(pictures.baseAssetID)},
                                         {"baseAssetScale", pictures.baseAssetScale},
                                         {"screen", pointRecord(pictures.width, pictures.height)},
                                         {"offsetScale", pictures.offsetScale()},
                                         {"device", pointRecord(device.width, device.height)}}));
  try {
    EncryptedStore::ME->set(KEY, output.bytes());
  } catch (const std::exception& error) {
    Utils::log("supported:" + logText(EncryptedStore::ME->supported()), std::string("key:") + KEY,
               "bytes.length:" + std::to_string(output.bytes().size()));
    Utils::logError(error, false);
  }
}

}  // namespace varlo
