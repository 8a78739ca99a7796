#pragma once

#include "view/touchable_component.h"

namespace view {

/// How a button behaves.
struct ButtonSwitches {
  bool hasPressedState = false;
  bool hasDisabledState = false;
  bool toggleable = false;  ///< flips between the default look, on, and the disabled look, off
  bool autoFlatten = true;
  bool autoEnableDisable = true;  ///< at a release it goes back to a look by itself
};

/// A button that changes its look: default, pressed, disabled. A subclass says how each one looks:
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
/// With a disabled state it disables itself at its first release, whose click is still told; its owner
/// enables it for the next.
///
/// A finger that lets go elsewhere presses nothing: neither the button nor its owner hears a RELEASE.
class ButtonComponent : public TouchableComponent {
 public:
  explicit ButtonComponent(ButtonSwitches switches = {}) : switches_(switches) {}

  void enable() override;
  void disable() override;
  void turn(bool on) { on ? enable() : disable(); }
  virtual void doPress();
  void lift() override;
  bool pressed() const { return pressed_; }

  /// Builds the looks again. The old ones go, or are left to whoever holds them.
  void redrawContainers(bool disposeContainers = true);

 protected:
  void draww() override;
  virtual Ref<Component> defaultComp();
  virtual Ref<Component> pressedComp();
  virtual Ref<Component> disabledComp();
  /// One look: an image, and what is on it.
  static Ref<Component> createState(const Ref<MorveskImage>& image,
                                    const Ref<DisplayObject>& content = nullptr);

  void dispatchRelease(const Touch* touch) override;
  // What the button does with its own press and release; the touch is null when a key did it.
  virtual void pressHandler(const Touch* touch);
  virtual void releaseHandler(const Touch* touch);

  Ref<Component> defaultContainer;
  Ref<Component> pressedContainer;   ///< only with a pressed state
  Ref<Component> disabledContainer;  ///< only with a disabled state

 private:
  void showLook(const Ref<Component>& look);
  void onPress(Object*, const Touch* touch) { pressHandler(touch); }
  void onRelease(Object*, const Touch* touch) { releaseHandler(touch); }

  ButtonSwitches switches_;
  bool pressed_ = false;
};

}  // namespace view
