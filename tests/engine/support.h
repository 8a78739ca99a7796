/*
 * Ties the engine's global objects to a server inside the test process. ChannelTest puts a
 * TestContext in place of the usual context, registers the short names of the messages for the
 * program and their fields for the server, and notes the server's address. Only then may connect
 * be called, because a data source takes the address from the context when it is created. The
 * destructor puts plain objects back for the next test.
 */
#pragma once

#include "engine/context.h"
#include "engine/net/deliver_controller.h"
#include "engine/net/remote_connector.h"
#include "engine/net/web_data_source.h"
#include "engine/remoting/round_trip.h"
#include "host/server.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"
#include "support/turning.h"

/// The context of a test, with a player, and with all endpoints on one local host.
class TestContext : public engine::RemoteContext {
 public:
  struct Header : engine::RequestReplyDto {
    std::int32_t pid = 0;
    void fields(engine::Fields& f) override { f.int32("pid", pid); }
  };

  // The endpoint does not matter, as one server stands for them all. The interceptor is read here,
  // so a change reaches only data sources that are created later.
  engine::Ref<engine::RemoteDataSource> createDataSource(engine::Endpoint) override {
    return std::make_shared<engine::WebDataSource>(engine::InetAddress(address), interceptor);
  }
  engine::Dto* playerInfo() const override { return &header; }
  int playerId() const override { return header.pid; }
  bool moderator() const override { return isModerator; }
  std::string userText() const override { return "UserInfo[" + std::to_string(header.pid) + "]"; }
  bool network() const override { return hasNetwork; }
  bool appActive() const override { return active; }
  void networkPopup(bool on) override { popup = on; }

  std::string address;
  engine::Ref<engine::HttpRemoteInterceptor> interceptor;
  // Mutable, because playerInfo is const but hands out a pointer through which the header can be
  // changed.
  mutable Header header;
  bool isModerator = false;
  bool hasNetwork = true;
  bool active = true;
  bool popup = false;
};

/// A request and a reply for tests.
struct Question : engine::RequestDto {
  explicit Question(int number = 0) : number(number) {}
  std::int32_t number;
  void fields(engine::Fields& f) override { f.int32("number", number); }
};
struct Answer : engine::ReplyDto {
  std::int32_t number = 0;
  void fields(engine::Fields& f) override { f.int32("number", number); }
};

/// Tests the program's connections to a server. A real server runs in the same process.
class ChannelTest : public IsolatedTest {
 protected:
  ChannelTest() {
    engine::RemoteContext::ME.use<TestContext>();
    engine::DirectMessageDeliverController::install();
    auto& aliases = *platform::AmfAliases::ME;
    aliases.add<engine::MorveskRemoteCommand>("c");
    aliases.add<engine::DtoList>("x");
    aliases.add<TestContext::Header>("p");
    aliases.add<Question>("q");
    aliases.add<Answer>("a");
    // These names and types have to agree with what the fields methods above write.
    server.gateway.messages.add("p", "pid:int").add("q", "number:int").add("a", "number:int");
    server.gateway.on("q", [](const host::Request& request, host::Reply& reply) {
      reply.add("a")["number"] = (*request.message)["number"];
    });
    context().address = server.address();
    context().header.pid = 7;
  }
  ~ChannelTest() override {
    // Goes first, while the server and the context still exist, so that no open request outlives
    // them.
    platform::Http::ME.reset();
    engine::RemoteContext::ME.use<engine::RemoteContext>();
    engine::MessageDeliverController::ME.use<engine::MessageDeliverController>();
  }

  // The cast holds only as long as the context from the constructor is in place, so a test must
  // not install another kind.
  TestContext& context() { return static_cast<TestContext&>(*engine::RemoteContext::ME); }
  engine::RemoteDataSource& connect(engine::Endpoint kind) {
    engine::MorveskRemoteConnector::ME->connect(kind);
    return *engine::MorveskRemoteConnector::ME->resolveDataSource(kind);
  }
  // Fails the test if the traffic does not come to an end.
  void settle() {
    EXPECT_TRUE(turnUntil([] { return !platform::Http::ME->busy(); }));
  }

  RecordedLog log;
  host::Server server;
};
