#pragma once

#include <string>
#include <vector>

#include "domain/context/profile.h"
#include "engine/net/web_data_source.h"
#include "mob/profile.h"

namespace mob {

/// Where the servers of a deployment are.
struct Hosts {
  std::string login, engine, chat, mailer;
  std::string canvas;   ///< logs in players of the social network's page
  std::string content;  ///< the static files; without a scheme it is reached securely
  std::string homologation;
  std::vector<std::string> logins;  ///< every address under which one can log in

  static Hosts PRODUCTION;
  /// One server that is everything. The address begins with its scheme and ends without a slash.
  static Hosts at(const std::string& address) {
    return {address, address, address, address, address, address, address, {address}};
  }
};

/// What the builds with many rooms share: five channels whose addresses stand in the settings.
class CommonProfile : public MorveskProfile {
 public:
  Ref<RemoteDataSource> createLoginDataSource() override { return open("endpoint"); }
  Ref<RemoteDataSource> createEngineDataSource() override { return open("engineUrl"); }
  Ref<RemoteDataSource> createChatDataSource() override { return open("chatUrl"); }
  Ref<RemoteDataSource> createMasterLoginDataSource() override { return open("fbEndpoint"); }
  Ref<RemoteDataSource> createMailerDataSource() override { return open("mailerUrl"); }
  std::vector<std::string> getLoginEndpoints() const override { return Hosts::PRODUCTION.logins; }

  bool production() const override { return false; }
  bool homolog() const override { return true; }
  bool guest() const override { return guest_; }
  void disableGuest() override;
  /// The player has no account.
  CommonProfile& withGuest();
  bool composer() const override { return composer_; }
  CommonProfile& withComposer();
  /// The whole log goes to the server.
  CommonProfile& withRemoteLog();

 protected:
  /// A channel to the address of that setting.
  static Ref<WebDataSource> open(const char* setting);

 private:
  bool guest_ = false;
  bool composer_ = false;
};

/// Inside the social network's page, which tells who plays.
class ProdProfile : public CommonProfile {
 public:
  void initiate() override;
  Ref<RemoteDataSource> createMasterLoginDataSource() override;
};

/// The same for who runs the page alone: what it does not tell has a default. Names and tokens have none;
/// without them there is no social login.
class MSProdProfile final : public ProdProfile {
 public:
  void initiate() override;
};

/// On a phone, with the servers of a developer.
class MobDomainProfile : public CommonProfile, public MobProfile {
 public:
  void initiate() override;
  Ref<RemoteDataSource> createLoginDataSource() override;
  Ref<RemoteDataSource> createEngineDataSource() override;
  Ref<RemoteDataSource> createChatDataSource() override;
  std::vector<std::string> getLoginEndpoints() const override;
  bool homolog() const override;
  bool guest() const override { return false; }
  void disableGuest() override {}
  bool shouldRetrieveIp() const override { return false; }

  std::string androidVersion() const override { return "21.23"; }
  std::string iosVersion() const override { return "21.08"; }
  std::string amazonVersion() const override { return "21.01"; }
  Ref<FBEngine> createFBEngine() override;
  Ref<PushEngine> createPushEngine() override;
  Ref<RateEngine> createRateEngine() override;
  std::string appId() const override;
  std::string appLink() const override;
  std::string getFBPermissions() const override { return "email,user_birthday,user_location,user_friends"; }
};

/// On the players' phones.
class MobProdProfile final : public MobDomainProfile {
 public:
  /// Of the billing service; each deployment has its own. Never log it.
  static inline std::string LICENSE_KEY;

  explicit MobProdProfile(Hosts hosts = Hosts::PRODUCTION) : hosts_(std::move(hosts)) {}

  void initiate() override;
  bool production() const override { return true; }
  std::vector<std::string> getLoginEndpoints() const override { return hosts_.logins; }

 private:
  Hosts hosts_;
};

}  // namespace mob
