/*
 * Builds the pages that ProflScreen switches between: the first choice, the name, the picture, the
 * confirmation and the settings. The pages do not know their order; they report through callbacks
 * that the owner sets after creating them. The name page keeps its marks and its button in line
 * with the two inputs, and formats the names when an input is left or the player goes on. The
 * photo page keeps the chosen id for its owner to read. The account panel leads out of the
 * profile, into the login.
 */
#include "varlo/hud/profile/steps.h"

#include "domain/context/context.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "platform/core/loop.h"
#include "platform/data/unicode.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/accounts/profl_controller.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/hud/login/widgets.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/assets/common_assets.h"
#include "view/images/photo.h"

namespace varlo {

void ChooseProflComp::draww() {
  addBoard("chooseprofl");
  // The pictures form a fan, added from the outside to the middle so that the larger ones lie on
  // top. Place -2 gives scale 0.81, x 148 and y 412; place 0 gives scale 1.15, x 384 and y 384.
  for (auto [pix, place] : {std::pair{3, -2}, {4, 2}, {8, -1}, {9, 1}, {2, 0}}) {
    addComp(make<ProflThumb>(pix),
            {{TOUCHABLE, false}, {CENTER_PIVOTS, true}, {SCALE, 1.15 - 0.17 * std::abs(place)}},
            {{ROTATION, place * 0.09}, {X, MIDDLE + place * 118}, {Y, 384 + place * place * 7}});
  }
  bool creates = kind_ != PROFL_FB && Echo::inPidMode();
  // With three options, the column starts higher to make room. The buttons are then at 520, 674
  // and 828, with the lines between them at 618 and 772. With fewer options it starts at 580.
  double y = offersGuest_ && creates ? 520 : 580;
  addCentred(ConnectFacebookButton::forLobby(), y);
  auto orElse = [&] {
    addLine(y + 98, Dictio::upper("profloption"));
    y += 154;
  };
  if (creates) {
    orElse();
    constexpr PlateStyle CREATE{.width = ConnectFacebookButton::WIDTH, .height = 88, .fontSize = 30};
    // The lambda reads onCreate at the time of the click. Passing the callback itself would take
    // it too early, because the owner sets it after this page is created.
    addCentred(make<PlateButton>(Dictio::upper("proflecreate"), CREATE), y)->CLICK.listen({this, [this] {
                                                                                             onCreate();
                                                                                           }});
  }
  if (offersGuest_) {
    orElse();
    addCentred(make<TextLink>(Dictio::upper("enterguest"), 480, 32), y)->CLICK.listen({this, [this] {
                                                                                         onGuest();
                                                                                       }});
  }
}

// --- the name

void ProflNameComp::draww() {
  addBoard("proflwhatsname");
  inputName = addField(InputContext::inputProflNameTextFactory, "proflname", 286, nameMark);
  inputName->placeholderFocusOutCallback = {this, &ProflNameComp::leaveFirstName};
  // Submitting the first name leads to the second input, and submitting that one does the same as
  // the button.
  inputName->input().submit = {this, [this] { inputLastName->setFocus(); }};
  inputLastName = addField(InputContext::inputProflLastNameTextFactory, "profllastname", 444, lastNameMark);
  inputLastName->placeholderFocusOutCallback = {this, &ProflNameComp::updateTexts};
  inputLastName->input().submit = {this, &ProflNameComp::next};

  btNextName = addCentred(make<PlateButton>(Dictio::upper("Next"), YES), 632);
  btNextName->CLICK.listen({this, &ProflNameComp::next});
  // check uses both marks and the button, so it can first run here, when they exist.
  check();
  // The offer to connect is for mobile players who are not inside the social network already.
  if (!VarloContext::ME->mobile() || VarloContext::ME->facebook()) return;
  addLine(748, Dictio::upper("profloption"));
  addCentred(ConnectFacebookButton::forLobby(), 820);
}

Ref<InputField> ProflNameComp::addField(const InputSlot& slot, const char* labelKey, double y,
                                        Ref<MorveskImage>& mark) {
  // The label, the input and the mark hang together on y. For y = 286, the input reaches from 338
  // to 422, and the mark is centred on its middle at 380.
  addLine(y, Dictio::upper(labelKey), 28);
  auto field = addComp(make<InputField>(slot, CardInk::field(*this, {144, y + 52, 480, 84}, 60)));
  field->updatePlaceholder(BASIC_TEXT);
  // check needs parts that draww creates later, so the field gets its first text before it has a
  // listener.
  field->setChangeListener({this, &ProflNameComp::check});
  mark = addImage("check-green_sk", Lettering::around(660, y + 94));
  return field;
}

// A name needs at least three characters and readable input. The reserved word is compared in
// capitals, so that no mix of small and capital letters gets past.
bool ProflNameComp::isName(const InputField& field) {
  constexpr int SHORTEST = 3;
  return field.textLength() >= SHORTEST && isReadable(field.typed()) &&
         upperCase(field.text()) != "<MODERATOR>";
}

std::string ProflNameComp::formatted(std::string name) {
  // An empty name or a single character comes back unchanged, so the code below has at least two
  // characters to work with.
  if (StringUtils::crop(1, name) == name) return name;
  // Takes out the first blank, also when it stands in front: " anna" becomes "Anna".
  if (auto blank = name.find(' '); blank != name.npos) name.erase(blank, 1);
  std::string first = StringUtils::crop(1, name);
  // a capital can be longer than its small letter: "ß" becomes "SS"
  return StringUtils::crop(shared::LONGEST_NAME, upperCase(first) + lowerCase(name.substr(first.size())));
}

void ProflNameComp::check() {
  nameMark->visible(isName(*inputName));
  lastNameMark->visible(isName(*inputLastName));
  // check runs on every change of the text, so the button is turned only when its state really
  // differs.
  if (btNextName->isEnabled() != valid()) btNextName->turn(valid());
}

void ProflNameComp::updateTexts() {
  for (const auto& field : {inputName, inputLastName}) {
    if (field->checkText()) field->text(formatted(field->text()));
  }
  // Formatting can make a name too short: "A b" has three characters, but becomes "Ab". The marks
  // and the button must follow.
  check();
}

void ProflNameComp::leaveFirstName() {
  updateTexts();
  // While the first input loses the focus, it is not known yet what gets it. The check therefore
  // waits for the loop, and gives up if the page is gone or hidden or another input has the focus
  // by then.
  Loop::ME->post({this, [this] {
                    if (isDisposed() || !visible() || TextInput::focused()) return;
                    // The player is moved on when the first name is good and the last name is what
                    // is still lacking.
                    if (isName(*inputName) && !valid()) inputLastName->setFocus();
                  }});
}

// The keyboard's submit gets here even while the button is turned off, so the names are tested
// again, after formatting, which can shorten them.
void ProflNameComp::next() {
  updateTexts();
  if (valid()) onNext();
}

// --- the picture

void ProflThumb::draww() {
  constexpr int EDGE = 7;
  const auto& user = *PlayerInfo::ME->uinfo;
  addImage("profile-avatarbase");
  // The photo leaves an edge of 7 on each side of the base: 150 - 14 gives 136.
  auto photo = addComp(make<Photo>(SIZE - 2 * EDGE, Photo::MASK_SQUARE), {{X, EDGE}, {Y, EDGE}});
  photo->setPortrait(UserPicture{user.annex()->uid, id});
}

void ProflPhotoGrid::draww() {
  constexpr int ROWS[] = {3, 4, 3}, STEP = ProflThumb::SIZE + 10;
  const auto& annex = *PlayerInfo::ME->uinfo->annex();
  int pix = 0, y = 0;
  for (int count : ROWS) {
    for (int i = 0; i < count; ++i) {
      // The social photo takes the place of portrait 1 for players who are connected but have no
      // profile. pix still counts on, so the other thumbs keep the ids 2 to 10.
      bool social = ++pix == 1 && annex.facebook() && !annex.profl();
      // The 5 is half the gap of 10 between thumbs, which centres the row. A row of four starts at
      // 69, 229, 389 and 549 and ends at 699, so its middle is 384.
      auto thumb = addComp(make<ProflThumb>(social ? ProflController::SOCIAL_PICTURE : pix),
                           {{X, ProflPage::MIDDLE + (i - count / 2.0) * STEP + 5}, {Y, y}, {ENABLED, true}});
      thumb->CLICK.listen({this, [this, id = thumb->id] {
                             TouchSounds::click();
                             onChoice(id);
                           }});
    }
    y += STEP + 14;
  }
}

void ProflChoosePhotoComp::draww() {
  addBoard("proflchooseavatar");
  bool vip = VipStatus2::now().stars > 0;
  // The grid is 498 high. For VIP players it starts at 310 and ends at 808, which leaves room for
  // the badge link at 872. idPhoto is set before the callback, because the owner reads it when it
  // shows the confirmation.
  addComp<ProflPhotoGrid>({{Y, vip ? 310 : 356}})->onChoice = {this, [this](int pix) {
                                                                 idPhoto = pix;
                                                                 onChoicePhoto();
                                                               }};
  // The lock is added after the grid, so that it covers the thumbs and takes their touches. It
  // ends at 866, above the badge link, so VIP players can still change their badge while the
  // picture is locked.
  if (!ProflController::ME->canEditProflPicture()) addLock();
  if (!vip) return;
  addCentred(make<TextLink>(Dictio::upper("proflchangebadge"), 560, 30), 872)
      ->CLICK.listen({this, [this] { onChangeBadge(); }});
}

void ProflChoosePhotoComp::addLock() {
  int days = ProflController::ME->daysToEditProflPicture();
  auto lock = addComp<TouchableComponent>({{X, BOARD.x}, {Y, 296}, {ENABLED, true}});
  lock->addQuad(BOARD.width, 570, 0xFFF6DF, {{ALPHA, 0.85}});
  lock->addComp(RoundQuad::drawRoundQuad(BOARD.width - 80, 200, 28, 0xF6D58A), {{X, 40}, {Y, 190}});
  // One day has a text of its own; other numbers are filled into the plural text.
  CardInk::words(*lock, {70, 200, BOARD.width - 140, 180},
                 Dictio::upper(days == 1 ? "proflchangeday" : "proflchangedays", {{"day", days}}), 42);
}

void ProflConfirmComp::draww() {
  constexpr double ZOOM = 1.15;
  addBoard("proflreadytogo");
  // x allows for the zoom, as the scaled card is 1.15 times as wide as WIDTH.
  profUser = addComp(make<ProflUser>(ProflUser::ON_CREATE),
                     {{SCALE, ZOOM}, {X, MIDDLE - ZOOM * ProflUser::WIDTH / 2}, {Y, 306}});
  // below the place of the pictures, or a double click on one of them would confirm the profile
  btConfirmRegister = addCentred(make<PlateButton>(Dictio::upper("ok"), YES), 868);
}

// --- the account

void ProflSorvaneAccount::draww() {
  const auto& account = *CredentialServices::ME;
  const auto& identity = account.identity();
  addImage("profile-account");
  addText(340, 56, Dictio::upper("youraccount"), Fonts::BOOGALOO, Lettering::line(32, {CardInk::TEXT, 0}),
          {{H_ALIGN, "left"}, {X, 44}, {Y, 26}});
  // The right edge is at 404 + 240 = 644, which leaves the same margin of 44 as the title has on
  // the left.
  addText(240, 56, "ID: " + PlayerInfo::ME->cid, Fonts::BOOGALOO, Lettering::line(26, {CardInk::HINT, 0}),
          {{H_ALIGN, "right"}, {X, WIDTH - 284}, {Y, 26}});
  // Without an identity, both addresses are empty, and the rows ask for them instead.
  addRow(88, "icon-mail_sk", identity ? identity->email : "", "loginemail");
  addRow(166, "icon-phone_sk", identity ? identity->phone : "", "loginphone");

  if (!VarloContext::ME->mobile()) return;
  if (!PlayerInfo::ME->uinfo->annex()->facebook()) {
    addComp(ConnectFacebookButton::forLobby(), {{X, (WIDTH - ConnectFacebookButton::WIDTH) / 2}, {Y, 254}});
  }
  if (!account.canSignIn()) return;
  addComp(make<TextLink>(Dictio::get("proflswitchaccount"), 400, 28), {{X, (WIDTH - 400) / 2}, {Y, 350}})
      ->CLICK.listen({this, [] {
                        // openLogin sets the login to its START state, so it has to run before the
                        // switch of accounts begins.
                        openLogin(LoginScreenController::ORIGIN_SETTINGS);
                        LoginScreenController::ME->onSwitchAccount();
                      }});
}

void ProflSorvaneAccount::addRow(double y, const char* icon, const std::string& address,
                                 const char* promptKey) {
  constexpr int ROW = WIDTH - 80;
  bool missing = address.empty();
  // A row reacts to touches only while its address is missing. It then shows the prompt in the
  // hint colour and an edit picture, and a click opens the login.
  auto row = addComp<TouchableComponent>({{X, 40}, {Y, y}, {ENABLED, missing}});
  CardInk::field(*row, {0, 0, ROW, 68}, 0);
  row->addImage(icon, Lettering::around(42, 34));
  row->addText(ROW - 150, 68, missing ? Dictio::upper(promptKey) : address, Fonts::BOOGALOO,
               Lettering::line(27, {missing ? CardInk::HINT : CardInk::TEXT, 0}),
               {{H_ALIGN, "left"}, {X, 80}});
  if (missing) row->addImage("profile-edit", {{SCALE, 0.75}}, Lettering::around(ROW - 38, 34));
  row->CLICK.listen({this, [] { openLogin(LoginScreenController::ORIGIN_LOBBY); }});
}

void ProflSorvaneAccount::openLogin(const char* origin) {
  LoginScreenController::ME->show(origin);
  LoginScreenController::ME->state(LoginScreenStates::START);
  navigator()->releaseSecondary();
}

void ProflSettings::draww() {
  // The card opens the choice of a picture when clicked, so it is enabled under the same mode that
  // ChooseProflComp requires for creating a profile.
  profUser = addComp(make<ProflUser>(ProflUser::ON_EDIT),
                     {{X, MIDDLE - ProflUser::WIDTH / 2}, {Y, 130}, {ENABLED, Echo::inPidMode()}});
  addComp<ProflSorvaneAccount>({{X, MIDDLE - ProflSorvaneAccount::WIDTH / 2}, {Y, 566}});
}

}  // namespace varlo
