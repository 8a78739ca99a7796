/*
 * Supplies the program's settings, server connections, store links and version numbers. The
 * constructor just keeps its arguments; initiate then writes the server addresses into the shared
 * settings, and the functions that create data sources read them from there by name. For that
 * reason initiate has to run before a login, engine or chat source is created. The app's id and
 * link depend on the server's list of games, so they can change while the program runs.
 */
#include "varlo/singles/profile.h"

#include "domain/player/player_info.h"
#include "domain/player/user_info.h"
#include "engine/net/web_data_source.h"
#include "mob/device/push_controller.h"
#include "mob/device/rate_controller.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "qorbin/properties.h"
#include "varlo/games/inventories.h"
#include "varlo/singles/context.h"
#include "varlo/singles/controller.h"
#include "varlo/singles/cross.h"
#include "varlo/singles/provider.h"

namespace varlo {

namespace {

// Placeholders. Whoever publishes the game must set their own project number and link for invitations.
constexpr const char* GOOGLE_API_PROJECT_NUMBER = "000000000000";
constexpr const char* ONELINK = "https://install.example.com/varlo?c=User_invite";

// Takes the name of a setting, not an address, and looks it up at the time of the call.
Ref<RemoteDataSource> source(const char* setting, const Ref<SinglesRemoteInterceptor>& interceptor) {
  return make<WebDataSource>(InetAddress(Utils::props().asString(setting)), interceptor);
}

}  // namespace

SinglesProfile::SinglesProfile(Ref<SinglesProvider> provider, SinglesHosts hosts, bool production)
    : provider_(std::move(provider)), hosts_(std::move(hosts)), production_(production) {}

void SinglesProfile::initiate() {
  // Later calls return here, so they neither write the settings again nor replace the player's
  // UserInfo with a new one.
  if (std::exchange(initiated_, true)) return;
  const auto* platform = SinglesContext::ME->platform;
  if (!platform) throw MorveskError("null platform");
  putSettings({{"endpoint", hosts_.login},
               {"engineUrl", hosts_.engine},
               {"chatUrl", hosts_.chat},
               {"fbEndpoint", hosts_.masterLogin},
               {"staticUrl", hosts_.statics},
               {"AndroidBaseLink", "market://details?id="},
               {"AmazonBaseLink", "amzn://apps/android?p="},
               {"GoogleAPIProjectNumber", GOOGLE_API_PROJECT_NUMBER},
               {"onelink", ONELINK}});

  auto user = make<UserInfo>();
  user->setAnnex(make<VipPlatformFBUserAnnex>("", platform));
  PlayerInfo::ME->uinfo = user;
}

Ref<RemoteDataSource> SinglesProfile::createLoginDataSource() {
  return source("endpoint", SinglesContext::ME->loginInterceptor);
}
Ref<RemoteDataSource> SinglesProfile::createEngineDataSource() {
  return source("engineUrl", SinglesContext::ME->engineInterceptor);
}
Ref<RemoteDataSource> SinglesProfile::createChatDataSource() {
  return source("chatUrl", SinglesContext::ME->chatInterceptor);
}
// The setting "fbEndpoint" holds the masterLogin address. This source shares its interceptor with
// the normal login.
Ref<RemoteDataSource> SinglesProfile::createMasterLoginDataSource() {
  return source("fbEndpoint", SinglesContext::ME->loginInterceptor);
}
Ref<RemoteDataSource> SinglesProfile::createMailerDataSource() {
  return source("mailerUrl", SinglesContext::ME->loginInterceptor);
}

/// The app's id, from the server's list of games. Before that has arrived, from the settings.
std::string SinglesProfile::appId() const {
  // gameScreen() can be used without a check for null, because a list without this game is not
  // kept as ME.
  if (SinglesScreenSessions::ME) return SinglesScreenSessions::ME->gameScreen()->appId();
  return Utils::props().asStringOrNull("AndroidAppId").value_or("");
}

// Callers must expect "" while the id is unknown; that case is logged. Otherwise the overload with
// two arguments, inherited from MobProfile, makes the link for the current platform.
std::string SinglesProfile::appLink() const {
  std::string id = appId();
  if (id.empty()) Utils::log("NO APP ID YET");
  return id.empty() ? "" : appLink(*SinglesContext::ME->platform, id);
}

std::string SinglesProfile::androidVersion() const { return provider_->getVersion(Platform::Android); }
std::string SinglesProfile::iosVersion() const { return provider_->getVersion(Platform::IOS); }
std::string SinglesProfile::amazonVersion() const { return provider_->getVersion(Platform::Amazon); }
Ref<PushEngine> SinglesProfile::createPushEngine() { return make<NativePushEngine>(); }
Ref<RateEngine> SinglesProfile::createRateEngine() { return make<NativeRateEngine>(); }

}  // namespace varlo
