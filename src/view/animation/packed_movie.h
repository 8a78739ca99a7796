#pragma once

#include <functional>

#include "platform/data/bytes.h"
#include "view/component.h"

namespace view {

/// An animation of pictures that move, turn, scale and fade, frame by frame, read from its file. All its
/// players share it.
class PackedMovie : public Object {
 public:
  /// The file may be squeezed. A damaged one is logged with the id and gives a movie without frames.
  static Ref<PackedMovie> read(ByteView file, const std::string& id = "");

  struct Picture {
    std::string name;
    unsigned count = 0;  ///< images that show it at the same time
  };
  struct Record {
    unsigned image = 0;  ///< among all images, in the order of the pictures
    double alpha = 0;
    Matrix matrix;
    int index = 0;  ///< its place among the children
  };
  struct Frame {
    std::uint32_t start = 0;  ///< where its records lie behind the frame table, for the dump as the next two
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

/// How a packed movie is played.
struct MovieSetup {
  double scale = 0;  ///< of the ways that pictures move; 0 takes that of room views
  Point offset;
  double fps = 0;  ///< 0: that of the screen
  std::string id;
  bool checkIndex = false;  ///< pictures change their order as the file says
  std::function<Ref<Texture>(const std::string&)> getTexture;  ///< by default from all packs
  Callback<> onEnd;
};

/// Plays a packed movie:
/// `addComp(make<MorveskMovieBytes>(movie, MovieSetup{.fps = 30, .id = "bonusMovie"}))->play();`
class MorveskMovieBytes : public Component {
 public:
  explicit MorveskMovieBytes(Ref<PackedMovie> movie, MovieSetup setup = {});

  /// From the first frame, unless it plays already.
  void play();
  /// From the current frame.
  void resume();
  void stop();
  void gotoFrame(int frame);  ///< from 1 on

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
  /// Names it in errors.
  MorveskMovieBytes* setId(std::string id);
  /// Called after the last pass.
  void callback(Callback<> onEnd) { setup_.onEnd = std::move(onEnd); }

  // What the file holds, for developers: its header, and the pictures of one frame.
  void printHeader() const;
  void printObjects(int frame) const;

  void dispose() override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 private:
  /// What the playback moves. It is not the player itself, whose tweens are its owner's business.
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
