/*
 * Writes the credentials that tell the server who the player is, and asks the player to update an
 * outdated program. The device and social credentials hold no values of their own and read them
 * from the platform or the stored properties at that moment, while an address is kept in its
 * object.
 */
#include "varlo/features/accounts/credentials.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"
#include "mob/fb/host_page.h"
#include "mob/fb/messages.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "qorbin/properties.h"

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

void FBCredential::fields(Fields& f) {
  // Printing stops before the uid and the token are even read.
  if (f.printing()) return;
  const auto& props = Utils::props();
  std::string uid = props.asString("uid"), token = props.asString(ACCESS_TOKEN), reserved;
  f.secret().text("uid", uid);
  f.secret().text("accessToken", token);
  for (const char* key : {"first_name", "last_name", "referer"}) {
    auto text = props.asStringOrNull(key);
    f.secret().text(key, text);
  }
  f.text("reserved", reserved);
}

void AddressCredential::fields(Fields& f) {
  // Only writing needs the address, so an empty object may still be read into or printed.
  if (f.writing() && payload_.empty()) throw MorveskError("a credential without its address");
  std::string reserved;
  f.secret().text("payload", payload_);
  f.text("reserved", reserved);
}

void VersionInfo::fields(Fields& f) {
  f.boolean("supported", supported);
  f.boolean("latest", latest);
}

void VersionInfo::execute() {
  if (supported && latest) return;
  // With supported true and latest false, the button says ok. With supported false, the text is
  // the forced one and the button says Update, whatever latest is.
  std::string notice = Dictio::get(supported ? "UpdateNotification" : "ForcedUpdateNotifica");
  auto* services = VarloContext::ME->platformServices();
  if (!services->mobile()) return HostPage::ME->call("alert", {notice});
  services->nativeOKPopup("", notice, Dictio::upper(supported ? "ok" : "Update"),
                          {services, [services] { services->gotoStore(); }});
}

}  // namespace varlo
