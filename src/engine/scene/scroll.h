#pragma once
// Areas whose content is scrolled with a finger: scrolling views, lists and pages.
#include "engine/scene/widget.h"

enum class Direction { Vertical, Horizontal, Both };

class ScrollView : public Layout {  // add() puts children into the content
 public:
  ScrollView();
  void add(Node& child, int z = 0) override;
  void direction(Direction value) { direction_ = value; }
  Direction direction() const { return direction_; }
  void innerSize(float w, float h);  // size of the content, which is never smaller than the view
  Layout& inner() { return *inner_; }
  Point offset() const;
  void scrollToPercent(float percentX, float percentY);  // 0 = left or top, 100 = right or bottom; first arranges the children
  void onScroll(std::function<void()> handler) { onScroll_ = std::move(handler); }  // called once before drawing if the content has moved
  void size(float w, float h) override;
  using Layout::size;
  void dispose() override;

 protected:
  virtual void arrange() {}  // places the children in the content
  void arrangeSoon();        // arranges before the next drawing, or before a position is read
  void arrangeNow() const;
  virtual bool stepMomentum();                  // scrolls on for a frame after the finger has left; false when at rest
  void startScrolling();                        // from now on stepMomentum() is called each frame, until it returns false
  Point scrolled() const { return scrolled_; }  // how far the content is scrolled to the left and up
  void scrollTo(Point scrolled);                // scrolls to this position, which may lie beyond the ends
  bool isDragged() const { return !grips_.empty(); }

  bool takesOverTouch(Point moved) const override;
  void onDrag(const Touch& touch) override;
  bool onWheel(Point steps) override;

 private:
  friend class ScrollContent;
  void fitContent();
  Size scrollRange() const;  // how much larger the content is than the view
  Point clampToRange(Point scrolled) const;
  bool stepScrolling();
  Ref<Layout> inner_;
  Size requestedSize_;  // of the content
  Direction direction_ = Direction::Vertical;
  Handler<> onScroll_;
  struct Grip {
    int finger;
    Point position;  // of the finger
    Point offset;    // scrolled_ minus `position`; stays the same during the drag
  };
  std::vector<Grip> grips_;  // the latest finger scrolls; the others wait until it leaves
  Point scrolled_, previousScrolled_, speedPerFrame_;
  bool isScrolling_ = false, isHandlerPending_ = false;
};

class ListView : public ScrollView {  // rows of any size and with any anchor
 public:
  void margin(float value);
  float margin() const { return margin_; }
  void push(Widget& row) { insert(count(), row); }
  void insert(int index, Widget& row);
  void remove(int index);  // the row stays alive as long as a Ref to it exists
  void removeAll();
  void refresh() { arrangeNow(); }  // lays out now instead of before the next drawing
  Widget* item(int index) const;
  int count() const;

 protected:
  void arrange() override;

 private:
  void dropRemovedRows() const;
  mutable std::vector<Ref<Widget>> rows_;  // some may have been detached or disposed of since they were added
  float margin_ = 0;
};

// Pages to swipe. With addPage(), each page is a widget of its own. With pages(), only the number of pages is set: all of them show the
// same children, from background() and addShared(), which the handler of onTurn() changes when the page is turned.
class PageView : public ScrollView {
 public:
  PageView();
  void addPage(Widget& page);
  void pages(int count);
  int pages() const;
  void background(Widget& picture);  // drawn on every page in sight
  void addShared(Widget& child);
  void page(int index);  // always calls the handler of onTurn()
  int page() const { return page_; }
  void next();
  void prev();
  void onTurn(std::function<void(int pageIndex)> handler) { onTurn_ = std::move(handler); }
  void dispose() override;

 protected:
  void arrange() override;
  void onSceneChange(bool onScene) override;
  void onDrag(const Touch& touch) override;
  bool onWheel(Point) override { return false; }
  bool stepMomentum() override;

 private:
  void callTurnHandler();
  Ref<Layout> backgrounds_, pageWidgets_, shared_;  // the layers of the content
  Handler<int> onTurn_;
  int count_ = 0, page_ = 0, restingPage_ = 0;  // restingPage_ equals page_ when the view is at rest
  bool isHandlerPending_ = false;
};
