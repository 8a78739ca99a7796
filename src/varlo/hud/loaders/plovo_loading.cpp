/*
 * Builds the page shown while a room or the lobby is loading, and passes the progress on to it.
 * linkAll connects one controller with all loaders; its createComp looks up the appearance for the
 * place, loads the pictures if needed, and then draws and starts the page. Later, onProgress hands
 * each percentage to the present page. A page consists of a base that is there at once and of art
 * and seals that need the HUD's pictures.
 */
#include "varlo/hud/loaders/plovo_loading.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/games/room_feed.h"
#include "varlo/hud/loaders/loading_pieces.h"
#include "varlo/navigation/room_content.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

// One row for each place, found by its id, with upper and lower case as written. The second field
// names a member of HudAssets and not an object, so the table does not need HudAssets::ME to
// exist. An empty kind of game, as for the lobby, leaves out the title.
constexpr LoaderLook LOADER_LOOKS[] = {
    {"Lobby", &HudAssets::loaderLobby, "loadergenerico", "", "bg_geral", 0x3D0018},
    {"Amblo", &HudAssets::loaderAmblo, "loadingsalaamblo", "bingoCategory90BallAuto", "bg_amblo", 0x26C592},
    {"Cortuna", &HudAssets::loaderCortuna, "loadingVB", "vb90ballsAuto", "bg_cortuna", 0x4AE2D8},
    {"Dessik", &HudAssets::loaderDessik, "loaderdessik", "Slot", "bg_dessik", 0x4F032B},
    {"Quenzo", &HudAssets::loaderQuenzo, "loaderquenzo", "vb90ballsAuto", "bg_quenzo", 0x26C592},
    {"Velto", &HudAssets::loaderVelto, "loadervelto", "bingoCategory90BallAuto", "bg_velto", 0x025E06},
    {"Halvuk", &HudAssets::loaderHalvuk, "LoaderHalvuk", "vb90ballsAuto", "bg_halvuk", 0x4F032B},
    {"Tolvani", &HudAssets::loaderTolvani, "loadertolvani", "bingoCategory75BallManual", "bg_tolvani",
     0x4AE2D8},
    {"Bresmo", &HudAssets::loaderBresmo, "LoaderBresmo", "vb75ballsAuto", "bg_bresmo", 0x861BFE},
    {"Zavi", &HudAssets::loaderZavi, "loaderzavi", "vb90ballsAuto", "bg_zavi", 0x2099F7},
    {"Grellan", &HudAssets::loaderGrellan, "loadergrellan", "bingoCategory90BallAuto", "bg_grellan",
     0x2099F7},
    {"Wemdo", &HudAssets::loaderWemdo, "loaderwemdo", "vb90ballsAuto", "bg_wemdo", 0x2470E0},
    {"Frulo", &HudAssets::loaderFrulo, "loaderfrulo", "vb75ballsAuto", "bg_frulo", 0x6FADE2},
    {"Yulbo", &HudAssets::loaderYulbo, "loaderyulbo", "bingoCategory75BallManual", "bg_yulbo", 0xBB6A1A},
    {"Trunda", &HudAssets::loaderTrunda, "loadertrunda", "bingoCategory75BallManual", "bg_plemora", 0x4AE2D8},
    {"Lostrel", &HudAssets::loaderLostrel, "loaderlostrel", "vb90ballsAuto", "bg_lostrel", 0x495201},
    {"Cazrin", &HudAssets::loaderCazrin, "loadercazrin", "vb90ballsAuto", "bg_cazrin", 0x310605},
    {"Derravin", &HudAssets::loaderDerravin, "LoaderDerravin", "vb75ballsManual", "bg_derravin", 0x4AE2D8},
    {"Hulmo", &HudAssets::loaderHulmo, "loaderhulmo", "vb90ballsAuto", "", 0x176378},
    {"Omatra", &HudAssets::loaderOmatra, "loaderomatra", "vb75ballsAuto", "bg_omatra", 0x342268},
    {"Vorlip", &HudAssets::loaderVorlip, "loadervorlip", "vb90ballsAuto", "bg_vorlip", 0x5DA9D2},
    {"Ruvalt", &HudAssets::loaderRuvalt, "loaderruvalt", "vb75ballsAuto", "bg_ruvalt", 0x314ECB},
    {"Estova", &HudAssets::loaderEstova, "loaderestova", "vb90ballsAuto", "bg_estova", 0x2470E0},
    {"Glimra", &HudAssets::loaderGlimra, "loaderyulbo", "bingoCategory90BallManual", "bg_yulbo", 0x3D0018},
};

// Uses the total height as long as no stage height is set, which is when it is 0.
int stageHeight() { return Statics::STAGE_HEIGHT ? Statics::STAGE_HEIGHT : Statics::TOTAL_H; }

/// Returns the key of the room's title picture. The games "tolvani" and "velto" have several rooms, each with
/// its own title.
std::string variantOf(const std::string& category) {
  // The category arrives in lower case, so the comparisons use lower case too. Without a room
  // feed, these two games also fall back to their category.
  const auto& feed = VarloContext::ME->roomFeed();
  return feed && (category == "tolvani" || category == "velto") ? feed->kioskNameKey : category;
}

