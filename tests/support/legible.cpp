#include "tests/support/legible.h"

#include "engine/app/app.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"

namespace {

constexpr float TOLERANCE = 3;  // points by which texts may overlap or be cut off

struct Words {
  std::string text;
  Rect place;
};

class Reader {
 public:
  void read(const Node& node, Rect seen, bool scrolls) {
    auto* widget = dynamic_cast<const Widget*>(&node);
    if (!node.visible() || (widget && !widget->enabled())) return;
    if (node.name() == "marquee") return;                                                             // a scrolling text may be cut off
    if (widget && !widget->picture().empty() && seen.cut(node.windowRect()) == seen) words_.clear();  // covers all earlier texts
    if (auto* area = dynamic_cast<const Layout*>(&node); area && area->clip()) seen = seen.cut(node.windowRect());
    if (auto* view = dynamic_cast<const ScrollView*>(&node)) {
      seen = seen.cut(view->windowRect());
      scrolls = true;
    }
    if (auto* label = dynamic_cast<const Label*>(&node); label && !label->text().empty() && label->opacity() > 0)
      add(*label, seen, scrolls);
    for (auto& child : node.children()) read(*child, seen, scrolls);
  }
  std::string complaints;

 private:
  void add(const Label& label, const Rect& seen, bool scrolls) {
    Rect place = lettersOf(label), rest = place.cut(seen);
    if (rest.w <= 0 || rest.h <= 0) return;  // scrolled away
    if (rest.w < place.w - TOLERANCE || (!scrolls && rest.h < place.h - TOLERANCE)) complain(label.text(), "is cut off");
    if (label.text().find("[-]") != std::string::npos) complain(label.text(), "shows its markup");
    if (auto* button = dynamic_cast<const Button*>(label.parent());
        button && label.name() == "btnLabel" && place.w > button->windowRect().w)
      complain(label.text(), "is wider than its button");
    for (const Words& other : words_)
      if (Rect both = rest.cut(other.place); both.w > TOLERANCE && both.h > TOLERANCE)
        complain(label.text(), "is written over \"" + other.text + "\"");
    words_.push_back({label.text(), rest});
  }
  void complain(const std::string& text, const std::string& what) { complaints += "\"" + text + "\" " + what + "\n"; }
  std::vector<Words> words_;
};

}  // namespace

Rect lettersOf(const Label& label) {
  Size box = label.size(), letters = dynamic_cast<const AtlasLabel*>(&label) ? box : label.textSize();
  float x = (box.w - letters.w) * static_cast<float>(static_cast<int>(label.align())) / 2 - label.anchor().x * box.w;
  float y = box.h - letters.h - label.anchor().y * box.h, air = letters.h * 0.12f;
  Point low = label.toWindow({x, y + air}), high = label.toWindow({x + letters.w, y + letters.h - air});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::string illegible(const Node& screen) {
  Reader reader;
  Size window = app().windowSize();
  reader.read(screen, {0, 0, window.w, window.h}, false);
  return reader.complaints;
}
