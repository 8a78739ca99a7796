/*
 * Builds two forms on the same enlarged sheet: one for feedback and one for a postal address. The
 * feedback popup first offers two ways, support or an opinion, and for an opinion it swaps its
 * content in place, from buttons to input field to thanks. The address popup is driven by a table
 * of rows, which the code uses to lay out, prefill, check and collect the fields. Its answer to
 * the gift question decides whether the fields are checked before the address is submitted.
 */
#include "varlo/hud/popups/forms/form_popups.h"

#include "domain/features/server_features.h"
#include "domain/texts/dictio.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/bingo/hud_engine.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

constexpr Lettering::Ink FORM_INK = Lettering::DARK, FORM_FAULT{0xCF2D0E, 0};

void addWhiteBox(Component& page, const Rectangle& box) { RoundQuad::addRimmed(page, box, 10, 2, 0xC9A25A); }

}  // namespace

void FormPopup::addSheet() {
  addBox("popupgenerico05");
  // Multiplies the scale that is already set instead of replacing it. Positions and sizes in both
  // popups are therefore in units before this enlargement.
  scale(scale() * 1.2);
}

Ref<InputField> FormPopup::addInput(Component& page, const InputSlot& slot, const Rectangle& box) {
  addWhiteBox(page, box);
  // The field is set in from its frame, by 10 at the sides and by less above and below when it has
  // a single line. A box of {190, 118, 384, 46} gives a field of {200, 121, 364, 40}.
  double margin = slot.look.multiline ? 10 : 3;
  return page.addComp(
      make<InputField>(slot, Rectangle{box.x + 10, box.y + margin, box.width - 20, box.height - 2 * margin}));
}

// --- an opinion

void FeedbackPopup::draww() {
  addSheet();
  buttonsBox_ = addComp();
  const struct {
    const char *question, *label;
    std::uint32_t color;
    void (FeedbackPopup::*chosen)();
  } ways[] = {{"feedbackTroubles", "Support", PlateStyle::GREEN, &FeedbackPopup::onSupport},
              {"feedbackThoughts", "opinionBox", PlateStyle::BLUE, &FeedbackPopup::onOpinion}};
  // The two blocks start at 74 and 364, and the line added after the loop separates them at 328.
  int top = 74;
  for (const auto& way : ways) {
    buttonsBox_->addText(528, 110, Dictio::upper(way.question), Fonts::RUMPELSTILTSKIN,
                         Lettering::lines(32, FORM_INK), {{X, 46}, {Y, top}});
    buttonsBox_->addComp(
        make<PlateButton>(Dictio::upper(way.label), PlateStyle{.color = way.color, .width = 420}),
        {{X, 100}, {Y, top + 122}, {ENABLED, true}, {CLICK, {this, way.chosen}}});
    top += 290;
  }
  buttonsBox_->addQuad(500, 3, 0xF3DFB0, {{X, 60}, {Y, 328}});
}

void FeedbackPopup::onSupport() {
  // Open the menu first. Then what waits behind this popup waits for the menu, too, instead of opening under it.
  if (Settings::ME) {
    Settings::ME->show();
    Settings::ME->onSupportHandler();
  }
  // Runs even when there is no settings menu, so the press closes the popup in any case.
  Screens::ME->FEEDBACK_POPUP.release();
}

void FeedbackPopup::onOpinion() {
  hide(buttonsBox_);
  opinionBox_ = addComp();
  opinionBox_->addText(528, 130, Dictio::upper("feedbackTitle"), Fonts::RUMPELSTILTSKIN,
                       Lettering::lines(32, Lettering::RED), {{X, 46}, {Y, 56}});
  inputText_ = addInput(*opinionBox_, InputContext::inputInfoMultilineTextFactory, {46, 196, 528, 310});
  inputText_->updatePlaceholder(Dictio::get("feedbackcall") + "...");
  inputText_->setChangeListener({this, &FeedbackPopup::onChange});
  btSend_ = opinionBox_->addComp(make<PlateButton>(Dictio::upper("send")),
                                 {{X, 170}, {Y, 528}, {CLICK, {this, &FeedbackPopup::onSend}}});
  // The send button gets no ENABLED above. This call gives it its first state, and the change
  // listener keeps it up to date from then on.
  onChange();
}

void FeedbackPopup::onChange() { btSend_->enabled(inputText_->checkText()); }

void FeedbackPopup::onSend() {
  // A copy of the text, so it does not depend on the input field, which goes with opinionBox_
  // below. The popup itself stays open to show the thanks.
  std::string text = inputText_->typed();
  if (text.empty()) return;
  FeedbackController::ME->dispatch(text);
  VarloGameEvents::FEEDBACKK.dispatch(text);
  opinionBox_->dispose();
  addImage("feedback_letter", {{CENTER_X_RELATIVE_TO, bg}, {Y, 110}});
  addMessage(Dictio::upper("feedbackThanks"), 330, 240);
}

// --- an address

struct GetAddressPopup::Row {
  const char* key;
  // Pointer to the part of the address that this row edits. With it, one loop can prefill all
  // fields and another can collect them.
  std::string PlayerAddress::*member;
  const InputSlot& slot;
  int width;
  // Limit passed to the validator. Only the "Uf" row sets its own, 1 instead of 3.
  int tooShort = 3;
};

GetAddressPopup::GetAddressPopup(const Carry& carry) : playerAddress_(carry.optional<PlayerAddress>(0)) {}

