/*
 * Prepares the settings, the current user and the data sources for the different ways to run the
 * program. `initiate` puts server addresses into the settings, and the functions that create data
 * sources read them from there later, so `initiate` must come first. `ProdProfile` and
 * `MSProdProfile` start with a user of the social network, whose data come from the settings.
 * `MobProdProfile` starts with a user of the phone's store, and the mobile profiles put local
 * sources in front of the servers.
 */
#include "mob/build_profiles.h"

#include "domain/context/context.h"
#include "domain/player/player_annex.h"
#include "domain/player/player_info.h"
#include "engine/analytics/analytics.h"
#include "engine/net/web_data_source.h"
#include "mob/context.h"
#include "mob/device/push_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/fb/absent_engine.h"
#include "mob/local_data_sources.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

namespace {

constexpr const char* INVITE_LINK = "https://invite.example.com/varlo?pid=User_invite";

/// Creates a user without a name. He stands for the player until the server has sent the player's real data.
UserInfo& newUser(const Platform& platform, const std::string& socialId = "") {
  auto user = make<UserInfo>();
  user->setAnnex(make<VipPlatformFBUserAnnex>(socialId, &platform));
  // `uinfo` keeps the user alive, so the returned reference is good until another user is put
  // there.
  PlayerInfo::ME->uinfo = user;
  return *user;
}

}  // namespace

// `content` is a bare host name, unlike the other addresses, because it is also used as
// `staticDomain`. `MobProdProfile::initiate` adds the scheme where a full address is needed.
Hosts Hosts::PRODUCTION{
    .login = "https://login.varlo.example.com",
    .engine = "https://engine.varlo.example.com",
    .chat = "https://chat.varlo.example.com",
    .mailer = "https://mail.varlo.example.com",
    .canvas = "https://canvas.varlo.example.com",
    .content = "files.varlo.example.com",
    .homologation = "https://homolog-login.varlo.example.com",
    .logins = {"https://canvas.varlo.example.com", "https://login2.varlo.example.com",
               "https://login1.varlo.example.com", "https://engine.varlo.example.com",
               "https://chat.varlo.example.com", "https://homolog-login.varlo.example.com",
               "https://homolog-engine.varlo.example.com", "https://homolog-chat.varlo.example.com"},
};

// `setting` is the name of a setting, not an address. It is looked up at the time of the call, so
// a source that exists already does not follow a later change of the setting.
Ref<WebDataSource> CommonProfile::open(const char* setting) {
  return make<WebDataSource>(InetAddress(Utils::props().asString(setting)));
}

CommonProfile& CommonProfile::withComposer() {
  composer_ = true;
  return *this;
}

CommonProfile& CommonProfile::withRemoteLog() {
  Utils::activateRemoteLog();
  return *this;
}

CommonProfile& CommonProfile::withGuest() {
  guest_ = true;
  // `ProdProfile::initiate` copies `uid` into the new user, so a guest who shall have no social id
  // needs this call before that one.
  Utils::props().put("uid", Value());
  PlayerAnnex::ME = make<GuestPlayerAnnex>();
  return *this;
}
// The `uid` setting and the annex that `withGuest` replaced are not put back here.
void CommonProfile::disableGuest() {
  guest_ = false;
  PlayerInfo::ME->disableGuest();
}

// Reads `endpoint`, so that setting must exist before the call. The id and the names are optional:
// without an id the user gets "", and without a name that field is left alone.
void ProdProfile::initiate() {
  auto& props = Utils::props();
  auto& user = newUser(Platform::Facebook, props.asStringOrNull("uid").value_or(""));
  if (auto name = props.asStringOrNull("first_name")) user.firstName(*name);
  if (auto name = props.asStringOrNull("last_name")) user.lastName(*name);
  putSettings({{"fbEndpoint", props.asString("endpoint")},
               {"onelink", INVITE_LINK},
               {"homologendpoint", Hosts::PRODUCTION.homologation}});
}

Ref<RemoteDataSource> ProdProfile::createMasterLoginDataSource() {
  // Copied again, although `initiate` has done so, because `endpoint` may have changed since. Both
  // settings then name the same server when the source is created.
  putSettings({{"fbEndpoint", Utils::props().asString("endpoint")}});
  return CommonProfile::createMasterLoginDataSource();
}

