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
/// A screen says in `draww` what is on it, where, and what happens when it is touched:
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
/// - Whoever makes a component calls `draw()` once, or adds it with `addComp`, which does. Constructors only
///   take values.
/// - A property list acts in the order written: first what changes the size (TEXT, FONT_SIZE, SCALE), then
///   what depends on it (CENTER_PIVOTS, CENTER_RELATIVE_TO, RESIZE_OFFSET). Builders take up to three, so
///   that a look can be shared: `addText(90, 30, "x2", FONT, MARK, {{X, 30}})`.
/// - Members hold children in a `Ref`. Whoever looks up or across holds a plain pointer or a `Weak`.
/// - A handler is `{this, &Screen::function}` or `{this, [this] { … }}`. It may take the button and the touch,
///   or less, and it may dispose of the button, of the screen, or of both.
/// - What happens later: `delayCall2({this, &Screen::hint}, 1.5)` for one call, `MTween->to(…)` for one
///   movement, `playSteps({…})` for a whole scene (view/animation/storyboard.h). All of it ends with the
///   component.
/// - Touches reach a component only after a touchable one has been added into it, and never while somebody has
///   switched `touchable` off. To be touched itself it derives from `TouchableComponent`
///   (view/touchable_component.h).
class Component : public Container {
 public:
  Component();
  ~Component() override;

  /// Builds the content, once.
  Component* draw();
  /// Builds it again; the subclass is responsible for what was there.
  Component* redraw();
  bool isDrawn() const { return drawn_; }
  /// Takes the component off the screen with all that is below it, and ends its calls and movements. While
  /// the app sleeps this waits for the wake-up.
  void dispose() override;
  bool isDisposed() const { return disposed_; }

  // Sizes are whole units.
  void width(double value) override;
  void height(double value) override;
  using Container::height;
  using Container::width;
  Component* pos(int x, int y);
  void xy(const Component& other);
  void xy(Point point);
  /// Frames drawn so far.
  static unsigned frameCount();
  virtual std::string toString() const;
  /// Switched off it stays off, whatever is added.
  void touchable(bool value) override;
  using Container::touchable;

  void addChild(Ref<DisplayObject> child) override;
  void addChildAt(Ref<DisplayObject> child, int index) override;
  void topChild(const Ref<DisplayObject>& child);
  void bottomChild(const Ref<DisplayObject>& child);

  // Builders. Each makes something, applies the property lists to it, adds it on top and answers it. The
  // variants with an index put it there instead; -1 is on top.

  /// Pictures come from the packs by their name.
  Ref<MorveskImage> addImage(const Picture& picture, const Props& = {}, const Props& = {}, const Props& = {});
  Ref<MorveskImage> addImageAt(int index, const Picture& picture, const Props& = {}, const Props& = {},
                               const Props& = {});
  /// An image that owns its texture. Bitmaps get a texture of that name.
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

  /// A text in a box. `text` may be any value; 0 and nothing give the empty text.
  Ref<MorveskTextField> addText(int width, int height, const Value& text, const std::string& fontName,
                                const Props& = {}, const Props& = {}, const Props& = {});
  /// The text of a dictionary key.
  Ref<DynamicTextField> addDynamicText(int width, int height, const std::string& key, bool uppercase,
                                       const std::string& fontName, const Props& = {}, const Props& = {},
                                       const Props& = {});

  /// A plain button: a picture, a text on it, and another picture while it is pressed, if there is one
  /// (view/buttons/simple_button.h).
  Ref<SimpleButtonComponent> addButton(const Face& upTexture, const std::string& text,
                                       const Face& downTexture, const std::string& fontName = "",
                                       const Props& = {}, const Props& = {}, const Props& = {});

  /// A sequence of pictures, by textures or by the beginning of their names. Hidden until it plays.
  Ref<MorveskFrameClip> addMovie(const Pictures& frames, const Props& = {}, const Props& = {},
                                 const Props& = {});
  Ref<MorveskFrameClip> addMovieAt(int index, const Pictures& frames, const Props& = {}, const Props& = {},
                                   const Props& = {});
  /// The same, owning its textures.
  Ref<MorveskFrameClip> addDisposableMovie(const Pictures& frames, const Props& = {}, const Props& = {},
                                           const Props& = {});

