/*
 * Decodes PNG and JPEG files to bitmaps with four bytes for each pixel, in the order red, green,
 * blue, alpha, and lets callers read, change, draw and encode these pixels. `decode` chooses the
 * library by the first bytes of the file. Both decoders read the header, check the size and only
 * then allocate the pixels, which the library fills directly. After `dispose`, drawing and
 * encoding throw, while access to single pixels does nothing or returns 0.
 */
#include "platform/texture/bitmap.h"

#include <csetjmp>
#include <cstdio>
#include <cstring>

#include <jerror.h>
#include <jpeglib.h>
#include <png.h>

#include "platform/core/error.h"
#include "platform/texture/canvas.h"

namespace platform {

namespace {

constexpr std::size_t MOST_BYTES = 8 << 20;
// 4096 by 4096 pixels are just allowed; they take 64 MB in memory.
constexpr std::int64_t MOST_PIXELS = 16 << 20;

constexpr std::uint8_t PNG_HEAD[] = {0x89, 'P', 'N', 'G'};
constexpr std::uint8_t JPEG_HEAD[] = {0xFF, 0xD8, 0xFF};

bool startsWith(std::span<const std::uint8_t> file, std::span<const std::uint8_t> head) {
  return file.size() >= head.size() && std::memcmp(file.data(), head.data(), head.size()) == 0;
}

// The sizes are multiplied as 64-bit numbers, because the product of two large sizes from a file
// header would overflow an `int`. A size that passes also fits in an `int`, so the decoders may
// cast it afterwards.
void checkSize(std::int64_t width, std::int64_t height) {
  if (width <= 0 || height <= 0 || width * height > MOST_PIXELS) {
    throw Error("a picture cannot be " + std::to_string(width) + " by " + std::to_string(height) + " pixels",
                2015, "ArgumentError");
  }
}

void needPixels(const Bitmap& bitmap) {
  if (bitmap.disposed()) throw Error("the pixels of this bitmap are gone", 2015, "ArgumentError");
}

// libpng expects a structure filled with zeros except for the version. The destructor frees what
// libpng allocated, also when an exception leaves the function.
struct PngImage : png_image {
  PngImage() : png_image{} { version = PNG_IMAGE_VERSION; }
  ~PngImage() { png_image_free(this); }
};

Ref<Bitmap> decodePng(std::span<const std::uint8_t> file) {
  PngImage image;
  if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) {
    throw Error(std::string("damaged PNG: ") + image.message);
  }
  checkSize(image.width, image.height);
  // Must be read before the next line, which replaces the file's own format with the one wanted
  // for the output.
  bool transparent = image.format & PNG_FORMAT_FLAG_ALPHA;
  image.format = PNG_FORMAT_RGBA;
  auto bitmap =
      std::make_shared<Bitmap>(static_cast<int>(image.width), static_cast<int>(image.height), transparent, 0);
  if (!png_image_finish_read(&image, nullptr, bitmap->pixels().data(), 0, nullptr)) {
    throw Error(std::string("damaged PNG: ") + image.message);
  }
  return bitmap;
}

/// Reads a JPEG file. The JPEG library reports an error by a `longjmp` back to the function that called it.
/// This jump calls no destructors. So the functions that call the library must not have local objects with a
/// destructor.
class JpegReader {
 public:
  explicit JpegReader(std::span<const std::uint8_t> file) : file_(file) {
    // libpng's counterpart here takes plain function pointers, so the lambdas capture nothing and
    // find their reader through `client_data`.
    info_.err = jpeg_std_error(&errors_);
    info_.client_data = this;
    errors_.error_exit = [](j_common_ptr info) { std::longjmp(of(info).failed_, 1); };
    errors_.emit_message = [](j_common_ptr info, int level) {
      // Of the decoder's warnings, only those about missing data count as an error. With the others, the
      // picture still looks good.
      int code = info->err->msg_code;
      if (level < 0 && (code == JWRN_JPEG_EOF || code == JWRN_HIT_MARKER)) std::longjmp(of(info).failed_, 1);
    };
    progress_.progress_monitor = [](j_common_ptr info) {
      // Limits the number of scans, because a small malicious file could contain thousands of them.
      if (info->is_decompressor && reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > 100) {
        std::longjmp(of(info).failed_, 1);
      }
    };
  }
  // Also works when `readHeader` failed early or was never called: `info_` starts as zeros, and
  // the library skips a structure without a memory manager.
  ~JpegReader() { jpeg_destroy_decompress(&info_); }

