/*
 * Shows a ring of sixteen cards around a window and moves a light from card to card. After
 * startSpin, run and step lead the light, slower with each card, to the first index in the
 * session's list of wins. There stopOnMoney collects the prize, lets the sun throw out a picture
 * and calls run again. When the list is empty, the light stops at the product for sale, and
 * stopForever finishes the session and brings up the offer. The delayed calls read session_, so
 * dispose destroys them when it clears that field.
 */
#include "varlo/hud/store/spins/lucky_spin_popup.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "platform/core/random.h"
#include "qorbin/log/tried.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/sound_ids.h"
#include "view/animation/storyboard.h"
#include "view/animation/tween.h"
#include "view/sounds/sounds.h"
#include "view/text/dynamic_text.h"

namespace varlo {

// --- a card

void LuckyItem::draww() {
  plain_ = addImage("lspin-card1");
  lit_ = addImage("lspin-card2", {{Y, -6}, {VISIBLE, false}});
  // Holds all that stands on the card, so that active and turnOff can move it or make it pale in
  // one step, whichever picture lies behind.
  content_ = addComp();
  price_ = content_->addText(150, 42, "", Fonts::BOOGALOO, Lettering::line(30, Lettering::ON_GREEN),
                             {{X, 15}, {Y, 133}});
  fireworks_ = make<CommonParticle>("leprechaumFireworks", this, CARD_WIDTH / 2, CARD_HEIGHT / 2);
}

// Fills a card that has already been drawn. It adds new children without removing old ones, so a
// card should be filled only once.
void LuckyItem::setItem(const LuckySpinSession::Item& item) {
  if (!item.product && item.money.nil()) throw MorveskError("Invalid item spin: null");
  StatsMoney money = item.product ? *item.product->money : item.money;
  price_->text(item.product ? item.product->myPrice->label() : Dictio::upper("win"));
  // Cash together with coins needs the larger field and leaves no room for a picture. Below this
  // point the money is of one kind, so the lack of coins means cash.
  if (money.cashAndCoins())
    return content_->addComp(make<PackAmounts>(148, 76), {{X, 16}, {Y, 34}})->set(money);
  const char* icon = !item.product     ? money.hasCoin() ? "store-icchip" : "iconecompradinheiro00"
                     : money.hasCoin() ? "iconecompraficha03"
                                       : "iconecompradinheiro03";
  placeIcon(*content_->addImage(icon), item.product ? 88 : 68, CARD_WIDTH / 2.0, item.product ? 44 : 52);
  content_->addComp(make<PackAmounts>(148, 44, false), {{X, 16}, {Y, 84}})->set(money);
}

void LuckyItem::active(bool lit) {
  // A card whose prize has been paid stays pale when the light passes over it again.
  if (disabled_) return;
  lit_->visible(lit);
  plain_->visible(!lit);
  content_->y(lit ? -6 : 0);
}

void LuckyItem::slotWinner() {
  // The steps start 0.15 apart and share the interval 0.3, so off and on alternate and the last
  // change is on.
  playSteps(
      {{0.0, {this, [this] { active(false); }}, 5, 0.3}, {0.15, {this, [this] { active(true); }}, 5, 0.3}});
  fireworks_->start(0.4);
}

void LuckyItem::turnOff() {
  // Must come before disabled_ is set, because active does nothing afterwards and the card would
  // stay lit. The blinking from slotWinner may still have steps left at this moment, and the flag
  // makes them harmless too.
  active(false);
  disabled_ = true;
  plain_->alpha(0.35);
  content_->alpha(0.6);
  setDynamics(price_, {{TEXT, Dictio::upper("Won")}, {COLOR, 0xB9F5B0}});
}

// --- the window

void LuckyItemToBuy::draww() {
  constexpr int MIDDLE = SIZE / 2, FRAME = 24;
  addImage("lspin-window");
  auto inside = addComp();
  // The mask leaves a square of 512 inside the frame. It lets the sun rise and sink behind the
  // lower edge of the window.
  inside->mask(addQuad(SIZE - 2 * FRAME, SIZE - 2 * FRAME, 0xFFFFFF, {{X, FRAME}, {Y, FRAME}}));
  glow_ = inside->addImage("ls-anima6_0000", Lettering::around(MIDDLE, 170), {{ALPHA, 0}});
  // The sun starts at 820, below the window of 560, and the tween at the end of this method lifts
  // it to 290.
  sun_ = inside->addComp({{X, MIDDLE}, {Y, SIZE + 260}});
  sun_->addImage("ls-sun", Lettering::around(0, 0));
  watching_ = sun_->addImage("ls-a2-base", Lettering::around(0, 40));
  eyes_ = sun_->addImage("ls-eyes", Lettering::around(0, 30));
  beaming_ = sun_->addImage("ls-beam", Lettering::around(0, 40), {{VISIBLE, false}});
  // Lies outside the masked part and stays hidden until show. The child pictures and the button
  // are added later by setItemToBuy.
  offer_ = addComp({{VISIBLE, false}, {TOUCHABLE, true}});
  MTween->to(sun_, 1, {{Y, MIDDLE + 10}, {DELAY, 0.5}}, "easeOutBack", true);
}

void LuckyItemToBuy::setItemToBuy(const Ref<Product>& product) {
  constexpr int MIDDLE = SIZE / 2;
  auto pack = std::dynamic_pointer_cast<VarloProduct>(product);
  // Only a VarloProduct has the fields read below, so any other product, or null, is refused
  // before anything is added. This method must run before show, which animates buyButton_.
  if (!pack) throw MorveskError("invalid product: " + logText(product));
  product_ = product;
  placeIcon(*offer_->addImage(VarloIconNames::getPromoIconName(pack->motionEquivalentCategory(), 5)), 220,
            MIDDLE, 132);
  offer_->addImage("ls-offer", {{X, 100}, {Y, 240}});
  offer_->addComp(make<PackAmounts>(320, 92), {{X, 120}, {Y, 246}})->set(*pack->money);
  if (pack->glimlets > 0) {
    const char* words = pack->glimlets == 1 ? "moreStar" : "moreStars";
    offer_->addText(320, 30, Dictio::upper(words, {{"stars", pack->glimlets}}), Fonts::BOOGALOO,
                    Lettering::line(22, {0x6B35A0, 0}), {{X, 120}, {Y, 335}});
  }
  offer_->addText(320, 60, pack->myPrice->label(), Fonts::BOOGALOO, Lettering::line(46, Lettering::ON_BLUE),
                  Lettering::around(MIDDLE, 406));
  buyButton_ =
      offer_->addComp(make<PlateButton>(Dictio::upper("Buy"), PlateStyle{.width = 300, .height = 88}),
                      Lettering::around(MIDDLE, 484), {{NAME, "buy"}, {CLICK, {this, &LuckyItemToBuy::buy}}});
}

void LuckyItemToBuy::movieEyeToFrame(int slot) {
  Point cell = LuckySpinPopup::cellOf(slot);
  // Dividing by the distance gives the same reach in every direction. Slot 0 lies at (-2, -2), so
  // far is 2.83 and the eyes move to about x = -6.4 and y = 22.9. The distance is never zero,
  // because each cell of the ring is two units from the middle on at least one axis.
  double far = std::hypot(cell.x, cell.y);
  setDynamics(eyes_, {{X, 9 * cell.x / far}, {Y, 30 + 10 * cell.y / far}});
}

void LuckyItemToBuy::beam(bool on) {
  // The sun has either the face with the beam or the watching face with its eyes, and these three
  // are switched together.
  beaming_->visible(on);
  watching_->visible(!on);
  eyes_->visible(!on);
}

void LuckyItemToBuy::flip(const char* picture, Callback<> done) {
  auto prize = addImage(picture, Lettering::around(SIZE / 2.0, 400), {{VISIBLE, false}});
  beam(true);
  // The prize picture pops up at 0.3 and has faded by 0.95. It is removed at 1.0, before done is
  // called, because done may start the next round.
  playSteps({
      {0.0, 0.25, sun_, {{ROTATION, -0.16}, {SCALE, 1.06}}, "easeOutCubic"},
      {0.25, 0.6, sun_, {{ROTATION, 0.12}}, "easeOutCubic"},
      {0.6, 1.0, sun_, {{ROTATION, 0}, {SCALE, 1}}, "easeOutBack"},
      {0.3, prize, {{VISIBLE, true}, {SCALE, 0.4}}},
      {0.3, 0.55, prize, {{SCALE, 1.5}}, "easeOutBack"},
      {0.6, 0.95, prize, {{Y, 500}, {ALPHA, 0}}, "easeInCubic"},
      {1.0,
       {this,
        [this, prize, done] {
          prize->removeFromParent(true);
          beam(false);
          done();
        }}},
  });
}

void LuckyItemToBuy::show() {
  Sounds::ME->stopMusic();
  Sounds::ME->playFx(SoundID::MIRSOLEN_LUCKYSPIN_DEAL);
  beam(true);
  // The offer becomes visible with alpha 0 in the same moment in which its fade begins, so it does
  // not flash up. By then the sun has sunk out of the window.
  playSteps({
      {0.2, 1.0, sun_, {{Y, SIZE + 260}}, "easeInBack"},
      {1.0, offer_, {{VISIBLE, true}, {ALPHA, 0}}},
      {1.0, buyButton_, {{SCALE, 0.5}, {ALPHA, 0}}},
      {1.0, 1.3, offer_, {{ALPHA, 1}}},
      {1.0, 1.3, glow_, {{ALPHA, 1}}},
      {1.1, 1.4, buyButton_, {{SCALE, 1}, {ALPHA, 1}}, "easeOutBack"},
  });
}

void LuckyItemToBuy::buy() {
  ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product_, "", {this, &StorePage::toDeals});
}

