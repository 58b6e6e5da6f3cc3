/*
 * Finds texts and touch areas that are hard to use on the current screen. The screens are walked
 * from back to front: texts are collected, dropped again when a later picture covers them, and
 * compared with each notice drawn above them. Touch areas are judged on the way, but size and
 * contrast only at the end, when it is known which texts remain. Contrast is measured in the
 * pixels of the saved picture, so that picture must show the same screen. Complaints go to the
 * journal, either as faults or as excused.
 */
#include "tour/kit/comfort.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "core/global_manager.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "engine/base/text.h"
#include "engine/draw/texture.h"
#include "engine/draw/textures.h"
#include "engine/services/files.h"
#include "tests/support/legible.h"
#include "tour/kit/excused.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_click_container.h"

namespace tour {
namespace {

constexpr float MIN_FONT_SIZE = 16, MIN_TOUCH_SIZE = 40, MIN_CONTRAST = 4.5f;  // sizes in points; contrast ratio as defined by the WCAG
constexpr Colour RIM_COLOUR = Colour::hex(0x33261C);

// Colour values are not proportional to light, so each channel is made linear before weighting:
// 0x33 is a share of 0.2, but only about 0.033 of full light.
float luminance(Colour colour) {
  auto linear = [](uint8_t value) {
    float share = static_cast<float>(value) / 255;
    return share <= 0.04f ? share / 12.92f : std::pow((share + 0.055f) / 1.055f, 2.4f);
  };
  return 0.2126f * linear(colour.r) + 0.7152f * linear(colour.g) + 0.0722f * linear(colour.b);
}

// The order of the arguments does not matter. Equal luminances give 1, black and white give 1.05 /
// 0.05 = 21.
float contrast(float one, float other) { return (std::max(one, other) + 0.05f) / (std::min(one, other) + 0.05f); }

// Returns the names under which tour/excused.txt can list the node, as "layout/name" for the node itself and each of its parents.
std::vector<std::string> excusableNamesOf(Node& node) {
  std::vector<std::string> names;
  size_t completeCount = 0;
  for (Node* ancestor = &node; ancestor; ancestor = ancestor->parent()) {
    // A layout completes the names gathered below it, before the ancestor's own name is added.
    // With "a" inside "b" inside a root "c" of layout "L", this gives "L/a" and "L/b", while "c"
    // waits for a layout further out.
    if (std::string layout(layoutOf(*ancestor)); !layout.empty())
      for (; completeCount < names.size(); ++completeCount) names[completeCount] = layout + "/" + names[completeCount];
    if (!ancestor->name().empty()) names.push_back(ancestor->name());
  }
  // Drops outer names that found no layout, but keeps one entry, possibly empty, because
  // complain() reads names[0].
  names.resize(std::max<size_t>(completeCount, 1));
  return names;
}

// Whether the screen is a notice, which lies above all windows for a moment.
bool isNotice(const Node& screen) {
  auto* widget = dynamic_cast<const Widget*>(&screen);
  // Without a container manager nothing counts as a notice. A touchable widget in the same
  // container is treated as an ordinary screen.
  return globalManager.containerManager && screen.parent() == layers().tipContainer && !(widget && widget->touchable()) &&
         &screen != globalManager.uiClickContainer;
}

class ComfortChecker {
 public:
  ComfortChecker(const std::string& screenshot, const std::filesystem::path& picture)
      : screenshot_(screenshot), picture_(decodePicture(files::readFromDisk(picture).value_or(""))) {
    for (Node* screen : screens())
      if (isNotice(*screen)) notices_.push_back(screen->drawnBounds());
  }

  // Complains if a notice covers a text of a window. Notices belong at the lower edge, where windows have no texts.
  void checkNotice(Node& notice) {
    constexpr float MIN_OVERLAP = 3;
    // Only nameless nodes that show some text and are no View are examined here.
    if (dynamic_cast<View*>(&notice) || !notice.name().empty() || allText(notice).empty()) return;
    for (auto& [label, letters] : texts_) {
      Rect overlap = letters.intersection(notice.drawnBounds());
      // Both directions must overlap by more than 3 points: 200 x 3 is tolerated, 4 x 4 is not.
      if (overlap.w <= MIN_OVERLAP || overlap.h <= MIN_OVERLAP) continue;
      if (screenOf(*label).parent() != layers().fixUIContainer && whyHidden(*label).empty())
        complain(*label, formatText("\"%s\" lies on \"%s\"", allText(notice), label->text()));
    }
  }

  void checkScreen(Node& screen) {
    forEachShown(screen, [&](Node& node) {
      auto* widget = dynamic_cast<Widget*>(&node);
      if (!widget || widget->opacity() == 0) return;
      // Must come before the label below is added, or a label's own picture would remove its text.
      // The centre decides, so a text covered only at its edge stays in the list.
      if (!widget->picture().empty())
        std::erase_if(texts_, [&](auto& text) { return widget->windowRect().contains(text.letters.centre()); });
      if (auto* label = dynamic_cast<Label*>(widget); label && !label->text().empty() && !dynamic_cast<AtlasLabel*>(label))
        texts_.push_back({label, letterArea(*label)});
      if (Touches::isTouchable(*widget)) checkTouchArea(*widget);
    });
  }

