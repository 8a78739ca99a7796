#pragma once

#include <string>
#include <vector>

#include "platform/scene/display_object.h"

namespace platform {

/// A text in a box, in a device font or a bitmap font.
class TextField : public DisplayObject {
 public:
  TextField(double width, double height, std::string text = "", std::string fontName = "Verdana",
            double fontSize = 12, std::uint32_t color = 0, bool bold = false);
  ~TextField() override;

  const std::string& text() const;
  virtual void text(std::string value);
  const std::string& fontName() const;
  virtual void fontName(std::string value);
  /// -1 is a bitmap font's own size, and 12 for a device font. Reads what was set, also while the text is
  /// scaled to fit.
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
  const std::string& autoSize() const;  ///< "none", "horizontal", "vertical", "bothDirections"
  virtual void autoSize(std::string value);
  /// Shrinks the font until the text fits the box less `resizeTextBorderBuffer()`.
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
  /// Glows and drop shadows under the letters. They are part of the drawn letters, so they cost little also
  /// where the text changes often.
  const std::vector<Ref<Filter>>& nativeFilters() const;
  void nativeFilters(std::vector<Ref<Filter>> value);

  /// The rectangle that the lines take, in the field's own coordinates.
  Rectangle textBounds() const;
  /// Where somebody would type the next character: a rectangle without a width, as high as its line. Characters
  /// are counted as such, not as bytes.
  Rectangle caretAt(std::size_t character) const;
  /// The character before which a caret would stand that is set at this point.
  std::size_t characterAt(Point point) const;
  /// Lays out the text again now.
  void redrawText();

  Rectangle localBounds() const override;
  /// A text that shows nothing lets touches through to what it lies on.
  DisplayObject* hitTest(Point local) override;
  /// Sets the size of the box; the text is not scaled.
  void width(double value) override;
  void height(double value) override;
  using DisplayObject::height;
  using DisplayObject::width;
  void render(Painter& painter) override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  /// What auto-scale keeps free of the box.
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
