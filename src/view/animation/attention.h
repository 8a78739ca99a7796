#pragma once

#include "view/animation/path.h"
#include "view/component.h"

namespace view {

/// A control that can ask for the player's attention.
class ActionEffectable {
 public:
  virtual ~ActionEffectable() = default;
  /// Whether the control should be animated now, to catch the player's eye.
  virtual bool shouldEffect() const = 0;
};

/// Draws the attention of new players to controls that wait for a press. Each control repeats a short
/// animation. For example, this makes the play button swell every eight seconds:
///
///   BumpingEffect::ME->enroll(playButton, 8);
class ActionCallEffect : public Path {
 public:
  /// Repeats a short animation of this control every `delayInSecs` seconds, as long as the control asks for
  /// attention.
  template <std::derived_from<Component> T>
  requires std::derived_from<T, ActionEffectable>
  void enroll(const Ref<T>& comp, int delayInSecs) { add(*comp, *comp, delayInSecs); }
  /// Ends the repeated animation of the control `comp`.
  void unregister(const Component& comp);
  /// Restarts the countdown to the next animation of the control `comp`.
  void resetTimer(const Component& comp);

  /// Normally a control is animated only for new players, and only while it waits for a press. If this is
  /// true, neither condition counts.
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
    /// a unique number, by which this entry is found in the list of animated controls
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
  static inline Singleton<BumpingEffect> ME;
  static constexpr double INTERVAL = 0.2;

  void doEffect(Component& comp) override;
};

}  // namespace view
