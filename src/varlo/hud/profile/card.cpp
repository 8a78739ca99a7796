/*
 * Draws the player's card and translates between the stored avatar label and the badge on the
 * photo. draww() creates the parts and then fills them with the stored values, so the methods that
 * change the photo or badge need a drawn card. A badge choice lives only in placed_ until
 * acceptNewBadge() stores it and sends an event. Each card listens to that event and moves its
 * badge to the same corner.
 */
#include "varlo/hud/profile/card.h"

#include "domain/handshake/echo.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "varlo/components/lettering.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/login/widgets.h"
#include "view/images/photo.h"

namespace varlo {

namespace {
constexpr Point CARD_PHOTO{ProflUser::WIDTH / 2, 178};  // middle of the photo
}  // namespace

BadgePositions BadgePositions::of(int label) {
  // The highest valid label is 247, badge 61 at corner 3; 248 would give badge 62 and is rejected.
  if (label < 0 || label / TOTAL_POSITIONS > LAST_BADGE) return {};
  return {label / TOTAL_POSITIONS, label % TOTAL_POSITIONS};
}

Point BadgePositions::retrieve(int index) {
  constexpr Point CORNERS[] = {{-82, -82}, {82, -82}, {82, 82}, {-82, 82}};
  if (index >= 0 && index < TOTAL_POSITIONS) return CORNERS[index];
  // A wrong index is logged and does not throw; the badge then goes to the upper left corner.
  Utils::logError(MorveskError("index:" + std::to_string(index)), false);
  return CORNERS[0];
}

ProflUser::ProflUser(Type type) : type_(type) {
  VarloEvents::ME->PROFL_BADGE_UPDATE.listen({this, &ProflUser::placeBadge});
}

void ProflUser::draww() {
  constexpr int PHOTO = 170;
  if (type_ != ON_BADGE_PLACE) drawBase();
  auto middle = Lettering::around(CARD_PHOTO.x, CARD_PHOTO.y);
  addImage("profile-cardavatarbase", middle);
  photo = addComp(make<Photo>(PHOTO, Photo::MASK_SQUARE),
                  {{X, CARD_PHOTO.x - PHOTO / 2}, {Y, CARD_PHOTO.y - PHOTO / 2}});
  photoFrame = addImage("profile-cardavatarstroke", middle);
  // Both calls need the parts created above: the first uses the photo, the second its frame. The
  // badge is also added after the frame and so lies over it.
  updatePreviousData();
  checkVipStatus();

  if (type_ == ON_CREATE) (sparkle = make<HudParticle>("profile", this, WIDTH / 2, HEIGHT / 2))->start();
  if (type_ != ON_BADGE_PLACE) return;
  // After corner 3 comes (3 + 1) % 4 = 0, so the clicks go round the photo.
  CLICK.listen({this, [this] { placeBadge((placed_.index + 1) % BadgePositions::TOTAL_POSITIONS); }});
  enable();
}

void ProflUser::drawBase() {
  addImage("profile-cardbase");
  frame = addImage("profile-cardstroke");
  firstName = addText(WIDTH - 56, 60, "", Fonts::BOOGALOO, Lettering::line(42, {CardInk::TEXT, 0}),
                      {{X, 28}, {Y, type_ == ON_EDIT ? 290 : 308}});
  if (type_ != ON_EDIT) return;
  addText(WIDTH - 110, 44, Dictio::upper("yourprofl"), Fonts::BOOGALOO,
          Lettering::line(25, {CardInk::HINT, 0}), {{X, 55}, {Y, 22}});
  vipText = addText(WIDTH - 56, 44, "", Fonts::BOOGALOO, Lettering::line(26), {{X, 28}, {Y, 348}});
  if (Echo::inPidMode()) addImage("profile-edit", Lettering::around(WIDTH - 18, 22));
}

void ProflUser::checkVipStatus() {
  constexpr std::uint32_t FRAMES[] = {0x6E2810, 0xDA3AFF, 0x152DE0, 0x00D70C, 0x00D58D};
  // Entry 0 of FRAMES is for a player without a VIP level. The clamp keeps other values of stars
  // from reading outside the array.
  int stars = std::clamp(VipStatus2::now().stars, 0, VipLevel::HIGHEST);
  setDynamics(photoFrame, {{COLOR, FRAMES[stars]}});
  if (frame) setDynamics(frame, {{COLOR, FRAMES[stars]}});
  // Only ON_EDIT has this text, and without stars it stays empty.
  if (!vipText || !stars) return;
  const auto& level = VipLevel::of(stars);
  setDynamics(vipText, {{TEXT, "VIP " + std::to_string(stars) + " " + Dictio::upper(level.jewel)},
                        {COLOR, level.color}});
}

void ProflUser::updatePreviousData() {
  const auto& user = *PlayerInfo::ME->uinfo;
  changeName(user.name());
  photo->setPortrait(user);
  auto stored = BadgePositions::of(VipController::ME->getAvatarLabel(user));
  receiveBadge(stored.badgeId);
  // This has to follow receiveBadge(), which puts a new picture at corner 0 and would overwrite
  // the stored corner.
  placeBadge(stored.index);
}

void ProflUser::changeName(const std::string& name) {
  if (firstName) firstName->text(upperCase(name));
}

void ProflUser::changePhoto(int pix) {
  const auto& user = *PlayerInfo::ME->uinfo;
  photo->setPortrait(UserPicture{user.annex()->uid, pix});
}

void ProflUser::receiveBadge(int badgeId) {
  placed_.badgeId = badgeId;
  // The member is cleared even if no new picture follows, so placeBadge() cannot touch a disposed
  // image.
  if (auto old = std::exchange(badge, nullptr)) old->dispose();
  if (!placed_.shows()) return;
  badge = addImage(placed_.picture(), {{CENTER_PIVOTS, true}, {SCALE, 0.52}});
  placeBadge(0);
}

void ProflUser::placeBadge(int corner) {
  // The corner is remembered even when no badge is shown, because label() needs it later.
  Point place = BadgePositions::retrieve(placed_.index = corner);
  if (badge) setDynamics(badge, {{X, CARD_PHOTO.x + place.x}, {Y, CARD_PHOTO.y + place.y}});
}

void ProflUser::acceptNewBadge() {
  // Badge 5 at corner 2 becomes 4 * 5 + 2 = 22. The label is stored before the events go out, so
  // listeners can already read it.
  int label = placed_.label();
  VipController::ME->setAvatarLabel(*PlayerInfo::ME->uinfo, label);
  VarloEvents::ME->PROFL_BADGE_UPDATE.dispatch(placed_.index);
  if (label) VarloGameEvents::VIP_BADGE.dispatch(label);
}

}  // namespace varlo
