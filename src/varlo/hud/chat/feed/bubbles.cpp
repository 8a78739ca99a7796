/*
 * Draws the items of a conversation and keeps their components for later use. The text fields are
 * created once, empty, and each new item only replaces their contents, so whatever one item
 * changes must be set again for the next. The height that `measure` reports has to agree with what
 * `setCompleteMessage` draws; where it depends on the text, both use the same code for it.
 * `MessageZuvComponentCache` sorts idle components by the item's type and builds a new one only
 * when it has none of that type.
 */
#include "varlo/hud/chat/feed/bubbles.h"

#include <algorithm>
#include <cmath>

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/parts/emoticons.h"

namespace varlo {

namespace {

constexpr int BUBBLE_MARGIN = 24, BUBBLE_PAD_X = 18, BUBBLE_PAD_Y = 10, BUBBLE_GAP = 9;
constexpr std::uint32_t BUBBLE_INK = 0x19232A;

/// The width available for a message's text.
int bubbleRoom() { return ChatLayout::width() * 2 / 3; }

/// Prepares a text for display: inserts emoticons, and removes empty lines. Otherwise a message of empty
/// lines could fill many screens.
std::string readyToShow(const std::string& text) {
  std::string shown;
  std::size_t line = 0;  // start of the last line
  for (char letter : text) {
    if (letter != '\n' && letter != '\r') {
      shown += letter;
    } else if (line > 0 && shown.find_first_not_of(" \t", line) == shown.npos) {
      // `line` stays where it is, so further blank lines are dropped as well. For example, "a",
      // two breaks, a blank, a break and "b" become "a", one break and "b". A carriage return with
      // a line feed also counts as one break.
      shown.resize(line);  // the line contains nothing but blanks, so leave it out
    } else {
      shown += '\n';
      line = shown.size();
    }
  }
  return EmoticonsZuv::convertToChar(shown);
}

/// The look of a text that becomes as high as its lines need.
Props paragraph(int size, std::uint32_t color, const char* align = "left") {
  return {{FONT_SIZE, size}, {COLOR, color},          {H_ALIGN, align},
          {V_ALIGN, "top"},  {AUTO_SIZE, "vertical"}, {LEADING, -2}};
}

}  // namespace

FeedItem FeedItem::separator(int unread) {
  return {SEPARATOR, Dictio::upper(unread > 1 ? "unreadMessages" : "unreadMessage", {{"num", unread}})};
}

std::uint32_t FeedItem::getColor(std::size_t turn) {
  static constexpr std::uint32_t COLORS[] = {
      0x00C4A3, 0xF42C98, 0xE08316, 0xA77C48, 0xC80202, 0xA82F00, 0xE7B900, 0xBB6868, 0xFFA200,
      0xB6A82F, 0xE11F5A, 0xA79C7A, 0xC0C700, 0xCB0AC4, 0x4370C3, 0x498707, 0x955493, 0x0259F8,
      0x26C43C, 0x8900D7, 0x187995, 0x56BA93, 0xAF53E3, 0x08C5FC, 0x1CCDC7, 0x640CF6};
  // The 26 colors repeat, so turn 27 gives the second color again.
  return COLORS[turn % std::size(COLORS)];
}

/// Builds the bubble behind a chat message from pieces that hardly overlap. Without a graphics card, every
/// drawn pixel costs time.
void BubbleGround::shape(int width, int height, std::uint32_t color, Tail tail) {
  constexpr int R = 16, TAIL = 12, DROP = 2;
  constexpr std::uint32_t SHADOW = 0xCDBFA4;
  // A bubble is shaped anew for each item that it shows, so the pieces of the previous shape must
  // go first.
  removeChildren(0, -1, true);
  auto addCorners = [&](int y, std::uint32_t ink) {
    for (int x : {0, width - 2 * R}) addImage("zuv-disc", {{COLOR, ink}, {X, x}, {Y, y}});
  };
  auto addTail = [&](int y, std::uint32_t ink) {
    if (tail == NONE) return;
    // A mirrored picture extends to the left from its x. The right tail is therefore placed by its
    // outer edge, 12 beyond the box.
    addImage("zuv-tail", {{COLOR, ink}, {SCALE_X, tail == LEFT ? 1 : -1}},
             {{X, tail == LEFT ? -TAIL : width + TAIL}, {Y, y}});
  };
  // Later pieces cover earlier ones, so the shadow's pieces come first. They are 2 lower than the
  // box, and only that edge remains visible.
  addTail(DROP, SHADOW);
  addCorners(height - 2 * R + DROP, SHADOW);
  addTail(0, color);
  addCorners(0, color);
  addCorners(height - 2 * R, color);
  addQuad(width - 2 * R, DROP, SHADOW, {{X, R}, {Y, height}});
  addQuad(width - 2 * R, height, color, {{X, R}});
  // Up to a height of 32 the upper and lower discs meet, and there is no gap at the sides to fill.
  // At a height of 100, each side needs a strip of 68 between them.
  if (height <= 2 * R) return;
  for (int x : {0, width - R}) addQuad(R, height - 2 * R, color, {{X, x}, {Y, R}});
}

// --- messages

void StandardZuvMessage::draww() {
  int room = bubbleRoom();
  // The handler reads `tapped` at the time of the tap, so it also works for items that the
  // component shows later.
  bg_ = addComp<BubbleGround>({{CLICK, {this, [this] { tapped(this, nullptr); }}}});
  title_ = addText(room, 30, "", Fonts::PTSANS_BOLD, Lettering::line(ChatLayout::byHand(19, 23)),
                   {{H_ALIGN, "left"}});
  body_ =
      addText(room, 30, "", Fonts::OPENSANS_ZUV_BLACK_30, paragraph(ChatLayout::byHand(30, 34), BUBBLE_INK));
  time_ = addText(10, 10, "", Fonts::PTSANS,
                  {{FONT_SIZE, ChatLayout::byHand(16, 20)}, {AUTO_SIZE, "bothDirections"}});
  tick_ = addComp<Tick>();
  // A tap on a text must reach the bubble behind it, which has the handler.
  for (const auto& text : {title_, body_, time_}) text->touchable(false);
}

double StandardZuvMessage::writeBody(const FeedItem& item) {
  // `setCompleteMessage` has narrowed the field to the previous text. Without the full width, the
  // new text would wrap too early and the height would be wrong.
  body_->width(bubbleRoom());
  body_->text(readyToShow(item.text));
  // A single line without a name gives 36 + 20 = 56, and with a name 82. `measure` then adds the
  // gap of 9.
  return std::ceil(std::max(body_->height(), 36.0) + (item.name.empty() ? 0 : 26) + 2 * BUBBLE_PAD_Y);
}

int StandardZuvMessage::measure(const FeedItem& item) {
  return static_cast<int>(writeBody(item)) + BUBBLE_GAP;
}

Point StandardZuvMessage::write(const FeedItem& item) {
  double height = writeBody(item);
  title_->text(item.name);
  time_->text(item.failed ? Dictio::get("zuvNotSent") : item.time);
  // The message's time stands beside the text, so the box must be wide enough for both.
  double corner = time_->width() + (item.tick ? Tick::WIDTH : 0) + 4;
  // A text 200 wide beside a time 40 wide without a tick gives 200 + 44 + 36 = 280. The player's
  // own box stays at 280, while another person's is widened to 290.
  double width = std::max(body_->textBounds().width + corner, title_->textBounds().width) + 2 * BUBBLE_PAD_X;
  return {std::ceil(std::max(width, item.mine ? 0.0 : MIN_BG_SIZE)), height};
}

void StandardZuvMessage::setCompleteMessage(const FeedItem& item) {
  auto [width, height] = write(item);
  // This must follow `write`, which measures the text at the full width. The extra 1 keeps a text
  // that just fits from wrapping again.
  body_->width(std::ceil(body_->textBounds().width) + 1);
  double left = item.mine ? ChatLayout::width() - BUBBLE_MARGIN - width : BUBBLE_MARGIN;
  bg_->shape(static_cast<int>(width), static_cast<int>(height),
             item.failed ? 0xF6DAD2
             : item.mine ? 0xA8E6EE
                         : 0xFFFFFF,
             item.mine ? BubbleGround::RIGHT : BubbleGround::LEFT);
  bg_->x(left);
  // The box reacts to taps only if `tapped` has been set before this call.
  bg_->enabled(static_cast<bool>(tapped));
  setDynamics(title_, {{COLOR, item.nameColor}, {X, left + BUBBLE_PAD_X - 2}, {Y, BUBBLE_PAD_Y - 2}});
  setDynamics(body_, {{X, left + BUBBLE_PAD_X}, {Y, BUBBLE_PAD_Y + (item.name.empty() ? 0 : 26)}});

  tick_->mark(item.tick);
  // The time ends here, and the tick follows it. With the box at 24, a width of 290 and no tick,
  // this is 304, so a time 40 wide begins at 264.
  double right = left + width - 10 - (item.tick ? Tick::WIDTH : 0);
  setDynamics(tick_, {{X, right + 1}, {Y, height - 27}});
  setDynamics(time_,
              {{COLOR, item.failed ? 0xB51415
                       : item.mine ? 0x44565A
                                   : 0x707070}},
              {{X, std::floor(right - time_->width())}, {Y, std::floor(height - time_->height() - 5)}});
}

// --- what stands between them

void SystemMessage::draww() {
  bg_ = addComp<BubbleGround>({{Y, 4}});
  label_ = addText(ChatLayout::width() - 220, 30, "", Fonts::PTSANS_BOLD,
                   paragraph(ChatLayout::byHand(16, 20), 0x555E60, "center"), {{X, 110}, {Y, 8}});
}

int SystemMessage::measure(const FeedItem& item) {
  label_->text(item.text);
  // The box is at least 32 high. Outside it are 8 for the space above and below, and the gap. A
  // label 20 high thus gives 32 + 8 + 9 = 49.
  return std::max(static_cast<int>(label_->height()) + 8, 32) + 8 + BUBBLE_GAP;
}

void SystemMessage::setCompleteMessage(const FeedItem& item) {
  // `measure` also sets the text, so it must run before the label's width is read. The subtraction
  // leaves the height of the box alone.
  int height = measure(item) - 8 - BUBBLE_GAP, width = static_cast<int>(label_->textBounds().width) + 40;
  bg_->shape(width, height, 0xECECEC);
  bg_->x((ChatLayout::width() - width) / 2);
}

void SeparatorZuvMessage::draww() {
  addImage("system-unread", {{WIDTH, ChatLayout::width()}});
  label_ = addText(ChatLayout::width(), 50, "", Fonts::PTSANS_BOLD, Lettering::line(18, {0x6B4E36, 0}));
}

// --- in a frame

void ZuvSpecialMessageTemplate::draww() {
  // The white field is added first, so that the frame's pictures lie over its edges.
  addQuad(490, 278, 0xFFFFFF, {{X, 43}, {Y, 41}});
  for (const char* side : {"_top", "_bot", "_left", "_right"}) addImage(prefix_ + side);
}

void SpecialZuvMessage::draww() {
  auto frame = addComp<ZuvSpecialMessageTemplate>({{X, (ChatLayout::width() - 576) / 2}});
  title_ = frame->addText(440, 34, "", Fonts::PTSANS_BOLD, Lettering::line(22, {BUBBLE_INK, 0}),
                          {{H_ALIGN, "left"}, {X, 68}, {Y, 72}});
  // The fields have fixed sizes, so a long text does not make the component higher and `measure`
  // can return a constant.
  body_ = frame->addText(440, 176, "", Fonts::OPENSANS_ZUV_BLACK_30,
                         {{FONT_SIZE, 26}, {COLOR, 0x1C6BBC}, {X, 68}, {Y, 108}});
  time_ = frame->addText(120, 28, "", Fonts::PTSANS, Lettering::line(16, {0x707070, 0}),
                         {{H_ALIGN, "right"}, {X, 396}, {Y, 286}});
}

void SpecialZuvMessage::setCompleteMessage(const FeedItem& item) {
  title_->text(item.name);
  body_->text(readyToShow(item.text));
  time_->text(item.time);
}

// --- the pool

Ref<MessageZuvComponent> MessageZuvComponentCache::retrieve(FeedItem::Type type) {
  Ref<MessageZuvComponent> bubble;
  if (auto& idle = idle_[type]; !idle.empty()) {
    // The component still has the texts of its last item, so the caller must measure or fill it
    // before relying on them.
    bubble = std::move(idle.back());
    idle.pop_back();
    return bubble;
  }
  if (type == FeedItem::STANDARD || type == FeedItem::PHOTO_STANDARD) bubble = make<StandardZuvMessage>();
  if (type == FeedItem::SYSTEM || type == FeedItem::DATE) bubble = make<SystemMessage>();
  if (type == FeedItem::SEPARATOR) bubble = make<SeparatorZuvMessage>();
  if (type == FeedItem::SPECIAL) bubble = make<SpecialZuvMessage>();
  // `recycle` uses the type to find the right list. Drawing creates the text fields, which
  // `measure` needs even when the component has no parent yet.
  bubble->type = type;
  bubble->draw();
  return bubble;
}

void MessageZuvComponentCache::recycle(Ref<MessageZuvComponent> bubble) {
  auto& idle = idle_[bubble->type];
  // The handler belongs to the old item. If it stayed, the next item could react to taps with the
  // wrong message, and the old message would be kept alive.
  bubble->tapped = {};
  if (idle.size() < MAX_CACHE_SIZE) return idle.push_back(std::move(bubble));
  bubble->dispose();
}

void MessageZuvComponentCache::dispose() {
  // The lists are taken out first, so the destructor finds nothing left to dispose of after an
  // explicit call.
  for (const auto& [type, idle] : std::exchange(idle_, {})) {
    for (const auto& bubble : idle) bubble->dispose();
  }
}

}  // namespace varlo
