#pragma once

#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class CountdownText;

/// The link to a support chat about the store.
class HelpPurchaseBtn : public TouchableComponent {
 public:
  static constexpr int LINK_WIDTH = 420, LINK_HEIGHT = 72;
  /// `event` tells the analytics where it was pressed.
  explicit HelpPurchaseBtn(bool hideBg = false, const char* event = "SUPPORT_STORE")
      : hideBg_(hideBg), event_(event) {}
  /// Whether support answers questions about the store just now.
  static bool available();

 protected:
  void draww() override;

 private:
  void onClick();

  bool hideBg_;
  const char* event_;
};

/// The banner of the bonus on the next purchase, with the time that is left for it. Hidden while there is none.
class BonusComponent : public Component {
 public:
  void update();
  void activate() { show(); }
  void deactivate() { hide(); }

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> percent_;
  Ref<CountdownText> thruDate_;
};

class MobStoreURL {
 public:
  MobStoreURL() = delete;
  /// The app store's page of gift cards for the player's country. Its host is the setting "giftCardsUrl".
  static std::string resolvePlayStoreGiftURL();
};

}  // namespace varlo
