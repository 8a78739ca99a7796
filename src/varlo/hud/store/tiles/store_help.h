#pragma once

#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class CountdownText;

/// The link that opens a support chat about the store.
class HelpPurchaseBtn : public TouchableComponent {
 public:
  static constexpr int LINK_WIDTH = 420, LINK_HEIGHT = 72;
  /// `event` is the name under which the analytics count the taps.
  explicit HelpPurchaseBtn(bool hideBg = false, const char* event = "SUPPORT_STORE")
      : hideBg_(hideBg), event_(event) {}
  /// Whether support is available for questions about the store.
  static bool available();

 protected:
  void draww() override;

 private:
  void onClick();

  bool hideBg_;
  const char* event_;
};

/// The banner for the bonus on the next purchase, with the remaining time. Hidden when there is none.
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
  /// Returns the web address of the app store's page for gift cards in the player's country.
  static std::string resolvePlayStoreGiftURL();
};

}  // namespace varlo
