/*
 * Starts the phone's services in a fixed sequence and connects the server's product list with the
 * store's products.
 */
#include "varlo/singles/mobile_services.h"

#include "domain/context/context.h"
#include "domain/varlo_statics.h"
#include "mob/device/core_mobile_services.h"
#include "mob/device/network_controller.h"
#include "mob/device/push_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/profile.h"
#include "qorbin/log/utils.h"
#include "varlo/singles/products.h"

namespace varlo {

void SinglesMobServices::initiate() {
  watch();
  startCache();
  // Hands over notifyWelcomeReceived, which calls tellPlayer, instead of calling it directly.
  VarloContext::ME->WELCOME_SEMAPHORE.acquire({this, &SinglesMobServices::notifyWelcomeReceived});
  UptimeController::ME->initiate();
  PushController::ME->initiate(profile()->createPushEngine());
  CoreMobileServices::ME->initiate({&*NetworkController::ME, &NetworkController::check});
  RateController::ME->setRelevantEvent(GameEvents::ME->RATING_RELEVANT_EVENT);
  startRating();
  // The list arrives here already reduced to this game's products, because
  // SinglesPaymentsController::execute filters and counts it before it dispatches the event.
  SinglesPaymentsController::ME->PRODUCTS_LOADED.listen({this, [](const Ref<MobProducts>& products) {
                                                           Utils::log("LOAD PRODUCTS");
                                                           ProductsManager::ME->loadProducts(*products);
                                                         }});
}

}  // namespace varlo
