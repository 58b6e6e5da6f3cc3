#pragma once
// What a player sees of the scene. A screen is what stands by itself on a layer or on the modal stack.
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/widget.h"

class ScrollView;

namespace tour {

void noteLayouts();                     // from now on it is known of which layout a view is
std::string_view layoutOf(Node& node);  // "" for what is no view
std::set<std::string> layoutsInSight();

bool shown(const Node& node);                                            // by itself; what holds it may be hidden
void forEachShown(Node& root, const std::function<void(Node&)>& visit);  // the foremost screen first, each from its first child on
std::vector<Node*> screens();                                            // of the interface, the foremost first
Node& screenOf(Node& node);
ScrollView* scrollViewIn(Node& node);  // itself, or the first one in it

std::string ownText(Node& node);
std::string allText(Node& node);
std::string withoutMarkup(const std::string& text);

Point inWindow(Point place);  // of the map
Point middleOf(Node& node);
Rect openingOf(Node& node);              // what the window and the lists around it leave to be seen
ScrollView* scrolledAwayIn(Node& node);  // the outermost list that has to move before it can be seen
std::string hindersSight(Node& node);    // "": nothing

struct Aim {
  std::optional<Point> at;  // where a finger reaches it
  std::string hindrance;
};
Aim aimAt(Node& node);

std::string nameOf(Node& node);  // of its layout, or its own
std::string pathOf(Node& node);
std::string describeScreens();  // their buttons and texts, a few lines each
std::string illegibleTexts();

}  // namespace tour
