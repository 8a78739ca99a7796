/*
 * Draws once, on creation, whether this session reports unused pictures, and then works from the
 * pinger's calls. A ping may send a report and also logs the live caches of the registered sets.
 * The sets are held weakly, so one that is gone is skipped.
 */
#include "engine/log/asset_dumper.h"

#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"
#include "platform/core/random.h"
#include "qorbin/log/utils.h"

namespace engine {

namespace {
constexpr double SHARE_OF_SESSIONS = 0.03;
constexpr int REPORT_EVERY = 28;  // pings
constexpr int FIRST_REPORT = 8;
}  // namespace

AssetDumper::AssetDumper() : REMOTE_DUMP_USES(Random::ME->next() < SHARE_OF_SESSIONS) {
  if (REMOTE_DUMP_USES) Utils::log("AssetDumper initiated");
  Pinger::ME->listen({this, &AssetDumper::onPing});
}

void AssetDumper::onPing(int pings) {
  // Reports fall on pings 8, 36, 64 and so on.
  if (REMOTE_DUMP_USES && pings % REPORT_EVERY == FIRST_REPORT && !assets_.empty()) report();
  std::string live;
  for (const auto& assets : liveCaches_) {
    if (assets) live += assets->dumpLiveCaches();
  }
  if (!live.empty()) Utils::log(live);
}

void AssetDumper::report() const {
  auto dump = make<AssetDump>();
  for (const auto& assets : assets_) {
    if (!assets || !assets->isCached()) continue;
    const auto& id = assets->assetsId();
    auto* before = dump->dumps.find(id);
    // Sets that share an id are joined under it, so the later list does not replace the earlier
    // one.
    dump->dumps.put(id, (before ? *before : "") + assets->getUnusedTextureList());
  }
  DataSourceDispatcher::ME->sendLogin(dump);
}

void AssetDumper::dispose() {
  Utils::log("AssetDumper disposed");
  REMOTE_DUMP_USES = PRINT_LIVE_CACHES = false;
  Pinger::ME->unlisten({this, &AssetDumper::onPing});
  assets_.clear();
  liveCaches_.clear();
}

}  // namespace engine
