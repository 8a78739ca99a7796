#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "mob/base.h"
#include "platform/data/bytes.h"

namespace mob {

/// Checks an archive while it is downloaded. It must contain all pictures and sounds that the program needs,
/// and not more pixels than a phone can hold. `take` and `end` throw when the archive fails the check.
class PackValidator {
 public:
  PackValidator() = default;
  /// Reads the list of pictures and sounds that the archive `fileId` must contain. The list ships with the
  /// program.
  explicit PackValidator(const std::string& fileId);

  void take(const std::string& name, ByteView content);
  void end() const;

 private:
  std::set<std::string> missing_;
  std::int64_t pixels_ = 0;
};

}  // namespace mob
