#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

/// The engine of a screen that decides nothing.
class MainEngine : public Engine {
 public:
  void initiate() override {}
  void dispose() override {}
};

/// The view of the screen MAIN, whose component is the root of all that is drawn.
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

/// The first controller of the app: it takes the steps that all later ones rely on, once in the program's life.
class MainController : public VarloController {
 public:
  static inline One<MainController> ME;
  MainController() : VarloController(make<MainEngine>()) {}

  void startInner() override {}
  /// Nobody is called back.
  void start(Callback<> mainCallback = {}) override;

 private:
  bool started_ = false;
};

}  // namespace varlo
