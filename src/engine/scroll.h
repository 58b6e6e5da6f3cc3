#pragma once
// Areas that a finger moves: scrolling views, lists and pages.
#include "engine/widget.h"

enum class Direction { Vertical, Horizontal, Both };

class ScrollView : public Layout {                          // add() puts children into the content
 public:
  ScrollView();
  void add(Node& child, int z = 0) override;
  void direction(Direction value) { direction_ = value; }   Direction direction() const { return direction_; }
  void innerSize(float w, float h);                         // never smaller than the view
  Layout& inner() { return *inner_; }
  void offset(Point value);                                 Point offset() const;
  void jump(float percentX, float percentY);                // 0 is left or top, 100 right or bottom; lays out first
  void onScroll(std::function<void()> handler) { onScroll_ = std::move(handler); }     // at most once a frame
  void size(float w, float h) override;
  using Layout::size;

 private:
  friend class Finger;
  Ref<Layout> inner_;
  Direction direction_ = Direction::Vertical;
  std::function<void()> onScroll_;
};

class ListView : public ScrollView {                        // rows of any size, placed whatever their anchor
 public:
  void margin(float value);                                 float margin() const { return margin_; }
  void push(Widget& row);
  void insert(int index, Widget& row);
  void remove(int index);                                   // the row lives on while its owner holds it
  void removeAll();
  void refresh();                                           // lays out now instead of before the next drawing
  Widget* item(int index) const;
  int indexOf(const Widget& row) const;
  int count() const;

 protected:
  void laidOut() override;

 private:
  std::vector<Ref<Widget>> rows_;
  float margin_ = 0;
  bool stale_ = false;
};

class PageView : public Layout {
 public:
  PageView();
  void addPage(Widget& page);                               // real pages, or logical ones:
  void pages(int count);                                    int pages() const;
  void background(Widget& picture);                         // drawn for every logical page in sight
  void addShared(Widget& child, int z = 0);
  void page(int index);                                     int page() const { return page_; }   // always raises the turn
  void next();
  void prev();
  void removeAll();
  void onTurn(std::function<void(int page)> handler) { onTurn_ = std::move(handler); }

 private:
  friend class Finger;
  std::function<void(int)> onTurn_;
  int page_ = 0;
};
