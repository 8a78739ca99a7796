/*
 * Draws buttons, corners and the scroll track in code, from tables of sizes and colours. A caller
 * gets the possible names from drawnBitmapNames and passes one to drawBitmap, which looks it up
 * and picks the matching draw function. Both functions read the same tables, so a new row can be
 * listed and drawn without further changes. Each call makes a new bitmap, and nothing is cached
 * here.
 */
#include "varlo/assets/drawn_bitmaps.h"

#include <algorithm>
#include <numbers>

#include "platform/texture/drawing.h"

namespace varlo {

namespace {

// A quarter turn in radians, the gradient angle of every button whose row sets none.
constexpr double DOWN = std::numbers::pi / 2;
// 180 / 9 = 20 degrees, used by the btn_set_ rows.
constexpr double ASLANT = std::numbers::pi / 9;

/// A rounded button with a border and a gradient. The border is two pixels thicker at the bottom than at the
/// top.
struct Button {
  std::string_view name;
  int width;
  int height;
  std::uint32_t from;
  std::uint32_t to;
  std::uint32_t border;
  // Rows may leave out the fields from here on, but only from the end: a row that sets the angle
  // must also give the border width and the corner.
  double borderWidth = 2;
  double corner = 20;  // twice the radius of the rounded corners
  double angle = DOWN;
};

// The values follow the field order of Button. "btn_s-normal_sk" stops after its border colour, so
// it gets border width 2, corner 20 and the angle DOWN. "btn_green_button" adds 4 and 38, which
// gives a border width of 4 and a radius of 19. Names must be unique, since the search stops at
// the first match.
constexpr Button buttons[] = {
    {"btn_s-normal_sk", 226, 78, 0xFFC425, 0xD5791A, 0xB33405},
    {"btn_s-normal2_sk", 226, 78, 0xD5791A, 0xFFC425, 0xB33405},
    {"btn_m-normal_sk", 324, 113, 0xFFC425, 0xD5791A, 0xB33405, 4},
    {"btn_m-normal2_sk", 324, 113, 0xD5791A, 0xFFC425, 0xB33405, 4},
    {"btn_l-normal_sk", 403, 139, 0xFFC425, 0xD5791A, 0xB33405, 4},
    {"btn_l-normal2_sk", 403, 139, 0xD5791A, 0xFFC425, 0xB33405, 4},
    {"btn_xl-normal_sk", 569, 119, 0xFFC525, 0xD5791A, 0xB33405},
    {"btn_xl-normal2_sk", 569, 119, 0xD5791A, 0xFFC525, 0xB33405},
    {"btn_s-cancel_sk", 226, 78, 0xFF7413, 0xD43A07, 0x9F1602},
    {"btn_s-cancel2_sk", 226, 78, 0xEE6B18, 0xEE6B18, 0x9F1602},
    {"btn_m-cancel_sk", 324, 113, 0xFF7413, 0xD43A07, 0x9F1602},
    {"btn_m-cancel2_sk", 324, 113, 0xEE6B18, 0xEE6B18, 0x9F1602},
    {"btn_l-cancel_sk", 403, 139, 0xFF7413, 0xD43A07, 0x9F1602},
    {"btn_l-cancel2_sk", 403, 139, 0xEE6B18, 0xEE6B18, 0x9F1602},
    {"btn_s-confirm_sk", 226, 78, 0x1EF02E, 0x019B20, 0x255009},
    {"btn_s-confirm2_sk", 226, 78, 0x3C9B20, 0x70D92F, 0x255009},
    {"btn_m-confirm_sk", 324, 113, 0x1EF02E, 0x019B20, 0x255009},
    {"btn_m-confirm2_sk", 324, 113, 0x3C9B20, 0x70D92F, 0x255009},
    {"btn_l-confirm_sk", 403, 139, 0x1EF02E, 0x019B20, 0x255009},
    {"btn_l-confirm2_sk", 403, 139, 0x3C9B20, 0x70D92F, 0x255009},
    {"btn_s-disabled_sk", 226, 78, 0xDDDDDD, 0x6B6B6B, 0x858585},
    {"btn_s-disabled2_sk", 226, 78, 0x6B6B6B, 0xDDDDDD, 0x858585},
    {"btn_m-disabled_sk", 324, 113, 0xDDDDDD, 0x6B6B6B, 0x858585},
    {"btn_m-disabled2_sk", 324, 113, 0x6B6B6B, 0xDDDDDD, 0x858585},
    {"btn_l-disabled_sk", 403, 139, 0xDDDDDD, 0x6B6B6B, 0x858585},
    {"btn_l-disabled2_sk", 403, 139, 0x6B6B6B, 0xDDDDDD, 0x858585},
    {"btn_s-fb_sk", 403, 139, 0x0067F2, 0x0945A3, 0x051270},
    {"btn_s-fb2_sk", 403, 139, 0x0945A3, 0x0067F2, 0x051270},
    {"btn_svo-normal_sk", 363, 112, 0xFCD065, 0xDAA94D, 0xE67713},
    {"btn_svo-normal2_sk", 363, 112, 0xFFE86E, 0xFFD13D, 0xE67713},
    {"btnormalon_sk", 437, 151, 0xFEA503, 0xD47500, 0x9E1C02},
    {"botaoconect", 174, 63, 0x004CFF, 0x007DFF, 0x04B7FA},
    {"btn_green_button", 229, 156, 0x00BE5C, 0x009E4C, 0x2E5E00, 4, 38},
    {"btn-fb1idle_sk", 574, 122, 0x0858CB, 0x0858CB, 0x2C288B},
    {"btn-fb1hit_sk", 574, 122, 0x04429C, 0x04429C, 0x2C288B},
    {"btn_set_def_idle", 453, 150, 0xFEC99D, 0xFEB77C, 0x864911, 3, 30, ASLANT},
    {"btn_set_sup_idle", 453, 150, 0x00F8AE, 0x84FCD8, 0x864911, 3, 30, ASLANT},
    {"btn_set_liv_idle", 453, 150, 0xFFA000, 0xFFD247, 0x864911, 3, 30, ASLANT},
    {"btn_set_zuv_idle", 453, 150, 0xEC008B, 0xF683C7, 0x864911, 3, 30, ASLANT},
    {"btn_set_vip_idle", 453, 150, 0xFB5200, 0xFDA766, 0x864911, 3, 30, ASLANT},
};

/// A white quarter of a disc, which is tinted and used as the corner of rounded shapes.
struct Corner {
  std::string_view name;
  // Width and height of the bitmap, and also the radius of the quarter disc.
  int size;
};
constexpr Corner corners[] = {{"corner_28", 28}, {"corner_16", 16}, {"corner_10", 10}, {"corner_20", 20}};

// Used both for the lookup and for the list of names, so the two cannot drift apart.
constexpr std::string_view SCROLL_TRACK = "navigatorScrollBg";

Ref<Bitmap> clear(int width, int height) { return make<Bitmap>(width, height, true, 0); }

Ref<Bitmap> draw(const Button& button) {
  auto bitmap = clear(button.width, button.height);
  double b = button.borderWidth, radius = button.corner / 2;
  // The border is a full-size shape, and the gradient is laid over it, so the order matters. For
  // 226 x 78 with b = 2, the inner shape starts at (2, 1) and measures 222 x 74. It ends at y =
  // 75, which leaves 1 pixel of border at the top, 3 at the bottom and 2 at each side.
  Drawing(*bitmap)
      .fill(button.border)
      .roundRect({0, 0, double(button.width), double(button.height)}, radius, radius)
      .fillGradient(button.from, button.to, button.angle)
      .roundRect({b, b - 1, button.width - 2 * b, button.height - 2 * b}, radius, radius);
  return bitmap;
}

Ref<Bitmap> draw(const Corner& corner) {
  auto bitmap = clear(corner.size, corner.size);
  double size = corner.size;
  // The disc's centre is the top left of the bitmap. For size 28 the outline goes from (0, 0) down
  // to (0, 28), then bends towards (28, 28) and ends at (28, 0).
  Drawing(*bitmap).fill(0xFFFFFF).moveTo({0, 0}).lineTo({0, size}).curveTo({size, size}, {size, 0}).end();
  return bitmap;
}

Ref<Bitmap> drawScrollTrack() {
  auto bitmap = clear(26, 508);
  Drawing(*bitmap).fill(0x3096BE).roundRect({0, 0, 26, 508}, 10, 10);
  return bitmap;
}

}  // namespace

Ref<Bitmap> drawBitmap(std::string_view name) {
  // The name must match exactly, including upper and lower case.
  if (auto button = std::ranges::find(buttons, name, &Button::name); button != std::end(buttons))
    return draw(*button);
  if (auto corner = std::ranges::find(corners, name, &Corner::name); corner != std::end(corners))
    return draw(*corner);
  return name == SCROLL_TRACK ? drawScrollTrack() : nullptr;
}

// The views point to string literals in the tables, so they stay valid after this vector is gone,
// for instance in jobs that run later.
std::vector<std::string_view> drawnBitmapNames() {
  std::vector<std::string_view> names{SCROLL_TRACK};
  for (const auto& button : buttons) names.push_back(button.name);
  for (const auto& corner : corners) names.push_back(corner.name);
  return names;
}

}  // namespace varlo
