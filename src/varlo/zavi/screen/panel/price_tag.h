#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/lettering.h"
#include "view/component.h"

namespace varlo::zavi {

/// The price of an extra ball on a button: the sign of its money and the amount, or a star and FREE. Its
/// origin is its middle, however long the amount is.
class PriceTag : public Component {
 public:
  explicit PriceTag(Lettering::Ink ink, double iconAlpha = 1) : ink_(ink), iconAlpha_(iconAlpha) {}

  /// Of a price in both kinds of money it shows the cash.
  void update(const StatsMoney& money);
  void clear();

  /// Empty without a price.
  const std::string& text() const { return amount_->text(); }

 protected:
  void draww() override;

 private:
  Lettering::Ink ink_;
  double iconAlpha_;
  Ref<MorveskImage> icon_;
  Ref<MorveskTextField> amount_;
};

}  // namespace varlo::zavi
