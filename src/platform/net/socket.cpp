/*
 * Runs a TCP connection on libcurl without blocking. `connect` prepares the handles and registers
 * `poll`, which in every turn either drives the connecting or sends waiting bytes and then
 * receives. Listeners may close or destroy the socket from within a signal, so state is settled
 * before a signal is called and checked again after it.
 */
#include "platform/net/socket.h"

#include <array>

#include <curl/curl.h>

#include "platform/core/loop.h"

namespace platform {

Socket::~Socket() { close(); }

void Socket::connect(const std::string& host, int port, double timeout) {
  if (easy_) throw Error("a socket connects once");
  multi_ = curl_multi_init();
  easy_ = curl_easy_init();
  if (!multi_ || !easy_) throw Error("no socket could be made");
  std::string address = "http://" + host + ":" + std::to_string(port);
  // The scheme only serves to give the library a host and a port.
  curl_easy_setopt(easy_, CURLOPT_URL, address.c_str());
  // only connect; otherwise the library would also send an HTTP request
  curl_easy_setopt(easy_, CURLOPT_CONNECT_ONLY, 1L);
  curl_easy_setopt(easy_, CURLOPT_PROXY, "");
  curl_easy_setopt(easy_, CURLOPT_NOSIGNAL, 1L);
  // The library takes milliseconds, so 2.5 seconds become 2500.
  curl_easy_setopt(easy_, CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(timeout * 1000));
  curl_multi_add_handle(multi_, easy_);
  Loop::ME->everyTurn({this, &Socket::poll});
}

void Socket::close() {
  if (connected_) send();
  connected_ = false;
  // The easy handle must leave the multi handle before either is freed. `exchange` clears the
  // pointers, so a second `close` finds nothing to do and `poll` returns at once.
  if (easy_) {
    curl_multi_remove_handle(multi_, easy_);
    curl_easy_cleanup(std::exchange(easy_, nullptr));
  }
  if (multi_) curl_multi_cleanup(std::exchange(multi_, nullptr));
}

void Socket::poll() {
  if (!easy_) return;
  if (!connected_) return pollConnecting();
  auto life = this->life();
  send();
  if (life.on() && connected_) receive();
}

void Socket::pollConnecting() {
  int running = 0, left = 0;
  curl_multi_perform(multi_, &running);
  CURLMsg* message = curl_multi_info_read(multi_, &left);
  if (!message || message->msg != CURLMSG_DONE) return;
  if (message->data.result != CURLE_OK) return fail(curl_easy_strerror(message->data.result));
  // Set before the signal, so that a listener can already call `write`, which throws otherwise.
  connected_ = true;
  connected();
}

void Socket::write(ByteView bytes) {
  if (!connected_) throw Error("the socket is not connected");
  // New bytes go behind those still waiting, which keeps them in order.
  toSend_.insert(toSend_.end(), bytes.begin(), bytes.end());
  send();
}

void Socket::send() {
  while (!toSend_.empty()) {
    std::size_t sent = 0;
    CURLcode code = curl_easy_send(easy_, toSend_.data(), toSend_.size(), &sent);
    // Only the accepted bytes are removed: if 60 of 100 are taken, the other 40 are tried next.
    toSend_.erase(toSend_.begin(), toSend_.begin() + static_cast<std::ptrdiff_t>(sent));
    // The network takes no more at the moment, so the rest must wait for a later turn. Or the connection is
    // broken, which `receive` will report.
    if (code != CURLE_OK || sent == 0) return;
  }
}

/// Reads a limited amount in each turn, so that a fast sender cannot delay the next frame.
void Socket::receive() {
  constexpr std::size_t MOST_A_TURN = 1 << 20;
  std::array<std::uint8_t, 16384> part{};
  std::size_t before = received_.size();
  CURLcode code = CURLE_OK;
  std::size_t count = 0;
  // The limit is checked before each read, so a turn can exceed 1 MiB by less than one part of
  // 16384 bytes. Unread data from earlier turns does not count.
  while (received_.size() - before < MOST_A_TURN &&
         (code = curl_easy_recv(easy_, part.data(), part.size(), &count)) == CURLE_OK && count > 0) {
    received_.insert(received_.end(), part.begin(), part.begin() + count);
  }
  auto life = this->life();
  // Data is reported before the end of the connection, so the last bytes can still be read.
  if (received_.size() > before) data();
  if (!life.on() || !connected_ || code == CURLE_AGAIN) return;
  if (code != CURLE_OK) return fail(curl_easy_strerror(code));
  // The loop stopped at the limit, and more may follow in the next turn. A successful read of 0
  // bytes, however, means that the other side has closed the connection.
  if (count > 0) return;
  close();
  closed();
}

void Socket::fail(const std::string& text) {
  close();
  ioError(text);
}

}  // namespace platform
