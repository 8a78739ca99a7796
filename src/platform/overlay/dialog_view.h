#pragma once

#include "platform/scene/container.h"

namespace platform {

class App;
struct Dialog;
struct KeyEvent;

/// Draws the device's dialogs above everything else. It takes only the device's own fonts, so it works from the
/// first frame on.
class DialogView : public Container {
 public:
  explicit DialogView(App& app);

  /// While a dialog shows, all keys go to it; then the answer is true.
  bool key(const KeyEvent& event);

 private:
  void renew();
  void advance();
  Ref<Container> build(const Dialog& dialog) const;

  Point screen_;
  double unit_;  ///< pixels for one unit of a screen 768 wide and 1024 high
  Ref<Container> card_;
  double shownSince_ = 0;
};

}  // namespace platform