void MSProdProfile::initiate() {
  const auto& hosts = Hosts::PRODUCTION;
  // These must be put before `ProdProfile::initiate` runs, because it copies `endpoint` into
  // `fbEndpoint`.
  putSettings({{"staticUrl", "../.."},
               {"endpoint", hosts.canvas},
               {"engineUrl", hosts.engine},
               {"chatUrl", hosts.chat},
               {"version", "0.0"},
               {"secure", "true"}},
              false);
  ProdProfile::initiate();
  Analytics::ME->activate(false);
}

// Uses the production address even for a `MobProdProfile` whose own `hosts_` lead elsewhere.
void MobDomainProfile::initiate() { putSettings({{"homologendpoint", Hosts::PRODUCTION.homologation}}); }

// Like the two functions below, wraps the connection to the server in a local source, which thus
// receives each request first and holds the way to the server.
Ref<RemoteDataSource> MobDomainProfile::createLoginDataSource() {
  return make<LoginLocalDataSource>(open("endpoint"));
}
Ref<RemoteDataSource> MobDomainProfile::createEngineDataSource() {
  return make<EngineLocalDataSource>(open("engineUrl"));
}
Ref<RemoteDataSource> MobDomainProfile::createChatDataSource() {
  return make<ChatLocalDataSource>(open("chatUrl"));
}

std::vector<std::string> MobDomainProfile::getLoginEndpoints() const {
  return {"http://localhost:8080", "http://localhost:8081", "http://localhost:8082"};
}
bool MobDomainProfile::homolog() const {
  auto endpoint = Utils::props().asStringOrNull("endpoint").value_or("");
  // Both conditions are needed. A production profile whose endpoint contains `homolog-login` gives
  // true, one with plain `login` gives false, and so does a missing endpoint, which counts as "".
  return production() && endpoint.find("homolog") != std::string::npos;
}

Ref<FBEngine> MobDomainProfile::createFBEngine() { return make<AbsentFBEngine>(); }
Ref<PushEngine> MobDomainProfile::createPushEngine() { return make<NativePushEngine>(); }
Ref<RateEngine> MobDomainProfile::createRateEngine() { return make<NativeRateEngine>(); }

std::string MobDomainProfile::appId() const {
  // The order of the names matters: Android, iOS, Amazon. `ofStore` picks the name of the setting,
  // and the id is the value stored under it, which `MobProdProfile::initiate` puts there.
  return Utils::props().asString(ofStore(MobContext::ME->store, "AndroidAppId", "IosAppId", "AmazonAppId"));
}
std::string MobDomainProfile::appLink() const {
  const auto* store = MobContext::ME->store;
  // Without a known store the link has the Android form.
  return MobProfile::appLink(store ? *store : Platform::Android, appId());
}

void MobProdProfile::initiate() {
  const auto* store = MobContext::ME->store;
  // Checked before anything is changed, so a failed start leaves the user and the settings as they
  // were.
  if (!store) throw MorveskError("no store platform");
  newUser(*store);
  // The servers come from this profile's own `hosts_`. Here `endpoint` and `fbEndpoint` are set
  // apart, to the login and the canvas server, whereas `ProdProfile` makes them equal.
  const auto& hosts = hosts_;
  bool hasScheme = hosts.content.find("://") != std::string::npos;
  putSettings({{"fbInviteUrl", "https://invite.example.com/friends"},
               {"onelink", INVITE_LINK},
               {"secure", "false"},
               {"staticDomain", hosts.content},
               {"staticUrl", (hasScheme ? "" : "https://") + hosts.content},
               {"endpoint", hosts.login},
               {"engineUrl", hosts.engine},
               {"chatUrl", hosts.chat},
               {"mailerUrl", hosts.mailer},
               {"fbEndpoint", hosts.canvas},
               {"AndroidBaseLink", "market://details?id="},
               {"AmazonBaseLink", "amzn://apps/android?p="},
               {"IosBaseLink", "https://apps.example.com/app/id"},
               {"appId", "100000000000001"},
               {"IosAppId", "1000000001"},
               {"AndroidAppId", "com.example.varlo"},
               {"AmazonAppId", "com.example.varlo"},
               {"AmazonAsin", ""},
               {"GoogleAPIProjectNumber", "100000000001"}});
  MorveskContext::ME->licenseKey(LICENSE_KEY);
  // Adds `homologendpoint`, which the list above does not contain.
  MobDomainProfile::initiate();
  Analytics::ME->activate(false);
}

}  // namespace mob
