#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "qorbin/properties.h"

namespace qorbin {
class Platform;
}

namespace engine {

/// Something that the player did. The server knows the parameters by their order; their names only help
/// whoever reads the code.
///
///   Analytics::ME->track(AnalEvent("STORE").withStrProp("store_origin").withIntParam("coins", coins));
class AnalEvent : public RequestDto {
 public:
  explicit AnalEvent(std::string id = {}) : id(std::move(id)) {}

  AnalEvent& withStrParam(const char* name, std::string value);
  AnalEvent& withIntParam(const char* name, std::int32_t value);
  // `withStrProp` and `withIntProp` add a parameter. Its value is the one that was last pushed to `Analytics`
  // under `key`.
  AnalEvent& withStrProp(const std::string& key);
  AnalEvent& withIntProp(const std::string& key);
  AnalEvent& withCategory(std::string name);

  std::string id;
  std::string category;  ///< not sent
  std::vector<std::string> strParams;
  std::vector<std::int32_t> intParams;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// A service that collects statistics about players, such as how many reach level 10.
class AnalEngine : public Object {
 public:
  virtual void setPlatform(const Platform& platform, const std::string& androidAppID,
                           const std::string& appleAppID) = 0;
  virtual void activate(bool debug) = 0;
  virtual void deactivate() = 0;
  virtual void setAppUserId(const std::string& userId) = 0;
  virtual void registerDevicePushToken(const std::string& token) = 0;
  virtual void track(const AnalEvent& event) = 0;
};

/// Passes each event to all engines. Also keeps values that later events need, such as where the player came
/// from or how long something took.
class Analytics : public Object {
 public:
  static inline Singleton<Analytics> ME;

  void push(const std::string& key, Value value) { bag_.put(key, std::move(value)); }
  /// Returns the text that was stored under `key`, or "" when there is none.
  std::string asString(const std::string& key) const;
  /// Returns the whole number that was stored under `key`, or 0 when there is none.
  std::int32_t asInt(const std::string& key) const;

  void setPlatform(const Platform& platform, const std::string& androidAppID = {},
                   const std::string& appleAppID = {});
  void addEngine(AnalEngine& engine);
  void activate(bool debug);
  void deactivate();
  void setAppUserId(const std::string& userId);
  void registerDevicePushToken(const std::string& token);
  void track(const AnalEvent& event);

 private:
  template <class Work>
  void tellAll(Work work);

  const Platform* platform_ = nullptr;
  Properties bag_;
  std::vector<Weak<AnalEngine>> engines_;
};

}  // namespace engine
