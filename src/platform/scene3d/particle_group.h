#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "platform/core/signal.h"
#include "platform/scene3d/shape.h"
#include "platform/time/juggler.h"

namespace platform {

/// Solid objects that fly through the scene, such as chips, notes and lights. The group's file says what
/// flies, when and along which curve, and when the events "COLLECT" and "END" are dispatched.
///
///   <group collect="1" end="2">
///     <flight mesh="chip6.obj" count="12" every="0.08" life="1" from="0 70 0" spread="90 40 60"
///       by="0 400 -300" bySpread="300 100 100" to="-250 480 0" turn="720" size="1 0.4"/>
///     <flight picture="glow.png" …/>
///   </group>
///
/// `count` pieces start every `every` seconds, the first one after `delay`. Each flies for `life` seconds
/// from `from` to `to`, on a curve that bends towards `by`. The spreads vary these points at random. A piece
/// rotates by `turn` degrees, and its size changes from the first number to the second. A `picture` is a
/// light that fades out.
///
/// The group moves while it is in a juggler, and is visible while it is in the scene.
class ParticleGroup : public Object, public Animatable {
 public:
  /// Reads a group from its file. Throws when a file is damaged or missing.
  static Ref<ParticleGroup> read(std::string_view file, const SceneFiles& files);
  ~ParticleGroup() override;

  void start();
  void stop();
  Signal<std::string_view> occurred;

  // Position in the scene.
  double x = 0;
  double y = 0;

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }
  /// Adds pieces of the group to `meshes`: the glowing ones if `lights` is true, otherwise all others.
  /// Glowing pieces must be drawn last, or others would cover them.
  void show(std::vector<MeshBatch>& meshes, bool lights) const;

 private:
  struct Flight;
  struct Event {
    std::string_view name;
    double time = 0;
  };
  ParticleGroup();

  std::vector<Flight> flights_;
  std::vector<Event> events_;  ///< sorted by time
  std::size_t raised_ = 0;
  double time_ = 0;
  bool running_ = false;
};

}  // namespace platform
