#pragma once

#include <deque>
#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A banner below the bar that shows one message at a time. It stays until the player taps anywhere. A tap on
/// the banner itself also calls the message's action.
class HudMessage : public Component {
 public:
  /// Adds a message, unless the same one is waiting already. Its texts are keys of the dictionary unless
  /// `skipDictio` is set.
  void addMessage(const std::string& messageKey, const std::string& actionKey = "", Callback<> callBack = {},
                  bool skipDictio = false);
  /// Closes the current message. The next one follows at once.
  void forceCloseCurrentMessage();
  void removeAll();

 protected:
  void draww() override;

 private:
  struct Message {
    std::string messageKey;
    std::string actionKey;
    Callback<> callBack;
    bool skipDictio;
  };
  static constexpr int PANEL_HEIGHT = 230;
  static constexpr int SHADOW = 30;

  void showNext();
  void slideTo(int y);
  void onTap();

  std::deque<Message> queue_;  ///< waiting messages, without the current one
  bool displaying_ = false;
  Callback<> action_;  ///< called when the player taps the current message
  Ref<TouchableComponent> panel_;
  Ref<MorveskTextField> text_;
  Ref<MorveskTextField> actionText_;
};

}  // namespace varlo
