#pragma once

#include <limits>
#include <string_view>
#include <vector>

#include "platform/scene/display_object.h"
#include "platform/time/juggler.h"

namespace platform {

class Texture;

/// Many small pictures thrown out of an emitter. Its members are those of its file; angles are in degrees, 0
/// to the right and 90 down. It moves while it is in a juggler, and tells `completed()` once nothing is left.
class ParticleSystem : public DisplayObject, public Animatable {
 public:
  static constexpr double ENDLESS = std::numeric_limits<double>::max();

  /// The configuration is the XML text of a particle file; a damaged one throws.
  ParticleSystem(std::string_view configuration, Ref<Texture> texture);
  ~ParticleSystem() override;

  void start(double seconds = ENDLESS);
  void stop(bool clearParticles = false);
  bool isEmitting() const { return emissionLeft_ > 0; }
  int numParticles() const;
  /// Clears the particles and puts the file's values back.
  void restore();

  double emitterX = 0;
  double emitterY = 0;
  struct Values {
    int maxNumParticles = 0;
    double lifespan = 1, lifespanVariance = 0;
    double emitterXVariance = 0, emitterYVariance = 0;
    double emitAngle = 0, emitAngleVariance = 0;
    double speed = 0, speedVariance = 0;
    double gravityX = 0, gravityY = 0;
    double radialAcceleration = 0, radialAccelerationVariance = 0;
    double tangentialAcceleration = 0, tangentialAccelerationVariance = 0;
    double startSize = 0, startSizeVariance = 0;
    double endSize = 0, endSizeVariance = 0;
    double startRotation = 0, startRotationVariance = 0;
    double endRotation = 0, endRotationVariance = 0;
    std::uint32_t startColor = 0xFFFFFFFF;  ///< ARGB
    std::uint32_t endColor = 0x00FFFFFF;
  };
  Values values;  ///< may be written while it runs

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }
  Rectangle localBounds() const override;
  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 private:
  struct Particle;
  Values file_;
  Ref<Texture> texture_;
  std::vector<Particle> particles_;
  double emissionLeft_ = 0;
  double owed_ = 0;  ///< the part of a particle that the last step left over
};

}  // namespace platform
