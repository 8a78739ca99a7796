#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/lettering.h"
#include "view/component.h"

namespace varlo::zavi {

/// The price of an extra ball on a button: an icon and the amount, or a star and FREE. The origin is always
/// the middle.
class PriceTag : public Component {
 public:
  explicit PriceTag(Lettering::Ink ink, double iconAlpha = 1) : ink_(ink), iconAlpha_(iconAlpha) {}

  /// Shows a price in cash or in coins. A price of 0 is shown as FREE.
  void update(const StatsMoney& money);
  void clear();

  /// The shown text. Empty without a price.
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
