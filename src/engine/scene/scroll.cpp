/*
 * Implements scrolling views, with lists and pages built on them. The children lie in an inner
 * content node, and scrolled_ tells how far this content has moved from its top left position.
 * Fingers, wheel and momentum change it through scrollTo(), which moves the content and schedules
 * the handler. Rows and pages are arranged late: arrangeSoon() only marks the content, and
 * arrange() runs when its layout is needed. Pages replace the free momentum with a slide to the
 * chosen page.
 */
#include "engine/scene/scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/app/app.h"

namespace {
constexpr float MIN_DRAG_DISTANCE = 10;  // points that a finger must move before the view scrolls
constexpr float WHEEL_STEP = 60;
constexpr float REST_TOLERANCE = 0.5f;  // points; at rest, the speed per frame and the distance to the resting position are smaller
constexpr int NO_PAGE = -1;             // value of restingPage_ while a page is sliding in
}  // namespace

// The content of a scrolling view. The view arranges it before it is drawn or its size is read.
class ScrollContent : public Layout {
 public:
  Size size() const override {
    // The mark for an outdated layout is cleared before arrange() runs, so arrange() can read this
    // size itself.
    updateLayout();
    return Layout::size();
  }
  using Layout::invalidateLayout;
  using Layout::size;
  using Layout::updateLayout;

 protected:
  void onLayout() override {
    if (auto* view = dynamic_cast<ScrollView*>(parent())) view->arrange();
  }
};

ScrollView::ScrollView() : inner_(make<ScrollContent>()) {
  clip(true);
  touchable(true);
  // Calls the base class, because add() of this class would put the content into itself.
  Layout::add(*inner_);
}

void ScrollView::dispose() {
  Layout::dispose();
  onScroll_ = nullptr;
}

void ScrollView::add(Node& child, int z) { inner_->add(child, z); }
void ScrollView::arrangeSoon() { static_cast<ScrollContent&>(*inner_).invalidateLayout(); }
void ScrollView::arrangeNow() const { static_cast<ScrollContent&>(*inner_).updateLayout(); }

// --- position of the content: it keeps its distance from the top left when the view or the content changes its size

void ScrollView::size(float w, float h) {
  Layout::size(w, h);
  arrangeSoon();
  fitContent();
}

void ScrollView::innerSize(float w, float h) {
  requestedSize_ = {w, h};
  fitContent();
}

// The content is made at least as large as the view, so scrollRange() is never negative and
// std::clamp() gets a valid range. While the view scrolls, the position may lie beyond an end; it
// is not clamped then, and stepMomentum() brings it back smoothly.
void ScrollView::fitContent() {
  inner_->size(std::max(requestedSize_.w, size().w), std::max(requestedSize_.h, size().h));
  Point clamped = isScrolling_ ? scrolled_ : clampToRange(scrolled_);
  if (clamped != scrolled_) return scrollTo(clamped);
  // Needed even though scrolled_ is unchanged, because the range may have changed. With a view
  // height of 300 and a content height of 1000, the range is 700: scrolled 0 puts the content at y
  // = -700, with its top at the top of the view, and scrolled 700 puts it at 0.
  inner_->position(-scrolled_.x, scrolled_.y - scrollRange().h);
}

Size ScrollView::scrollRange() const {
  Size content = inner_->size(), view = size();
  return {content.w - view.w, content.h - view.h};
}

Point ScrollView::clampToRange(Point scrolled) const {
  Size range = scrollRange();
  return {std::clamp(scrolled.x, 0.f, range.w), std::clamp(scrolled.y, 0.f, range.h)};
}

Point ScrollView::offset() const {
  arrangeNow();
  return inner_->position();
}

void ScrollView::scrollToPercent(float percentX, float percentY) {
  arrangeNow();
  // Ends any momentum, which would otherwise carry the content on from the new position.
  speedPerFrame_ = {};
  scrollTo(clampToRange({scrollRange().w * percentX / 100, scrollRange().h * percentY / 100}));
}

