#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class InviteBlock;
class ScrollView;

/// The page from which the player brings friends into the game.
class InviteScreen : public TouchableComponent {
 public:
  /// Builds its blocks anew, with the reward of that moment.
  void show();
  void hide();
  /// Gets the social network's login and permission first, where they are lacking.
  void inviteFacebookFriends();

  Event<> PICKER_WANTED{"PICKER_WANTED"};  ///< for the window, which shows `FacebookInviteScreen`

 protected:
  void draww() override;

 private:
  static constexpr int ITEM_SPACING = 8;

  void addBlock(const Ref<InviteBlock>& block);
  void openPicker(bool permitted);

  Ref<ScrollView> blocks_;
  Ref<Quad> rest_;  ///< the last block goes on to the foot of a tall screen
};

}  // namespace varlo
