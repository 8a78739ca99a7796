/*
 * Wraps the device's text field in a component and adds a placeholder to it. The placeholder is
 * ordinary content of the field, so the code recognises it by comparing the text with
 * `placeholder_`. Focus events remove it and put it back while `placeholderEvents_` is on. Two
 * validators for typed texts follow at the end.
 */
#include "view/text/input_text.h"

#include <algorithm>
#include <cctype>

#include "platform/app/app.h"
#include "platform/texture/texture.h"
#include "qorbin/log/tried.h"

namespace view {

MorveskInputText::MorveskInputText(const Rectangle& inputRect, int maxChars, bool multiline)
    : input_(make<TextInput>(multiline)) {
  input_->maxChars = maxChars;
  input_->change.listen({this, &MorveskInputText::onChange});
  input_->focusIn.listen({this, &MorveskInputText::onFocusIn});
  input_->focusOut.listen({this, &MorveskInputText::onFocusOut});
  App::ME->overlay(OverlayLevel::TEXT_INPUTS).addChild(input_);
  // During construction this uses the `fontSizeAt` of this class, even when a subclass overrides
  // it.
  setViewPort(inputRect);
}

MorveskInputText::~MorveskInputText() { input_->dispose(); }

void MorveskInputText::dispose() {
  // Drops the callbacks first, so that nothing reaches their owners while the field is being
  // removed.
  changeListener_ = placeholderChangeCallback = placeholderFocusInCallback = placeholderFocusOutCallback = {};
  input_->dispose();
  Component::dispose();
}

void MorveskInputText::setViewPort(const Rectangle& viewPort, bool fixedFont) {
  input_->viewPort(viewPort);
  if (!fixedFont) input_->fontSize(fontSizeAt(viewPort.height));
}

int MorveskInputText::fontSizeAt(double height) const {
  // A single line gets 60% of the height, rounded down: 48 gives 28. A field of several lines
  // keeps its size.
  return input_->multiline() ? input_->fontSize() : static_cast<int>(height * 0.6);
}

void MorveskInputText::updateInputPosition(Point point) {
  const auto& now = getViewPort();
  input_->viewPort({point.x, point.y, now.width, now.height});
}

void MorveskInputText::drawViewPortToBitmapData(Bitmap& bitmap) const {
  auto picture = RenderTexture::create("MorveskInputText", getViewPort().width, getViewPort().height);
  picture->clear();
  picture->draw(*input_, {});
  bitmap.draw(*picture->toBitmap());
}

void MorveskInputText::text(const std::string& value) {
  input_->text(value);
  // Needed after a placeholder, which may have left its own colour behind.
  input_->color(color_.value_or(regularColor()));
}

void MorveskInputText::updatePlaceholder(const std::string& text) {
  placeholder_ = text;
  isDefaultText_ = false;
  showPlaceholder();
}

void MorveskInputText::initPlaceholder(const std::string& text) {
  updatePlaceholder(text);
  placeholderEvents_ = true;
}

void MorveskInputText::defaultText(const std::string& text) {
  updatePlaceholder(text);
  // Must follow `updatePlaceholder`, which resets this flag.
  isDefaultText_ = true;
}

void MorveskInputText::showPlaceholder() {
  // An empty placeholder leaves the field's content untouched.
  if (placeholder_.empty()) return;
  input_->text(placeholder_);
  input_->color(placeholderColor());
}

void MorveskInputText::editable(bool value) {
  input_->editable(value);
  // Switching this on also brings back the events that `removePlaceholderEvents` turned off.
  placeholderEvents_ = value;
}

void MorveskInputText::onChange() {
  tried([&] { changeListener_(text()); });
  if (placeholderEvents_) tried([&] { placeholderChangeCallback(text()); });
}

void MorveskInputText::onFocusIn() {
  if (!placeholderEvents_) return;
  // A default text stays for editing, unless `clearMessageDefault_` is set. Setting it again gives
  // it the colour of typed text.
  if (text() == placeholder_) text(isDefaultText_ && !clearMessageDefault_ ? placeholder_ : "");
  placeholderFocusInCallback(text());
}

void MorveskInputText::onFocusOut() {
  if (!placeholderEvents_) return;
  if (!checkText()) showPlaceholder();
  // If nothing was typed, the placeholder is back by now, and the callback receives it as the
  // text.
  placeholderFocusOutCallback(text());
}

bool GetInfoValidator::isValidField(std::string_view value, int len) {
  // Counts characters and not bytes, by skipping the continuation bytes of UTF-8. With `len` 3,
  // "Anna" passes and "Ana" does not.
  auto characters = std::ranges::count_if(value, [](char c) { return (c & 0xC0) != 0x80; });
  return !value.empty() && value != " " && characters > len;
}

bool GetInfoValidator::isValidEmail(std::string_view text) {
  // Takes an unsigned char because `isalnum` is undefined for negative values. Letters outside
  // ASCII are refused.
  auto word = [](unsigned char c) { return c < 128 && (std::isalnum(c) || c == '_'); };
  auto part = [&](unsigned char c) { return word(c) || c == '.' || c == '-'; };
  auto letter = [](unsigned char c) { return c < 128 && std::isalpha(c); };
  auto at = text.find('@');
  if (at == 0 || at == text.npos || !std::ranges::all_of(text.substr(0, at), part)) return false;
  auto host = text.substr(at + 1);
  // the part behind the @ must begin with a letter, digit or underscore, contain a dot, and end with two
  // letters
  if (host.size() < 5 || !word(host[0]) || !std::ranges::all_of(host, part)) return false;
  // The check of the size above keeps `substr` in range. The dot may stand from the third
  // character up to the third from the end: in "ab.de" only position 2 is searched, and the dot is
  // there.
  return letter(host[host.size() - 1]) && letter(host[host.size() - 2]) &&
         host.substr(2, host.size() - 4).find('.') != host.npos;
}

}  // namespace view
