#include "host/server.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <vector>

#include <fcntl.h>
#include <microhttpd.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include "platform/core/error.h"
#include "platform/data/bytes.h"

namespace host {

namespace {

constexpr const char* HERE = "127.0.0.1";
/// the only content type that a request's body may have
constexpr const char* AMF = "application/x-amf";
constexpr std::size_t LARGEST_HEAD = 16 << 10, LARGEST_BODY = 256 << 10;
/// How long a connection stays open on which nothing happens. This must be longer than the game keeps an
/// unused one. Otherwise a request could arrive while the connection is being closed.
constexpr unsigned IDLE_SECONDS = 130;
/// How much of an answer the system keeps for a caller who does not read it.
constexpr int UNREAD_BYTES = 256 << 10;
/// How much the host itself keeps of unfinished requests and unread answers, for all connections together.
constexpr std::size_t MOST_KEPT = 32 << 20;

/// An answer that is being sent. The library fetches it in pieces. Otherwise many slow downloads would each
/// hold the whole file in memory. The file is open only while a piece is read, so they do not use up the open
/// files either.
struct Delivery {
  static ssize_t read(void* self, std::uint64_t from, char* to, std::size_t most) {
    auto& [page, end, written] = *static_cast<Delivery*>(self);
    most = std::min(most, end - from);
    if (most == 0) return MHD_CONTENT_READER_END_WITH_ERROR;
    if (page.file.empty()) return static_cast<ssize_t>(page.body.copy(to, most, from));
    int file = ::open(page.file.c_str(), O_RDONLY | O_CLOEXEC);
    auto count = ::pread(file, to, most, static_cast<off_t>(from));
    ::close(file);
    std::error_code error;
    // when the file has been replaced, the rest does not belong to what was sent
    bool same = std::filesystem::last_write_time(page.file, error) == written;
    return count > 0 && same ? count : MHD_CONTENT_READER_END_WITH_ERROR;
  }
  static void drop(void* self) { delete static_cast<Delivery*>(self); }

  Server::Page page;
  std::size_t end;  ///< how much of it is sent
  std::filesystem::file_time_type written;
};

/// Sends an answer. When it is `cut`, the connection breaks in the middle.
MHD_Result send(MHD_Connection* connection, Server::Page page, bool cut = false) {
  constexpr std::size_t PIECE = 64 << 10;
  std::size_t size = page.file.empty() ? page.body.size() : std::filesystem::file_size(page.file);
  std::error_code noFile;
  auto written = std::filesystem::last_write_time(page.file, noFile);
  auto* delivery = new Delivery{std::move(page), cut ? size / 2 : size, written};
  auto* response = MHD_create_response_from_callback(size, std::min(size + 1, PIECE), &Delivery::read,
                                                     delivery, &Delivery::drop);
  if (!response) return Delivery::drop(delivery), MHD_NO;
  MHD_add_response_header(response, "Content-Type", delivery->page.type.c_str());
  auto sent = MHD_queue_response(connection, static_cast<unsigned>(delivery->page.status), response);
  MHD_destroy_response(response);
  return sent;
}

/// Returns a file from `folder`. A missing file, or a path that leads out of the folder, gives the error 404.
Server::Page fileAt(const std::filesystem::path& folder, const std::string& path) {
  namespace fs = std::filesystem;
  const Server::Page none{"", "text/plain", 404};
  if (folder.empty()) return none;
  std::error_code error;
  auto root = fs::canonical(folder, error);
  auto file = fs::canonical(folder / fs::path(path).relative_path(), error);
  bool inside =
      !error && std::mismatch(root.begin(), root.end(), file.begin(), file.end()).first == root.end();
  if (!inside || !fs::is_regular_file(file, error)) return none;
  return {.type = "application/octet-stream", .file = file};
}

}  // namespace

struct Server::State {
  /// A connection.
  struct Line {
    int socket;
    bool waits = false;  ///< the host waits for the caller, who should send a request or read an answer
    bool cut = false;
    std::size_t kept = 0;  ///< bytes of his request or answer in the host's memory
    std::string body = {};
  };

  /// Notes whether the host waits for a caller, and how much it keeps for him. When there are too many
  /// connections, or when they take too much memory, cuts off others who have kept it waiting longest.
  void turn(Line& line, bool waits, std::size_t bytes) {
    std::lock_guard lock(linesMutex);
    if (line.cut) return;
    kept += bytes - std::exchange(line.kept, bytes);
    if (std::exchange(line.waits, waits) != waits) {
      std::erase(lines, &line);
      lines.push_back(&line);
    }
    std::size_t open = lines.size();
    std::erase_if(lines, [&](Line* other) {
      bool needed = open > places || (kept > MOST_KEPT && other->kept);
      other->cut = needed && other->waits && other != &line;
      if (!other->cut) return false;
      ::shutdown(other->socket, SHUT_RDWR);
      --open;
      kept -= other->kept;
      return true;
    });
    turned.notify_one();
  }

