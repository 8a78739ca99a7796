#pragma once

#include <limits>
#include <string_view>
#include <vector>

#include "platform/scene/display_object.h"
#include "platform/scene/painter.h"
#include "platform/time/juggler.h"

namespace platform {

class Texture;

/// A particle effect: many small pictures that fly out of an emitter. Add the effect to a `Juggler`, which
/// moves it in each frame. `completed()` is dispatched when the last particle has gone. Angles are in
/// degrees: 0 is right, 90 is down.
class ParticleSystem : public DisplayObject, public Animatable {
 public:
  static constexpr double ENDLESS = std::numeric_limits<double>::max();

  struct Values {
    /// the most particles at the same time; also sets how fast they appear: this many during one `lifespan`
    int maxNumParticles = 0;
    double lifespan = 1, lifespanVariance = 0;
    double emitterXVariance = 0, emitterYVariance = 0;
    double emitAngle = 0, emitAngleVariance = 0;
    double speed = 0, speedVariance = 0;
    double gravityX = 0, gravityXVariance = 0;
    double gravityY = 0, gravityYVariance = 0;
    double radialAcceleration = 0, radialAccelerationVariance = 0;  ///< away from the emitter
    double tangentialAcceleration = 0, tangentialAccelerationVariance = 0;
    double startSize = 0, startSizeVariance = 0;
    double endSize = 0, endSizeVariance = 0;
    double startRotation = 0, startRotationVariance = 0;
    double endRotation = 0, endRotationVariance = 0;
    std::uint32_t startColor = 0xFFFFFFFF;  ///< colour of a new particle as ARGB; in the file it is #RRGGBBAA
    std::uint32_t endColor = 0x00FFFFFF;
    BlendMode blendMode = BlendMode::AUTO;
  };
  /// Reads the XML text of a particle file. Throws when it is damaged.
  static Values read(std::string_view configuration);

  ParticleSystem(std::string_view configuration, Ref<Texture> texture);
  ~ParticleSystem() override;

  void start(double seconds = ENDLESS);
  void stop(bool clearParticles = false);
  bool isEmitting() const { return emissionLeft_ > 0; }
  int numParticles() const;
  /// Stops the effect, removes all particles and undoes all changes to its settings.
  void restore();

  double emitterX = 0;
  double emitterY = 0;
  Values values;  ///< the settings from the particle file; they can be changed while the system runs

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }
  /// An empty rectangle at the emitter's position. It does not contain the flying particles, so they do not
  /// affect the layout and get no touches.
  Rectangle localBounds() const override { return {emitterX, emitterY, 0, 0}; }
  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 private:
  struct Particle;
  void emit(double seconds);
  Particle born() const;

  Values file_;
  Ref<Texture> texture_;
  std::vector<Particle> particles_;
  std::vector<Vertex> corners_;
  double emissionLeft_ = 0;
  double owed_ = 0;       ///< how much of the next particle is due already; it appears when this reaches 1
  bool running_ = false;  ///< whether the system runs: true from the start until `completed()`
};

}  // namespace platform
