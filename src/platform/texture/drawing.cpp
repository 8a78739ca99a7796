/*
 * Builds shapes as cairo paths on a canvas that copies the target bitmap. Fill and outline
 * settings stay in the state and apply to each later shape, so set them before the shape. The
 * shape methods add to the current path and finish in `end`, which closes it, paints it and starts
 * afresh. The bitmap must outlive the drawing, because the destructor writes the canvas back to
 * it.
 */
#include "platform/texture/drawing.h"

#include <algorithm>
#include <numbers>

#include "platform/texture/canvas.h"

namespace platform {

struct Drawing::State {
  explicit State(Bitmap& target) : target(target), canvas(target), context(canvas.context()) {}
  ~State() {
    if (source) cairo_pattern_destroy(source);
  }

  // Takes ownership of the pattern and releases the one before. The destructor releases the last.
  void fillWith(cairo_pattern_t* pattern) {
    if (source) cairo_pattern_destroy(source);
    source = pattern;
  }

  /// Fills and outlines the current path, and begins a new one.
  void paint() {
    // Without a pattern the shape is not filled. Both painting calls preserve the path, so that
    // the outline can follow the fill.
    if (source) {
      cairo_set_source(context, source);
      cairo_fill_preserve(context);
    }
    // The line is centred on the path and painted after the fill: a thickness of 4 covers 2 units
    // inside the edge and 2 outside.
    if (thickness > 0) {
      color(context, outline, outlineAlpha);
      cairo_set_line_width(context, thickness);
      cairo_set_line_join(context, CAIRO_LINE_JOIN_ROUND);
      cairo_set_line_cap(context, CAIRO_LINE_CAP_ROUND);
      cairo_stroke_preserve(context);
    }
    cairo_new_path(context);
  }

  /// Adds a quarter of an ellipse, or only a corner if a radius is 0.
  void corner(Point center, double radiusX, double radiusY, int quarter) {
    // A scale of 0 cannot be inverted and would put the context into an error state, so no arc is
    // attempted.
    if (radiusX <= 0 || radiusY <= 0) return cairo_line_to(context, center.x, center.y);
    cairo_save(context);
    cairo_translate(context, center.x, center.y);
    cairo_scale(context, radiusX, radiusY);
    // Quarter 0 runs from the right to the bottom, because y points down. The arc also adds a
    // straight line from the current point to its start, which makes the sides of a round
    // rectangle.
    cairo_arc(context, 0, 0, 1, quarter * std::numbers::pi / 2, (quarter + 1) * std::numbers::pi / 2);
    // Restoring the scale keeps the path but lets the outline have an even thickness.
    cairo_restore(context);
  }

  static void color(cairo_t* context, std::uint32_t rgb, double alpha) {
    cairo_set_source_rgba(context, (rgb >> 16 & 0xFF) / 255.0, (rgb >> 8 & 0xFF) / 255.0,
                          (rgb & 0xFF) / 255.0, alpha);
  }

