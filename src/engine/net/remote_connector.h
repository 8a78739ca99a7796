#pragma once

#include "engine/context.h"

namespace engine {

class BroadcastDataSource;

/// Opens the connections when they are needed, and keeps them in the context.
class MorveskRemoteConnector : public Object {
 public:
  static inline One<MorveskRemoteConnector> ME;

  /// The context's data source for the server of that kind. Makes a new one when there is none or it is not
  /// connected.
  Ref<RemoteDataSource> resolveDataSource(Endpoint kind);
  /// Connects to a server. With the login server, this also connects to the master login server.
  void connect(Endpoint kind, Callback<> connected = {});
  void release(RemoteDataSource& source) { source.dispose(); }

  /// Returns `source` if it is connected. Otherwise makes a new source that uses a socket; the caller must
  /// then connect it.
  Ref<BroadcastDataSource> createBroadcastDataSource(Ref<BroadcastDataSource> source, DataHandler& handler,
                                                     InetAddress address);
  void destroyBroadcastDataSource(BroadcastDataSource& source);
};

}  // namespace engine