  bool readHeader() {
    // `setjmp` returns 0 at first and 1 after a jump. Each function that calls the library needs
    // its own `setjmp`, because a jump to a function that has already returned is undefined.
    if (setjmp(failed_)) return false;
    jpeg_create_decompress(&info_);
    // Has to follow `jpeg_create_decompress`, which clears the structure except for `err` and
    // `client_data`.
    info_.progress = &progress_;
    jpeg_mem_src(&info_, file_.data(), file_.size());
    jpeg_read_header(&info_, TRUE);
    // Has to follow `jpeg_read_header`, which sets a default colour space. The library fills the
    // fourth byte with 255, so the rows have the layout of a bitmap.
    info_.out_color_space = JCS_EXT_RGBA;
    return true;
  }
  // Call this after `readHeader` has succeeded. `pixels` must have room for width * height * 4
  // bytes.
  bool readPixels(std::uint8_t* pixels) {
    if (setjmp(failed_)) return false;
    jpeg_start_decompress(&info_);
    while (info_.output_scanline < info_.output_height) {
      JSAMPROW row = pixels + std::size_t(info_.output_scanline) * info_.output_width * 4;
      jpeg_read_scanlines(&info_, &row, 1);
    }
    jpeg_finish_decompress(&info_);
    return true;
  }

  JDIMENSION width() const { return info_.image_width; }
  JDIMENSION height() const { return info_.image_height; }
  // Throws only after the jump has left the library, so no exception passes through its C code.
  [[noreturn]] void fail() {
    char message[JMSG_LENGTH_MAX];
    errors_.format_message(reinterpret_cast<j_common_ptr>(&info_), message);
    throw Error(std::string("damaged JPEG: ") + message);
  }

 private:
  static JpegReader& of(j_common_ptr info) { return *static_cast<JpegReader*>(info->client_data); }

  std::span<const std::uint8_t> file_;
  jpeg_decompress_struct info_{};
  jpeg_error_mgr errors_{};
  jpeg_progress_mgr progress_{};
  std::jmp_buf failed_{};
};

// The jumps end inside `readHeader` and `readPixels`, so they never skip the destructors of
// `reader` and `bitmap`.
Ref<Bitmap> decodeJpeg(std::span<const std::uint8_t> file) {
  JpegReader reader(file);
  if (!reader.readHeader()) reader.fail();
  checkSize(reader.width(), reader.height());
  auto bitmap =
      std::make_shared<Bitmap>(static_cast<int>(reader.width()), static_cast<int>(reader.height()), false, 0);
  if (!reader.readPixels(bitmap->pixels().data())) reader.fail();
  return bitmap;
}

}  // namespace

Bitmap::Bitmap(int width, int height, bool transparent, std::uint32_t argb)
    : width_(width), height_(height), transparent_(transparent) {
  checkSize(width, height);
  // An opaque bitmap has full alpha whatever the caller passes. Its colour is therefore never 0,
  // and it is always filled below.
  if (!transparent) argb |= 0xFF000000;
  size_ = static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
  pixels_.reset(static_cast<std::uint8_t*>(std::calloc(size_, 1)));
  if (!pixels_) throw std::bad_alloc();
  expectToFill(pixels_.get(), size_);
  // `calloc` has already set all bytes to 0.
  if (argb == 0) return;
  // Reorders the bytes: 0x80FF2010 is stored as FF 20 10 80.
  const std::uint8_t color[] = {std::uint8_t(argb >> 16), std::uint8_t(argb >> 8), std::uint8_t(argb),
                                std::uint8_t(argb >> 24)};
  for (std::size_t i = 0; i < size_; i += 4) std::memcpy(&pixels_[i], color, 4);
}

Ref<Bitmap> Bitmap::decode(std::span<const std::uint8_t> file) {
  if (file.size() > MOST_BYTES) throw Error("a picture file of more than 8 MB");
  if (startsWith(file, PNG_HEAD)) return decodePng(file);
  if (startsWith(file, JPEG_HEAD)) return decodeJpeg(file);
  throw Error("neither a PNG nor a JPEG");
}

