#pragma once
// The scene graph: a node has a place, children and a life; everything on the screen is one.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"
#include "engine/scene/action.h"

class Canvas;
class Widget;

// Points, origin bottom left, y upward. A child stands relative to its parent's position, which is the parent's
// anchor point: in a button (0,0) is the middle, in a layout the lower left corner.
class Node : public RefCounted, public Owner {
 public:
  Node();
  ~Node() override;

  virtual void add(Node& child, int z = 0);  // does nothing when the child has a parent
  void detach();                             // children, state and handlers stay; actions pause
  virtual void dispose();                    // its children first, then itself, for good; twice is harmless
  bool disposed() const { return ended(); }

  Node* parent() const { return parent_; }                              // none = not on show
  const std::vector<Ref<Node>>& children() const { return children_; }  // in drawing order
  bool onScene() const { return onScene_; }                             // reaches the scene that is shown
  Node* find(std::string_view path) const;                              // breadth first below this node; "okBtn/btnLabel" goes step by step
  template <class T>
  T* find(std::string_view path) const {
    return dynamic_cast<T*>(find(path));
  }
  template <class T>
  T& at(std::string_view path) {  // like find; missing or of another kind: logged, an inert stand-in
    if (auto* found = find<T>(path)) return *found;
    return standIn<T>(path);
  }

  void name(std::string_view value) { name_ = value; }
  const std::string& name() const { return name_; }
  void z(int value);
  void toFront();  // of its siblings with the same z, without leaving the scene
  int z() const { return z_; }
  void position(float x, float y);
  Point position() const {
    if (parent_) parent_->settle();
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

  Point toWindow(Point local) const { return toWindow()(local); }  // local: as its children's positions
  Point toLocal(Point window) const { return toWindow().inverse()(window); }
  Rect windowRect() const;   // its own rectangle
  Rect drawnBounds() const;  // everything that the subtree draws
  Affine toWindow() const;

  void run(Action action);  // paused while the node is off the scene
  void stopActions();

  static int living();  // tests expect 0 at the end

 protected:
  // Draws the node's own picture. `place` maps the lower left corner of its rectangle to the window.
  virtual void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity);
  virtual void drawTree(Canvas& canvas, const Affine& parent, Colour tint, int opacity);
  virtual bool clipsChildren() const { return false; }
  virtual void laidOut() {}                            // after unsettle(), before drawing and before questions for a place
  virtual void shown(bool onScene) { (void)onScene; }  // the node came on the scene or left it
  void unreferenced() override;

  void unsettle() { unsettled_ = true; }
  void settle() const {
    if (unsettled_) settleNow();
  }
  void resized() {
    if (parent_) parent_->unsettle();
  }  // its size is another one now
  Affine local() const;                    // from its own coordinates to its parent's
  Affine corner(const Affine& own) const;  // from the lower left corner of its rectangle
  void enable(bool value) { enabled_ = value; }
  bool enabled() const { return enabled_; }
  bool live() const { return enabled_ && scale_.x != 0 && scale_.y != 0; }  // drawn or touched at all

 private:
  template <class T>
  T& standIn(std::string_view path) {
    if (auto* known = dynamic_cast<T*>(keptStandIn(path))) return *known;
    auto made = make<T>();
    keepStandIn(path, made);
    return *made;
  }
  Node* keptStandIn(std::string_view path) const;
  void keepStandIn(std::string_view path, const Ref<Node>& made);  // logs, and holds it as long as this node lives
  void settleNow() const;
  void enterScene(bool onScene);
  void insertSorted(Ref<Node> child);
  Ref<Node> takeOut(const Node& child);

  friend class Application;
  friend class Touches;
  std::vector<Ref<Node>> children_;
  std::vector<Ref<Node>> standIns_;
  Node* parent_ = nullptr;
  std::string name_;
  Point position_, anchor_, scale_{1, 1};
  Size size_;
  float rotation_ = 0;
  int z_ = 0, opacity_ = 255;
  unsigned arrival_ = 0;  // order of adding among equal z
  Colour tint_;
  bool visible_ = true, cascadeOpacity_ = false, cascadeTint_ = false, enabled_ = true;
  bool onScene_ = false, disposing_ = false, buried_ = false;
  mutable bool unsettled_ = false;
};

// Nodes that nobody holds any more wait here for the end of the frame.
void buryNodes();
