#pragma once

#include <string>
#include <vector>

#include "engine/base.h"
#include "platform/core/one.h"

namespace engine {

/// A set of pictures, as the report on their use sees it.
class AbstractAssets : public Object {
 public:
  virtual const std::string& assetsId() const = 0;
  virtual bool isCached() const = 0;
  /// What was loaded and never asked for, each on a line of its own.
  virtual std::string getUnusedTextureList(bool numbered = false) const = 0;
  virtual std::string dumpLiveCaches() const = 0;
};

/// Tells the server now and then which pictures nobody looks at. A few sessions in a hundred take part.
class AssetDumper : public Object {
 public:
  static inline One<AssetDumper> ME;
  AssetDumper();

  bool REMOTE_DUMP_USES;           ///< this session takes part: packs write down what they hand out
  bool PRINT_LIVE_CACHES = false;  ///< for developers: what is loaded, on every ping

  void registerAssets(AbstractAssets& assets) { assets_.emplace_back(&assets); }
  void registerLiveCaches(AbstractAssets& assets) { liveCaches_.emplace_back(&assets); }
  /// No report any more in this session.
  void dispose();

 private:
  void onPing(int pings);
  void report() const;

  std::vector<Weak<AbstractAssets>> assets_;
  std::vector<Weak<AbstractAssets>> liveCaches_;
};

}  // namespace engine
