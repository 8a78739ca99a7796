#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/singleton.h"
#include "platform/data/bytes.h"
#include "platform/files/file.h"

namespace platform {

/// Stores small items under text keys, encrypted. The master key is in a file that only this user can read,
/// so copied files are useless without it. This gives no protection against somebody who can use this user's
/// account.
class EncryptedStore : public Object {
 public:
  static inline Singleton<EncryptedStore> ME;

  EncryptedStore() : EncryptedStore("store") {}

  bool supported() const;
  /// Returns the item that is stored under `key`, or no value when there is none. Throws when the item is
  /// damaged or cannot be read.
  std::optional<Bytes> get(std::string_view key) const;
  /// Like `get`, but a damaged item is reported and counts as missing. Use this if you then write a new item
  /// instead. It still throws when the item cannot be read at the moment, so that you do not overwrite a good
  /// one.
  std::optional<Bytes> intact(std::string_view key) const;
  /// Writes an item. When this throws, the old item is still there.
  virtual void set(std::string_view key, ByteView value);
  /// Writes an item later, so that a slow disk does not stop the game. Until the answer, a power cut may
  /// restore the old one. See `File::writeLater`.
  virtual void setLater(std::string_view key, ByteView value,
                        const Callback<const std::string&>& answer = {});
  /// Keeps a copy of an item's file, even of a damaged one. Call this before overwriting an item that could
  /// not be read, so that its data is not lost.
  void setAside(std::string_view key);
  /// Deletes all items.
  void reset();

 protected:
  explicit EncryptedStore(std::string folder) : folder_(std::move(folder)) {}
  File file(std::string_view key) const;
  Bytes sealed(std::string_view key, ByteView value) const;

 private:
  std::string folder_;  ///< the store's folder, below the storage folder
};

/// A store for data of the device itself, such as its id and the purchases. It is separate, so that the
/// program can reset its other store without deleting this data. What `set` has written survives a power cut.
class DeviceStore : public EncryptedStore {
 public:
  static inline Singleton<DeviceStore> ME;
  DeviceStore() : EncryptedStore("device") {}
  void set(std::string_view key, ByteView value) override;
};

}  // namespace platform
