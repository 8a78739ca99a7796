#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class InviteBlock;
class ScrollView;

/// The page for inviting friends to the game.
class InviteScreen : public TouchableComponent {
 public:
  /// Builds the page again, with the current reward.
  void show();
  void hide();
  /// Invites friends through the social network. Asks for the login and the permission first, if they are
  /// missing.
  void inviteFacebookFriends();

  /// the player wants to choose friends; the window then opens `FacebookInviteScreen`
  Event<> PICKER_WANTED{"PICKER_WANTED"};

 protected:
  void draww() override;

 private:
  static constexpr int ITEM_SPACING = 8;

  void addBlock(const Ref<InviteBlock>& block);
  void openPicker(bool permitted);

  Ref<ScrollView> blocks_;
  Ref<Quad> rest_;  ///< a coloured area from the last part of the page down to the edge of the screen
};

}  // namespace varlo
