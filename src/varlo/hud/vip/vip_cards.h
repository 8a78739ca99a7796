#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class CommonParticle;

/// A level and what it brings, under its point of the timeline. Level 0 is the card that tells how it works.
class VipInfoCard : public TouchableComponent {
 public:
  explicit VipInfoCard(int level) : level_(level) {}

  /// Back to the plain look, by the status in force. One of the next three may follow; they are level 1's.
  void update();
  void setAsExpired();
  void setAsExpiring();
  void setAsRenewed();

  /// Without the empty ones.
  static std::vector<std::string> linesOf(std::string_view text);

 protected:
  void draww() override;

 private:
  void drawInvitation();
  void drawTerm();
  void grey(bool on);
  /// Four lines at a time, in turn.
  void showPage(std::size_t firstLine);
  void alternate();

  int level_;
  Ref<MorveskImage> card_, button_;
  Ref<MorveskTextField> body_;
  Ref<MorveskTextField> days_, renewed_, expired_;  ///< one place, one at a time
};

/// The gem of a level that is still ahead; the next one also shows how far it is.
class VipNextStone : public Component {
 public:
  /// How far above its origin the gem rests.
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
