#pragma once

#include <string>

namespace host {

/// What is kept of a secret: enough to know it again, not enough to say it.
std::string hashOf(const std::string& secret);
/// 128 bits that nobody can guess, as text.
std::string randomToken();
std::string randomDigits(int count);

}  // namespace host
