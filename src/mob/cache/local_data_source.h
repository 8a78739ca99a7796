#pragma once

#include <string>

#include "engine/data/dto.h"
#include "mob/base.h"
#include "platform/core/singleton.h"
#include "qorbin/events/event.h"

namespace mob {

/// Stores objects on the device, by name.
class LocalDataSource : public Object {
 public:
  virtual void reset() = 0;
  /// Stores an object later, so that a slow disk does not stop the game. `failed` is called when that fails.
  /// Then the old object is still there.
  virtual void writeDto(const std::string& key, Dto& dto, const Callback<>& failed) = 0;
  /// Reads an object. Null when there is none of that name. Throws when it cannot be read.
  virtual Ref<Dto> readDto(const std::string& key) = 0;
  virtual bool hasDto(const std::string& key) = 0;
  /// Copies a damaged object before it is overwritten, so that its data is not lost. Throws when copying
  /// fails.
  virtual void setAside(const std::string& key) = 0;
};

/// Stores objects encrypted.
class EncryptedLocalStoreSource final : public LocalDataSource {
 public:
  /// Dispatched when the device could not store something.
  struct Events : Object {
    static inline Singleton<Events> ME;
    Event<> PROBLEM_EVENT{"ELS_PROBLEM_EVENT"};
  };

  void reset() override;
  void writeDto(const std::string& key, Dto& dto, const Callback<>& failed) override;
  Ref<Dto> readDto(const std::string& key) override;
  bool hasDto(const std::string& key) override;
  void setAside(const std::string& key) override;
};

}  // namespace mob
