/*
 * Moves scrolling views by code and by a simulated finger, and checks where their content lands.
 * The y axis points up, so a view that shows the top of taller content has a negative offset y:
 * the view's height minus the content's. view() makes a view, places it and adds it to the scene.
 * The tests then run frames or seconds where a handler, a spring or a slide needs time to finish.
 */
#include "engine/scene/scroll.h"

#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "tests/support/headless.h"

namespace {
class ScrollTest : public HeadlessTest {
 protected:
  template <class View>
  Ref<View> view(Rect place) {
    auto made = make<View>();
    made->position(place.x, place.y);
    made->size(place.w, place.h);
    scene().add(*made);
    return made;
  }
  static Ref<Button> row(float h, float anchor = 0) {
    auto made = make<Button>();
    made->size(100, h);
    made->anchor(anchor, anchor);
    return made;
  }
  // Gives the lower edge of each row in the window, in list order: a row 30 high at the top of a
  // view 100 high stands at 70.
  static std::vector<float> heights(const ListView& list) {
    std::vector<float> all;
    for (int i = 0; i < list.count(); ++i) all.push_back(list.item(i)->windowRect().y);
    return all;
  }
};

TEST_F(ScrollTest, ContentStartsAtTheTopLeftAndKeepsItsDistanceFromIt) {
  auto view = this->view<ScrollView>({0, 0, 100, 100});
  view->innerSize(50, 50);
  EXPECT_EQ(view->inner().size(), (Size{100, 100})) << "the content is never smaller than the view";
  view->innerSize(100, 300);
  EXPECT_EQ(view->offset(), (Point{0, -200}));
  view->scrollToPercent(0, 50);
  EXPECT_EQ(view->offset(), (Point{0, -100}));
  // The top of the content lies at -100 + 300 = 200, which is 100 above the view. Content 400 high
  // must start at -200 to keep that distance, and a view 200 high then moves it to -100.
  view->innerSize(100, 400);
  EXPECT_EQ(view->offset(), (Point{0, -200}));
  view->size(100, 200);
  EXPECT_EQ(view->offset(), (Point{0, -100}));
}

TEST_F(ScrollTest, TheLatestOfTwoFingersScrollsAndTheContentNeverJumps) {
  auto view = this->view<ScrollView>({0, 0, 100, 400});
  view->innerSize(100, 2000);
  auto moved = [&, last = view->offset().y](Point to, int number) mutable {
    finger.move(to, number);
    return view->offset().y - std::exchange(last, view->offset().y);
  };
  finger.press({50, 100}, 1);
  moved({50, 120}, 1);  // the view takes over the touch
  EXPECT_EQ(moved({50, 130}, 1), 10);
  finger.press({50, 300}, 2);
  moved({50, 320}, 2);
  EXPECT_EQ(moved({50, 325}, 2), 5);
  EXPECT_EQ(moved({50, 100}, 1), 0);
  EXPECT_EQ(moved({50, 335}, 2), 10);
  finger.lift(2);
  // Finger 1 went on to 100 while finger 2 led, so this step is 107 - 100 = 7. Counting from 130,
  // where finger 1 last scrolled, would make the content jump by -23.
  EXPECT_EQ(moved({50, 107}, 1), 7);
}

TEST_F(ScrollTest, DraggingScrollsWithoutTappingARow) {
  auto list = view<ListView>({100, 100, 100, 200});
  int taps = 0, scrolls = 0;
  for (int i = 0; i < 10; ++i) {
    auto row = this->row(50);
    row->onTap([&] { ++taps; });
    list->push(*row);
  }
  app().runFrames(1);
  list->onScroll([&] { ++scrolls; });
  // Ten rows of 50 in a view of 200 start at 200 - 500 = -300. The finger rises by 110, and the
  // tolerance below leaves room for the way it goes before the view takes over the touch.
  finger.drag({150, 150}, {150, 260});
  EXPECT_NEAR(list->offset().y, -200, 20);
  EXPECT_GT(scrolls, 3);
  finger.drag({150, 290}, {150, 110});
  runSeconds(1);
  EXPECT_EQ(list->offset().y, -300) << "pulled beyond the top, it springs back";
  EXPECT_EQ(taps, 0);
  finger.tap(*list->item(1));
  EXPECT_EQ(taps, 1);
  finger.tap({150, 90});
  EXPECT_EQ(taps, 1) << "rows outside the view cannot be tapped";
}

TEST_F(ScrollTest, TheInnermostViewAlongTheMovementTakesOver) {
  auto outer = view<ListView>({0, 0, 200, 200});
  auto strip = make<ListView>();
  strip->direction(Direction::Horizontal);
  strip->size(200, 100);
  for (int i = 0; i < 5; ++i) strip->push(*row(100));
  outer->push(*strip);
  for (int i = 0; i < 5; ++i) outer->push(*row(100));
  finger.drag({150, 150}, {50, 150});
  EXPECT_LT(strip->offset().x, -50);
  // The outer list holds the strip of 100 and five rows of 100, so it starts at 200 - 600 = -400.
  // A sideways drag over the strip must leave it there.
  EXPECT_EQ(outer->offset().y, -400);
  finger.drag({150, 120}, {150, 190});
  EXPECT_GT(outer->offset().y, -400);
}

TEST_F(ScrollTest, RowsStandBelowEachOtherWhateverTheirSizeAndAnchor) {
  auto list = view<ListView>({0, 0, 100, 100});
  list->margin(10);
  auto a = row(30), b = row(20, 0.5f), c = row(40, 1);
  for (auto& one : {a, b, c}) list->push(*one);
  // The margin of 10 stands between the rows: 100 - 30 = 70, then 70 - 10 - 20 = 40, then 40 - 10
  // - 40 = -10.
  EXPECT_EQ(heights(*list), (std::vector<float>{70, 40, -10}));
  b->enabled(false);
  EXPECT_EQ(heights(*list), (std::vector<float>{70, 40, -10})) << "a disabled row keeps its place";
  b->size(100, 10);
  EXPECT_EQ(heights(*list), (std::vector<float>{70, 50, 0}));
  auto text = make<Label>();
  text->anchor(0, 0);
  list->push(*text);
  EXPECT_EQ(heights(*list).back(), -10);
  text->text("一行");
  EXPECT_EQ(heights(*list).back(), -32) << "a row may be a text";
  list->remove(3);
  a->detach();
  list->insert(1, *a);
  EXPECT_EQ(list->item(1), a.get());
  EXPECT_EQ(heights(*list), (std::vector<float>{90, 50, 0}));
  c->dispose();
  EXPECT_EQ(list->count(), 2);
  list->removeAll();
  EXPECT_EQ(a->parent(), nullptr);
  EXPECT_EQ(list->count(), 0);
}

TEST_F(ScrollTest, PagesTurnByCodeAndByFinger) {
  auto pages = view<PageView>({0, 0, 300, 200});
  auto shared = make<Layout>();
  pages->addShared(*shared);
  std::vector<int> turns;
  pages->onTurn([&](int page) { turns.push_back(page); });
  // Runs the frame in which the handler is called, then returns the recorded turns and empties the
  // list, so each check sees just the turns since the last one.
  auto takeTurns = [&] {
    app().runFrames(1);
    return std::exchange(turns, {});
  };
  pages->pages(3);
  pages->page(0);
  EXPECT_TRUE(turns.empty()) << "the handler is never called inside page()";
  EXPECT_EQ(takeTurns(), std::vector<int>{0});
  pages->prev();
  EXPECT_EQ(takeTurns(), std::vector<int>{});
  // There is no page 7, so the view stops at the last one, 2.
  pages->page(7);
  EXPECT_EQ(takeTurns(), std::vector<int>{2});
  EXPECT_EQ(shared->windowRect().x, 0) << "the shared children stand on the page in view";
  finger.drag({50, 100}, {250, 100});
  runSeconds(1);
  EXPECT_EQ(takeTurns(), std::vector<int>{1});
  finger.drag({50, 100}, {70, 100});
  runSeconds(1);
  EXPECT_EQ(takeTurns(), std::vector<int>{}) << "the view has come to rest on the same page";
  EXPECT_EQ(shared->windowRect().x, 0);
}

TEST_F(ScrollTest, APageThatWasSlidingInHasArrivedWhenTheViewReturns) {
  auto pages = view<PageView>({0, 0, 300, 200});
  pages->pages(3);
  finger.drag({250, 100}, {100, 100});
  pages->detach();
  app().runFrames(5);
  scene().add(*pages);
  app().runFrames(1);
  EXPECT_EQ(pages->page(), 1);
  EXPECT_EQ(pages->offset().x, -300);
}

TEST_F(ScrollTest, RealPagesStandSideBySide) {
  auto pages = view<PageView>({0, 0, 300, 200});
  std::vector<Ref<Layout>> all{make<Layout>(), make<Layout>()};
  for (auto& page : all) pages->addPage(*page);
  pages->next();
  EXPECT_EQ(pages->page(), 1);
  EXPECT_EQ(all[0]->windowRect().x, -300);
  EXPECT_EQ(all[1]->windowRect().x, 0);
}
}  // namespace
