#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class InputField;
class PlateButton;
class ScrollView;
class XInvitableFriend;
class XInvitableFriends;

/// The data for a friend's card.
struct InvitableFriendSlotProps {
  explicit InvitableFriendSlotProps(const XInvitableFriend& person);

  std::string id;
  std::string urlPhoto;
  std::string userName;  ///< first and last name, on two lines
};

/// The card of a friend who can be invited.
class FacebookInviteItem : public TouchableComponent {
 public:
  explicit FacebookInviteItem(InvitableFriendSlotProps props) : props(std::move(props)) {}
  void selected(bool on) { tick_->visible(on); }

  const InvitableFriendSlotProps props;

 protected:
  void draww() override;

 private:
  Ref<MorveskImage> tick_;
};

/// The page for choosing friends from the social network who do not play yet.
class FacebookInviteScreen : public TouchableComponent {
 public:
  /// Opens the page and requests the friends.
  void show();
  void hide() { visible(false); }
  void updateInvitableFriends(const XInvitableFriends& friends);

  /// The ids of the friends that the player has chosen.
  const std::vector<std::string>& friendsToInvite() const { return friendsToInvite_; }

 protected:
  void draww() override;

 private:
  static constexpr int COLUMNS = 3;

  void filter();
  void fillRow(int row, Component& holder);
  void toggle(FacebookInviteItem* card);
  void toggleAll();
  void showSelection();
  bool chosen(const std::string& id) const { return std::ranges::count(friendsToInvite_, id); }

  std::vector<InvitableFriendSlotProps> friendList_, shown_;
  std::vector<std::string> friendsToInvite_;
  std::vector<Weak<FacebookInviteItem>> cards_;
  Ref<InputField> search_;
  Ref<ScrollView> list_;
  Ref<MorveskImage> allTick_;
  Ref<MorveskTextField> counter_;
  Ref<PlateButton> invite_;
};

}  // namespace varlo
