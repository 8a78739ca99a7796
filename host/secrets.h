#pragma once

#include <string>

namespace host {

/// The hash of a secret, which is stored instead of the secret.
std::string hashOf(const std::string& secret);
/// A text with 128 random bits that cannot be guessed.
std::string randomToken();
std::string randomDigits(int count);

}  // namespace host
