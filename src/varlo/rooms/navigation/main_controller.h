#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

/// An engine is the logic behind a view. This one does nothing, for views that need no logic.
class MainEngine : public Engine {
 public:
  void initiate() override {}
  void dispose() override {}
};

/// The view of the screen MAIN. Its component is the root of everything that is drawn.
class MainView : public View {
 public:
  static inline Weak<MainView> ME;
  MainView() { ME = this; }

  void initiate() override;
  Ref<Object> createComponent() override;
  void dispose() override { disposed_ = true; }
  bool isDisposed() const override { return disposed_; }

 private:
  bool disposed_ = false;
};

/// The first controller of the app. It starts before all others, and only once, even if the app is reloaded.
class MainController : public VarloController {
 public:
  static inline Singleton<MainController> ME;
  MainController() : VarloController(make<MainEngine>()) {}

  void startInner() override {}
  /// Prepares the program's settings and services, which all other controllers need.
  void start(Callback<> mainCallback = {}) override;

 private:
  bool started_ = false;
};

}  // namespace varlo
