#pragma once

#include <set>
#include <string>

#include "mob/base.h"
#include "mob/cache/items.h"
#include "mob/cache/local_data_source.h"
#include "platform/core/one.h"
#include "qorbin/log/logger.h"

namespace mob {

/// What the device remembers of its player, in memory for the whole run.
///
/// A damaged item costs that item: it starts anew, and its bytes are set aside before anything is written over
/// them. One that cannot be read just now is left alone for this run.
class Cache : public Object {
 public:
  static inline One<Cache> ME;
  Cache();

  /// Where it is kept.
  Ref<LocalDataSource> localDataSource = make<EncryptedLocalStoreSource>();

  /// Loads everything, once; later calls change nothing. Never throws.
  void initiate();

  // Null before.
  const Ref<MobPlayerProps>& pprops() const { return pprops_; }
  const Ref<CachedProps>& cachedProps() const { return cachedProps_; }

  /// Writes one of the items.
  void flush(Dto& item);
  /// Writes all of them; one that fails holds up no other.
  void flushAll();

  /// Keeps a report for later.
  void cacheUserDump(const Ref<UserDump>& dump);
  /// Sends the reports of this store's own problems.
  void dispatchCachedUserDumps();

 private:
  template <class T>
  Ref<T> load();
  Ref<Dto> read(const std::string& key);
  void logState();

  Ref<MobPlayerProps> pprops_;
  Ref<CachedProps> cachedProps_;
  Ref<CachedUserDumps> userDumps_;
  Dumps reports_;               ///< of failed reads and writes
  std::set<std::string> kept_;  ///< items that were not readable, and so are not written either
  bool initiated_ = false;
};

}  // namespace mob
