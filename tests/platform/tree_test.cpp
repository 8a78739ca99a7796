/*
 * Checks how containers order, move and dispose of their children, and how layout properties and
 * matrices place them. Leaves with one-letter names make an order readable as a string, and they
 * write into a shared diary when they are disposed of. The geometry tests set properties in
 * sequence on the same objects, so each expected number builds on the ones before it.
 */
#include "platform/scene/leaves.h"
#include "support/display.h"

namespace platform {
namespace {

using enum Key;

/// Tests the order and the places of display objects.
struct TreeTest : Display {
  /// Records when it is disposed of.
  struct Leaf : Quad {
    // The diary is kept by reference and has to outlive the leaf; the fixture holds it.
    Leaf(std::string& diary, const std::string& name) : Quad(10, 10), diary(diary) { this->name(name); }
    void dispose() override {
      diary += name() + " ";
      Quad::dispose();
    }
    std::string& diary;
  };

  Ref<Leaf> leaf(const std::string& name) { return std::make_shared<Leaf>(diary, name); }
  static std::string order(const Container& box) {
    std::string names;
    for (const auto& child : box.children()) names += child->name();
    return names;
  }

  std::string diary;
};

TEST_F(TreeTest, ChildrenStandInTheirOrder) {
  Container box;
  for (auto name : {"a", "b", "c", "d", "e"}) box.addChild(leaf(name));
  auto b = box.getChildByName("b");
  box.addChildAt(leaf("f"), 2);
  EXPECT_EQ(order(box), "abfcde");
  // Adding a child again takes it out of its old place and puts it at the end, without a second
  // entry.
  box.addChild(b);
  EXPECT_EQ(order(box), "afcdeb") << "who is in there already moves";
  box.addChildAt(b, 1);
  EXPECT_EQ(order(box), "abfcde");
  box.swapChildren(b.get(), box.getChildByName("e").get());
  EXPECT_EQ(order(box), "aefcdb");
  // Both ends are included: e, f and c at 1 to 3 go. Without a second number everything from the
  // index on goes.
  box.removeChildren(1, 3);
  EXPECT_EQ(order(box), "adb");
  box.removeChildren(1);
  EXPECT_EQ(order(box), "a");
  EXPECT_EQ(b->parent(), nullptr);
  EXPECT_EQ(box.getChildByName("b"), nullptr);
  // One child is left, so 2 is too far for adding and 1 is too far for getting.
  EXPECT_THROW(box.addChildAt(b, 2), Error);
  EXPECT_THROW(box.getChildAt(1), Error);

  auto inner = std::make_shared<Container>(), innermost = std::make_shared<Container>();
  box.addChild(inner);
  inner->addChild(innermost);
  EXPECT_TRUE(box.contains(innermost.get()));
  EXPECT_THROW(innermost->addChild(inner), Error) << "nobody stands inside himself";
}

TEST_F(TreeTest, DisposesOfItsChildrenToo) {
  auto box = std::make_shared<Container>();
  for (auto name : {"a", "b"}) box->addChild(leaf(name));
  box->dispose();
  EXPECT_EQ(diary, "b a ") << "the last one goes first";
  EXPECT_TRUE(box->disposed());
}

TEST_F(TreeTest, LayoutActsOnceWithTheSizesOfTheMoment) {
  auto base = std::make_shared<Quad>(200, 50), object = std::make_shared<Quad>(101, 30);
  base->x(10);
  apply(*object, {{CENTER_RELATIVE_TO, base.get()}});
  // The centre of the base is 10 + 100 = 110, and 110 - 50.5 = 59.5 is cut to 59.
  EXPECT_EQ(object->x(), 59) << "cut to a whole number";
  EXPECT_EQ(object->y(), 10);
  base->x(-10);
  // Centring is worked out once; the object does not follow when the base moves.
  EXPECT_EQ(object->x(), 59);
  base->width(100);
  apply(*object, {{CENTER_X_RELATIVE_TO, base.get()}});
  // The centre is now -10 + 50 = 40, and 40 - 50.5 = -10.5 is cut to -10.
  EXPECT_EQ(object->x(), -10) << "toward zero";

  // XD and YD add to the present place: -10 + 5 = -5 and 10 - 4 = 6.
  apply(*object, {{XD, 5}, {YD, -4}, {SCALE, 2}, {CENTER_PIVOTS, true}});
  EXPECT_EQ(object->x(), -5);
  EXPECT_EQ(object->y(), 6);
  EXPECT_EQ(object->pivotX(), 50.5) << "of the size without its scale";
  apply(*object, {{PIVOT_RATIO_Y, 0.1}, {WIDTH, 50.5}});
  EXPECT_EQ(object->pivotY(), 3);
  // Setting a width changes the scale: 50.5 / 101 = 0.5.
  EXPECT_EQ(object->scaleX(), 0.5);
}

TEST_F(TreeTest, BoundsAndMatricesFollow) {
  auto box = add(std::make_shared<Container>(), {{X, 100}, {Y, 10}, {SCALE, 2}});
  auto shown = leaf("a"), hidden = leaf("b");
  apply(*hidden, {{X, 40}, {ROTATION, M_PI / 2}, {VISIBLE, false}});
  box->addChild(shown);
  box->addChild(hidden);
  // Turned by a quarter, the hidden leaf covers 30 to 40 across, so the content is 40 by 10 before
  // the box doubles it.
  EXPECT_EQ(box->bounds(), (Rectangle{100, 10, 80, 20})) << "what is invisible counts";
  EXPECT_EQ(shown->bounds(*box->parent()), (Rectangle{100, 10, 20, 20}));
  // In the box the point is 35,2, which is -5,2 from the leaf's origin; turning it back gives 2,5.
  EXPECT_EQ(hidden->globalToLocal({170, 14}), (Point{2, 5}));

  shown->transformationMatrix() = {1, 0, 0, 1, 7, 8};
  // The matrix moves by 7,8, which the box doubles and shifts to 114,26. The leaf's own x and y
  // know nothing of it.
  EXPECT_EQ(shown->localToGlobal({0, 0}), (Point{114, 26}));
  EXPECT_EQ(shown->x(), 0);
  shown->alpha(0.5);
  EXPECT_EQ(shown->bounds().x, 7) << "it holds until the place is set";
  // Setting y builds the matrix anew from x = 0 and y = 1, and the 7,8 is lost.
  shown->y(1);
  EXPECT_EQ(shown->bounds(), (Rectangle{0, 1, 10, 10}));
}

}  // namespace
}  // namespace platform
