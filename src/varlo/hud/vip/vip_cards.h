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

  /// Restores the normal look for the current status. After this one of the next three can be called, for
  /// level 1.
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
  /// Shows four lines, beginning with `firstLine`.
  void showPage(std::size_t firstLine);
  void alternate();

  int level_;
  Ref<MorveskImage> card_, button_;
  Ref<MorveskTextField> body_;
  Ref<MorveskTextField> days_, renewed_, expired_;  ///< at the same position; only one is visible
};

/// The gem of a level that the player has not reached. For the next level it also shows the progress.
class VipNextStone : public Component {
 public:
  /// The height of the gem above its origin.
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
