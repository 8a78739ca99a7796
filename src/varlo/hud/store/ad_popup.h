#pragma once

#include <array>

#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A star that grows, turns a little and fades.
class StarShine : public Component {
 public:
  /// Twinkles once after `delay` seconds, and then calls back.
  void show(double delay, Callback<StarShine&> callback);
  void setPos(Point point) { xy(point); }

 protected:
  void draww() override;

 private:
  void rest();

  Ref<MorveskImage> star_;
};

/// Advertises the app with many rooms: three lines of text, a button for getting it, and stars.
class VarloAdPopup : public TouchableComponent {
 public:
  /// Plays the opening animation.
  void show();

 protected:
  void draww() override;

 private:
  static constexpr int TOTAL_STARS = 5;

  void startStars();
  void twinkle(StarShine& star, double delay);

  Ref<MorveskImage> background_;
  std::array<Ref<MorveskTextField>, 3> lines_;
  std::array<Ref<MorveskImage>, 3> streaks_;
  Ref<SimpleButtonComponent> download_;
  Ref<SimpleButtonComponent> close_;
};

class VarloAdPopupController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List&) override { return Component::createComp<VarloAdPopup>(); }
};

}  // namespace varlo
