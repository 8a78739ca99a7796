#pragma once

#include <limits>
#include <string_view>
#include <vector>

#include "platform/scene/display_object.h"
#include "platform/scene/painter.h"
#include "platform/time/juggler.h"

namespace platform {

class Texture;

/// Many small pictures thrown out of an emitter. Its members are those of its file; angles are in degrees, 0
/// to the right and 90 down. It moves while it is in a juggler, and tells `completed()` once its emission is
/// over and its last particle gone. An idle one may stay in the juggler and costs nothing.
class ParticleSystem : public DisplayObject, public Animatable {
 public:
  static constexpr double ENDLESS = std::numeric_limits<double>::max();

  struct Values {
    int maxNumParticles = 0;  ///< so many at once; as many are emitted within one lifespan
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
    std::uint32_t startColor = 0xFFFFFFFF;  ///< ARGB; #RRGGBBAA in the file
    std::uint32_t endColor = 0x00FFFFFF;
    BlendMode blendMode = BlendMode::AUTO;
  };
  /// Reads the XML text of a particle file; a damaged one throws.
  static Values read(std::string_view configuration);

  ParticleSystem(std::string_view configuration, Ref<Texture> texture);
  ~ParticleSystem() override;

  void start(double seconds = ENDLESS);
  void stop(bool clearParticles = false);
  bool isEmitting() const { return emissionLeft_ > 0; }
  int numParticles() const;
  /// Stops it, clears the particles and puts the file's values back.
  void restore();

  double emitterX = 0;
  double emitterY = 0;
  Values values;  ///< may be written while it runs

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }
  /// Empty: particles take no room in a layout and no touches.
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
  double owed_ = 0;       ///< the part of a particle that the last step left over
  bool running_ = false;  ///< from the start until `completed()`
};

}  // namespace platform
