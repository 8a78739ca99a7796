#pragma once

#include "platform/scene/layer.h"
#include "view/component.h"

namespace view {

/// The root of the 2D layer.
class GpuRootSprite : public Container {
 public:
  /// Builds a component and adds it to the screen: behind all others if `first` is true, otherwise in front.
  void draw(const Ref<Component>& component, bool first = true);
};

struct ViewUtils {
  /// Describes the graphics driver and its memory, for the log.
  static std::string dumpGpuSurface(const Surface& surface);
};

/// Starts the program: opens the drawing surface and runs the frame loop. A subclass builds the game's
/// screens.
class Startup : public Object {
 public:
  /// Starts the program and returns at once. The screens are built later.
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
  /// Starts drawing. Subclasses also build their screens here.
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
