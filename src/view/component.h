#pragma once

#include "platform/scene/container.h"
#include "platform/scene/leaves.h"
#include "view/animation/storyboard.h"
#include "view/animation/tween.h"
#include "view/images/image.h"
#include "view/text/text_field.h"

namespace view {

class DelayedCallBean;
class DynamicTextField;
class Face;
class MorveskFrameClip;
class SimpleButtonComponent;

/// The base of every screen and of everything on it.
///
/// A screen says in `draww` what is on it, where, and what happens when it is touched. Others call `draw`, which
/// calls `draww` once.
///
///   class FooterBonus : public Component {
///    protected:
///     void draww() override {
///       chest = addImage("treasure_closed", {{CENTER_PIVOTS, true}, {X, 150}, {Y, 50}});
///       collect = addComp<CollectButton>({{X, 244}, {RELEASE, {this, &FooterBonus::onCollect}}});
///       time = addText(120, 30, "", Fonts::PT_SANS_BOLD, {{FONT_SIZE, 22}, {COLOR, 0xFFEEAC}});
///     }
///
///    private:
///     void onCollect() {
///       collect->disable();
///       MTween->to(chest, 0.4, {{SCALE, 1.2}, {ON_COMPLETE, {this, &FooterBonus::open}}}, "easeOutBack", true);
///     }
///     Ref<MorveskImage> chest;
///     Ref<CollectButton> collect;
///     Ref<MorveskTextField> time;
///   };
///
/// - Call `draw()` once for each component that you make, or add it with `addComp`, which calls it.
///   Constructors only store values, because `draww` makes the children.
/// - Properties are set in the order written. Put those that change the size first (TEXT, FONT_SIZE, SCALE),
///   and those that depend on it after them (CENTER_PIVOTS, CENTER_RELATIVE_TO, RESIZE_OFFSET). Builders take
///   up to three lists, so that several things can share one: `addText(90, 30, "x2", FONT, MARK, {{X, 30}})`.
/// - Members hold children in a `Ref`, and parents or siblings in a plain pointer or a `Weak`.
/// - A handler is `{this, &Screen::function}` or `{this, [this] { … }}`. It may take the button and the
///   touch, only the button, or nothing. It may dispose of the button and of the screen.
/// - For things that happen later use `delayCall2({this, &Screen::hint}, 1.5)` for one call, `MTween->to(…)`
///   for one movement, and `playSteps({…})` for a whole scene (view/animation/storyboard.h). They all end
///   with the component.
/// - A component passes touches on as soon as it contains a touchable one, unless `touchable` has been
///   switched off. To be touched itself it must derive from `TouchableComponent`
///   (view/touchable_component.h).
class Component : public Container {
 public:
  Component();
  ~Component() override;

  /// Builds the content. Call this once.
  Component* draw();
  /// Builds the content again. The subclass must remove the old content first.
  Component* redraw();
  bool isDrawn() const { return drawn_; }
  /// Removes the component and its children from the screen, and ends their delayed calls and animations. If
  /// the app is asleep, this happens when it wakes up.
  void dispose() override;
  bool isDisposed() const { return disposed_; }

  // A component's width and height are set in whole units; a fraction is cut off.
  void width(double value) override;
  void height(double value) override;
  using Container::height;
  using Container::width;
  Component* pos(int x, int y);
  void xy(const Component& other);
  void xy(Point point);
  /// How many frames the program has drawn so far.
  static unsigned frameCount();
  virtual std::string toString() const;
  /// Sets whether the component and its children can be touched. `touchable(false)` also holds for children
  /// that are added later.
  void touchable(bool value) override;
  using Container::touchable;

  void addChild(Ref<DisplayObject> child) override;
  void addChildAt(Ref<DisplayObject> child, int index) override;
  void topChild(const Ref<DisplayObject>& child);
  void bottomChild(const Ref<DisplayObject>& child);

  // Builders. Each makes an object, sets its properties, adds it on top and returns it. The variants with an
  // index insert it at that place; -1 means on top.

  /// Adds a picture, which is found in the packs by its name.
  Ref<MorveskImage> addImage(const Picture& picture, const Props& = {}, const Props& = {}, const Props& = {});
  Ref<MorveskImage> addImageAt(int index, const Picture& picture, const Props& = {}, const Props& = {},
                               const Props& = {});
  /// Adds an image that frees its texture when it is disposed of. `data` is the texture, or a bitmap from
  /// which a texture called `name` is made.
  Ref<DisposableImage> addDisposableImage(const std::string& name, const Pixels& data, const Props& = {},
                                          const Props& = {}, const Props& = {});
  Ref<DisposableImage> addDisposableImageAt(const std::string& name, int index, const Pixels& data,
                                            const Props& = {}, const Props& = {}, const Props& = {});
  Ref<DisposableImage> addDisposableImage2(const Pixels& data, const Props& = {}, const Props& = {},
                                           const Props& = {});
  Ref<Quad> addQuad(double width, double height, std::uint32_t color, const Props& = {}, const Props& = {},
                    const Props& = {});
  Ref<Quad> addQuadAt(int index, double width, double height, std::uint32_t color, const Props& = {},
                      const Props& = {}, const Props& = {});

