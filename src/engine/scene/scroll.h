#pragma once
// Areas that a finger moves: scrolling views, lists and pages.
#include "engine/scene/widget.h"

enum class Direction { Vertical, Horizontal, Both };

class ScrollView : public Layout {  // add() puts children into the content
 public:
  ScrollView();
  void add(Node& child, int z = 0) override;
  void direction(Direction value) { direction_ = value; }
  Direction direction() const { return direction_; }
  void innerSize(float w, float h);  // never smaller than the view
  Layout& inner() { return *inner_; }
  Point offset() const;
  void jump(float percentX, float percentY);                                        // 0 is left or top, 100 right or bottom; lays out first
  void onScroll(std::function<void()> handler) { onScroll_ = std::move(handler); }  // at most once a step of the frame
  void size(float w, float h) override;
  using Layout::size;
  void dispose() override;

 protected:
  virtual void arrange() {}  // places what is in the content
  void arrangeSoon();        // before drawing or the next question for a place
  void arrangeNow() const;
  virtual bool runOut();                    // a frame of moving on after the finger; false: at rest
  void slide();                             // from now on runOut() is called each frame
  Point pushed() const { return pushed_; }  // how far the content is pushed to the left and up
  void pushTo(Point pushed);                // also beyond the ends
  bool dragging() const { return !grips_.empty(); }

  bool takesOver(Point moved) const override;
  void dragged(const Touch& touch) override;
  bool wheeled(Point steps) override;

 private:
  friend class ScrollContent;
  void fit();
  Size surplus() const;  // of the content over the view
  Point inside(Point pushed) const;
  bool step();
  Ref<Layout> inner_;
  Size wanted_;  // of the content
  Direction direction_ = Direction::Vertical;
  Handler<> onScroll_;
  struct Grip {
    int finger;
    Point place, hold;  // where the finger is, and how far the content is pushed beyond that
  };
  std::vector<Grip> grips_;      // the finger that came last scrolls; the others wait for it to leave
  Point pushed_, last_, speed_;  // speed: points a frame
  bool moving_ = false, told_ = false;
};

class ListView : public ScrollView {  // rows of any size, placed whatever their anchor
 public:
  void margin(float value);
  float margin() const { return margin_; }
  void push(Widget& row) { insert(count(), row); }
  void insert(int index, Widget& row);
  void remove(int index);  // the row lives on while its owner holds it
  void removeAll();
  void refresh() { arrangeNow(); }  // lays out now instead of before the next drawing
  Widget* item(int index) const;
  int count() const;

 protected:
  void arrange() override;

 private:
  void dropLost() const;
  mutable std::vector<Ref<Widget>> rows_;  // some may have been detached or disposed of meanwhile
  float margin_ = 0;
};

class PageView : public ScrollView {
 public:
  PageView();
  void addPage(Widget& page);  // real pages, or logical ones:
  void pages(int count);
  int pages() const;
  void background(Widget& picture);  // drawn for every logical page in sight
  void addShared(Widget& child);
  void page(int index);
  int page() const { return page_; }  // always raises the turn
  void next();
  void prev();
  void onTurn(std::function<void(int page)> handler) { onTurn_ = std::move(handler); }
  void dispose() override;

 protected:
  void arrange() override;
  void shown(bool onScene) override;
  void dragged(const Touch& touch) override;
  bool wheeled(Point) override { return false; }
  bool runOut() override;

 private:
  void turned();
  Ref<Layout> ground_, real_, shared_;  // of the content: backgrounds, real pages, children of the logical ones
  Handler<int> onTurn_;
  int count_ = 0, page_ = 0, target_ = 0;  // target: the page, once it has come to rest
  bool told_ = false;
};
