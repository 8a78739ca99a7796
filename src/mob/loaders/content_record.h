#pragma once

#include <string>
#include <string_view>

#include "mob/base.h"
#include "platform/data/form.h"

namespace platform {
struct HttpAnswer;
class HttpJob;
}  // namespace platform

namespace mob {

/// Records which packs and sounds are on this device. The file "csv.info" has one entry for each, with the
/// program's version that downloaded it. When the file is missing or damaged, nothing counts as downloaded.
class ContentRecord : public Object {
 public:
  static inline Singleton<ContentRecord> ME;
  static constexpr const char* FILE = "csv.info";
  ContentRecord();

  /// Whether the content was downloaded completely by this version of the program.
  bool isValid(std::string_view content) const;
  /// The same for another kind of screen, such as "m1x2".
  bool isValid(std::string_view content, const std::string& contentsId) const;
  void validate(std::string_view content);
  /// Marks the content as missing, so that it is downloaded again.
  void invalidate(std::string_view content);
  /// The version number of the downloaded packs, or -1 when it is unknown.
  double version() const;
  /// Stores the new version number of the content. All of it will be downloaded again.
  void renew(double version);

 private:
  /// Writes the file later, because a slow disk would stop the game. Waits only when files `willChange` that
  /// counted as downloaded: the record must not name them any more. An error is reported but not thrown. At
  /// worst something is downloaded again.
  void save(bool willChange = false);

  Form entries_;
};

/// Asks the content server for the version number of its packs.
class SubVersion : public Object {
 public:
  static inline Singleton<SubVersion> ME;

  /// Requests the version number of the server's packs. Calls `answered` when it has arrived or the request
  /// has failed.
  void getValue(Callback<> answered, const std::string& url);

  double currentVersion() const;
  double remoteVersion() const { return remote_; }  ///< -1 when it is unknown
  /// Whether the server has other packs than this device. A lower number counts too: the packs here may come
  /// from another server, whose numbers mean nothing to this one. False when the server does not answer.
  bool hasOtherVersion() const { return remote_ > 0 && remote_ != currentVersion(); }

 private:
  void answer(const HttpAnswer& answer);

  double remote_ = -1;
  Callback<> answered_;
  Ref<HttpJob> request_;
};

}  // namespace mob
