#pragma once
// What a player sees of the scene. A screen is a node that stands directly on a layer or on the modal stack.
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/widget.h"

class ScrollView;

namespace tour {

void recordLayouts();                   // from now on, layoutOf() knows the layouts of new views
std::string_view layoutOf(Node& node);  // empty if the node is not a view
std::set<std::string> visibleLayouts();

bool isShown(const Node& node);                                          // the node itself; its parents may still be hidden
void forEachShown(Node& root, const std::function<void(Node&)>& visit);  // foremost screen first; within a node, the first child first
std::vector<Node*> screens();                                            // of the interface, foremost first
Node& screenOf(Node& node);
ScrollView* scrollViewIn(Node& node);  // the node itself, or the first scroll view in it

std::string ownText(Node& node);
std::string allText(Node& node);
std::string withoutMarkup(const std::string& text);

Point mapToWindow(Point place);  // converts a place on the map to the window
Point middleOf(Node& node);
Rect visibleAreaOf(Node& node);            // the area in which the node can be seen: the window, cut to the lists around the node
ScrollView* findListToScroll(Node& node);  // the outermost list that has to scroll before the node can be seen
std::string whyHidden(Node& node);         // empty if the node can be seen

struct TouchPoint {
  std::optional<Point> point;  // where a finger can touch the node
  std::string obstacle;        // why it cannot
};
TouchPoint findTouchPoint(Node& node);

std::string nameOf(Node& node);  // the name of the node's layout; without a layout, the node's own name
std::string pathOf(Node& node);
std::string describeScreens();  // a few lines for each screen, with its buttons and texts
std::string illegibleTexts();

}  // namespace tour
