#include "features/calendar/matter_panel.h"

#include <algorithm>

#include "core/events/activity.h"
#include "core/events/league.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/triggers.h"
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
#include "protocol/daily.h"
#include "ui/kit/shared/claim.h"
#include "ui/kit/text/captions.h"

namespace {

constexpr size_t EVENTS_IN_SIGHT = 6;
constexpr int AWARD_CELLS = 8;

bool isInGuild() { return selfInfo().uniteId != 0; }

// This is only a warning: the server decides who may enter.
void warnOfCrossBoss() {
  constexpr int FIRST_RANK_LEFT_OUT = 3, COMBAT = 300'000, LEVEL = 50;
  if (!isInGuild()) notice().tip(texts("MatterPanel.text13"));
  else if (models::leagueInfo->rank >= FIRST_RANK_LEFT_OUT) notice().tip(texts("MatterPanel.text11"));
  else if (selfInfo().combat < COMBAT || selfInfo().level < LEVEL) notice().tip(texts("MatterPanel.text12"));
}

}  // namespace

MatterPanel::MatterPanel()
    : BasePanel("matterPanel"), rows_(at<ListView>("matterList"), [this](int64_t place) { return buildRow(static_cast<size_t>(place)); }) {
  setCaptions(*this, {{"tipCaption", "MatterPanel.text1"},
                      {"awardCaption", "MatterPanel.text2"},
                      {"warTipsLabel", "MatterPanel.text3"},
                      {"joinBtn", "MatterPanel.text4"}});
  onTap("joinBtn", [this] { join(); });
  onTap("awardInfoBtn", [] { modules().open(GlobalEventType::scene_showBangzhanRankPanel); });
  bus().addEventListener(GlobalEventType::scene_selectMatterItem, &MatterPanel::selectType, this);
  models::bangZhanInfo->addEventListener(GlobalEventType::bangzhan_applicantNum, &MatterPanel::showApplicants, this);
  showDaily([this] { listEvents(); });
}

void MatterPanel::listEvents() {
  auto* chosen = selected_ ? events_[*selected_] : nullptr;
  timeOfDay_ = models::systemDateInfo->getZeroPassTime();
  events_.clear();
  over_ = 0;
  selected_.reset();
  int weekday = serverWeekday();
  std::vector<int64_t> places;
  for (auto* event : allTemplates::matterTemplateList->matterList()) {
    if (event->type == MatterTemplateInfo::UNLISTED || !event->isOn(weekday)) continue;
    places.push_back(std::ssize(events_));
    events_.push_back(event);
    over_ += timeOfDay_ > event->endTime;
  }
  if (auto kept = std::ranges::find(events_, chosen); kept != events_.end()) selectItem(static_cast<size_t>(kept - events_.begin()));
  else if (!events_.empty()) selectItem(nextEvent());
  rows_.show({});
  rows_.show(std::move(places));
  if (over_ > 0) rows_.scrollTo(selected_.value_or(0), EVENTS_IN_SIGHT);
}

// Returns the position of an event that has not ended, or of the last event if all have ended. The search begins at over_, the number of
// events that have ended, and continues from the top of the list, where the events that last all day are.
size_t MatterPanel::nextEvent() const {
  auto open = [this](auto* event) { return timeOfDay_ <= event->endTime; };
  auto next = std::find_if(events_.begin() + static_cast<std::ptrdiff_t>(std::min(over_, events_.size() - 1)), events_.end(), open);
  if (next == events_.end()) next = std::ranges::find_if(events_, open);
  return next == events_.end() ? events_.size() - 1 : static_cast<size_t>(next - events_.begin());
}

Ref<Widget> MatterPanel::buildRow(size_t place) {
  auto row = make<MatterItemView>(*events_[place], timeOfDay_);
  row->setSelected(selected_ == place);
  row->onTap("board", [this, place] { selectItem(place); });
  return row;
}

void MatterPanel::selectType(int type) {
  auto found = std::ranges::find(events_, type, &MatterTemplateInfo::type);
  if (found == events_.end()) return;
  auto place = static_cast<size_t>(found - events_.begin());
  selectItem(place);
  rows_.scrollTo(place, EVENTS_IN_SIGHT);  // the event was chosen elsewhere, so its row may be out of sight
}

void MatterPanel::selectItem(size_t place) {
  if (std::exchange(selected_, place) == place) return;
  for (int64_t each : rows_.ids())
    if (auto* row = rows_.find<MatterItemView>(each)) row->setSelected(static_cast<size_t>(each) == place);
  auto& event = *events_[place];
  set("eventLabel", event.name);
  richText("tipScroll", event.tip);
  Rewards awards;
  for (int64_t id : event.award) awards.push_back({static_cast<int>(id)});
  fillCells(*this, "cell", AWARD_CELLS, awards);
  showGuildWar(event.type);
}

void MatterPanel::showGuildWar(int type) {
  bool war = type == ActivityIconList::BANGZHAN, application = type == ActivityIconList::BANGZHANAPLLICANT;
  show("guildWar", war || application);
  show("warLabel", isInGuild() && models::leagueInfo->level >= GuildWarRules::GUILD_LEVEL);
  set("joinBtn", texts(application ? "MatterPanel.text5" : "MatterPanel.text4"));
  if (war || (application && !std::exchange(askedForApplicants_, true))) CommonMessageAdder::sendApplicantNum();
}

void MatterPanel::showApplicants() {
  int guilds = models::bangZhanInfo->applicantNum;
  set("warLabel", texts(guilds >= GuildWarRules::LEAST_GUILDS ? "MatterPanel.text14" : "MatterPanel.text15", guilds));
  at<Widget>("warLabel").tint(guilds >= GuildWarRules::LEAST_GUILDS ? palette::ink : palette::vermilion);
}

void MatterPanel::join() {
  if (!selected_) return;
  auto& event = *events_[*selected_];
  if (event.level > selfInfo().level) return notice().tip(texts("common.btnlabel50", event.level));
  if (event.type == ActivityIconList::BANGZHANAPLLICANT) return apply(event);
  if (event.type == ActivityIconList::CROSSBOSS) warnOfCrossBoss();
  if (!event.depoly.empty()) triggers().handlerList(event.depoly);
}

void MatterPanel::apply(const MatterTemplateInfo& event) {
  if (!globalData.alwaysOpen && !event.isInTime(timeOfDay_)) return;
  if (!isInGuild()) return notice().tip(texts("MatterPanel.text6"));
  if (models::leagueInfo->level < GuildWarRules::GUILD_LEVEL) return notice().tip(texts("MatterPanel.text7"));
  if (std::exchange(applied_, true)) return;
  CommonMessageAdder::sendApplicant();
  notice().tip(texts("MatterPanel.text8"));
}
