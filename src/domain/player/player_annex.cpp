#include "domain/player/player_annex.h"

#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace domain {

namespace {

struct Current : Object {
  static inline One<Current> ME;
  Ref<PlayerAnnex> annex = std::make_shared<FBPlayerAnnex>();
};

}  // namespace

const Ref<PlayerAnnex>& PlayerAnnex::ME() { return Current::ME->annex; }
void PlayerAnnex::use(Ref<PlayerAnnex> annex) { Current::ME->annex = std::move(annex); }

void FBPlayerAnnex::fields(Fields& f) {
  auto token = Utils::props().asStringOrNull("accessToken");
  f.secret().text("accessToken", token);
}

}  // namespace domain
