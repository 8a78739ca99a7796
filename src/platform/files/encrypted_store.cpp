#include "platform/files/encrypted_store.h"

#include <algorithm>
#include <array>

#include <sodium.h>

#include "platform/core/random.h"

namespace platform {

namespace {

// An item's file consists of the number of this format, a nonce, and the encrypted content. The text key
// under which the item is stored is part of the encryption, so the file cannot be passed off as another item.
constexpr std::uint8_t FORM = 1;
constexpr std::size_t NONCE_SIZE = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
constexpr std::size_t HEAD_SIZE = 1 + NONCE_SIZE;
constexpr std::size_t SEAL_SIZE = crypto_aead_xchacha20poly1305_ietf_ABYTES;

constexpr const char* DAMAGED = "DamagedItemError";

/// The key in a file. Empty when the file is missing, cut short or cannot be read.
Bytes keyIn(const File& file) {
  Bytes key;
  guarded([&] { key = file.exists() ? file.read() : Bytes(); });
  constexpr std::size_t SIZE = crypto_aead_xchacha20poly1305_ietf_KEYBYTES;
  key.resize(key.size() < SIZE ? 0 : SIZE);
  return key;
}

/// The encryption key for all stores. It is made when it is first needed, and has a copy, because without it a
/// purchase that is under way would be lost.
Bytes masterKey() {
  const File file = File::storage("master.key"), copy = File::storage("master.key.copy");
  Bytes key = keyIn(file);
  if (key.empty()) key = keyIn(copy);
  const bool known = !key.empty();
  if (!known) {
    std::error_code none;  // somebody who may read the old one can bring it back
    std::filesystem::rename(file.path(), File::storage("master.key.aside").path(), none);
    key.resize(crypto_aead_xchacha20poly1305_ietf_KEYBYTES);
    secureRandom(key);
  }
  try {
    for (const File& one : {file, copy})
      if (keyIn(one) != key) one.writeSettled(key);
  } catch (const Error&) {
    if (!known) throw;  // else one good file is enough until the disk has space again
  }
  return key;
}

/// The name of an item's file. It is a hash of the item's key, so it does not show the key.
std::string fileName(std::string_view key) {
  std::array<std::uint8_t, 16> hash;
  crypto_generichash(hash.data(), hash.size(), bytesOf(key).data(), key.size(), nullptr, 0);
  std::array<char, 2 * hash.size() + 1> text;
  return sodium_bin2hex(text.data(), text.size(), hash.data(), hash.size());
}

}  // namespace

File EncryptedStore::file(std::string_view key) const {
  return File::storage(folder_).resolve(fileName(key));
}

bool EncryptedStore::supported() const { return sodium_init() >= 0; }

std::optional<Bytes> EncryptedStore::get(std::string_view key) const {
  File item = file(key);
  item.finishWrites();
  if (!item.exists()) return std::nullopt;
  Bytes sealed = item.read();
  std::string place = folder_ + "/" + std::string(key);
  Bytes value(sealed.size() - std::min(sealed.size(), HEAD_SIZE + SEAL_SIZE));
  if (sealed.size() < HEAD_SIZE + SEAL_SIZE || sealed[0] != FORM ||
      crypto_aead_xchacha20poly1305_ietf_decrypt(value.data(), nullptr, nullptr, sealed.data() + HEAD_SIZE,
                                                 sealed.size() - HEAD_SIZE, bytesOf(place).data(),
                                                 place.size(), sealed.data() + 1, masterKey().data()) != 0) {
    throw Error("the stored item " + std::string(key) + " is damaged", 0, DAMAGED);
  }
  return value;
}

std::optional<Bytes> EncryptedStore::intact(std::string_view key) const {
  try {
    return get(key);
  } catch (const Error& error) {
    if (error.name != DAMAGED) throw;
    reportUncaught(error);
    return std::nullopt;
  }
}

Bytes EncryptedStore::sealed(std::string_view key, ByteView value) const {
  std::string place = folder_ + "/" + std::string(key);
  Bytes sealed(HEAD_SIZE + value.size() + SEAL_SIZE);
  sealed[0] = FORM;
  secureRandom({sealed.data() + 1, NONCE_SIZE});
  crypto_aead_xchacha20poly1305_ietf_encrypt(sealed.data() + HEAD_SIZE, nullptr, value.data(), value.size(),
                                             bytesOf(place).data(), place.size(), nullptr, sealed.data() + 1,
                                             masterKey().data());
  return sealed;
}

void EncryptedStore::set(std::string_view key, ByteView value) { file(key).write(sealed(key, value)); }

void EncryptedStore::setLater(std::string_view key, ByteView value,
                              const Callback<const std::string&>& answer) {
  file(key).writeLater(std::string(textOf(sealed(key, value))), answer);
}

void EncryptedStore::setAside(std::string_view key) {
  File item = file(key);
  if (item.exists()) File::storage(folder_).resolve(item.name() + ".aside").write(item.read());
}

void EncryptedStore::reset() { File::storage(folder_).remove(); }

void DeviceStore::set(std::string_view key, ByteView value) { file(key).writeSettled(sealed(key, value)); }

}  // namespace platform