// --- the board

Point LuckySpinPopup::cellOf(int slot) {
  // Each side has four cards and leaves its last corner to the next side. Slot 0 is (-2, -2), slot
  // 3 is (1, -2), slot 4 is (2, -2), slot 8 is (2, 2) and slot 15 is (-2, -1). The slot must be
  // from 0 to 15, or the index into sides is out of range.
  double along = slot % 4 - 2;
  const Point sides[] = {{along, -2}, {2, along}, {-along, 2}, {-2, -along}};
  return sides[slot / 4];
}

void LuckySpinPopup::draww() {
  // The inner edges of the cards are 2 * 192 - 90 = 294 from the middle at the sides and 2 * 198 -
  // 95 = 301 above and below. The window reaches 280, so a change to one of these sizes must keep
  // it inside the ring.
  constexpr Point MIDDLE{BOARD_WIDTH / 2.0, 730}, CELL{192, 198};
  addWall("lspin-bg");
  board_ = addBoard();
  board_->addImage("lspin-sign", Lettering::around(MIDDLE.x, 110));
  board_->addDynamicText(520, 84, "luckOffer", true, Fonts::BOOGALOO,
                         Lettering::line(62, {0xFFEEAC, 0x124A1E}), Lettering::around(MIDDLE.x, 108));
  board_->addImage("lspin-board", Lettering::around(MIDDLE.x, MIDDLE.y), cutOut());
  luckyItemToBuy_ = board_->addComp<LuckyItemToBuy>(
      {{X, MIDDLE.x - LuckyItemToBuy::SIZE / 2}, {Y, MIDDLE.y - LuckyItemToBuy::SIZE / 2}});
  for (int slot = 0; slot < LuckySpinSession::SLOTS; ++slot) {
    Point cell = cellOf(slot);
    listItens_.push_back(
        board_->addComp<LuckyItem>({{X, MIDDLE.x + cell.x * CELL.x - LuckyItem::CARD_WIDTH / 2},
                                    {Y, MIDDLE.y + cell.y * CELL.y - LuckyItem::CARD_HEIGHT / 2}}));
    listItens_.back()->setItem(LuckySpinSession::ITEMS_PER_INDEX(slot));
  }
  back_ = addBackButton({this, &LuckySpinPopup::leave});
  // The player gets this button only in stopForever, when all prizes have been collected.
  hide(back_);
  Sounds::ME->playFx(SoundID::MIRSOLEN_LUCKYSPIN_START);
}

