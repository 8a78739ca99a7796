#include "platform/scene3d/particle_group.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/core/random.h"
#include "platform/data/xml.h"
#include "platform/scene3d/words.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

constexpr double MOST_PIECES = 500;
constexpr std::size_t MOST_FLIGHTS = 20;
constexpr double LONGEST = 60;   // seconds
constexpr float NEAREST = -800;  // the smallest z of a piece, so that none flies through the viewer's eye

using Vector = std::array<float, 3>;

double within(const Xml& element, std::string_view name, double fallback, double least, double most) {
  double value = element.number(name, fallback);
  if (!(value >= least && value <= most)) throw Error("a 3D group with an impossible " + std::string(name));
  return value;
}

template <class Numbers>
void readNumbers(const Xml& element, std::string_view name, Numbers& numbers) {
  if (const std::string* text = element.attribute(name)) Words(*text).read(numbers);
}

float chance(float from, float to) { return from + static_cast<float>(Random::ME->next()) * (to - from); }

Vector varied(const Vector& middle, const Vector& spread) {
  Vector place = middle;
  for (std::size_t i = 0; i < 3; ++i) place[i] += spread[i] * chance(-1, 1);
  return place;
}

/// Returns the size factor of a flying piece: it quickly grows a little too large, and then shrinks to its
/// full size. `way` is 0 at the start of the flight and 1 at its end.
float grown(float way) {
  float left = 1 - std::min(way / 0.22F, 1.0F);
  return 1 - left * left * (2.7F * left - 1.7F);
}

}  // namespace

struct ParticleGroup::Flight {
  /// The random values of a flying piece, such as a chip.
  struct Piece {
    Vector from, by, to;
    Vector axis;  ///< axis of its rotation
    float angle;  ///< angle at the beginning, in radians
  };

  Shape shape;
  int count = 1;
  double delay = 0, every = 0, life = 1;
  Vector from{}, spread{}, by{}, bySpread{}, to{}, toSpread{};
  float turn = 0;  ///< in radians
  std::array<float, 2> size{1, 1};
  std::vector<Piece> pieces;

  Flight(const Xml& element, Shape itsShape) : shape(std::move(itsShape)) {
    count = static_cast<int>(within(element, "count", 1, 0, MOST_PIECES));
    delay = within(element, "delay", 0, 0, LONGEST);
    every = within(element, "every", 0, 0, LONGEST);
    life = within(element, "life", 1, 0.01, LONGEST);
    turn = static_cast<float>(within(element, "turn", 0, -1e5, 1e5) * std::numbers::pi / 180);
    readNumbers(element, "from", from);
    readNumbers(element, "to", to);
    for (std::size_t i = 0; i < 3; ++i) by[i] = (from[i] + to[i]) / 2;
    readNumbers(element, "by", by);
    readNumbers(element, "spread", spread);
    readNumbers(element, "bySpread", bySpread);
    readNumbers(element, "toSpread", toSpread);
    readNumbers(element, "size", size);
  }

  void start() {
    pieces.clear();
    for (int i = 0; i < count; ++i) {
      // A flying piece, such as a coin, turns around an axis that is nearly parallel to the screen. So the
      // player sees all of its sides.
      float way = chance(0, 2 * std::numbers::pi_v<float>), tilt = chance(-0.4F, 0.4F);
      float flat = std::sqrt(1 - tilt * tilt);
      pieces.push_back({varied(from, spread),
                        varied(by, bySpread),
                        varied(to, toSpread),
                        {std::cos(way) * flat, std::sin(way) * flat, tilt},
                        chance(-0.6F, 0.6F)});
    }
  }

  void show(double time, float x, float y, std::vector<MeshInstance>& instances) const {
    for (std::size_t i = 0; i < pieces.size(); ++i) {
      auto way = static_cast<float>((time - delay - every * static_cast<double>(i)) / life);
      if (way >= 0 && way < 1) instances.push_back(place(pieces[i], way, x, y));
    }
  }

