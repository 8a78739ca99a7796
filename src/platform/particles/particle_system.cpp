/*
 * Simulates a particle effect and draws it as textured quads. The XML text is read once into
 * `file_`; `restore` copies that into `values`, which new particles are made from and which the
 * program may change. After `start`, each `advanceTime` moves the old particles, drops those whose
 * life is over and emits new ones, until the emission has ended and none are left. Rendering only
 * turns the present state of the particles into corners.
 */
#include "platform/particles/particle_system.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>

#include "platform/core/random.h"
#include "platform/data/xml.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

// Limits the number in the file and, once more, the one in `values` at each emission, because the
// program can change `values` after reading.
constexpr double MOST_PARTICLES = 10'000;
constexpr double RADIANS = std::numbers::pi / 180;

// Ties an attribute name to the fields it fills. The variance is read from the same name with
// "Variance" added. `value` is null where the file gives only a variance, as for the emitter,
// whose position the program sets.
struct Member {
  std::string_view name;
  double ParticleSystem::Values::*value;
  double ParticleSystem::Values::*variance;
};
using V = ParticleSystem::Values;
constexpr Member MEMBERS[] = {
    {"lifespan", &V::lifespan, &V::lifespanVariance},
    {"emitterX", nullptr, &V::emitterXVariance},
    {"emitterY", nullptr, &V::emitterYVariance},
    {"emitAngle", &V::emitAngle, &V::emitAngleVariance},
    {"speed", &V::speed, &V::speedVariance},
    {"gravityX", &V::gravityX, &V::gravityXVariance},
    {"gravityY", &V::gravityY, &V::gravityYVariance},
    {"radialAcceleration", &V::radialAcceleration, &V::radialAccelerationVariance},
    {"tangentialAcceleration", &V::tangentialAcceleration, &V::tangentialAccelerationVariance},
    {"startSize", &V::startSize, &V::startSizeVariance},
    {"endSize", &V::endSize, &V::endSizeVariance},
    {"startRotation", &V::startRotation, &V::startRotationVariance},
    {"endRotation", &V::endRotation, &V::endRotationVariance},
};

void readNumber(const Xml& element, const std::string& name, double& value) {
  double read = element.number(name, value);
  // Written as a negated comparison so that NaN fails too; `std::abs(read) > 1e6` would let it
  // through.
  if (!(std::abs(read) <= 1e6)) throw Error("a particle file with an impossible " + name);
  value = read;
}

/// "#RRGGBBAA" to ARGB.
void readColor(const Xml& element, std::string_view name, std::uint32_t& value) {
  const std::string* text = element.attribute(name);
  if (!text) return;
  std::uint32_t rgba = 0;
  const char* end = text->data() + text->size();
  // Eight hex digits always fit into 32 bits, so only a wrong character can stop the parser before
  // `end`: "#12345G78" stops at the G and is refused.
  if (text->size() != 9 || text->front() != '#' ||
      std::from_chars(text->data() + 1, end, rgba, 16).ptr != end) {
    throw Error("a particle file with the colour " + *text);
  }
  // Moves alpha from the lowest byte to the highest: #FF8000CC becomes 0xCCFF8000.
  value = rgba >> 8 | rgba << 24;
}

// Spreads a value evenly to both sides: 10 with a variance of 3 gives 7 to 13. Without a variance
// no random number is used up.
double varied(double value, double variance) {
  return variance == 0 ? value : value + variance * (Random::ME->next() * 2 - 1);
}

}  // namespace

// Angles are in radians here and colour parts run from 0 to 1. `growth`, `spin` and `change` are
// rates for each second, chosen in `born` so that the end values are reached when `age` gets to
// `life`.
struct ParticleSystem::Particle {
  float x, y, speedX, speedY;
  float emitterX, emitterY;  ///< the emitter's position when the particle was made
  float gravityX, gravityY, radial, tangential;
  float size, growth, rotation, spin;
  float age, life;
  float color[4], change[4];  ///< red, green, blue and alpha, and their change each second

  void move(float seconds) {
    // Cuts the last step to the life that is left, so that size, rotation and colour do not run
    // past their end values. With life 1 and age 0.9, a step of 0.25 counts as 0.1.
    seconds = std::min(seconds, life - age);
    age += seconds;
    float pullX = gravityX, pullY = gravityY;
    if (radial != 0 || tangential != 0) {
      float dx = x - emitterX, dy = y - emitterY;
      // The lower limit prevents a division by zero for a particle exactly on its emitter.
      float distance = std::max(std::sqrt(dx * dx + dy * dy), 0.01F);
      // Radial pull points away from the emitter, tangential pull is the same direction turned by
      // 90 degrees. For a particle 3 to the right and 4 below, the distance is 5: a radial value
      // of 100 adds (60, 80), a tangential one (-80, 60).
      pullX += (dx * radial - dy * tangential) / distance;
      pullY += (dy * radial + dx * tangential) / distance;
    }
    speedX += pullX * seconds;
    speedY += pullY * seconds;
    x += speedX * seconds;
    y += speedY * seconds;
    size += growth * seconds;
    rotation += spin * seconds;
    for (int i = 0; i < 4; ++i) color[i] += change[i] * seconds;
  }

