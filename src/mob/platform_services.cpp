/*
 * Connects the game's general platform interface with the services of the device and the social
 * network. The base class builds photo addresses, stores web links and keeps the login
 * connections. The phone class adds almost no logic: it forwards most calls to singletons, which
 * must be set up before the first call. Only the cached locales and the restart involve decisions
 * of their own.
 */
#include "mob/platform_services.h"

#include "domain/context/context.h"
#include "domain/context/profile.h"
#include "domain/navigation/navigation_services.h"
#include "engine/net/web_data_source.h"
#include "mob/cache/cache.h"
#include "mob/classes.h"
#include "mob/context.h"
#include "mob/device/core_mobile_services.h"
#include "mob/device/network_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/loaders/loader_splash.h"
#include "mob/profile.h"
#include "mob/services.h"
#include "platform/device/device_info.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

FBServices::FBServices(const Platform& platform) : platform_(platform) {
  // `Utils` receives a pointer to a member, so this object must live for as long as `Utils` uses
  // that controller.
  Utils::setPropsController(&propsController_);
  FBRemoteClassRegistry::registerAllClasses();
}

std::string FBServices::retrieveUserPictureURL(const std::string& uid, const std::string& type,
                                               int size) const {
  // `GRAPH_VERSION` brings its own slash at the end. An empty uid becomes the path segment "null".
  // For uid "42" and size 100 the address ends in "v2.6/42/picture?height=100&width=100".
  std::string picture = GRAPH_ADDRESS + GRAPH_VERSION + (uid.empty() ? "null" : uid) + "/picture?";
  // Without a positive size, the type chooses the picture, and an empty type means "large". With a
  // positive size, the type is ignored.
  if (size <= 0) return picture + "type=" + (type.empty() ? "large" : type);
  std::string pixels = std::to_string(size);
  return picture + "height=" + pixels + "&width=" + pixels;
}

void FBServices::killApp(bool) {
  // The flag makes no difference here, and without a navigator nothing happens.
  if (auto* navigator = MorveskContext::ME->navigator()) navigator->reload();
}

const std::vector<Ref<WebDataSource>>& FBServices::getDataSources() {
  // The connections are made on the first call and then reused. If the profile lists no endpoints,
  // the list stays empty and the next call asks the profile again. The result refers to a member,
  // so it is valid only while this object lives.
  if (!dataSources_.empty()) return dataSources_;
  for (const auto& address : profile().getLoginEndpoints()) {
    dataSources_.push_back(make<WebDataSource>(InetAddress(address)));
    dataSources_.back()->connect();
  }
  return dataSources_;
}

void FBServices::putAllLinks(bool force) {
  putLinks(force);
  SettingList links{{"appUrl", Utils::propsController().resolveUrl("social.example.com/apps/varlo")}};
  for (const auto* locale : {&Locale::pt_BR, &Locale::es_LA, &Locale::en_US}) {
    // Each locale gets its own key, made from `toString()`, while the address ends in the locale's
    // `code`. Code that reads the link must build the key in the same way.
    links.emplace_back("termsOfServiceURL" + locale->toString(),
                       "https://www.example.com/terms/" + std::string(locale->code));
  }
  putSettings(links, force);
}

void FBServices::putLinks(bool force) {
  // The property is read on each call, so it must be loaded before. The paths below begin with a
  // slash, so the value should not end in one.
  std::string content = Utils::props().asString("staticUrl");
  putSettings({{"supportURL", "https://www.example.com/support"},
               {"firefoxDownload", "https://browser.example.com/"},
               {"gameRoomDownload", "https://gameroom.example.com/"},
               {"homePageURL", "https://www.example.com/"},
               {"chatRulesURL", "https://social.example.com/notes/chat-rules"},
               {"fanPageURL", "https://social.example.com/varlo"},
               {"commonsImageDirectory", content + "/commons/img/"},
               {"promoImageDirectory", content + "/commons/promo/"},
               {"pageID", "100000000000000"}},
              force);
}

std::string PhonePlatformServices::mid() const { return MobServices::ME->mid(); }
bool PhonePlatformServices::network() const { return NetworkController::ME->network(); }
std::string PhonePlatformServices::networkType() const { return CoreMobileServices::ME->getNetworkType(); }
void PhonePlatformServices::checkNetwork() { NetworkController::ME->check(); }

// The result has two entries in a fixed order: the saved translation locale, then the device's
// first language. An unknown one is "" rather than left out, so the positions stay the same. Only
// two letters of the language are kept, so "pt-BR" gives "pt".
std::vector<std::string> PhonePlatformServices::getCachedLocales() const {
  auto languages = DeviceInfo::ME->languages();
  const auto& props = Cache::ME->cachedProps();
  return {props ? props->translationLocale().value_or("") : "",
          languages.empty() ? "" : languages.front().substr(0, 2)};
}
void PhonePlatformServices::setCachedLocales(const Locale& translation, const Locale* group) {
  const auto& props = Cache::ME->cachedProps();
  // Without cached properties there is nothing to write to, so the choice is not saved.
  if (!props) return;
  props->translationLocale(std::string(translation.code));
  // A null group leaves the group locale that was stored before. The flush comes last, so that it
  // covers both values.
  if (group) props->groupLocale(std::string(group->code));
  Cache::ME->flush(*props);
}

void PhonePlatformServices::initiatePayment(const Ref<Product>& product, const std::string& friendId) {
  MobServices::ME->initiatePayment(product, friendId);
}
void PhonePlatformServices::gotoStore() { MobServices::ME->gotoStore(); }

void PhonePlatformServices::killApp(bool reload) {
  auto* shell = MobContext::ME->mainShell;
  // Both the shell and its loader can be null. In either case the base class reloads through the
  // navigator instead.
  auto* loader = shell ? shell->loader() : nullptr;
  if (loader) {
    loader->retry();
  } else {
    FBServices::killApp(reload);
  }
}

bool PhonePlatformServices::nativeOKPopup(const std::string& title, const std::string& body,
                                          const std::string& button, Callback<> listener) {
  return CoreMobileServices::ME->nativeOKPopup(title, body, button, std::move(listener));
}
bool PhonePlatformServices::nativeYesNoPopup(const std::string& title, const std::string& body,
                                             const std::string& yes, const std::string& no,
                                             Callback<bool> listener) {
  // The listener is moved into the call, so it must not be used here afterwards.
  return CoreMobileServices::ME->nativeYesNoPopup(title, body, yes, no, std::move(listener));
}
bool PhonePlatformServices::dispatchLocalNotification(int id, int seconds, const std::string& title,
                                                      const std::string& body,
                                                      const std::string& actionButton,
                                                      const std::string& soundName,
                                                      const std::string& bigPicture) {
  // Several neighbouring arguments are strings, so the compiler would not notice if two of them
  // were swapped. Keep the order the same as in the signature.
  return CoreMobileServices::ME->dispatchLocalNotification(id, seconds, title, body, actionButton, soundName,
                                                           bigPicture);
}

void PhonePlatformServices::showRatingPrompt(const std::string& title, const std::string& description,
                                             const std::string& now, const std::string& later,
                                             const std::string& never) {
  RateController::ME->showRatingPrompt(title, description, now, later, never);
}
bool PhonePlatformServices::waitingForRate() const { return RateController::ME->waitingForRate(); }
void PhonePlatformServices::notifyReinstallNotSupported() { MobServices::ME->notifyReinstallNotSupported(); }
Value PhonePlatformServices::getDeviceDetails() const { return CoreMobileServices::ME->getDeviceDetails(); }

}  // namespace mob
