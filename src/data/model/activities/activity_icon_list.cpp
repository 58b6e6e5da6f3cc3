/*
 * Keeps the fixed catalogue of timed events and the list of those that are announced or running.
 * The constructor makes one shared object per event id, and getTemplate() hands out that same
 * object, so times set through one reference are seen through the others. add() and remove()
 * change infoList in any case, but report it only while showing is true.
 */
#include "data/model/activities/activity_icon_list.h"

#include <algorithm>
#include <utility>

#include "core/events/icons.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Model<ActivityIconList> models::activityIcons;

bool ActivityIconInfo::canShow() const { return minLevel <= selfInfo().level; }

int64_t ActivityIconInfo::secondsLeft() const { return secondsUntil(timeEnd); }

ActivityIconList::ActivityIconList() {
  auto addEvents = [this](std::initializer_list<int> ids, const char* picture, int level) {
    for (int id : ids) catalogue_.push_back(make<ActivityIconInfo>(id, picture, level));
  };
  addEvents({DATI, DATI2}, "icon/ui_caigaobadou_icon.png", 30);
  addEvents({TJHC, TJHC2, TJHC3}, "icon/ui_hencai_icon.png", 40);
  addEvents({YUANGU, YUANGU2}, "icon/ui_zhanchang_icon.png", 40);
  addEvents({TANBAO}, "icon/ui_tanbao_icon.png", 40);
  addEvents({HUDIE}, "icon/ui_yichui_icon.png", 40);
  addEvents({PVP11}, "icon/mainmenu_rightBtn7.png", 40);
  addEvents({BANGZHAN}, "icon/ui_bangzhan_icon.png", 40);
  addEvents({STARCRAFT}, "icon/ui_starcraftIcon.png", 50);
  addEvents({BANGZHANAPLLICANT}, "icon/ui_leagueWarApplicantIcon.png", 40);
  addEvents({CROSSBOSS}, "outPic/crossBossIcon.png", 50);
  addEvents({PVP33}, "outPic/chaosIcon.png", 50);
  addEvents({LINGSHI_1}, "outPic/shuIcon.png", 60);
  addEvents({LINGSHI_2}, "outPic/huaIcon.png", 60);
}

Ref<ActivityIconInfo> ActivityIconList::getTemplate(int id) const {
  if (id < 1) logOnce("activity", formatText("活动ID不能小于0:%s", id));
  return firstWith(catalogue_, id, &ActivityIconInfo::id);
}

// An icon above the player's level is dropped, not kept for later, so it has to be added again
// once the level is high enough.
void ActivityIconList::add(const Ref<ActivityIconInfo>& icon) {
  if (!icon || !icon->canShow()) return;
  // Erasing first keeps a single entry per object and moves a repeated icon to the end.
  std::erase(infoList, icon);
  infoList.push_back(icon);
  if (showing) dispatch(GlobalEventType::activityIcon_add, icon);
}

void ActivityIconList::remove(int id) {
  auto icon = getTemplate(id);
  // The erase stands before the test of showing, so that the entry also goes while the icons are
  // hidden.
  if (std::erase(infoList, icon) && showing) dispatch(GlobalEventType::activityIcon_remove, icon);
}

void ActivityIconList::setShowing(bool shown) {
  if (showing == shown) return;
  showing = shown;
  dispatch(GlobalEventType::activityIcon_stateChange, shown);
}

void ActivityIconList::clearAllData() {
  // Emptied before setShowing(), so that listeners of the state change find no icons left.
  infoList.clear();
  setShowing(false);
}
