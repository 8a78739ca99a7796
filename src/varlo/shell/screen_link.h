#pragma once

#include <initializer_list>
#include <vector>

#include "domain/navigation/screen_controller.h"
#include "domain/navigation/screens.h"
#include "varlo/base.h"

namespace varlo {

/// A row in a program's table of screens: the screen, its controller, and the work that must be done before
/// it opens.
struct ScreenLink {
  NonPrimaryScreen& screen;
  Ref<ScreenController> controller;
  std::vector<InvocationPreTask*> preTasks = {};
};

inline void linkAll(std::initializer_list<ScreenLink> links) {
  for (const auto& link : links) {
    link.screen.link(link.controller);
    for (auto* task : link.preTasks) link.screen.pushPreTask(*task);
  }
}

}  // namespace varlo
