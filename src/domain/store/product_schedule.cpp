/*
 * Reads the store's limited offers and works out what is left of them. Reading a message also
 * starts the clock of its `Countdown`, so the remaining time can be asked for at any later moment.
 * `ProductSchedule` and `PaymentLimitedPromo` carry only product ids; the products themselves come
 * from a product list.
 */
#include "domain/store/product_schedule.h"

#include "qorbin/log/utils.h"

namespace domain {

void Countdown::fields(Fields& f, const char* name) {
  f.int32(name, seconds_);
  if (f.reading()) since_ = Clock();
}
// The cast drops the fraction: 10 seconds after 3.4 have passed give 6, and after 10.4 they give
// 0, not -1.
std::int64_t Countdown::secondsToExpire() const {
  return static_cast<std::int64_t>(static_cast<double>(seconds_) - since_.seconds());
}

void PaymentBonus::fields(Fields& f) {
  f.int32("bonusPercent", bonusPercent);
  f.date("limitDate", limitDate);
  left.fields(f, "secondsToGo");
}

void ProductScheduleDetails::fields(Fields& f) {
  f.text("id", id);
  left.fields(f, "secondsToExpire");
}

// The order of `products` decides, not that of the two details. The product found is changed: it
// keeps the details for later display of its time.
Ref<Product> ProductSchedule::filter(const LinkedList<Ref<Product>>& products) const {
  for (const auto& product : products) {
    for (const auto& details : {firstDetails, featureDetails}) {
      if (!details || details->id != product->id()) continue;
      product->scheduleDetails = details;
      return product;
    }
  }
  throw MorveskError("no product is scheduled");
}

void ProductSchedule::fields(Fields& f) {
  f.object("first", firstDetails);
  f.object("feature", featureDetails);
}

Ref<Product> PaymentLimitedPromo::product() const {
  return Products::ME ? Products::ME->getById(id) : nullptr;
}

// With both limits or none, `timePromo()` and `stockPromo()` are both false, so such a promotion
// never runs.
bool PaymentLimitedPromo::running() const {
  return hot && ((timePromo() && remainingSeconds() > 0) || (stockPromo() && availableStock > 0));
}

void PaymentLimitedPromo::fields(Fields& f) {
  f.int32("promo", promo);
  f.text("id", id);
  f.int32("multiplier", multiplier);
  f.int32("startingStock", startingStock);
  left.fields(f, "secondsToEnd");
  f.int32("secondsAfterLastPayment", secondsAfterLastPayment);
  f.int32("availableStock", availableStock);
  f.boolean("hot", hot);
  // Must come before the clamp below: a stock of 100 with -3 available counts 103 purchases.
  purchasedStock = std::int64_t{startingStock} - availableStock;
  availableStock = std::max(availableStock, 0);
  // A promotion must be limited either in time or in number. If it has both limits or none, only log that.
  // Throwing would keep the rest of the server's answer from being read.
  if (f.reading() && timePromo() == stockPromo()) Utils::logError(MorveskError(toString()), false);
}

std::string PaymentLimitedPromo::toString() {
  auto promoted = product();
  return "PaymentLimitedPromo[" + (promoted ? promoted->toString() : "null") +
         ",running=" + logText(running()) + "]";
}

// Without a previous message, all players in `list` count as new.
void PaymentLimitedPromoPayers::filter(const PaymentLimitedPromoPayers* previous) {
  filteredList = list;
  if (previous) filteredList.removeAll(previous->list);
}
std::string PaymentLimitedPromoPayers::toString() {
  return "PaymentLimitedPromoPayers[" + std::to_string(list.size()) + "," +
         std::to_string(filteredList.size()) + "]";
}

}  // namespace domain
