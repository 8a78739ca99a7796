/*
 * Makes the base context throw when asked for a channel, so a derived class must override
 * createDataSource.
 */
#include "engine/context.h"

#include "qorbin/log/errors.h"

namespace engine {

Ref<RemoteDataSource> RemoteContext::createDataSource(Endpoint) {
  throw MorveskError("no profile says where the servers are");
}

}  // namespace engine