struct Seal {
  const char* picture;
  const char* key;
};

/// The seals on a room's loading screen: one for each kind of mission that can be played in that room.
std::vector<Seal> sealsOf(const std::string& category) {
  // A scheduled mission counts while it runs and also shortly before, but only if it includes this
  // category. The daily mission is asked for the category alone.
  auto counts = [&](const ScheduledMissionKeeper& mission) {
    return (mission.imminent() || mission.running()) && mission.hasCategory(category);
  };
  // The order of these tests is the order of the seals and of their names on the page.
  std::vector<Seal> seals;
  if (DailyMissionController::ME->hasCategory(category)) seals.push_back({"selo_daily", "dailymission"});
  if (counts(*MarathonController::ME)) seals.push_back({"selo_maratona", "marathon"});
  if (counts(*PromoController::ME)) seals.push_back({"selo_promo", "promo"});
  if (counts(*JamboreeController::ME)) seals.push_back({"selo_gincana", "jamboree"});
  return seals;
}

}  // namespace

const LoaderLook& LoaderLook::of(const PrimaryScreen& place) {
  for (const auto& look : LOADER_LOOKS) {
    if (place.id == look.place) return look;
  }
  // There is no default appearance, so a new screen with a loader needs its own row in the table.
  throw MorveskError("no loading screen for " + place.id);
}

// --- the page

std::string PlovoLoading::category() const { return lowerCase(look_.place); }

void PlovoLoading::draww() {
  enable();  // blocks touches
  // Without these pictures the page shows a generic logo in place of the art, and no seals.
  bool painted = Screens::ME->HUD.isAsyncAssetComplete;
  addQuad(Statics::TOTAL_W, stageHeight(), 0x142250, {{BLEND_MODE, "none"}});
  // Created before the art, because addArt moves it to the foot of the picture. The art then lies
  // above it, which is why topChild brings it to the front again further down.
  message_ = addComp(make<LoadingMessage>(look_.bgColor, 0xFFFFFF),
                     {{Y, stageHeight() - LoadingMessage::hintHeight()}});
  if (painted) {
    addArt();
  } else {
    addImage("logoloadergenerico", Lettering::around(Statics::TOTAL_W / 2.0, stageHeight() / 2.0));
  }
  // Tests the first character of the text, so an empty string means that there is no kind to show.
  if (*look_.gameInfo) addInfo();
  if (!VarloContext::ME->mobile()) addSun();
  topChild(message_);
  if (painted) addSeals();
}

/// Adds the background picture. On mobile devices, also adds a loading bar below the picture, and on tall
/// screens a second loading bar above it.
void PlovoLoading::addArt() {
  const Props opaque{{BLEND_MODE, "none"}};
  auto art = addImage(look_.bgTex, opaque);
  if (!VarloContext::ME->mobile()) return;
  // Example for a stage of 1400 and a picture of 1000: spare is 400. With oneHandExtended the
  // picture starts at 200 and ends at 1200, otherwise it starts at 0 and ends at 1000. A picture
  // higher than the stage gives 0, not a negative rest.
  int spare = std::max(0, stageHeight() - static_cast<int>(art->height()));
  top_ = VarloContext::ME->oneHandExtended ? spare / 2 : 0;
  art->y(top_);
  if (top_) {
    // Index 1 puts the filler below the picture, and its extra unit of height reaches under the
    // edge, so no gap can show.
    addImageAt(1, "loaderroxo", opaque, {{HEIGHT, top_ + 1}});
    addImage("loader_awning");
    addComp<BarLoading>({{Y, top_}})->startLoading();
  }
  int foot = top_ + static_cast<int>(art->height());
  // Fills the rest down to the end of the stage. In the example with the picture at 200, it starts
  // at 1199 with a height of 201 and so ends at 1400.
  addImageAt(1, "loaderroxo", opaque, {{Y, foot - 1}, {HEIGHT, spare - top_ + 1}});
  addComp<BarLoading>({{Y, foot}})->startLoading();
  // The message now lies on the lower edge of the picture instead of the stage, in the example at
  // 1160.
  message_->y(foot - LoadingMessage::hintHeight());
}

void PlovoLoading::addInfo() {
  auto variant = variantOf(category());
  // The table has one kind for each game, but the rooms of "tolvani" differ in it, so the
  // automatic room replaces it here.
  const char* kind = variant == RoomFeed::TOLVANI_AUTO ? "bingoCategory75BallAuto" : look_.gameInfo;
  double middle = Statics::TOTAL_W / 2.0;
  // top_ moves the band and the title along with the picture when that does not start at 0.
  addComp(tintedBand(look_.bgColor, 150, true), {{Y, top_}});
  addImage(VarloIconNames::getBigGameIconName(variant), {{SCALE, 0.8}}, Lettering::around(middle, top_ + 92));
  addText(680, 46, Dictio::upper(kind), Fonts::BOOGALOO, Lettering::line(30, Lettering::ON_BLUE),
          Lettering::around(middle, top_ + 190));
}

