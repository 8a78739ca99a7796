/*
 * Builds events and hands them to the registered analytics engines. Values pushed to Analytics
 * wait in bag_ until withStrProp or withIntProp copies them into an event. Every call meant for
 * the engines goes through tellAll, which holds them weakly and in the order in which they were
 * added.
 */
#include "engine/analytics/analytics.h"

#include <algorithm>

#include "qorbin/log/tried.h"

namespace engine {

AnalEvent& AnalEvent::withStrParam(const char*, std::string value) {
  // The name is dropped, so the order of the calls decides a parameter's place. Texts and whole
  // numbers are counted separately: text "a", number 5, text "b" gives strParams a, b and
  // intParams 5.
  strParams.push_back(std::move(value));
  return *this;
}
AnalEvent& AnalEvent::withIntParam(const char*, std::int32_t value) {
  intParams.push_back(value);
  return *this;
}
AnalEvent& AnalEvent::withStrProp(const std::string& key) {
  // The value is copied now, so a later push does not change this event. A missing key still adds
  // an empty text, which keeps the places of the parameters after it.
  return withStrParam(key.c_str(), Analytics::ME->asString(key));
}
AnalEvent& AnalEvent::withIntProp(const std::string& key) {
  return withIntParam(key.c_str(), Analytics::ME->asInt(key));
}
AnalEvent& AnalEvent::withCategory(std::string name) {
  category = std::move(name);
  return *this;
}

void AnalEvent::fields(Fields& f) {
  f.text("id", id);
  f.texts("strParams", strParams);
  f.int32s("intParams", intParams);
}

std::string AnalEvent::toString() {
  std::string text = "AnalEvent[" + id + (category.empty() ? "" : ":" + category);
  if (!intParams.empty()) text += " " + logText(intParams);
  if (!strParams.empty()) text += " " + logText(strParams);
  return text + "]";
}

std::string Analytics::asString(const std::string& key) const {
  auto* text = bag_.get(key).text();
  return text ? *text : std::string();
}
std::int32_t Analytics::asInt(const std::string& key) const {
  auto* whole = bag_.get(key).as<std::int32_t>();
  return whole ? *whole : 0;
}

/// Passes each analytics engine to `work`, in order. When that throws, the engines after it are left out.
template <class Work>
void Analytics::tellAll(Work work) {
  tried([&] {
    // Loops over a copy, so an engine may call addEngine meanwhile without invalidating the loop.
    // Engines that no longer exist are skipped.
    for (auto& engine : std::vector(engines_)) {
      if (engine) work(*engine.get());
    }
  });
}

void Analytics::setPlatform(const Platform& platform, const std::string& androidAppID,
                            const std::string& appleAppID) {
  // Only the address is kept for engines added later, so the platform must outlive its use here.
  platform_ = &platform;
  tellAll([&](AnalEngine& engine) { engine.setPlatform(platform, androidAppID, appleAppID); });
}

void Analytics::addEngine(AnalEngine& engine) {
  Weak<AnalEngine> added(&engine);
  if (std::ranges::find(engines_, added) != engines_.end()) throw MorveskError("the engine is there already");
  engines_.push_back(added);
  // Without this, an engine added after setPlatform would not learn the platform.
  if (platform_) setPlatform(*platform_);
}

void Analytics::activate(bool debug) {
  tellAll([&](AnalEngine& engine) { engine.activate(debug); });
}
void Analytics::deactivate() {
  tellAll([](AnalEngine& engine) { engine.deactivate(); });
}
void Analytics::setAppUserId(const std::string& userId) {
  tellAll([&](AnalEngine& engine) { engine.setAppUserId(userId); });
}
void Analytics::registerDevicePushToken(const std::string& token) {
  tellAll([&](AnalEngine& engine) { engine.registerDevicePushToken(token); });
}
void Analytics::track(const AnalEvent& event) {
  tellAll([&](AnalEngine& engine) { engine.track(event); });
}

}  // namespace engine
