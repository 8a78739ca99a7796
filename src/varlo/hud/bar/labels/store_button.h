#pragma once

#include <string_view>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The store button at the right end of the bar. It shows one label at a time, which advertises an offer and
/// handles the touches.
class StoreButton : public TouchableComponent {
 public:
  static constexpr int WIDTH = 186;

  // Names of the offers.
  static constexpr std::string_view DAILY_DEAL = "DailyDealItem", VIP_DEALS = "VipDealsItem",
                                    LUCKY_SPIN = "LuckySpinItem", FRIEND_GIFT = "FriendGiftItem",
                                    ZIVOVO = "ZivovoItem", PAYMENT_BONUS = "PaymentBonusItem",
                                    LIMITED_PROMO = "PaymentLimitedPromoItem",
                                    DEFAULT_STORE = "DefaultStoreItem";

  /// Kinds of offers that the store button can advertise. The numbers are bits, so that they can be combined.
  enum State : unsigned {
    STATE_PENDING_SPIN = 1,
    STATE_NX1 = 2,
    STATE_SALE = 4,
    STATE_ZIVOVO = 8,
    STATE_SPIN = 16,
    STATE_DEAL = 32,
    STATE_OFF = 64,
  };

  /// Shows the label for an offer. Unknown and expired offers get the plain label.
  void updateStoreLabel(std::string_view displayingItem);

 private:
  Ref<Component> label_;
};

}  // namespace varlo
