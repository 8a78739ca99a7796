#include "mob/fb/absent_engine.h"

#include "domain/texts/dictio.h"
#include "platform/core/loop.h"
#include "platform/device/dialogs.h"
#include "platform/device/phone_services.h"

namespace mob {

void AbsentFBEngine::explain(const char* key) {
  Dialogs::ME->nativeOKPopup("", Dictio::get(key), Dictio::upper("ok"));
}

void AbsentFBEngine::connect() {
  explain();
  connectIfExistingSession();
}

bool AbsentFBEngine::connectIfExistingSession() {
  Loop::ME->post({this, [] { FBController::ME->dispatchLoginStatus(false, ""); }});
  return false;
}

void AbsentFBEngine::showFacebookGameRequestDialog(const std::string&, const std::string&, const std::string&,
                                                   const std::string&) {
  explain();
  Loop::ME->post({this, [] { FBController::ME->notifyFacebookEvent("{}"); }});
}

void AbsentFBEngine::showSocialComposer(const std::string&, const std::string& message, const Ref<Bitmap>&) {
  PhoneServices::ME->share(message);
}

}  // namespace mob
