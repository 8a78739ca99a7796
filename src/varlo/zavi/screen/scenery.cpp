#include "varlo/zavi/screen/scenery.h"

#include "domain/context/context.h"
#include "qorbin/statics.h"

namespace varlo::zavi {

void Scenery::draww() {
  bool oneHand = MorveskContext::ME->oneHandDevice;
  int width = Statics::STAGE_WIDTH, height = Statics::STAGE_HEIGHT;
  // The sea begins lower on the screen than the closed dice board, which would otherwise lie in the water.
  int seaTop = (oneHand ? 840 : 764) + 294;
  addQuad(width, height, 0x1183CD, {{Y, seaTop}});
  addQuad(width, 850, 0x5FBFFD);
  addImage("skyroom", {{SCALE, 2}});
  addImage("searoom", {{SCALE, 2}, {Y, seaTop}});
  auto beach = addImage("bgboardgame");
  beach->y(seaTop - beach->height());
  flatten();
}

}  // namespace varlo::zavi
