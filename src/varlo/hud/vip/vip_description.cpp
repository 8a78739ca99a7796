/*
 * Builds a full-screen page whose content is removed and drawn again at each update. `draww`
 * creates the dark backdrop and an empty, centred container once; `update` then empties the
 * container and fills it with one level, or with the general explanation for 0. The example
 * packages come separately through `updatePacks` and are read only while the explanation is drawn,
 * so they must arrive before `update(0)` to appear.
 */
#include "varlo/hud/vip/vip_description.h"

#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "platform/app/app.h"
#include "qorbin/log/errors.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/hud/store/tiles/purchase_component.h"
#include "varlo/hud/vip/vip_packs.h"

namespace varlo {

void VipDescription::draww() {
  // VipScreen adds this page scaled by the same factor, so the stage size is divided by it to
  // cover the whole stage. At a factor of 0.5, a stage 1000 wide needs a quad 2000 wide.
  double width = Statics::TOTAL_W / VarloStatics::SCALE_MIRSOLEN();
  double height = Statics::TOTAL_H / VarloStatics::SCALE_MIRSOLEN();
  addQuad(width, height, 0x060141, {{ALPHA, 0.8}});
  page_ = addComp({{X, std::round((width - BOX_WIDTH) / 2)}, {Y, std::round((height - BOX_HEIGHT) / 2)}});
  assignKeys({App::BACK});
  enable();
  CLICK.listen({this, [this] { hide(); }});
}

void VipDescription::update(int vip) {
  // Checked before the old content is removed, so an invalid level leaves the page as it was.
  if (vip < 0 || vip > VipLevel::HIGHEST) throw MorveskError("Invalid Vip: " + std::to_string(vip));
  page_->removeChildren(0, -1, true);
  // moves the box with the text down, because a level's gem and name are above it
  page_->pivotY(vip == 0 ? 0 : -133);
  page_->addImage("box-info");
  if (vip == 0) {
    drawHowTo();
  } else {
    drawLevel(vip);
  }
  show();
}

void VipDescription::updatePacks(const std::vector<Ref<VipPackage>>& packages) {
  // Once filled, the examples stay; an empty list leaves room for a later call. Two packages give
  // two examples, five give three.
  if (examples_.empty())
    examples_.assign(packages.begin(), packages.begin() + std::min<int>(packages.size(), 3));
}

void VipDescription::addProse(const char* key, Rectangle box, int size, std::uint32_t color) {
  page_->addText(static_cast<int>(box.width), static_cast<int>(box.height), Dictio::string(key),
                 Fonts::PTSANS_BOLD, Lettering::lines(size, {color, 0}),
                 {{LEADING, size / 8}, {X, box.x}, {Y, box.y}});
}

void VipDescription::drawLevel(int vip) {
  const auto& level = VipLevel::of(vip);
  const Props middle{{CENTER_PIVOTS, true}, {X, BOX_WIDTH / 2}};
  page_->addImage("vipicon_bg4", middle, {{Y, -128}});
  page_->addImage(level.gem, middle, {{SCALE, 0.9585}, {Y, -128}});
  page_->addImage(level.banner, middle, {{Y, 10}});
  page_->addText(400, 80, Dictio::upper(level.name), Fonts::BOOGALOO,
                 Lettering::line(52, {level.titleColor, 0x142250}), Lettering::around(BOX_WIDTH / 2, 0));
  // The highest level has no star or common benefits below its description, so the text may reach
  // down to 680 instead of 400.
  bool common = vip < VipLevel::HIGHEST;
  addProse(level.description, {40, 100, 600, common ? 300. : 580.}, 38, level.textColor);
  if (common) {
    page_->addImage("vip_star", middle, {{Y, 430}});
    addProse("descVipCommons", {40, 470, 600, 210}, 33);
  }
  page_->addImage("vip_treasure", middle, {{Y, 800}});
}

void VipDescription::drawHowTo() {
  addProse("vipHowToBeVip", {40, 22, 600, 76}, 46, 0xFFC52E);
  page_->addImage("bg_howtovip", {{X, 20}, {Y, 102}});
  addProse("vipEarnStarsBuying", {44, 122, 350, 230}, 30);
  if (auto packs =
          Products::ME ? Products::ME->getPurchaseItems(VarloProduct::CASH) : LinkedList<Ref<Product>>();
      !packs.empty()) {
    page_
        ->addComp(make<AbstractPurchaseComponent>("CASH", "iconecompradinheiro01"),
                  {{SCALE, 0.56}, {X, 420}, {Y, 116}})
        ->setItem(packs.front());
  }
  page_->addImage("bg_howtovip_2", {{X, 566}, {Y, 240}});
  addProse("vipTradeStars", {40, 380, 600, 92}, 30);
  page_->addImage("bg_howtovip_3", {{X, 20}, {Y, 476}});
  // Three examples stand at x = 128, 278 and 428. `configureForHowTo` needs the lock and the trade
  // text, which exist only after the card's `draww`.
  for (int place = 0; const auto& pack : examples_) {
    page_->addComp(make<VipPack>(pack), {{SCALE, 0.6}, {X, 128 + 150 * place++}, {Y, 488}})
        ->configureForHowTo();
  }
  addProse("vipLevelBar", {40, 654, 600, 92}, 30);
  page_->addImage("bg_howtovip_4", {{X, 20}, {Y, 756}});
}

}  // namespace varlo