void GetAddressPopup::draww() {
  addSheet();
  addText(528, 68, Dictio::upper("messageAddressPopup"), Fonts::RUMPELSTILTSKIN,
          Lettering::lines(28, Lettering::RED), {{X, 46}, {Y, 44}});
  addFields();
  labelRed_ =
      addText(170, 46, Dictio::get("requiredField"), Fonts::PTSANS_BOLD, Lettering::lines(20, FORM_FAULT),
              {{H_ALIGN, "right"}, {X, 404}, {Y, 222}, {VISIBLE, false}});
  labelCheck_ = addText(528, 56, Dictio::get("receiveGift"), Fonts::PTSANS, Lettering::lines(23, FORM_INK),
                        {{X, 46}, {Y, 428}});
  checkYes_ = addChoice("rateNow2", 160, WANTED);
  checkNo_ = addChoice("rateNever2", 350, DECLINED);
  // Both buttons share this place, so only one of them may be visible at a time. At first it is
  // btConfirm_, and choose swaps them.
  const Props place{{X, 190}, {Y, 550}, {ENABLED, true}};
  constexpr PlateStyle SMALL{.width = 240, .height = 74};
  btConfirm_ = addComp(make<PlateButton>(Dictio::upper("send"), SMALL), place,
                       {{CLICK, {this, &GetAddressPopup::onSend}}});
  btClose_ = addComp(make<PlateButton>(Dictio::upper("ok"), SMALL), place,
                     {{VISIBLE, false}, {CLICK, {this, &GetAddressPopup::submit}}});
  // Only 1 and -1 are taken over as an earlier answer. With any other value, optin_ is left as it
  // was.
  if (playerAddress_ && std::abs(playerAddress_->optin) == 1)
    optin_ = static_cast<Optin>(playerAddress_->optin);
  showTicks();
}

void GetAddressPopup::addFields() {
  // Static, so the rows outlive this call and remain usable through fields_ when the form is
  // checked and submitted.
  static const Row ROWS[] = {
      {"Name", &PlayerAddress::name, InputContext::inputInfoNameTextFactory, 384},
      {"Address", &PlayerAddress::address, InputContext::inputInfoAddressTextFactory, 384},
      {"Cep", &PlayerAddress::postCode, InputContext::inputInfoCepTextFactory, 200},
      {"City", &PlayerAddress::city, InputContext::inputInfoCityTextFactory, 384},
      {"Uf", &PlayerAddress::state, InputContext::inputInfoUfTextFactory, 200, 1},
      {"Country", &PlayerAddress::country, InputContext::inputInfoCountryTextFactory, 384},
  };
  // Six rows, 52 apart, start at 118 and the last ends at 424, just above the gift question at
  // 428. The third row, at 222, is only 200 wide, which leaves room at its right for labelRed_.
  double top = 118;
  for (const auto& row : ROWS) {
    auto label = addText(146, 46, Dictio::upper(row.key), Fonts::RUMPELSTILTSKIN,
                         Lettering::line(24, FORM_INK), {{H_ALIGN, "right"}, {X, 34}, {Y, top}});
    auto input = addInput(*this, row.slot, {190, top, double(row.width), 46});
    if (playerAddress_) input->text(*playerAddress_.*row.member);
    fields_.push_back({row, label, input});
    top += 52;
  }
}

Ref<MorveskImage> GetAddressPopup::addChoice(const char* key, int x, Optin answer) {
  auto choice = addComp<TouchableComponent>({{X, x}, {Y, 490}, {ENABLED, true}},
                                            {{RELEASE, {this, [this, answer] { choose(answer); }}}});
  // Invisible, but it spans the box and its text, so the whole choice forms one area of 150 by 50.
  choice->addQuad(150, 50, 0, {{ALPHA, 0}});
  addWhiteBox(*choice, {0, 3, 44, 44});
  choice->addText(90, 50, Dictio::get(key), Fonts::PTSANS_BOLD, Lettering::line(28, FORM_INK),
                  {{H_ALIGN, "left"}, {X, 56}});
  return choice->addImage("form_tick", {{X, 2}, {Y, 0}});
}

// An answer clears the fault mark from the question, but marks on the fields stay until the next
// onSend. WANTED leads to onSend, which checks the fields, while DECLINED leads straight to
// submit.
void GetAddressPopup::choose(Optin answer) {
  optin_ = answer;
  showTicks();
  mark(*labelCheck_, Dictio::get("receiveGift"), true);
  btConfirm_->visible(answer == WANTED);
  btClose_->visible(answer == DECLINED);
}

void GetAddressPopup::showTicks() {
  checkYes_->visible(optin_ == WANTED);
  checkNo_->visible(optin_ == DECLINED);
}

// The caller passes the plain name each time. If the star were added to the label's present text,
// repeated attempts would pile up stars.
void GetAddressPopup::mark(MorveskTextField& label, const std::string& name, bool passes) {
  label.text(passes ? name : "*" + name);
  label.color((passes ? FORM_INK : FORM_FAULT).color);
}

void GetAddressPopup::onSend() {
  bool whole = optin_ != OPEN;
  mark(*labelCheck_, Dictio::get("receiveGift"), whole);
  // Goes through all fields even after one has failed, so that every faulty one is marked at once
  // and the corrected ones lose their mark.
  for (const auto& field : fields_) {
    bool passes = GetInfoValidator::isValidField(field.input->typed(), field.row.tooShort);
    mark(*field.label, Dictio::upper(field.row.key), passes);
    whole &= passes;
  }
  labelRed_->visible(!whole);
  if (!whole) return;
  submit();
  Screens::ME->ADDRESS_SENT.trigger();
}

// Also called directly by btClose_, so the fields may be empty or incomplete here. A new address
// is filled, and the one from the carry is not changed.
void GetAddressPopup::submit() {
  auto address = make<PlayerAddress>();
  for (const auto& field : fields_) *address.*field.row.member = field.input->typed();
  address->optin = optin_;
  HudEngine::ME->submitPlayerAddress(address);
  Screens::ME->GET_ADDRESS.release();
}

}  // namespace varlo
