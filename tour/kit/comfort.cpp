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
#include "tour/kit/exceptions.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_click_container.h"

namespace tour {
namespace {

constexpr float SMALLEST_TEXT = 16, NARROWEST_AIM = 40, LEAST_CONTRAST = 4.5f;  // sizes in points; contrast ratio as defined by the WCAG
constexpr Colour RIM = Colour::hex(0x33261C);

float light(Colour colour) {
  auto part = [](uint8_t value) {
    float share = static_cast<float>(value) / 255;
    return share <= 0.04f ? share / 12.92f : std::pow((share + 0.055f) / 1.055f, 2.4f);
  };
  return 0.2126f * part(colour.r) + 0.7152f * part(colour.g) + 0.0722f * part(colour.b);
}

float contrast(float one, float other) { return (std::max(one, other) + 0.05f) / (std::min(one, other) + 0.05f); }

// Returns the names under which tour/exceptions.txt can list the node, as "layout/name" for the node itself and each of its parents.
std::vector<std::string> placesOf(Node& node) {
  std::vector<std::string> places;
  size_t named = 0;
  for (Node* part = &node; part; part = part->parent()) {
    if (std::string layout(layoutOf(*part)); !layout.empty())
      for (; named < places.size(); ++named) places[named] = layout + "/" + places[named];
    if (!part->name().empty()) places.push_back(part->name());
  }
  places.resize(std::max<size_t>(named, 1));
  return places;
}

// Whether the screen is a notice, which lies above all windows for a moment.
bool passesBy(const Node& screen) {
  auto* widget = dynamic_cast<const Widget*>(&screen);
  return globalManager.containerManager && screen.parent() == layers().tipContainer && !(widget && widget->touchable()) &&
         &screen != globalManager.uiClickContainer;
}

class Onlooker {
 public:
  Onlooker(const std::string& station, const std::filesystem::path& picture)
      : station_(station), picture_(decodePicture(files::readPlace(picture).value_or(""))) {
    for (Node* screen : screens())
      if (passesBy(*screen)) notices_.push_back(screen->drawnBounds());
  }

  // Complains if a notice covers a text of a window. Notices belong at the lower edge, where windows have no texts.
  void pass(Node& notice) {
    constexpr float TOUCHES = 3;
    if (dynamic_cast<View*>(&notice) || !notice.name().empty() || allText(notice).empty()) return;
    for (auto& [label, letters] : texts_)
      if (Rect both = letters.cut(notice.drawnBounds());
          both.w > TOUCHES && both.h > TOUCHES && screenOf(*label).parent() != layers().fixUIContainer && hindersSight(*label).empty())
        complain(*label, filled("\"%s\" lies on \"%s\"", allText(notice), label->text()));
  }

  void look(Node& screen) {
    forEachShown(screen, [&](Node& node) {
      auto* widget = dynamic_cast<Widget*>(&node);
      if (!widget || widget->opacity() == 0) return;
      if (!widget->picture().empty()) std::erase_if(texts_, [&](auto& text) { return widget->windowRect().holds(text.letters.centre()); });
      if (auto* label = dynamic_cast<Label*>(widget); label && !label->text().empty() && !dynamic_cast<AtlasLabel*>(label))
        texts_.push_back({label, lettersOf(*label)});
      if (Touches::reachable(*widget)) aimAt(*widget);
    });
  }

  void read() {
    for (auto& text : texts_) read(*text.label, text.letters);
  }

 private:
  struct Text {
    Label* label;
    Rect letters;
  };

  void read(Label& label, const Rect& letters) {
    Rect opening = openingOf(label);
    if (!opening.holds({letters.x, letters.y}) || !opening.holds({letters.right(), letters.top()}) || !hindersSight(label).empty()) return;
    if (std::ranges::any_of(notices_, [&](const Rect& notice) { return !notice.cut(letters).empty(); })) return;
    Affine place = label.toWindow();
    float size = static_cast<float>(label.fontSize()) * std::hypot(place.c, place.d);
    if (size < SMALLEST_TEXT - 0.1f) complain(label, filled("\"%s\" is written at %s points", label.text(), std::round(size)));
    if (float seen = contrastOf(label, letters); seen < LEAST_CONTRAST)
      complain(label, filled("\"%s\" has a contrast of %s", label.text(), std::round(seen * 10.0) / 10));
  }

  void aimAt(Widget& widget) {
    Rect area = Touches::area(widget);
    if (!area.empty() && std::min(area.w, area.h) < NARROWEST_AIM - 0.5f && hindersSight(widget).empty())
      complain(widget, filled("its touch area is %s x %s", std::round(area.w), std::round(area.h)));
  }

  // Letters cover less than half of a label's area. So the background is the lower or the upper
  // quartile of its pixels, sorted by brightness: the one that differs more from the text.
  float contrastOf(const Label& label, const Rect& letters) const {
    float text = light(label.tint());
    if (dynamic_cast<const RimLabel*>(&label)) return contrast(text, light(RIM));
    float scale = app().pixelScale();
    int x = std::lround(letters.x * scale), y = std::lround((app().windowSize().h - letters.top()) * scale);
    int w = std::lround(letters.w * scale), h = std::lround(letters.h * scale);
    if (!picture_ || w <= 0 || h <= 0 || x < 0 || y < 0 || x + w > picture_->w || y + h > picture_->h) return LEAST_CONTRAST;
    std::vector<uint32_t> pixels(static_cast<size_t>(w) * static_cast<size_t>(h));
    picture_->read(x, y, w, h, pixels.data());
    std::ranges::sort(pixels, {}, [](uint32_t pixel) { return 2 * (pixel >> 16 & 255) + 7 * (pixel >> 8 & 255) + (pixel & 255); });
    return std::max(contrast(text, light(Colour::hex(pixels[pixels.size() / 4]))),
                    contrast(text, light(Colour::hex(pixels[pixels.size() * 3 / 4]))));
  }

  void complain(Node& node, const std::string& what) {
    auto places = placesOf(node);
    if (auto excuse = std::ranges::find_if(places, isException); excuse != places.end()) return journal::excused(*excuse);
    journal::fault(filled("at the station %s, %s: %s", station_, places[0], what));
  }
  std::string station_;
  std::shared_ptr<const PackedPixels> picture_;
  std::vector<Rect> notices_;
  std::vector<Text> texts_;  // texts that no picture covers
};

}  // namespace

void checkComfort(const std::string& station, const std::filesystem::path& picture) {
  Onlooker onlooker(station, picture);
  for (Node* screen : std::views::reverse(screens()))  // in drawing order
    passesBy(*screen) ? onlooker.pass(*screen) : onlooker.look(*screen);
  onlooker.read();
}

}  // namespace tour
