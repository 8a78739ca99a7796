#include "mob/cache/local_data_source.h"

#include "platform/files/encrypted_store.h"
#include "qorbin/log/utils.h"

namespace mob {

void EncryptedLocalStoreSource::reset() { EncryptedStore::ME->reset(); }

void EncryptedLocalStoreSource::writeDto(const std::string& key, Dto& dto, const Callback<>& failed) {
  AmfOutput output;
  output.writeObject(&dto);
  auto answer = [key, size = output.bytes().size(), failed](const std::string& problem) {
    if (problem.empty()) return;
    Utils::log("supported:" + logText(EncryptedStore::ME->supported()), "key:" + key,
               "bytes.length:" + std::to_string(size), problem);
    Events::ME->PROBLEM_EVENT.dispatch();
    failed();
  };
  try {
    EncryptedStore::ME->setLater(key, output.bytes(), {this, answer});
  } catch (const Error& error) {
    answer(error.message);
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
