#include "varlo/rooms/lobby/lobby.h"

#include <algorithm>

#include "platform/particles/particle_system.h"
#include "qorbin/statics.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/themes/tematic_controller.h"
#include "varlo/games/levels.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/lobby/room_tile.h"
#include "view/animation/juggler.h"

namespace varlo {

namespace {
constexpr int PROMENADE_HEIGHT = 720, PLANKS_HEIGHT = 240;
}  // namespace

/// A picture of the theme, as wide as the page. It fades in when it has come.
class Lobby::Decoration : public Component, public ExternalImageCallback {
 public:
  /// One that `stands` has its origin at its foot.
  explicit Decoration(bool stands) : stands_(stands) {}

  bool isDisposed() const override { return Component::isDisposed(); }
  void callbackBitmap(const Ref<Bitmap>& bitmap) override {
    callbackTexture(Texture::fromBitmap("theme", bitmap));
  }
  void callbackTexture(const Ref<Texture>& texture) override {
    removeChildren(0, -1, true);
    auto picture = addImage(texture, {{SCALE, Statics::TOTAL_W / texture->width()}, {ALPHA, 0}});
    if (stands_) picture->y(-picture->height());
    MTween->fadeIn(picture, 0.4, 0, "linear", true);
  }

 private:
  bool stands_;
};

void Lobby::draww() {
  page_ = addComp(
      make<ScrollView>(ScrollSetup{.width = 1.0 * Statics::TOTAL_W, .height = 1.0 * Statics::TOTAL_H}));
  auto& boardwalk = page_->content();
  boardwalk.addImage("lobby_promenade", {{BLEND_MODE, "none"}});
  planks_ = boardwalk.addComp({{Y, PROMENADE_HEIGHT}});
  top_ = boardwalk.addComp(make<Decoration>(false));
  addRooms();
  bottom_ = boardwalk.addComp(make<Decoration>(true));
  layOut();
  TematicController::ME->CONFIGURED.listen({this, &Lobby::decorate});
  decorate();
}

void Lobby::addRooms() {
  roomsEnd_ = 70;
  for (const auto* room : Screens::ME->PRIMARY_GAMES) {
    if (!GameLevelsController::playable(*room->gamee)) continue;
    page_->content().addComp(
        make<RoomTile>(room->gamee->normalize()),
        {{X, (Statics::TOTAL_W - RoomTile::WIDTH) / 2}, {Y, roomsEnd_}, {NAME, room->id}});
    roomsEnd_ += RoomTile::HEIGHT;
  }
}

void Lobby::layOut() {
  int end = std::max(Statics::TOTAL_H, roomsEnd_ + 140);
  for (int y = planks_->numChildren() * PLANKS_HEIGHT; PROMENADE_HEIGHT + y < end; y += PLANKS_HEIGHT) {
    planks_->addImage("lobby_planks", {{Y, y}, {BLEND_MODE, "none"}});
  }
  bottom_->y(end);
  page_->contentHeight(end);
}

void Lobby::decorate() {
  auto& theme = *TematicController::ME;
  if (isDisposed() || !theme.enabled()) return;
  theme.loadTopTematic(top_.get(), {this, [this](Point place) { top_->xy(place); }});
  theme.loadBottomTematic(bottom_.get());
  theme.checkParticles({this, [this](const std::string&, const std::string& description,
                                     const Ref<Texture>& picture) { letFall(description, picture); }});
}

/// A greeting of some seconds: a lobby that is left alone stands still.
void Lobby::letFall(const std::string& description, const Ref<Texture>& picture) {
  if (isDisposed()) return;
  auto falling = addObject(make<ParticleSystem>(description, picture), {{EMITTER_X, Statics::TOTAL_W / 2}});
  falling->start(3);
  juggler->add(*falling);
}

}  // namespace varlo
