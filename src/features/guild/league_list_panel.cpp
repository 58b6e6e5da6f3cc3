#include "features/guild/league_list_panel.h"

#include "core/notice.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/static/people/league_template.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/shared/rank_medal.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

LeagueItemView::LeagueItemView() : View("LeagueItemView") {
  set("applyBtn", texts("LeagueItemView.text1"));
  onTap("applyBtn", [this] { apply(); });
  onTap("masterBtn", [this] { CommonMessageAdder::infoQuery(data_.masterId); });
  enabled(false);
}

void LeagueItemView::setData(const LeagueListEntry* entry, int place) {
  enabled(entry != nullptr);
  if (!entry) return;
  data_ = *entry;
  showRank(*this, "rankIcon", "rankLabel", static_cast<int>(place));
  set("nameLabel", data_.name);
  set("masterLabel", data_.masterName);
  set("levelLabel", data_.level, texts("common.btnlabel48"));
  set("memberLabel", data_.member, "/", allTemplates::leagueTemplateList->capacity(data_.level));
  showApplication();
}

void LeagueItemView::showApplication() {
  bool hasRoom = data_.member < allTemplates::leagueTemplateList->capacity(data_.level);
  bool applied = models::leagueInfo->hasApply(data_.id);
  show("applyBtn", hasRoom && !applied);
  show("appliedLabel", hasRoom && applied);
}

void LeagueItemView::apply() {
  constexpr size_t MOST_APPLICATIONS = 3;
  if (models::leagueInfo->hasApplyList.size() >= MOST_APPLICATIONS) return notice().tip(texts("LeagueItemView.text2"));
  CommonMessageAdder::leagueApply(data_.id);
  showApplication();
}

LeagueListPanel::LeagueListPanel() : BasePanel("LeagueListView") {
  setCaptions(*this,
              {{"filterLabel", "LeagueListPanel.text2"}, {"createBtn", "LeagueListPanel.text3"}, {"autoJoinBtn", "LeagueListPanel.text4"}});
  show("emptyLabel", false);
  for (int place = 1; auto& row : rows_) row = &put<LeagueItemView>(filled("slot%s", place++));
  onSwipe(at<Widget>("itemList"), [this](int step) { turn(step); });
  onTap("leftBtn", [this] { turn(-1); });
  onTap("rightBtn", [this] { turn(1); });
  at<CheckBox>("filterCheck").onChange([this](bool) { setPage(1); });
  onTap("autoJoinBtn", LeagueMessageSender::autoJoinLeague);
  onTap("createBtn", [this] { founding_.open(); });

  models::leagueInfo->addEventListener(GlobalEventType::league_listUpdate, &LeagueListPanel::listArrived, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_create, &LeagueListPanel::showOwnGuild, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_quit, &LeagueListPanel::refused, this);
  LeagueMessageSender::getLeagueList();
}

void LeagueListPanel::listArrived() {
  at<CheckBox>("filterCheck").selected(false);
  setPage(1);
}

void LeagueListPanel::setPage(int page) {
  auto& guilds = at<CheckBox>("filterCheck").selected() ? models::leagueInfo->canInList : models::leagueInfo->leagueList;
  currentPage_ = page;
  totalPages_ = (static_cast<int>(guilds.size()) + ROWS - 1) / ROWS;
  for (int place = (page - 1) * ROWS; auto* row : rows_) {
    row->setData(place < std::ssize(guilds) ? &guilds[static_cast<size_t>(place)] : nullptr, place + 1);
    ++place;
  }
  show("emptyLabel", guilds.empty());
  set("emptyLabel", texts(models::leagueInfo->leagueList.empty() ? "LeagueListPanel.text1" : "LeagueListPanel.noneToJoin"));
  set("pageLabel", guilds.empty() ? 0 : page, "/", totalPages_);
}

void LeagueListPanel::turn(int step) {
  if (int page = currentPage_ + step; page >= 1 && page <= totalPages_) setPage(page);
}

void LeagueListPanel::dispose() {
  founding_.close();
  BasePanel::dispose();
}

// Does not use openPage(), which would open this list again if the message that makes the player a member has not arrived yet.
void LeagueListPanel::showOwnGuild() { openWindow({PanelTab::league}); }
