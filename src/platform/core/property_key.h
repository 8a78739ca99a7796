/*
 * Keeps one table of property keys from which the enum is generated, so that a key and its console
 * name are written together in one place. The table is a macro that calls another macro, KEY, once
 * for each entry with an identifier and a text. The enum takes the identifier and drops the text,
 * and code that needs the texts can expand the same table with a different KEY. The two functions
 * convert between a key and its name. Property lists pair such a key with a `Value`, and `apply`
 * hands each pair to `Object::set`.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace platform {

/// All keys of property lists, with their names in the developer console. Tweens use the same keys.
#define PLATFORM_PROPERTY_KEYS(KEY)                                           \
  /* place and look of any display object */                                  \
  KEY(X, "x")                                                                 \
  KEY(Y, "y")                                                                 \
  KEY(WIDTH, "width")                                                         \
  KEY(HEIGHT, "height")                                                       \
  KEY(SCALE, "scale")                                                         \
  KEY(SCALE_X, "scaleX")                                                      \
  KEY(SCALE_Y, "scaleY")                                                      \
  KEY(ROTATION, "rotation")                                                   \
  KEY(ALPHA, "alpha")                                                         \
  KEY(VISIBLE, "visible")                                                     \
  KEY(NAME, "name")                                                           \
  KEY(TOUCHABLE, "touchable")                                                 \
  KEY(TOUCH_GROUP, "touchGroup")                                              \
  KEY(BLEND_MODE, "blendMode")                                                \
  KEY(PIVOT_X, "pivotX")                                                      \
  KEY(PIVOT_Y, "pivotY")                                                      \
  KEY(USE_HAND_CURSOR, "useHandCursor")                                       \
  KEY(MASK, "mask")                                                           \
  KEY(FILTER, "filter")                                                       \
  KEY(CLIP_RECT, "clipRect")                                                  \
  /* layout: each acts once, when it is set, with the sizes of that moment */ \
  KEY(XD, "xd")                                                               \
  KEY(YD, "yd")                                                               \
  KEY(CENTER_PIVOTS, "centerPivots")                                          \
  KEY(CENTER_PIVOT_X, "centerPivotX")                                         \
  KEY(CENTER_PIVOT_Y, "centerPivotY")                                         \
  KEY(PIVOT_RATIO_X, "pivotRatioX")                                           \
  KEY(PIVOT_RATIO_Y, "pivotRatioY")                                           \
  KEY(CENTER_RELATIVE_TO, "centerRelativeTo")                                 \
  KEY(CENTER_X_RELATIVE_TO, "centerXRelativeTo")                              \
  KEY(CENTER_Y_RELATIVE_TO, "centerYRelativeTo")                              \
  /* images and frame clips */                                                \
  KEY(COLOR, "color")                                                         \
  KEY(SMOOTHING, "smoothing")                                                 \
  KEY(FPS, "fps")                                                             \
  KEY(CURRENT_FRAME, "currentFrame")                                          \
  KEY(LOOP, "loop")                                                           \
  KEY(FRAME_DURATION, "frameDuration")                                        \
  KEY(EMPTY_FRAME_AT_HEAD, "emptyFrameAtHead")                                \
  KEY(EMPTY_FRAMES_AT_HEAD, "emptyFramesAtHead")                              \
  KEY(SOUND_BEAN, "soundBean")                                                \
  /* texts */                                                                 \
  KEY(TEXT, "text")                                                           \
  KEY(FONT_NAME, "fontName")                                                  \
  KEY(FONT_SIZE, "fontSize")                                                  \
  KEY(BOLD, "bold")                                                           \
  KEY(ITALIC, "italic")                                                       \
  KEY(UNDERLINE, "underline")                                                 \
  KEY(BORDER, "border")                                                       \
  KEY(H_ALIGN, "hAlign")                                                      \
  KEY(V_ALIGN, "vAlign")                                                      \
  KEY(AUTO_SIZE, "autoSize")                                                  \
  KEY(AUTO_SCALE, "autoScale")                                                \
  KEY(RESIZE_OFFSET, "resizeOffset")                                          \
  KEY(WORD_WRAP, "wordWrap")                                                  \
  KEY(LEADING, "leading")                                                     \
  KEY(LETTER_SPACING, "letterSpacing")                                        \
  KEY(IS_HTML_TEXT, "isHtmlText")                                             \
  KEY(NATIVE_FILTERS, "nativeFilters")                                        \
  /* touch */                                                                 \
  KEY(PRESS, "press")                                                         \
  KEY(RELEASE, "release")                                                     \
  KEY(CLICK, "click")                                                         \
  KEY(HOVER, "hover")                                                         \
  KEY(ENABLED, "enabled")                                                     \
  /* particles */                                                             \
  KEY(EMITTER_X, "emitterX")                                                  \
  KEY(EMITTER_Y, "emitterY")                                                  \
  /* tweens: these belong to the tween itself */                              \
  KEY(DELAY, "delay")                                                         \
  KEY(TRANSITION, "transition")                                               \
  KEY(REPEAT_COUNT, "repeatCount")                                            \
  KEY(REPEAT_DELAY, "repeatDelay")                                            \
  KEY(REVERSE, "reverse")                                                     \
  KEY(ON_START, "onStart")                                                    \
  KEY(ON_UPDATE, "onUpdate")                                                  \
  KEY(ON_REPEAT, "onRepeat")                                                  \
  KEY(ON_COMPLETE, "onComplete")                                              \
  /* numbers of plain holders that tweens drive */                            \
  KEY(FRAME, "frame")                                                         \
  KEY(VALUE, "value")                                                         \
  KEY(I, "i")

// The numbers follow the order of the table and begin at 0: X is 0, Y is 1, WIDTH is 2, and the
// last entry is 74. Inserting, removing or moving an entry shifts the numbers of those behind it,
// so a number that was stored or sent earlier would then mean another key. The names do not depend
// on the order. One byte has room for 256 entries, and the compiler rejects an enumerator that
// does not fit.
enum class Key : std::uint8_t {
// The text is dropped, because an enumerator needs only the identifier. Each entry brings its own
// comma, and C++ allows the one left over after the last. KEY is undefined right after the enum,
// so that this short macro name does not reach the files that include the header.
#define KEY(name, text) name,
  // The preprocessor looks for KEY here, where the table is used, and not where it is written, so
  // KEY must be defined before this point. The backslashes join the table to one long line before
  // comments are removed. A comment with two slashes inside it would therefore swallow all entries
  // after it, which is why the group titles use the block form.
  PLATFORM_PROPERTY_KEYS(KEY)
#undef KEY
};

// For SCALE_X the table holds the text "scaleX". The result is a view: it owns no characters and
// promises no null at its end, so copy it into a `std::string` before passing it to a C function.
std::string_view nameOf(Key key);
// The way back from a name to its key. The result is optional, so test it before use: reading an
// empty one with `*` is undefined. The texts in the table must differ from one another, because a
// text shared by two entries could not lead back to both.
std::optional<Key> keyNamed(std::string_view name);

}  // namespace platform
