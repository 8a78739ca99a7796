#pragma once

#include <cstdint>
#include <string>

#include "domain/player/user_info.h"
#include "domain/store/products.h"
#include "qorbin/time/timestamp.h"

namespace domain {

/// A remaining time from the server. It counts down from the moment of its arrival.
class Countdown {
 public:
  void fields(Fields& f, const char* name);
  std::int64_t seconds() const { return seconds_; }  ///< the seconds that were left when the message arrived
  std::int64_t secondsToExpire() const;              ///< the seconds that are left now
  bool expired() const { return secondsToExpire() < 0; }

 private:
  std::int32_t seconds_ = 0;
  Clock since_;
};

/// An empty message from the server: all current offers of the store have been sent, so the store can open.
class StoreUpdated : public ReplyDto {};

/// An offer from the server: until it ends, purchases give `bonusPercent` percent more.
class PaymentBonus : public ReplyDto {
 public:
  /// The latest offer of some percent extra on every purchase. Null until the server has sent one.
  static inline Current<PaymentBonus> ME;

  std::int32_t bonusPercent = 0;
  std::optional<Date> limitDate;
  Countdown left;

  std::int64_t secondsToExpire() const { return left.secondsToExpire(); }
  bool expired() const { return left.expired(); }
  bool hasBonus() const { return bonusPercent > 0 && !expired(); }

  void fields(Fields& f) override;
};

/// A product that is on offer for some time.
class ProductScheduleDetails : public ReplyDto {
 public:
  std::string id;
  Countdown left;

  std::int64_t secondsToExpire() const { return left.secondsToExpire(); }
  bool expired() const { return left.expired(); }

  void fields(Fields& f) override;
  std::string toString() override {
    return "FeatureProductDetails[" + id + "," + std::to_string(left.seconds()) + "]";
  }
};

/// Tells which product is the deal of the day.
class ProductSchedule : public ReplyDto {
 public:
  /// The server's latest message about the deal of the day. Null until one has arrived.
  static inline Current<ProductSchedule> ME;

  Ref<ProductScheduleDetails> firstDetails;
  Ref<ProductScheduleDetails> featureDetails;

  /// The first scheduled product, with its remaining time. Throws when there is none.
  Ref<Product> filter(const LinkedList<Ref<Product>>& products) const;

  void fields(Fields& f) override;
};

/// A promotion: one product gives more than usual, either for a limited time or in a limited number.
class PaymentLimitedPromo : public ReplyDto {
 public:
  /// The latest limited offer in the store. Null until the server has sent one.
  static inline Current<PaymentLimitedPromo> ME;

  std::int32_t promo = 0;
  std::string id;
  std::int32_t multiplier = 0;
  std::int32_t startingStock = 0;
  Countdown left;
  std::int32_t secondsAfterLastPayment = 0;
  std::int32_t availableStock = 0;
  std::int64_t purchasedStock = 0;
  bool hot = false;

  Ref<Product> product() const;
  bool timePromo() const { return left.seconds() != 0 && startingStock == 0; }
  bool stockPromo() const { return left.seconds() == 0 && startingStock != 0; }
  std::int64_t remainingSeconds() const { return left.secondsToExpire(); }
  bool running() const;

  void fields(Fields& f) override;
  std::string toString() override;
};

/// The players who have bought the promoted product.
class PaymentLimitedPromoPayers : public ReplyDto {
 public:
  /// The latest list of players who have bought the promoted product. Null until the server has sent one.
  static inline Current<PaymentLimitedPromoPayers> ME;

  ComparableLinkedList<Ref<UserInfo>> list;
  /// players who have bought the product since the previous message
  ComparableLinkedList<Ref<UserInfo>> filteredList;

  void filter(const PaymentLimitedPromoPayers* previous);

  void fields(Fields& f) override { f.objects("list", list); }
  std::string toString() override;
};

/// Asks for the store's state. The request is repeated until the answer arrives, because nothing can be
/// bought before.
class StoreUpdate : public RequestDto, public Resendable {
 public:
  void failed() override;
};
class PaymentLimitedPromoRequest2 : public RequestDto, public WithoutContent {};

}  // namespace domain
