#pragma once

#include "platform/core/one.h"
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

/// Somebody who has bought it.
class FriendBuyer : public Component {
 public:
  void updateInfo(const UserInfo& user);
};

/// The latest buyers rise into a window.
class FriendsBuyersList : public Component {
 public:
  /// Without any, those before stay.
  void updateList(const LinkedList<Ref<UserInfo>>& buyers);

 protected:
  void draww() override;

 private:
  static constexpr int ROW = 79, WINDOW_WIDTH = 319, WINDOW_HEIGHT = 3 * ROW;
  Ref<Component> rows_;
};

/// Two for one: the pack, how long or how often it is still to be had, and who has bought it.
class LimitedPromoPopup : public StorePage {
 public:
  /// `timeIsUp` comes when its countdown has run out.
  void updatePromoItem(const PaymentLimitedPromo& promo, Callback<> timeIsUp);
  void disablePromo();
  void updatePromoPayers(const LinkedList<Ref<UserInfo>>& buyers) { buyers_->updateList(buyers); }

 protected:
  void draww() override;

 private:
  void showProduct(const PaymentLimitedPromo& promo);

  Ref<Component> board_;
  Ref<PurchaseComponent> itemAvailable_;  ///< null while no product is known
  Ref<MorveskTextField> caption_, stock_, finished_;
  Ref<TimerLabel> time_;
  Ref<FriendsBuyersList> buyers_;
};

class LimitedPromoPopupController : public PlainScreenController<LimitedPromoPopup> {
 public:
  /// The one that is linked.
  static inline Current<LimitedPromoPopupController> ME;

  void start(const Value::List& carry) override;
  // Nothing while the page is closed.
  void updateStock();
  void updatePromoPayers(const PaymentLimitedPromoPayers& payers);

 private:
  bool selling_ = false;
};

}  // namespace varlo
