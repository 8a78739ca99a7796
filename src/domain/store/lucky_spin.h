#pragma once

#include "domain/navigation/screens.h"
#include "domain/store/product_schedule.h"

namespace domain {

/// The server's state of the free spin, with the product that is offered.
class LuckySpin : public ReplyDto {
 public:
  /// number of the wheel's slot with the product that is offered for sale
  std::int32_t paymentItemIndex = 0;

  std::int64_t remainingSecs() const { return left_.secondsToExpire(); }
  bool canSpin() const { return remainingSecs() <= 0; }
  bool expired() const { return canSpin(); }
  bool canPurchase() const { return !canSpin() && !purchased_; }

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  bool purchased_ = false;
  Countdown left_;
};

/// The slots on which the wheel stops, in order.
class LuckySpinCollectableItems : public ReplyDto {
 public:
  LinkedList<std::int32_t> collectItemsIndexes;

  void fields(Fields& f) override { f.int32s("collectItemsIndexes", collectItemsIndexes); }
  std::string toString() override {
    return "LuckySpinCollectableItems[" + collectItemsIndexes.toString() + "]";
  }
};

class LuckySpinRequest : public RequestDto, public CheckPidNullDto {
 public:
  static constexpr std::int32_t SPIN = 2;
  static constexpr std::int32_t PURCHASE = 3;
  explicit LuckySpinRequest(std::int32_t action = SPIN) : action(action) {}

  void failed() override;
  void fields(Fields& f) override;
  std::string toString() override { return "LuckySpinRequest[" + std::to_string(action) + "]"; }

  std::int32_t action;
};

/// A spin that is being played.
class LuckySpinSession : public Object {
 public:
  static constexpr int SLOTS = 16;
  /// The content of one slot of the wheel: even slots have money, odd slots have a product.
  struct Item {
    StatsMoney money;
    /// the product in the slot; null in a slot with money, and while there is no catalogue of products
    Ref<Product> product;
  };
  /// The content of a slot. Empty when there is no such slot.
  static Item ITEMS_PER_INDEX(int slot);

  explicit LuckySpinSession(Ref<LuckySpinCollectableItems> collectables)
      : collectables(std::move(collectables)) {}

  Ref<LuckySpin> spin;  ///< the spin as the server has sent it; null until then
  Ref<LuckySpinCollectableItems> collectables;
  bool onBoard = false;  ///< a screen shows the spin and will pay it; else it is paid without a screen

  /// The money in the slot where the wheel stops next. Empty when that slot has a product, or when the wheel
  /// does not stop again.
  StatsMoney payout() const;
};

/// The free spin: a wheel with sixteen slots. Even slots have money, odd slots have products.
class LuckySpinController : public Object {
 public:
  static inline One<LuckySpinController> ME;
  LuckySpinController();

  // The server's answers: first the slots on which the wheel stops, then the new state.
  void collectableItems(const Ref<LuckySpinCollectableItems>& items);
  void luckySpin(const Ref<LuckySpin>& spin);

  bool canSpin() const { return spin_ && spin_->canSpin() && !spinRequested_; }
  bool purchased() const { return spin_ && !spin_->canPurchase(); }
  /// Call this when the wheel has stopped. Pays the next slot, or ends the spin when all its slots have been
  /// paid.
  void collect();
  /// Pays the next slot on which the wheel has stopped, and removes it from the slots that are still to be
  /// paid.
  void collectNext();
  /// Pays all remaining slots and ends the spin.
  void finish();
  /// Called when the request for a spin has failed. With a network it is repeated a few times. After that the
  /// player can try again.
  void spinFailed();
  /// Call this when the offered product was bought. The server is told at once, or when the current spin has
  /// ended.
  void notifyPurchase();

  const Ref<LuckySpin>& spinn() const { return spin_; }
  const Ref<LuckySpinSession>& session() const { return session_; }
  Ref<Product> productAt(int slot) const { return LuckySpinSession::ITEMS_PER_INDEX(slot).product; }

  /// Lets the screen of the lucky spin open when the server has answered.
  InvocationPreTaskBean pretask;

  std::string toString() const;

 private:
  bool collectPending() const { return session_ && session_->spin; }
  void refuseWhilePlaying() const;
  void requestSpin();
  void askForSpin();

  Ref<LuckySpin> spin_;
  Ref<LuckySpinSession> session_;
  bool spinRequested_ = false;
  bool purchaseUntold_ = false;
  int triesLeft_ = 0;
};

}  // namespace domain
