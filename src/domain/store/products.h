#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "domain/money/stats_money.h"
#include "domain/store/currency.h"
#include "engine/data/dto.h"
#include "qorbin/collections/hashtable.h"

namespace domain {

class ProductScheduleDetails;

/// The price of a product in a currency.
class ProductPrice : public ReplyDto {
 public:
  ProductPrice() = default;
  /// A price in US dollars.
  explicit ProductPrice(double priceInUSD);

  const Currency* currency = &Currency::USD();
  double price = 0;
  double priceInUSD = 0;
  /// the price in thousandths of a dollar, euro and so on; in millionths when the price is from Google's
  /// store
  std::int64_t microPrice = 0;

  virtual std::string label() const { return Currency::format(price, offset_, *currency); }
  /// Writes the crossed-out price like the real one: `adjustOriginalLabel("$4.99", 4990, 9990)` returns
  /// "$9.99". Both numbers must have the same unit, here thousandths of a dollar.
  static std::string adjustOriginalLabel(const std::string& label, std::int64_t price,
                                         std::int64_t originalPrice);

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::int32_t offset_ = 0;  ///< how many decimals the price shows; see `TextUtils::formatNumber`
};

/// Something that can be bought.
class Product : public ReplyDto {
 public:
  static constexpr std::string_view GIFT = "GIFT";
  static constexpr std::string_view LUCKYSPIN = "LUCKYSPIN";
  /// Gifts that the player has paid for but could not send are counted in integer flags, so that he can send
  /// them later. The flag's number is this constant plus the gift's item number.
  static constexpr int SPARE_GIFT_OFFSET = 43000;

  std::int32_t item = 0;
  Ref<StatsMoney> money = make<StatsMoney>();  ///< the money that the purchase gives
  std::string category;
  std::string titleKey;
  std::string url;
  Ref<ProductPrice> myPrice;  ///< the price for this player; null until `loadMyPrice`
  std::int32_t stars = 0;     ///< for a VIP pack: only players of exactly this VIP level can buy it
  Ref<ProductScheduleDetails> scheduleDetails;
  LinkedList<Ref<ProductPrice>> prices;
  std::string storeId;  ///< the product's id in the platform's store

  const std::string& id() const { return id_; }
  /// Also sets the store's id.
  void id(std::string id) {
    id_ = std::move(id);
    storeId = id_;
  }

  std::string title() const;
  double coinsEquivalentPerPrice() const;
  /// Chooses the price in the player's currency, or in dollars if there is none.
  void loadMyPrice();

  void fields(Fields& f) override;
  std::string toString() final { return std::string(classOf(*this)) + "[" + toStringLoad() + "]"; }

 protected:
  Product() = default;
  virtual std::string toStringLoad();

 private:
  std::string id_;
  bool pricesLoaded_ = false;
};

class VarloProduct : public Product {
 public:
  static constexpr std::string_view COINS = "COINS", CASH = "CASH", COMBO = "COMBO", FEATURE = "FEATURE",
                                    FIRST = "FIRST", ZIVOVO = "ZIVOVO", VIP = "VIP";

  std::int32_t glimlets = 0;  ///< VIP stars that the purchase gives
  std::int32_t offtag = 0;
  bool locked = false;  ///< whether the player has too few VIP stars to buy this product

  /// The kind of money that the product gives: `COINS`, `CASH`, or `COMBO` for both.
  std::string_view motionEquivalentCategory() const;
  std::string numberTitle() const { return numbers(1); }
  std::string doubledNumberTitle() const { return numbers(2); }

  void fields(Fields& f) override;

 protected:
  std::string toStringLoad() override;

 private:
  std::string numbers(int times) const;
};

/// All products, in the server's order.
class Products : public ReplyDto {
 public:
  static inline Current<Products> ME;

  LinkedList<Ref<Product>> list;

  LinkedList<Ref<Product>> getPurchaseItems(std::string_view category) const;
  /// Returns the smallest product of a category: the one that gives the player the least money. Null when the
  /// category is empty.
  Ref<Product> getBaseProduct(std::string_view category) const;
  Ref<Product> getById(std::string_view id) const;
  /// Finds a product by the store's id, or else by its own id.
  Ref<Product> getByStoreId(std::string_view id) const;
  std::vector<std::string> getStoreIds() const { return list.select(&Product::storeId); }

  /// Chooses the price of each product for this player. A product without a price is reported, and the other
  /// products still get their prices.
  void loadMyPrices();
  /// Reports an error for each product that has no price.
  void validatePrices() const;

  void fields(Fields& f) override;
  std::string toString() override { return "Products[" + std::to_string(list.size()) + "]"; }
};

/// A product for phones. It has one price, and an id for each store.
class MobProduct : public ReplyDto {
 public:
  std::int32_t item = 0;
  std::string id;
  Ref<StatsMoney> money;
  std::string category;
  double usdPrice = 0;
  std::string titleKey;
  std::string appleStoreId;
  std::string googleStoreId;
  std::int32_t stars = 0;

  void fields(Fields& f) override;
};

class MobProducts : public ReplyDto {
 public:
  LinkedList<Ref<MobProduct>> list;

  void fields(Fields& f) override { f.objects("list", list); }
  std::string toString() override { return "MobProducts[" + std::to_string(list.size()) + "]"; }
};

}  // namespace domain
