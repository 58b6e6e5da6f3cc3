#include "engine/scene/scroll.h"

#include <algorithm>
#include <cmath>

#include "engine/app/app.h"

namespace {
constexpr float DRAG_START = 10;  // points that a finger must move before the view scrolls
constexpr float WHEEL_STEP = 60;
constexpr float REST = 0.5f;  // points; scrolling ends when the speed per frame and the distance to the resting place are smaller
constexpr int SLIDES = -1;    // value of target_ while a page is sliding in
}  // namespace

// The content of a scrolling view. The view arranges it before it is drawn or its size is read.
class ScrollContent : public Layout {
 public:
  Size size() const override {
    settle();
    return Layout::size();
  }
  using Layout::settle;
  using Layout::size;
  using Layout::unsettle;

 protected:
  void laidOut() override {
    if (auto* view = dynamic_cast<ScrollView*>(parent())) view->arrange();
  }
};

ScrollView::ScrollView() : inner_(make<ScrollContent>()) {
  clip(true);
  touchable(true);
  Layout::add(*inner_);
}

void ScrollView::dispose() {
  Layout::dispose();
  onScroll_ = nullptr;
}

void ScrollView::add(Node& child, int z) { inner_->add(child, z); }
void ScrollView::arrangeSoon() { static_cast<ScrollContent&>(*inner_).unsettle(); }
void ScrollView::arrangeNow() const { static_cast<ScrollContent&>(*inner_).settle(); }

// --- position of the content: it keeps its distance from the top left when the view or the content changes its size

void ScrollView::size(float w, float h) {
  Layout::size(w, h);
  arrangeSoon();
  fit();
}

void ScrollView::innerSize(float w, float h) {
  wanted_ = {w, h};
  fit();
}

void ScrollView::fit() {
  inner_->size(std::max(wanted_.w, size().w), std::max(wanted_.h, size().h));
  Point kept = moving_ ? pushed_ : inside(pushed_);
  if (kept != pushed_) return pushTo(kept);
  inner_->position(-pushed_.x, pushed_.y - surplus().h);
}

Size ScrollView::surplus() const {
  Size content = inner_->size(), view = size();
  return {content.w - view.w, content.h - view.h};
}

Point ScrollView::inside(Point pushed) const {
  Size most = surplus();
  return {std::clamp(pushed.x, 0.f, most.w), std::clamp(pushed.y, 0.f, most.h)};
}

Point ScrollView::offset() const {
  arrangeNow();
  return inner_->position();
}

void ScrollView::jump(float percentX, float percentY) {
  arrangeNow();
  speed_ = {};
  pushTo(inside({surplus().w * percentX / 100, surplus().h * percentY / 100}));
}

void ScrollView::pushTo(Point pushed) {
  if (pushed_ == pushed) return;
  pushed_ = pushed;
  inner_->position(-pushed_.x, pushed_.y - surplus().h);
  if (std::exchange(told_, true)) return;
  app().soon(*this, [this] {
    told_ = false;
    onScroll_();
  });
}

// --- scrolling by finger or wheel

bool ScrollView::takesOver(Point moved) const {
  if (moved == Point{}) return moving_ && !dragging();  // a touch stops a view that still scrolls on
  Size most = surplus();  // content that fits into the view does not scroll, so that a finger may slip during a tap
  return (direction_ != Direction::Horizontal && most.h > 0 && std::abs(moved.y) >= DRAG_START) ||
         (direction_ != Direction::Vertical && most.w > 0 && std::abs(moved.x) >= DRAG_START);
}

void ScrollView::dragged(const Touch& touch) {
  Point at = toLocal(touch.now), place{-at.x, at.y};
  auto grip = std::ranges::find(grips_, touch.finger, &Grip::finger);
  if (touch.phase == Phase::Ended || touch.phase == Phase::Cancelled) {
    if (grip != grips_.end()) grips_.erase(grip);
    if (dragging()) grips_.back().hold = pushed_ - grips_.back().place;
    return;
  }
  if (grip == grips_.end()) {
    grips_.push_back({touch.finger, place, pushed_ - place});
    speed_ = {};
    return slide();
  }
  grip->place = place;
  if (&*grip != &grips_.back()) return;
  Point wanted = grip->hold + place;
  if (direction_ == Direction::Vertical) wanted.x = pushed_.x;
  if (direction_ == Direction::Horizontal) wanted.y = pushed_.y;
  Point end = inside(wanted);
  pushTo(end + (wanted - end) * 0.4f);  // beyond the ends, the content follows the finger only partly
}

bool ScrollView::wheeled(Point steps) {
  Size most = surplus();
  bool down = direction_ != Direction::Horizontal && most.h > 0, across = direction_ != Direction::Vertical && most.w > 0;
  if (!down && !across) return false;
  pushTo(inside(pushed_ + (down ? Point{0, -steps.y} : Point{steps.x - steps.y, 0}) * WHEEL_STEP));
  return true;
}

void ScrollView::slide() {
  last_ = pushed_;
  if (std::exchange(moving_, true)) return;
  app().schedule(*this, [this] { return moving_ = step(); });
}

bool ScrollView::step() {
  if (!onScene()) {
    grips_.clear();
    pushTo(inside(pushed_));
    return false;
  }
  if (!dragging()) return runOut();
  speed_ = speed_ * 0.4f + (pushed_ - last_) * 0.6f;
  last_ = pushed_;
  return true;
}

