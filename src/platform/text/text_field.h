#pragma once

#include <string>
#include <vector>

#include "platform/scene/display_object.h"

namespace platform {

/// A text in a box. It uses a device font or a bitmap font.
class TextField : public DisplayObject {
 public:
  TextField(double width, double height, std::string text = "", std::string fontName = "Verdana",
            double fontSize = 12, std::uint32_t color = 0, bool bold = false);
  ~TextField() override;

  const std::string& text() const;
  virtual void text(std::string value);
  const std::string& fontName() const;
  virtual void fontName(std::string value);
  /// The font size. -1 means the natural size of a bitmap font, or 12 for a device font. Returns the value
  /// that was set, even if the text has been shrunk to fit.
  double fontSize() const;
  virtual void fontSize(double value);
  std::uint32_t color() const;
  void color(std::uint32_t value);
  bool bold() const;
  void bold(bool value);
  bool italic() const;
  void italic(bool value);
  bool underline() const;
  void underline(bool value);
  bool border() const;
  void border(bool value);
  const std::string& hAlign() const;  ///< "left", "center", "right"
  void hAlign(std::string value);
  const std::string& vAlign() const;  ///< "top", "center", "bottom"
  void vAlign(std::string value);
  /// the sides that grow with the text: "none", "horizontal", "vertical", "bothDirections"
  const std::string& autoSize() const;
  virtual void autoSize(std::string value);
  /// Whether the font shrinks until the text fits into the box. The margin of `resizeTextBorderBuffer()`
  /// stays free.
  bool autoScale() const;
  virtual void autoScale(bool value);
  bool wordWrap() const;
  virtual void wordWrap(bool value);
  double leading() const;  ///< extra space between lines; may be negative
  void leading(double value);
  double letterSpacing() const;
  virtual void letterSpacing(double value);
  bool isHtmlText() const;
  void isHtmlText(bool value);
  /// Glows and shadows of the letters. They are faster than `filter`, even if the text changes often.
  const std::vector<Ref<Filter>>& nativeFilters() const;
  void nativeFilters(std::vector<Ref<Filter>> value);

  /// The area of the lines, in the field's own coordinates.
  Rectangle textBounds() const;
  /// Returns the place of the caret before the character with this index, as a rectangle of width 0. The
  /// index counts characters, not bytes.
  Rectangle caretAt(std::size_t character) const;
  /// The index of the character before which a touch at this point puts the caret.
  std::size_t characterAt(Point point) const;

  Rectangle localBounds() const override;
  /// An empty text lets touches through.
  DisplayObject* hitTest(Point local) override;
  /// Set the size of the box, without scaling the text.
  void width(double value) override;
  void height(double value) override;
  using DisplayObject::height;
  using DisplayObject::width;
  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  /// Returns the margin around a text that is shrunk to fit into the field: left and right together, or top
  /// and bottom together, in the field's units.
  virtual unsigned resizeTextBorderBuffer() const { return 0; }

 private:
  struct State;
  void renewText();
  void renewLines();
  void layOut() const;
  void settle();
  std::unique_ptr<State> state_;
};

}  // namespace platform
