#pragma once

#include <string>

namespace host {

/// The hash of a secret, which is stored instead of the secret.
std::string hashOf(const std::string& secret);
std::string randomDigits(int count);

}  // namespace host
