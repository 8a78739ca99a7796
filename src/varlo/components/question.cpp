/*
 * Puts the platform's own yes/no popup in front of an action, with its title and button labels
 * looked up in the dictionary, while the question is passed on as finished text.
 */
#include "varlo/components/question.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"

namespace varlo {

void askFirst(const std::string& question, Callback<> agreed) {
  auto* services = VarloContext::ME->platformServices();
  services->nativeYesNoPopup(Dictio::upper("attention"), question, Dictio::upper("CONFIRM"),
                             Dictio::upper("Support_entry_cancel"), {services, [agreed](bool yes) {
                                                                       // After a no, the caller gets no call.
                                                                       if (yes) agreed();
                                                                     }});
}

}  // namespace varlo
