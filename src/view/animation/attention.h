#pragma once

#include "view/animation/path.h"
#include "view/component.h"

namespace view {

/// A control that can ask for the player's attention.
class ActionEffectable {
 public:
  virtual ~ActionEffectable() = default;
  /// Whether it wants attention now.
  virtual bool shouldEffect() const = 0;
};

/// Draws the eye to controls that wait for an action: every so many seconds it plays a short animation on
/// each that is on screen and wants attention. For new players only.
///
///   BumpingEffect::ME->enroll(playButton, 8);
class ActionCallEffect : public Path {
 public:
  /// The delay is at least 2 seconds.
  template <std::derived_from<Component> T>
  requires std::derived_from<T, ActionEffectable>
  void enroll(const Ref<T>& comp, int delayInSecs) { add(*comp, *comp, delayInSecs); }
  /// Takes it out, and ends what moves it.
  void unregister(const Component& comp);
  /// Its seconds count anew from now.
  void resetTimer(const Component& comp);

  /// Asks neither the control nor the player.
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
    unsigned id;  ///< a control may be enrolled twice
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
