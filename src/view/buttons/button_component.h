#pragma once

#include "view/touchable_component.h"

namespace view {

/// Options for a button.
struct ButtonSwitches {
  bool hasPressedState = false;
  bool hasDisabledState = false;
  bool toggleable = false;  ///< each press switches between the default look (on) and the disabled look (off)
  bool autoFlatten = true;
  /// whether a click disables the button until its owner enables it again; a button without a disabled look
  /// stays enabled
  bool autoEnableDisable = true;
};

/// A button with a look for each state: default, pressed, disabled. A subclass builds the looks:
///
///   class CollectButton : public ButtonComponent {
///    public:
///     CollectButton() : ButtonComponent({.hasPressedState = true}) {}
///
///    protected:
///     Ref<Component> defaultComp() override { return createState(createImage("btn_collect_sk")); }
///     Ref<Component> pressedComp() override { return createState(createImage("btn_collect2_sk")); }
///   };
///
/// A button with a disabled state disables itself when it is released. The click of that release is still
/// dispatched. The owner enables the button for the next press.
///
/// When the finger is lifted outside the button, there is no RELEASE.
class ButtonComponent : public TouchableComponent {
 public:
  explicit ButtonComponent(ButtonSwitches switches = {}) : switches_(switches) {}

  void enable() override;
  void disable() override;
  void turn(bool on) {
    if (on) {
      enable();
    } else {
      disable();
    }
  }
  virtual void doPress();
  void lift() override;
  bool pressed() const { return pressed_; }

  /// Builds the button's look for every state again, for example when its text has changed. The old looks are
  /// disposed of, unless `disposeContainers` is false.
  void redrawContainers(bool disposeContainers = true);

 protected:
  void draww() override;
  virtual Ref<Component> defaultComp();
  virtual Ref<Component> pressedComp();
  virtual Ref<Component> disabledComp();
  /// Builds the button's look for one state, such as pressed. `content`, such as a label, is drawn over the
  /// image.
  static Ref<Component> createState(const Ref<MorveskImage>& image,
                                    const Ref<DisplayObject>& content = nullptr);

  void dispatchRelease(const Touch* touch) override;
  // The button's own reaction to a press and a release. `touch` is null when a key was used.
  virtual void pressHandler(const Touch* touch);
  virtual void releaseHandler(const Touch* touch);

  void showLook(const Ref<Component>& look);
  Ref<Component> defaultContainer;
  Ref<Component> pressedContainer;   ///< the look while pressed; null for a button without one
  Ref<Component> disabledContainer;  ///< the look while disabled; null for a button without one

 private:
  void onPress(Object*, const Touch* touch) { pressHandler(touch); }
  void onRelease(Object*, const Touch* touch) { releaseHandler(touch); }

  ButtonSwitches switches_;
  bool pressed_ = false;
};

}  // namespace view
