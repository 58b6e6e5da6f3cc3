#include "engine/scene/edit_box.h"

#include "tests/support/headless.h"

namespace {
class EditBoxTest : public HeadlessTest {
 protected:
  EditBoxTest() {
    box->position(100, 100);
    box->onReturn([this] { log += "r"; });
    box->onBegan([this] { log += "b"; });
    scene().add(*box);
  }
  Ref<EditBox> box = make<EditBox>(EditBox::Look{.maxChars = 5});
  std::string log;
};

TEST_F(EditBoxTest, ATappedBoxTakesWhatIsTyped) {
  finger.type("lost");
  EXPECT_EQ(box->text(), "");
  finger.tap(*box);
  finger.type("你好");
  finger.key("left");
  finger.type("a b");
  EXPECT_EQ(box->text(), "你a b好");
  finger.type("more");
  EXPECT_EQ(box->text(), "你a b好") << "characters are counted, not bytes";
  finger.key("end");
  finger.key("backspace");
  EXPECT_EQ(box->text(), "你a b");
  finger.key("home");
  finger.key("delete");
  EXPECT_EQ(box->text(), "a b");
  finger.key("return");
  box->text("code");
  EXPECT_EQ(log, "br") << "text from code raises nothing";
}

TEST_F(EditBoxTest, InputEndsWhenTheBoxGoesOrAnotherThingIsTapped) {
  for (auto& end :
       std::vector<std::function<void()>>{[&] { finger.tap({700, 500}); }, [&] { box->detach(); }, [&] { box->enabled(false); }}) {
    finger.tap(*box);
    EXPECT_TRUE(box->focused());
    end();
    app().frames(1);
    EXPECT_FALSE(box->focused());
    box->enabled(true);
    scene().add(*box);
  }
}

TEST_F(EditBoxTest, TabGoesOnToTheNextBoxAndSelectsIt) {
  auto below = make<EditBox>();
  below->position(100, 20);
  below->text("old");
  scene().add(*below);
  finger.tap(*box);
  finger.type("me");
  finger.key("tab");
  finger.type("new");
  EXPECT_EQ(below->text(), "new");
  finger.key("tab");
  finger.key("backspace");
  EXPECT_EQ(box->text(), "");
  finger.key("shift tab");
  finger.key("right");
  finger.type("er");
  EXPECT_EQ(below->text(), "newer");
  auto window = make<Layout>();  // lies over the upper one
  window->position(0, 90);
  window->size(900, 500);
  window->touchable(true);
  scene().add(*window);
  finger.key("tab");
  EXPECT_TRUE(below->focused());
  window->size(900, 900);
  window->position(0, 0);
  app().frames(1);
  EXPECT_FALSE(below->focused()) << "nothing is typed behind a window";
}
}  // namespace
