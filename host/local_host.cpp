#include "host/local_host.h"

#include <fstream>

#include "host/features/features.h"

namespace host {

namespace {
constexpr const char* VERSION_PAGE = "/mobile/singles/zavi/android/v21.03/version.txt";
}  // namespace

LocalHost::LocalHost(const Options& options)
    : players(options.players), server(options.port), desk_(server, players, options.content) {
  auto held = server.hold();  // it runs already, and a program may have waited for this very port
#define FEATURE(name) serve##name(desk_);
  HOST_FEATURES(FEATURE)
#undef FEATURE
  server.files(desk_.content);
  server.page(VERSION_PAGE, [this](const auto&) { return Server::Page{std::to_string(contentVersion())}; });
}

int LocalHost::contentVersion() const {
  int built = 0;
  std::ifstream(desk_.content + VERSION_PAGE) >> built;
  return built + published_;
}

void LocalHost::maintenance(bool on) {
  auto held = server.hold();
  desk_.maintenance = on;
}

void LocalHost::publishContent() {
  auto held = server.hold();
  ++published_;
}

}  // namespace host
