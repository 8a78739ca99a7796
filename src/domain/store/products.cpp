/*
 * Reads the store's products, chooses the price that this player sees, and finds products by id or
 * category. `Products::fields` reads the list and, if the player's currency is known, goes on to
 * `loadMyPrices`; otherwise that call has to follow later. Each product chooses its price only
 * once, and it may change the currency in the shared `PlayerInfo`.
 */
#include "domain/store/products.h"

#include <cmath>

#include "domain/player/player_info.h"
#include "domain/store/product_schedule.h"
#include "domain/texts/dictio.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"

namespace domain {

namespace {

/// Remembers that a missing price was logged, so that it is logged only once.
struct PriceProblem : Object {
  static inline Singleton<PriceProblem> ME;
  bool met = false;
};

constexpr const char* DIGITS = "0123456789";
bool isDigit(char c) { return c >= '0' && c <= '9'; }

/// Digits and separators.
struct NumberPart {
  std::string prefix;
  std::string number;
  std::string suffix;
};

// Cuts at the first and the last digit, so separators between them stay in the number: "US$
// 1,299.00 *" gives "US$ ", "1,299.00" and " *". A label without digits becomes the prefix, with
// an empty number.
NumberPart numberOf(const std::string& label) {
  auto first = label.find_first_of(DIGITS);
  if (first == std::string::npos) return {label, "", ""};
  auto end = label.find_last_of(DIGITS) + 1;
  return {label.substr(0, first), label.substr(first, end - first), label.substr(end)};
}

}  // namespace

ProductPrice::ProductPrice(double priceInUSD) : priceInUSD(priceInUSD) {
  if (priceInUSD == 0) return;
  price = priceInUSD;
  offset_ = 100;
  // Rounds, because a product such as 4.99 * 1000 may lie just below the whole number, and a cast
  // would cut it off.
  microPrice = std::llround(price * 1000);
}

std::string ProductPrice::adjustOriginalLabel(const std::string& label, std::int64_t price,
                                              std::int64_t originalPrice) {
  auto [prefix, number, suffix] = numberOf(label);
  if (number.empty()) return label;
  // `price` may have more digits than its label: 990000 for "0.99". Leave out as many digits of the old,
  // crossed-out price: 4950000 becomes "4.95".
  std::size_t shown = 0;
  // Leading zeros do not count, since `std::to_string(price)` has none either: "0.99" shows 2
  // digits, "4.99" shows 3.
  for (char c : number) shown += isDigit(c) && (c != '0' || shown > 0);
  std::size_t counted = std::to_string(price).size();

  std::string text = std::to_string(std::max<std::int64_t>(originalPrice, 0));
  // For 990000 and "0.99", 6 - 2 = 4 digits go, so "4950000" becomes "495". The inner minimums
  // keep the unsigned subtractions from wrapping around when the label shows more digits than the
  // price has, or when the old price is short.
  text.resize(text.size() - std::min(text.size(), counted - std::min(counted, shown)));
  // How many digits follow the last separator. Fewer than three are decimals. Three are no decimals but a
  // group of thousands, as in "1,000".
  std::size_t decimals = number.size() - 1 - std::min(number.find_last_not_of(DIGITS), number.size() - 1);
  // Decimals need a digit before them. With two decimals at least 3 digits are kept, so "5"
  // becomes "005" and later "0.05".
  std::size_t least = decimals < 3 ? decimals + 1 : 1;
  if (text.size() < least) text.insert(0, least - text.size(), '0');

  // Puts the label's separators into the digits, from the right. `fromEnd` also counts the
  // separators already inserted, so positions in both strings agree: "249900" with the label
  // "1,299.00" becomes "2499.00", then "2,499.00". A separator that would have no digit before it
  // is left out.
  for (std::size_t fromEnd = 0; fromEnd < number.size(); ++fromEnd) {
    char mark = number[number.size() - 1 - fromEnd];
    if (!isDigit(mark) && fromEnd < text.size()) text.insert(text.size() - fromEnd, 1, mark);
  }
  text = prefix + text + suffix;
  Utils::log("PRODUCTPRICE::ADJUST " + label + " " + std::to_string(price) + "/" +
             std::to_string(originalPrice) + " " + text);
  return text;
}

void ProductPrice::fields(Fields& f) {
  std::string code = currency->code;
  f.text("currency", code);
  // `loadMyPrice` compares currencies by address, so the pointer must come from `Currency`, not
  // from a copy.
  currency = &Currency::resolve(code);
  f.float32("price", price);
  f.int32("offset", offset_);
  // Writing leaves `microPrice` alone, because it may hold the store's own unit.
  if (f.reading()) microPrice = std::llround(price * 1000);
}

std::string ProductPrice::toString() {
  return std::string(classOf(*this)) + "[" + label() + "," + numberToText(priceInUSD) + "," +
         currency->toString() + "," + numberToText(price) + "," + std::to_string(offset_) + "]";
}

std::string Product::title() const { return Dictio::get(titleKey); }
double Product::coinsEquivalentPerPrice() const {
  // Also prevents a division by zero. The result is per unit of the player's currency, so compare
  // it only between products priced in the same currency.
  if (!myPrice || myPrice->price == 0) throw MorveskError("no price for " + id_);
  return static_cast<double>(money->coinsEquivalent()) / myPrice->price;
}

void Product::loadMyPrice() {
  // The flag is set before anything can throw, so a second call does nothing even if the first one
  // failed.
  if (std::exchange(pricesLoaded_, true)) return;
  auto& wanted = PlayerInfo::ME->currency;
  auto in = [&](const Currency* currency) {
    return prices.findAny(
        [&](const Ref<ProductPrice>& price) { return price && price->currency == currency; });
  };
  auto usd = in(&Currency::USD());
  auto own = in(wanted);
  if (!usd || !own) {
    bool first = !std::exchange(PriceProblem::ME->met, true);
    std::string name = wanted ? wanted->toString() : "null";
    if (!usd) {
      throw MorveskError(id_ + " usdPrice:null myPricee:" + (own ? own->toString() : "null") +
                         " PlayerInfo.ME.currency:" + name);
    }
    if (first) Utils::log("Currency not mapped:" + name);
    // `wanted` is a reference, so this changes the player's currency itself. Products loaded
    // afterwards look for dollars straight away.
    wanted = &Currency::USD();
    own = usd;
  }
  myPrice = own;
  myPrice->priceInUSD = usd->price;
}

void Product::fields(Fields& f) {
  f.int32("item", item);
  std::string newId = id_;
  f.text("id", newId);
  // Goes through the setter so that `storeId` follows the id. When writing, a `storeId` that was
  // set separately is kept.
  if (f.reading()) id(newId);
  f.text("url", url);
  f.objects("prices", prices);
  f.text("titleKey", titleKey);
  f.object("money", money);
  // Other methods use `money` without checking it, for example `getBaseProduct` and
  // `toStringLoad`.
  if (!money) money = make<StatsMoney>();
  f.text("category", category);
}

std::string Product::toStringLoad() {
  return std::to_string(item) + "," + money->text() + "," + category + "," + id_ + "/" + storeId + "," +
         std::to_string(stars) + (scheduleDetails ? " " + scheduleDetails->toString() : "") +
         (myPrice ? " " + myPrice->toString() : "");
}

std::string_view VarloProduct::motionEquivalentCategory() const {
  // A product that gives neither cash nor coins also counts as `COINS`.
  if (money->cash > 0) return money->coins > 0 ? COMBO : CASH;
  return COINS;
}

std::string VarloProduct::numbers(int times) const {
  auto kind = motionEquivalentCategory();
  auto amount = [times](double value) { return TextUtils::formatNumber(value * times); };
  if (kind == CASH) return amount(money->cash);
  if (kind == COINS) return amount(money->coins);
  return amount(money->cash) + "+" + amount(money->coins);
}

void VarloProduct::fields(Fields& f) {
  Product::fields(f);
  f.int32("glimlets", glimlets);
  f.int32("offtag", offtag);
  f.int32("stars", stars);
}
std::string VarloProduct::toStringLoad() {
  return Product::toStringLoad() + "," + std::to_string(glimlets) + "," + std::to_string(offtag);
}

LinkedList<Ref<Product>> Products::getPurchaseItems(std::string_view category) const {
  // `retain` removes items in place, so without the clone this query would shrink the store's own
  // list.
  return list.clone().retain([&](const Ref<Product>& product) { return product->category == category; });
}

Ref<Product> Products::getBaseProduct(std::string_view category) const {
  auto items = getPurchaseItems(category);
  // Among products of equal worth the first in the server's order wins.
  auto least =
      std::ranges::min_element(items, {}, [](const auto& item) { return item->money->coinsEquivalent(); });
  return least == items.end() ? nullptr : *least;
}

Ref<Product> Products::getById(std::string_view id) const {
  return list.findAny([&](const Ref<Product>& product) { return product->id() == id; });
}
Ref<Product> Products::getByStoreId(std::string_view id) const {
  auto found = list.findAny([&](const Ref<Product>& product) { return product->storeId == id; });
  return found ? found : getById(id);
}

void Products::loadMyPrices() { list.applySafe(&Product::loadMyPrice); }
// Call this after `loadMyPrices`; before it, `myPrice` is still null and products are reported for
// no reason.
void Products::validatePrices() const {
  for (const auto& product : list) {
    if (!product->myPrice) Utils::logError(MorveskError("item price not set:" + product->toString()), false);
  }
}

void Products::fields(Fields& f) {
  f.objects("list", list);
  if (!f.reading()) return;
  // The lookups and the price loading use each entry without a null check.
  list.retain([](const Ref<Product>& product) { return product != nullptr; });
  // Without a known currency, `loadMyPrice` would settle on dollars, store them as the player's
  // currency and not choose again.
  if (PlayerInfo::ME->currency) loadMyPrices();
}

// Unlike in `Product::fields`, a missing `money` is not replaced here, so check it before use.
void MobProduct::fields(Fields& f) {
  f.int32("item", item);
  f.text("id", id);
  f.object("money", money);
  f.text("category", category);
  f.float32("usdPrice", usdPrice);
  f.text("titleKey", titleKey);
  f.text("appleStoreId", appleStoreId);
  f.text("googleStoreId", googleStoreId);
  f.int32("stars", stars);
}

}  // namespace domain
