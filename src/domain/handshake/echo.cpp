/*
 * Asks the login server for the player's country and languages, and separately whether the log
 * should be sent. `EchoCommand::retrieve` sends the request, `execute` turns the answer into
 * `Echo::ME` and passes its locales and country on, and `SEMAPHORE` then lets the waiting code
 * continue. An invalid answer starts a timer that asks again. `RemoteDumpCommand` uses the same
 * pattern without a timer of its own.
 */
#include "domain/handshake/echo.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/games/gamee.h"
#include "domain/player/player_info.h"
#include "domain/texts/locale_manager.h"
#include "platform/data/form.h"
#include "platform/data/json.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/utimer.h"

namespace domain {

namespace {

std::string query(const std::string& service, const platform::Form& form) {
  return Utils::props().asString("endpoint") + "/" + service + "?" + form.write();
}

// between an invalid answer and the next request; after a failed request, `HttpRetriever` chooses the pause
constexpr double PAUSE = 15 * Statics::SECOND;

// A missing setting is sent as the word "null", so the parameter is still there in the request.
std::string setting(const char* key) { return Utils::props().asStringOrNull(key).value_or("null"); }

}  // namespace

// --- the answer

Ref<Echo> Echo::read(std::string_view json) {
  auto answer = platform::readJson(json);
  if (!answer || !answer->record()) return nullptr;
  auto text = [&](const char* name) {
    const auto& member = (*answer)[name];
    return member.isNull() ? "" : member.toText();
  };
  auto echo = make<Echo>();
  echo->ip = text("ip");
  echo->translationCode = text("translationCode");
  echo->groupCode = text("groupCode");
  echo->phoneCountryCode = text("phoneCountryCode");
  echo->country = text("country");
  echo->pidMode = (*answer)["pidMode"].toBoolean() || (ME && ME->pidMode);  // once true it stays true
  for (const auto& id : StringUtils::split(text("startupGameIds"))) {
    auto game = GameCatalog::ME->map(id);
    // `normalize` gives the catalogue's own object, which can be compared by address.
    if (game && game->supported()) echo->startupGames.push_back(game->normalize());
  }
  return echo;
}

const Locale* Echo::translation() const { return LocaleManager::ME->resolve(translationCode); }
const Locale* Echo::group() const { return LocaleManager::ME->resolve(groupCode); }
unsigned Echo::countryCode() const {
  return static_cast<unsigned>(Value(platform::textToNumber(phoneCountryCode)).toInt());
}

std::string Echo::toString() const {
  return "Echo[" + ip + "," + translationCode + "," + groupCode + ",StartupGameSet[" +
         qorbin::logText(startupGames) + "]," + phoneCountryCode + "," + country + "]";
}

// --- the questions

void EchoCommand::retrieve(const std::string& country) {
  if (retriever_.waiting() || answered_) return Utils::log("EchoCommand BUSY or DISPOSED");
  // A call from outside may come before the timer has run. Without this, the timer would later ask
  // a second time.
  if (auto timer = std::exchange(again_, nullptr)) timer->dispose();
  auto* services = MorveskContext::ME->platformServices();
  auto locales = services->getCachedLocales();
  // The cache may hold fewer than two locales. The resize fills up with empty ones, so that both
  // can be read below.
  locales.resize(2);
  Utils::print(locales);
  platform::Form form;
  form.set("country", country);
  form.set("platform", std::string(services->platform().id()));
  form.set("locale", locales[0].empty() ? "null" : locales[0]);
  form.set("language", locales[1]);
  retriever_.retrieve(*this, query("hello.echo", form));
}

void EchoCommand::execute(const std::string& text) {
  auto echo = Echo::read(text);
  if (!echo) {
    Utils::log("no answer to hello: " + text);
    // The country is read when the timer runs, not now, so a change during the 15 seconds is
    // included in the next request.
    again_ =
        UTimer::timeout("EchoCommand", {this, [this] { retrieve(LocaleManager::ME->country()); }}, PAUSE);
    return notifyProblem();
  }
  Echo::ME = echo;
  answered_ = true;
  Utils::log("pidMode:" + logText(echo->pidMode), echo->toString());
  auto& player = *PlayerInfo::ME;
  // A code that resolves to no locale leaves the player's present one unchanged.
  if (const auto* translation = echo->translation()) player.translationLocale = translation;
  if (const auto* group = echo->group()) player.groupLocale = group;
  // The translation is dereferenced below, so nothing is cached without one. The group is passed
  // as a pointer.
  if (player.translationLocale) {
    MorveskContext::ME->platformServices()->setCachedLocales(*player.translationLocale, player.groupLocale);
  }
  LocaleManager::ME->country(echo->country);
  // The gate opens last, so that whoever waits for it finds `Echo::ME`, the player's locales and
  // the country already set.
  SEMAPHORE.tryRelease(true);
}

void EchoCommand::notifyProblem() {
  Utils::log("problem@EchoCommand");
  PROBLEM.dispatch();
}

void RemoteDumpCommand::retrieve() {
  // Only a request under way blocks this one. Unlike `EchoCommand`, the question can be asked
  // again after an answer.
  if (retriever_.waiting()) return Utils::log("RemoteDumpCommand BUSY or DISPOSED");
  platform::Form form;
  form.set("atk", setting("uid"));
  form.set("hid", setting("hardwareId"));
  retriever_.retrieve(*this, query("dump.echo", form));
}

void RemoteDumpCommand::execute(const std::string& text) {
  auto answer = platform::readJson(text);
  // An unreadable answer counts as a no. An answer can switch the remote log on here, but not off.
  if (!answer || !(*answer)["dump"].toBoolean()) return;
  Utils::log("REMOTEDUMP ACTIVATED");
  Utils::activateRemoteLog();
}

void RemoteDumpCommand::notifyProblem() { Utils::log("problem@RemoteDumpCommand"); }

}  // namespace domain
