#pragma once

#include "domain/navigation/screens.h"
#include "domain/store/product_schedule.h"
#include "qorbin/time/utimer.h"

namespace domain {

/// A HUD that shows the store's offers: on the store button, and in the limited promotion's popup.
class OfferServices {
 public:
  virtual void updatePaymentLimitedPromo(const PaymentLimitedPromo& promo) = 0;
  virtual void notifyPaymentLimitedPromoPayers(const PaymentLimitedPromoPayers& payers) = 0;
  /// Updates the offers on the store button.
  virtual void updateStoreLabels() = 0;

 protected:
  ~OfferServices() = default;
};

/// Keeps the store's state up to date. A store screen uses `pretask`, so it opens with new products, or with
/// the old ones if the server does not answer.
class ProductController : public Object {
 public:
  static inline Singleton<ProductController> ME;
  ProductController();

  // The server's messages.
  void storeUpdated(const Ref<StoreUpdated>&);
  void paymentBonus(const Ref<PaymentBonus>& bonus);
  void productSchedule(const Ref<ProductSchedule>& schedule);
  void paymentLimitedPromo(const Ref<PaymentLimitedPromo>& promo);
  void paymentLimitedPromoPayers(const Ref<PaymentLimitedPromoPayers>& payers);

  /// Asks the server for the store's current offers.
  void updateStore();
  /// Call this when the request for the store's state could not be delivered. It is sent again later, but the
  /// store opens now, with the old products.
  void storeUpdateFailed() { pretask.invoke(); }
  /// Call this when a page with a special offer has opened, such as the store. While it is open, the server
  /// is asked regularly whether the offer still runs.
  void notifyPaymentLimitedPromoScreen(Screen* page = nullptr);

  InvocationPreTaskBean pretask;

 private:
  void awaitNextDeal();
  void refreshPromo();

  Ref<UTimer> dealEnds_;
  Weak<Screen> promoPage_;
  /// the next request for the promotion's state is planned, so do not plan another one
  bool waitingCallback_ = false;
};

/// Finds special products in the catalogue: the deal of the day and the VIP packs.
class ProductsController : public Object {
 public:
  static inline Singleton<ProductsController> ME;

  /// Called when the server has sent its catalogue of products.
  void execute(const Ref<Products>& products);

  /// The deal of the day.
  Ref<VarloProduct> resolveDeal() const;
  /// The deal of the day. Null when the server has not chosen one.
  Ref<VarloProduct> findDeal() const;
  /// The VIP pack for a player with `stars` VIP stars. A player without stars sees the pack for one star, but
  /// cannot buy it.
  Ref<VarloProduct> resolveVipStars(std::string_view category, int stars) const;
  Ref<VarloProduct> resolveVip(std::string_view category) const;
  /// Returns the crossed-out price of a pack: what its content would cost if the player bought only the
  /// smallest packs. Returns "" when the real price is almost the same.
  std::string resolveOriginalPrice(const Product& product) const;
};

}  // namespace domain
