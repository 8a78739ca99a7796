/*
 * Gives the chat's buttons their look. `chatPlate` turns a colour and a size into a plate style,
 * and the `CHAT_BUTTONS` table, which declares the ready-made classes in the header, is expanded
 * again here to define their constructors. The gift button puts its money and its price or stock
 * on top of each plate, while icon buttons have no plate and take touches through an invisible
 * area.
 */
#include "varlo/hud/chat/parts/chat_buttons.h"

#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"

namespace varlo {

namespace {

constexpr std::uint32_t ON_GOLD = 0x5E2302;

PlateStyle chatPlate(GenericButton::Color color, GenericButton::Size size, const char* icon) {
  // Both tables are indexed by the enums' values, so their order must follow `Color` and `Size`.
  // `COLOR_YELLOW` is 3 and gives gold, and `SIZE_MEDIUM` is 1 and gives 244 by 84 with font size
  // 28.
  constexpr std::uint32_t COLORS[] = {PlateStyle::RED, PlateStyle::GREEN, 0x5B6C86, PlateStyle::GOLD};
  constexpr struct { int width, height, fontSize; } SIZES[] = {{170, 58, 19}, {244, 84, 28}, {302, 104, 30}};
  return {.color = COLORS[color],
          .width = SIZES[size].width,
          .height = SIZES[size].height,
          .fontSize = SIZES[size].fontSize,
          .fontColor = color == GenericButton::COLOR_YELLOW ? ON_GOLD : 0xFFFFFF,
          .wrap = true,
          .icon = icon};
}

}  // namespace

GenericButton::GenericButton(std::string label, Color color, Size size, const char* icon)
    : PlateButton(std::move(label), chatPlate(color, size, icon)) {}

// `usualSize` is not used here, because a default argument belongs in the declaration.
#define BUTTON(Class, key, color, usualSize, icon) \
  Class::Class(Size size) : GenericButton(Dictio::upper(key), color, size, icon) {}
CHAT_BUTTONS(BUTTON)
#undef BUTTON

AddButton::AddButton(Size size, const std::string& text)
    : GenericButton(text.empty() ? Dictio::upper("add") : text, COLOR_GREEN, size) {}

InviteFacebookButton::InviteFacebookButton()
    : PlateButton(Dictio::upper("callFriends"), {.color = PlateStyle::BLUE,
                                                 .width = 302,
                                                 .height = 72,
                                                 .fontSize = 22,
                                                 .wrap = true,
                                                 .icon = "invite-iconfb"}) {}

// --- gifts

void GiftFriendButton::setProduct(const Ref<Product>& gift, int spare) {
  // Checked before anything is stored, so after a throw the button still has its former gift.
  if (gift->money->nil()) throw MorveskError("invalid product: " + gift->toString());
  product = gift;
  spare_ = spare;
  if (isDrawn()) redrawContainers();
}

// `sink` moves the contents down together with a pressed plate. Without a product the plate stays
// bare.
Ref<Component> GiftFriendButton::withGift(Ref<Component> look, int sink) const {
  if (!product) return look;
  double middle = look->width() / 2;
  auto line = look->addComp();
  std::string amount;
  // Adds one kind of money: its icon goes to the line's right end and its count into the shared
  // text. Cash of 5 and coins of 20 give two icons followed by "5+20"; a count of zero is skipped.
  auto name = [&](int count, const char* picture) {
    if (count == 0) return;
    auto icon = line->addImage(picture, {{CENTER_PIVOT_Y, true}, {X, line->width()}});
    icon->scale(38 / icon->height());
    amount += (amount.empty() ? "" : "+") + TextUtils::formatNumber(count);
  };
  name(product->money->cash, "cashinhud_sk");
  name(product->money->coins, "fichahud_sk");
  line->addText(10, 10, amount, Fonts::BOOGALOO,
                {{FONT_SIZE, 38}, {COLOR, ON_GOLD}, {AUTO_SIZE, "bothDirections"}},
                {{CENTER_PIVOT_Y, true}, {X, line->width() + 6}});
  line->scale(std::min(1.0, 260 / line->width()));
  setDynamics(line, {{X, middle - line->width() / 2}, {Y, 36 + sink}});

  if (spare_ == 0) {
    look->addText(260, 32, product->myPrice ? product->myPrice->label() : "", Fonts::BOOGALOO,
                  Lettering::line(24, {0x8A2809, 0}), Lettering::around(middle, 75 + sink));
    return look;
  }
  look->addQuad(250, 28, 0xC93E00, Lettering::around(middle, 75 + sink));
  look->addText(
      244, 30,
      std::to_string(spare_) + " " + Dictio::upper(spare_ > 1 ? "zuvgiftavailables" : "zuvgiftavailable"),
      Fonts::PTSANS_BOLD, Lettering::line(18), Lettering::around(middle, 75 + sink));
  return look;
}

// --- signs

void IconButton::draww() {
  auto face = addComp();
  auto sign = face->addImage(picture_);
  if (labelKey_) {
    face->addText(92, static_cast<int>(sign->height()), Dictio::upper(labelKey_), Fonts::PTSANS_BOLD,
                  Lettering::lines(15), {{H_ALIGN, "left"}, {X, sign->width() + 2}});
  }
  // Measured before the touch area is added, so that `localBounds` covers the visible face alone.
  shown_ = {0, 0, face->width(), face->height()};
  // Extends the touch area by the margin on all sides: a face of 40 by 40 can be pressed on 68 by
  // 68.
  addQuad(shown_.width + 2 * MARGIN, shown_.height + 2 * MARGIN, 0, {{ALPHA, 0}, {X, -MARGIN}, {Y, -MARGIN}});
  // Only the face sinks; the touch area stays in place during the press.
  sinkUnderFinger(*this, *face, 3);
  enable();
}

void EditGroupTitleButton::draww() {
  // The transparent quad gives the button an area to touch, as it has no other content.
  addQuad(215, 35, 0, {{NAME, "quad"}, {ALPHA, 0}, {Y, 12}});
  enable();
}

}  // namespace varlo
