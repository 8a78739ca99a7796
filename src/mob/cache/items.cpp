#include "mob/cache/items.h"

#include <algorithm>

#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "mob/cache/cache.h"
#include "mob/device/network_controller.h"
#include "qorbin/log/utils.h"

namespace mob {

bool MobPlayerProps::thawed() const {
  if (frozen_) Utils::log("FROZEN MobPlayerProps");
  return !frozen_;
}

void MobPlayerProps::mid(const std::string& id) {
  if (!thawed()) return;
  mid_ = id;
  Utils::props().put("mid", id);
}

void MobPlayerProps::fields(Fields& f) {
  f.secret().text("mid", mid_);
  // The stored file contains the dates as date values. So do not use `Fields::date` here, which reads and
  // writes them as texts.
  auto date = [&](const char* name, std::optional<Date>& member) {
    Value value = member ? Value(*member) : Value();
    f.value(name, value);
    if (!f.reading()) return;
    auto* read = value.as<Date>();
    member = read ? std::optional(*read) : std::nullopt;
  };
  date("registerDate", registerDate_);
  date("lastAccessDate", lastAccessDate_);
  if (f.reading()) Utils::props().put("mid", mid_);
}

std::string MobPlayerProps::toString() {
  auto text = [](const std::optional<Date>& date) { return date ? numberToText(date->time) : "null"; };
  return std::string("MobPlayerProps[") + (mid_.empty() ? "" : "*") + "," + text(registerDate_) + "," +
         text(lastAccessDate_) + "," + logText(frozen_) + "]";
}

std::string CachedProps::put(const std::string& key, const Value& value) {
  std::string before = props_.asStringOrNull(key).value_or("");
  props_.put(key, value.toText());
  return before;
}

void CachedProps::fields(Fields& f) {
  f.pairs("props", props_, [&](std::string& key, Value& value) {
    f.text("", key);
    std::string text = f.reading() ? "" : value.toText();
    f.text("", text);
    value = text;
  });
}

void CachedUserDumps::initiate() {
  NetworkController::ME->registerNetworkChangeListener({this, &CachedUserDumps::networkStateChange});
  Utils::log("[CachedUD] INITIATED " + logText(NetworkController::ME->network()));
}

void CachedUserDumps::log(const char* what) const {
  Utils::log("[CachedUD] " + std::string(what) + " " + std::to_string(list_.size()));
}

void CachedUserDumps::add(const Ref<UserDump>& dump) {
  if (list_.size() >= MAX_DISCHARGABLE_DTOS) return log("IGNORING");
  list_.push_back(dump);
  Cache::ME->flush(*this);
  log("ADDING");
}

void CachedUserDumps::remove(const Ref<UserDump>& dump) {
  if (std::erase(list_, dump) == 0) return;
  Cache::ME->flush(*this);
  log("REMOVING");
}

void CachedUserDumps::networkStateChange(bool connected) {
  if (!connected) return;
  Cache::ME->dispatchCachedUserDumps();
  if (list_.empty()) return;
  log("NETWORK");
  // While the server cannot be reached, `sendLogin` puts each report back into `list_`, so the list never
  // becomes empty. Then the loop ends after `MAX_LOOPS` reports.
  for (int sent = 0; !list_.empty(); ++sent) {
    if (sent == MAX_LOOPS) return;
    Ref<UserDump> dump = list_.front();
    list_.erase(list_.begin());
    DataSourceDispatcher::ME->sendLogin(dump);
  }
  Cache::ME->flush(*this);
  log("CLEARED");
}

void CachedUserDumps::fields(Fields& f) {
  if (f.writing() && !list_.empty()) log("WRITE");
  if (!f.reading()) return f.objects("list", list_);
  std::vector<Value> items;
  f.values("list", items);
  list_.clear();
  for (const auto& item : items) {
    if (auto dump = item.object<UserDump>()) list_.push_back(dump);
  }
  if (!items.empty()) log("READ");
}

}  // namespace mob
