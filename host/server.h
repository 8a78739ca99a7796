#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "host/faults.h"
#include "host/gateway.h"

namespace host {

/// An HTTP server for the game on this computer. It runs from construction to destruction. Handlers run in
/// the server's threads, but only one request is handled at a time.
///
/// Requests must be small, and come from a program on this computer, not from a web page. Other requests are
/// refused, and their connection is closed.
///
/// Each connection has a thread, so that a slow one does not delay others. When there are too many, or when
/// slow callers take too much memory, whoever has kept the host waiting longest is cut off. He can ask again.
class Server {
 public:
  using Query = std::multimap<std::string, std::string>;
  struct Page {
    std::string body;
    std::string type = "text/plain";
    int status = 200;
    std::filesystem::path file;  ///< a file to send instead of `body`
  };
  using PageHandler = std::function<Page(const Query&)>;

  /// Port 0 means a free one. `places` is the largest number of connections.
  explicit Server(int port = 0, unsigned places = 800);
  ~Server();
  /// Stops the server, after the current requests have been handled.
  void stop();

  int port() const;
  /// The base address, such as "http://127.0.0.1:8000".
  std::string address() const;

  /// Sets the handler for GET requests of a path.
  void page(const std::string& path, PageHandler handler);
  /// Serves files from a folder, for paths without a handler.
  void files(const std::string& folder);
  /// No handler runs while the caller keeps the returned lock, so that he can safely use data that handlers
  /// use too.
  std::unique_lock<std::recursive_mutex> hold();

  std::function<bool()> isClosed;  ///< when it returns true, a request is turned away instead of answered
  Gateway gateway;  ///< answers the game in other threads; before you change it, pause them with `hold`
  Faults faults;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace host
