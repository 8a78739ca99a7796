#pragma once

#include "platform/scene/container.h"

namespace platform {

class App;
struct Dialog;
struct KeyEvent;

/// Draws the device's dialogs above everything else. It uses only the device's own fonts, so it works before
/// any content is loaded.
///
/// Many answers cannot be taken back, such as a purchase. So a question stands higher or lower than usual when one
/// of its buttons would appear under the player's hand.
class DialogView : public Container {
 public:
  explicit DialogView(App& app);

  /// Handles a key. True while a dialog is open, because it gets all keys.
  bool key(const KeyEvent& event);

 private:
  void renew();
  Rectangle fill(Container& card, const Dialog& dialog);
  static double wayFromHand(const DisplayObject& card, const Rectangle& buttons);
  bool isReadAfter(double seconds) const;

  Point screen_;
  double unit_;  ///< pixels for one unit, chosen so that the screen is at least 768 units wide and 1024 high
  double shownAt_ = 0;
  int openedBy_ = 0;  ///< the key that has opened the dialog, or 0
};

}  // namespace platform