  /// Adds a text in a box. `text` can be a number, but the number 0 shows nothing. To show a zero, pass "0".
  Ref<MorveskTextField> addText(int width, int height, const Value& text, const std::string& fontName,
                                const Props& = {}, const Props& = {}, const Props& = {});
  /// Adds the dictionary's text for a key.
  Ref<DynamicTextField> addDynamicText(int width, int height, const std::string& key, bool uppercase,
                                       const std::string& fontName, const Props& = {}, const Props& = {},
                                       const Props& = {});

  /// Adds a button with a picture and a text on it. A second picture, for the pressed button, is optional.
  Ref<SimpleButtonComponent> addButton(const Face& upTexture, const std::string& text,
                                       const Face& downTexture, const std::string& fontName = "",
                                       const Props& = {}, const Props& = {}, const Props& = {});

  /// Adds a sequence of pictures, given as textures or by the beginning of their names. It is hidden until it
  /// plays.
  Ref<MorveskFrameClip> addMovie(const Pictures& frames, const Props& = {}, const Props& = {},
                                 const Props& = {});
  Ref<MorveskFrameClip> addMovieAt(int index, const Pictures& frames, const Props& = {}, const Props& = {},
                                   const Props& = {});
  /// Adds a sequence of pictures that owns its textures: they are freed with it.
  Ref<MorveskFrameClip> addDisposableMovie(const Pictures& frames, const Props& = {}, const Props& = {},
                                           const Props& = {});

  /// Makes a component, draws it and adds it: `addComp<CollectButton>({{X, 244}})`.
  template <std::derived_from<Component> T = Component>
  Ref<T> addComp(const Props& props1 = {}, const Props& props2 = {}, const Props& props3 = {}) {
    return addComp(make<T>(), props1, props2, props3);
  }
  /// Adds a component and calls its `draw`: `addComp(make<ConfirmationButton>(24, "PLAY"), {{X, 244}})`.
  template <std::derived_from<Component> T>
  Ref<T> addComp(Ref<T> component, const Props& props1 = {}, const Props& props2 = {},
                 const Props& props3 = {}) {
    return addCompAt(-1, std::move(component), props1, props2, props3);
  }
  template <std::derived_from<Component> T>
  Ref<T> addCompAt(int index, Ref<T> component, const Props& props1 = {}, const Props& props2 = {},
                   const Props& props3 = {}) {
    component->draw();
    return addObjectAt(index, std::move(component), props1, props2, props3);
  }
  /// Adds a display object, such as a coloured rectangle. For a component use `addComp`, which also builds
  /// its content.
  template <std::derived_from<DisplayObject> T>
  Ref<T> addObject(Ref<T> object, const Props& props1 = {}, const Props& props2 = {},
                   const Props& props3 = {}) {
    return addObjectAt(-1, std::move(object), props1, props2, props3);
  }
  template <std::derived_from<DisplayObject> T>
  Ref<T> addObjectAt(int index, Ref<T> object, const Props& props1 = {}, const Props& props2 = {},
                     const Props& props3 = {}) {
    setDynamics(object, props1, props2, props3);
    place(object, index);
    return object;
  }
  /// Makes a component and builds its content. The caller must add it to a parent.
  template <std::derived_from<Component> T = Component>
  static Ref<T> createComp(const Props& props1 = {}, const Props& props2 = {}, const Props& props3 = {}) {
    auto component = make<T>();
    component->draw();
    setDynamics(component, props1, props2, props3);
    return component;
  }

  /// `hide()` hides this component, and `hide(chest, title)` hides these two objects instead. `show` works in
  /// the same way.
  void show() { visible(true); }
  void hide() { visible(false); }
  template <class... T>
  void show(const Ref<T>&... objects) {
    (setVisible(objects.get(), true), ...);
  }
  template <class... T>
  void hide(const Ref<T>&... objects) {
    (setVisible(objects.get(), false), ...);
  }

  /// Play and stop anything animated: frame clips, movie components, paths.
  template <class... T>
  static void play(const T&... animas) {
    (Animatables::play(animas), ...);
  }
  template <class... T>
  static void stop(const T&... animas) {
    (Animatables::stop(animas), ...);
  }
  static void stopIfPlaying(const Ref<FrameClip>& clip) {
    if (clip->isPlaying()) clip->stop();
  }
  /// Plays an animation `loops` times and then calls `complete`. This example waits 500 milliseconds and
  /// plays the animation `hammer` once: `playAnima(hammer, 1, {this, &Card::onHammer}, 500)`.
  void playAnima(const Anima& anima, int loops = Animatables::ENDLESS, Callback<Object*> complete = {},
                 double delayInMillis = 0, Callback<Object*> repeat = {}) {
    Animatables::playAnima(this, anima, loops, std::move(complete), delayInMillis, std::move(repeat));
  }

