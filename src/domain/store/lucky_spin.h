#pragma once

#include "domain/navigation/screens.h"
#include "domain/store/product_schedule.h"

namespace domain {

/// The server's state of the free spin and the product that goes with it.
class LuckySpin : public ReplyDto {
 public:
  std::int32_t paymentItemIndex = 0;  ///< the slot of the offered product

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

/// The slots on which the ring lands, in that order.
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

/// One spin that is being played.
class LuckySpinSession : public Object {
 public:
  static constexpr int SLOTS = 16;
  /// What a slot of the ring shows: money in an even one, a product in an odd one.
  struct Item {
    StatsMoney money;
    Ref<Product> product;  ///< null also while there is no catalogue
  };
  /// Empty for a slot that does not exist.
  static Item ITEMS_PER_INDEX(int slot);

  explicit LuckySpinSession(Ref<LuckySpinCollectableItems> collectables)
      : collectables(std::move(collectables)) {}

  Ref<LuckySpin> spin;  ///< null until the server has answered
  Ref<LuckySpinCollectableItems> collectables;
  bool onBoard = false;  ///< a screen plays it, and will finish it

  /// The money of the next slot; none for a slot that holds a product or does not exist.
  StatsMoney payout() const;
};

/// The free spin: sixteen slots in a ring, money in the even ones, products in the odd ones.
class LuckySpinController : public Object {
 public:
  static inline One<LuckySpinController> ME;
  LuckySpinController();

  // What the server says: first where the ring lands, then the new state.
  void collectableItems(const Ref<LuckySpinCollectableItems>& items);
  void luckySpin(const Ref<LuckySpin>& spin);

  bool canSpin() const { return spin_ && spin_->canSpin() && !spinRequested_; }
  bool purchased() const { return spin_ && !spin_->canPurchase(); }
  /// The ring has landed: pays the slot, or ends the spin when none is left.
  void collect();
  /// Pays the next slot and strikes it off.
  void collectNext();
  /// Pays all that are left and ends the spin.
  void finish();
  /// The spin was asked for in vain. It is asked for again while a page waits; then the player may try again.
  void spinFailed();
  /// The offered product was bought. The server is told at once, or when the spin that is being played has ended.
  void notifyPurchase();

  const Ref<LuckySpin>& spinn() const { return spin_; }
  const Ref<LuckySpinSession>& session() const { return session_; }
  Ref<Product> productAt(int slot) const { return LuckySpinSession::ITEMS_PER_INDEX(slot).product; }

  /// Opens the lucky-spin screen when the server has answered.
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
