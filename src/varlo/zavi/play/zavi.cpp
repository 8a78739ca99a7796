/*
 * Sets up a room that shows a `Scenery` and plays no rounds, since its engine does nothing when
 * initiated or disposed of.
 */
#include "varlo/zavi/play/zavi.h"

#include "platform/scene/leaves.h"
#include "qorbin/statics.h"
#include "view/images/image.h"

namespace varlo::zavi {

namespace {

class ZaviEngine : public Engine {
 public:
  void initiate() override {}
  void dispose() override {}
};

}  // namespace

void Zavi::draww() { scenery = addComp<Scenery>(); }

Ref<Object> ZaviView::createComponent() { return screen_ = make<Zavi>(); }

void ZaviView::dispose() {
  // Without a screen, the view still becomes disposed.
  if (std::exchange(disposed_, true) || !screen_) return;
  screen_->dispose();
}

ZaviController::ZaviController() : VarloController(make<ZaviEngine>()) {}

void ZaviController::start(Callback<> mainCallback) {
  VarloController::start(std::move(mainCallback));
  initiate();
}

}  // namespace varlo::zavi
