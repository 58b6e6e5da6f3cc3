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

#include "tour/kit/scenario.h"

class Node;
class SceneObjInfo;

namespace tour {

class Target {
 public:
  using Found = std::vector<Node*>;
  using Find = std::function<Found(Node& below)>;

  Target(const std::string& pathOrChinese, SourceLine at = SourceLine::current());
  Target(const char* pathOrChinese, SourceLine at = SourceLine::current()) : Target(std::string(pathOrChinese), at) {}
  Target(std::string words, Find finder, SourceLine at) : description(std::move(words)), find(std::move(finder)), line(at) {}

  Found findAll() const;  // all matches in the whole scene
  Target operator/(const Target& inner) const;
  Target operator[](int index) const;

  std::string description;
  Find find;
  SourceLine line;
  // The target inside which this one is searched, or nullptr. If this one is not found, the list in `scope` is scrolled, because a list may
  // create its rows only when they scroll into sight.
  std::shared_ptr<const Target> scope;
};

Target named(const std::string& path, SourceLine line = SourceLine::current());
Target text(const std::string& words, SourceLine line = SourceLine::current());
Target row(const Target& list, int index);
Target row(const Target& list, const Target& content);
Target beside(const Target& landmark, const Target& wanted);
Target item(int templateId, SourceLine line = SourceLine::current());
Target picture(const std::string& partOfPath, SourceLine line = SourceLine::current());
Target figure(const SceneObjInfo& record, SourceLine line = SourceLine::current());  // the figure of this map object

}  // namespace tour
