/*
 * Shows how full the piggy bank is, sells its content and plays the payout. Normally onUpdate
 * reads the jar of the controller, but from a successful purchase until the coins have arrived it
 * shows broken_, a snapshot of what was bought. Control then runs from buy through burst and
 * payOut back to update. Meanwhile keptBack_ remembers the coins locked in the HUD, so that
 * dispose can unlock them if the card goes away before payOut.
 */
#include "varlo/hud/live/offers/zivovo_card.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/money_motion.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

// The smallest fill that can be bought. The notice in buy has its "20%" written out, so both must
// be changed together.
constexpr double BREAKABLE = 0.2;
constexpr int FISH_X = 146, FISH_Y = 154;

// The picture and the sound for one range of the fill, which begins at the fraction from.
struct FishSize {
  double from;
  const char* picture;
  const char* sound;
};

const FishSize& fishOf(double fraction) {
  static constexpr FishSize SIZES[] = {{0.8, "zivovo_full", CommonSoundID::PURCHASE_COLLECT_BIG},
                                       {0.4, "zivovo_mid", CommonSoundID::PURCHASE_COLLECT_MED},
                                       {0, "zivovo_empty", CommonSoundID::PURCHASE_COLLECT_SMALL}};
  // The entries must go from full to empty, and a limit belongs to the fuller one: 0.8 gives
  // "zivovo_full", 0.79 "zivovo_mid" and 0.39 "zivovo_empty". The last limit is not compared, so
  // the last entry takes whatever remains.
  return SIZES[fraction >= SIZES[0].from ? 0 : fraction >= SIZES[1].from ? 1 : 2];
}

// Takes the first product of its category. The result is null when there are no products, when the
// category is empty or when the item has another type.
Ref<VarloProduct> jarProduct() {
  if (!Products::ME) return nullptr;
  auto jars = Products::ME->getPurchaseItems(VarloProduct::ZIVOVO);
  return jars.empty() ? nullptr : std::dynamic_pointer_cast<VarloProduct>(jars.getFirst());
}

}  // namespace

void ZivovoFeatureCard::build() {
  setBackground("feature_zivovo_bg");
  // This is only a holder that swings between 148 and 160. The picture inside can therefore be
  // exchanged or removed without disturbing the tween.
  fish_ = backgroundImg->addComp({{X, FISH_X}, {Y, FISH_Y - 6}});
  MTween->to(fish_, 1.2, {{Y, FISH_Y + 6}, {REVERSE, true}, {REPEAT_COUNT, 0}}, "easeInOut", true);
  motionMoney3d_ = addComp<MotionMoney3d>();
  ZivovoController::ME->ZIVOVO_UPDATE_EVENT.listen({this, [this] { update(); }});
}

void ZivovoFeatureCard::onUpdate() {
  const auto& jar = ZivovoController::ME->jar();
  auto product = jarProduct();
  if (!jar || !product) return drop();
  // While broken_ has a value it wins over the jar, which may already be counting for the next
  // purchase.
  auto savings = broken_.value_or(Savings{jar->coins, jar->coinTopping, jar->loadFraction()});
  fish_->removeChildren(0, -1, true);
  // During the burst the holder stays empty, and the particles take the place of the fish.
  if (!broken_) fish_->addImage(fishOf(savings.fraction).picture, {{CENTER_PIVOTS, true}});
  addTitle(Dictio::upper("zivovo"));
  addFill(savings);
  addPrice(*product, savings.fraction >= BREAKABLE);
  // The area is added even below the minimum, because buy answers such a tap with a notice. During
  // the payout there is none, so the content already bought is not offered again.
  if (!broken_) addTapArea({this, [this, product, savings] { buy(product, savings); }});
}