bool ScrollView::runOut() {
  Point at = pushed_ + speed_, end = inside(at), beyond = at - end;
  speed_ = {speed_.x * (beyond.x == 0 ? 0.95f : 0.5f), speed_.y * (beyond.y == 0 ? 0.95f : 0.5f)};
  bool rests = std::hypot(speed_.x, speed_.y) < REST && std::hypot(beyond.x, beyond.y) < REST;
  pushTo(rests ? end : end + beyond * 0.8f);
  return !rests;
}

// --- list

void ListView::margin(float value) {
  margin_ = value;
  arrangeSoon();
}

void ListView::insert(int index, Widget& row) {
  if (row.parent() || row.disposed()) return;
  int place = std::clamp(index, 0, count());
  add(row);
  rows_.insert(rows_.begin() + place, Ref<Widget>(row));
}

void ListView::remove(int index) {
  if (Widget* row = item(index)) row->detach();
}

void ListView::removeAll() {
  for (auto& row : std::exchange(rows_, {})) row->detach();
}

Widget* ListView::item(int index) const { return index >= 0 && index < count() ? rows_[static_cast<size_t>(index)].get() : nullptr; }

int ListView::count() const {
  dropLost();
  return static_cast<int>(rows_.size());
}

void ListView::dropLost() const {
  std::erase_if(rows_, [this](const Ref<Widget>& row) { return !row->parent() || row->parent()->parent() != this; });
}

void ListView::arrange() {
  dropLost();
  bool across = direction() == Direction::Horizontal;
  auto taken = [](const Widget& row) { return Size{row.size().w * std::abs(row.scale().x), row.size().h * std::abs(row.scale().y)}; };
  float length = rows_.empty() ? 0 : margin_ * static_cast<float>(rows_.size() - 1);
  for (auto& row : rows_) length += across ? taken(*row).w : taken(*row).h;
  innerSize(across ? length : 0, across ? 0 : length);

  float at = across ? 0 : inner().size().h;
  for (auto& row : rows_) {
    Size room = taken(*row);
    if (!across) at -= room.h;
    Point corner = across ? Point{at, 0} : Point{0, at};
    row->position(corner + Point{row->anchor().x * room.w, row->anchor().y * room.h});
    at += across ? room.w + margin_ : -margin_;
  }
}

// --- pages

namespace {
// Shows the same background on every page in sight.
class PageGround : public Layout {
 protected:
  void drawTree(Canvas& canvas, const Affine& parent, Colour tint, int opacity) override {
    auto* view = dynamic_cast<PageView*>(Node::parent() ? Node::parent()->parent() : nullptr);
    if (!view || view->size().w <= 0) return;
    float width = view->size().w, left = -view->offset().x / width, rest = x();
    for (int page = std::max(0, static_cast<int>(std::floor(left))); page < view->pages() && static_cast<float>(page) < left + 1; ++page) {
      x(static_cast<float>(page) * width);
      Layout::drawTree(canvas, parent, tint, opacity);
    }
    x(rest);
  }
};
}  // namespace

PageView::PageView() : ground_(make<PageGround>()), real_(make<Layout>()), shared_(make<Layout>()) {
  direction(Direction::Horizontal);
  for (auto& part : {ground_, real_, shared_}) add(*part);
}

void PageView::dispose() {
  ScrollView::dispose();
  onTurn_ = nullptr;
}

void PageView::addPage(Widget& page) {
  real_->add(page);
  arrangeSoon();
}

void PageView::pages(int count) {
  count_ = std::max(0, count);
  page_ = target_ = std::clamp(page_, 0, std::max(0, pages() - 1));
  arrangeSoon();
}

int PageView::pages() const { return std::max(count_, static_cast<int>(real_->children().size())); }

void PageView::background(Widget& picture) { ground_->add(picture); }
void PageView::addShared(Widget& child) { shared_->add(child); }

void PageView::arrange() {
  float width = size().w;
  innerSize(width * static_cast<float>(pages()), size().h);
  for (size_t i = 0; i < real_->children().size(); ++i) real_->children()[i]->x(static_cast<float>(i) * width);
  for (auto& part : {ground_, shared_}) part->x(static_cast<float>(page_) * width);
  if (page_ == target_ && !dragging()) pushTo({static_cast<float>(page_) * width, 0});
}

void PageView::page(int index) {
  page_ = target_ = std::clamp(index, 0, std::max(0, pages() - 1));
  arrangeSoon();
  turned();
}

void PageView::next() {
  if (page_ + 1 < pages()) page(page_ + 1);
}
void PageView::prev() {
  if (page_ > 0) page(page_ - 1);
}

void PageView::turned() {
  if (std::exchange(told_, true)) return;
  app().soon(*this, [this] {
    told_ = false;
    onTurn_(page_);
  });
}

// If the view leaves the scene while a page is sliding in, this page is in place when the view comes back.
void PageView::shown(bool onScene) {
  if (!onScene) return;
  target_ = page_;
  arrangeSoon();
}

// After a swipe, page_ is already the page that slides in, and the next swipe counts from it.
void PageView::dragged(const Touch& touch) {
  ScrollView::dragged(touch);
  if (dragging()) return;
  float moved = (touch.start.x - touch.now.x) / std::max(1.f, size().w);  // in pages
  int next = std::clamp(page_ + (moved > 0.2f) - (moved < -0.2f), 0, std::max(0, pages() - 1));
  target_ = SLIDES;
  if (std::exchange(page_, next) == next) return;
  arrangeSoon();
  turned();
}

bool PageView::runOut() {
  float end = static_cast<float>(page_) * size().w, now = pushed().x;
  if (std::abs(end - now) >= REST) {
    pushTo({now + (end - now) * 0.25f, 0});
    return true;
  }
  target_ = page_;
  arrangeSoon();
  return false;
}
