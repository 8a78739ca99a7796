#pragma once

#include <string>

#include "engine/data/dto.h"
#include "mob/base.h"

namespace mob {

/// A purchase that was paid in a store, for the game's server to validate. The same record comes back when it
/// is valid.
///
/// What proves the purchase is worth money: neither the log nor a report ever shows it.
class MobPayment : public RequestReplyDto, public CheckPidNullDto, public HighPriority, public Dumpable {
 public:
  std::string productId;  ///< as the game calls it

  /// What tells this purchase from all others.
  virtual std::string proof() const { return productId; }
  /// Whether a server means this purchase by that text.
  virtual bool isTransaction(const std::string& id) const { return id == proof(); }
  bool equals(const MobPayment& other) const {
    return productId == other.productId && proof() == other.proof();
  }
  std::string toString() override { return std::string(classOf(*this)) + "[" + productId + "]"; }

  void fields(Fields& f) override { f.text("productId", productId); }
  void failed() override;
};

class GooglePayment : public MobPayment {
 public:
  std::string googleId;  ///< as the store calls the item
  std::string orderId;
  std::string token;

  std::string proof() const override { return token; }
  bool isTransaction(const std::string& id) const override { return id == orderId || id == token; }
  void fields(Fields& f) override;
  std::string toString() override {
    return "GooglePayment[" + productId + "/" + googleId + "," + orderId + "]";
  }
};

class ApplePayment : public MobPayment {
 public:
  std::string receipt;
  std::string appleId;

  std::string proof() const override { return receipt; }
  void fields(Fields& f) override;
};

class AmazonPayment : public MobPayment {
 public:
  std::string receiptId;
  std::string userId;

  std::string proof() const override { return receiptId + "/" + userId; }
  void fields(Fields& f) override;
};

/// The server could not verify a purchase.
class PaymentCheckFailed : public ReplyDto {
 public:
  std::string productId;

  void fields(Fields& f) override { f.text("productId", productId); }
};

/// The player has had what was bought: the store can take it off its list.
class PaymentPendingToConsume : public ReplyDto {
 public:
  std::string productId;
  std::string transactionId;

  void fields(Fields& f) override;
};

/// What stores write in a way that the game's fonts cannot show.
class MobPaymentUtils {
 public:
  MobPaymentUtils() = delete;
  static std::string adjustPrice(std::string price);
};

}  // namespace mob
