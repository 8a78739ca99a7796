/*
 * Hashes text with libsodium's unkeyed generic hash, so equal secrets give equal results, and
 * draws strings of random decimal digits.
 */
#include "host/secrets.h"

#include <sodium.h>

namespace host {

std::string hashOf(const std::string& secret) {
  unsigned char hash[crypto_generichash_BYTES];
  crypto_generichash(hash, sizeof hash, reinterpret_cast<const unsigned char*>(secret.data()), secret.size(),
                     nullptr, 0);
  // Two hexadecimal digits for each byte, and the closing zero.
  char text[2 * sizeof hash + 1];
  return sodium_bin2hex(text, sizeof text, hash, sizeof hash);
}

std::string randomDigits(int count) {
  std::string digits;
  while (count-- > 0) digits += static_cast<char>('0' + randombytes_uniform(10));
  return digits;
}

}  // namespace host
