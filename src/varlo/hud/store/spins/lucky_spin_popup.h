#pragma once

#include <string>
#include <vector>

#include "domain/store/lucky_spin.h"
#include "varlo/hud/popups/popup.h"
#include "varlo/hud/store/tiles/store_page.h"

namespace varlo {

class CommonParticle;

/// One card of the ring: money that can be won, or a pack that can be offered.
class LuckyItem : public Component {
 public:
  static constexpr int CARD_WIDTH = 180, CARD_HEIGHT = 190;
  /// Throws for a slot that holds neither.
  void setItem(const LuckySpinSession::Item& item);

  void active(bool lit);
  bool active() const { return lit_->visible(); }
  /// Blinks, and stays lit.
  void slotWinner();
  /// It has been paid and never lights again.
  void turnOff();

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> plain_, lit_;
  Ref<Component> content_;
  Ref<MorveskTextField> price_;
  Ref<CommonParticle> fireworks_;
  bool disabled_ = false;
};

/// The window in the middle of the ring. The sun watches the light from there and throws out what is won; in the
/// end it makes way for the offer.
class LuckyItemToBuy : public Component {
 public:
  static constexpr int SIZE = 560;

  void setItemToBuy(const Ref<Product>& product);
  /// Turns the eyes to that slot of the ring.
  void movieEyeToFrame(int slot);
  void playCoins(Callback<> done) { flip("ls-anima3-chip", std::move(done)); }
  void playCash(Callback<> done) { flip("ls-anima4-cashin", std::move(done)); }
  /// Reveals the offer.
  void show();

 protected:
  void draww() override;

 private:
  void flip(const char* picture, Callback<> done);
  void beam(bool on);
  void buy();

  Ref<Product> product_;
  Ref<Component> sun_, offer_;
  Ref<MorveskImage> eyes_, watching_, beaming_, glow_;
  Ref<TouchableComponent> buyButton_;
};

/// A light runs round sixteen cards, stops on each that the server has let the player win, and last on the offer.
/// What was won is paid, however the page ends.
class LuckySpinPopup : public StorePage {
 public:
  /// Of a card's middle, from the middle of the ring, in cards: clockwise from the upper left corner.
  static Point cellOf(int slot);

  void startSpin(const Ref<LuckySpinSession>& session);
  void dispose() override;

 protected:
  void draww() override;

 private:
  static constexpr int LAPS_TO_WIN = 2;

  void run();
  void step();
  void stopOnMoney(int slot);
  void stopForever();
  void leave();

  Ref<Component> board_;
  std::vector<Ref<LuckyItem>> listItens_;
  Ref<LuckyItemToBuy> luckyItemToBuy_;
  Ref<TouchableComponent> back_;
  std::vector<Ref<CommonParticle>> fireworks_;

  Ref<LuckySpinSession> session_;
  int index_ = 0;  ///< the slot that lights next
  int lap_ = 0;
  double speedLoop_ = 0;  ///< seconds until the next step
  std::string musicBefore_;
};

class LuckySpinPopupController : public PlainScreenController<LuckySpinPopup> {
 public:
  void start(const Value::List& carry) override;
};

}  // namespace varlo