  void checkTexts() {
    for (auto& text : texts_) checkText(*text.label, text.letters);
  }

 private:
  struct Text {
    Label* label;
    Rect letters;
  };

  void checkText(Label& label, const Rect& letters) {
    Rect opening = visibleAreaOf(label);
    // Two opposite corners must lie in the visible area, so a text that is partly scrolled out is
    // not judged.
    if (!opening.contains({letters.x, letters.y}) || !opening.contains({letters.right(), letters.top()}) || !whyHidden(label).empty())
      return;
    // Under a notice the pixels would show the notice and not the text's own background.
    if (std::ranges::any_of(notices_, [&](const Rect& notice) { return !notice.intersection(letters).empty(); })) return;
    Affine transform = label.toWindow();
    // The font size is scaled by the length of the transformed vertical unit vector, which also
    // holds for rotated labels: 20 points at a scale of 0.75 are 15 and draw a complaint.
    float size = static_cast<float>(label.fontSize()) * std::hypot(transform.c, transform.d);
    if (size < MIN_FONT_SIZE - 0.1f) complain(label, formatText("\"%s\" is written at %s points", label.text(), std::round(size)));
    if (float labelContrast = contrastOf(label, letters); labelContrast < MIN_CONTRAST)
      complain(label, formatText("\"%s\" has a contrast of %s", label.text(), std::round(labelContrast * 10.0) / 10));
  }

  void checkTouchArea(Widget& widget) {
    Rect area = Touches::touchArea(widget);
    // Half a point is allowed for rounding, so 39.5 passes. An empty area is not a fault.
    if (!area.empty() && std::min(area.w, area.h) < MIN_TOUCH_SIZE - 0.5f && whyHidden(widget).empty())
      complain(widget, formatText("its touch area is %s x %s", std::round(area.w), std::round(area.h)));
  }

  // Letters cover less than half of a label's area. So the background is the lower or the upper
  // quartile of its pixels, sorted by brightness: the one that differs more from the text.
  float contrastOf(const Label& label, const Rect& letters) const {
    float text = luminance(label.tint());
    // The rim surrounds the letters, so it is their background whatever lies behind the label.
    if (dynamic_cast<const RimLabel*>(&label)) return contrast(text, luminance(RIM_COLOUR));
    auto toPixels = [scale = app().pixelScale()](float points) { return static_cast<int>(std::lround(points * scale)); };
    // Window coordinates grow upwards and picture rows downwards, so the first row comes from the
    // top edge of the letters.
    int x = toPixels(letters.x), y = toPixels(app().windowSize().h - letters.top());
    int w = toPixels(letters.w), h = toPixels(letters.h);
    // An area that cannot be measured gets exactly the minimum, which is not below the limit and
    // so causes no complaint.
    if (!picture_ || w <= 0 || h <= 0 || x < 0 || y < 0 || x + w > picture_->w || y + h > picture_->h) return MIN_CONTRAST;
    std::vector<uint32_t> pixels(static_cast<size_t>(w) * static_cast<size_t>(h));
    picture_->read(x, y, w, h, pixels.data());
    // Whole-number weights that roughly follow luminance are enough here, as they only decide the
    // order.
    std::ranges::sort(pixels, {}, [](uint32_t pixel) { return 2 * (pixel >> 16 & 255) + 7 * (pixel >> 8 & 255) + (pixel & 255); });
    // If white letters fill 30 % of a black area, the upper quartile is white and gives 1, the
    // lower is black and gives 21; the larger value counts.
    return std::max(contrast(text, luminance(Colour::hex(pixels[pixels.size() / 4]))),
                    contrast(text, luminance(Colour::hex(pixels[pixels.size() * 3 / 4]))));
  }

  void complain(Node& node, const std::string& complaint) {
    auto names = excusableNamesOf(node);
    // One listed name is enough, so an entry for a parent excuses everything inside it.
    if (auto excuse = std::ranges::find_if(names, isExcused); excuse != names.end()) return journal::recordExcused(*excuse);
    journal::reportFault(formatText("in the screenshot %s, %s: %s", screenshot_, names[0], complaint));
  }
  std::string screenshot_;
  std::shared_ptr<const PackedPixels> picture_;
  std::vector<Rect> notices_;
  std::vector<Text> texts_;  // texts that no picture covers
};

}  // namespace

void checkComfort(const std::string& screenshot, const std::filesystem::path& picture) {
  ComfortChecker checker(screenshot, picture);
  // Drawing order matters twice: a picture may remove only texts behind it, and a notice is
  // compared only with texts already drawn.
  for (Node* screen : std::views::reverse(screens()))  // in drawing order
    if (isNotice(*screen)) checker.checkNotice(*screen);
    else checker.checkScreen(*screen);
  checker.checkTexts();
}

}  // namespace tour