// Reads only the header and returns a default `Size` when that fails. The limits of `decode` are
// not applied, so a size does not mean that the file can be decoded.
Bitmap::Size Bitmap::sizeOf(std::span<const std::uint8_t> file) {
  if (startsWith(file, PNG_HEAD)) {
    PngImage image;
    bool read = png_image_begin_read_from_memory(&image, file.data(), file.size());
    return read ? Size{static_cast<int>(image.width), static_cast<int>(image.height)} : Size{};
  }
  if (!startsWith(file, JPEG_HEAD)) return {};
  JpegReader reader(file);
  return reader.readHeader() ? Size{static_cast<int>(reader.width()), static_cast<int>(reader.height())}
                             : Size{};
}

std::vector<std::uint8_t> Bitmap::encodePng() const {
  needPixels(*this);
  PngImage image;
  image.width = static_cast<png_uint_32>(width_);
  image.height = static_cast<png_uint_32>(height_);
  image.format = PNG_FORMAT_RGBA;
  image.flags = PNG_IMAGE_FLAG_FAST;
  // An upper bound for the file's size. Writing replaces `size` with the real one, to which the
  // vector is then cut.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::vector<std::uint8_t> file(size);
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels_.get(), 0, nullptr)) {
    throw Error(std::string("cannot write a PNG: ") + image.message);
  }
  file.resize(size);
  return file;
}

std::uint32_t Bitmap::getPixel32(int x, int y) const {
  if (disposed() || x < 0 || y < 0 || x >= width_ || y >= height_) return 0;
  // Rows follow each other without gaps: in a bitmap 10 wide, the pixel at 3, 2 begins at byte (2
  // * 10 + 3) * 4 = 92.
  const auto* p = &pixels_[(std::size_t(y) * std::size_t(width_) + std::size_t(x)) * 4];
  return std::uint32_t(p[3]) << 24 | std::uint32_t(p[0]) << 16 | std::uint32_t(p[1]) << 8 | p[2];
}

void Bitmap::setPixel32(int x, int y, std::uint32_t argb) {
  if (disposed() || x < 0 || y < 0 || x >= width_ || y >= height_) return;
  auto* p = &pixels_[(std::size_t(y) * std::size_t(width_) + std::size_t(x)) * 4];
  p[0] = static_cast<std::uint8_t>(argb >> 16);
  p[1] = static_cast<std::uint8_t>(argb >> 8);
  p[2] = static_cast<std::uint8_t>(argb);
  // An opaque bitmap ignores the given alpha.
  p[3] = transparent_ ? static_cast<std::uint8_t>(argb >> 24) : 0xFF;
}

// `matrix` converts the source's coordinates to those of this bitmap, and `clip` is given in the
// latter. An empty `clip` means no limit.
void Bitmap::draw(const Bitmap& source, const Matrix& matrix, const Rectangle& clip) {
  needPixels(*this);
  needPixels(source);
  // the matrix has no inverse, so there is nothing to draw
  if (matrix.inverse() == Matrix{0, 0, 0, 0, 0, 0}) return;
  Rectangle area = matrix.bounds({0, 0, 1.0 * source.width(), 1.0 * source.height()});
  if (!clip.empty()) area = area.intersected(clip);
  if (area.empty()) return;
  Canvas from(source);
  Canvas to(*this, area);
  cairo_t* context = to.context();
  // The clip must be set before the transform, or the matrix would move and scale it too.
  if (!clip.empty()) {
    cairo_rectangle(context, clip.x, clip.y, clip.width, clip.height);
    cairo_clip(context);
  }
  cairo_matrix_t place = {matrix.a, matrix.b, matrix.c, matrix.d, matrix.tx, matrix.ty};
  cairo_transform(context, &place);
  cairo_set_source_surface(context, from.surface(), 0, 0);
  cairo_pattern_set_filter(cairo_get_source(context), CAIRO_FILTER_GOOD);
  cairo_pattern_set_extend(cairo_get_source(context),
                           // repeat the pixels at the picture's edges outwards; otherwise smoothing would mix
                           // them with the transparent surroundings
                           CAIRO_EXTEND_PAD);
  // The repeated edges have no end, so this rectangle, in the source's coordinates, limits the
  // drawing to the picture itself.
  cairo_rectangle(context, 0, 0, source.width(), source.height());
  cairo_fill(context);
  to.writeTo(*this);
}

// Width and height keep their values, so a check of the bounds alone does not protect access to
// the pixels.
void Bitmap::dispose() {
  pixels_.reset();
  size_ = 0;
}

}  // namespace platform
