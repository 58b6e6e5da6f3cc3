/*
 * Implements the tree of nodes: who owns whom, when a node ends, where it lies and how it is
 * drawn. A parent holds counted references to its children, while a child knows its parent only by
 * a plain pointer, which has to be cleared whenever the two part. Nodes without references are
 * collected and deleted later by deleteReleasedNodes(). Changes of size, scale or anchor only mark
 * a layout as outdated; it is done when a position is read or the tree is drawn.
 */
#include "engine/scene/node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/log.h"
#include "engine/draw/canvas.h"

namespace {
int existingNodes = 0;
std::vector<Node*>& releasedNodes() {
  static auto* nodes = new std::vector<Node*>;  // never destroyed, because static variables may still hold nodes at exit
  return *nodes;
}

// Draws nothing, but finds the area in which a node and its children would draw.
class BoundsCanvas : public Canvas {
 public:
  Rect bounds;
  void drawPicture(const Frame&, const Affine& transform, Size size, const Paint&) override { mark(transform, size); }
  void drawSliced(const Frame&, const Affine& transform, Size size, Rect, const Paint&) override { mark(transform, size); }
  void drawBar(const Frame&, const Affine& transform, Size size, Rect, float fraction, const Paint&) override {
    // Only the filled part of a bar counts, so a bar of width 200 at fraction 0.25 marks a width
    // of 50.
    mark(transform, {size.w * fraction, size.h});
  }
  void drawSector(const Frame&, const Affine& transform, Size size, float, const Paint&) override { mark(transform, size); }
  void fill(const Affine& transform, Size size, Colour, int) override { mark(transform, size); }
  void clip(const Affine& transform, Size size) override {
    Rect area = transform.bounds({0, 0, size.w, size.h});
    clips_.push_back(clips_.empty() ? area : clips_.back().intersection(area));
  }
  void unclip() override { clips_.pop_back(); }
  bool isVisible(const Rect&) const override { return true; }

 private:
  void mark(const Affine& transform, Size size) {
    Rect area = transform.bounds({0, 0, size.w, size.h});
    bounds = bounds.unionWith(clips_.empty() ? area : clips_.back().intersection(area));
  }
  // Each entry is already cut to the one below it, so the last entry alone is the area that is
  // still visible.
  std::vector<Rect> clips_;
};
}  // namespace

Node::Node() { ++existingNodes; }

Node::~Node() {
  // Children that are referenced elsewhere live on, and must not keep a pointer to the deleted
  // parent.
  for (auto& child : children_) child->parent_ = nullptr;
  --existingNodes;
}

int Node::existingCount() { return existingNodes; }

void Node::onUnreferenced() {
  endLife();
  // A node may be referenced and released again before it is deleted. It must enter the list only
  // once, or it would be deleted twice.
  if (isReleased_) return;
  isReleased_ = true;
  releasedNodes().push_back(this);
}

void deleteReleasedNodes() {
  static std::vector<Node*> dead;
  while (!releasedNodes().empty()) {  // deleting a node may add its children to the list
    // The swap leaves an empty list for nodes that are released by the destructors, so the vector
    // in the loop below does not change while it is read.
    dead.swap(releasedNodes());
    for (Node* node : dead) delete node;
    dead.clear();
  }
}

// --- parent and children

static unsigned nextAddedOrder() {
  static unsigned arrivals = 0;
  return ++arrivals;
}

void Node::add(Node& child, int z) {
  if (child.parent_ || child.isDisposed() || isDisposed()) return;
  // A node must not come below itself: walks up the parents, as in toWindow(), would never end.
  for (Node* above = this; above; above = above->parent_)
    if (above == &child) return;
  // The order and z must be set before insertSorted(), which compares them. The scene change comes
  // last, because its handlers may already change the tree.
  child.addedOrder_ = nextAddedOrder();
  child.z_ = z;
  child.parent_ = this;
  insertSorted(Ref<Node>(child));
  invalidateLayout();
  if (onScene_) child.setOnScene(true);
}

// Keeps children_ sorted by z, then by addedOrder_. A child with z 0 and order 5 goes behind one
// with z 0 and order 3, but before one with z 1 and order 1.
void Node::insertSorted(Ref<Node> child) {
  auto at = std::upper_bound(children_.begin(), children_.end(), child, [](const Ref<Node>& a, const Ref<Node>& b) {
    return a->z_ != b->z_ ? a->z_ < b->z_ : a->addedOrder_ < b->addedOrder_;
  });
  children_.insert(at, std::move(child));
}