  /// Calls the function after some seconds, unless the component is disposed of before.
  Ref<DelayedCall> delayCall2(Callback<> function, double seconds);
  /// Keeps a delayed call under a key, so that `destroyCall` can stop it. Stops an older call with this key,
  /// unless `removePrevious` is false: `delayCall("hint", juggler->delayCall({this, &Screen::hint}, 1.5))`.
  void delayCall(const std::string& key, Ref<DelayedCall> call, bool removePrevious = true);
  /// Cancels this delayed call when the component is disposed of.
  void delayCallUnique(Ref<DelayedCall> call);
  bool destroyCall(const std::string& key);
  void destroyDelayedCalls();
  bool delayRunning(const std::string& key) const;

  /// Plays a scene of timed steps (view/animation/storyboard.h). A component plays one scene at a time; a new
  /// one replaces it.
  void playSteps(std::vector<Step> steps);
  /// Stops what `playSteps` is playing. The moved objects stay where they are.
  void stopSteps();
  bool playingSteps() const;

  /// Ends all tweens of this component and of everything in it.
  void killTweens();

  /// Changes objects in the container `target`, by name: `{"title": {"x": 66}}` moves the object "title".
  /// First undoes the changes of earlier calls.
  void setProps(const Ref<Container>& target, const Value& set);
  // Tools for developer builds, which change the layout while the program runs. `console` opens a panel for
  // entering changes, and `mobConsole` reads changes from a URL every few seconds.
  void console(const std::vector<Weak<Container>>& targets);
  void mobConsole(const std::string& url, const std::vector<Weak<Container>>& targets);

 protected:
  /// Where a subclass builds its children.
  virtual void draww() {}
  /// Lets touches through to a new child if that is touchable.
  virtual void resolveTouchableHierarchy(DisplayObject& child);

  // The `create…` functions make the same objects as the `add…` functions, without adding them to the
  // component.
  static Ref<MorveskImage> createImage(const Picture& picture, const Props& = {}, const Props& = {},
                                       const Props& = {});
  static Ref<DisposableImage> createDisposableImage(const std::string& name, const Pixels& data,
                                                    const Props& = {}, const Props& = {}, const Props& = {});
  static Ref<SimpleButtonComponent> createButton(const Face& upTexture, const std::string& text,
                                                 const Face& downTexture, const std::string& fontName = "",
                                                 const Props& = {}, const Props& = {}, const Props& = {});
  static Ref<MorveskFrameClip> createMovie(const Pictures& frames, const Props& = {}, const Props& = {},
                                           const Props& = {});
  static Ref<MorveskFrameClip> createDisposableMovie(const Pictures& frames, const Props& = {},
                                                     const Props& = {}, const Props& = {});
  Ref<MorveskTextField> createText(int width, int height, const Value& text, const std::string& fontName,
                                   const Props& = {}, const Props& = {}, const Props& = {}) const;
  Ref<DynamicTextField> createDynamicText(int width, int height, const std::string& key, bool uppercase,
                                          const std::string& fontName, const Props& = {}, const Props& = {},
                                          const Props& = {}) const;

  /// Sets the properties of an object, in the order in which they are written. Set its size before you centre
  /// it.
  template <class T>
  static void setDynamics(const Ref<T>& object, const Props& props1, const Props& props2 = {},
                          const Props& props3 = {}) {
    applyAll(*object, props1, props2, props3);
  }

  /// Draws a group once and keeps the drawing. For groups that never change.
  static Ref<Container> flattenGroup(std::initializer_list<Ref<DisplayObject>> quads);
  static void flattenImages(const std::vector<Ref<DisplayObject>>& images, Container& sprite);

  /// For screens of which there is one at a time: `static inline Weak<PrizePanel> ME;` and in the constructor
  /// `singleton(ME, this)`, which refuses a second one until the first is disposed of.
  template <class T>
  static void singleton(Weak<T>& me, T* self) {
    if (me && !me->isDisposed()) throw Error(std::string(classOf(*self)) + " exists already");
    me = self;
  }

 private:
  static void setVisible(DisplayObject* object, bool visible);
  static void applyAll(Object& object, const Props& props1, const Props& props2, const Props& props3);
  void place(Ref<DisplayObject> object, int index);
  void guardSize(const char* fieldClass, int& width, int& height) const;
  DelayedCallBean& delayedCalls();

  /// delayed calls of this component; null until there is one
  std::unique_ptr<DelayedCallBean> delayedCalls_;
  Ref<Storyboard> steps_;
  bool drawn_ = false;
  /// true after `touchable(false)`: then adding a touchable child does not switch touches on again
  bool untouchable_ = false;
};

/// Copies values from `source` to `target`, but only for keys that `target` has.
void mergeProps(const Props& source, Props& target);

}  // namespace view