// Does not clamp, since dragging and momentum go beyond the ends on purpose; other callers pass a
// clamped position. Several moves before the handler runs lead to one call.
void ScrollView::scrollTo(Point scrolled) {
  if (scrolled_ == scrolled) return;
  scrolled_ = scrolled;
  inner_->position(-scrolled_.x, scrolled_.y - scrollRange().h);
  if (isHandlerPending_) return;
  isHandlerPending_ = true;
  app().runAfterStep(*this, [this] {
    // Reset before the handler runs, so that scrolling inside the handler schedules another call.
    isHandlerPending_ = false;
    onScroll_();
  });
}

// --- scrolling by finger or wheel

bool ScrollView::takesOverTouch(Point moved) const {
  if (moved == Point{}) return isScrolling_ && !isDragged();  // a touch stops a view that still scrolls on
  Size range = scrollRange();  // content that fits into the view does not scroll, so that a finger may slip during a tap
  return (direction_ != Direction::Horizontal && range.h > 0 && std::abs(moved.y) >= MIN_DRAG_DISTANCE) ||
         (direction_ != Direction::Vertical && range.w > 0 && std::abs(moved.x) >= MIN_DRAG_DISTANCE);
}

void ScrollView::onDrag(const Touch& touch) {
  // x is negated so that both values grow in the same direction as scrolled_: moving the finger
  // left or up scrolls further.
  Point at = toLocal(touch.now), fingerPosition{-at.x, at.y};
  auto grip = std::ranges::find(grips_, touch.finger, &Grip::finger);
  if (touch.phase == Phase::Ended || touch.phase == Phase::Cancelled) {
    if (grip != grips_.end()) grips_.erase(grip);
    // The finger that takes over gets a new offset from the current position, or the content would
    // jump to where this finger once held it.
    if (isDragged()) grips_.back().offset = scrolled_ - grips_.back().position;
    return;
  }
  if (grip == grips_.end()) {
    // The offset stays fixed while the finger moves. A finger at 100 with scrolled 40 gets -60;
    // when it reaches 130, the target is 70.
    grips_.push_back({touch.finger, fingerPosition, scrolled_ - fingerPosition});
    speedPerFrame_ = {};
    return startScrolling();
  }
  grip->position = fingerPosition;
  // Only the finger that came last moves the content. The others just record their positions, in
  // case they take over.
  if (&*grip != &grips_.back()) return;
  Point target = grip->offset + fingerPosition;
  if (direction_ == Direction::Vertical) target.x = scrolled_.x;
  if (direction_ == Direction::Horizontal) target.y = scrolled_.y;
  Point end = clampToRange(target);
  constexpr float PART_BEYOND_END = 0.4f;  // there the content follows the finger only partly
  // With a range of 700, a target of 750 becomes 700 + 50 * 0.4 = 720.
  scrollTo(end + (target - end) * PART_BEYOND_END);
}

bool ScrollView::onWheel(Point steps) {
  Size range = scrollRange();
  bool isVertical = direction_ != Direction::Horizontal && range.h > 0;
  bool isHorizontal = direction_ != Direction::Vertical && range.w > 0;
  if (!isVertical && !isHorizontal) return false;
  // If the view scrolls only sideways, the vertical wheel moves it too. A step of -1 in y scrolls
  // 60 points further, at most to the end.
  scrollTo(clampToRange(scrolled_ + (isVertical ? Point{0, -steps.y} : Point{steps.x - steps.y, 0}) * WHEEL_STEP));
  return true;
}

void ScrollView::startScrolling() {
  previousScrolled_ = scrolled_;
  // Further fingers must not register a second function for each frame, which would double the
  // speed of the momentum.
  if (isScrolling_) return;
  isScrolling_ = true;
  app().runEveryFrame(*this, [this] {
    isScrolling_ = stepScrolling();
    return isScrolling_;
  });
}

bool ScrollView::stepScrolling() {
  if (!onScene()) {
    // Off the scene, the touches are forgotten and the content goes straight to a valid position,
    // without momentum.
    grips_.clear();
    scrollTo(clampToRange(scrolled_));
    return false;
  }
  if (!isDragged()) return stepMomentum();
  // Smooths the speed over several frames: a steady 10 points per frame gives 6, 8.4, 9.36. A
  // finger that rests before it is lifted lets the speed fade, so the content does not fly off.
  speedPerFrame_ = speedPerFrame_ * 0.4f + (scrolled_ - previousScrolled_) * 0.6f;
  previousScrolled_ = scrolled_;
  return true;
}

