#include "mob/cache/local_data_source.h"

#include "platform/files/encrypted_store.h"
#include "qorbin/log/utils.h"

namespace mob {

void EncryptedLocalStoreSource::reset() {
  EncryptedStore::ME->reset();
  stored_.clear();
}

void EncryptedLocalStoreSource::writeDto(const std::string& key, Dto& dto, const Callback<>& failed) {
  AmfOutput output;
  output.writeObject(&dto);
  if (auto stored = stored_.find(key); stored != stored_.end() && stored->second == output.bytes()) return;
  auto answer = [this, key, size = output.bytes().size(), failed](const std::string& problem) {
    if (problem.empty()) return;
    stored_.erase(key);
    Utils::log("supported:" + logText(EncryptedStore::ME->supported()), "key:" + key,
               "bytes.length:" + std::to_string(size), problem);
    Events::ME->PROBLEM_EVENT.dispatch();
    failed();
  };
  stored_[key] = output.bytes();
  try {
    EncryptedStore::ME->setLater(key, output.bytes(), {this, answer});
  } catch (const Error& error) {
    answer(error.message);
  }
}

Ref<Dto> EncryptedLocalStoreSource::readDto(const std::string& key) {
  auto bytes = EncryptedStore::ME->get(key);
  if (!bytes) return nullptr;
  stored_[key] = *bytes;
  return AmfInput(*bytes).readObject().object<Dto>();
}

bool EncryptedLocalStoreSource::hasDto(const std::string& key) {
  auto bytes = EncryptedStore::ME->get(key);
  return bytes && !bytes->empty();
}

void EncryptedLocalStoreSource::setAside(const std::string& key) { EncryptedStore::ME->setAside(key); }

}  // namespace mob
