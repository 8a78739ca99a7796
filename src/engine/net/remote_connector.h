#pragma once

#include "engine/context.h"

namespace engine {

class BroadcastDataSource;

/// Opens the endpoints on demand and keeps their sources in the context.
class MorveskRemoteConnector : public Object {
 public:
  static inline One<MorveskRemoteConnector> ME;

  /// The context's source of that kind; a new one when there is none or it is not connected.
  Ref<RemoteDataSource> resolveDataSource(Endpoint kind);
  /// The login brings the master login with it.
  void connect(Endpoint kind, Callback<> connected = {});
  void release(RemoteDataSource& source) { source.dispose(); }

  /// A source with a lasting connection, to be connected by the caller; the given one while that is up.
  Ref<BroadcastDataSource> createBroadcastDataSource(Ref<BroadcastDataSource> source, DataHandler& handler,
                                                     InetAddress address);
  void destroyBroadcastDataSource(BroadcastDataSource& source);
};

}  // namespace engine
