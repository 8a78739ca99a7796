#pragma once

#include "engine/context.h"

namespace engine {

class BroadcastDataSource;

/// Opens the connections to the game's servers when they are needed.
class MorveskRemoteConnector : public Object {
 public:
  static inline Singleton<MorveskRemoteConnector> ME;

  /// The connection to the server that `kind` names, such as the chat server. Makes a new one if there is
  /// none.
  Ref<RemoteDataSource> resolveDataSource(Endpoint kind);
  /// Connects to the server that `kind` names, and then calls `connected`.
  void connect(Endpoint kind, Callback<> connected = {});
  void release(RemoteDataSource& source) { source.dispose(); }

  /// Returns the given connection to a server if it is open. Otherwise makes a new one, which the caller must
  /// still open.
  Ref<BroadcastDataSource> createBroadcastDataSource(Ref<BroadcastDataSource> source, DataHandler& handler,
                                                     InetAddress address);
  void destroyBroadcastDataSource(BroadcastDataSource& source);
};

}  // namespace engine
