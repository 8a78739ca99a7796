#include "varlo/zavi/play/zavi.h"

#include "platform/scene/leaves.h"
#include "qorbin/statics.h"
#include "view/images/image.h"

namespace varlo {

namespace {

class ZaviEngine : public Engine {
 public:
  void initiate() override {}
  void dispose() override {}
};

constexpr double SEA_TOP = 1058;  ///< in the scenery, whose upper part is the open board

}  // namespace

void Scenery::draww() {
  addQuad(Statics::TOTAL_W, SEA_TOP, 0x1183CD, {{Y, SEA_TOP}});
  addImage("searoom", {{SCALE, 2}, {Y, SEA_TOP}});
  addQuad(Statics::TOTAL_W, 850, 0x5FBFFD);
  addImage("skyroom", {{SCALE, 2}});
  auto beach = addImage("bgboardgame");
  beach->y(SEA_TOP - beach->height());
  flatten();
}

void Zavi::draww() { scenery = addComp<Scenery>(); }

Ref<Object> ZaviView::createComponent() { return screen_ = make<Zavi>(); }

void ZaviView::dispose() {
  if (std::exchange(disposed_, true) || !screen_) return;
  screen_->dispose();
}

ZaviController::ZaviController() : VarloController(make<ZaviEngine>()) {}

void ZaviController::start(Callback<> mainCallback) {
  VarloController::start(std::move(mainCallback));
  initiate();
}

}  // namespace varlo
