/*
 * Holds and serialises a user's identity, split between `UserInfo` and its annex. `setAnnex` ties
 * the two: the user holds the annex by a `Ref`, and the annex points back with a bare pointer,
 * which is cleared when that user is destroyed or takes another annex. A name is asked of the
 * annex, which gives its own or goes back to the user for the first name. The annex packs uid,
 * pid, portrait and name into one text field, and derived annexes add their fields after it.
 */
#include "domain/player/user_info.h"

#include <cstdlib>
#include <vector>

#include "domain/player/player_info.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/text/text_utils.h"

namespace domain {

namespace {

constexpr const char* MODERATOR = "<MODERATOR>";

// "?" stands for an empty part in the packed text, so a name that is just "?" reads back as empty.
std::string orMark(const std::string& text) { return text.empty() ? "?" : text; }
std::string unmarked(std::string text) { return text == "?" ? "" : text; }

/// Splits "uid:pid:portrait:name" at the first three colons, because a name may contain colons.
std::vector<std::string> parts(const std::string& text) {
  // "?:7:3:A:B" gives "?", "7", "3" and "A:B". A text without a colon gives itself as the single
  // part, so the result has at least one.
  std::vector<std::string> found;
  std::size_t from = 0;
  for (auto colon = text.find(':'); found.size() < 3 && colon != std::string::npos;
       colon = text.find(':', from)) {
    found.push_back(text.substr(from, colon - from));
    from = colon + 1;
  }
  found.push_back(text.substr(from));
  return found;
}

/// Hides the uid in the log, because whoever has it can open the account.
std::string hidden(const std::string& uid) { return uid.empty() ? "" : "*"; }

}  // namespace

std::string FBUserAnnex::name() const {
  if (!ownName.empty()) return ownName;
  if (uinfo) return uinfo->retrieveFirstName();
  Utils::logError(MorveskError("null uinfo"), false);
  return "";
}

bool FBUserAnnex::equals(const FBUserAnnex& other) const {
  if (!uinfo) Utils::logError(MorveskError("null uinfo"), false);
  // Users are compared by pid; uid, portrait and name do not count. Without a user on either side
  // the result is false.
  return uinfo && other.uinfo && uinfo->equals(*other.uinfo);
}

void FBUserAnnex::clear() {
  uid.clear();
  pix = 0;
  ownName.clear();
}

void FBUserAnnex::propagate(int newPix, const std::string& firstName) {
  // -1 removes the chosen portrait; the player's photo from the social network is shown again
  if (newPix == -1) pix = 0;
  // Negative numbers other than -1 change nothing.
  if (newPix > 0) pix = newPix;
  if (!firstName.empty()) ownName = firstName;
}

void FBUserAnnex::fields(Fields& f) {
  std::optional<std::string> text;
  if (f.writing()) {
    // A user with pid 7, portrait 3, the name "Ana" and no uid is sent as "?:7:3:Ana". With
    // neither a portrait nor the singles mark, a uid goes alone, and a guest sends null.
    if (profl() || singles()) {
      text = orMark(uid) + ":" + std::to_string(uinfo ? uinfo->pid : 0) + ":" + std::to_string(pix) + ":" +
             orMark(ownName);
    } else if (facebook()) {
      text = uid;
    }
  }
  f.secret().text("uid", text);
  // A null or empty text leaves the annex as it was.
  if (!f.reading() || !text || text->empty()) return;
  auto found = parts(*text);
  uid = unmarked(found[0]);
  // A single part is a plain uid, so the portrait and the name keep their old values.
  if (found.size() == 1) return;
  if (found.size() < 4) {
    Utils::log("sps.length=" + std::to_string(found.size()));
    return;
  }
  // The pid in `found[1]` is not used, since `UserInfo` reads its own. A portrait of -1 passes
  // through and keeps the singles mark.
  pix = std::atoi(found[2].c_str());
  // this version has only ten portraits, and shows number 7 in place of any that a later version has added
  if (pix > 10) pix = 7;
  ownName = unmarked(found[3]);
}

std::string FBUserAnnex::toString() {
  return "FBUA[" + std::string(facebook() ? "*," : "") + (pix ? std::to_string(pix) + "," : "") + ownName +
         "]";
}

std::string FBUserAnnex::dump() const {
  return std::string(guest() ? "guest" : "") + (profl() ? "+profl" : "") + (facebook() ? "+facebook" : "") +
         " pix=" + std::to_string(pix) + " uid=" + hidden(uid) + " name=" + name();
}

bool PlatformFBUserAnnex::equals(const FBUserAnnex& other) const {
  auto* annex = dynamic_cast<const PlatformFBUserAnnex*>(&other);
  // Platforms are compared by address, so each must exist as one shared object. An annex without a
  // platform is never equal to this one.
  return annex && annex->platform == platform && FBUserAnnex::equals(other);
}

void PlatformFBUserAnnex::fields(Fields& f) {
  FBUserAnnex::fields(f);
  // The base fields come first, and `id` starts with the present platform so that a write sends
  // it.
  std::string id(platform->id());
  f.text("platform", id);
  if (f.reading()) platform = &Platform::map(id);
}

std::string PlatformFBUserAnnex::toString() {
  return "PFBUA[" + std::string(platform->id()) + "," + hidden(uid) + "]";
}

const Platform* PlatformFBUserAnnex::platformFromUserInfo(const UserInfo& user) {
  auto* annex = dynamic_cast<const PlatformFBUserAnnex*>(user.annex().get());
  return annex ? annex->platform : nullptr;
}

void VipPlatformFBUserAnnex::clear() {
  FBUserAnnex::clear();
  carry = 0;
}

void VipPlatformFBUserAnnex::fields(Fields& f) {
  PlatformFBUserAnnex::fields(f);
  f.int32("carry", carry);
}

std::string VipPlatformFBUserAnnex::toString() {
  return "VPFBUA[" + std::string(platform->id()) + "," + std::to_string(carry) + "," + hidden(uid) + "," +
         std::to_string(pix) + "," + ownName + "," + logText(facebook()) + "," + logText(profl()) + "," +
         logText(guest()) + "]";
}

UserInfo::~UserInfo() {
  // Others may still hold the annex, so its pointer must not outlive this user. The check spares
  // an annex that now belongs to another user.
  if (annex_ && annex_->uinfo == this) annex_->uinfo = nullptr;
}

void UserInfo::lastName(std::string name) {
  // The moderator mark is kept in the last name, so a new one would erase it.
  if (isModerator()) throw MorveskError("UserInfo is Moderator");
  lastName_ = std::move(name);
}

UserInfo& UserInfo::setAnnex(Ref<FBUserAnnex> annex) {
  if (annex_ && annex_->uinfo == this) annex_->uinfo = nullptr;
  annex_ = std::move(annex);
  // Linking comes after the old annex is released, so setting the same annex again leaves it
  // linked.
  if (annex_) annex_->uinfo = this;
  return *this;
}

std::string UserInfo::name() const {
  if (annex_) return annex_->name();
  Utils::logError(MorveskError("null annex"), false);
  return "";
}
std::string UserInfo::fullName() const {
  return retrieveFirstName().empty() || lastName().empty() ? name() : retrieveFirstName() + " " + lastName();
}
std::string UserInfo::shortFullName() const {
  if (retrieveFirstName().empty() || lastName().empty()) return name();
  return retrieveFirstName() + " " + upperCase(StringUtils::crop(1, lastName()));
}
std::string UserInfo::displayName(int maxLength) const {
  std::string whole = name();
  if (whole.empty()) return "?";
  return maxLength == -1 ? whole : StringUtils::crop(maxLength, whole);
}

bool UserInfo::isMe() const { return PlayerInfo::ME->uinfo && PlayerInfo::ME->uinfo->equals(*this); }
bool UserInfo::isModerator() const { return lastName_ == MODERATOR; }
void UserInfo::setModerator() {
  // Writes the member directly, because the setter throws if the user is already a moderator.
  lastName_ = MODERATOR;
  Utils::props().put("first_name", MODERATOR);
  Utils::props().put("last_name", MODERATOR);
}

void UserInfo::fields(Fields& f) {
  f.text("firstName", firstName_);
  f.text("lastName", lastName_);
  f.text("sex", sex_);
  auto id = static_cast<std::uint32_t>(pid);
  f.uint32("pid", id);
  pid = static_cast<int>(id);
  // Reads into a copy, because only `setAnnex` unlinks the old annex and points the new one back
  // to this user.
  auto annex = annex_;
  f.object("annex", annex);
  if (f.reading()) setAnnex(std::move(annex));
}

std::string UserInfo::toString() {
  return "UI[" + std::to_string(pid) + "," + retrieveFirstName() + (annex_ ? "," + annex_->toString() : "") +
         "]";
}
std::string UserInfo::dump() const {
  return std::to_string(pid) + ": " + retrieveFirstName() + " " + lastName() + " " + sex() + " " +
         (annex_ ? annex_->dump() : "annex=null");
}

}  // namespace domain
