#pragma once

#include "platform/scene/layer.h"
#include "view/component.h"

namespace view {

/// The root of the 2D layer.
class GpuRootSprite : public Container {
 public:
  /// Draws a component and adds it, below all others if `first`, else on top.
  void draw(const Ref<Component>& component, bool first = true);
};

struct ViewUtils {
  /// A text for the log: the surface's driver, profile and memory.
  static std::string dumpGpuSurface(const Surface& surface);
};

/// Opens the drawing surface with the 2D layer, and runs the frame loop. Subclasses build the game's screens
/// in the hooks.
class Startup : public Object {
 public:
  /// Starts the program. Returns before the layer exists: the hooks from `initiateGpuView` on are called
  /// later.
  void start(Callback<> callback = {});

 protected:
  // The hooks: the steps of the start, in the order in which they run. Subclasses override them.
  virtual void preInitiate() { Layer::multitouchEnabled = false; }
  virtual void initiate() = 0;
  /// The part of the screen that the 2D layer covers, in pixels.
  virtual Rectangle getViewPortRectangle() const = 0;
  virtual void initiateGpuView(Layer& layer) { layer.viewPort(getViewPortRectangle()); }
  /// Called when the 2D layer is ready and the app is awake. Builds the game by calling the hooks below.
  virtual void gpuViewCallback();
  virtual void gpuViewContextCreateListener();
  /// Builds the screens, starts the layer and runs the work that waited for it.
  virtual void callbackGpuContextCreate();
  virtual void adjustStage() {}
  virtual void gpuViewCallbackComplete() {}

  /// `sleep` is called when the app leaves the screen, and `wakeup` when it comes back. In between nothing is
  /// drawn and no animation moves.
  void sleep();
  void wakeup();

  std::unique_ptr<Layer> gpuView;  ///< the 2D layer; null until the surface has a graphics context
  Ref<GpuRootSprite> sprite;  ///< the root of the 2D layer's display tree; null until the layer has made it
  Callback<> callback;        ///< called when the first screen is shown
  bool started = false;
  bool gpuContextStarted = false;

 private:
  void onContextCreated();
  void comeUp();
  void onContextRecreated();
  void onRender();

  bool asleep_ = false;
  /// the app was asleep when the game should have been built, so build it at the wake-up
  bool waits_ = false;
};

}  // namespace view