void ZivovoFeatureCard::addFill(const Savings& savings) {
  constexpr int WIDE = 230;
  bool full = savings.fraction >= 1;
  // The cast cuts the decimals off, so 0.999 reads 99% and not 100% before the bank is full.
  auto percent = std::to_string(static_cast<int>(savings.fraction * 100)) + "%";
  contentHolder->addComp(make<MoneyLine>(StatsMoney::makeCoins(savings.coins), 56),
                         {{X, LEFT + WIDE / 2}, {Y, 130}});
  contentHolder->addComp(
      make<CardBar>(WIDE, 40, savings.fraction, full ? percent + " " + Dictio::upper("zivovoFull") : percent),
      {{X, LEFT}, {Y, 184}});
  // The capacity is of interest only as long as something is missing.
  if (full) return;
  addLine({LEFT, 230, WIDE, 42}, Dictio::upper("Max") + " " + TextUtils::formatNumber(savings.capacity), 26,
          GOLDEN);
}

void ZivovoFeatureCard::addPrice(const VarloProduct& product, bool canBuy) {
  constexpr double X0 = 530, WIDE = 210;
  auto look = canBuy ? PlateButton::Look::UP : PlateButton::Look::OFF;
  contentHolder->addObject(PlateButton::plate(WIDE, 136, PlateStyle::GREEN, look), {{X, X0}, {Y, 88}});
  addLine({X0 + 14, 98, WIDE - 28, 54}, Dictio::upper(canBuy ? "break" : "fillingup"), 36);
  addLine({X0 + 14, 150, WIDE - 28, 56}, priceOf(product), 38, GOLDEN);
  if (!canBuy) contentHolder->addImage("zivovo_lock", Lettering::around(X0 + WIDE - 12, 208));
  // The number is aligned to the right and ends at 635, and the star is centred at 657, so they
  // stay side by side for any number of digits.
  addLine({X0, 230, WIDE / 2, 42}, "+" + std::to_string(product.glimlets), 28, GOLDEN, "right");
  contentHolder->addImage("zivovo_star", Lettering::around(X0 + WIDE / 2 + 22, 251));
}

/// Buys the content of the piggy bank. The card changes only after a successful purchase.
void ZivovoFeatureCard::buy(const Ref<VarloProduct>& product, const Savings& savings) {
  if (savings.fraction < BREAKABLE) {
    return hud<NoticeServices>()->addHudMessage(Dictio::upper("zivovonotloaded"),
                                                Dictio::upper("minimum") + " 20%", {}, true);
  }
  // Holds a copy of the savings, so the burst pays out the amounts seen at the tap. The card may
  // have been disposed of by the time the payment ends, hence the second test.
  Callback<> callBackBuy{this, [this, savings] {
                           if (ProcessPaymentController::ME->sucess && !isDisposed()) burst(savings);
                         }};
  ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product, "", callBackBuy);
}

/// Lets the piggy bank burst. Its coins have been booked already, but the counter shows them only when they
/// have flown there.
void ZivovoFeatureCard::burst(const Savings& savings) {
  // Must be set before update(), which otherwise would draw the fish and the tap area again.
  broken_ = savings;
  // The argument also sets keptBack_, the amount that dispose has to unlock.
  hud()->lock("ZivovoFeatureCard", 0, keptBack_ = savings.coins);
  hud()->update();
  update();
  splinters_.clear();
  for (const char* effect : {"zivovoFlushA", "zivovoFlushB"}) {
    splinters_.emplace_back(make<CommonParticle>(effect, this, FISH_X, FISH_Y))->start(1);
  }
  playSteps({
      {0.8, {this, [sound = fishOf(savings.fraction).sound] { Sounds::ME->playFx(sound); }}},
      {1.0, {this, &ZivovoFeatureCard::payOut}},
  });
}

void ZivovoFeatureCard::payOut() {
  // Cleared before the flight begins, so a dispose during the flight does not unlock the coins any
  // more.
  keptBack_ = 0;
  motionMoney3d_->playMotion(StatsMoney::makeCoins(broken_->coins), {this, [this] {
                                                                       // The reset must precede the update, which then
                                                                       // returns to the jar of the controller with its fish
                                                                       // and its tap area.
                                                                       broken_.reset();
                                                                       update();
                                                                     }});
}

void ZivovoFeatureCard::dispose() {
  // The exchange leaves 0 behind, so a second call does not unlock the same coins again.
  if (keptBack_) hud()->unlock("ZivovoFeatureCard", 0, std::exchange(keptBack_, 0));
  FeatureCard::dispose();
}

}  // namespace varlo