  // Packs the colour with red in the lowest byte and alpha in the highest, each colour part
  // already multiplied by alpha. Full red at alpha 0.5 gives 0x80000080.
  std::uint32_t tinted() const {
    float alpha = std::clamp(color[3], 0.0F, 1.0F);
    auto channel = [alpha](float part) {
      return static_cast<std::uint32_t>(std::clamp(part, 0.0F, 1.0F) * alpha * 255 + 0.5F);
    };
    return channel(color[0]) | channel(color[1]) << 8 | channel(color[2]) << 16 |
           static_cast<std::uint32_t>(alpha * 255 + 0.5F) << 24;
  }
};

ParticleSystem::Values ParticleSystem::read(std::string_view configuration) {
  auto file = readXml(configuration);
  if (!file || file->name != "particles") throw Error("this text describes no particles");
  Values values;
  for (const Member& member : MEMBERS) {
    std::string name(member.name);
    if (member.value) readNumber(*file, name, values.*member.value);
    readNumber(*file, name + "Variance", values.*member.variance);
  }
  double most = file->number("maxNumParticles");
  // The negation refuses NaN as well. This check must come before the cast, which is undefined for
  // numbers that do not fit into an int.
  if (!(most >= 0 && most <= MOST_PARTICLES))
    throw Error("a particle file with an impossible maxNumParticles");
  values.maxNumParticles = static_cast<int>(most);
  readColor(*file, "startColor", values.startColor);
  readColor(*file, "endColor", values.endColor);
  if (const std::string* mode = file->attribute("blendMode")) values.blendMode = blendModeNamed(*mode);
  return values;
}

ParticleSystem::ParticleSystem(std::string_view configuration, Ref<Texture> texture)
    : file_(read(configuration)), texture_(std::move(texture)) {
  restore();
}

// Defined here because the header only declares `Particle`, and destroying the vector needs the
// complete type.
ParticleSystem::~ParticleSystem() = default;

// Replaces the emission time that is left instead of adding to it. Particles that are still flying
// stay.
void ParticleSystem::start(double seconds) {
  emissionLeft_ = seconds;
  running_ = true;
}

// `running_` stays true, so that `advanceTime` can move the remaining particles to their end and
// then report completion. Even after clearing, that report waits for the next `advanceTime`.
void ParticleSystem::stop(bool clearParticles) {
  emissionLeft_ = 0;
  owed_ = 0;
  if (clearParticles) {
    particles_.clear();
    changed();
  }
}

int ParticleSystem::numParticles() const { return static_cast<int>(particles_.size()); }

void ParticleSystem::restore() {
  stop(true);
  // Unlike `stop` alone, this ends the run without telling the listeners of completion.
  running_ = false;
  values = file_;
  emitterX = emitterY = 0;
  blendMode(file_.blendMode);
}

ParticleSystem::Particle ParticleSystem::born() const {
  const Values& v = values;
  Particle p;
  // The life must be above zero, because the rates below are divided by it.
  p.life = static_cast<float>(std::max(varied(v.lifespan, v.lifespanVariance), 0.001));
  p.age = 0;
  p.emitterX = static_cast<float>(emitterX);
  p.emitterY = static_cast<float>(emitterY);
  p.x = static_cast<float>(varied(emitterX, v.emitterXVariance));
  p.y = static_cast<float>(varied(emitterY, v.emitterYVariance));
  double angle = varied(v.emitAngle, v.emitAngleVariance) * RADIANS;
  double speed = varied(v.speed, v.speedVariance);
  p.speedX = static_cast<float>(speed * std::cos(angle));
  p.speedY = static_cast<float>(speed * std::sin(angle));
  p.gravityX = static_cast<float>(varied(v.gravityX, v.gravityXVariance));
  p.gravityY = static_cast<float>(varied(v.gravityY, v.gravityYVariance));
  p.radial = static_cast<float>(varied(v.radialAcceleration, v.radialAccelerationVariance));
  p.tangential = static_cast<float>(varied(v.tangentialAcceleration, v.tangentialAccelerationVariance));
  p.size = static_cast<float>(std::max(varied(v.startSize, v.startSizeVariance), 0.0));
  // From size 10 to size 30 in a life of 2 seconds, the growth is 10 a second.
  p.growth = (static_cast<float>(std::max(varied(v.endSize, v.endSizeVariance), 0.0)) - p.size) / p.life;
  p.rotation = static_cast<float>(varied(v.startRotation, v.startRotationVariance) * RADIANS);
  p.spin = (static_cast<float>(varied(v.endRotation, v.endRotationVariance) * RADIANS) - p.rotation) / p.life;
  for (int i = 0; i < 4; ++i) {
    // The shifts are 16, 8, 0 and 24, which take red, green, blue and alpha out of an ARGB number.
    int shift = i == 3 ? 24 : 16 - 8 * i;
    p.color[i] = static_cast<float>(v.startColor >> shift & 0xFF) / 255;
    p.change[i] = (static_cast<float>(v.endColor >> shift & 0xFF) / 255 - p.color[i]) / p.life;
  }
  return p;
}

