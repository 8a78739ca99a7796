#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "host/desk.h"

namespace host {

/// The store of the app with many rooms: its catalogue, and each purchase from the payment to its money.
///
///   desk.the<Shop>().onBought([this](const Shop::Sale& sale) { addStars(sale.player, sale.product.glimlets()); });
class Shop {
 public:
  struct Product {
    std::string category;
    int item;  ///< its own number among all products
    int cash;
    int coins;
    double price;   ///< in US dollars
    int stars = 0;  ///< the VIP level that it belongs to
    std::string titleKey = "";

    std::string id() const;  ///< "varlo.coins.4"
    /// VIP stars: one for each dollar.
    int glimlets() const { return static_cast<int>(price + 0.5); }
  };
  struct Sale {
    int player;
    const Product& product;
    std::int64_t number;  ///< tells it from all other sales
    std::int64_t paid;    ///< when, in seconds since 1970
  };

  explicit Shop(Desk& desk);

  /// Adds to the catalogue, before anybody has come. The buyer of a "GIFT" does not get its money.
  void stock(Product product) { catalogue_.push_back(std::move(product)); }
  /// Null for an item that is not sold.
  const Product* find(int item) const;
  const Product& dealOfTheDay() const;
  /// How many coins a player's piggy bank holds. Its product has no money of its own.
  void sellJar(std::function<std::int64_t(int player)> coins) { jar_ = std::move(coins); }

  /// Once for each purchase, when it is complete: its money has arrived on the player's balance, so the app
  /// will never book it again. A gift is complete when it is paid.
  void onBought(std::function<void(const Sale&)> hook) { bought_.push_back(std::move(hook)); }
  /// Adds to the answer when the app asks for the store's state: before its store opens, and after a purchase.
  void onUpdate(Desk::Handler handler) { updates_.push_back(std::move(handler)); }

 private:
  void tellCatalogue(Reply& reply) const;
  void tellSchedule(Reply& reply) const;
  void validate(const Visit& visit, Reply& reply);
  void noteSale(int player, const Product& product);
  void matchJar(int player, const PlayerChange& change);
  void complete(int player);

  Desk& desk_;
  Database& database_;
  std::vector<Product> catalogue_;
  std::function<std::int64_t(int)> jar_;
  std::vector<std::function<void(const Sale&)>> bought_;
  std::vector<Desk::Handler> updates_;
};

}  // namespace host
