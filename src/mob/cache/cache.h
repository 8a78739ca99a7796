#pragma once

#include <set>
#include <string>

#include "mob/base.h"
#include "mob/cache/items.h"
#include "mob/cache/local_data_source.h"
#include "platform/core/singleton.h"
#include "qorbin/log/logger.h"

namespace mob {

/// What the device remembers of its player. It is loaded once and kept in memory.
///
/// A damaged item starts empty, and its bytes are copied before they are overwritten. An item that cannot be
/// read at the moment is not written either until the next start.
class Cache : public Object {
 public:
  static inline Singleton<Cache> ME;
  Cache();

  /// The storage.
  Ref<LocalDataSource> localDataSource = make<EncryptedLocalStoreSource>();

  /// Reads what the device has stored, such as whether the music is on. Only the first call has an effect.
  void initiate();

  // The stored items. They are null before `initiate`.
  const Ref<MobPlayerProps>& pprops() const { return pprops_; }
  const Ref<CachedProps>& cachedProps() const { return cachedProps_; }

  /// Stores one of the items.
  void flush(Dto& item);
  /// Stores all items. When one fails, the others are still stored.
  void flushAll();

  /// Stores an error report, to be sent later.
  void cacheUserDump(const Ref<UserDump>& dump);
  /// Sends the error reports about items that could not be read or written.
  void dispatchCachedUserDumps();

 private:
  template <class T>
  Ref<T> load();
  Ref<Dto> read(const std::string& key);
  void logState();

  Ref<MobPlayerProps> pprops_;
  Ref<CachedProps> cachedProps_;
  Ref<CachedUserDumps> userDumps_;
  Dumps reports_;               ///< unsent error reports about failed reads and writes
  std::set<std::string> kept_;  ///< unreadable items; not overwritten, so the next start can try again
  bool initiated_ = false;
};

}  // namespace mob
