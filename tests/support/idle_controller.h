#pragma once

#include "domain/context/controller.h"

/// The controller of a screen on which nothing happens.
struct IdleController : domain::MorveskController {
  IdleController() : MorveskController(platform::make<domain::MorveskHudEngine>()) {}
  void startInner() override {}
};