void LuckySpinPopup::startSpin(const Ref<LuckySpinSession>& session) {
  session_ = session;
  session->onBoard = true;
  // Must be read before the music of the spin starts, because dispose uses it to return to the
  // earlier music.
  musicBefore_ = Sounds::ME->getCurrentMusicId();
  luckyItemToBuy_->setItemToBuy(LuckySpinController::ME->productAt(session->spin->paymentItemIndex));
  Sounds::ME->playMusic(SoundID::MIRSOLEN_LUCKYSPIN_SPIN, {}, Sounds::LOOP);
  Sounds::ME->setMusicVolume(0.8);
  delayCall2({this, &LuckySpinPopup::run}, 0.7);
}

void LuckySpinPopup::run() {
  // Does not touch index_, so each round goes on from the card after the last stop.
  lap_ = 0;
  speedLoop_ = 0.03;
  Sounds::ME->setMusicVolume(0.8);
  step();
}

void LuckySpinPopup::step() {
  const auto& won = session_->collectables->collectItemsIndexes;
  int lit = index_;
  for (int slot = 0; slot < LuckySpinSession::SLOTS; ++slot) listItens_[slot]->active(slot == lit);
  luckyItemToBuy_->movieEyeToFrame(lit);
  // A lap is counted when the light passes from slot 15 to slot 0, so the first lap of a later
  // round may be a partial one. In the first round, with slot 5 as the target, the light stops
  // after 2 * 16 + 5 = 37 moves.
  bool stops = lap_ >= LAPS_TO_WIN && lit == (won.empty() ? session_->spin->paymentItemIndex : won.front());
  index_ = (index_ + 1) % LuckySpinSession::SLOTS;
  if (index_ == 0) ++lap_;
  // The exchange waits for the current time and stores a longer one for the next move. Over those
  // 37 moves the wait grows from 0.03 to 0.12 seconds, about 2.8 seconds in all.
  if (!stops)
    return void(delayCall2({this, &LuckySpinPopup::step}, std::exchange(speedLoop_, speedLoop_ + 0.0025)));

  Sounds::ME->setMusicVolume(0.2);
  listItens_[lit]->slotWinner();
  if (won.empty()) {
    stopForever();
  } else {
    stopOnMoney(lit);
  }
}

