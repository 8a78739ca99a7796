#pragma once

#include <string>

#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/one.h"
#include "qorbin/events/event.h"

namespace mob {

/// Keeps wire objects on the device, one under each name.
class LocalDataSource : public Object {
 public:
  virtual void reset() = 0;
  /// False when the device refuses it; what was there stays.
  virtual bool writeDto(const std::string& key, Dto& dto) = 0;
  /// Null when there is none. One that cannot be read throws.
  virtual Ref<Dto> readDto(const std::string& key) = 0;
  virtual bool hasDto(const std::string& key) = 0;
  /// Copies an item as it lies there, for people to look at, before something is written over it. Throws when
  /// it cannot.
  virtual void setAside(const std::string& key) = 0;
};

/// Keeps them sealed.
class EncryptedLocalStoreSource final : public LocalDataSource {
 public:
  /// The device has refused to keep something.
  struct Events : Object {
    static inline One<Events> ME;
    Event<> PROBLEM_EVENT{"ELS_PROBLEM_EVENT"};
  };

  void reset() override;
  bool writeDto(const std::string& key, Dto& dto) override;
  Ref<Dto> readDto(const std::string& key) override;
  bool hasDto(const std::string& key) override;
  void setAside(const std::string& key) override;
};

}  // namespace mob
