#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/one.h"
#include "platform/data/bytes.h"
#include "platform/files/file.h"

namespace platform {

/// Small items under text keys, sealed on the disk: a copied or changed file is of no use without the master
/// key, which lies in a file that only this user may read. It does not protect an account that somebody else
/// has taken over.
class EncryptedStore : public Object {
 public:
  static inline One<EncryptedStore> ME;

  EncryptedStore() : EncryptedStore("store") {}

  bool supported() const;
  /// Nothing when there is no such item. One that cannot be read, is damaged or belongs to another key throws.
  std::optional<Bytes> get(std::string_view key) const;
  /// The same for whoever can start anew: a damaged item is reported and counts as none. What cannot be read
  /// just now still throws, so that nobody writes over it.
  std::optional<Bytes> intact(std::string_view key) const;
  /// Throws when the disk refuses it; the old item is then still there.
  virtual void set(std::string_view key, ByteView value);
  /// Copies an item as it lies on the disk, be it damaged, before another one takes its place.
  void setAside(std::string_view key);
  /// Deletes every item.
  void reset();

 protected:
  explicit EncryptedStore(std::string folder) : folder_(std::move(folder)) {}
  File file(std::string_view key) const;

 private:
  std::string folder_;  ///< below the storage folder
};

/// What the device keeps for itself, such as its id and what was bought: a reset of the program's own store
/// leaves it alone, and so does a power cut.
class DeviceStore : public EncryptedStore {
 public:
  static inline One<DeviceStore> ME;
  DeviceStore() : EncryptedStore("device") {}
  void set(std::string_view key, ByteView value) override;
};

}  // namespace platform
