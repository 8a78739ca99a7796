#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class PlateButton;
class ZuvUser;

/// The base of the chat's popups: a card over a dimmed background. A tap beside the card closes it.
class PopupZuvBg : public TouchableComponent {
 public:
  enum Size { SMAILL, REGULAR, BIG };
  static constexpr int CARD_WIDTH = 520;

 protected:
  explicit PopupZuvBg(Size type) : type_(type) {}
  void draww() override;
  void closePopup();

  // These functions add a text, a person or a button to the popup. What they add is centred, and its upper
  // edge is at `top`.
  void addHeading(const std::string& key, int top = 62);
  Ref<MorveskTextField> addWords(const std::string& text, int top, int height, int size);
  void addPerson(const ZuvUser& user, const std::string& name, int top);
  Ref<PlateButton> addAction(Ref<PlateButton> button, int top, Handler click);

  Ref<Component> bg;  ///< the card

 private:
  Size type_;
};

}  // namespace varlo