void PlovoLoading::addSun() {
  // Both share this centre, so the number stands in the middle of the sun.
  auto corner = Lettering::around(Statics::TOTAL_W - 80, 80);
  sun_ = addComp<Sun>(corner);
  percent_ = addText(90, 40, "", Fonts::BOOGALOO, Lettering::line(28, Lettering::ON_BLUE), corner);
}

void PlovoLoading::addSeals() {
  constexpr int STEP = 78;
  auto seals = sealsOf(category());
  if (seals.empty()) return;
  auto line = addComp({{Y, top_ + 228}});
  line->addImage("selo_faixa");
  std::string names;
  int x = 14;
  for (const auto& seal : seals) {
    line->addImage(seal.picture, {{SCALE, 0.76}, {X, x}, {Y, -7}});
    names += (names.empty() ? "" : "/") + Dictio::upper(seal.key);
    x += STEP;
  }
  // x now lies behind the last seal: two seals give 14 + 2 * 78 = 170, so the names start at 186
  // and have TOTAL_W - 200 left, which keeps a margin of 14 at the right.
  line->addText(Statics::TOTAL_W - x - 30, 70, names, Fonts::BOOGALOO,
                Lettering::line(26, Lettering::ON_BLUE), {{X, x + 16}, {H_ALIGN, "left"}});
}

void PlovoLoading::setPercent(int value) {
  // A 0 is not written, so the field stays empty until there is some progress. On mobile devices
  // addSun is not called, and there is no field.
  if (percent_ && value != 0) percent_->text(std::to_string(value) + "%");
}

void PlovoLoading::start() {
  // Without a sun the method ends here, so on mobile devices the background of the canvas is not
  // changed either.
  if (!sun_) return;
  play(sun_);
  navigator()->changeBackground(look_.canvasBgName);
}

void PlovoLoading::stop() {
  // The class name is needed, because the stop() of this page hides the inherited one that takes a
  // component.
  if (sun_) Component::stop(sun_);
}

void AmbloLoading::setPercent(int value) {
  // Shows only 95 percent of the real progress, which leaves room for count: 60 reads 57%, and 99
  // reads 94%.
  shown_ = static_cast<int>(std::lround(value * 0.95));
  if (value <= 99) return PlovoLoading::setPercent(shown_);
  // At 100 the count takes over from 95. The exchange lets it start only once, even if 100 is
  // reported again.
  if (!std::exchange(counting_, true)) count(1);
}

void AmbloLoading::count(double wait) {
  PlovoLoading::setPercent(shown_ = std::min(100, shown_ + 1));
  // Each wait is twice as long as the one before: 96 appears at once, then 97, 98, 99 and 100
  // after waits of 1, 2, 4 and 8, so 15 in all.
  if (shown_ < 100) delayCall2({this, [this, wait] { count(wait * 2); }}, wait);
}

void AmbloLoading::stop() {
  // Ends a count that is still waiting, so it does not write to the page after the stop.
  destroyDelayedCalls();
  PlovoLoading::stop();
}

// --- who builds it

PlovoLoaderScreenController::PlovoLoaderScreenController() {
  RoomContent::ME->PROGRESS.listen({this, &PlovoLoaderScreenController::onProgress});
}

void PlovoLoaderScreenController::linkAll() {
  auto controller = make<PlovoLoaderScreenController>();
  // The loaders share this controller, which therefore remembers a single asset pack.
  for (auto* loader : Screens::ME->LOADERS) loader->link(controller);
}

Ref<DisplayObject> PlovoLoaderScreenController::createComp(const Value::List& carry) {
  auto place = Carry(carry).object<PrimaryScreen>(0);
  const auto& look = LoaderLook::of(*place);
  if (!VarloContext::ME->mobile()) {
    // Applies the member pointer from the table to the real assets. The pack is kept for dispose
    // and loaded before the page is made, since the page uses its pictures while drawing.
    shipped_ = &(*HudAssets::ME.*look.loaderAssets);
    shipped_->loadAtlases();
  }
  Ref<PlovoLoading> page =
      place.get() == &Screens::ME->AMBLO ? make<AmbloLoading>(look) : make<PlovoLoading>(look);
  // Drawing comes first, because start looks for the sun that draww creates.
  page->draw();
  page->start();
  return page;
}

void PlovoLoaderScreenController::dispose() {
  // The order matters: the page is stopped while comp can still return it, the base class then
  // cleans up, and the pack goes last because the page shows its pictures. The exchange prevents a
  // second release.
  if (auto page = comp<PlovoLoading>()) page->stop();
  DynamicScreenController::dispose();
  if (auto* pack = std::exchange(shipped_, nullptr)) pack->dispose();
}

void PlovoLoaderScreenController::onProgress(int percent) {
  // Progress that arrives while there is no page is ignored.
  if (auto page = comp<PlovoLoading>()) page->setPercent(percent);
}

}  // namespace varlo
