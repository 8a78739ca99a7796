/*
 * Builds the greeting to the servers from platform services and settings, and takes in the
 * server's list of unsold items.
 */
#include "mob/fb/messages.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/player/player_annex.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

void OHello::fields(Fields& f) {
  auto* services = MorveskContext::ME->platformServices();
  if (!services) throw MorveskError("no platform services");
  auto annex = services->createPlayerAnnex();
  f.object("annex", annex);
  // A key without a value is still passed on, not skipped.
  for (const char* key : {"first_name", "last_name", "uid", "referer"}) {
    auto value = Utils::props().asStringOrNull(key);
    (key == std::string_view("uid") ? f.secret() : f).text(key, value);
  }
}

void OpenCredits::execute(const Ref<OpenCredits>& list) {
  // Stored before the HUD hears of it, so disabledItems() already gives the new list; an empty one
  // replaces the old silently.
  ME = list;
  if (hud() && !list->items.empty()) hud()->notifyProducts();
}

}  // namespace mob
