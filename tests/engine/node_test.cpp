#include "engine/scene/node.h"

#include "engine/scene/sprite.h"
#include "tests/support/headless.h"
#include "tests/support/log_capture.h"

namespace {
using NodeTest = HeadlessTest;

Ref<Node> named(std::string_view name, Node* parent = nullptr, int z = 0) {
  auto node = make<Node>();
  node->name(name);
  if (parent) parent->add(*node, z);
  return node;
}

std::string order(const Node& parent) {
  std::string names;
  for (auto& child : parent.children()) names += child->name();
  return names;
}

TEST_F(NodeTest, ChildrenAreDrawnByZThenByOrderOfAdding) {
  auto parent = named("parent");
  auto a = named("a", parent.get()), b = named("b", parent.get(), 1), c = named("c", parent.get()), d = named("d", parent.get(), -1);
  EXPECT_EQ(order(*parent), "dacb");
  b->z(0);
  EXPECT_EQ(order(*parent), "dabc") << "changing z keeps the order of adding";
  a->detach();
  parent->add(*a);
  EXPECT_EQ(order(*parent), "dbca");
  a->add(*parent);
  parent->add(*parent);
  EXPECT_EQ(parent->parent(), nullptr) << "a node cannot be added to itself or to its child";
}

TEST_F(NodeTest, NamesAreFoundBreadthFirstAndStepByStep) {
  auto root = named("root"), panel = named("panel", root.get()), deep = named("btnLabel", panel.get());
  auto button = named("okBtn", root.get()), caption = named("btnLabel", button.get());
  auto top = named("btnLabel", root.get());
  EXPECT_EQ(root->find("btnLabel"), top.get());
  EXPECT_EQ(root->find("okBtn/btnLabel"), caption.get());
  EXPECT_EQ(root->find("okBtn/panel"), nullptr);
  EXPECT_EQ(root->find("root"), nullptr);
}

TEST_F(NodeTest, AMissingChildIsLoggedOnceAndInert) {
  auto panel = named("panel", &scene());
  LogCapture log;
  auto& missing = panel->at<Button>("okBtn");
  missing.text("OK");
  EXPECT_EQ(&panel->at<Button>("okBtn"), &missing);
  EXPECT_EQ(log.lines(), std::vector<std::string>{"No child panel/okBtn"});
  named("picture", panel.get());
  panel->at<Sprite>("picture").grey(true);
  EXPECT_EQ(log.lines().back(), "Child of another kind than asked for: panel/picture");
}

TEST_F(NodeTest, ADetachedNodeLivesAsLongAsItIsReferenced) {
  auto panel = named("panel", &scene()), child = named("child", panel.get());
  WeakRef<Node> weak(panel);
  panel->detach();
  EXPECT_FALSE(panel->onScene());
  EXPECT_FALSE(child->onScene());
  scene().add(*panel);
  EXPECT_TRUE(child->onScene());
  panel->detach();
  EXPECT_TRUE(weak);
  panel = {};
  EXPECT_FALSE(weak) << "a WeakRef is empty at once";
  int before = Node::existingCount();
  app().runFrames(1);
  EXPECT_EQ(Node::existingCount(), before - 1) << "the node is freed at the end of the frame; its child is still referenced";
  EXPECT_EQ(child->parent(), nullptr);
}

TEST_F(NodeTest, DisposeEndsANodeWithItsChildrenForGood) {
  struct Panel : Node {
    explicit Panel(std::string& l) : log(l) {}
    void dispose() override {
      log += name();
      Node::dispose();
    }
    std::string& log;
  };
  std::string log;
  auto panel = make<Panel>(log), child = make<Panel>(log);
  panel->name("p");
  child->name("c");
  panel->add(*child);
  scene().add(*panel);
  auto kept = named("kept", panel.get());
  kept->detach();
  panel->dispose();
  EXPECT_EQ(log, "pc");
  EXPECT_TRUE(child->isDisposed());
  EXPECT_FALSE(kept->isDisposed());
  EXPECT_EQ(scene().children().size(), 0u);
  scene().add(*panel);
  EXPECT_EQ(panel->parent(), nullptr) << "a disposed node cannot be added again";
}

TEST_F(NodeTest, PlacesFollowPositionAnchorScaleAndRotation) {
  auto parent = named("parent", &scene());
  parent->position(100, 100);
  auto child = make<Layout>();
  parent->add(*child);
  child->size(40, 20);
  child->position(10, 0);
  struct Case {
    Point anchor, scale;
    float rotation;
    Rect expected;
  };
  for (const Case& c : {Case{{0, 0}, {1, 1}, 0, {110, 100, 40, 20}},
                        {{0.5, 0.5}, {1, 1}, 0, {90, 90, 40, 20}},
                        {{0, 0}, {-2, 1}, 0, {30, 100, 80, 20}},
                        {{0, 0}, {1, 1}, 90, {110, 60, 20, 40}}}) {
    child->anchor(c.anchor.x, c.anchor.y);
    child->scale(c.scale.x, c.scale.y);
    child->rotation(c.rotation);
    Rect found = child->windowRect();
    EXPECT_NEAR(found.x, c.expected.x, 0.01);
    EXPECT_NEAR(found.y, c.expected.y, 0.01);
    EXPECT_NEAR(found.w, c.expected.w, 0.01);
    EXPECT_NEAR(found.h, c.expected.h, 0.01);
  }
  Point there = child->toWindow({3, 4}), back = child->toLocal(there);
  EXPECT_NEAR(back.x, 3, 0.001);
  EXPECT_NEAR(back.y, 4, 0.001);
}

TEST_F(NodeTest, DrawnBoundsCoverOnlyWhatIsVisible) {
  auto menu = make<Layout>();
  scene().add(*menu);
  menu->size(500, 500);
  auto area = [&](Rect place, Node& parent) {
    auto made = make<Layout>();
    made->position(place.x, place.y);
    made->size(place.w, place.h);
    made->fill(Colour::hex(0));
    parent.add(*made);
    return made;
  };
  area({10, 10, 20, 20}, *menu);
  auto strip = area({50, 10, 30, 30}, *menu);
  strip->clip(true);
  area({0, 0, 400, 10}, *strip);
  area({300, 300, 10, 10}, *menu)->visible(false);
  area({300, 300, 10, 10}, *menu)->enabled(false);
  EXPECT_EQ(menu->drawnBounds(), (Rect{10, 10, 70, 30}));
}

TEST_F(NodeTest, ActionsRunInTurnAndPauseOffTheScene) {
  auto node = named("node", &scene());
  std::string log;
  node->run(sequence(delay(0.1f), moveTo(0.1f, {60, 0}), call([&] {
                       log += "there";
                       node->run(fadeOut(0.1f));
                     })));
  app().runFrames(9);
  EXPECT_NEAR(node->x(), 30, 1);
  node->detach();
  runSeconds(1);
  EXPECT_NEAR(node->x(), 30, 1);
  scene().add(*node);
  app().runFrames(4);
  EXPECT_EQ(node->x(), 60);
  EXPECT_EQ(log, "there");
  app().runFrames(7);
  EXPECT_EQ(node->opacity(), 0);
  node->run(call([&] { node->dispose(); }));
  app().runFrames(2);
  EXPECT_TRUE(node->isDisposed());
}
}  // namespace
