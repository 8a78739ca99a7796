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

/// Handles the bar's buttons, which lead to the store, to the offer on the store's label, and back to the
/// lobby. The bar's view owns this object.
class HudButtonsController : public Object {
 public:
  static inline Weak<HudButtonsController> ME;
  static constexpr unsigned STORE_BUTTON_ROTATE_ITEMS_TIME = 180;  ///< seconds

  /// Offers for which the store button opens a screen of their own instead of the store.
  enum class Offer { NONE, LUCKY_SPIN, VIP_STORE, DEAL_SPIN, LIMITED_PROMO };
  /// An offer that the store button can advertise.
  struct State {
    unsigned state = 0;  ///< kind of offer on the store button, one of `StoreButton::STATE_…`
    Ref<Product> product;
    std::int64_t time = 0;  ///< seconds until it ends
    int percentage = 0;
  };

  /// Throws when there is another `HudButtonsController`, because `ME` can point to only one.
  HudButtonsController();
  /// From now on, the store button advertises another offer every few minutes.
  void initiate();
  void dispose();

  /// Called when the player has clicked the store button or a money counter. Opens the offer `popup`. If that
  /// is NONE, opens the store's page `tab`.
  void storeButtonRelease(const std::string& tab, Offer popup = Offer::NONE);
  /// Opens a tab of the store, unless a popup is waiting for the player's answer.
  void callMoneyRelease(const std::string& tabName);

  /// Handles the button for leaving the room. Does nothing while a game is being opened.
  void closeReleaseHandler();
  /// Returns to the lobby. Ignores a second click within one and a half seconds.
  void callMapRelease();

  /// Adds an offer for the store button. Does nothing when there is one of this kind already.
  void storeButtonAddState(State infos);
  /// Removes all offers of a kind from the store button. `state` can combine several kinds with "or".
  void storeButtonRemoveState(unsigned state);
  /// Makes the first offer in the list the advertised one. Call `updateStoreLabel` to show it.
  void storeButtonUpdateState();
  /// All offers that the store button can advertise.
  const std::vector<State>& states() const { return states_; }
  /// The kind of the offer that the store button advertises, or 0.
  unsigned presentedState() const { return presented_; }

 private:
  static constexpr double MAP_RELEASE_GUARD = 1.5;  ///< seconds

  void offerLuckySpin();
  void triggerNextStep(NonPrimaryScreen& screen);
  void rotate();

  std::vector<State> states_;
  unsigned presented_ = 0;
  Ref<DelayedCall> rotation_;
  std::optional<Clock> lastMapRelease_;
};

}  // namespace varlo
