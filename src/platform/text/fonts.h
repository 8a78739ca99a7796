#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/one.h"

namespace platform {

class Texture;

/// A page of glyphs with its description.
class BitmapFont : public Object {
 public:
  /// The description is the XML text of the font's file; a damaged one throws.
  BitmapFont(Ref<Texture> texture, std::string_view description);
  ~BitmapFont() override;

  double size() const;
  double lineHeight() const;
  /// Changes the font for every field that uses it.
  void lineHeight(double value);
  bool has(char32_t character) const;
  /// The room between a character and the one before it, for every field that uses the font.
  void setKerning(char32_t previous, char32_t character, double amount);
  const Ref<Texture>& texture() const;

  struct State;
  State& state() { return *state_; }

 private:
  std::unique_ptr<State> state_;
};

/// Every font by its name: device fonts under their family name, bitmap fonts under their own.
class FontRegistry : public Object {
 public:
  static inline One<FontRegistry> ME;
  FontRegistry();
  ~FontRegistry() override;

  struct Face {
    std::string name;
    std::string style;
    std::string type;
  };
  /// Registers a face from the bytes of a font file; throws when they are none.
  void registerDeviceFont(const std::string& family, std::vector<std::uint8_t> file);
  std::vector<Face> deviceFonts() const;

  /// Registering a known name replaces the font for fields made from then on.
  void registerBitmapFont(const std::string& name, Ref<BitmapFont> font);
  /// Null when there is no bitmap font of that name.
  Ref<BitmapFont> getBitmapFont(std::string_view name) const;

  struct State;
  State& state() { return *state_; }

 private:
  std::unique_ptr<State> state_;
};

}  // namespace platform
