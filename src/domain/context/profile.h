#pragma once

#include <string>
#include <vector>

#include "domain/base.h"

namespace engine {
class RemoteDataSource;
}

namespace domain {

/// The settings of one build of the program, such as its servers. Players and developers have different
/// builds.
class MorveskProfile : public Object {
 public:
  /// Writes the addresses of the servers into the settings, and makes an empty record for the player.
  virtual void initiate() = 0;

  virtual Ref<RemoteDataSource> createLoginDataSource() = 0;
  virtual Ref<RemoteDataSource> createEngineDataSource() = 0;
  virtual Ref<RemoteDataSource> createChatDataSource() = 0;
  virtual Ref<RemoteDataSource> createMasterLoginDataSource() = 0;
  virtual Ref<RemoteDataSource> createMailerDataSource() = 0;

  /// When false, the logger does not report a fatal error but throws it again.
  virtual bool shouldCatchErrors() const { return true; }
  virtual bool production() const = 0;
  virtual bool homolog() const = 0;
  virtual bool shouldRetrieveIp() const { return true; }
  virtual bool shouldLoadPolicyFiles() const { return true; }
  virtual bool translationTestMode() const { return false; }
  virtual bool composer() const { return false; }
  /// Whether this is the program with one room.
  virtual bool singles() const { return false; }
  virtual std::vector<std::string> getLoginEndpoints() const { return {}; }
  virtual bool guest() const { return false; }
  virtual void disableGuest() {}
};
using DomainProfile = MorveskProfile;

}  // namespace domain
