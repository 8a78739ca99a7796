#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class BubbleGround;
class InputField;
class SignButton;

/// The input bar. Its origin is at the bottom, and it grows upwards with the text.
class ZuvInput : public TouchableComponent {
 public:
  int barHeight() const { return barHeight_; }

  void enableInput();
  /// The text stays, but can be neither changed nor sent. A player who was writing goes on when it is enabled again.
  void disableInput();
  /// Unless this is called, because he has left the page.
  void forgetFocus() { focusWanted_ = false; }
  void focusMe();
  /// Adds an emoticon at the end of the text, if there is room.
  void addEmoticon(const std::string& shortcut);
  /// As it is sent: the field shows emoticons where this has their shortcuts.
  std::string text() const;
  void text(const std::string& value);

  /// Dispatched with the text to send, which has no braces. The listener must clear the input after sending.
  Event<const std::string&> SEND{"SEND"};
  Event<> EMOTICONS{"EMOTICONS"};
  Event<> WANTED{"WANTED"};  ///< a tap while the input is disabled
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
  Ref<MorveskTextField> probe_;  ///< invisible; used to count the lines of the text
  Ref<SignButton> emoticonButton_, sendButton_;
  int barHeight_ = 0;
  bool open_ = false;
  bool focusWanted_ = false;  ///< as soon as it is enabled
};

}  // namespace varlo
