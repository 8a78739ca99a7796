#pragma once

#include <array>

#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A star that grows, turns a little and fades.
class StarShine : public Component {
 public:
  /// One twinkle after so many seconds; `callback` hears of its end.
  void show(double delay, Callback<StarShine&> callback);
  void setPos(Point point) { xy(point); }

 protected:
  void draww() override;

 private:
  void rest();

  Ref<MorveskImage> star_;
};

/// Praises our large app: three lines sweep in, then a button to get it, with stars around.
class VarloAdPopup : public TouchableComponent {
 public:
  /// Plays the entrance.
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
