/*
 * Finds or makes the connection for an endpoint and stores it in `RemoteContext`, where each kind
 * has its own slot. A source that is still connected is reused, and any other is replaced and
 * given its handler again. `resolveDataSource` does not open a new source, which is the task of
 * `connect` or the caller. Broadcast sources follow the same rule, but the caller keeps them.
 */
#include "engine/net/remote_connector.h"

#include "engine/net/web_data_source.h"
#include "engine/socket/broadcast_data_source.h"

namespace engine {

namespace {

struct Channel {
  Ref<RemoteDataSource> RemoteContext::*source;
  DataHandler RemoteContext::*handler;
};

// Login, master login and mailer have separate connections but share the login handler, so a
// command registered there serves all three.
Channel channelOf(Endpoint kind) {
  using C = RemoteContext;
  switch (kind) {
    case Endpoint::LOGIN:
      return {&C::loginDataSource, &C::loginDataHandler};
    case Endpoint::MASTER_LOGIN:
      return {&C::masterLoginDataSource, &C::loginDataHandler};
    case Endpoint::ENGINE:
      return {&C::engineDataSource, &C::engineDataHandler};
    case Endpoint::CHAT:
      return {&C::chatDataSource, &C::chatDataHandler};
    case Endpoint::MAILER:
      return {&C::mailerDataSource, &C::loginDataHandler};
  }
  return {};
}

}  // namespace

Ref<RemoteDataSource> MorveskRemoteConnector::resolveDataSource(Endpoint kind) {
  auto& context = *RemoteContext::ME;
  auto [member, handler] = channelOf(kind);
  // A reference to the slot, so that the assignment below replaces the connection in the context
  // itself.
  auto& source = context.*member;
  if (source && source->isConnected()) return source;
  source = context.createDataSource(kind);
  if (auto* web = dynamic_cast<WebDataSource*>(source.get()); web && kind == Endpoint::MAILER) {
    web->withNullPinfo();
  }
  source->setDataHandler(context.*handler);
  return source;
}

void MorveskRemoteConnector::connect(Endpoint kind, Callback<> connected) {
  auto source = resolveDataSource(kind);
  // The master login is opened along with the login, but `connected` is passed to the login source
  // alone.
  if (kind == Endpoint::LOGIN) resolveDataSource(Endpoint::MASTER_LOGIN)->connect();
  source->connect(std::move(connected));
}

Ref<BroadcastDataSource> MorveskRemoteConnector::createBroadcastDataSource(Ref<BroadcastDataSource> source,
                                                                           DataHandler& handler,
                                                                           InetAddress address) {
  // An open source keeps its own handler and address, and the ones passed in are ignored.
  if (source && source->isConnected()) return source;
  source = make<BroadcastDataSource>();
  source->setDataHandler(handler);
  source->setAddress(std::move(address));
  return source;
}

void MorveskRemoteConnector::destroyBroadcastDataSource(BroadcastDataSource& source) {
  if (source.isConnected()) source.dispose();
}

}  // namespace engine
