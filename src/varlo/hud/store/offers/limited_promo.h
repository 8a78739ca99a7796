#pragma once

#include "platform/core/singleton.h"
#include "qorbin/collections/linked_list.h"
#include "varlo/hud/popups/popup.h"
#include "varlo/hud/store/tiles/store_page.h"

namespace domain {
class PaymentLimitedPromo;
class PaymentLimitedPromoPayers;
class UserInfo;
}  // namespace domain

namespace varlo {

class PurchaseComponent;
class TimerLabel;

/// A row in the list of an offer's buyers: the photo and the name of one player.
class FriendBuyer : public Component {
 public:
  void updateInfo(const UserInfo& user);
};

/// The list of a product's latest buyers. It scrolls by itself until the last one is visible.
class FriendsBuyersList : public Component {
 public:
  void updateList(const LinkedList<Ref<UserInfo>>& buyers);

 protected:
  void draww() override;

 private:
  static constexpr int ROW = 79, WINDOW_WIDTH = 319, WINDOW_HEIGHT = 3 * ROW;
  Ref<Component> rows_;
};

/// The page of the two-for-one offer: the pack, the remaining time or stock, and the latest buyers.
class LimitedPromoPopup : public StorePage {
 public:
  /// `timeIsUp` is called at the end of the countdown.
  void updatePromoItem(const PaymentLimitedPromo& promo, Callback<> timeIsUp);
  void disablePromo();
  void updatePromoPayers(const LinkedList<Ref<UserInfo>>& buyers) { buyers_->updateList(buyers); }

 protected:
  void draww() override;

 private:
  void showProduct(const PaymentLimitedPromo& promo);

  Ref<Component> board_;
  Ref<PurchaseComponent> itemAvailable_;  ///< tile with the offered product; null until the product is known
  Ref<MorveskTextField> caption_, stock_, finished_;
  Ref<TimerLabel> time_;
  Ref<FriendsBuyersList> buyers_;
};

class LimitedPromoPopupController : public PlainScreenController<LimitedPromoPopup> {
 public:
  /// The linked controller.
  static inline Current<LimitedPromoPopupController> ME;

  void start(const Value::List& carry) override;
  // These functions update the open page. While it is closed, they do nothing.
  void updateStock();
  void updatePromoPayers(const PaymentLimitedPromoPayers& payers);

 private:
  bool selling_ = false;
};

}  // namespace varlo
