#pragma once

#include <string>

#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

/// Kinds of credentials, as they are named in the messages to the server.
namespace CredentialType {
inline constexpr const char* UID = "UID";  ///< the social network
inline constexpr const char* EMAIL = "EMAIL";
inline constexpr const char* PHONE = "PHONE";
}  // namespace CredentialType

/// Tells the server who the player is: by the device, the social network, an email address or a phone number.
class PlayerCredential : public RequestDto {};

/// Identifies the device. For a guest this is the only key to the account, so it is never logged.
class HardwareCredential : public PlayerCredential {
 public:
  void fields(Fields& f) override;
};

/// The player's login in the social network. It is read from the settings when the greeting is written.
class FBCredential : public PlayerCredential {
 public:
  void fields(Fields& f) override;
};

/// An address to which a code was sent.
class AddressCredential : public PlayerCredential {
 public:
  explicit AddressCredential(std::string payload = "") : payload_(std::move(payload)) {}
  void fields(Fields& f) override;

 private:
  std::string payload_;
};
class EmailCredential : public AddressCredential {
  using AddressCredential::AddressCredential;
};
class PhoneCredential : public AddressCredential {
  using AddressCredential::AddressCredential;
};

/// Tells whether this version of the program is outdated. If so, the player is asked to update it.
class VersionInfo : public ReplyDto {
 public:
  bool supported = true;
  bool latest = true;

  void fields(Fields& f) override;
  void execute();
};

}  // namespace varlo