  /// The HTTP status for refusing the request, or 0 when it is allowed.
  int refusal(MHD_Connection* connection, std::string_view method) const {
    auto has = [&](const char* name) {
      return MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
    };
    auto header = [&](const char* name) { return std::string(has(name) ? has(name) : ""); };
    std::string named = header("Host"), ending = ":" + std::to_string(port);
    if (port == 80 && !named.ends_with(ending)) named += ending;
    bool here = named == HERE + ending || named == "localhost" + ending;
    // Browsers leave out the origin when a page loads a picture or a script, but not the other header.
    if (!here || has("Origin") || has("Sec-Fetch-Site")) return 403;
    if (has("Transfer-Encoding")) return 400;  // nobody knows how long it will be
    if (std::strtoull(header("Content-Length").c_str(), nullptr, 10) > LARGEST_BODY) return 413;
    if (method == "GET" || method == "HEAD") return 0;
    if (method != "POST") return 405;
    return header("Content-Type") != AMF || has("Content-Encoding") ? 415 : 0;
  }

  /// Answers a packet of the game.
  Page answer(const std::string& packet, int times) {
    constexpr std::size_t SHORT = 4 << 10;
    std::unique_lock alone(longPacket, std::defer_lock);
    if (packet.size() > SHORT) alone.lock();
    try {
      // other requests are handled while a long packet is read
      auto calls = server.gateway.read(platform::bytesOf(packet));
      auto held = server.hold();
      // An empty answer would confirm a request that nobody has handled, such as a balance.
      bool closed = !server.gateway.ready() || (server.isClosed && server.isClosed());
      if (closed) return {"", "text/plain", 503};
      auto answers = server.gateway.answer(calls, times);
      held.unlock();
      return {std::string(platform::textOf(answers)), AMF};
    } catch (const std::exception& error) {
      return {error.what(), "text/plain", 400};
    }
  }

  Page pageAt(const std::string& path, MHD_Connection* connection) {
    Query query;
    auto add = [](void* all, MHD_ValueKind, const char* name, const char* value) {
      static_cast<Query*>(all)->emplace(name, value ? value : "");
      return MHD_YES;
    };
    MHD_get_connection_values(connection, MHD_GET_ARGUMENT_KIND, add, &query);
    auto held = server.hold();
    auto page = pages.find(path);
    return page == pages.end() ? fileAt(files, path) : page->second(query);
  }

  /// Answers a complete request, with the simulated faults.
  MHD_Result serve(MHD_Connection* connection, Line& line, const std::string& path, bool post) {
    std::string body = std::exchange(line.body, {});
    turn(line, false, body.size());
    // `release` may end all simulated delays while this request is being handled. `waitLate` notices this by
    // the number of its calls, and does not delay the answer.
    int releases = server.faults.releases();
    Fault fault = server.faults.draw(path);
    Page page = fault == Fault::REJECTED       ? Page{"", "text/plain", 503}
                : !post                        ? pageAt(path, connection)
                : path == "/messagebroker/amf" ? answer(body, fault == Fault::TWICE ? 2 : 1)
                                               : Page{"", "text/plain", 404};
    if (fault == Fault::LATE) server.faults.waitLate(releases);
    turn(line, true, page.body.size());
    return send(connection, std::move(page), fault == Fault::CUT);
  }

  // The library calls the next functions.

  static void meet(void* self, MHD_Connection* connection, void** line,
                   MHD_ConnectionNotificationCode event) {
    auto& state = *static_cast<State*>(self);
    if (event == MHD_CONNECTION_NOTIFY_STARTED) {
      auto* info = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD);
      *line = new Line{info->connect_fd};
      state.turn(*static_cast<Line*>(*line), true, 0);
    } else {
      std::unique_ptr<Line> last(static_cast<Line*>(*line));
      std::lock_guard lock(state.linesMutex);
      std::erase(state.lines, last.get());
    }
  }
  /// Gets a request: first its head, then the parts of its body, and at last nothing.
  static MHD_Result hear(void* self, MHD_Connection* connection, const char* path, const char* method,
                         const char*, const char* part, std::size_t* size, void** request) {
    auto& state = *static_cast<State*>(self);
    auto& line = *static_cast<Line*>(
        MHD_get_connection_info(connection, MHD_CONNECTION_INFO_SOCKET_CONTEXT)->socket_context);
    try {
      if (!std::exchange(*request, &line)) {
        int status = state.refusal(connection, method);
        return status ? send(connection, {"", "text/plain", status}) : MHD_YES;
      }
      if (*size == 0) return state.serve(connection, line, path, std::string_view(method) == "POST");
      state.turn(line, true, line.body.size() + *size);
      line.body.append(part, std::exchange(*size, 0));
      return MHD_YES;
    } catch (const std::exception&) {
      return MHD_NO;  // there is no memory for the request; this costs the connection, but not the host
    }
  }
  static void rest(void* self, MHD_Connection*, void** request, MHD_RequestTerminationCode) {
    static_cast<State*>(self)->turn(*static_cast<Line*>(*request), true, 0);
  }

