#pragma once

#include "domain/navigation/screens.h"
#include "domain/store/product_schedule.h"

namespace domain {

/// The server's state of the free spin, with the product that is offered.
class LuckySpin : public ReplyDto {
 public:
  /// number of the wheel's slot with the product that the player may buy after the spin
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

/// The slots with the money prizes of a spin. The wheel stops on them one after the other.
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
  /// The money or the product in a slot of the wheel. Empty when there is no such slot.
  static Item ITEMS_PER_INDEX(int slot);

  explicit LuckySpinSession(Ref<LuckySpinCollectableItems> collectables)
      : collectables(std::move(collectables)) {}

  Ref<LuckySpin> spin;  ///< the spin as the server has sent it; null until then
  Ref<LuckySpinCollectableItems> collectables;
  bool onBoard = false;  ///< whether a screen shows this spin

  /// The next money prize of this spin. Empty when no prize is left.
  StatsMoney payout() const;
};

/// The free spin: a wheel with sixteen slots. Even slots have money, odd slots have products.
class LuckySpinController : public Object {
 public:
  static inline Singleton<LuckySpinController> ME;
  LuckySpinController();

  // The server answers a spin with two messages. The first one has the slots on which the wheel stops. The
  // second one has the offered product and the time until the next free spin.
  void collectableItems(const Ref<LuckySpinCollectableItems>& items);
  void luckySpin(const Ref<LuckySpin>& spin);

  bool canSpin() const { return spin_ && spin_->canSpin() && !spinRequested_; }
  bool purchased() const { return spin_ && !spin_->canPurchase(); }
  /// Pays the next prize, or ends the spin if no prize is left. Call `collectNext` instead: it also removes
  /// the prize, so that it is not paid twice.
  void collect();
  /// Gives the player the next prize of the spin, and removes it from the list of prizes.
  void collectNext();
  /// Gives the player all remaining prizes, and ends the spin.
  void finish();
  /// Called when the request for a spin has failed. If there is a network, sends the request again, but at
  /// most four times.
  void spinFailed();
  /// Call this when the offered product was bought. The server is told at once, or when the current spin has
  /// ended.
  void notifyPurchase();

  const Ref<LuckySpin>& spinn() const { return spin_; }
  const Ref<LuckySpinSession>& session() const { return session_; }
  Ref<Product> productAt(int slot) const { return LuckySpinSession::ITEMS_PER_INDEX(slot).product; }

  /// Requests a spin before the screen of the lucky spin opens. The screen opens when the server has
  /// answered.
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