bool ScrollView::stepMomentum() {
  Point at = scrolled_ + speedPerFrame_;
  Point end = clampToRange(at);
  Point beyond = at - end;
  // Each axis slows down by itself, faster beyond an end. There the excess also shrinks by a fifth
  // per frame: with a range of 700, a position of 720 becomes 716. At rest, the content snaps
  // exactly to the end.
  speedPerFrame_ = {speedPerFrame_.x * (beyond.x == 0 ? 0.95f : 0.5f), speedPerFrame_.y * (beyond.y == 0 ? 0.95f : 0.5f)};
  bool isAtRest = std::hypot(speedPerFrame_.x, speedPerFrame_.y) < REST_TOLERANCE && std::hypot(beyond.x, beyond.y) < REST_TOLERANCE;
  scrollTo(isAtRest ? end : end + beyond * 0.8f);
  return !isAtRest;
}

// --- list

void ListView::margin(float value) {
  margin_ = value;
  arrangeSoon();
}

void ListView::insert(int index, Widget& row) {
  if (row.parent() || row.isDisposed()) return;
  // count() first drops rows that have left the list, so the index refers to rows that are still
  // there. An index out of range goes to the nearest end.
  int rowIndex = std::clamp(index, 0, count());
  // Comes before the insertion into rows_, because dropRemovedRows() throws out a row that is not
  // yet below this view.
  add(row);
  rows_.insert(rows_.begin() + rowIndex, Ref<Widget>(row));
}

void ListView::remove(int index) {
  if (Widget* row = item(index)) row->detach();
}

void ListView::removeAll() {
  // rows_ is emptied first, so handlers that run during detach() can use the list without changing
  // the vector in this loop.
  for (auto& row : std::exchange(rows_, {})) row->detach();
}

Widget* ListView::item(int index) const {
  if (index < 0 || index >= count()) return nullptr;
  return rows_[index].get();
}

int ListView::count() const {
  dropRemovedRows();
  return static_cast<int>(rows_.size());
}

void ListView::dropRemovedRows() const {
  // Rows can also be detached or disposed directly, without the list being told. A row belongs
  // here only while its grandparent is this view, with the content node in between.
  std::erase_if(rows_, [this](const Ref<Widget>& row) { return !row->parent() || row->parent()->parent() != this; });
}

void ListView::arrange() {
  dropRemovedRows();
  bool isHorizontal = direction() == Direction::Horizontal;
  auto outerSize = [](const Widget& row) { return Size{row.size().w * std::abs(row.scale().x), row.size().h * std::abs(row.scale().y)}; };
  // Margins lie only between rows: three rows of 50 with margin 10 need 170 points.
  float length = rows_.empty() ? 0 : margin_ * static_cast<float>(rows_.size() - 1);
  for (auto& row : rows_) length += isHorizontal ? outerSize(*row).w : outerSize(*row).h;
  innerSize(isHorizontal ? length : 0, isHorizontal ? 0 : length);

  // Starts at the top of the content, which is at least as high as the view, so a short list
  // sticks to the top. At height 300, rows of 50 with margin 10 get their lower corners at 250,
  // 190 and 130.
  float at = isHorizontal ? 0 : inner().size().h;
  for (auto& row : rows_) {
    Size rowSize = outerSize(*row);
    if (!isHorizontal) at -= rowSize.h;
    Point corner = isHorizontal ? Point{at, 0} : Point{0, at};
    row->position(corner + Point{row->anchor().x * rowSize.w, row->anchor().y * rowSize.h});
    at += isHorizontal ? rowSize.w + margin_ : -margin_;
  }
}

// --- pages

namespace {
// Shows the same background on every page in sight.
class PageBackgrounds : public Layout {
 protected:
  void drawTree(Canvas& canvas, const Affine& parent, Colour tint, int opacity) override {
    auto* view = dynamic_cast<PageView*>(Node::parent() ? Node::parent()->parent() : nullptr);
    if (!view || view->size().w <= 0) return;
    float width = view->size().w, restingX = x();
    float left = -view->offset().x / width;  // in pages
    int firstPage = std::max(0, static_cast<int>(std::floor(left)));
    // At left = 1.3, pages 1 and 2 are in sight; at exactly 1, only page 1. The same children are
    // drawn once per page by moving this layer, which then returns to its resting place.
    for (int page = firstPage; page < view->pages() && static_cast<float>(page) < left + 1; ++page) {
      x(static_cast<float>(page) * width);
      Layout::drawTree(canvas, parent, tint, opacity);
    }
    x(restingX);
  }
};
}  // namespace