  Server& server;
  const std::size_t places;
  std::atomic<int> port;
  MHD_Daemon* daemon = nullptr;
  std::mutex linesMutex;
  std::condition_variable turned;
  std::vector<Line*> lines;  ///< those that have kept the host waiting longest come first
  std::size_t kept = 0;      ///< what it keeps for all of them
  std::recursive_mutex mutex;
  /// Locked while a long packet is read and answered. These grow when they are unpacked, so there is only
  /// one at a time, and short ones do not wait for it.
  std::mutex longPacket;
  std::map<std::string, PageHandler> pages;
  std::filesystem::path files;
};

Server::Server(int port, unsigned places) {
  // Each connection is an open file, and others need some, too. When there are none left, nobody new is heard.
  rlimit files{};
  ::getrlimit(RLIMIT_NOFILE, &files);
  places = static_cast<unsigned>(std::min<rlim_t>(places, files.rlim_cur / 4 * 3));
  state_.reset(new State{*this, places, port});
  auto* state = state_.get();
  sockaddr_in address{AF_INET, htons(static_cast<std::uint16_t>(port)), {htonl(INADDR_LOOPBACK)}};
  // More connections than `places`, so that the next callers are heard, for whom others are cut off. At its
  // limit, the library would send them away.
  state->daemon =
      MHD_start_daemon(MHD_USE_POLL_INTERNAL_THREAD | MHD_USE_THREAD_PER_CONNECTION | MHD_USE_ITC, 0, nullptr,
                       nullptr, &State::hear, state, MHD_OPTION_SOCK_ADDR, &address,
                       MHD_OPTION_CONNECTION_LIMIT, places + 100, MHD_OPTION_CONNECTION_TIMEOUT, IDLE_SECONDS,
                       MHD_OPTION_CONNECTION_MEMORY_LIMIT, LARGEST_HEAD, MHD_OPTION_NOTIFY_CONNECTION,
                       &State::meet, state, MHD_OPTION_NOTIFY_COMPLETED, &State::rest, state, MHD_OPTION_END);
  if (!state->daemon)
    throw platform::Error(port ? "Port " + std::to_string(port) + " is taken. Is another host running?"
                               : "the local host finds no port");
  state->port = MHD_get_daemon_info(state->daemon, MHD_DAEMON_INFO_BIND_PORT)->port;
  int listener = MHD_get_daemon_info(state->daemon, MHD_DAEMON_INFO_LISTEN_FD)->listen_fd;
  ::setsockopt(listener, SOL_SOCKET, SO_SNDBUF, &UNREAD_BYTES, sizeof UNREAD_BYTES);
  // The system hands over a connection only when something has been said on it. Otherwise silent callers
  // would take the places of players.
  ::setsockopt(listener, IPPROTO_TCP, TCP_DEFER_ACCEPT, &IDLE_SECONDS, sizeof IDLE_SECONDS);
}

Server::~Server() { stop(); }

void Server::stop() {
  if (!state_->daemon) return;
  faults.none();  // no more delays, because a delayed answer would keep the server from stopping
  faults.release();
  std::unique_lock lock(state_->linesMutex);
  // The library would throw away the answers that are on their way. Only who reads slowly does not get his.
  state_->turned.wait_for(lock, std::chrono::milliseconds(200), [&] {
    return std::ranges::all_of(state_->lines, [](auto* line) { return line->waits && line->kept == 0; });
  });
  lock.unlock();
  MHD_stop_daemon(std::exchange(state_->daemon, nullptr));
}

int Server::port() const { return state_->port; }
std::string Server::address() const { return "http://" + std::string(HERE) + ":" + std::to_string(port()); }

void Server::page(const std::string& path, PageHandler handler) {
  auto held = hold();
  state_->pages[path] = std::move(handler);
}

void Server::files(const std::string& folder) {
  auto held = hold();
  state_->files = folder;
}

std::unique_lock<std::recursive_mutex> Server::hold() { return std::unique_lock(state_->mutex); }

}  // namespace host
