#pragma once

#include <string>
#include <vector>

#include "domain/context/profile.h"
#include "engine/net/web_data_source.h"
#include "mob/profile.h"

namespace mob {

/// The addresses of a deployment's servers.
struct Hosts {
  std::string login, engine, chat, mailer;
  std::string canvas;   ///< login server for players who play on the social network's page
  std::string content;  ///< address of the static files; without a scheme, https is used
  std::string homologation;
  std::vector<std::string> logins;  ///< all login servers

  static Hosts PRODUCTION;
  /// The addresses for a deployment where one server does everything. `address` begins with its scheme and
  /// has no slash at the end.
  static Hosts at(const std::string& address) {
    return {address, address, address, address, address, address, address, {address}};
  }
};

/// What the settings of all builds with many rooms have in common, such as the connections to the servers.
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
  /// Lets the player start as a guest, without an account.
  CommonProfile& withGuest();
  bool composer() const override { return composer_; }
  CommonProfile& withComposer();
  /// Lets the program send a copy of its whole log to the server.
  CommonProfile& withRemoteLog();

 protected:
  /// Makes the connection to a server. `setting` names the setting with the server's address.
  static Ref<WebDataSource> open(const char* setting);

 private:
  bool guest_ = false;
  bool composer_ = false;
};

/// Settings for the build that runs in a page of the social network.
class ProdProfile : public CommonProfile {
 public:
  void initiate() override;
  Ref<RemoteDataSource> createMasterLoginDataSource() override;
};

/// Settings for the build that runs in the game's own web page, outside of the social network.
class MSProdProfile final : public ProdProfile {
 public:
  void initiate() override;
};

/// Settings for the phone build of developers, who use their own servers.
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

/// For the players' phones.
class MobProdProfile final : public MobDomainProfile {
 public:
  /// The key of the billing service. Each deployment has its own. Never log it.
  static inline std::string LICENSE_KEY;

  explicit MobProdProfile(Hosts hosts = Hosts::PRODUCTION) : hosts_(std::move(hosts)) {}

  void initiate() override;
  bool production() const override { return true; }
  std::vector<std::string> getLoginEndpoints() const override { return hosts_.logins; }

 private:
  Hosts hosts_;
};

}  // namespace mob
