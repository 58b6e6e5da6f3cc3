/*
 * Builds the list of the events held on the current weekday and fills the details of the selected
 * one. updateEvents notes the time of day, collects the events, restores or finds a selection and
 * then rebuilds the rows. The rows, the selection and endedCount_ all refer to positions in
 * events_, so they must be renewed together. A tap on a row and a request from elsewhere both end
 * in selectItem. The button leads to joinEvent, which runs the event's triggers or sends an
 * application for the guild war.
 */
#include "features/calendar/matter_panel.h"

#include <algorithm>

#include "core/events/daily.h"
#include "core/events/guild_war.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/triggers.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/bang_zhan_info.h"
#include "data/model/people/league_info.h"
#include "data/model/server_clock.h"
#include "data/static/activities/activity_period.h"
#include "data/static/people/guild_war_rules.h"
#include "engine/scene/scroll.h"
#include "features/calendar/matter_item_view.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr size_t VISIBLE_ROW_COUNT = 6;
constexpr int AWARD_CELL_COUNT = 8;

bool isInGuild() { return selfInfo().uniteId != 0; }

// This is only a warning: the server decides who may enter.
void warnBeforeCrossBoss() {
  // The tests run from guild to strength, and only the first that fails gives a tip. A guild of
  // rank 2 passes the second test, one of rank 3 doesn't. The caller goes on to the triggers in
  // either case.
  constexpr int FIRST_EXCLUDED_RANK = 3, MIN_COMBAT_POWER = 300'000, MIN_LEVEL = 50;
  if (!isInGuild()) notice().showTip(texts(Word::needsGuild));
  else if (models::leagueInfo->rank >= FIRST_EXCLUDED_RANK) notice().showTip(texts("MatterPanel.text11"));
  else if (selfInfo().combat < MIN_COMBAT_POWER || selfInfo().level < MIN_LEVEL) notice().showTip(texts("MatterPanel.text12"));
}

}  // namespace

MatterPanel::MatterPanel()
    : BasePanel("matterPanel"), rows_(at<ListView>("matterList"), [this](int64_t index) { return buildRow(index); }) {
  setCaptions(*this, {{"tipCaption", Word::eventRules},
                      {"awardCaption", "MatterPanel.text2"},
                      {"warTipsLabel", "MatterPanel.text3"},
                      {"joinBtn", "MatterPanel.text4"}});
  onTap("joinBtn", [this] { joinEvent(); });
  onTap("awardInfoBtn", [] { modules().open(GlobalEventType::scene_showBangzhanRankPanel); });
  bus().addEventListener(GlobalEventType::scene_selectMatterItem, &MatterPanel::selectType, this);
  models::bangZhanInfo->addEventListener(GlobalEventType::bangzhan_applicantNum, &MatterPanel::updateApplicantCount, this);
  showDaily([this] { updateEvents(); });
}

void MatterPanel::updateEvents() {
  // Remembered as a pointer, because the position of an event can change from one update to the
  // next. It must be read before events_ is cleared.
  auto* previous = selectedIndex_ ? events_[*selectedIndex_] : nullptr;
  timeOfDaySeconds_ = models::systemDateInfo->getZeroPassTime();
  events_.clear();
  endedCount_ = 0;
  // selectItem does nothing if the index is already selected. Without this reset, another event at
  // the same position would keep the old details on the screen.
  selectedIndex_.reset();
  int weekday = serverWeekday();
  std::vector<int64_t> indexes;
  for (auto* event : allTemplates::matterTemplateList->matterList()) {
    if (event->type == MatterTemplateInfo::UNLISTED_TYPE || !event->isOn(weekday)) continue;
    indexes.push_back(std::ssize(events_));
    events_.push_back(event);
    // Adds 1 for an event that has ended. In the very second of endTime it still counts as open,
    // as in findInitialEvent and in the row itself.
    endedCount_ += timeOfDaySeconds_ > event->endTime;
  }
  auto selected = std::ranges::find(events_, previous);
  if (selected != events_.end()) selectItem(selected - events_.begin());
  else if (!events_.empty()) selectItem(findInitialEvent());
  // The ids are mere positions, so after an update the same id may stand for another event or
  // time. Emptying the list first makes sure that no old row is taken for a new one.
  rows_.show({});
  rows_.show(std::move(indexes));
  if (endedCount_ > 0) rows_.scrollTo(selectedIndex_.value_or(0), VISIBLE_ROW_COUNT);
}

