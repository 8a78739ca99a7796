#include "varlo/hud/bar/labels/store_button.h"

#include "domain/player/player_info.h"
#include "qorbin/log/tried.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/hud/bar/labels/label_buttons.h"

namespace varlo {

namespace {

Ref<Component> labelOf(std::string_view item) {
  using Deals = LastPurchasedDailyDealController;
  if (item == StoreButton::DAILY_DEAL && Deals::ME->available()) return make<DailyDealLabelButton>();
  if (item == StoreButton::VIP_DEALS) return make<VipDealsLabelButton>();
  if (item == StoreButton::LUCKY_SPIN && !PlayerInfo::ME->blocked) return make<LuckySpinLabelButton>();
  if (item == StoreButton::PAYMENT_BONUS) return make<AllPurchasesLabelButton>();
  if (item == StoreButton::LIMITED_PROMO) return make<LimitedPromoLabelButton>();
  if (item == StoreButton::ZIVOVO) return make<ZivovoLabelButton>();
  return make<DefaultLabelButton>();
}

}  // namespace

void StoreButton::updateStoreLabel(std::string_view displayingItem) {
  if (label_) label_->dispose();
  // If a label cannot be built, show the plain one, so that the player can still open the store.
  if (!tried([&] { label_ = addComp(labelOf(displayingItem)); })) label_ = addComp<DefaultLabelButton>();
}

}  // namespace varlo