// Adds the share of particles due in this time and keeps the fraction in `owed_`. With a lifespan
// of 2 and at most 100 particles, one is due every 0.02 seconds. So 0.05 seconds make 2.5: two are
// born, moved by 0.03 and 0.01 seconds, and 0.5 is left for the next step.
void ParticleSystem::emit(double seconds) {
  auto most = static_cast<std::size_t>(std::clamp<double>(values.maxNumParticles, 0, MOST_PARTICLES));
  double interval = std::max(values.lifespan, 0.001) / static_cast<double>(std::max<std::size_t>(most, 1));
  particles_.reserve(most);
  owed_ += seconds / interval;
  while (owed_ >= 1) {
    owed_ -= 1;
    if (particles_.size() >= most) {
      // Forget the particles for which there is no room now. Otherwise they would all appear at once when
      // there is room again.
      owed_ = 0;
      break;
    }
    // The particles of one step appear one after the other, not all at its end. So each one is moved by the
    // time that has passed since it appeared.
    particles_.push_back(born());
    particles_.back().move(static_cast<float>(owed_ * interval));
  }
}

void ParticleSystem::advanceTime(double seconds) {
  if (!running_) return;
  // Old particles move before new ones are emitted, because `emit` already moves each new one by
  // its own share of the step.
  for (Particle& particle : particles_) particle.move(static_cast<float>(seconds));
  std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.life; });
  if (emissionLeft_ > 0) {
    emit(std::min(seconds, emissionLeft_));
    // `ENDLESS` is so large that subtracting a frame's time does not change it, so such an
    // emission goes on until `stop`.
    emissionLeft_ -= seconds;
  }
  changed();
  if (emissionLeft_ <= 0 && particles_.empty()) {
    running_ = false;
    tellCompleted();  // tell the listeners last, because one may start or dispose of this system
  }
}

void ParticleSystem::render(Painter& painter) {
  if (particles_.empty()) return;
  corners_.clear();
  // The longer side of the texture becomes the particle's size and the shape is kept: a 64 x 32
  // texture at size 10 is drawn 10 wide and 5 high.
  double widest = std::max({texture_->width(), texture_->height(), 1.0});
  auto halfWidth = static_cast<float>(texture_->width() / widest / 2);
  auto halfHeight = static_cast<float>(texture_->height() / widest / 2);
  Point coords[4];
  // In the corner number, bit 0 means right and bit 1 means bottom. The loop over the particles
  // below uses the same order.
  for (int i = 0; i < 4; ++i) coords[i] = texture_->coords({double(i & 1), double(i >> 1)});
  for (const Particle& particle : particles_) {
    float width = halfWidth * particle.size, height = halfHeight * particle.size;
    float cos = particle.rotation == 0 ? 1 : std::cos(particle.rotation);
    float sin = particle.rotation == 0 ? 0 : std::sin(particle.rotation);
    std::uint32_t tinted = particle.tinted();
    for (int i = 0; i < 4; ++i) {
      float dx = i & 1 ? width : -width, dy = i >> 1 ? height : -height;
      corners_.push_back({particle.x + dx * cos - dy * sin, particle.y + dx * sin + dy * cos,
                          static_cast<float>(coords[i].x), static_cast<float>(coords[i].y), tinted});
    }
  }
  painter.quads(texture_.get(), corners_);
}

// A new emitter position counts for particles born later; those already flying keep the one they
// copied at birth.
void ParticleSystem::set(Key key, const Value& value) {
  switch (key) {
    case Key::EMITTER_X:
      emitterX = value.toNumber();
      break;
    case Key::EMITTER_Y:
      emitterY = value.toNumber();
      break;
    default:
      DisplayObject::set(key, value);
  }
}

Value ParticleSystem::get(Key key) const {
  switch (key) {
    case Key::EMITTER_X:
      return emitterX;
    case Key::EMITTER_Y:
      return emitterY;
    default:
      return DisplayObject::get(key);
  }
}

}  // namespace platform