// The child must be in children_; there is no check for a failed search. The returned reference
// keeps the child alive while it is in no list.
Ref<Node> Node::removeChild(const Node& child) {
  auto at = std::find_if(children_.begin(), children_.end(), [&](const Ref<Node>& entry) { return entry.get() == &child; });
  Ref<Node> removed = std::move(*at);
  children_.erase(at);
  return removed;
}

void Node::detach() {
  if (!parent_) return;
  // The parent may have held the last reference, so this one protects the node until the function
  // ends.
  Ref<Node> keptAlive = parent_->removeChild(*this);
  parent_->invalidateLayout();
  parent_ = nullptr;
  setOnScene(false);
}

void Node::moveToFront() {
  if (!parent_) return;
  addedOrder_ = nextAddedOrder();
  parent_->insertSorted(parent_->removeChild(*this));
}

void Node::z(int value) {
  if (value == z_) return;
  if (!parent_) {
    z_ = value;
    return;
  }
  Ref<Node> keptAlive = parent_->removeChild(*this);
  // addedOrder_ stays as it was, so among siblings with the new z the node takes the place that
  // fits the time when it was added.
  z_ = value;
  parent_->insertSorted(std::move(keptAlive));
}

void Node::dispose() {
  if (isDisposing_) return;
  isDisposing_ = true;
  Ref<Node> keptAlive(this);
  while (!children_.empty()) {
    Ref<Node> child = children_.back();
    child->dispose();
    // Does nothing after a normal dispose(), which detaches the child itself. If the child's
    // dispose() is already under way, the call above returns at once, and only this line removes
    // the child and lets the loop end.
    child->detach();
  }
  for (auto& dummy : std::exchange(dummies_, {})) dummy->dispose();
  detach();
  endLife();
}

// onSceneChange() may change the tree. The loop over the children then starts again, so that none is missed.
void Node::setOnScene(bool onScene) {
  if (onScene_ == onScene) return;
  Ref<Node> keptAlive(this);
  onScene_ = onScene;
  onSceneChange(onScene);
  // Also stops if a handler has switched this node back, since that inner call has then dealt with
  // the children. After a restart, children that already have the right state return at once and
  // are passed over.
  for (size_t i = 0; i < children_.size() && onScene_ == onScene;) {
    Ref<Node> child = children_[i];
    bool wasChanged = child->onScene_ != onScene;
    child->setOnScene(onScene);
    bool isStillHere = i < children_.size() && children_[i] == child;
    if (isStillHere || !wasChanged) ++i;
    else i = 0;
  }
}

// --- looking for children

namespace {
// Searches breadth first. The queue is static, so that each search reuses its memory.
template <class Fits>
Node* findBreadthFirst(const Node& root, Fits fits) {
  // Since all searches share this queue, `fits` must not start another search.
  static std::vector<const Node*> queue;
  queue.assign(1, &root);
  for (size_t i = 0; i < queue.size(); ++i)
    for (auto& child : queue[i]->children()) {
      if (fits(*child)) return child.get();
      if (!child->children().empty()) queue.push_back(child.get());
    }
  return nullptr;
}
}  // namespace

