#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "host/backend.h"

namespace host {

/// The store of the app with many rooms. Handles purchases from the payment until the money has arrived.
/// Other features can react to each purchase:
///
///   backend.the<Shop>().onBought(
///       [this](const Shop::Sale& sale) { addStars(sale.player, sale.product.glimlets()); });
class Shop {
 public:
  struct Product {
    std::string category;
    int item;  ///< unique number
    int cash;
    int coins;
    double price;   ///< price in US dollars
    int stars = 0;  ///< VIP level of the product
    std::string titleKey = "";

    std::string id() const;  ///< such as "varlo.coins.4"
    /// VIP stars for the purchase: one for each dollar.
    int glimlets() const { return static_cast<int>(price + 0.5); }
  };
  struct Sale {
    int player;
    const Product& product;
    std::int64_t number;  ///< unique number
    std::int64_t paid;    ///< when it was paid, in seconds since 1970
    int jar;              ///< the coins that were in the piggy bank, if the player has bought them
  };

  explicit Shop(Backend& backend);

  /// Adds a product to the store's catalogue, which must be complete before the first request. The money of a
  /// "GIFT" is for a friend, so the buyer does not get it.
  void stock(Product product) { catalogue_.push_back(std::move(product)); }
  /// The product with that number, or null.
  const Product* find(int item) const;
  const Product& dealOfTheDay() const;
  /// Sets the function that returns how many coins are in a player's piggy bank. The store calls it when he
  /// buys these coins.
  void sellJar(std::function<std::int64_t(int player)> coins) { jar_ = std::move(coins); }

  /// Registers a function that is called once for each purchase, when the buyer has received his coins and
  /// cash. For a "GIFT" to a friend, it is called after the payment.
  void onBought(std::function<void(const Sale&)> hook) { bought_.push_back(std::move(hook)); }
  /// Adds a handler that tells the app the current offers. The app asks for them before it opens the store,
  /// and after each purchase.
  void onUpdate(Backend::Handler handler) { updates_.push_back(std::move(handler)); }

  /// Marks the purchases, of either program, after which nothing has to follow. This keeps the search for the
  /// others fast, however many the player has made.
  void finishPurchases(int player);

 private:
  void tellCatalogue(Reply& reply) const;
  void tellSchedule(Reply& reply) const;
  void validate(const PlayerRequest& request, Reply& reply);
  void noteSale(int player, const Product& product);
  void matchJar(int player, const PlayerChange& change);
  void complete(int player);

  Backend& backend_;
  Database& database_;
  std::vector<Product> catalogue_;
  std::function<std::int64_t(int)> jar_;
  std::vector<std::function<void(const Sale&)>> bought_;
  std::vector<Backend::Handler> updates_;
};

}  // namespace host