// Returns the position of an event that has not ended, or of the last event if all have ended. The search begins at endedCount_, the number
// of events that have ended, and continues from the top of the list, where the events that last all day are.
int64_t MatterPanel::findInitialEvent() const {
  // With five events of which two have ended, the order is 2, 3, 4, 0, 1. The caller must make
  // sure that events_ isn't empty, since the last line would otherwise have no position to return.
  for (size_t i = 0; i < events_.size(); ++i) {
    size_t index = (endedCount_ + i) % events_.size();
    if (timeOfDaySeconds_ <= events_[index]->endTime) return index;
  }
  return events_.size() - 1;
}

Ref<Widget> MatterPanel::buildRow(int64_t index) {
  auto row = make<MatterItemView>(*events_[index], timeOfDaySeconds_);
  row->setSelected(selectedIndex_ == index);
  row->onTap("board", [this, index] { selectItem(index); });
  return row;
}

void MatterPanel::selectType(int type) {
  auto event = std::ranges::find(events_, type, &MatterTemplateInfo::type);
  if (event == events_.end()) return;
  int64_t index = event - events_.begin();
  selectItem(index);
  rows_.scrollTo(index, VISIBLE_ROW_COUNT);  // the event was chosen elsewhere, so its row may be out of sight
}

// During an update, the loop still meets the rows of the old list. That does no harm, because
// buildRow marks the selected row again when the new ones are made.
void MatterPanel::selectItem(int64_t index) {
  if (selectedIndex_ == index) return;
  selectedIndex_ = index;
  for (int64_t each : rows_.ids())
    if (auto* row = rows_.find<MatterItemView>(each)) row->setSelected(each == index);
  auto& event = *events_[index];
  set("eventLabel", event.name);
  showRichText("tipScroll", event.tip);
  Rewards awards;
  for (int64_t id : event.award) awards.push_back({static_cast<int>(id)});
  fillCells(*this, "cell", AWARD_CELL_COUNT, awards);
  showGuildWar(event.type);
}

void MatterPanel::showGuildWar(int type) {
  bool isWar = type == ActivityIconList::BANGZHAN, isApplication = type == ActivityIconList::BANGZHANAPLLICANT;
  show("guildWar", isWar || isApplication);
  show("warLabel", isInGuild() && models::leagueInfo->level >= GuildWarRules::MIN_GUILD_LEVEL);
  set("joinBtn", texts(isApplication ? "MatterPanel.text5" : "MatterPanel.text4"));
  // The number of applicants is requested at every selection of the war, but only once per panel
  // for the application. updateApplicantCount writes the label when the model reports the number.
  if (isWar || (isApplication && !hasRequestedApplicants_)) CommonMessageAdder::sendApplicantNum();
  if (isApplication) hasRequestedApplicants_ = true;
}

void MatterPanel::updateApplicantCount() {
  int guilds = models::bangZhanInfo->applicantNum;
  set("warLabel", texts(guilds >= GuildWarRules::MIN_GUILDS ? "MatterPanel.text14" : "MatterPanel.text15", guilds));
  showColour("warLabel", guilds >= GuildWarRules::MIN_GUILDS ? palette::ink : palette::vermilion);
}

void MatterPanel::joinEvent() {
  if (!selectedIndex_) return;
  auto& event = *events_[*selectedIndex_];
  if (event.level > selfInfo().level) return notice().showTip(texts(Word::needsLevel, event.level));
  if (event.type == ActivityIconList::BANGZHANAPLLICANT) return applyForGuildWar(event);
  if (event.type == ActivityIconList::CROSSBOSS) warnBeforeCrossBoss();
  if (!event.depoly.empty()) triggers().handlerList(event.depoly);
}

// The checks go from the time to the guild and its level. Outside the event's hours nothing
// happens, not even a tip. hasApplied_ is set before sending, so further taps on the same panel
// send nothing.
void MatterPanel::applyForGuildWar(const MatterTemplateInfo& event) {
  if (!globalData.eventsAlwaysOpen && !event.isInTime(timeOfDaySeconds_)) return;
  if (!isInGuild()) return notice().showTip(texts("MatterPanel.text6"));
  if (models::leagueInfo->level < GuildWarRules::MIN_GUILD_LEVEL) return notice().showTip(texts("MatterPanel.text7"));
  if (hasApplied_) return;
  hasApplied_ = true;
  CommonMessageAdder::sendApplicant();
  notice().showTip(texts("MatterPanel.text8"));
}
