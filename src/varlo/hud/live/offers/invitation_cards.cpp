/*
 * Fills the cards that lead to the VIP store, the inbox and the gift list. build lays down the
 * background, and onUpdate adds what depends on the player, the letter or the texts, together with
 * a tap area that opens the other screen. The state is read from shared objects at each update, so
 * the cards keep no copy of it.
 */
#include "varlo/hud/live/offers/invitation_cards.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/features/server_features.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/data/unicode.h"
#include "varlo/components/remote_picture.h"
#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

void openVipStore(const char* origin) {
  auto& screens = *Screens::ME;
  // Both tests come before the analytics call, so a tap that does not open the store leaves no
  // record of its origin.
  if (!screens.HUD.checkAsyncComplete() || navigator()->checkSecondaryGroup(&screens.GROUP_VIP)) return;
  Analytics::ME->push("vip_origin", origin);
  screens.VIP_STORE.trigger();
}

}  // namespace

void VipDealsFeatureCard::onUpdate() {
  int stars = VipStatus2::now().stars;
  auto packOf = [](int level) { return ProductsController::ME->resolveVipStars(VarloProduct::COMBO, level); };
  auto pack = packOf(stars);
  // The level is at least 1 here: a player with 0 stars sees the gem of level 1, while the pack is
  // still resolved for 0.
  const auto& level = VipLevel::of(std::max(stars, 1));
  addTitle(Dictio::upper("vipStore"));
  auto gem = contentHolder->addImage(level.gem);
  // Brings gems of different sizes to a height of 120, so a picture 240 high gets the scale 0.5.
  setDynamics(gem, {{SCALE, 120 / gem->height()}}, Lettering::around(LEFT + 90, 160));
  addTapArea({this, [] { openVipStore("VIP_FEATURE_DEAL"); }});
  // The button takes no touches and only shows the pack; the tap area of the card leads to the
  // store.
  contentHolder->addComp(make<SpinPurchaseButton>(*pack, false),
                         {{X, 480}, {Y, stars > 1 ? 122 : 96}, {TOUCHABLE, false}});
  // From 2 stars on, the pack of one level less is shown above the button, crossed out: with 3
  // stars, that of level 2.
  if (stars <= 1) return;
  auto lesser = *packOf(stars - 1)->money;
  addLine({480, 76, 230, 42}, std::to_string(lesser.coins) + " + " + std::to_string(lesser.cash), 28);
  contentHolder->addImage("store-pricedown", {{SCALE_X, 1.3}, {COLOR, 0xFF5A48}}, Lettering::around(595, 99));
}

void VipStoreFeatureCard::onUpdate() {
  auto words = Dictio::upper("vipStore");
  // Only the first space becomes a line break, and a text without a space stays as it is.
  if (auto blank = words.find(' '); blank != words.npos) words[blank] = '\n';
  addLines({LEFT, 24, COLUMN, 250}, words, 96, GOLDEN);
  addTapArea({this, [] { openVipStore("VIP_FEATURE_STORE"); }});
}

void InboxFeatureCard::build() {
  setBackground("feature_inbox_bg");
  containerImage_ =
      backgroundImg->addComp(make<RemotePicture>(CARD_WIDTH - 20, CARD_HEIGHT - 20), {{X, 10}, {Y, 10}});
  backgroundImg->addImage("feature_inbox_frame");
}

void InboxFeatureCard::onUpdate() {
  // This test must come first, because the letter is used below without a further check.
  if (!InboxxController::ME->available()) return drop();
  auto letter = InboxxController::ME->message();
  // Only a path that begins with a slash is loaded; otherwise the frame keeps the picture it had.
  if (letter->imgUrl.starts_with('/')) containerImage_->load(servedPicture(letter->imgUrl));
  addLine({100, 226, CARD_WIDTH - 130, 62}, upperCase(letter->title), 36, {0x5A2A10, 0});
  addTapArea({this, [] { Screens::ME->NOTIFICATION.trigger(); }});
}

void GiftFeatureCard::onUpdate() {
  addTitle(Dictio::upper("showSomeLove"));
  addLines({LEFT, 80, COLUMN, 190}, Dictio::upper("sendGiftFriend"), 52);
  // Leaves before the tap area is added, so the card still shows its texts but leads nowhere.
  if (PlayerInfo::ME->paymentDisabled) return dim();
  addTapArea({this, [] { hud<ZuvServices>()->goToZuvGiftList(); }});
}

}  // namespace varlo
