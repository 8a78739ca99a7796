/*
 * Reads a movie file into pictures and frames, and plays it by showing and moving a fixed pool of
 * images. parse() gives each picture a run of image numbers, one for each copy, and the player's
 * constructor creates its images in that same order, so that a record's number finds its image. To
 * play, a tween moves FRAME on the playhead; this goes through set() to gotoFrame(), which redraws
 * when the whole frame number changes. Playing does not change the movie's data.
 */
#include "view/animation/packed_movie.h"

#include <map>

#include "platform/amf/amf.h"
#include "platform/app/app.h"
#include "platform/zip/inflate.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "view/animation/juggler.h"
#include "view/assets/assets_aggregator.h"

namespace view {

// --- the file

namespace {

constexpr unsigned MOST_IMAGES = 10'000;
// How many pictures all frames together may show. This limits how much a damaged file can make us read.
constexpr std::size_t MOST_RECORDS = 500'000;

std::string readName(AmfInput& input) {
  // The length takes two bytes, the high one first: the bytes 1 and 4 give 1 * 256 + 4 = 260.
  std::size_t size = input.readByte() << 8;
  size |= input.readByte();
  return std::string(textOf(input.readBytes(size)));
}

}  // namespace

Ref<PackedMovie> PackedMovie::read(ByteView file, const std::string& id) {
  auto movie = make<PackedMovie>();
  try {
    // Without a result from inflated(), the file's own bytes are parsed as they are.
    auto unpacked = inflated(file);
    movie->parse(unpacked ? ByteView(*unpacked) : file);
  } catch (const std::exception& error) {
    // parse() may have filled in some pictures and frames before it threw. They are thrown away,
    // so the caller gets an empty movie and not half of one.
    Utils::logError(MorveskError("the movie " + id + " is damaged: " + error.what()), false);
    *movie = PackedMovie();
  }
  return movie;
}

void PackedMovie::parse(ByteView bytes) {
  AmfInput input(bytes);
  struct Images {
    unsigned first;
    unsigned count;
  };
  std::map<std::string, Images> images;
  unsigned total = 0;
  for (int left = input.readInt(); left > 0; --left) {
    std::string name = readName(input);
    unsigned count = input.readUnsignedInt();
    // total stays at or below MOST_IMAGES, so the subtraction cannot wrap around. With a total of
    // 9,990, a count of up to 10 is accepted.
    if (count == 0 || count > MOST_IMAGES - total)
      throw Error("a picture is used " + std::to_string(count) + " times");
    // Two pictures with the counts 2 and 3 get the image numbers 0 to 1 and 2 to 4.
    images[name] = {total, count};
    total += count;
    pictures.push_back({name, count});
  }

  headerSize = std::size_t(input.readUnsignedInt()) + 8;
  int frameCount = input.readInt();
  // A frame's entry in the table has three numbers of 4 bytes. If 120 bytes are left, at most 10
  // frames can fit, and a larger count is refused before any frame is created.
  if (headerSize > bytes.size() || frameCount < 0 || std::size_t(frameCount) > input.bytesAvailable() / 12) {
    throw Error("the frame table does not fit");
  }
  ByteView data = bytes.subspan(headerSize);
  std::size_t records = 0;
  for (int i = 0; i < frameCount; ++i) {
    auto& frame = frames.emplace_back();
    for (auto* number : {&frame.start, &frame.end, &frame.numObjects}) *number = input.readUnsignedInt();
    // This must come before the range is cut out below: it keeps end - start from wrapping around
    // and the range inside the data.
    if (frame.start > frame.end || frame.end > data.size())
      throw Error("frame " + std::to_string(i + 1) + " lies outside");
    std::map<std::string, unsigned> used;
    // The records go on until the frame's bytes are used up; numObjects does not control this
    // loop.
    for (AmfInput record(data.subspan(frame.start, frame.end - frame.start)); record.bytesAvailable() > 0;) {
      // The count runs over all frames and does not start again with each one.
      if (++records > MOST_RECORDS) throw Error("the frames hold too much");
      std::string name = readName(record);
      auto known = images.find(name);
      if (known == images.end()) throw Error("no picture is named " + name);
      auto [first, count] = known->second;
      Record& shown = frame.records.emplace_back();
      // Copies are handed out from the last one backwards, and `used` starts anew for each frame.
      // With first 2 and count 3, the uses get the images 4, 3, 2 and then 4 again.
      shown.image = first + count - 1 - used[name]++ % count;
      shown.alpha = record.readDouble();
      for (double* number : {&shown.matrix.a, &shown.matrix.b, &shown.matrix.c, &shown.matrix.d,
                             &shown.matrix.tx, &shown.matrix.ty}) {
        *number = record.readDouble();
      }
      // Keeps the place within the player's children: with 5 images the highest is 4. The total is
      // at least 1 here, because a known picture was found.
      shown.index = static_cast<int>(std::min(record.readUnsignedInt(), total - 1));
    }
  }
}

// --- the player

MorveskMovieBytes::MorveskMovieBytes(Ref<PackedMovie> movie, MovieSetup setup)
    : movie_(std::move(movie)), setup_(std::move(setup)) {
  if (setup_.scale == 0) setup_.scale = Statics::GAME_CONTAINER_SCALE;
  for (const auto& [name, count] : movie_->pictures) {
    // The order of creation must stay the one in which parse() numbered the images, because
    // gotoFrame() uses Record::image as an index into images_.
    for (unsigned i = 0; i < count; ++i) {
      auto texture = setup_.getTexture ? setup_.getTexture(name) : AssetsAggregator::ME->texture(name);
      images_.push_back(createImage(texture, {{BLEND_MODE, "normal"}, {VISIBLE, false}}));
      addChild(images_.back());
    }
  }
  // gotoFrame() throws for a movie without frames, so an empty one shows nothing instead.
  if (totalFrames() > 0) gotoFrame(1);
}

void MorveskMovieBytes::gotoFrame(int frame) {
  if (isDisposed()) throw MorveskError("disposed");
  if (frame < 1 || frame > totalFrames()) {
    throw MorveskError("invalid frame:" + std::to_string(frame) + "/" + std::to_string(totalFrames()) +
                       " id=" + setup_.id);
  }
  // The tween sets FRAME many times within one frame; those calls end here. shown_ starts at -1,
  // so the first call draws.
  if (frame == shown_) return;
  shown_ = frame;
  frame_ = frame;
  // Images that the new frame does not mention must not stay from the last one, so all are hidden
  // before its records are applied.
  for (const auto& image : images_) image->visible(false);
  for (const auto& record : movie_->frames[static_cast<std::size_t>(frame - 1)].records) {
    auto& image = images_[record.image];
    image->alpha(record.alpha);
    if (record.alpha <= 0) continue;
    image->visible(true);
    Matrix matrix = record.matrix;
    // Only the position is scaled, not the rotation or size in a to d. A tx of 10 with scale 2 and
    // offset 5 becomes 25.
    matrix.tx = matrix.tx * setup_.scale + setup_.offset.x;
    matrix.ty = matrix.ty * setup_.scale + setup_.offset.y;
    image->transformationMatrix() = matrix;
    if (setup_.checkIndex) setChildIndex(image.get(), record.index);
  }
}

void MorveskMovieBytes::play() {
  if (playing_ || totalFrames() == 0) return;
  gotoFrame(1);
  resume();
}

void MorveskMovieBytes::resume() {
  if (totalFrames() == 0) return;
  playing_ = true;
  // Removes an earlier tween first, so that two of them do not move the playhead at once.
  juggler->removeTweens(&playhead_);
  // From the first frame to the last there is one step less than there are frames: 31 frames at 30
  // a second take 1 second.
  juggler->tween(&playhead_, (totalFrames() - 1) / fps(),
                 {{FRAME, totalFrames()},
                  {REPEAT_COUNT, repeatCount_},
                  {ON_COMPLETE, {this, &MorveskMovieBytes::onEnd}}});
}

void MorveskMovieBytes::stop() {
  playing_ = false;
  juggler->removeTweens(&playhead_);
}

void MorveskMovieBytes::onEnd() {
  // Stops before the call, because the callback may play the movie again. play() would do nothing
  // while playing_ is still true, and a later stop() would end the new run.
  stop();
  setup_.onEnd();
}

double MorveskMovieBytes::fps() const { return setup_.fps > 0 ? setup_.fps : App::ME->frameRate(); }

void MorveskMovieBytes::fps(double value) {
  setup_.fps = value;
  if (!playing_) return;
  // The tween's length is fixed when resume() creates it, so a new rate needs a new tween.
  stop();
  resume();
}

void MorveskMovieBytes::repeatCount(int value) {
  repeatCount_ = value;
  if (!playing_) return;
  stop();
  resume();
}

MorveskMovieBytes* MorveskMovieBytes::setId(std::string id) {
  setup_.id = std::move(id);
  return this;
}

void MorveskMovieBytes::smoothing(Smoothing value) {
  smoothing_ = value;
  for (const auto& image : images_) image->smoothing(value);
}

void MorveskMovieBytes::printHeader() const {
  Utils::print("numTextures", numTextures());
  for (const auto& [name, count] : movie_->pictures)
    Utils::print("txtName:" + name + " #:" + std::to_string(count));
  Utils::print("headerSize:" + std::to_string(movie_->headerSize));
  Utils::print("totalFrames:" + std::to_string(totalFrames()));
  int number = 0;
  for (const auto& frame : movie_->frames) {
    Utils::print("frame:" + std::to_string(++number) + ", props range:" + std::to_string(frame.start) + "-" +
                 std::to_string(frame.end) + ", numObjects:" + std::to_string(frame.numObjects));
  }
}

void MorveskMovieBytes::printObjects(int frame) const {
  Utils::print("\nframe", frame);
  if (frame < 1 || frame > totalFrames()) return;
  for (const auto& record : movie_->frames[static_cast<std::size_t>(frame - 1)].records) {
    unsigned image = record.image;
    auto picture = movie_->pictures.begin();
    // Turns the image number back into its picture by taking off the counts of those before it.
    // With the counts 2 and 3, image 4 becomes 2, which lies in the second picture.
    for (; image >= picture->count; ++picture) image -= picture->count;
    const Matrix& m = record.matrix;
    std::string line = "name " + picture->name;
    for (auto [label, number] :
         std::initializer_list<std::pair<const char*, double>>{{" alpha ", record.alpha},
                                                               {" a ", m.a},
                                                               {" b ", m.b},
                                                               {" c ", m.c},
                                                               {" d ", m.d},
                                                               {" tx ", m.tx},
                                                               {" ty ", m.ty},
                                                               {" index ", record.index}}) {
      line += label + numberToText(number);
    }
    Utils::print(line);
  }
}

void MorveskMovieBytes::dispose() {
  stop();
  // The callback is dropped, so a disposed movie no longer holds on to what its owner passed in.
  setup_.onEnd = {};
  Component::dispose();
}

void MorveskMovieBytes::set(Key key, const Value& value) {
  if (key != FRAME) return Component::set(key, value);
  double frame = value.toNumber();
  // Add a little to the frame's number. Rounding may leave it slightly below a whole number, and then the
  // frame before would be shown.
  gotoFrame(static_cast<int>(frame + 1e-6));
  // gotoFrame() has stored the whole number. The tween's exact value is put back, so that get()
  // returns 2.5 while frame 2 is shown.
  frame_ = frame;
}

Value MorveskMovieBytes::get(Key key) const { return key == FRAME ? Value(frame_) : Component::get(key); }

}  // namespace view
