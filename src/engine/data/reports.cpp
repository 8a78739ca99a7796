#include "engine/data/reports.h"

#include <optional>

#include "engine/context.h"
#include "engine/net/data_source_dispatcher.h"
#include "platform/device/device_info.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/utimer.h"

namespace engine {

namespace {

/// "ANDROID_21.03"
std::string platformAndVersion(const char* unknown) {
  return RemoteContext::ME->platformId() + "_" + Utils::props().asStringOrNull("version").value_or(unknown);
}

/// The most bytes of log that are sent at once. When more text waits, only its end is sent.
constexpr std::size_t LONGEST_BATCH = 64 * 1024;
constexpr double BATCH_TIME = Statics::SECOND;
constexpr double LONGEST_WAIT = Statics::MINUTE;

/// Lines that wait to be sent to the server's log.
class LogBatch : public Object {
 public:
  static inline Singleton<LogBatch> ME;

  void add(const std::string& entry) { keep(text_ + entry + "\n"); }
  void arrived() { wait_ = BATCH_TIME; }
  /// Keeps the lines that could not be sent, to try again after a pause. Each failure doubles the pause, so
  /// that a server in trouble does not get a request every second.
  void failed(const std::string& text) {
    wait_ = std::min(wait_ * 2, LONGEST_WAIT);
    keep(text + text_);
  }

 private:
  void keep(std::string text) {
    bool cut = text.size() > LONGEST_BATCH;
    text_ = cut ? std::string("...\n").append(StringUtils::tail(LONGEST_BATCH, text)) : std::move(text);
    arm();
  }
  void arm() {
    if (!std::exchange(armed_, true)) UTimer::timeout("RemoteLog", {this, &LogBatch::send}, wait_);
  }
  void send() {
    armed_ = false;
    auto& context = *RemoteContext::ME;
    auto& login = context.loginDataSource;
    // If the request cannot be sent now, keep the lines here and try again later. `DataSourceDispatcher` has
    // no timer for that: it might keep the request until another one is sent.
    bool open = login && login->isConnected() && context.network() && context.playerId() != 0;
    if (!open || login->isQueued<RemoteLog>()) return arm();
    DataSourceDispatcher::ME->sendLogin(make<RemoteLog>(std::exchange(text_, {})));
  }

  std::string text_;
  double wait_ = BATCH_TIME;
  bool armed_ = false;
};

struct LatestDeviceStats : Object {
  static inline Singleton<LatestDeviceStats> ME;
  std::optional<PreLoadPlayerStats> stats;
};

}  // namespace

PreLoadPlayerStats::PreLoadPlayerStats() {
  auto& device = *DeviceInfo::ME;
  cpu = device.processor();
  man = device.manufacturer();
  os = device.system();
  version = device.runtimeVersion();
  LatestDeviceStats::ME->stats = *this;
}

PreLoadPlayerStats PreLoadPlayerStats::LAST_INSTANCE() {
  const auto& latest = LatestDeviceStats::ME->stats;
  return latest ? *latest : PreLoadPlayerStats();
}

void PreLoadPlayerStats::fields(Fields& f) {
  f.text("cpu", cpu);
  f.text("man", man);
  f.text("os", os);
  f.text("navigator", navigator);
  f.text("version", version);
}

UserDump::UserDump(bool fatal, const std::exception* error, std::string stack, std::string buffer)
    : buffer(std::move(buffer)),
      stack(std::move(stack)),
      stats(make<PreLoadPlayerStats>()),
      fatal(fatal),
      version(platformAndVersion("null")) {
  if (!error) return;
  auto* known = dynamic_cast<const Error*>(error);
  errorId = known ? known->id : 0;
  name = known ? known->name : "Error";
  message = Utils::toString(std::string(error->what()));
}

void UserDump::fields(Fields& f) {
  // `buffer` is the whole log. Every request is printed to the log when it is sent. `secret()` prints "*" for
  // this field; otherwise each report would write the whole log into the log once more.
  f.secret().text("buffer", buffer);
  f.secret().text("stack", stack);
  f.int32("errorId", errorId);
  f.text("name", name);
  f.text("message", message);
  if (f.writing()) stats = make<PreLoadPlayerStats>();
  f.object("stats", stats);
  f.boolean("fatal", fatal);
  f.text("version", version);
}

void AssetDump::fields(Fields& f) {
  std::string tag = platformAndVersion("x");
  if (!Statics::BASE_ASSETS_ID.empty()) tag += "_" + Statics::BASE_ASSETS_ID;
  f.text("tag", tag);
  f.pairs("dumps", dumps, [&](std::string& id, std::string& text) {
    f.text("id", id);
    f.text("text", text);
  });
}

void RemoteLog::answered() { LogBatch::ME->arrived(); }
void RemoteLog::failed() { LogBatch::ME->failed(text); }
void RemoteLog::listener(const std::string& entry) {
  if (!entry.empty()) LogBatch::ME->add(entry);
}

}  // namespace engine
