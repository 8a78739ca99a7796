#pragma once

#include "domain/navigation/screens.h"
#include "domain/store/product_schedule.h"

namespace domain {

/// A HUD that shows the store's offers: on the store button, and in the limited promotion's popup.
class OfferServices {
 public:
  virtual void updatePaymentLimitedPromo(const PaymentLimitedPromo& promo) = 0;
  virtual void notifyPaymentLimitedPromoPayers(const PaymentLimitedPromoPayers& payers) = 0;
  /// The offers have changed. The store button shows the new ones a few seconds later.
  virtual void updateStoreLabels() = 0;

 protected:
  ~OfferServices() = default;
};

/// Keeps the store's state up to date. A store screen uses `pretask`, so it opens with new products, or with
/// the old ones if the server does not answer.
class ProductController : public Object {
 public:
  static inline One<ProductController> ME;
  ProductController();

  // The server's messages.
  void storeUpdated(const Ref<StoreUpdated>&);
  void paymentBonus(const Ref<PaymentBonus>& bonus);
  void productSchedule(const Ref<ProductSchedule>& schedule) { ProductSchedule::ME = schedule; }
  void paymentLimitedPromo(const Ref<PaymentLimitedPromo>& promo);
  void paymentLimitedPromoPayers(const Ref<PaymentLimitedPromoPayers>& payers);

  /// Asks the server for the store's state.
  void updateStore();
  /// Call this when the request for the store's state could not be delivered. It is sent again later, but the
  /// store opens now, with the old products.
  void storeUpdateFailed() { pretask.invoke(); }
  /// Call this when the store or a page of the limited promotion has opened. While one of them is open, the
  /// promotion's state is requested regularly.
  void notifyPaymentLimitedPromoScreen(Screen* page = nullptr);

  InvocationPreTaskBean pretask;

 private:
  void refreshPromo();

  Weak<Screen> promoPage_;
  /// the next request for the promotion's state is planned, so do not plan another one
  bool waitingCallback_ = false;
};

/// Finds special products in the catalogue: the deal of the day and the VIP packs.
class ProductsController : public Object {
 public:
  static inline One<ProductsController> ME;

  /// Takes the server's catalogue of products. Only the first one of a session is used.
  void execute(const Ref<Products>& products);

  /// The deal of the day.
  Ref<VarloProduct> resolveDeal() const;
  /// The deal of the day. Null when the server has not chosen one.
  Ref<VarloProduct> findDeal() const;
  /// The VIP pack that gives money of the kind `category`, for a player with `stars` VIP stars. Players
  /// without stars get the first pack, but locked.
  Ref<VarloProduct> resolveVipStars(std::string_view category, int stars) const;
  Ref<VarloProduct> resolveVip(std::string_view category) const;
  /// In each category, the product with the least money sets the usual rate. Returns what the money of
  /// `product` would cost at that rate. "" when that is about what it costs anyway.
  std::string resolveOriginalPrice(const Product& product) const;
};

}  // namespace domain
