#pragma once

#include <string>

#include "varlo/base.h"
#include "varlo/components/plate_button.h"

namespace domain {
class CollectableMoney;
}

namespace varlo {

/// The words of the login and of the profile, on their cream cards.
struct CardInk {
  static constexpr std::uint32_t TEXT = 0x6D270E, HINT = 0x8A5A1C, LINK = 0x1F5FB0, FAILURE = 0xC93A00;

  /// Centred in its box and broken into lines; it shrinks until it fits.
  static Ref<MorveskTextField> words(Component& parent, const Rectangle& box, const std::string& text,
                                     int size, std::uint32_t color = TEXT);
  /// The white box below an input, and the room for the letters in it.
  static Rectangle field(Component& parent, const Rectangle& box, double letters);
};

/// Underlined words that can be pressed, around the middle of that width.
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

/// Asks to sign in with the social network, and may promise a reward for it. It answers one click until its
/// owner enables it again.
class ConnectFacebookButton : public PlateButton {
 public:
  static constexpr int WIDTH = 480, HEIGHT = 88;

  explicit ConnectFacebookButton(bool withCollect = false,
                                 const Ref<CollectableMoney>& moneyConnect = nullptr);
  /// The one that stands outside the login: with the reward while that is to be had, leading to the login.
  static Ref<ConnectFacebookButton> forLobby();

  Callback<> onRequestConnect;

 protected:
  void draww() override;

 private:
  void onClick();

  bool withCollect_;
};

}  // namespace varlo
