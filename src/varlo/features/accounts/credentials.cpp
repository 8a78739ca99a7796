#include "varlo/features/accounts/credentials.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"
#include "qorbin/platform_identity.h"

namespace varlo {

void HardwareCredential::fields(Fields& f) {
  auto* services = VarloContext::ME->platformServices();
  const auto& platform = services ? services->platform() : Platform::Android;
  std::string hid = platform.hid(), id(platform.id()), qid = platform.qid(), reserved;
  f.secret().text("hid", hid);
  f.text("platform", id);
  f.secret().text("qid", qid);
  f.text("reserved", reserved);
}

void VersionInfo::fields(Fields& f) {
  f.boolean("supported", supported);
  f.boolean("latest", latest);
}

void VersionInfo::execute() {
  if (supported && latest) return;
  auto* services = VarloContext::ME->platformServices();
  services->nativeOKPopup("", Dictio::get(supported ? "UpdateNotification" : "ForcedUpdateNotifica"),
                          Dictio::upper(supported ? "ok" : "Update"),
                          {services, [services] { services->gotoStore(); }});
}

}  // namespace varlo
