#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class BubbleGround;
class InputField;
class SignButton;

/// The bar in which the player writes. It stands on its origin, and grows upwards with the lines of its text.
class ZuvInput : public TouchableComponent {
 public:
  int barHeight() const { return barHeight_; }

  void enableInput();
  /// The text stays, but can be neither changed nor sent. A player who was writing goes on when it is enabled again.
  void disableInput();
  /// Unless this is called, because he has left the page.
  void forgetFocus() { focusWanted_ = false; }
  void focusMe();
  /// At the end of the text, if there is room for it.
  void addEmoticon(const std::string& shortcut);
  /// As it is sent: the field shows emoticons where this has their shortcuts.
  std::string text() const;
  void text(const std::string& value);

  /// The player wants this sent. It holds no braces. Whoever has sent it empties the field.
  Event<const std::string&> SEND{"SEND"};
  Event<> EMOTICONS{"EMOTICONS"};
  Event<> WANTED{"WANTED"};  ///< while it is disabled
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
  Ref<MorveskTextField> probe_;  ///< unseen; tells how many lines the text takes
  Ref<SignButton> emoticonButton_, sendButton_;
  int barHeight_ = 0;
  bool open_ = false;
  bool focusWanted_ = false;  ///< as soon as it is enabled
};

}  // namespace varlo
