/*
 * Works out the values that depend on the device or on a game's id, and logs changes of the
 * protocol version.
 */
#include "domain/varlo_statics.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "qorbin/log/utils.h"

namespace domain {

double VarloStatics::FEATURE_CARD_LOAD_INTERVAL() { return MorveskContext::ME->mobile() ? 1.1 : 0.3; }

double VarloStatics::SCALE_MIRSOLEN() {
  const auto& context = *MorveskContext::ME;
  if (!context.oneHandDevice) return 0.7511707042253521;
  return context.oneHandExtended ? 1 : 0.8450704225352113;
}

// The comparison is case-sensitive. An id that matches none of the three is itself used as the
// name.
std::string VarloStatics::getGameName(std::string_view gameId) {
  if (gameId == "Tolvani") return Dictio::upper("Tolv");
  if (gameId == "Dessik") return Dictio::upper("dessik");
  if (gameId == "Cortuna") return Dictio::upper("Corval");
  return Dictio::upper(gameId);
}

void VersionTag::version(int version) {
  // Setting the present version again is not logged.
  if (version == version_) return;
  version_ = version;
  Utils::log("RESETTING versionTag:" + std::to_string(version));
}

}  // namespace domain
