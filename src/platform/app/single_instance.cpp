#include "platform/app/single_instance.h"

#include <array>
#include <cstdio>
#include <sstream>

#include <fcntl.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

#include "platform/files/file.h"

namespace platform {

namespace {

constexpr const char* SOCKET_FILE = ".doorbell";
constexpr std::size_t MOST_BYTES = 8192;
constexpr timeval PATIENCE{.tv_sec = 2, .tv_usec = 0};

int makeSocket() { return ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0); }

/// Binds or connects a socket to the game's file. The path leads through the open folder, because the path
/// of a socket may have 107 bytes at most.
bool atSocketFile(int (*act)(int, const sockaddr*, socklen_t), int socket) {
  int folder = ::open(Folders::ME->storage.c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC);
  sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
  std::snprintf(address.sun_path, sizeof address.sun_path, "/proc/self/fd/%d/%s", folder, SOCKET_FILE);
  bool well = act(socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  ::close(folder);
  return well;
}

}  // namespace

SingleInstance::SingleInstance() : socket_(makeSocket()) {
  ::unlink((Folders::ME->storage / SOCKET_FILE).c_str());  // a game that was killed has left its own
  ::fchmod(socket_, S_IRUSR | S_IWUSR);  // the file gets these rights, so only this user can write
  atSocketFile(::bind, socket_);
}

SingleInstance::~SingleInstance() { ::close(socket_); }

std::optional<std::vector<std::string>> SingleInstance::receive() {
  std::array<char, MOST_BYTES> text;
  sockaddr_un guest{};
  for (;;) {
    socklen_t length = sizeof guest;
    auto size = ::recvfrom(socket_, text.data(), text.size(), MSG_DONTWAIT | MSG_TRUNC,
                           reinterpret_cast<sockaddr*>(&guest), &length);
    if (size < 0) return std::nullopt;
    if (static_cast<std::size_t>(size) > text.size()) continue;
    // Somebody who has waited too long has gone, and has told the player that the link was not followed.
    if (::sendto(socket_, "", 1, MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&guest), length) != 1) continue;
    std::vector<std::string> links;
    std::istringstream all(std::string(text.data(), static_cast<std::size_t>(size)));
    for (std::string link; std::getline(all, link, '\0');) links.push_back(link);
    return links;
  }
}

bool SingleInstance::send(const std::vector<std::string>& links) {
  std::string text;
  for (const auto& link : links) text += link + '\0';
  if (text.size() > MOST_BYTES) return false;
  int socket = makeSocket();
  // an address of its own, to which the game can answer; the system chooses it
  sockaddr own{.sa_family = AF_UNIX, .sa_data = {}};
  ::bind(socket, &own, sizeof own.sa_family);
  for (int limit : {SO_SNDTIMEO, SO_RCVTIMEO})
    ::setsockopt(socket, SOL_SOCKET, limit, &PATIENCE, sizeof PATIENCE);
  char taken = 0;
  bool heard = atSocketFile(::connect, socket) &&
               ::send(socket, text.data(), text.size(), 0) == static_cast<ssize_t>(text.size()) &&
               ::recv(socket, &taken, 1, 0) == 1;
  ::close(socket);
  return heard;
}

}  // namespace platform
