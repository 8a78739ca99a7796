#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class CommonParticle;

/// The card of a level with its benefits, below its point of the timeline. The card of level 0 explains how
/// VIP levels work.
class VipInfoCard : public TouchableComponent {
 public:
  explicit VipInfoCard(int level) : level_(level) {}

  /// Draws the card as it usually looks for the player's VIP status. Only level 1 can expire. If it has
  /// expired, expires soon or was renewed, call `setAsExpired`, `setAsExpiring` or `setAsRenewed` afterwards.
  void update();
  void setAsExpired();
  void setAsExpiring();
  void setAsRenewed();

  /// The lines of a text, without empty ones.
  static std::vector<std::string> linesOf(std::string_view text);

 protected:
  void draww() override;

 private:
  void drawInvitation();
  void drawTerm();
  void grey(bool on);
  /// Shows four lines of the level's benefits, beginning with `firstLine`.
  void showPage(std::size_t firstLine);
  void alternate();

  int level_;
  Ref<MorveskImage> card_, button_;
  Ref<MorveskTextField> body_;
  /// the remaining days, "renewed" and "expired"; show only one of these texts, because they overlap
  Ref<MorveskTextField> days_, renewed_, expired_;
};

/// The gem of a level that the player has not reached. For the next level it also shows the progress.
class VipNextStone : public Component {
 public:
  /// How far the gem floats above the component's origin.
  static constexpr int LIFT = 46;

  explicit VipNextStone(int level) : level_(level) {}
  void update(int currentGlimlets, int targetGlimlets);
  void clear();

 protected:
  void draww() override;

 private:
  int level_;
  Ref<MorveskTextField> current_, target_;
  Ref<CommonParticle> shine_;
};

}  // namespace varlo
