#pragma once
// Nodes that can be touched, and plain areas.
#include "engine/base/handler.h"
#include "engine/scene/node.h"

enum class Phase { Began, Moved, Ended, Cancelled };
struct Touch {  // positions in window points; the mouse is finger 0
  Phase phase;
  int finger;
  Point start, now;
};

class Widget : public Node {
 public:
  void enabled(bool value) { enable(value); }  // false: neither it nor its children are drawn or touched
  using Node::enabled;
  void touchable(bool value) { touchable_ = value; }  // false: touches go to what lies below
  bool touchable() const { return touchable_; }
  void onTouch(std::function<void(const Touch&)> handler) { onTouch_ = std::move(handler); }  // called in every phase
  void onTap(std::function<void()> handler) { onTap_ = std::move(handler); }                  // called when a touch ends on the widget
  void minTouchSize(float w, float h) { minTouchSize_ = {w, h}; }  // a smaller touch area is enlarged on all sides

  void dispose() override;

  // What the player sees, for all widget types; "", 0 or false if a type has no such value.
  virtual std::string text() const { return {}; }
  virtual std::string picture() const { return {}; }
  virtual float percent() const { return 0; }
  virtual bool selected() const { return false; }

 protected:
  virtual void onTouchEvent(const Touch& touch);  // calls the handlers; subclasses add their own behaviour
  virtual Rect touchArea() const;                 // in its own coordinates, from the lower left corner
  bool isPressed() const { return isPressed_; }

  // Whether a scrolling view takes over the touch of a widget inside it, after the finger has moved this far. A view that is still
  // scrolling by itself takes the touch over before the finger moves.
  virtual bool takesOverTouch(Point moved) const {
    (void)moved;
    return false;
  }
  virtual void onDrag(const Touch& touch) { (void)touch; }
  // Handles a turn of the mouse wheel. Returns false if the widget does not use it; the turn then goes to the parent.
  virtual bool onWheel(Point steps) {
    (void)steps;
    return false;
  }

 private:
  friend class Touches;
  Handler<const Touch&> onTouch_;
  Handler<> onTap_;
  Size minTouchSize_;
  bool touchable_ = false, isPressed_ = false;
};

class Layer : public Widget {  // as large as the window
 public:
  Layer();
};

class Scene : public Layer {};  // the root, shown by app().showScene(scene)

class Layout : public Widget {
 public:
  void fill(Colour colour);
  Colour fill() const { return fill_; }
  void clip(bool value) { clip_ = value; }
  bool clip() const { return clip_; }

 protected:
  void draw(Canvas& canvas, const Affine& transform, Colour tint, int opacity) override;
  bool clipsChildren() const override { return clip_; }

 private:
  Colour fill_{0, 0, 0, 0};
  bool clip_ = false;
};
