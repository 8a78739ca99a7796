#include "host/secrets.h"

#include <sodium.h>

namespace host {

namespace {

template <std::size_t SIZE>
std::string hexOf(const unsigned char (&bytes)[SIZE]) {
  char text[2 * SIZE + 1];
  return sodium_bin2hex(text, sizeof text, bytes, SIZE);
}

}  // namespace

std::string hashOf(const std::string& secret) {
  unsigned char hash[crypto_generichash_BYTES];
  crypto_generichash(hash, sizeof hash, reinterpret_cast<const unsigned char*>(secret.data()), secret.size(),
                     nullptr, 0);
  return hexOf(hash);
}

std::string randomToken() {
  unsigned char bytes[16];
  randombytes_buf(bytes, sizeof bytes);
  return hexOf(bytes);
}

std::string randomDigits(int count) {
  std::string digits;
  while (count-- > 0) digits += static_cast<char>('0' + randombytes_uniform(10));
  return digits;
}

}  // namespace host
