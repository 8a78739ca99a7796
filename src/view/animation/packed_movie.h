#pragma once

#include <functional>

#include "platform/data/bytes.h"
#include "view/component.h"

namespace view {

/// An animation that is read from a file. Each frame has the position, rotation, scale and opacity of each
/// picture.
class PackedMovie : public Object {
 public:
  /// Reads a movie from its file, which may be compressed. A damaged file is logged with `id` and gives a
  /// movie without frames.
  static Ref<PackedMovie> read(ByteView file, const std::string& id = "");

  struct Picture {
    std::string name;
    unsigned count = 0;  ///< how many copies of this picture can be on the screen at once
  };
  struct Record {
    /// the index of the image object that shows the picture; a picture that appears twice in a frame needs
    /// two of them
    unsigned image = 0;
    double alpha = 0;
    Matrix matrix;
    int index = 0;  ///< the picture's place in the drawing order; 0 is drawn first
  };
  struct Frame {
    /// `start` and `end` are places in the file, in bytes behind its header. They and `numObjects` are needed
    /// only to read the file, and by `printHeader`.
    std::uint32_t start = 0;
    std::uint32_t end = 0;
    std::uint32_t numObjects = 0;
    std::vector<Record> records;
  };
  std::vector<Picture> pictures;
  std::vector<Frame> frames;
  std::size_t headerSize = 0;

 private:
  void parse(ByteView bytes);
};

/// Options for playing an animation that was read from a file.
struct MovieSetup {
  /// the pictures' positions are multiplied by this; 0 stands for `Statics::GAME_CONTAINER_SCALE`
  double scale = 0;
  Point offset;
  double fps = 0;  ///< frames a second; 0 means the rate of the screen
  std::string id;
  bool checkIndex = false;  ///< whether a frame may change which picture lies above which
  /// finds a picture by its name; without it all packs are searched
  std::function<Ref<Texture>(const std::string&)> getTexture;
  Callback<> onEnd;
};

/// Plays a packed movie:
/// `addComp(make<MorveskMovieBytes>(movie, MovieSetup{.fps = 30, .id = "bonusMovie"}))->play();`
class MorveskMovieBytes : public Component {
 public:
  explicit MorveskMovieBytes(Ref<PackedMovie> movie, MovieSetup setup = {});

  /// Plays from the first frame. Does nothing while it plays already.
  void play();
  /// Plays from the current frame.
  void resume();
  void stop();
  void gotoFrame(int frame);  ///< the first frame is 1

  int currentFrame() const { return std::max(shown_, 1); }
  int totalFrames() const { return static_cast<int>(movie_->frames.size()); }
  int numTextures() const { return static_cast<int>(movie_->pictures.size()); }
  bool isPlaying() const { return playing_; }

  double fps() const;
  void fps(double value);
  int repeatCount() const { return repeatCount_; }
  void repeatCount(int value);
  Smoothing smoothing() const { return smoothing_; }
  void smoothing(Smoothing value);
  /// Sets the movie's name in error messages.
  MorveskMovieBytes* setId(std::string id);
  /// Sets the function that is called when the movie has finished playing.
  void callback(Callback<> onEnd) { setup_.onEnd = std::move(onEnd); }

  // For developers: write to the remote log what the movie's file contains, or which pictures one frame
  // shows.
  void printHeader() const;
  void printObjects(int frame) const;

  void dispose() override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 private:
  /// The target of the tween that plays the movie. The component itself is not the target, because its owner
  /// may remove all tweens of the component, and that would stop the movie.
  struct Playhead : Object {
    explicit Playhead(MorveskMovieBytes& player) : player(player) {}
    void set(Key key, const Value& value) override { player.set(key, value); }
    Value get(Key key) const override { return player.get(key); }
    MorveskMovieBytes& player;
  };
  void onEnd();

  Ref<PackedMovie> movie_;
  MovieSetup setup_;
  std::vector<Ref<MorveskImage>> images_;
  Playhead playhead_{*this};
  double frame_ = 1;
  int shown_ = -1;
  int repeatCount_ = 2147483647;
  Smoothing smoothing_ = Smoothing::NONE;
  bool playing_ = false;
};

}  // namespace view