  /// Makes a component, draws it and adds it: `addComp<CollectButton>({{X, 244}})`.
  template <std::derived_from<Component> T = Component>
  Ref<T> addComp(const Props& props1 = {}, const Props& props2 = {}, const Props& props3 = {}) {
    return addComp(make<T>(), props1, props2, props3);
  }
  /// The same with one that is already there: `addComp(make<ConfirmationButton>(24, "PLAY"), {{X, 244}})`.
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
  /// Any other display object.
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
  /// Makes and draws a component without adding it.
  template <std::derived_from<Component> T = Component>
  static Ref<T> createComp(const Props& props1 = {}, const Props& props2 = {}, const Props& props3 = {}) {
    auto component = make<T>();
    component->draw();
    setDynamics(component, props1, props2, props3);
    return component;
  }

  /// Shows and hides this component, or all that are named: `show(chest, time)`. Absent ones are passed over.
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

  /// Plays and stops anything animated: frame clips, movie components, paths.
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
  /// Plays that many passes, then calls `complete`: `playAnima(hammer, 1, {this, &Card::onHammer}, 500)`.
  void playAnima(const Anima& anima, int loops = Animatables::ENDLESS, Callback<Object*> complete = {},
                 double delayInMillis = 0, Callback<Object*> repeat = {}) {
    Animatables::playAnima(this, anima, loops, std::move(complete), delayInMillis, std::move(repeat));
  }

  /// Calls the function after some seconds, unless the component goes first.
  Ref<DelayedCall> delayCall2(Callback<> function, double seconds);
  /// Holds a call under a key: a later one under the same key takes its place, and stops it unless told not
  /// to. `delayCall("hint", juggler->delayCall({this, &Screen::hint}, 1.5))`
  void delayCall(const std::string& key, Ref<DelayedCall> call, bool removePrevious = true);
  void delayCallUnique(Ref<DelayedCall> call);
  bool destroyCall(const std::string& key);
  void destroyDelayedCalls();
  bool delayRunning(const std::string& key) const;

  /// Plays a scene of timed steps (view/animation/storyboard.h). A second one takes the place of the first.
  void playSteps(std::vector<Step> steps);
  /// Ends the scene where it stands; nothing that was still to come happens.
  void stopSteps();
  bool playingSteps() const;

  /// Ends every tween of this component and of all that is below it.
  void killTweens();

  /// Lays named children of the target out anew: `{"title": {"x": 66}}`. The next set starts from the layout
  /// as it was built.
  void setProps(const Ref<Container>& target, const Value& set);
  // For developers, in their builds: a panel to edit such a set, and an address to take it from
  // (view/console/debug_console.h).
  void console(const std::vector<Weak<Container>>& targets);
  void mobConsole(const std::string& url, const std::vector<Weak<Container>>& targets);

 protected:
  /// Where a subclass builds its children.
  virtual void draww() {}
  /// Touches pass through a component once a touchable one is in it.
  virtual void resolveTouchableHierarchy(DisplayObject& child);

  // The makers behind the builders; they add nothing.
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

  /// Applies property lists to anything, in order.
  template <class T>
  static void setDynamics(const Ref<T>& object, const Props& props1, const Props& props2 = {},
                          const Props& props3 = {}) {
    applyAll(*object, props1, props2, props3);
  }

  /// Static groups become one cached drawing.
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

  std::unique_ptr<DelayedCallBean> delayedCalls_;  ///< made with the first call
  Ref<Storyboard> steps_;
  bool drawn_ = false;
  bool untouchable_ = false;  ///< somebody has switched touches off
};

/// Copies into `target` the values of `source` whose keys it holds.
void mergeProps(const Props& source, Props& target);

}  // namespace view