  Bitmap& target;
  Canvas canvas;
  // Belongs to `canvas`, which must stay declared before it, since members are initialised in that
  // order.
  cairo_t* context;
  cairo_pattern_t* source = nullptr;
  double thickness = 0;
  std::uint32_t outline = 0;
  double outlineAlpha = 1;
};

Drawing::Drawing(Bitmap& target) : state_(std::make_unique<State>(target)) {}

Drawing::~Drawing() { state_->canvas.writeTo(state_->target); }

Drawing& Drawing::fill(std::uint32_t color, double alpha) {
  state_->fillWith(cairo_pattern_create_rgba((color >> 16 & 0xFF) / 255.0, (color >> 8 & 0xFF) / 255.0,
                                             (color & 0xFF) / 255.0, alpha));
  return *this;
}

Drawing& Drawing::fillGradient(std::uint32_t from, double fromAlpha, std::uint32_t to, double toAlpha,
                               Point start, Point end) {
  const Stop stops[] = {{0, from, fromAlpha}, {1, to, toAlpha}};
  return fillGradient(stops, start, end);
}

Drawing& Drawing::fillGradient(std::span<const Stop> stops, Point start, Point end) {
  // Move the gradient by half a pixel, so that the first pixel has exactly the first colour.
  auto* gradient = cairo_pattern_create_linear(start.x + 0.5, start.y + 0.5, end.x + 0.5, end.y + 0.5);
  for (auto [at, rgb, alpha] : stops) {
    cairo_pattern_add_color_stop_rgba(gradient, at, (rgb >> 16 & 0xFF) / 255.0, (rgb >> 8 & 0xFF) / 255.0,
                                      (rgb & 0xFF) / 255.0, alpha);
  }
  state_->fillWith(gradient);
  return *this;
}

Drawing& Drawing::fillGradient(std::uint32_t from, std::uint32_t to, double angle) {
  double width = state_->target.width(), height = state_->target.height();
  // The angle applies to the bitmap as if stretched to a square. `slope` is the change of the
  // gradient's position per pixel, and `half` is the way from the centre to either end. For 200 by
  // 100 and angle 0, `slope` is (1/200, 0) and `half` is (100, 0), so the line runs from (0, 50)
  // to (200, 50).
  Point slope = {std::cos(angle) / width, std::sin(angle) / height};
  Point half = slope * (0.5 / (slope.x * slope.x + slope.y * slope.y));
  Point center = {width / 2, height / 2};
  return fillGradient(from, 1, to, 1, center - half, center + half);
}

Drawing& Drawing::outline(double thickness, std::uint32_t color, double alpha) {
  state_->thickness = thickness;
  state_->outline = color;
  state_->outlineAlpha = alpha;
  return *this;
}

Drawing& Drawing::rect(const Rectangle& r) {
  cairo_rectangle(state_->context, r.x, r.y, r.width, r.height);
  return end();
}

Drawing& Drawing::roundRect(const Rectangle& r, double radiusX, double radiusY) {
  // Limits the radii so that opposite corners cannot overlap: in 100 by 40, radii of 30 become 30
  // and 20.
  double x = std::clamp(radiusX, 0.0, r.width / 2), y = std::clamp(radiusY, 0.0, r.height / 2);
  state_->corner({r.right() - x, r.bottom() - y}, x, y, 0);
  state_->corner({r.x + x, r.bottom() - y}, x, y, 1);
  state_->corner({r.x + x, r.y + y}, x, y, 2);
  state_->corner({r.right() - x, r.y + y}, x, y, 3);
  return end();
}

Drawing& Drawing::circle(Point center, double radius) {
  return ellipse({center.x - radius, center.y - radius, 2 * radius, 2 * radius});
}

Drawing& Drawing::ellipse(const Rectangle& around) {
  // At half the width and height the four quarters meet, and no straight sides remain.
  return roundRect(around, around.width / 2, around.height / 2);
}

Drawing& Drawing::moveTo(Point p) {
  cairo_move_to(state_->context, p.x, p.y);
  return *this;
}

Drawing& Drawing::lineTo(Point p) {
  cairo_line_to(state_->context, p.x, p.y);
  return *this;
}

Drawing& Drawing::curveTo(Point control, Point p) {
  // Without a current point the curve starts at `control`.
  Point from = control;
  if (cairo_has_current_point(state_->context)) cairo_get_current_point(state_->context, &from.x, &from.y);
  // cairo has only cubic curves. The same quadratic curve results when both control points lie two
  // thirds of the way from an end to `control`: for 0, 30 and 60 they are 20 and 40.
  Point one = from + (control - from) * (2.0 / 3), two = p + (control - p) * (2.0 / 3);
  cairo_curve_to(state_->context, one.x, one.y, two.x, two.y, p.x, p.y);
  return *this;
}

Drawing& Drawing::end() {
  cairo_close_path(state_->context);
  state_->paint();
  return *this;
}

}  // namespace platform
