/*
 * Gives screens and their parts a common life cycle, builders for children, and control over
 * things that happen later. Builders make an object, apply up to three property lists and then
 * hand it to `place`, which ends in `addChild` or `addChildAt`; there a touchable child component
 * can open its parent for touches. Delayed calls, the scene of `playSteps` and tweens are tied to
 * the component, and `dispose` ends all three. `drawn_` and `disposed_` guard against building or
 * disposing twice.
 */
#include "view/component.h"

#include "platform/core/loop.h"
#include "platform/scene/layer.h"
#include "qorbin/log/utils.h"
#include "view/animation/delayed_calls.h"
#include "view/animation/frame_clip.h"
#include "view/animation/storyboard.h"
#include "view/frame/activation_controller.h"

namespace view {

// Calls the base version, so that `untouchable_` stays false. A touchable child can then still
// switch touches on, which it could not after `touchable(false)`.
Component::Component() { Container::touchable(false); }
Component::~Component() {
  // A component can be destroyed without `dispose`, and the juggler was given the scene too, so it
  // is stopped here.
  if (steps_) steps_->stop();
}

// --- life

Component* Component::draw() {
  disposed_ = false;
  // The flag is set before `draww` runs, so a call of `draw` from inside it does not build the
  // content twice. After `dispose` the flag is still true: `draw` then only clears `disposed_`,
  // and it takes `redraw` to build the content again.
  if (!std::exchange(drawn_, true)) draww();
  return this;
}

Component* Component::redraw() {
  drawn_ = false;
  return draw();
}

void Component::dispose() {
  // If the controller accepts the callback, nothing happens now: `disposed_` stays false until
  // `dispose` is called again on waking. A second call on a disposed component returns here.
  if (ActivationController::ME->offerGpuView2({this, &Component::dispose}) || disposed_) return;
  // Set `disposed_` first and end the delayed calls last: a child may call back while it is disposed of, and
  // plan new calls.
  disposed_ = true;
  removeFromParent();
  // Walks the tree of children to find their tweens and scenes, so it comes before the children
  // are disposed of.
  killTweens();
  Container::dispose();
  // `killTweens` has stopped the scene already. This second call ends one that a callback started
  // in the meantime.
  stopSteps();
  destroyDelayedCalls();
}

void Component::setVisible(DisplayObject* object, bool visible) {
  // Null is skipped, so `show` and `hide` accept members that have not been created.
  if (object) object->visible(visible);
}

void Component::applyAll(Object& object, const Props& props1, const Props& props2, const Props& props3) {
  // The lists are applied one after the other, so for a plain value that occurs in several of them
  // the last list wins.
  for (auto* props : {&props1, &props2, &props3}) platform::apply(object, *props);
}

// --- geometry

void Component::width(double value) { Container::width(std::trunc(value)); }
// Cuts towards zero: 99.9 becomes 99, and -3.7 becomes -3.
void Component::height(double value) { Container::height(std::trunc(value)); }

Component* Component::pos(int x, int y) {
  xy(Point{static_cast<double>(x), static_cast<double>(y)});
  return this;
}
void Component::xy(const Component& other) { xy(Point{other.x(), other.y()}); }
void Component::xy(Point point) {
  x(point.x);
  y(point.y);
}

unsigned Component::frameCount() {
  auto* layer = Layer::current();
  // Returns 0 as long as there is no current layer.
  return layer ? layer->frameID() : 0;
}

std::string Component::toString() const { return "Component[" + name() + "]"; }

// --- children

void Component::touchable(bool value) {
  // Remembers an explicit `touchable(false)`, so that children added later cannot undo it.
  // `touchable(true)` lifts this again.
  untouchable_ = !value;
  Container::touchable(value);
}

void Component::resolveTouchableHierarchy(DisplayObject& child) {
  // Only child components open the parent; a touchable image or text does not. The check is made
  // when the child is added, so the child must be touchable by then. `addCompAt` therefore fits:
  // it draws the component first, which lets it take over touches from its own children before it
  // is placed.
  if (!untouchable_ && child.touchable() && dynamic_cast<Component*>(&child)) touchable(true);
}

void Component::addChild(Ref<DisplayObject> child) {
  // Must come before the move, which leaves `child` empty.
  resolveTouchableHierarchy(*child);
  Container::addChild(std::move(child));
}

void Component::addChildAt(Ref<DisplayObject> child, int index) {
  resolveTouchableHierarchy(*child);
  Container::addChildAt(std::move(child), index);
}

void Component::topChild(const Ref<DisplayObject>& child) { addChild(child); }
void Component::bottomChild(const Ref<DisplayObject>& child) { addChildAt(child, 0); }

void Component::place(Ref<DisplayObject> object, int index) {
  // Any negative index means on top, not just -1.
  if (index < 0) {
    addChild(std::move(object));
  } else {
    addChildAt(std::move(object), index);
  }
}

// --- builders

namespace {

/// Switches off blending and smoothing for a picture that fills the screen, because it is drawn faster
/// without them. Settings that differ from the default are kept.
void lightenScenery(MorveskImage& image) {
  // Both sides must exceed their limit. A texture 800 wide and 1000 high is handled, but one 1024
  // wide and 800 high is left alone.
  if (image.texture()->height() <= 867 || image.texture()->width() <= 768) return;
  // There are three cases: a setting that is already "none" is passed over in silence, a default
  // is logged as RESET and switched off, and any other value is logged as OVERRIDE and kept.
  auto lighten = [&image](const char* what, auto now, auto byDefault, auto&& set) {
    if (nameOf(now) == "none") return;
    bool reset = now == byDefault;
    Utils::log(std::string(reset ? "RESET" : "OVERRIDE") + "::SCENERY " + image.name() + " " + what + "=" +
               std::string(nameOf(now)) + (reset ? "->NONE" : ""));
    if (reset) set();
  };
  lighten("blendMode", image.blendMode(), BlendMode::AUTO, [&] { image.blendMode(BlendMode::NONE); });
  // `createImage` has already set smoothing to NONE, so this finds something to do only if the
  // properties changed it.
  lighten("smoothing", image.smoothing(), Image::defaultSmoothing, [&] { image.smoothing(Smoothing::NONE); });
}

}  // namespace

Ref<MorveskImage> Component::createImage(const Picture& picture, const Props& props1, const Props& props2,
                                         const Props& props3) {
  auto image = make<MorveskImage>(picture);
  // Set before the properties, so that a caller can still choose another smoothing.
  image->smoothing(Smoothing::NONE);
  setDynamics(image, props1, props2, props3);
  return image;
}

Ref<MorveskImage> Component::addImage(const Picture& picture, const Props& props1, const Props& props2,
                                      const Props& props3) {
  return addImageAt(-1, picture, props1, props2, props3);
}

Ref<MorveskImage> Component::addImageAt(int index, const Picture& picture, const Props& props1,
                                        const Props& props2, const Props& props3) {
  auto image = createImage(picture, props1, props2, props3);
  place(image, index);
  // Comes after the properties, because it has to see the caller's settings. Images made with
  // `createImage` alone do not pass through here.
  lightenScenery(*image);
  return image;
}

Ref<DisposableImage> Component::createDisposableImage(const std::string& name, const Pixels& data,
                                                      const Props& props1, const Props& props2,
                                                      const Props& props3) {
  // A texture takes precedence over a bitmap, and `name` is then not used.
  auto image =
      data.texture ? make<DisposableImage>(data.texture) : DisposableImage::fromBitmapData(name, data.bitmap);
  image->smoothing(Smoothing::NONE);
  setDynamics(image, props1, props2, props3);
  return image;
}

Ref<DisposableImage> Component::addDisposableImage(const std::string& name, const Pixels& data,
                                                   const Props& props1, const Props& props2,
                                                   const Props& props3) {
  return addDisposableImageAt(name, -1, data, props1, props2, props3);
}

Ref<DisposableImage> Component::addDisposableImageAt(const std::string& name, int index, const Pixels& data,
                                                     const Props& props1, const Props& props2,
                                                     const Props& props3) {
  auto image = createDisposableImage(name, data, props1, props2, props3);
  place(image, index);
  return image;
}

Ref<DisposableImage> Component::addDisposableImage2(const Pixels& data, const Props& props1,
                                                    const Props& props2, const Props& props3) {
  // The name matters only for a bitmap, whose texture is then called "?".
  return addDisposableImage(data.texture ? data.texture->name() : "?", data, props1, props2, props3);
}

Ref<Quad> Component::addQuad(double width, double height, std::uint32_t color, const Props& props1,
                             const Props& props2, const Props& props3) {
  return addObject(make<Quad>(width, height, color), props1, props2, props3);
}

Ref<Quad> Component::addQuadAt(int index, double width, double height, std::uint32_t color,
                               const Props& props1, const Props& props2, const Props& props3) {
  return addObjectAt(index, make<Quad>(width, height, color), props1, props2, props3);
}

void Component::guardSize(const char* fieldClass, int& width, int& height) const {
  // One bad side replaces both: 120 by 0 becomes 1 by 1. The sizes are references, so `createText`
  // goes on with the corrected values instead of failing.
  if (width > 0 && height > 0) return;
  Utils::log("TFClass=" + std::string(fieldClass) + ", Component.createText<" + std::string(classOf(*this)) +
             "> width=" + std::to_string(width) + ", height=" + std::to_string(height));
  Utils::logError(MorveskError("PLEASE ADJUST TextField"), false);
  width = height = 1;
}

Ref<MorveskTextField> Component::createText(int width, int height, const Value& text,
                                            const std::string& fontName, const Props& props1,
                                            const Props& props2, const Props& props3) const {
  guardSize("MorveskTextField", width, height);
  auto field = make<MorveskTextField>(width, height, text.toBoolean() ? text.toText() : "", fontName, -1);
  // Set before the properties, which can replace it.
  field->blendMode(BlendMode::NORMAL);
  setDynamics(field, props1, props2, props3);
  return field;
}

Ref<MorveskTextField> Component::addText(int width, int height, const Value& text,
                                         const std::string& fontName, const Props& props1,
                                         const Props& props2, const Props& props3) {
  auto field = createText(width, height, text, fontName, props1, props2, props3);
  addChild(field);
  return field;
}

Ref<MorveskFrameClip> Component::createMovie(const Pictures& frames, const Props& props1, const Props& props2,
                                             const Props& props3) {
  auto clip = make<MorveskFrameClip>(frames);
  // Hidden before the properties are applied, so that they can still make the clip visible.
  clip->visible(false);
  setDynamics(clip, props1, props2, props3);
  return clip;
}

Ref<MorveskFrameClip> Component::createDisposableMovie(const Pictures& frames, const Props& props1,
                                                       const Props& props2, const Props& props3) {
  Ref<MorveskFrameClip> clip = make<DisposableFrameClip>(frames);
  clip->visible(false);
  setDynamics(clip, props1, props2, props3);
  return clip;
}

Ref<MorveskFrameClip> Component::addMovie(const Pictures& frames, const Props& props1, const Props& props2,
                                          const Props& props3) {
  return addMovieAt(-1, frames, props1, props2, props3);
}

Ref<MorveskFrameClip> Component::addMovieAt(int index, const Pictures& frames, const Props& props1,
                                            const Props& props2, const Props& props3) {
  auto clip = createMovie(frames, props1, props2, props3);
  place(clip, index);
  return clip;
}

Ref<MorveskFrameClip> Component::addDisposableMovie(const Pictures& frames, const Props& props1,
                                                    const Props& props2, const Props& props3) {
  auto clip = createDisposableMovie(frames, props1, props2, props3);
  addChild(clip);
  return clip;
}

// --- what happens later

DelayedCallBean& Component::delayedCalls() {
  // Made on first use, so a component without delayed calls holds only a null pointer.
  if (!delayedCalls_) delayedCalls_ = std::make_unique<DelayedCallBean>();
  return *delayedCalls_;
}

Ref<DelayedCall> Component::delayCall2(Callback<> function, double seconds) {
  // Fails at the place of the mistake, not seconds later when the call is due.
  if (!function) throw Error("null call");
  auto call = juggler->delayCall(std::move(function), seconds);
  delayCallUnique(call);
  return call;
}

void Component::delayCall(const std::string& key, Ref<DelayedCall> call, bool removePrevious) {
  delayedCalls().put(key, std::move(call), removePrevious);
}

void Component::delayCallUnique(Ref<DelayedCall> call) {
  // The counter is shared by all components and gives the keys "1", "2" and so on. Avoid plain
  // numbers as keys for `delayCall`: a call stored as "7" could be stopped by an unnamed one that
  // gets the same key.
  static unsigned unnamed = 0;
  delayCall(std::to_string(++unnamed), std::move(call));
}

bool Component::destroyCall(const std::string& key) {
  bool found = delayedCalls_ && delayedCalls_->destroy(key);
  // `found` implies that the bean exists. It is freed with its last call, and `delayedCalls` makes
  // a new one when needed.
  if (found && delayedCalls_->empty()) delayedCalls_.reset();
  return found;
}

void Component::destroyDelayedCalls() { delayedCalls_.reset(); }
bool Component::delayRunning(const std::string& key) const {
  return delayedCalls_ && delayedCalls_->isRunning(key);
}

void Component::playSteps(std::vector<Step> steps) {
  // The old scene is stopped before its reference is overwritten. This also works when a step of
  // the old scene starts the new one, since `stopSteps` keeps the old one alive for the rest of
  // the frame.
  stopSteps();
  steps_ = make<Storyboard>(std::move(steps));
  juggler->add(steps_);
}

void Component::stopSteps() {
  if (!steps_) return;
  steps_->stop();
  // a callback of the animation may be running now, so keep the animation alive until the end of the frame
  Loop::ME->bury(std::exchange(steps_, nullptr));
}

// `steps_` is not cleared when a scene runs to its end, so the storyboard itself has to be asked.
bool Component::playingSteps() const { return steps_ && steps_->isPlaying(); }

namespace {

void gather(const Container& container, std::vector<const Object*>& targets) {
  for (const auto& child : container.children()) {
    if (auto* component = dynamic_cast<Component*>(child.get())) {
      // Scenes are not in the list of tween targets, so each nested component's scene is stopped
      // during the walk.
      component->stopSteps();
      gather(*component, targets);
    }
    targets.push_back(child.get());
  }
}

}  // namespace

void Component::killTweens() {
  stopSteps();
  // `gather` lists only what is below the container, so the component itself is put in first. The
  // juggler then gets the whole list in one call.
  std::vector<const Object*> targets{this};
  gather(*this, targets);
  juggler->removeTweenList(targets);
}

// --- drawings that are kept

Ref<Container> Component::flattenGroup(std::initializer_list<Ref<DisplayObject>> quads) {
  auto group = make<Container>();
  for (const auto& quad : quads) {
    // Null entries are skipped, so optional parts can be passed as they are.
    if (quad) group->addChild(quad);
  }
  // Flattened last, because the kept drawing must contain all the children.
  group->flatten();
  return group;
}

// Hidden images are left out, and a later change of visibility shows only after another call.
// Unlike in `flattenGroup`, no entry may be null.
void Component::flattenImages(const std::vector<Ref<DisplayObject>>& images, Container& sprite) {
  sprite.removeChildren();
  for (const auto& image : images) {
    if (image->visible()) sprite.addChild(image);
  }
  sprite.flatten();
}

void mergeProps(const Props& source, Props& target) {
  // Keys that `target` lacks are ignored, and its order stays. With FONT_SIZE 22 and COLOR in
  // `source` and only FONT_SIZE 12 in `target`, the result is FONT_SIZE 22 alone. If `source`
  // repeats a key, its last value wins.
  for (auto& [key, value] : target) {
    for (const auto& property : source) {
      if (property.key == key) value = property.value;
    }
  }
}

}  // namespace view
