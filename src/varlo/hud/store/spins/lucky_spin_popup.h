#pragma once

#include <string>
#include <vector>

#include "domain/store/lucky_spin.h"
#include "varlo/hud/popups/popup.h"
#include "varlo/hud/store/tiles/store_page.h"

namespace varlo {

class CommonParticle;

/// One of the cards that form a ring on the page of the lucky spin. It shows an amount of money that can be
/// won, or a product of the store with its price.
class LuckyItem : public Component {
 public:
  static constexpr int CARD_WIDTH = 180, CARD_HEIGHT = 190;
  /// Shows an amount of money or a product of the store on the card. Throws when `item` has neither.
  void setItem(const LuckySpinSession::Item& item);

  void active(bool lit);
  bool active() const { return lit_->visible(); }
  /// Lets the card blink. After that it stays lit.
  void slotWinner();
  /// Makes the card pale and writes "won" on it, after its prize has been paid.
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

/// The window in the middle of the lucky spin's ring of cards. It shows a sun, whose eyes follow the moving
/// light and which throws out the prizes. At the end the window shows the offered product.
class LuckyItemToBuy : public Component {
 public:
  static constexpr int SIZE = 560;

  void setItemToBuy(const Ref<Product>& product);
  /// Turns the eyes of the cartoon sun in this window towards the card with the number `slot`.
  void movieEyeToFrame(int slot);
  void playCoins(Callback<> done) { flip("ls-anima3-chip", std::move(done)); }
  void playCash(Callback<> done) { flip("ls-anima4-cashin", std::move(done)); }
  /// Shows the offered product.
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

/// The page of the lucky spin. A light moves around sixteen cards. It stops at the prizes that the server has
/// chosen, and at the end at the offered product. The prizes are always paid, even if the page is closed.
class LuckySpinPopup : public StorePage {
 public:
  /// Where a card of the ring is, seen from the ring's middle. The unit is the distance from one card to the
  /// next. `slot` counts the cards clockwise from the upper left corner.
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
  void leave(Object*, const Touch* touch);

  Ref<Component> board_;
  std::vector<Ref<LuckyItem>> listItens_;
  Ref<LuckyItemToBuy> luckyItemToBuy_;
  Ref<TouchableComponent> back_;
  std::vector<Ref<CommonParticle>> fireworks_;

  Ref<LuckySpinSession> session_;
  int index_ = 0;  ///< number of the card that the light moves to next
  int lap_ = 0;
  double speedLoop_ = 0;  ///< seconds until the light moves to the next card
  std::string musicBefore_;
};

class LuckySpinPopupController : public PlainScreenController<LuckySpinPopup> {
 public:
  void start(const Value::List& carry) override;
};

}  // namespace varlo
