#pragma once

#include <string>
#include <vector>

#include "engine/base.h"
#include "platform/core/singleton.h"

namespace engine {

/// A set of pictures. For reports to the server, it can tell which of its pictures were never used.
class AbstractAssets : public Object {
 public:
  virtual const std::string& assetsId() const = 0;
  virtual bool isCached() const = 0;
  /// The pictures that were loaded and never used, one on each line.
  virtual std::string getUnusedTextureList(bool numbered = false) const = 0;
  virtual std::string dumpLiveCaches() const = 0;
};

/// Reports to the server now and then which pictures are never used. Only a few sessions in a hundred take
/// part.
class AssetDumper : public Object {
 public:
  static inline Singleton<AssetDumper> ME;
  AssetDumper();

  /// true when this session reports its unused pictures; only then do the sets of pictures note which ones
  /// are used
  bool REMOTE_DUMP_USES;
  bool PRINT_LIVE_CACHES = false;  ///< for developers: at every ping, list the loaded pictures in the log

  void registerAssets(AbstractAssets& assets) { assets_.emplace_back(&assets); }
  void registerLiveCaches(AbstractAssets& assets) { liveCaches_.emplace_back(&assets); }
  /// Stops the reports for this session.
  void dispose();

 private:
  void onPing(int pings);
  void report() const;

  std::vector<Weak<AbstractAssets>> assets_;
  std::vector<Weak<AbstractAssets>> liveCaches_;
};

}  // namespace engine
