#pragma once

#include <vector>

#include "platform/input/presses.h"
#include "platform/scene/container.h"

namespace platform {

class App;
class PlainButton;
struct Dialog;
struct KeyEvent;

/// Draws the device's dialogs above everything else. It uses only the device's own fonts, so it works before
/// any content is loaded. Its buttons are pale until the player has had the time to read it, because many
/// answers cannot be taken back, such as a purchase.
class DialogView : public Container {
 public:
  explicit DialogView(App& app);

  /// Handles a key. True while a dialog is open, because it gets all keys.
  bool key(const KeyEvent& event);

 private:
  void renew();
  void advance();
  Ref<Container> build(const Dialog& dialog);

  Point screen_;
  double unit_;  ///< pixels for one unit, chosen so that the screen is at least 768 units wide and 1024 high
  std::vector<Ref<PlainButton>> buttons_;
  Sight sight_;
};

}  // namespace platform
