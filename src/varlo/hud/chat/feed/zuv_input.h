#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class BubbleGround;
class InputField;
class IconButton;

/// The input bar. Its origin is at the bottom, and it grows upwards with the text.
class ZuvInput : public TouchableComponent {
 public:
  int barHeight() const { return barHeight_; }

  void enableInput();
  /// Disables the input. The text is kept but can be neither changed nor sent. If the player was typing, the
  /// field gets the focus back when it is enabled again.
  void disableInput();
  /// Call this when the player leaves the page. Otherwise the field would take the focus when the input is
  /// enabled again.
  void forgetFocus() { focusWanted_ = false; }
  /// While the line to the server is lost, the player can go on typing, but not send.
  void line(bool open);
  void focusMe();
  /// Adds an emoticon at the end of the text, if there is room.
  void addEmoticon(const std::string& shortcut);
  /// The text to send. It contains shortcuts such as `:)` where the field shows emoticons.
  std::string text() const;
  void text(const std::string& value);

  /// Dispatched with the text to send. The listener must clear the input after sending.
  Event<const std::string&> SEND{"SEND"};
  Event<> EMOTICONS{"EMOTICONS"};
  /// a tap on the input while it is disabled or the line is lost; the page then tries to load the chats
  Event<> WANTED{"WANTED"};
  Event<> STRETCHED{"STRETCHED"};

 protected:
  void draww() override;

 private:
  void changeText();
  void stretch(int lines);
  void sendMessage();

  Ref<Quad> strip_, rule_;
  Ref<BubbleGround> box_;
  Ref<InputField> field_;
  Ref<MorveskTextField> probe_;  ///< an invisible copy of the text that tells how many lines it needs
  Ref<IconButton> emoticonButton_, sendButton_;
  int barHeight_ = 0;
  bool open_ = false;
  bool line_ = true;
  bool focusWanted_ = false;  ///< whether the disabled text field gets the focus when it is enabled
};

}  // namespace varlo
