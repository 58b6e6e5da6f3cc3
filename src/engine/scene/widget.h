#pragma once
// Nodes that a finger can touch, and the plain areas.
#include "engine/base/handler.h"
#include "engine/scene/node.h"

enum class Phase { Began, Moved, Ended, Cancelled };
struct Touch {  // window points; the mouse is finger 0
  Phase phase;
  int finger;
  Point start, now;
};

class Widget : public Node {
 public:
  void enabled(bool value) { enable(value); }  // false: neither drawn nor touched, with all below it
  using Node::enabled;
  void touchable(bool value) { touchable_ = value; }  // false: the finger reaches what lies below
  bool touchable() const { return touchable_; }
  void onTouch(std::function<void(const Touch&)> handler) { onTouch_ = std::move(handler); }  // every phase
  void onTap(std::function<void()> handler) { onTap_ = std::move(handler); }                  // Ended only: what buttons use
  void touchRoom(float w, float h) { touchRoom_ = {w, h}; }  // the touch area is at least so large, around the middle

  void dispose() override;

  // What a player sees, for every kind of widget; "", 0 or false where a kind has none.
  virtual std::string text() const { return {}; }
  virtual std::string picture() const { return {}; }
  virtual float percent() const { return 0; }
  virtual bool selected() const { return false; }

 protected:
  virtual void touched(const Touch& touch);  // calls the handlers; kinds add what they do by themselves
  virtual Rect touchArea() const;            // in own coordinates, from the lower left corner
  bool held() const { return held_; }        // a finger is on it

  // A scrolling view takes the finger from a widget inside it that has moved so far; while it still runs out, at once.
  virtual bool takesOver(Point moved) const {
    (void)moved;
    return false;
  }
  virtual void dragged(const Touch& touch) { (void)touch; }
  virtual bool wheeled(Point steps) {
    (void)steps;
    return false;
  }  // false: not for this one

 private:
  friend class Touches;
  Handler<const Touch&> onTouch_;
  Handler<> onTap_;
  Size touchRoom_;
  bool touchable_ = false, held_ = false;
};

class Layer : public Widget {  // as large as the window
 public:
  Layer();
};

class Scene : public Layer {};  // the root, shown by app().show(scene)

class Layout : public Widget {
 public:
  void fill(Colour colour);
  Colour fill() const { return fill_; }
  void clip(bool value) { clip_ = value; }
  bool clip() const { return clip_; }

 protected:
  void draw(Canvas& canvas, const Affine& place, Colour tint, int opacity) override;
  bool clipsChildren() const override { return clip_; }

 private:
  Colour fill_{0, 0, 0, 0};
  bool clip_ = false;
};
