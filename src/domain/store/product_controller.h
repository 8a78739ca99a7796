#pragma once

#include "domain/navigation/screens.h"
#include "domain/store/product_schedule.h"

namespace domain {

/// The store's state as the server changes it. A store screen carries `pretask` and so opens with fresh
/// products, or with those that are there when the server does not answer.
class ProductController : public Object {
 public:
  static inline One<ProductController> ME;
  ProductController();

  // What the server says.
  void storeUpdated(const Ref<StoreUpdated>&);
  void paymentBonus(const Ref<PaymentBonus>& bonus);
  void productSchedule(const Ref<ProductSchedule>& schedule) { ProductSchedule::ME = schedule; }
  void paymentLimitedPromo(const Ref<PaymentLimitedPromo>& promo);
  void paymentLimitedPromoPayers(const Ref<PaymentLimitedPromoPayers>& payers);

  /// Asks for the store's state.
  void updateStore();
  /// The question was lost, and it is not asked again.
  void storeUpdateFailed() { pretask.invoke(); }
  /// The store has opened, or that page of the promotion. While either shows, the promotion is asked for again
  /// and again.
  void notifyPaymentLimitedPromoScreen(Screen* page = nullptr);

  InvocationPreTaskBean pretask;

 private:
  void refreshPromo();

  Weak<Screen> promoPage_;
  bool waitingCallback_ = false;  ///< the promotion will be asked for
};

/// Finds the special products of the catalogue.
class ProductsController : public Object {
 public:
  static inline One<ProductsController> ME;

  /// The first catalogue of the session stays.
  void execute(const Ref<Products>& products);

  /// The deal of the day.
  Ref<VarloProduct> resolveDeal() const;
  /// The same for who can do without: null while the server has named none.
  Ref<VarloProduct> findDeal() const;
  /// The VIP pack of a kind of money for a number of stars; locked for who has none.
  Ref<VarloProduct> resolveVipStars(std::string_view category, int stars) const;
  Ref<VarloProduct> resolveVip(std::string_view category) const;
  /// What the pack's money would cost at the rate of the smallest pack; "" when that is no more.
  std::string resolveOriginalPrice(const Product& product) const;
};

}  // namespace domain
