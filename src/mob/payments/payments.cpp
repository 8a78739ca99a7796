/*
 * Describes how store payments are converted to and from messages, with the fields that prove a
 * purchase marked as secret, and adapts price texts for display.
 */
#include "mob/payments/payments.h"

#include <utility>

#include "mob/payments/payment_ledger.h"
#include "qorbin/log/errors.h"

namespace mob {

// The ledger changes the state only if it is still `ASKED`, so a late failure cannot undo a
// confirmation.
void MobPayment::failed() { PaymentLedger::ME->miss(*this); }

void GooglePayment::fields(Fields& f) {
  MobPayment::fields(f);
  f.text("googleId", googleId);
  f.text("orderId", orderId);
  f.secret().text("token", token);
}

void ApplePayment::fields(Fields& f) {
  MobPayment::fields(f);
  f.secret().text("receipt", receipt);
  f.text("appleId", appleId);
}

void AmazonPayment::fields(Fields& f) {
  MobPayment::fields(f);
  f.secret().text("receiptId", receiptId);
  f.secret().text("userId", userId);
}

void PaymentPendingToConsume::fields(Fields& f) {
  f.text("productId", productId);
  f.secret().text("transactionId", transactionId);
}

std::string MobPaymentUtils::adjustPrice(std::string price) {
  static constexpr std::pair<std::string_view, std::string_view> ADJUSTMENTS[] = {{"₴", " грн."}};
  for (auto [sign, words] : ADJUSTMENTS) {
    auto at = price.find(sign);
    if (at == std::string::npos) continue;
    std::string before = price;
    // Replaces the first sign only: "99₴" becomes "99 грн.". The size is in bytes, as `replace`
    // needs it.
    price.replace(at, sign.size(), words);
    MorveskError::dumpUnique("adjustPrice " + std::string(words), false, before + "->" + price);
  }
  return price;
}

}  // namespace mob
