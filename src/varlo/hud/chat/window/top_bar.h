#pragma once

#include "domain/money/stats_money.h"
#include "varlo/features/chat/zuv_chat.h"
#include "varlo/hud/chat/window/top_bar_action.h"
#include "view/touchable_component.h"

namespace varlo {

class CreditsTab;
class InputField;
class OptionsMenu;
class PlateButton;
class ZuvInstruction;

/// The bar above all pages of the chat's window. Its content depends on the open page and on the chat. The
/// bar only reports presses, and the window does what they ask for.
class TopBar : public TouchableComponent {
 public:
  /// Which page of the chat's window is open. Only the top bar remembers it.
  enum State {
    STATE_CHAT_LIST,
    STATE_CONVERSATION,
    STATE_CONVERSATION_MESSAGE_INFO,
    STATE_GROUP_NEW,
    STATE_GROUP_NEW_ADD_MEMBERS,
    STATE_GROUP_EDIT,
    STATE_GROUP_EDIT_ADD_MEMBERS,
    STATE_GROUP_EDIT_CHANGE_INFO,
    STATE_PROFILE,
    STATE_PROFILE_FRIEND,
    STATE_PROFILE_FRIEND_INVITE,
    STATE_INVITE_FRIEND_INFO,
    STATE_INVITE_FRIEND_SCREEN,
    STATE_QUIBO,
    STATE_GIFT_LIST,
  };

  void setState(State state, const ZuvChatRef& chat = {});
  /// The state for the conversation with support. While the ticket is open, there is a button to close it.
  void setStateQuibo(bool ticketOpen);
  State state() const { return state_; }
  const ZuvChatRef& currentZuvChat() const { return chat_; }
  /// Sets the title that the bar shows while the player creates a group chat.
  void newGroupTitle(const std::string& title);
  /// Updates the bar after a change of the chat's data.
  void refresh();

  Event<TopBarAction> ACTION{"TOP_BAR_ACTION"};

  /// The input for a group's name. Null on pages without it. Without a name the group cannot be saved.
  const Ref<InputField>& inputText() const { return inputText_; }
  /// The button for saving a group, for example its new name. Null on pages without it.
  const Ref<PlateButton>& saveChangesBtn() const { return save_; }

  void collectMoney(const StatsMoney& money, bool invite);
  /// Ends the animation of rewards that were collected in the chat. The game's counters then show the money.
  void settleMoney();
  void openInstruction(std::string_view type);
  void closeInstruction();
  /// Closes the menu with the actions for the chat. False when it is not open.
  bool closeOptions();

 protected:
  void draww() override;

 private:
  /// Everything that defines the bar's look. The bar is only built again when this changes, so that updates
  /// do not replace a button while it is pressed.
  struct Look {
    State state = STATE_CHAT_LIST;
    std::string title, subTitle;
    std::optional<std::pair<std::string, int>> photo;
    std::optional<int> groupIcon;
    const char* status = nullptr;   ///< picture for a muted or blocked chat
    const char* saveKey = nullptr;  ///< label of the button that saves a group chat, as a dictionary key
    bool profile = false, options = false, gift = false, answer = false;
    bool invite = false, newGroup = false, edit = false, endService = false;

    bool operator==(const Look&) const = default;
  };
  Look lookNow() const;
  static void describeSelf(Look& look);
  static void describeChat(Look& look, ZuvChat& chat);
  static void describeConversation(Look& look, ZuvChat& chat);
  /// Sets in `look` what the bar shows while the player edits a group chat. `group` is null when the group no
  /// longer exists.
  static void describeEditing(Look& look, ZuvChat* group);

  void build();
  /// Adds the chat's picture to the bar at the top of the chat's window. Returns the left edge of the title
  /// beside it.
  double addPicture();
  void addControls();
  void addTitle(double left);
  void addTitleInput(double left);
  /// Adds a button to the bar, to the left of those that are there already.
  template <class T>
  Ref<T> addControl(Ref<T> control, Handler pressed);
  Handler tell(TopBarAction action);
  void openOptions();

  State state_ = STATE_CHAT_LIST;
  ZuvChatRef chat_;
  std::string newGroupTitle_;
  bool ticketOpen_ = false;
  std::optional<Look> look_;
  /// right edge of the next button that is added to the bar; buttons are added from right to left
  double right_ = 0;

  Ref<CreditsTab> creditsTab_;
  Ref<ZuvInstruction> instruction_;
  Ref<Component> bar_;
  Ref<InputField> inputText_;
  Ref<PlateButton> save_;
  Ref<OptionsMenu> options_;
};

}  // namespace varlo
