/*
 * Picks a seasonal theme for the player's language, the date and the screen out of a downloaded
 * XML list, and loads its pictures and particle effect. `initiate` downloads the list and
 * `configure` parses it. `enabled` then leaves its choice in `theme_` and `game_`, which the
 * loading methods read, so it must run before them. The list and the particle files share one
 * download slot, while pictures go through the image manager.
 */
#include "varlo/features/themes/tematic_controller.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "engine/data/remote_props.h"
#include "mob/context.h"
#include "platform/core/random.h"
#include "platform/data/unicode.h"
#include "platform/net/http.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"

namespace varlo {

namespace {

constexpr const char* THEME_ERROR = "theme xml load error ";

template <class Test>
const Xml* firstElement(const Xml* parent, std::string_view name, Test test) {
  if (!parent) return nullptr;
  auto found = std::ranges::find_if(parent->children,
                                    [&](const Xml& child) { return child.name == name && test(child); });
  return found == parent->children.end() ? nullptr : &*found;
}

}  // namespace

TematicController::TematicController() : version_(std::to_string(std::lround(Random::ME->next() * 1e6))) {}

void TematicController::initiate() {
  if (!RemoteProps::ME || RemoteProps::ME->props.asStringOrNull("TematicName") != "true") return;
  // The day is read once here, and `inSeason` keeps comparing with it.
  today_ = localCalendar(DeviceClock::ME->now());
  fetch("config.xml", {this, [this](const HttpAnswer& answer) { configure(answer.text()); }});
}

void TematicController::configure(std::string_view text) {
  auto read = readXml(text);
  if (!read) return Utils::log(std::string(THEME_ERROR) + "it is damaged");
  // Both point into the list that the next line replaces, so they stay null until `enabled`
  // chooses again.
  theme_ = game_ = nullptr;
  xml_ = std::move(read);
  CONFIGURED.dispatch();
}

void TematicController::dispose() {
  if (auto loader = std::exchange(loader_, nullptr)) loader->drop();
}

std::string TematicController::urlOf(const std::string& path) const {
  return Utils::props().asString("staticUrl") + "/commons/tematic/" + path + "?v=" + version_;
}

void TematicController::fetch(const std::string& path, Callback<const HttpAnswer&> arrived) {
  // A new download drops the one that still runs, so files that belong together must be fetched
  // one after the other.
  dispose();
  loader_ = Http::ME->get(urlOf(path), {this, [arrived](const HttpAnswer& answer) {
                                          if (answer.ok()) {
                                            arrived(answer);
                                          } else {
                                            Utils::log(THEME_ERROR + answer.errorText);
                                          }
                                        }});
}

// --- which theme

bool TematicController::enabled() {
  const auto* locale = PlayerInfo::ME->translationLocale;
  // Cleared first, so that after an early return `loadPicture` finds no game and loads nothing.
  game_ = nullptr;
  if (!xml_ || !locale || !navigator()->primary()) return false;
  theme_ = firstElement(xml_->child("tematic"), "theme", [&](const Xml& theme) {
    auto languages = StringUtils::split(theme.get("workingLanguages"));
    return std::ranges::find(languages, locale->code) != languages.end();
  });
  // `theme_` is set even when its season is over, so `tematicName` and `particleName` count only
  // after a result of true.
  if (!theme_ || !inSeason(*theme_)) return false;
  // The screen's id is put into lower case but the list's names are not, so the list must write
  // them in lower case.
  auto screen = lowerCase(navigator()->primary()->id);
  game_ = firstElement(theme_, "game", [&](const Xml& game) { return game.get("name") == screen; });
  return game_ != nullptr;
}

/// Whether today is after the theme's start day and before its end day. The themes count months from 0.
bool TematicController::inSeason(const Xml& theme) const {
  using Day = std::pair<double, double>;
  Day start{theme.number("startMonth"), theme.number("startDay")};
  Day end{theme.number("endMonth"), theme.number("endDay")};
  Day today{today_.month - 1, today_.day};
  // With "persistYear", a season from (11, 20) to (0, 6) includes December 25, (11, 25), by the
  // first comparison and January 3, (0, 3), by the second.
  bool overNewYear = theme.get("persistYear") == "true" && start.first > end.first;
  return overNewYear ? today > start || today < end : today > start && today < end;
}

// --- its pieces

const Xml* TematicController::loadPicture(const char* edge, const Receiver& container) {
  const auto* place = game_ ? game_->child(edge) : nullptr;
  const auto* picture = place ? place->child("img") : nullptr;
  if (!picture) return nullptr;
  auto set = VarloContext::ME->mobile() ? MobContext::ME->screenId : "canvas";
  auto path = tematicName() + "/" + game_->get("name") + "/" + set + "/" + picture->get("name");
  ExternalImageManager::ME->retrieveUrl(urlOf(path), container);
  return picture;
}

void TematicController::loadTopTematic(const Receiver& container, Callback<Point> callBack) {
  const auto* picture = loadPicture("top", container);
  callBack(picture ? Point{picture->number("x"), picture->number("y")} : Point{});
}

// `callBack` does not run here: it waits until `bgLoadCallback` takes it out and runs it. A second
// call replaces one that still waits.
void TematicController::loadBottomTematic(const Receiver& container, Callback<> callBack) {
  // Set the callback before loading, because a picture that is loaded already arrives at once.
  backgroundCallback_ = std::move(callBack);
  loadPicture("bottom", container);
}

void TematicController::checkParticles(ParticlesCallback callback) {
  auto name = particleName();
  if (name.empty()) return;
  auto path = tematicName() + "/particles/" + name;
  fetch(path + ".pex",
        {this, [=, this](const HttpAnswer& description) {
           // The text is copied because the picture arrives in a later answer.
           fetch(path + ".png",
                 {this, [name, callback, text = std::string(description.text())](const HttpAnswer& picture) {
                    callback(name, text, Texture::fromBitmap(name, Bitmap::decode(picture.body)));
                  }});
         }});
}

}  // namespace varlo
