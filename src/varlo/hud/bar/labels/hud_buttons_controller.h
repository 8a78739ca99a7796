#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/time/juggler.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace domain {
class NonPrimaryScreen;
class Product;
}  // namespace domain

namespace varlo {

/// What the bar's buttons do: they lead to the store, to the offer on the store's label, and back to the lobby.
/// Whoever builds the bar makes it and keeps it.
class HudButtonsController : public Object {
 public:
  static inline Weak<HudButtonsController> ME;
  static constexpr unsigned STORE_BUTTON_ROTATE_ITEMS_TIME = 180;  ///< seconds

  /// The offers that have a screen of their own.
  enum class Offer { NONE, LUCKY_SPIN, VIP_STORE, DEAL_SPIN, LIMITED_PROMO };
  /// Something that the store has for the player just now.
  struct State {
    unsigned state = 0;  ///< one of `StoreButton::STATE_…`
    Ref<Product> product;
    std::int64_t time = 0;  ///< seconds until it ends
    int percentage = 0;
  };

  /// Throws while there is another.
  HudButtonsController();
  /// Starts the rotation of the states.
  void initiate();
  void dispose();

  /// A click on the store's label or on a counter.
  void storeButtonRelease(const std::string& tab, Offer popup = Offer::NONE);
  /// Opens the store on a tab, unless something more important is on show.
  void callMoneyRelease(const std::string& tabName);

  /// The button that leaves the room; nothing while a game is being opened.
  void closeReleaseHandler();
  /// Back to the lobby. A second call within a second and a half is dropped.
  void callMapRelease();

  /// Nothing when that state is there already.
  void storeButtonAddState(State infos);
  /// Every state whose bit is in the mask.
  void storeButtonRemoveState(unsigned state);
  /// Brings the first state to the front. The button has no look for it: its labels say more.
  void storeButtonUpdateState();
  /// Lowest first, until the rotation shuffles them.
  const std::vector<State>& states() const { return states_; }
  /// 0 for none.
  unsigned presentedState() const { return presented_; }

 private:
  static constexpr double MAP_RELEASE_GUARD = 1500;  ///< ms

  void offerLuckySpin();
  void triggerNextStep(NonPrimaryScreen& screen);
  void rotate();

  std::vector<State> states_;
  unsigned presented_ = 0;
  Ref<DelayedCall> rotation_;
  std::optional<Clock> lastMapRelease_;
};

}  // namespace varlo
