/*
 * Writes the stored access token, or null, as the annex's only field.
 */
#include "domain/player/player_annex.h"

#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace domain {

void FBPlayerAnnex::fields(Fields& f) {
  auto token = Utils::props().asStringOrNull("accessToken");
  f.secret().text("accessToken", token);
}

}  // namespace domain
