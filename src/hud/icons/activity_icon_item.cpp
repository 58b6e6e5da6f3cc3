/*
 * Shows one event as an icon with a time text, and opens the page that belongs to its id. update()
 * chooses between two states: a waiting event shows when it opens, while a running one gets an
 * effect and a countdown that finally removes it from the activity list. Nothing here observes the
 * event, so the owner must call update() after a change.
 */
#include "hud/icons/activity_icon_item.h"

#include "core/events/copies.h"
#include "core/events/daily.h"
#include "core/notice.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "hud/icons/pop_icon_view.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
constexpr int TREE_RACE = 3, FLOWER_RACE = 4;  // contests in the spirit realm
constexpr Size TIME_TOUCH_SIZE{74, 40};
}  // namespace

ActivityIconItem::ActivityIconItem(Ref<ActivityIconInfo> info)
    : View("activityIconView"),
      info_(std::move(info)),
      icon_(put<PopIconView>("iconPlace", info_->res, texts("ActivityIconItem.btnlabel" + std::to_string(info_->id)))) {
  name("activityIcon" + std::to_string(info_->id));
  icon_.name("icon");
  icon_.onTap([this] {
    sounds::playSound(sounds::BTN);
    open();
  });
  at<Widget>("txtTime").minTouchSize(TIME_TOUCH_SIZE.w, TIME_TOUCH_SIZE.h);
  onTap("txtTime", [this] { open(); });  // otherwise a tap on the time would make the hero walk to the ground behind it
  update();
}

void ActivityIconItem::update() {
  auto& clock = *models::systemDateInfo;
  bool isRunning = info_->timeType == WarTime::running;
  icon_.setEffect(isRunning);
  // An old countdown must end first, or it would keep writing over the text of an event that is no
  // longer running.
  countDown_.stop();
  if (!isRunning) return set("txtTime", clock.secondsToDateString7(clock.getZeroPassTime2(info_->timeEnd)), texts(Word::open));
  auto showTime = [this, &clock](int64_t secondsLeft) { set("txtTime", clock.secondsToDateString8(secondsLeft)); };
  // Fills the label at once, without relying on when the countdown first reports.
  showTime(info_->secondsLeft());
  // The end callback holds a copy of the id instead of this item, because the removal can lead to
  // the item being disposed.
  countDown_.start(static_cast<double>(info_->secondsLeft()), showTime, [id = info_->id] { models::activityIcons->remove(id); });
}

void ActivityIconItem::open() const {
  if (isInCopy()) return notice().showTip(texts("ActivityIconItem.text1"));
  switch (int id = info_->id) {
    case ActivityIconList::STARCRAFT: return openPage(PanelTab::starcraft);
    case ActivityIconList::PVP33:
      // Below the required level, the tap has no effect beyond the sound.
      if (selfInfo().level >= NewModuleLevelConfig::chaosLevel) openPage(PanelTab::chaos);
      return;
    case ActivityIconList::LINGSHI_1:
    case ActivityIconList::LINGSHI_2:
      // The page opens before the event is sent, so that it is there to receive the selection. The
      // default case keeps the same order.
      openPage(CopyPage::spiritRealm);
      return bus().dispatch(GlobalEventType::select_lingjingBtn, id == ActivityIconList::LINGSHI_1 ? TREE_RACE : FLOWER_RACE);
    default: openPage(PanelTab::matter); return bus().dispatch(GlobalEventType::scene_selectMatterItem, id);
  }
}
