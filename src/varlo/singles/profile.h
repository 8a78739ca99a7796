#pragma once

#include <string>

#include "domain/context/profile.h"
#include "mob/profile.h"
#include "varlo/base.h"

namespace varlo {

class SinglesProvider;

/// The addresses of the servers. The defaults are on this computer. Each begins with its scheme and has no
/// slash at the end.
struct SinglesHosts {
  std::string login = "http://127.0.0.1:9080";
  std::string engine = "http://127.0.0.1:8081";
  std::string chat = "http://127.0.0.1:8082";
  std::string masterLogin = "http://127.0.0.1:8080";
  std::string statics = "http://127.0.0.1:8000";  ///< packs and sounds

  /// For a single server that does all the work: every address is `address`.
  static SinglesHosts at(const std::string& address) { return {address, address, address, address, address}; }
};

/// The profile of the program with one room. Players are always guests.
class SinglesProfile : public MorveskProfile, public MobProfile {
 public:
  SinglesProfile(Ref<SinglesProvider> provider, SinglesHosts hosts, bool production);

  SinglesProvider& provider() const { return *provider_; }

  /// Stores the servers' addresses in the settings, and makes the guest's `UserInfo`.
  /// `SinglesContext::platform` must be set before.
  void initiate() override;
  Ref<RemoteDataSource> createLoginDataSource() override;
  Ref<RemoteDataSource> createEngineDataSource() override;
  Ref<RemoteDataSource> createChatDataSource() override;
  Ref<RemoteDataSource> createMasterLoginDataSource() override;
  Ref<RemoteDataSource> createMailerDataSource() override;

  bool production() const override { return production_; }
  bool homolog() const override { return !production_; }
  bool singles() const override { return true; }
  std::vector<std::string> getLoginEndpoints() const override {
    return {hosts_.masterLogin, hosts_.engine, hosts_.chat, hosts_.login};
  }
  bool guest() const override { return true; }
  bool composer() const override { return composer_; }
  SinglesProfile& withComposer() {
    composer_ = true;
    return *this;
  }

  std::string androidVersion() const override;
  std::string iosVersion() const override;
  std::string amazonVersion() const override;
  Ref<FBEngine> createFBEngine() override { return nullptr; }
  Ref<PushEngine> createPushEngine() override;
  Ref<RateEngine> createRateEngine() override;
  std::string getFBPermissions() const override { return ""; }
  // The game's page in the app store, and its id there. Both are "" while the id is unknown.
  using MobProfile::appLink;
  std::string appLink() const override;
  std::string appId() const override;

 private:
  Ref<SinglesProvider> provider_;
  SinglesHosts hosts_;
  bool production_;
  bool initiated_ = false;
  bool composer_ = false;
};

}  // namespace varlo
