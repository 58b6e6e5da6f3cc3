/*
 * Builds a widget tree from a layout and lets a screen change its children by name. The type given
 * to at<T> states what kind of child the layout must hold under that name. Functions passed to
 * showDaily are kept in dailyUpdates_ and run again on events, and those in endings_ run once when
 * the view is disposed of.
 */
#include "ui/kit/view.h"

#include "core/events/gifts.h"
#include "core/events/global.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/sounds.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "engine/app/app.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/label.h"
#include "engine/scene/layouts.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/text/rich_label.h"

namespace {
constexpr float MIN_TOUCH_SIZE = 44;
}

View::View(std::string_view layout) : content_(layout.empty() ? make<Widget>() : layouts().make(paths::getUIJson(layout))) {
  size(content_->size().w, content_->size().h);
  add(*content_);
}

void View::dispose() {
  // The list is emptied before its functions run, so a dispose called from one of them does not
  // run them twice.
  for (auto& end : std::exchange(endings_, {})) end();
  Layout::dispose();
}

void View::makeFullScreen(Colour behind) {
  auto [width, height] = app().windowSize();
  // Uses the size before it is set to that of the window, so the order matters. Content 960 wide
  // in a window of 1280 moves to x = 160.
  content_->position((width - size().w) / 2, (height - size().h) / 2);
  size(width, height);
  fill(behind);
  touchable(true);
}

void View::scaleBackground(std::string_view name) {
  auto [width, height] = app().windowSize();
  auto& scenery = at<Widget>(name);
  Size size = scenery.size();
  Size middle{content_->size().w / 2, content_->size().h / 2};
  // The larger ratio covers the window without distortion: 960 x 640 in 1280 x 720 is scaled by
  // 1.33 to about 1280 x 853, and the excess height sticks out.
  float scale = std::max(width / size.w, height / size.h);
  scenery.scale(scale);
  // A position refers to the anchor, so the offset brings the picture's middle to the content's
  // middle. It is 0 for an anchor of 0.5 and minus half the scaled size for 0.
  scenery.position(middle.w + (scenery.anchor().x - 0.5f) * size.w * scale, middle.h + (scenery.anchor().y - 0.5f) * size.h * scale);
}

void View::setText(std::string_view name, const std::string& text) {
  Node* child = find(name);
  if (auto* button = dynamic_cast<Button*>(child)) button->text(text);
  else if (auto* input = dynamic_cast<EditBox*>(child)) input->text(text);
  else at<Label>(name).text(text);
}

void View::showRichText(std::string_view name, std::string_view text, Colour colour) {
  auto& area = at<Layout>(name);
  auto* scrolling = dynamic_cast<ScrollView*>(&area);
  Layout& ground = scrolling ? scrolling->inner() : area;
  clearArea(ground);
  auto label = make<RichLabel>(text, area.size().w, colour);
  // Must come before y is set, which depends on the height of the ground. Text starts at the top:
  // ground 200 and label 60 give y = 140.
  if (scrolling) scrolling->innerSize(area.size().w, label->size().h);
  label->y(ground.size().h - label->size().h);
  ground.add(*label);
}

void View::show(std::string_view name, bool shown) { at<Widget>(name).enabled(shown); }

void View::showDaily(std::function<void()> show) {
  show();
  // Either event runs the whole list, so each function must be fit to run repeatedly.
  dailyUpdates_.push_back(std::move(show));
  bus().addEventListener(GlobalEventType::global_systemHour, &View::runDailyUpdates, this);
  // Also updates when the server sends the new day's offers, a little after midnight.
  models::consumenGiftInfo->addEventListener(GlobalEventType::consumen_eventsUpdate, &View::runDailyUpdates, this);
}

void View::runDailyUpdates() {
  // A function in the list must not call showDaily, because growing the vector would invalidate
  // this loop.
  for (auto& show : dailyUpdates_) show();
}

void View::showPercent(std::string_view name, float value) { at<LoadingBar>(name).percent(value); }

void View::showFrame(std::string_view name, std::string_view frame) { at<Sprite>(name).frame(frame); }

void View::showPicture(std::string_view name, std::string_view path, SourceStaticType::Clear policy) {
  globalManager.sourceCacheManager->setImage(at<Sprite>(name), path, policy);
}

void View::showArt(std::string_view name, std::string_view file, SourceStaticType::Clear policy) {
  showPicture(name, paths::getUISource(file), policy);
}

void View::showColour(std::string_view name, Colour colour) { at<Widget>(name).tint(colour); }

void View::showGrey(std::string_view name, bool isGrey) { at<Sprite>(name).grey(isGrey); }

void View::showUsable(std::string_view button, bool usable, bool allowed) { setUsable(at<Button>(button), usable, allowed); }

void View::onTap(std::string_view name, std::function<void()> tapped, Click click) {
  auto& widget = at<Widget>(name);
  widget.touchable(true);
  widget.minTouchSize(MIN_TOUCH_SIZE, MIN_TOUCH_SIZE);
  widget.onTap([tapped = std::move(tapped), click] {
    if (click == Click::Sound) sounds::playSound(sounds::BTN);
    tapped();
  });
}

void View::onClose(std::string_view button, std::function<void()> close, Click click) {
  closeButton_ = at<Widget>(button);
  onTap(button, std::move(close), click);
}

void View::clearRows(std::string_view list) {
  auto& view = at<ListView>(list);
  // The loop relies on the count staying the same while rows are disposed of; removeAll empties
  // the list afterwards.
  for (int i = 0; i < view.count(); ++i) view.item(i)->dispose();
  view.removeAll();
}

void View::addRow(std::string_view list, Widget& row) { at<ListView>(list).push(row); }