void LuckySpinPopup::stopOnMoney(int slot) {
  Sounds::ME->playFx(SoundID::MIRSOLEN_LUCKYSPIN_PRIZE);
  // Read before collectNext, so that the picture belongs to the prize at which the light stands.
  // That call has to take the first index off the list, or the next round would stop at the same
  // card.
  bool coins = session_->payout().hasCoin();
  LuckySpinController::ME->collectNext();
  // Runs when the sun has finished throwing. The slot is captured by value, because index_ has
  // already moved on.
  Callback<> next{this, [this, slot] {
                    listItens_[slot]->turnOff();
                    run();
                  }};
  if (coins) {
    luckyItemToBuy_->playCoins(next);
  } else {
    luckyItemToBuy_->playCash(next);
  }
}

// Ends the spin. The fireworks are kept in a member, start about half a second apart and are
// dropped in dispose.
void LuckySpinPopup::stopForever() {
  auto& random = *Random::ME;
  for (int i = 0, count = random.below(16); i < count; ++i) {
    fireworks_.push_back(make<CommonParticle>("leprechaumFireworks", board_.get(), 150 + random.below(720),
                                              250 + random.below(800)));
    fireworks_.back()->start(0.3, i * 0.5 + random.next() * 0.1);
  }
  LuckySpinController::ME->finish();
  show(back_);
  delayCall2({luckyItemToBuy_.get(), &LuckyItemToBuy::show}, 2);
}

/// As on the other pages of the store, the arrow leads to the deals, and the back key out of the store.
void LuckySpinPopup::leave(Object*, const Touch* touch) {
  // A null touch stands for the back key.
  if (touch) {
    toDeals();
  } else {
    navigator()->releaseSecondary(&Screens::ME->LUCKY_SPIN);
  }
  FeatureItemsController::ME->update();
}

void LuckySpinPopup::dispose() {
  // The exchange makes a second call skip this block, and a page on which no spin was started
  // leaves the music alone. The controller is asked to finish only if it still holds this session,
  // which is the case when the page closes before stopForever.
  if (auto session = std::exchange(session_, nullptr)) {
    destroyDelayedCalls();
    if (LuckySpinController::ME->session() == session) tried([] { LuckySpinController::ME->finish(); });
    Sounds::ME->returnToMusic(musicBefore_);
    Sounds::ME->setMusicVolume(0.6);
  }
  fireworks_.clear();
  StorePage::dispose();
}

void LuckySpinPopupController::start(const Value::List& carry) {
  // The base class has to run first, because comp needs the page. The controller must already have
  // a session, since startSpin uses it without a check.
  PlainScreenController::start(carry);
  comp<LuckySpinPopup>()->startSpin(LuckySpinController::ME->session());
}

}  // namespace varlo
