#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

/// The layer for popups, above all pages of the chat's window. It shows one at a time.
class PopupZuvController : public Component {
 public:
  static inline Weak<PopupZuvController> ME;
  PopupZuvController() { singleton(ME, this); }

  /// The kinds of popups. The comments tell which values `showPopup` needs in `carry` for each.
  enum Kind {
    NONE = -1,
    POPUP_BUY_GIFT = 0,     ///< a contact
    POPUP_SEND_INVITE = 2,  ///< `carry`: who gets the friend request, as `UserInfo` or `ZuvUser`
    /// To block a contact, pass the contact in `carry`. To remove a member from a group, pass the group in
    /// `carry` and the member as `zUser`.
    POPUP_BLOCK = 3,
    POPUP_MUTE = 4,            ///< a chat
    POPUP_EXIT_GROUP = 5,      ///< a group
    POPUP_CLEAR_MESSAGES = 6,  ///< a chat
    POPUP_RESCUE_FRIEND = 7,   ///< a contact
    POPUP_SIMPLE_TEXT = 8,     ///< a text
    /// `carry[0]`: kind of message; `carry[1]`: unused; `carry[2]`: name of the decorative border around it
    POPUP_SEND_SPECIAL_MESSAGE = 9,
    POPUP_REJOIN_GROUP = 10,  ///< a group
    /// `carry`: the contact who was asked to return, and the message to this contact
    POPUP_GENERIC_INVITE = 11,
    POPUP_INVITE_ALERT = 12,
  };

  /// Opens a popup, and replaces an open one. Throws for an unknown kind.
  void showPopup(int popup, const Value::List& carry = {}, const Ref<ZuvUser>& zUser = nullptr);
  void showText(const std::string& text) { showPopup(POPUP_SIMPLE_TEXT, {text}); }
  /// Shows a text that was not requested by the player. It waits until no other popup is open and the window
  /// is visible. The same text is not shown twice in a row.
  void showTextWhenFree(const std::string& text);
  /// Call this at the end of a request. If the server has not answered, shows an error message.
  void tellIfLost(bool answered);
  /// Tells the player that the server has refused what he wanted in a group.
  void tellRefusal();
  /// Holds back the texts of `showTextWhenFree` while the chat's window is closed, because the player would
  /// not see them.
  void hold(bool on);
  void closePopup();
  bool getCurrentOpened(int popup) const { return currentOpened_ == popup; }
  bool isOpen() const { return currentOpened_ != NONE; }

  /// The conversation that is open in the chat's window.
  ZuvChatRef conversation;

  // These events tell the chat's window what has happened in a popup.
  Event<bool> TOGGLED{"TOGGLED"};    ///< a popup has opened (true) or closed (false)
  Event<> GROUP_DONE{"GROUP_DONE"};  ///< dispatched when the player has left a group, or has joined it again
  Event<> CLEARED{"CLEARED"};
  Event<const Ref<ZuvUser>&> MEMBER_REMOVED{"MEMBER_REMOVED"};
  Event<const Ref<ZuvMessage>&, const Ref<ZuvChat>&> POSTED{"POSTED"};

 private:
  bool showWaiting();

  int currentOpened_ = NONE;
  bool held_ = true;
  std::vector<std::string> waitingTexts_;
  std::string shownText_;  ///< text of the open popup; the same text is not shown again right after it
};

}  // namespace varlo
