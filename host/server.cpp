#include "host/server.h"

#include <filesystem>
#include <thread>

#include "host/door.h"
#include "platform/data/bytes.h"
#include "platform/files/file.h"

namespace host {

namespace {

/// Simulates a broken connection: sends only half of the answer.
void cutOff(httplib::Response& response, std::string body, const char* type) {
  response.set_content_provider(body.size(), type, [body](std::size_t, std::size_t, httplib::DataSink& sink) {
    sink.write(body.data(), body.size() / 2);
    return false;
  });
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
  return {std::string(platform::textOf(platform::File(file).read())), "application/octet-stream"};
}

}  // namespace

struct Server::State {
  Door http;
  std::recursive_mutex mutex;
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
    Page page;
    {
      std::lock_guard lock(mutex);
      page = answer(fault);
    }
    if (fault == Fault::LATE) faults.waitLate(releases);
    response.status = page.status;
    if (fault == Fault::CUT) return cutOff(response, std::move(page.body), page.type.c_str());
    response.set_content(std::move(page.body), page.type);
  }
};

Server::Server(int port) : state_(std::make_unique<State>()) {
  auto& http = state_->http;
  http.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
    state_->serve(faults, request, response, [&](Fault) {
      auto page = state_->pages.find(request.path);
      if (page == state_->pages.end()) return fileAt(state_->files, request.path);
      return page->second({request.params.begin(), request.params.end()});
    });
  });
  http.Post("/messagebroker/amf", [this](const httplib::Request& request, httplib::Response& response) {
    state_->serve(faults, request, response, [&](Fault fault) {
      try {
        auto packet = gateway.answer(platform::bytesOf(request.body), fault == Fault::TWICE ? 2 : 1);
        return Page{std::string(platform::textOf(packet)), Door::AMF};
      } catch (const std::exception& error) {
        return Page{error.what(), "text/plain", 400};
      }
    });
  });
  state_->port = http.open(port);
  state_->thread = std::thread([&http] { http.listen_after_bind(); });
  while (!http.is_running()) std::this_thread::yield();
}

Server::~Server() { stop(); }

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
