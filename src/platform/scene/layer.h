#pragma once

#include <functional>

#include "platform/core/singleton.h"
#include "platform/scene/stage.h"
#include "platform/time/juggler.h"

namespace platform {

class Bitmap;
class Scene3D;
class StatsLine;

/// The surface that everything is drawn on. The device may take away its graphics context and give it back
/// later.
class Surface : public Object {
 public:
  static inline Singleton<Surface> ME;
  virtual ~Surface() = default;

  /// Requests the graphics context. The signal `created` tells when it is ready.
  virtual void request() = 0;
  Signal<> created;
  Signal<> disposed;
  Signal<> recreated;

  virtual void clear(std::uint32_t color = 0) = 0;
  /// Draws a stage into an area of the screen. The area is in pixels.
  virtual void draw(Painter& painter, Stage& stage, const Rectangle& viewPort) = 0;
  /// Draws 3D objects, such as flying chips, over the 2D picture.
  virtual void draw(Scene3D& scene, const Stage& stage, const Rectangle& viewPort) = 0;
  virtual void present() = 0;
  /// A copy of the surface's content.
  virtual Ref<Bitmap> capture() = 0;
  /// Whether frames are drawn. Tests switch this off to play minutes of the game quickly.
  bool draws = true;

  /// The name of the graphics card or of the software that draws instead. "Disposed" while the graphics
  /// context is lost.
  virtual std::string driverInfo() const = 0;
  virtual std::string profile() const = 0;
  /// For tests: loses the graphics context, and restores it.
  virtual void loseContext() = 0;
  virtual void restoreContext() = 0;
};

/// The 2D layer: a stage with a juggler, which is drawn onto the surface in each frame. Clearing and
/// presenting the surface is done by the frame loop.
class Layer : public Object {
 public:
  /// A function that makes the container for everything on the layer.
  using RootMaker = std::function<Ref<Container>()>;
  Layer(RootMaker root, const Rectangle& viewPort);
  ~Layer() override;
  /// The layer that shows the game, or null while there is none.
  static Layer* current() { return current_; }

  /// Starts the juggler and the drawing. The animations go on where they were, however long the layer was
  /// stopped.
  void start();
  /// Stops the juggler, and with `suspendRendering` also the drawing.
  void stop(bool suspendRendering = false);
  bool isStarted() const { return started_; }
  bool initialising() const { return !root_; }

  /// Makes a frame. The animations and delayed calls in `juggler()` advance by the time since the last frame.
  /// Then everything is drawn.
  void nextFrame();
  unsigned frameID() const { return frames_; }
  /// How many milliseconds the last frame took for events, animation and drawing, without waiting. Never 0,
  /// so that a frame rate can be computed from it.
  double lastFrameDuration() const { return lastFrameDuration_; }
  /// Call this when the work for the next frame begins, because `lastFrameDuration` counts from here.
  void beginTurn();

  Stage& stage() { return *stage_; }
  const Ref<Container>& root() const { return root_; }
  Juggler& juggler() { return juggler_; }

  const Rectangle& viewPort() const { return viewPort_; }
  void viewPort(const Rectangle& value) { viewPort_ = value; }
  /// The number of pixels for one unit of the stage.
  double contentScaleFactor() const { return viewPort_.width / stage_->stageWidth(); }
  /// for developers: shows frames per second, draw calls and the time for a frame in the corner
  bool showStats = false;
  int antiAliasing = 0;  ///< suggested level of edge smoothing; it is only logged, and not used for drawing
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
  bool started_ = false;
  bool rendering_ = true;
  unsigned frames_ = 0;
  double lastStep_ = 0;
  double turnBegan_ = 0;
  double lastFrameDuration_ = 1;
  std::unique_ptr<StatsLine> stats_;
};

}  // namespace platform
