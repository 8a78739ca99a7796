#pragma once

#include <string>

#include "engine/data/dto.h"
#include "mob/base.h"

namespace mob {

/// A purchase that was paid in a store. It is sent to the game's server, which sends it back if it is valid.
///
/// Whoever has the proof of a purchase could use it, so it is never logged or reported.
///
/// The store knows the device, not the player. So whoever plays when the server confirms the purchase gets it.
class MobPayment : public RequestReplyDto,
                   public CheckPidNullDto,
                   public HighPriority,
                   public Dumpable,
                   public ForWhoeverPlays {
 public:
  std::string productId;  ///< the game's name for the product

  /// A text that identifies this purchase.
  virtual std::string proof() const { return productId; }
  /// Whether the given id belongs to this purchase.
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
  std::string googleId;  ///< the product's id in Google's store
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

/// The server's answer when the player has already received a purchase. The store must still be told, so that
/// he can buy the item again.
class PaymentPendingToConsume : public ReplyDto {
 public:
  std::string productId;
  std::string transactionId;

  void fields(Fields& f) override;
};

/// Replaces characters in the store's texts that the game's fonts do not have.
class MobPaymentUtils {
 public:
  MobPaymentUtils() = delete;
  static std::string adjustPrice(std::string price);
};

}  // namespace mob
