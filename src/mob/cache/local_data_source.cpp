#include "mob/cache/local_data_source.h"

#include "platform/files/encrypted_store.h"
#include "qorbin/log/utils.h"

namespace mob {

void EncryptedLocalStoreSource::reset() { EncryptedStore::ME->reset(); }

bool EncryptedLocalStoreSource::writeDto(const std::string& key, Dto& dto) {
  AmfOutput output;
  output.writeObject(&dto);
  auto& store = *EncryptedStore::ME;
  try {
    // reading is fast, but a write waits for the disk
    auto kept = store.intact(key);
    if (!kept || *kept != output.bytes()) store.set(key, output.bytes());
    return true;
  } catch (const std::exception& error) {
    Utils::log("supported:" + logText(store.supported()), "key:" + key,
               "bytes.length:" + std::to_string(output.bytes().size()), error);
    Events::ME->PROBLEM_EVENT.dispatch();
    return false;
  }
}

Ref<Dto> EncryptedLocalStoreSource::readDto(const std::string& key) {
  auto bytes = EncryptedStore::ME->get(key);
  return bytes ? AmfInput(*bytes).readObject().object<Dto>() : nullptr;
}

bool EncryptedLocalStoreSource::hasDto(const std::string& key) {
  auto bytes = EncryptedStore::ME->get(key);
  return bytes && !bytes->empty();
}

void EncryptedLocalStoreSource::setAside(const std::string& key) { EncryptedStore::ME->setAside(key); }

}  // namespace mob
