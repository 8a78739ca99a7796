#include "varlo/hud/chat/feed/zuv_input.h"

#include <algorithm>
#include <cmath>

#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/input_context.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/emoticons.h"

namespace varlo {

namespace {
constexpr auto& SLOT = InputContext::inputZuvTextFactory;
constexpr int INPUT_LEFT = 98, INPUT_RIGHT = 102, INPUT_LINE = 36, INPUT_MOST_LINES = 5;
int inputMargin() { return ChatLayout::byHand(22, 32); }
}  // namespace

void ZuvInput::draww() {
  int width = ChatLayout::width(), room = width - INPUT_LEFT - INPUT_RIGHT,
      middle = -inputMargin() - INPUT_LINE / 2;
  strip_ = addQuad(width, 1, 0xF6EAD2);
  rule_ = addQuad(width, 2, 0xDCC9A4);
  box_ = addComp<BubbleGround>({{ENABLED, true}, {CLICK, {this, &ZuvInput::focusMe}}});
  field_ = addComp(make<InputField>(SLOT, Rectangle{0, 0, static_cast<double>(room), INPUT_LINE}));
  field_->updatePlaceholder(Dictio::get("Support_entry_title"));
  field_->setChangeListener({this, &ZuvInput::changeText});
  field_->input().returnKeyLabel = "go";
  field_->input().submit = {this, &ZuvInput::sendMessage};
  probe_ = addText(room, INPUT_LINE, "", field_->input().fontFamily(),
                   {{FONT_SIZE, SLOT.look.fontSize}, {AUTO_SIZE, "vertical"}, {VISIBLE, false}});
  emoticonButton_ = addComp<EmoticonButton>({{CENTER_PIVOTS, true}, {X, 42}, {Y, middle}},
                                            {{CLICK, {this, [this] { EMOTICONS.dispatch(); }}}});
  sendButton_ = addComp<SendZuvMessageButton>({{CENTER_PIVOTS, true}, {X, width - 44}, {Y, middle}},
                                              {{CLICK, {this, &ZuvInput::sendMessage}}});
  touched().listen({this, [this](const TouchEvent& event) {
                      const Touch* touch = event.getTouch(*this);
                      if (!line_ && touch && touch->phase == TouchPhase::BEGAN) WANTED.dispatch();
                    }});
  disableInput();
}

void ZuvInput::enableInput() {
  open_ = true;
  changeText();
  if (std::exchange(focusWanted_, false)) focusMe();
}

void ZuvInput::disableInput() {
  open_ = false;
  if (field_->input().hasFocus()) {
    focusWanted_ = true;
    TextInput::dropFocus();
  }
  changeText();
}

void ZuvInput::line(bool open) {
  if (std::exchange(line_, open) != open) changeText();
}

void ZuvInput::focusMe() {
  if (!open_) {
    focusWanted_ = true;
    return WANTED.dispatch();
  }
  field_->setFocus();
  field_->setSelection();
}

std::string ZuvInput::text() const { return EmoticonsZuv::convertToShortcut(field_->typed()); }

/// Sets the text. Shortcuts such as `:)` are shown as emoticons. But if converting the emoticons back would
/// give another text than `value`, the field shows `value` unchanged.
void ZuvInput::text(const std::string& value) {
  auto shown = EmoticonsZuv::convertToChar(value);
  field_->text(EmoticonsZuv::convertToShortcut(shown) == value ? shown : value);
  if (value.empty() && !field_->input().hasFocus())
    field_->updatePlaceholder(Dictio::get("Support_entry_title"));
  changeText();
}

void ZuvInput::addEmoticon(const std::string& shortcut) {
  focusMe();
  // ":" and "(y)" would begin with ":(", so a blank must stand between them
  std::string added = (field_->typed().ends_with(':') ? " " : "") + shortcut;
  if (!open_ || utf16Length(text() + added) > SLOT.maxChars) return;
  field_->text(field_->typed() + EmoticonsZuv::convertToChar(added));
  field_->setSelection();
  changeText();
}

void ZuvInput::changeText() {
  field_->touchable(open_);
  field_->alpha(open_ ? 1 : 0.45);
  emoticonButton_->enabled(open_);
  emoticonButton_->alpha(open_ ? 1 : 0.45);
  sendButton_->visible(open_ && line_ && field_->checkText());
  // In the message that is sent, an emoticon is a code of several letters. So each emoticon in the field
  // leaves less room for text.
  field_->input().maxChars =
      SLOT.maxChars - static_cast<int>(utf16Length(text()) - utf16Length(field_->typed()));
  probe_->text(field_->typed() + "|");  // leave room for the cursor behind the last letter
  stretch(std::clamp(static_cast<int>(std::lround(probe_->textBounds().height / INPUT_LINE)), 1,
                     INPUT_MOST_LINES));
}

void ZuvInput::stretch(int lines) {
  int inner = lines * INPUT_LINE, height = inner + 2 * inputMargin();
  if (std::exchange(barHeight_, height) == height) return;
  double room = field_->getViewPort().width;
  setDynamics(strip_, {{Y, -height}, {SCALE_Y, height}});
  rule_->y(-height);
  box_->shape(static_cast<int>(room) + 32, inner + 20, 0xFFFFFF);
  box_->pos(INPUT_LEFT - 16, -inputMargin() - inner - 10);
  field_->setViewPort({INPUT_LEFT, -inputMargin() - inner - 2.0, room, inner + 4.0}, true);
  STRETCHED.dispatch();
}

void ZuvInput::sendMessage() {
  if (open_ && !line_) WANTED.dispatch();
  if (!sendButton_->visible()) return;
  focusMe();  // pressing the button has taken the focus from the field; give it back
  auto message = TextUtils::replaceChar("\n\r\t", " ", text());  // a message is one paragraph
  SEND.dispatch(TextUtils::replaceChar("}", ")", TextUtils::replaceChar("{", "(", message)));
}

}  // namespace varlo
