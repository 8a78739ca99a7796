#pragma once

#include "platform/scene/layer.h"
#include "view/component.h"

namespace view {

/// The root of the 2D layer.
class GpuRootSprite : public Container {
 public:
  /// Draws a component and adds it, below the others or on top.
  void draw(const Ref<Component>& component, bool first = true);
};

struct ViewUtils {
  /// Its driver, its profile and its memory, for the log.
  static std::string dumpGpuSurface(const Surface& surface);
};

/// Brings up the picture surface and the 2D layer on it, and turns the one frame loop. Subclasses say what
/// the game builds once there is something to draw on.
class Startup : public Object {
 public:
  /// The layer follows on later turns, and with it every hook from `initiateGpuView` on.
  void start(Callback<> callback = {});

 protected:
  // The hooks, in the order in which they run.
  virtual void preInitiate() { Layer::multitouchEnabled = false; }
  virtual void initiate() = 0;
  /// The part of the screen that the layer draws on, in pixels.
  virtual Rectangle getViewPortRectangle() const = 0;
  virtual void initiateGpuView(Layer& layer) { layer.viewPort(getViewPortRectangle()); }
  /// The layer has its root: runs the hooks below.
  virtual void gpuViewCallback();
  virtual void gpuViewContextCreateListener();
  /// Builds the screen tree, then starts the layer and wakes whatever waited for it.
  virtual void callbackGpuContextCreate();
  virtual void adjustStage() {}
  virtual void gpuViewCallbackComplete() {}

  /// The app left the screen, and came back: between the two nothing is drawn and no animation moves.
  void sleep();
  void wakeup();

  std::unique_ptr<Layer> gpuView;  ///< none until the surface has a context
  Ref<GpuRootSprite> sprite;       ///< none until the layer has made it
  Callback<> callback;             ///< of whoever started the program, for when its first screen shows
  bool started = false;
  bool gpuContextStarted = false;

 private:
  void onContextCreated();
  void comeUp();
  void onContextRecreated();
  void onRender();

  bool asleep_ = false;
  bool waits_ = false;  ///< the layer has its root, and the app sleeps
};

}  // namespace view
