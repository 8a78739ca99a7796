#pragma once

#include <string>

#include "varlo/base.h"
#include "varlo/components/plate_button.h"

namespace domain {
class CollectableMoney;
}

namespace varlo {

/// Helpers for the cards of login and profile: the colours of their texts, and functions that add texts and
/// boxes for inputs.
struct CardInk {
  static constexpr std::uint32_t TEXT = 0x6D270E, HINT = 0x8A5A1C, LINK = 0x1F5FB0, FAILURE = 0xC93A00;

  /// Adds a centred text of several lines, which shrinks to fit.
  static Ref<MorveskTextField> words(Component& parent, const Rectangle& box, const std::string& text,
                                     int size, std::uint32_t color = TEXT);
  /// Adds the white box for an input. Returns the area for the text.
  static Rectangle field(Component& parent, const Rectangle& box, double letters);
};

/// An underlined text that can be pressed. It is centred in the given width.
class TextLink : public TouchableComponent {
 public:
  TextLink(std::string text, int width, int size) : text_(std::move(text)), width_(width), size_(size) {}

 protected:
  void draww() override;

 private:
  std::string text_;
  int width_;
  int size_;
};

/// The button for signing in with the social network. It may show a reward. It disables itself after a click;
/// the owner must enable it again.
class ConnectFacebookButton : public PlateButton {
 public:
  static constexpr int WIDTH = 480, HEIGHT = 88;

  explicit ConnectFacebookButton(bool withCollect = false,
                                 const Ref<CollectableMoney>& moneyConnect = nullptr);
  /// Makes a button that opens the login. The button shows the reward for signing in while the player can
  /// still get it.
  static Ref<ConnectFacebookButton> forLobby();

  Callback<> onRequestConnect;

 protected:
  void draww() override;

 private:
  void onClick();

  bool withCollect_;
};

}  // namespace varlo
