#pragma once

#include "view/animation/path.h"
#include "view/component.h"

namespace view {

/// A control that can ask for the player's attention.
class ActionEffectable {
 public:
  virtual ~ActionEffectable() = default;
  /// Whether the control wants attention now.
  virtual bool shouldEffect() const = 0;
};

/// Draws the player's eye to controls that wait for a press. Every few seconds it plays a short animation on
/// each control that is on screen and wants attention. For new players only.
///
///   BumpingEffect::ME->enroll(playButton, 8);
class ActionCallEffect : public Path {
 public:
  /// Adds a control, whose effect is played every `delayInSecs` seconds. Throws when that is less than 2.
  template <std::derived_from<Component> T>
  requires std::derived_from<T, ActionEffectable>
  void enroll(const Ref<T>& comp, int delayInSecs) { add(*comp, *comp, delayInSecs); }
  /// Removes the control and stops its effect.
  void unregister(const Component& comp);
  /// Starts the pause before the control's next animation again.
  void resetTimer(const Component& comp);

  /// Plays the effect on every control, even if the control does not want attention now or the player is not
  /// new.
  bool forceBumping = false;

 protected:
  ActionCallEffect() : Path(1) {}
  virtual void doEffect(Component& comp) = 0;
  bool walk() override;
  virtual bool forNewPlayers() const;

 private:
  struct Unit {
    Weak<Component> comp;
    const ActionEffectable* wish;
    int period;
    /// this entry's own number; an effect may change the list during `walk`, which then finds the entry by
    /// this number
    unsigned id;
    int seconds = 0;
  };
  void add(Component& comp, const ActionEffectable& wish, int delayInSecs);
  Unit* find(const Component& comp);

  std::vector<Unit> comps_;
  unsigned enrolled_ = 0;
};

/// Swells and shrinks the control twice, in one second.
class BumpingEffect : public ActionCallEffect {
 public:
  static inline One<BumpingEffect> ME;
  static constexpr double INTERVAL = 0.2;

  void doEffect(Component& comp) override;
};

}  // namespace view
