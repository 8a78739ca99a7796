#pragma once

#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

/// Proves the device to the server. It is all that a guest has: it never shows in a log.
class HardwareCredential : public RequestDto {
 public:
  void fields(Fields& f) override;
};

/// Whether the server still speaks with this version of the program. If not, the player is led to the store.
class VersionInfo : public ReplyDto {
 public:
  bool supported = true;
  bool latest = true;

  void fields(Fields& f) override;
  void execute();
};

}  // namespace varlo
