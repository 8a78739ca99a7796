#pragma once

#include <deque>
#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The banner that slides out from under the bar with one piece of news at a time. A tap anywhere closes it,
/// and so does a key that plays; a tap on the banner itself also does what it offers. Nothing closes it by itself.
class HudMessage : public Component {
 public:
  /// Both texts are keys unless `skipDictio`. A message whose key waits already is dropped.
  void addMessage(const std::string& messageKey, const std::string& actionKey = "", Callback<> callBack = {},
                  bool skipDictio = false);
  /// The next one follows at once.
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

  std::deque<Message> queue_;  ///< without the one on display
  bool displaying_ = false;
  Callback<> action_;  ///< of the one on display
  Ref<TouchableComponent> panel_;
  Ref<MorveskTextField> text_;
  Ref<MorveskTextField> actionText_;
};

}  // namespace varlo
