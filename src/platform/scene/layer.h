#pragma once

#include <functional>

#include "platform/core/one.h"
#include "platform/scene/stage.h"
#include "platform/time/juggler.h"

namespace platform {

class Bitmap;
class Scene3D;
class StatsLine;

/// The picture surface that everything is drawn on. It has a context, which the device may take away and give
/// back.
class Surface : public Object {
 public:
  static inline One<Surface> ME;
  virtual ~Surface() = default;

  /// Asks for the context; `created` tells of it on a later turn.
  virtual void request() = 0;
  Signal<> created;
  Signal<> disposed;
  Signal<> recreated;

  virtual void clear(std::uint32_t color = 0) = 0;
  /// Draws a stage into an area of the screen, in its pixels.
  virtual void draw(Painter& painter, Stage& stage, const Rectangle& viewPort) = 0;
  /// The same for what is solid, over what has been drawn so far.
  virtual void draw(Scene3D& scene, const Stage& stage, const Rectangle& viewPort) = 0;
  virtual void present() = 0;
  /// What is on the surface now.
  virtual Ref<Bitmap> capture() = 0;
  /// Off, frames go on without a picture: tests get through a minute of play that way.
  bool draws = true;

  /// For the log; "Disposed" while the context is lost.
  virtual std::string driverInfo() const = 0;
  virtual std::string profile() const = 0;
  virtual std::int64_t totalGpuMemory() const = 0;
  /// For tests: takes the context away, and gives it back.
  virtual void loseContext() = 0;
  virtual void restoreContext() = 0;
};

/// The 2D layer: a stage with a juggler, drawn onto the surface one frame step at a time. The frame loop
/// clears and presents; the layer does neither.
class Layer : public Object {
 public:
  /// Makes the root object on the next turn; until then `initialising()`.
  using RootMaker = std::function<Ref<Container>()>;
  Layer(RootMaker root, const Rectangle& viewPort);
  ~Layer() override;
  /// The one made last; null when there is none.
  static Layer* current() { return current_; }

  /// Starts anew from this moment: the time before does not count.
  void start();
  /// Stops the juggler, and the drawing too when asked.
  void stop(bool suspendRendering = false);
  bool isStarted() const { return started_; }
  bool initialising() const { return !root_; }

  /// One frame: the juggler moves by the time since the last step, then everything is drawn.
  void nextFrame();
  unsigned frameID() const { return frames_; }
  /// The time that the last frame took to work out, in milliseconds: events, step and drawing, without waiting.
  /// Never 0.
  double lastFrameDuration() const { return lastFrameDuration_; }
  /// How often the context of the surface was made: 1 after the start, more after a loss.
  unsigned contextCount() const;
  /// Tells that the work for the next frame begins here.
  void beginTurn();

  Stage& stage() { return *stage_; }
  const Ref<Container>& root() const { return root_; }
  Juggler& juggler() { return juggler_; }
  /// Runs before the next frame step.
  void runOnNextFrame(Callback<> work) { nextFrame_.push_back(std::move(work)); }

  const Rectangle& viewPort() const { return viewPort_; }
  void viewPort(const Rectangle& value) { viewPort_ = value; }
  /// Pixels for one unit of the stage.
  double contentScaleFactor() const { return viewPort_.width / stage_->stageWidth(); }
  bool showStats = false;  ///< a line in the corner for developers
  int antiAliasing = 0;    ///< kept and read back; it changes nothing on screen
  bool simulateMultitouch = false;
  static inline bool multitouchEnabled = false;

 private:
  static inline Layer* current_ = nullptr;
  void makeRoot();

  RootMaker maker_;
  Rectangle viewPort_;
  Ref<Stage> stage_;
  Ref<Container> root_;
  Juggler juggler_;
  Painter painter_;
  std::vector<Callback<>> nextFrame_;
  bool started_ = false;
  bool rendering_ = true;
  unsigned frames_ = 0;
  double lastStep_ = 0;
  double turnBegan_ = 0;
  double lastFrameDuration_ = 1;
  std::unique_ptr<StatsLine> stats_;
};

}  // namespace platform
