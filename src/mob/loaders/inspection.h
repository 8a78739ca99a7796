#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "mob/base.h"
#include "platform/data/bytes.h"

namespace mob {

/// Judges an archive while it arrives. It must bring every picture and sound that the program asks for, and no
/// more pixels than a phone can hold. Both operations throw for one that does not.
class Inspection {
 public:
  Inspection() = default;
  /// What the archive of that name must hold ships with the program, in `needs/`.
  explicit Inspection(const std::string& fileId);

  void take(const std::string& name, ByteView content);
  void end() const;

 private:
  std::set<std::string> missing_;
  std::int64_t pixels_ = 0;
};

}  // namespace mob
