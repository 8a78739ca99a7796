#include "host/server.h"

#include <fstream>
#include <mutex>
#include <thread>

#include "host/door.h"
#include "platform/data/bytes.h"

namespace host {

namespace {

/// Sends a file in pieces. Otherwise many slow downloads would each hold the whole file in memory. The
/// file is open only while a piece is read, so they do not use up the open files either.
httplib::ContentProvider piecesOf(const std::filesystem::path& path) {
  static constexpr std::size_t PIECE = 64 << 10;
  return [path, written = std::filesystem::last_write_time(path)](std::size_t offset, std::size_t length,
                                                                  httplib::DataSink& sink) {
    std::string piece(std::min(length, PIECE), '\0');
    std::ifstream file(path, std::ios::binary);
    file.seekg(static_cast<std::streamoff>(offset)).read(piece.data(), std::ssize(piece));
    std::error_code error;
    // when the file has been replaced, the rest does not belong to what was sent
    if (!file || std::filesystem::last_write_time(path, error) != written) return false;
    return sink.write(piece.data(), piece.size());
  };
}

httplib::ContentProvider piecesOf(std::string body) {
  return [body = std::move(body)](std::size_t offset, std::size_t length, httplib::DataSink& sink) {
    return sink.write(body.data() + offset, length);
  };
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
  Door http;
  std::recursive_mutex mutex;
  /// Locked while a long packet is read and answered. These grow when they are unpacked, so there is only
  /// one at a time, and short ones do not wait for it.
  std::mutex longPacket;
  std::thread thread;
  int port = 0;
  std::map<std::string, PageHandler> pages;
  std::filesystem::path files;

  /// Applies the simulated faults to an answer.
  template <class Answer>
  void serve(Faults& faults, const httplib::Request& request, httplib::Response& response, Answer answer) {
    // `release` may end all simulated delays while this request is being handled. `waitLate` notices this by
    // the number of its calls, and does not delay the answer.
    int releases = faults.releases();
    Fault fault = faults.draw(request.path);
    if (fault == Fault::REJECTED) {
      response.status = 503;
      return;
    }
    Page page = answer(fault);
    if (fault == Fault::LATE) faults.waitLate(releases);
    send(response, std::move(page), fault == Fault::CUT);
  }

  static void send(httplib::Response& response, Page page, bool cut) {
    response.status = page.status;
    std::size_t size = page.file.empty() ? page.body.size() : std::filesystem::file_size(page.file);
    if (size == 0 || (page.file.empty() && !cut)) {
      response.body = std::move(page.body);  // `set_content` would keep a second copy
      return response.set_header("Content-Type", page.type);
    }
    auto pieces = page.file.empty() ? piecesOf(std::move(page.body)) : piecesOf(page.file);
    if (!cut) return response.set_content_provider(size, page.type, pieces);
    // simulates a broken connection: sends only half of the answer
    response.set_content_provider(size, page.type, [=](std::size_t offset, std::size_t, auto& sink) {
      return offset < size / 2 && pieces(offset, size / 2 - offset, sink);
    });
  }
};

Server::Server(int port) : state_(std::make_unique<State>()) {
  auto& http = state_->http;
  http.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
    state_->serve(faults, request, response, [&](Fault) {
      auto held = hold();
      auto page = state_->pages.find(request.path);
      if (page == state_->pages.end()) return fileAt(state_->files, request.path);
      return page->second({request.params.begin(), request.params.end()});
    });
  });
  http.Post("/messagebroker/amf", [this](const httplib::Request& request, httplib::Response& response) {
    state_->serve(faults, request, response, [&](Fault fault) {
      constexpr std::size_t SHORT = 4 << 10;
      std::unique_lock alone(state_->longPacket, std::defer_lock);
      if (request.body.size() > SHORT) alone.lock();
      return answer(request.body, fault == Fault::TWICE ? 2 : 1);
    });
  });
  state_->port = http.open(port);
  state_->thread = std::thread([&http] { http.serve(); });
}

Server::~Server() { stop(); }

/// Answers a packet of the game.
Server::Page Server::answer(const std::string& packet, int times) {
  try {
    // other requests are handled while a long packet is read
    auto calls = gateway.read(platform::bytesOf(packet));
    auto held = hold();
    if (isClosed && isClosed()) return {"", "text/plain", 503};
    auto answers = gateway.answer(calls, times);
    held.unlock();
    return {std::string(platform::textOf(answers)), Door::AMF};
  } catch (const std::exception& error) {
    return {error.what(), "text/plain", 400};
  }
}

void Server::stop() {
  if (!state_->thread.joinable()) return;
  faults.none();  // no more delays, because a delayed answer would keep the server from stopping
  faults.release();
  state_->http.close();
  state_->thread.join();
}

int Server::port() const { return state_->port; }
std::string Server::address() const {
  return "http://" + std::string(Door::HERE) + ":" + std::to_string(port());
}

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
