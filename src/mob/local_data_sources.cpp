/*
 * Looks up an interceptor by the request's class, and sends the request to the server if there is
 * none or it declines. The live channel tests the network before that, so without one the
 * interceptors are not asked either.
 */
#include "mob/local_data_sources.h"

#include "domain/context/context.h"
#include "engine/net/deliver_problem_handler.h"
#include "qorbin/log/errors.h"

namespace mob {

void ResolutionRemoteDataSource::intercept(std::type_index type, Ref<LocalInterceptor> interceptor) {
  // `emplace` keeps an existing entry, so the first interceptor stays and `place` points to it for
  // the message.
  auto [place, added] = interceptors_.emplace(type, interceptor);
  if (added) return;
  throw MorveskError("LocalInterceptor already present:" + logText(place->second) + "/" +
                     logText(interceptor));
}

bool ResolutionRemoteDataSource::send(Ref<Dto> request) {
  auto found = interceptors_.find(typeid(*request));
  if (found != interceptors_.end() && found->second->intercept(request)) return true;
  return web_->send(std::move(request));
}

void ResolutionRemoteDataSource::connect(Callback<> connected) {
  web_->connect();
  connected();
}

bool LiveDataSource::send(Ref<Dto> request) {
  if (MorveskContext::ME->network()) return ResolutionRemoteDataSource::send(std::move(request));
  DeliverProblemHandler::ME->notify(refusal_, request, this);
  return false;
}

}  // namespace mob
