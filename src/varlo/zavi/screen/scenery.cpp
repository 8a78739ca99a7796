#include "varlo/zavi/screen/scenery.h"

#include "domain/context/context.h"
#include "qorbin/statics.h"

namespace varlo::zavi {

void Scenery::draww() {
  bool oneHand = MorveskContext::ME->oneHandDevice;
  int width = Statics::STAGE_WIDTH, height = Statics::STAGE_HEIGHT;
  // The closed dice board lies on the beach, so the sea must begin below it.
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
