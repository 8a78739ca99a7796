/*
 * Supplies the answers that hold when a platform overrides nothing: empty picture addresses, a
 * shared player annex, and avatar labels that are kept in the user's annex. The picture functions
 * that take a user or a list of ids both end in the virtual one that takes a single id, so a
 * platform only has to override that one.
 */
#include "domain/context/platform_services.h"

#include "domain/player/player_annex.h"
#include "domain/player/user_info.h"
#include "qorbin/log/errors.h"

namespace domain {

void FacebookServices::unsupported(const char* operation) {
  throw MorveskError(std::string(operation) + " is not there on this platform");
}

std::string FacebookServices::retrieveUserPictureURL(const std::string&, const std::string&, int) const {
  return "";
}
std::string FacebookServices::retrieveUserPictureURL(const UserInfo& user, const std::string& type,
                                                     int size) const {
  return retrieveUserPictureURL(user.annex() ? user.annex()->uid : "", type, size);
}

std::vector<std::string> FacebookServices::retrieveUserPictureURLs(const std::vector<std::string>& uids,
                                                                   const std::string& type, int size) const {
  std::vector<std::string> urls;
  for (const auto& uid : uids) {
    // The text "null" counts as a missing id too. The result can be shorter than `uids`, so
    // positions do not correspond: "7", "null", "9" gives two addresses.
    if (!uid.empty() && uid != "null") urls.push_back(retrieveUserPictureURL(uid, type, size));
  }
  return urls;
}

Ref<PlayerAnnex> PlatformServices::createPlayerAnnex() const {
  // Made on the first call; later calls share the same object while `ME` is set.
  if (!PlayerAnnex::ME) PlayerAnnex::ME = make<FBPlayerAnnex>();
  return PlayerAnnex::ME.ref();
}
Ref<FBUserAnnex> PlatformServices::createUserAnnex(const std::string& uid) const {
  return make<VipPlatformFBUserAnnex>(uid);
}

int PlatformServices::getAvatarLabel(const UserInfo& user) const {
  auto* annex = dynamic_cast<const VipPlatformFBUserAnnex*>(user.annex().get());
  // 0 also stands for a user whose annex is missing or of another class. setAvatarLabel() ignores
  // such users.
  return annex ? annex->carry : 0;
}
void PlatformServices::setAvatarLabel(UserInfo& user, int label) {
  if (auto* annex = dynamic_cast<VipPlatformFBUserAnnex*>(user.annex().get())) annex->carry = label;
}
const Platform* PlatformServices::retrievePlatform(const UserInfo& user) const {
  return PlatformFBUserAnnex::platformFromUserInfo(user);
}

}  // namespace domain