PageView::PageView() : backgrounds_(make<PageBackgrounds>()), pageWidgets_(make<Layout>()), shared_(make<Layout>()) {
  direction(Direction::Horizontal);
  // All layers have the same z, so this order puts the backgrounds behind the pages and the shared
  // children in front.
  for (auto& layer : {backgrounds_, pageWidgets_, shared_}) add(*layer);
}

void PageView::dispose() {
  ScrollView::dispose();
  onTurn_ = nullptr;
}

void PageView::addPage(Widget& page) {
  pageWidgets_->add(page);
  arrangeSoon();
}

void PageView::pages(int count) {
  count_ = std::max(0, count);
  // pages() may exceed the requested count if more page widgets were added. The inner max() keeps
  // the range valid when there are no pages.
  page_ = restingPage_ = std::clamp(page_, 0, std::max(0, pages() - 1));
  arrangeSoon();
}

int PageView::pages() const { return std::max(count_, static_cast<int>(pageWidgets_->children().size())); }

void PageView::background(Widget& picture) { backgrounds_->add(picture); }
void PageView::addShared(Widget& child) { shared_->add(child); }

void PageView::arrange() {
  float width = size().w;
  innerSize(width * static_cast<float>(pages()), size().h);
  for (size_t i = 0; i < pageWidgets_->children().size(); ++i) pageWidgets_->children()[i]->x(static_cast<float>(i) * width);
  // These layers lie on page_ even while it slides in, so shared children arrive together with the
  // new page.
  for (auto& layer : {backgrounds_, shared_}) layer->x(static_cast<float>(page_) * width);
  // During a drag or a slide, the position is left to the finger or to stepMomentum().
  if (page_ == restingPage_ && !isDragged()) scrollTo({static_cast<float>(page_) * width, 0});
}

void PageView::page(int index) {
  page_ = restingPage_ = std::clamp(index, 0, std::max(0, pages() - 1));
  arrangeSoon();
  callTurnHandler();
}

void PageView::next() {
  if (page_ + 1 < pages()) page(page_ + 1);
}
void PageView::prev() {
  if (page_ > 0) page(page_ - 1);
}

void PageView::callTurnHandler() {
  if (isHandlerPending_) return;
  isHandlerPending_ = true;
  app().runAfterStep(*this, [this] {
    isHandlerPending_ = false;
    // Passes the page at the time of the call, so after several quick turns only the last one is
    // reported.
    onTurn_(page_);
  });
}

// If the view leaves the scene while a page is sliding in, this page is in place when the view comes back.
void PageView::onSceneChange(bool onScene) {
  if (!onScene) return;
  restingPage_ = page_;
  arrangeSoon();
}

// After a swipe, page_ is already the page that slides in, and the next swipe counts from it.
void PageView::onDrag(const Touch& touch) {
  ScrollView::onDrag(touch);
  if (isDragged()) return;
  // At a width of 500, the finger must move more than 100 points to turn the page; moving left
  // goes to the next one.
  float moved = (touch.start.x - touch.now.x) / std::max(1.f, size().w);  // in pages
  int next = std::clamp(page_ + (moved > 0.2f) - (moved < -0.2f), 0, std::max(0, pages() - 1));
  // Set even if the page stays the same, because the content still has to slide back into place.
  restingPage_ = NO_PAGE;
  if (page_ == next) return;
  page_ = next;
  arrangeSoon();
  callTurnHandler();
}

bool PageView::stepMomentum() {
  float end = static_cast<float>(page_) * size().w, now = scrolled().x;
  if (std::abs(end - now) >= REST_TOLERANCE) {
    // Covers a quarter of the remaining way per frame: from 0 to 400 it passes 100, 175 and
    // 231.25.
    scrollTo({now + (end - now) * 0.25f, 0});
    return true;
  }
  // From here on, arrange() may place the content again, and it puts the page exactly at its
  // position.
  restingPage_ = page_;
  arrangeSoon();
  return false;
}
