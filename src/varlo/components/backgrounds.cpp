/*
 * Builds backgrounds from plain quads, corner pictures and vertex colours. The static makers hand
 * a new component to the caller, while `ToolTipBg` draws into itself. Composed shapes are
 * flattened last, once all their parts are added.
 */
#include "varlo/components/backgrounds.h"

#include "domain/features/tutorial_controller.h"
#include "domain/varlo_statics.h"
#include "varlo/assets/common_assets.h"

namespace varlo {

Ref<Component> RoundQuad::drawRoundQuad(int width, int height, int corner, std::uint32_t color) {
  int r = corner;
  auto quad = make<Component>();
  // Two overlapping quads form a cross that leaves out the four corner squares. For 100 x 60 with
  // radius 10, they are 80 x 60 at x = 10 and 100 x 40 at y = 10.
  quad->addQuad(width - 2 * r, height, color, {{X, r}});
  quad->addQuad(width, height - 2 * r, color, {{Y, r}});

  auto piece = VarloCommonAssets::ME->getDynamicTexture("corner_" + std::to_string(r));
  Props look{{COLOR, color}, {SMOOTHING, "bilinear"}};
  // The picture shows the bottom right corner. A scale of -1 mirrors it around its own origin, so
  // each copy is placed at the inner point of its corner and grows outwards.
  quad->addImage(piece, look, {{X, r}, {Y, r}, {SCALE_X, -1}, {SCALE_Y, -1}});
  quad->addImage(piece, look, {{X, width - r}, {Y, r}, {SCALE_Y, -1}});
  quad->addImage(piece, look, {{X, width - r}, {Y, height - r}});
  quad->addImage(piece, look, {{X, r}, {Y, height - r}, {SCALE_X, -1}});
  quad->flatten();
  return quad;
}

void RoundQuad::addRimmed(Component& parent, const Rectangle& box, int corner, int rim,
                          std::uint32_t rimColor, std::uint32_t face) {
  int width = static_cast<int>(box.width), height = static_cast<int>(box.height);
  parent.addObject(drawRoundQuad(width, height, corner, rimColor), {{X, box.x}, {Y, box.y}});
  // The face comes second because it must cover the middle of the rim's quad. It loses the rim on
  // both sides: with a rim of 2, a 100 x 40 box gets a 96 x 36 face.
  parent.addObject(drawRoundQuad(width - 2 * rim, height - 2 * rim, corner, face),
                   {{X, box.x + rim}, {Y, box.y + rim}});
}

Ref<Quad> RoundQuad::drawGradientQuad(double width, double height, std::uint32_t top, std::uint32_t bottom,
                                      double topAlpha, double bottomAlpha) {
  auto quad = make<Quad>(width, height);
  // Vertices 0 and 1 are the upper ones, 2 and 3 the lower ones.
  for (int corner = 0; corner < 4; ++corner) {
    quad->setVertexColor(corner, corner < 2 ? top : bottom);
    quad->setVertexAlpha(corner, corner < 2 ? topAlpha : bottomAlpha);
  }
  return quad;
}

Ref<Component> GradientBG::createEffectBg(int width, std::uint32_t baseColor, std::uint32_t headerColor) {
  auto bg = make<Component>();
  bg->addObject(RoundQuad::drawGradientQuad(width, 410, baseColor, baseColor, 1, 0));
  if (!TutorialController::ME->pendingAny()) bg->addQuad(width, 114, headerColor);
  bg->flatten();
  return bg;
}

void ToolTipBg::draww() {
  if (type_ == BG) {
    // The inner quad's offset is the border's width, so sizes and offset must change together: 603
    // - 2 * 30 = 543 here, and 310 - 2 * 7 = 296 below.
    addQuad(603, 294, 0xFFECAC);
    addQuad(543, 234, 0xFCE184, {{X, 30}, {Y, 30}});
    scale(VarloStatics::SCALE_MIRSOLEN());
  } else {
    addQuad(310, 144, 0xFFECAC);
    addQuad(296, 130, 0xFCE184, {{X, 7}, {Y, 7}});
  }
  flatten();
}

}  // namespace varlo
