#include "engine/scene/node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/log.h"
#include "engine/draw/canvas.h"

namespace {
int livingNodes = 0;
std::vector<Node*>& graveyard() {
  static auto* nodes = new std::vector<Node*>;  // never destroyed, because static variables may still hold nodes at exit
  return *nodes;
}

// Draws nothing, but finds the area in which a node and its children would draw.
class Outline : public Canvas {
 public:
  Rect all;
  void picture(const Frame&, const Affine& place, Size size, const Paint&) override { mark(place, size); }
  void sliced(const Frame&, const Affine& place, Size size, Rect, const Paint&) override { mark(place, size); }
  void bar(const Frame&, const Affine& place, Size size, Rect, float part, const Paint&) override { mark(place, {size.w * part, size.h}); }
  void sector(const Frame&, const Affine& place, Size size, float, const Paint&) override { mark(place, size); }
  void fill(const Affine& place, Size size, Colour, int) override { mark(place, size); }
  void clip(const Affine& place, Size size) override {
    Rect area = place.bounds({0, 0, size.w, size.h});
    clips_.push_back(clips_.empty() ? area : clips_.back().cut(area));
  }
  void unclip() override { clips_.pop_back(); }
  bool seen(const Rect&) const override { return true; }

 private:
  void mark(const Affine& place, Size size) {
    Rect area = place.bounds({0, 0, size.w, size.h});
    all = all.join(clips_.empty() ? area : clips_.back().cut(area));
  }
  std::vector<Rect> clips_;
};
}  // namespace

Node::Node() { ++livingNodes; }

Node::~Node() {
  for (auto& child : children_) child->parent_ = nullptr;
  --livingNodes;
}

int Node::living() { return livingNodes; }

void Node::unreferenced() {
  endLife();
  if (buried_) return;
  buried_ = true;
  graveyard().push_back(this);
}

void buryNodes() {
  static std::vector<Node*> dead;
  while (!graveyard().empty()) {  // deleting a node may add its children to the list
    dead.swap(graveyard());
    for (Node* node : dead) delete node;
    dead.clear();
  }
}

// --- parent and children

static unsigned nextArrival() {
  static unsigned arrivals = 0;
  return ++arrivals;
}

void Node::add(Node& child, int z) {
  if (child.parent_ || child.disposed() || disposed()) return;
  for (Node* above = this; above; above = above->parent_)
    if (above == &child) return;
  child.arrival_ = nextArrival();
  child.z_ = z;
  child.parent_ = this;
  insertSorted(Ref<Node>(child));
  unsettle();
  if (onScene_) child.enterScene(true);
}

void Node::insertSorted(Ref<Node> child) {
  auto at = std::upper_bound(children_.begin(), children_.end(), child, [](const Ref<Node>& a, const Ref<Node>& b) {
    return a->z_ != b->z_ ? a->z_ < b->z_ : a->arrival_ < b->arrival_;
  });
  children_.insert(at, std::move(child));
}

Ref<Node> Node::takeOut(const Node& child) {
  auto at = std::find_if(children_.begin(), children_.end(), [&](const Ref<Node>& other) { return other.get() == &child; });
  Ref<Node> taken = std::move(*at);
  children_.erase(at);
  return taken;
}

void Node::detach() {
  if (!parent_) return;
  Ref<Node> held = parent_->takeOut(*this);
  parent_->unsettle();
  parent_ = nullptr;
  enterScene(false);
}

void Node::toFront() {
  if (!parent_) return;
  arrival_ = nextArrival();
  parent_->insertSorted(parent_->takeOut(*this));
}

void Node::z(int value) {
  if (value == z_) return;
  if (!parent_) {
    z_ = value;
    return;
  }
  Ref<Node> held = parent_->takeOut(*this);
  z_ = value;
  parent_->insertSorted(std::move(held));
}

void Node::dispose() {
  if (disposing_) return;
  disposing_ = true;
  Ref<Node> held(this);
  while (!children_.empty()) {
    Ref<Node> child = children_.back();
    child->dispose();
    child->detach();
  }
  for (auto& other : std::exchange(standIns_, {})) other->dispose();
  detach();
  endLife();
}

