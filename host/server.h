#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "host/faults.h"
#include "host/gateway.h"

namespace host {

/// Plays the game's servers on this machine: HTTP on a free port of 127.0.0.1, from construction to
/// destruction. Whoever handles requests runs on the server's threads, one request at a time.
class Server {
 public:
  using Query = std::multimap<std::string, std::string>;
  struct Page {
    std::string body;
    std::string type = "text/plain";
    int status = 200;
  };
  using PageHandler = std::function<Page(const Query&)>;

  /// Port 0 takes a free one.
  explicit Server(int port = 0);
  ~Server();
  /// Waits for the requests that it has begun, and takes no more.
  void stop();

  int port() const;
  /// "http://127.0.0.1:" and the port: the base of every endpoint.
  std::string address() const;

  /// Where a GET of that path is answered.
  void page(const std::string& path, PageHandler handler);
  /// What no page answers is looked for in that folder.
  void files(const std::string& folder);
  /// Lets the handlers wait while the caller looks at what they share.
  std::unique_lock<std::recursive_mutex> hold();

  Gateway gateway;  ///< at /messagebroker/amf; set it up before the first call or while on `hold`
  Faults faults;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace host
