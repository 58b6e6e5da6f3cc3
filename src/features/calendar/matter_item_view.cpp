/*
 * Draws one row of the calendar from an event template and a time of day that is fixed when the
 * row is built. The constructor fills in the texts, then showIcon picks the picture and showState
 * compares the time with the event's start and end. Only the mark for doubled rewards changes
 * later, when models::activityInfo reports a change. The row keeps a reference to the template,
 * which must therefore outlive it.
 */
#include "features/calendar/matter_item_view.h"

#include "core/events/daily.h"
#include "core/events/guild.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/activities/activity_info.h"
#include "data/model/system_date_info.h"
#include "engine/scene/sprite.h"

using EventId = ActivityIconList::Id;

static std::string_view iconOfEvent(int type) {
  switch (type) {
    case EventId::DATI:
    case EventId::DATI2: return "icon/ui_caigaobadou_icon.png";
    case EventId::TJHC:
    case EventId::TJHC2:
    case EventId::TJHC3: return "icon/ui_hencai_icon.png";
    case EventId::YUANGU:
    case EventId::YUANGU2: return "icon/ui_zhanchang_icon.png";
    case EventId::TANBAO: return "icon/ui_tanbao_icon.png";
    case EventId::PVP11: return "icon/mainmenu_rightBtn7.png";
    case EventId::HUDIE: return "icon/ui_yichui_icon.png";
    case EventId::BANGZHAN: return "icon/ui_bangzhan_icon.png";
    case EventId::STARCRAFT: return "icon/ui_starcraftIcon.png";
    case EventId::BANGZHANAPLLICANT: return "icon/ui_leagueWarApplicantIcon.png";
    default: return "icon/mainmenu_rightBtn8.png";
  }
}

static std::string getTimeString(const MatterTemplateInfo& info) {
  auto& clock = *models::systemDateInfo;
  return clock.secondsToDateString3(info.startTime) + " - " + clock.secondsToDateString3(info.endTime);
}

MatterItemView::MatterItemView(const MatterTemplateInfo& info, int64_t timeOfDaySeconds) : View("matterItem"), info_(info) {
  set("nameLabel", info.name);
  set("levelCaption", texts(Word::levelCaption), "：");
  set("timeCaption", texts("MatterItemView.text2"), "：");
  set("levelLabel", info.level);
  set("timeLabel", getTimeString(info));
  showIcon();
  showState(timeOfDaySeconds);
  showArt("doubleImg", "outPic/ui_doubleExp.png");
  models::activityInfo->addEventListener(GlobalEventType::doubleWelfareShow, &MatterItemView::showDouble, this);
  showDouble();
}

// These two types have artwork of their own outside the icon frames, so they must be handled
// before iconOfEvent, which would give them the default icon.
void MatterItemView::showIcon() {
  if (info_.type == EventId::CROSSBOSS) showArt("eventImg", "outPic/crossBossIcon.png");
  else if (info_.type == EventId::PVP33) showArt("eventImg", "outPic/chaosIcon.png");
  else showFrame("eventImg", iconOfEvent(info_.type));
}

void MatterItemView::showState(int64_t timeOfDaySeconds) {
  // Both limits belong to the event. With a start of 36000 and an end of 39600, the flag is hidden
  // at 35999, says "running" from 36000 to 39600 and "over" from 39601. With eventsAlwaysOpen, no
  // event is over and the flag is always shown.
  bool isOver = !globalData.eventsAlwaysOpen && timeOfDaySeconds > info_.endTime;
  show("stateFlag", globalData.eventsAlwaysOpen || timeOfDaySeconds >= info_.startTime);
  set("stateLabel", texts(isOver ? "MatterItemView.over" : "MatterItemView.running"));
  // The grey look below is never taken back, so a row that is over can't be reused for a later
  // time.
  if (!isOver) return;
  showFrame("stateImg", "flag/ui_activity_icon2.png");
  showGrey("eventImg", true);
  for (auto label : {"nameLabel", "levelCaption", "timeCaption", "levelLabel", "timeLabel"})
    showColour(label, palette::readable(palette::stone, palette::ink));
}

void MatterItemView::showDouble() {
  auto& info = *models::activityInfo;
  show("doubleMark", (info_.type == EventId::TANBAO && info.isDoubled(DoubleWelfare::treasureDigExp)) ||
                         (info_.type == EventId::HUDIE && info.isDoubled(DoubleWelfare::butterflyExp)));
}