  MeshBatch kind() const { return {shape.mesh.get(), shape.picture->gpu(), shape.material}; }

  MeshInstance place(const Piece& piece, float way, float x, float y) const {
    MeshInstance at;
    // The piece flies fast at the beginning and the end, and slowly at the top of its arc.
    float middle = way - 0.5F;
    float along = 0.45F * way + 0.55F * (0.5F + 4 * middle * middle * middle);
    float back = 1 - along;
    for (std::size_t i = 0; i < 3; ++i) {
      at.rows[i][3] =
          back * back * piece.from[i] + 2 * back * along * piece.by[i] + along * along * piece.to[i];
    }
    at.rows[0][3] += x;
    at.rows[1][3] += y;
    at.rows[2][3] = std::max(at.rows[2][3], NEAREST);

    float scale = size[0] + (size[1] - size[0]) * way * way;
    if (shape.material.light) {
      at.strength = 1 - way * way;
      for (std::size_t i = 0; i < 3; ++i) at.rows[i][i] = scale;
      return at;
    }
    scale *= grown(way);
    auto [ax, ay, az] = piece.axis;
    float angle = piece.angle + turn * way;
    float cos = std::cos(angle), sin = std::sin(angle), rest = 1 - cos;
    const Vector turned[] = {{cos + ax * ax * rest, ax * ay * rest - az * sin, ax * az * rest + ay * sin},
                             {ay * ax * rest + az * sin, cos + ay * ay * rest, ay * az * rest - ax * sin},
                             {az * ax * rest - ay * sin, az * ay * rest + ax * sin, cos + az * az * rest}};
    for (std::size_t row = 0; row < 3; ++row) {
      for (std::size_t i = 0; i < 3; ++i) at.rows[row][i] = turned[row][i] * scale;
    }
    return at;
  }
};

ParticleGroup::ParticleGroup() = default;
ParticleGroup::~ParticleGroup() = default;

Ref<ParticleGroup> ParticleGroup::read(std::string_view text, const SceneFiles& files) {
  auto file = readXml(text);
  if (!file || file->name != "group") throw Error("this text describes no 3D group");
  if (file->children.size() > MOST_FLIGHTS) throw Error("a 3D group with too many flights");
  Ref<ParticleGroup> group(new ParticleGroup);
  std::map<std::string, Shape> shapes;
  for (const Xml& element : file->children) {
    if (element.name != "flight") continue;
    const std::string* picture = element.attribute("picture");
    Shape& shape = shapes[picture ? *picture : element.get("mesh")];
    if (!shape.mesh)
      shape = picture ? Shape::glow(files.picture(*picture)) : Shape::read(element.get("mesh"), files);
    group->flights_.emplace_back(element, shape);
  }
  group->events_ = {{"COLLECT", within(*file, "collect", 0, 0, LONGEST)}, {"END", 0}};
  group->events_[1].time = within(*file, "end", group->events_[0].time, group->events_[0].time, LONGEST);
  return group;
}

void ParticleGroup::start() {
  for (Flight& flight : flights_) flight.start();
  time_ = 0;
  raised_ = 0;
  running_ = true;
}

void ParticleGroup::stop() { running_ = false; }

void ParticleGroup::advanceTime(double seconds) {
  if (!running_) return;
  time_ += seconds;
  // A listener for one event may stop the group, so check `running_` before the next event.
  while (running_ && raised_ < events_.size() && time_ >= events_[raised_].time) {
    occurred(events_[raised_++].name);
  }
}

void ParticleGroup::show(std::vector<MeshBatch>& meshes, bool lights) const {
  if (!running_) return;
  for (const Flight& flight : flights_) {
    if (flight.shape.material.light != lights) continue;
    auto& batch = meshes.emplace_back(flight.kind());
    flight.show(time_, static_cast<float>(x), static_cast<float>(y), batch.instances);
  }
}

}  // namespace platform
