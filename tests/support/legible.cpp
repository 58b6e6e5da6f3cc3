/*
 * Walks the node tree from the screen down, parents before children, and narrows the visible area
 * on the way. Each label is measured, compared with the texts noted so far and then noted itself.
 * The problems are gathered as lines of one string.
 */
#include "tests/support/legible.h"

#include "engine/app/app.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"

namespace {

constexpr float MAX_OVERLAP = 3;  // points by which texts may overlap or be cut off

struct VisibleText {
  std::string text;
  Rect area;
};

class TextChecker {
 public:
  void check(const Node& node, Rect visibleArea, bool isScrollable) {
    auto* widget = dynamic_cast<const Widget*>(&node);
    if (!node.visible() || (widget && !widget->enabled())) return;
    if (node.name() == "marquee") return;  // a scrolling text may be cut off
    // The intersection equals the visible area only if the widget fills all of it. Texts noted
    // before then lie underneath and cannot collide with later ones.
    bool coversEarlierTexts = widget && !widget->picture().empty() && visibleArea.intersection(node.windowRect()) == visibleArea;
    if (coversEarlierTexts) texts_.clear();
    if (auto* layout = dynamic_cast<const Layout*>(&node); layout && layout->clip())
      visibleArea = visibleArea.intersection(node.windowRect());
    if (auto* view = dynamic_cast<const ScrollView*>(&node)) {
      visibleArea = visibleArea.intersection(view->windowRect());
      // Below a scroll view a text may be cut off in height, since scrolling reveals the rest, but
      // not in width.
      isScrollable = true;
    }
    if (auto* label = dynamic_cast<const Label*>(&node); label && !label->text().empty() && label->opacity() > 0)
      checkLabel(*label, visibleArea, isScrollable);
    for (auto& child : node.children()) check(*child, visibleArea, isScrollable);
  }
  std::string complaints;

 private:
  void checkLabel(const Label& label, const Rect& visibleArea, bool isScrollable) {
    Rect area = letterArea(label), visiblePart = area.intersection(visibleArea);
    if (visiblePart.w <= 0 || visiblePart.h <= 0) return;  // scrolled away
    // With a text 100 wide, 97 visible points still pass and 96 are reported.
    bool isCutOff = visiblePart.w < area.w - MAX_OVERLAP || (!isScrollable && visiblePart.h < area.h - MAX_OVERLAP);
    if (isCutOff) complain(label.text(), "is cut off");
    if (label.text().find("[-]") != std::string::npos) complain(label.text(), "shows its markup");
    if (auto* button = dynamic_cast<const Button*>(label.parent()); button && label.name() == "btnLabel" && area.w > button->windowRect().w)
      complain(label.text(), "is wider than its button");
    for (const VisibleText& other : texts_) {
      Rect overlap = visiblePart.intersection(other.area);
      // Both directions must exceed the tolerance, so lines of text that overlap by 2 points in
      // height pass, however wide they are.
      if (overlap.w > MAX_OVERLAP && overlap.h > MAX_OVERLAP) complain(label.text(), "is written over \"" + other.text + "\"");
    }
    texts_.push_back({label.text(), visiblePart});
  }
  void complain(const std::string& text, const std::string& problem) { complaints += "\"" + text + "\" " + problem + "\n"; }
  std::vector<VisibleText> texts_;
};

}  // namespace

Rect letterArea(const Label& label) {
  Size box = label.size(), letters = dynamic_cast<const AtlasLabel*>(&label) ? box : label.textSize();
  // Alignment values 0, 1 and 2 put none, half or all of the spare width left of the letters: box
  // 100, letters 40 and value 1 give 30.
  float x = (box.w - letters.w) * static_cast<float>(static_cast<int>(label.align())) / 2 - label.anchor().x * box.w;
  // Letters 50 high lose 6 at the top and 6 at the bottom, which leaves 38.
  float y = box.h - letters.h - label.anchor().y * box.h, air = letters.h * 0.12f;
  Point low = label.toWindow({x, y + air}), high = label.toWindow({x + letters.w, y + letters.h - air});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::string findIllegibleTexts(const Node& screen) {
  TextChecker checker;
  Size window = app().windowSize();
  checker.check(screen, {0, 0, window.w, window.h}, false);
  return checker.complaints;
}
