/*
 * Keeps an item for each event on show and arranges them in rows that run leftwards from the upper
 * right, after the places taken by the quick icons. Events of the model add, remove or rebuild
 * items, and the layout is then computed again. The order in itemList_ is the order on screen, so
 * a removed icon leaves no gap.
 */
#include "hud/icons/activity_icon_view.h"

#include <algorithm>
#include <utility>

#include "core/events/icons.h"
#include "engine/app/app.h"
#include "engine/base/find.h"

namespace {
constexpr float ICON_DISTANCE = 80, ROW_DISTANCE = 90;
constexpr float MIN_ICON_X = 300;             // icons with their middle further left would cover the tasks
constexpr Point FIRST_ICON_OFFSET{118, 208};  // distance from the upper right corner; the quick icons begin at the same point
}  // namespace

ActivityIconView::ActivityIconView() {
  auto& icons = *models::activityIcons;
  icons.addEventListener(GlobalEventType::activityIcon_add, &ActivityIconView::addIcon, this);
  icons.addEventListener(GlobalEventType::activityIcon_remove, &ActivityIconView::removeIcon, this);
  icons.addEventListener(GlobalEventType::activityIcon_stateChange, &ActivityIconView::addAll, this);
  bus().addEventListener(GlobalEventType::quickIcon_rowChanged, &ActivityIconView::onQuickIconsChange, this);
  position(app().windowSize().w - FIRST_ICON_OFFSET.x, app().windowSize().h - FIRST_ICON_OFFSET.y);
  addAll();
}

void ActivityIconView::onQuickIconsChange(int quickIconCount) {
  quickIconCount_ = quickIconCount;
  updatePositions();
}

void ActivityIconView::addAll() {
  // Empties the list before the rebuild, so that addIcon finds no old item to update and creates
  // new ones.
  auto previous = std::exchange(itemList_, {});
  for (auto& icon : previous) icon->dispose();
  if (!models::activityIcons->showing) return;
  for (auto& info : models::activityIcons->infoList) addIcon(info);
}

// An event that is announced again keeps its place.
void ActivityIconView::addIcon(const Ref<ActivityIconInfo>& info) {
  // With less than a second left, the event counts as over, and an icon it still has is removed.
  if (info->secondsLeft() < 1) return removeIcon(info);
  if (auto shown = firstWith(itemList_, info, &ActivityIconItem::info)) return shown->update();
  auto icon = make<ActivityIconItem>(info);
  itemList_.push_back(icon);
  add(*icon);
  updatePositions();
}

void ActivityIconView::removeIcon(const Ref<ActivityIconInfo>& info) {
  auto shown = firstWith(itemList_, info, &ActivityIconItem::info);
  if (!shown) return;
  shown->dispose();
  std::erase(itemList_, shown);
  updatePositions();
}

void ActivityIconView::updatePositions() {
  // The added 1 is the icon at distance zero. In a window 1280 wide, x() is 1162 and 862 / 80
  // gives 10, so 11 icons fit: the last is at 362, and a twelfth would be at 282, beyond the
  // limit.
  int iconsPerRow = static_cast<int>((x() - MIN_ICON_X) / ICON_DISTANCE) + 1;
  for (auto [number, icon] : numbered(itemList_)) {
    // With 3 quick icons, the first event gets index 3, the fourth column. The quick icons thus
    // count towards the row length too.
    int index = quickIconCount_ + number - 1;
    int column = index % iconsPerRow, row = index / iconsPerRow;
    icon->position(-ICON_DISTANCE * static_cast<float>(column), -ROW_DISTANCE * static_cast<float>(row));
  }
}
