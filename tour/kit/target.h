#pragma once
// Names something on the screen that a scenario taps or expects. Only visible nodes count, and the foremost screen is searched first.
//
//   "buyBtn", "taskItem/bg"       by the names of children or of layouts, step by step
//   "购买", text("3/5")           by its text, or a part of it; text(texts("ShopPanel.text1")) for a key
//   row("goodsList", 2)           the third row of a list, because rows are counted from 0
//   row("goodsList", "小还丹")    the row that holds this text
//   beside("小还丹", "buyBtn")    the button that belongs to this text, in a row, card or cell
//   item(100001)                  the cell that shows this item. In the bag, only the open page is searched, so scenarios about an
//                                 item begin with .server = Start::first, where all of a hero's items fit on one page
//   named("alertPanel") / "确定"  the second target, searched inside the first
//   figure(*selfOnMap())          a figure on the map
//   named("cell")[3]              the fourth match, because matches are counted from 0
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "tour/kit/leg.h"

class Node;
class SceneObjInfo;

namespace tour {

class Target {
 public:
  using Found = std::vector<Node*>;
  using Find = std::function<Found(Node& below)>;

  Target(const std::string& pathOrChinese, Line at = Line::current());
  Target(const char* pathOrChinese, Line at = Line::current()) : Target(std::string(pathOrChinese), at) {}
  Target(std::string says, Find finds, Line at) : description(std::move(says)), find(std::move(finds)), line(at) {}

  Found all() const;  // all matches in the whole scene
  Target operator/(const Target& inner) const;
  Target operator[](int index) const;

  std::string description;
  Find find;
  Line line;
  // The target inside which this one is searched, or nullptr. If this one is not found, the list in `scope` is scrolled, because a list may
  // create its rows only when they scroll into sight.
  std::shared_ptr<const Target> scope;
};

Target named(const std::string& path, Line line = Line::current());
Target text(const std::string& words, Line line = Line::current());
Target row(const Target& list, int index);
Target row(const Target& list, const Target& holding);
Target beside(const Target& landmark, const Target& wanted);
Target item(int templateId, Line line = Line::current());
Target picture(const std::string& partOfPath, Line line = Line::current());
Target figure(const SceneObjInfo& record, Line line = Line::current());  // the figure of this map object

}  // namespace tour