// Each step of the path searches below the result of the step before and takes the first match,
// without going back: if the first "okBtn" has no "btnLabel", the result is nullptr even if a
// second "okBtn" has one. An empty path gives nullptr too.
Node* Node::find(std::string_view path) const {
  const Node* node = this;
  while (node && !path.empty()) {
    size_t end = std::min(path.find('/'), path.size());
    std::string_view step = path.substr(0, end);
    node = findBreadthFirst(*node, [&](const Node& child) { return child.name_ == step; });
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return node == this ? nullptr : const_cast<Node*>(node);
}

Node* Node::findDummy(std::string_view path) const {
  // Dummies are named after the whole path, slashes included, and are not among the children, so
  // find() does not meet them.
  for (auto& dummy : dummies_)
    if (dummy->name_ == path) return dummy.get();
  return nullptr;
}

void Node::addDummy(std::string_view path, const Ref<Node>& made) {
  std::string about = name_ + "/" + std::string(path);
  if (!isDisposed())  // a count-down may still write to a screen that was closed in this frame
    logOnce(about, (find(path) ? "Child of another kind than asked for: " : "No child ") + about);
  made->name(path);
  dummies_.push_back(made);
}

// --- position, size and colour

void Node::anchor(float x, float y) {
  if (anchor_ == Point{x, y}) return;
  anchor_ = {x, y};
  invalidateParentLayout();
}

void Node::position(float x, float y) { position_ = {x, y}; }

void Node::size(float w, float h) {
  if (size_ == Size{w, h}) return;
  size_ = {w, h};
  invalidateLayout();
  invalidateParentLayout();
}

void Node::scale(float x, float y) {
  if (scale_ == Point{x, y}) return;
  scale_ = {x, y};
  invalidateParentLayout();
}

void Node::rotation(float degrees) { rotation_ = degrees; }
void Node::opacity(int value) { opacity_ = std::clamp(value, 0, 255); }
void Node::tint(Colour value) { tint_ = value; }

Affine Node::local() const {
  Point at = position();
  if (rotation_ == 0) return {scale_.x, 0, 0, scale_.y, at.x, at.y};
  float angle = rotation_ * std::numbers::pi_v<float> / 180;
  float sine = std::sin(angle), cosine = std::cos(angle);
  return {scale_.x * cosine, -scale_.x * sine, scale_.y * sine, scale_.y * cosine, at.x, at.y};
}

// Only the origin moves; scale and rotation stay. With anchor (0.5, 0.5) and size 100 x 40, the
// new origin is where `transform` puts (-50, -20).
Affine Node::cornerTransform(const Affine& transform) const {
  if (anchor_ == Point{}) return transform;
  Size area = size();
  Affine result = transform;
  Point origin = transform(Point{-anchor_.x * area.w, -anchor_.y * area.h});
  result.x = origin.x;
  result.y = origin.y;
  return result;
}

Affine Node::toWindow() const {
  Affine transform = local();  // comes first, because it lays out the parent, and that may move the parent
  return parent_ ? parent_->toWindow() * transform : transform;
}

Rect Node::windowRect() const {
  Size area = size();
  return cornerTransform(toWindow()).bounds({0, 0, area.w, area.h});
}

Rect Node::drawnBounds() const {
  BoundsCanvas canvas;
  // Starts with full opacity, so faded parents do not matter, but nodes that are hidden or fully
  // transparent themselves add nothing.
  const_cast<Node*>(this)->drawTree(canvas, parent_ ? parent_->toWindow() : Affine{}, {}, 255);
  return canvas.bounds;
}

void Node::updateLayoutNow() const {
  // Cleared first, so that onLayout() can read positions of children without starting itself
  // again. If it marks the layout as outdated once more, that mark survives for the next update.
  needsLayout_ = false;
  const_cast<Node*>(this)->onLayout();
}

// --- drawing

void Node::draw(Canvas&, const Affine&, Colour, int) {}

void Node::drawTree(Canvas& canvas, const Affine& parent, Colour tint, int opacity) {
  if (!visible_ || !isActive()) return;
  updateLayout();
  Affine transform = parent * local();
  Affine fromCorner = cornerTransform(transform);
  Colour shownTint = tint * tint_;
  // Rounds to the nearest value: 200 and 200 give 40127 / 255 = 157, where plain division would
  // give 156.
  int shownOpacity = (opacity * opacity_ + 127) / 255;
  Colour passedTint = cascadeTint_ ? shownTint : Colour{};
  // Without cascading, the children start again from full opacity, so they can be seen even if
  // this node has opacity 0.
  int passedOpacity = cascadeOpacity_ ? shownOpacity : 255;

  bool clips = clipsChildren();
  if (clips) canvas.clip(fromCorner, size());
  size_t i = 0;
  // children_ is sorted by z, so one index is enough: children with a negative z are drawn behind
  // the node's own picture, the others in front of it. Children get the transform of the anchor
  // point, the picture that of the corner.
  for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->drawTree(canvas, transform, passedTint, passedOpacity);
  if (shownOpacity > 0) draw(canvas, fromCorner, shownTint, shownOpacity);
  for (; i < children_.size(); ++i) children_[i]->drawTree(canvas, transform, passedTint, passedOpacity);
  if (clips) canvas.unclip();
}
