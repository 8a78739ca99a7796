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

/// The bar above every page of the chat window. What is on it follows from its state and from the chat as the
/// model has it; what is pressed it only tells.
class TopBar : public TouchableComponent {
 public:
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
  /// The support's conversation. While its ticket is open, the player can end it.
  void setStateQuibo(bool ticketOpen);
  State state() const { return state_; }
  const ZuvChatRef& currentZuvChat() const { return chat_; }
  /// What stands on it while a group is founded.
  void newGroupTitle(const std::string& title);
  /// The model may have changed.
  void refresh();

  Event<TopBarAction> ACTION{"TOP_BAR_ACTION"};

  /// The group's name while it is edited; null in other states. Without a name nothing can be saved.
  const Ref<InputField>& inputText() const { return inputText_; }
  /// Null in states without it.
  const Ref<PlateButton>& saveChangesBtn() const { return save_; }

  void collectMoney(const StatsMoney& money, bool invite);
  /// The window closes: what is being counted is there at once.
  void settleMoney();
  void openInstruction(std::string_view type);
  void closeInstruction();

 protected:
  void draww() override;

 private:
  /// All that decides what is drawn. The bar is built anew only when this changes, so that news takes nothing
  /// away under a finger.
  struct Look {
    State state = STATE_CHAT_LIST;
    std::string title, subTitle;
    std::optional<std::pair<std::string, int>> photo;
    std::optional<int> groupIcon;
    const char* status = nullptr;   ///< a picture
    const char* saveKey = nullptr;  ///< of the button's label
    bool profile = false, options = false, gift = false, answer = false;
    bool invite = false, newGroup = false, edit = false, endService = false;

    bool operator==(const Look&) const = default;
  };
  Look lookNow() const;
  static void describeSelf(Look& look);
  static void describeChat(Look& look, ZuvChat& chat);
  static void describeConversation(Look& look, ZuvChat& chat);
  /// The group is null when it has gone meanwhile.
  static void describeEditing(Look& look, ZuvChat* group);

  void build();
  /// Answers where the title begins.
  double addPicture();
  void addControls();
  void addTitle(double left);
  void addTitleInput(double left);
  /// To the left of what is there.
  template <class T>
  Ref<T> addControl(Ref<T> control, Handler pressed);
  Handler tell(TopBarAction action);
  void openOptions();
  void closeOptions();

  State state_ = STATE_CHAT_LIST;
  ZuvChatRef chat_;
  std::string newGroupTitle_;
  bool ticketOpen_ = false;
  std::optional<Look> look_;
  double right_ = 0;  ///< up to where the bar is still free

  Ref<CreditsTab> creditsTab_;
  Ref<ZuvInstruction> instruction_;
  Ref<Component> bar_;
  Ref<InputField> inputText_;
  Ref<PlateButton> save_;
  Ref<OptionsMenu> options_;
};

}  // namespace varlo
