#pragma once

#include <string>
#include <vector>

#include "domain/base.h"

namespace engine {
class RemoteDataSource;
}

namespace domain {

/// How one kind of build reaches its servers. The start-up picks one.
class MorveskProfile : public Object {
 public:
  /// Puts the addresses, links and ids into the settings and sets up the player's empty identity.
  virtual void initiate() = 0;

  virtual Ref<RemoteDataSource> createLoginDataSource() = 0;
  virtual Ref<RemoteDataSource> createEngineDataSource() = 0;
  virtual Ref<RemoteDataSource> createChatDataSource() = 0;
  virtual Ref<RemoteDataSource> createMasterLoginDataSource() = 0;
  virtual Ref<RemoteDataSource> createMailerDataSource() = 0;

  /// False lets the log throw fatal errors on.
  virtual bool shouldCatchErrors() const { return true; }
  virtual bool production() const = 0;
  virtual bool homolog() const = 0;
  virtual bool shouldRetrieveIp() const { return true; }
  virtual bool shouldLoadPolicyFiles() const { return true; }
  virtual bool translationTestMode() const { return false; }
  virtual bool composer() const { return false; }
  /// The build opens one room.
  virtual bool singles() const { return false; }
  virtual std::vector<std::string> getLoginEndpoints() const { return {}; }
  virtual bool guest() const { return false; }
  virtual void disableGuest() {}
};
using DomainProfile = MorveskProfile;

}  // namespace domain
