#pragma once
// The scene graph. Everything on the screen is a node, with a position, children and a lifetime.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"
#include "engine/scene/action.h"

class Canvas;
class Widget;

// Coordinates are in points, with y upward and the origin of the window bottom left. A child's position is relative to its parent's anchor
// point: (0,0) is the middle of a button, but the lower left corner of a layout.
class Node : public RefCounted, public Owner {
 public:
  Node();
  ~Node() override;

  virtual void add(Node& child, int z = 0);  // does nothing if the child already has a parent
  void detach();                             // removes the node from its parent; children, state and handlers stay, actions pause
  // Removes the node and its children for good; may be called twice. The object itself stays until the end of the frame.
  virtual void dispose();
  bool isDisposed() const { return hasEnded(); }

  Node* parent() const { return parent_; }                              // nullptr if the node was not added to another one
  const std::vector<Ref<Node>>& children() const { return children_; }  // in drawing order
  bool onScene() const { return onScene_; }                             // whether the node is part of the scene that is shown
  // Searches by name, breadth first below this node. "okBtn/btnLabel" finds btnLabel below okBtn.
  Node* find(std::string_view path) const;
  template <class T>
  T* find(std::string_view path) const {
    return dynamic_cast<T*>(find(path));
  }
  template <class T>
  T& at(std::string_view path) {  // like find(), but logs a missing child or one of another type, and returns a dummy
    if (auto* found = find<T>(path)) return *found;
    return dummy<T>(path);
  }

  void name(std::string_view value) { name_ = value; }
  const std::string& name() const { return name_; }
  void z(int value);
  void moveToFront();  // of its siblings with the same z, without leaving the scene
  int z() const { return z_; }
  void position(float x, float y);
  Point position() const {
    if (parent_) parent_->updateLayout();
    return position_;
  }
  void position(Point p) { position(p.x, p.y); }
  void x(float value) { position(value, position_.y); }
  float x() const { return position().x; }
  void y(float value) { position(position_.x, value); }
  float y() const { return position().y; }
  void anchor(float x, float y);
  Point anchor() const { return anchor_; }
  virtual void size(float w, float h);
  virtual Size size() const { return size_; }
  void scale(float x, float y);
  Point scale() const { return scale_; }
  void scale(float both) { scale(both, both); }
  void rotation(float degrees);
  float rotation() const { return rotation_; }
  void visible(bool value) { visible_ = value; }
  bool visible() const { return visible_; }
  void opacity(int value);
  int opacity() const { return opacity_; }  // 0..255
  void tint(Colour value);
  Colour tint() const { return tint_; }
  void cascadeOpacity(bool value) { cascadeOpacity_ = value; }
  void cascadeTint(bool value) { cascadeTint_ = value; }

  Point toWindow(Point local) const { return toWindow()(local); }  // `local` is relative to the anchor point
  Point toLocal(Point window) const { return toWindow().inverse()(window); }
  Rect windowRect() const;   // the node's own rectangle, without its children
  Rect drawnBounds() const;  // the area in which the node and its children draw
  Affine toWindow() const;

  void run(Action action);  // paused while the node is off the scene
  void stopActions();

  static int existingCount();  // tests expect 0 at the end

 protected:
  // Draws the node's own picture. `transform` maps from the lower left corner of the node's rectangle to the window.
  virtual void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity);
  virtual void drawTree(Canvas& canvas, const Affine& parent, Colour tint, int opacity);
  virtual bool clipsChildren() const { return false; }
  virtual void onLayout() {}  // called after invalidateLayout(), before the node is drawn or a child's position is read
  virtual void onSceneChange(bool onScene) { (void)onScene; }  // called when the node has entered or left the scene
  void onUnreferenced() override;

  void invalidateLayout() { needsLayout_ = true; }
  void updateLayout() const {
    if (needsLayout_) updateLayoutNow();
  }
  // Must be called when the size of this node has changed: the parent then lays out its children again.
  void invalidateParentLayout() {
    if (parent_) parent_->invalidateLayout();
  }
  Affine local() const;                                   // maps the node's coordinates to its parent's
  Affine cornerTransform(const Affine& transform) const;  // like `transform`, but maps from the lower left corner of the node's rectangle
  void enable(bool value) { enabled_ = value; }
  bool enabled() const { return enabled_; }
  bool isActive() const { return enabled_ && scale_.x != 0 && scale_.y != 0; }  // whether the node can be drawn or touched

 private:
  template <class T>
  T& dummy(std::string_view path) {
    if (auto* known = dynamic_cast<T*>(findDummy(path))) return *known;
    auto made = make<T>();
    addDummy(path, made);
    return *made;
  }
  Node* findDummy(std::string_view path) const;
  void addDummy(std::string_view path, const Ref<Node>& made);  // logs the missing child, and keeps the dummy as long as this node lives
  void updateLayoutNow() const;
  void setOnScene(bool onScene);
  void insertSorted(Ref<Node> child);
  Ref<Node> removeChild(const Node& child);

  friend class Application;
  friend class Touches;
  std::vector<Ref<Node>> children_;
  std::vector<Ref<Node>> dummies_;
  Node* parent_ = nullptr;
  std::string name_;
  Point position_, anchor_, scale_{1, 1};
  Size size_;
  float rotation_ = 0;
  int z_ = 0, opacity_ = 255;
  unsigned addedOrder_ = 0;  // decides between siblings with the same z
  Colour tint_;
  bool visible_ = true, cascadeOpacity_ = false, cascadeTint_ = false, enabled_ = true;
  bool onScene_ = false, isDisposing_ = false, isReleased_ = false;
  mutable bool needsLayout_ = false;
};

// Deletes the nodes that nobody refers to any more, at the end of a frame.
void deleteReleasedNodes();