// shown() may change the tree. The loop over the children then starts again, so that none is missed.
void Node::enterScene(bool onScene) {
  if (onScene_ == onScene) return;
  Ref<Node> held(this);
  onScene_ = onScene;
  shown(onScene);
  for (size_t i = 0; i < children_.size() && onScene_ == onScene;) {
    Ref<Node> child = children_[i];
    bool told = child->onScene_ != onScene;
    child->enterScene(onScene);
    i = told && (i >= children_.size() || children_[i] != child) ? 0 : i + 1;
  }
}

// --- looking for children

namespace {
// Searches breadth first. The queue is static, so that each search reuses its memory.
template <class Fits>
Node* search(const Node& root, Fits fits) {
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

Node* Node::find(std::string_view path) const {
  const Node* node = this;
  while (node && !path.empty()) {
    size_t end = std::min(path.find('/'), path.size());
    std::string_view step = path.substr(0, end);
    node = search(*node, [&](const Node& child) { return child.name_ == step; });
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return node == this ? nullptr : const_cast<Node*>(node);
}

Node* Node::keptStandIn(std::string_view path) const {
  for (auto& other : standIns_)
    if (other->name_ == path) return other.get();
  return nullptr;
}

void Node::keepStandIn(std::string_view path, const Ref<Node>& made) {
  std::string about = name_ + "/" + std::string(path);
  if (!disposed())  // a count-down may still write to a screen that was closed in this frame
    logOnce(about, (find(path) ? "Child of another kind than asked for: " : "No child ") + about);
  made->name(path);
  standIns_.push_back(made);
}

// --- position, size and colour

void Node::anchor(float x, float y) {
  if (anchor_ == Point{x, y}) return;
  anchor_ = {x, y};
  resized();
}

void Node::position(float x, float y) { position_ = {x, y}; }

void Node::size(float w, float h) {
  if (size_ == Size{w, h}) return;
  size_ = {w, h};
  unsettle();
  resized();
}

void Node::scale(float x, float y) {
  if (scale_ == Point{x, y}) return;
  scale_ = {x, y};
  resized();
}

void Node::rotation(float degrees) { rotation_ = degrees; }
void Node::opacity(int value) { opacity_ = std::clamp(value, 0, 255); }
void Node::tint(Colour value) { tint_ = value; }

Affine Node::local() const {
  Point at = position();
  if (rotation_ == 0) return {scale_.x, 0, 0, scale_.y, at.x, at.y};
  float angle = rotation_ * std::numbers::pi_v<float> / 180, sine = std::sin(angle), cosine = std::cos(angle);
  return {scale_.x * cosine, -scale_.x * sine, scale_.y * sine, scale_.y * cosine, at.x, at.y};
}

Affine Node::corner(const Affine& own) const {
  if (anchor_ == Point{}) return own;
  Size area = size();
  Affine place = own;
  Point origin = own(Point{-anchor_.x * area.w, -anchor_.y * area.h});
  place.x = origin.x;
  place.y = origin.y;
  return place;
}

Affine Node::toWindow() const {
  Affine own = local();  // comes first, because it lays out the parent, and that may move the parent
  return parent_ ? parent_->toWindow() * own : own;
}

Rect Node::windowRect() const {
  Size area = size();
  return corner(toWindow()).bounds({0, 0, area.w, area.h});
}

Rect Node::drawnBounds() const {
  Outline outline;
  const_cast<Node*>(this)->drawTree(outline, parent_ ? parent_->toWindow() : Affine{}, {}, 255);
  return outline.all;
}

void Node::settleNow() const {
  unsettled_ = false;
  const_cast<Node*>(this)->laidOut();
}

// --- drawing

void Node::draw(Canvas&, const Affine&, Colour, int) {}

void Node::drawTree(Canvas& canvas, const Affine& parent, Colour tint, int opacity) {
  if (!visible_ || !live()) return;
  settle();
  Affine own = parent * local(), place = corner(own);
  Colour shownTint = tint * tint_;
  int shownOpacity = (opacity * opacity_ + 127) / 255;
  Colour passedTint = cascadeTint_ ? shownTint : Colour{};
  int passedOpacity = cascadeOpacity_ ? shownOpacity : 255;

  bool clips = clipsChildren();
  if (clips) canvas.clip(place, size());
  size_t i = 0;
  for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->drawTree(canvas, own, passedTint, passedOpacity);
  if (shownOpacity > 0) draw(canvas, place, shownTint, shownOpacity);
  for (; i < children_.size(); ++i) children_[i]->drawTree(canvas, own, passedTint, passedOpacity);
  if (clips) canvas.unclip();
}
