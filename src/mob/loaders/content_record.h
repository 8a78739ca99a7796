#pragma once

#include <string>
#include <string_view>

#include "mob/base.h"

namespace platform {
class Form;
struct HttpAnswer;
class HttpJob;
}  // namespace platform

namespace mob {

/// Says which packs and sounds are on this device, in the file "csv.info": one entry for each, with the version
/// of the client that fetched it. A record that is missing or damaged says that nothing is there.
class ContentRecord : public Object {
 public:
  static inline One<ContentRecord> ME;
  static constexpr const char* FILE = "csv.info";

  /// Whether it was fetched whole, by this version of the client.
  bool isValid(std::string_view content) const;
  void validate(std::string_view content);
  /// It has to be fetched again.
  void invalidate(std::string_view content);
  /// The number of the content that the packs belong to; -1 when it is not known.
  double version() const;
  /// The host has other content now: all packs have to be fetched again. Sounds live longer.
  void renew(double version);

 private:
  Form read() const;
  /// A full disk is reported; the worst that follows is a download too many.
  void write(const Form& form) const;
};

/// Asks the host of the content for the number of what it has now.
class SubVersion : public Object {
 public:
  static inline One<SubVersion> ME;

  /// The answer comes once, also when there is none.
  void getValue(Callback<> answered, const std::string& url);

  double currentVersion() const;
  double remoteVersion() const { return remote_; }  ///< -1 when it is not known
  /// Whether the host has something else than this device. A host that does not answer makes nothing old.
  bool hasNewerVersion() const { return remote_ > currentVersion(); }

 private:
  void answer(const HttpAnswer& answer);

  double remote_ = -1;
  Callback<> answered_;
  Ref<HttpJob> request_;
};

}  // namespace mob
