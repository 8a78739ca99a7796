#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/one.h"
#include "platform/data/bytes.h"
#include "platform/files/file.h"

namespace platform {

/// Stores small items under text keys, encrypted. The master key is in a file that only this user can read,
/// so copied files are useless without it. This gives no protection against somebody who can use this user's
/// account.
class EncryptedStore : public Object {
 public:
  static inline One<EncryptedStore> ME;

  EncryptedStore() : EncryptedStore("store") {}

  bool supported() const;
  /// Reads an item. No value when there is none. Throws when it cannot be read, is damaged, or belongs to
  /// another key.
  std::optional<Bytes> get(std::string_view key) const;
  /// Reads an item. A damaged one is reported and counts as missing. Use this if you can start with a new
  /// item. An item that cannot be read at the moment still throws, so that it is not overwritten.
  std::optional<Bytes> intact(std::string_view key) const;
  /// Writes an item. When this throws, the old item is still there.
  virtual void set(std::string_view key, ByteView value);
  /// Keeps a copy of an item's file, even of a damaged one. Call this before overwriting an item that could
  /// not be read, so that its data is not lost.
  void setAside(std::string_view key);
  /// Deletes all items.
  void reset();

 protected:
  explicit EncryptedStore(std::string folder) : folder_(std::move(folder)) {}
  File file(std::string_view key) const;

 private:
  std::string folder_;  ///< the store's folder, below the storage folder
};

/// A store for data of the device itself, such as its id and the purchases. It is not deleted when the
/// program resets its own store, and it survives a power cut.
class DeviceStore : public EncryptedStore {
 public:
  static inline One<DeviceStore> ME;
  DeviceStore() : EncryptedStore("device") {}
  void set(std::string_view key, ByteView value) override;
};

}  // namespace platform
