#include "hud/icons/activity_icon_view.h"

#include <algorithm>
#include <utility>

#include "core/events/icons.h"
#include "engine/app/app.h"

namespace {
constexpr float EVENT_STEP = 80, ROW_STEP = 90;
constexpr float TASKS = 300;            // x in points; icons with their middle further left would cover the tasks
constexpr Point FIRST_EVENT{118, 208};  // distance from the upper right corner; the quick icons begin at the same point
}  // namespace

ActivityIconView::ActivityIconView() {
  auto& icons = *models::activityIcons;
  icons.addEventListener(GlobalEventType::activityIcon_add, &ActivityIconView::addIcon, this);
  icons.addEventListener(GlobalEventType::activityIcon_remove, &ActivityIconView::removeIcon, this);
  icons.addEventListener(GlobalEventType::activityIcon_stateChange, &ActivityIconView::addAll, this);
  bus().addEventListener(GlobalEventType::quickIcon_rowChanged, &ActivityIconView::makeRoom, this);
  position(app().windowSize().w - FIRST_EVENT.x, app().windowSize().h - FIRST_EVENT.y);
  addAll();
}

void ActivityIconView::makeRoom(int quickIcons) {
  quickIcons_ = quickIcons;
  closeUp();
}

void ActivityIconView::addAll() {
  for (auto& item : std::exchange(itemList_, {})) item->dispose();
  if (!models::activityIcons->showing) return;
  for (auto& info : models::activityIcons->infoList) addIcon(info);
}

// An event that is announced again keeps its place.
void ActivityIconView::addIcon(const Ref<ActivityIconInfo>& info) {
  if (info->secondsLeft() < 1) return removeIcon(info);
  auto shown = std::ranges::find(itemList_, info, &ActivityIconItem::info);
  if (shown != itemList_.end()) return (*shown)->update();
  add(*itemList_.emplace_back(make<ActivityIconItem>(info)));
  closeUp();
}

void ActivityIconView::removeIcon(const Ref<ActivityIconInfo>& info) {
  auto shown = std::ranges::find(itemList_, info, &ActivityIconItem::info);
  if (shown == itemList_.end()) return;
  (*shown)->dispose();
  itemList_.erase(shown);
  closeUp();
}

void ActivityIconView::closeUp() {
  int ofRow = static_cast<int>((x() - TASKS) / EVENT_STEP) + 1, place = quickIcons_;
  for (auto& item : itemList_) {
    item->position(-EVENT_STEP * static_cast<float>(place % ofRow), -ROW_STEP * static_cast<float>(place / ofRow));
    ++place;
  }
}
