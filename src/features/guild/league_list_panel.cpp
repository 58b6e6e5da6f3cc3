/*
 * Lets a player without a guild browse the guilds, apply to one, join automatically or found a new
 * one. The constructor creates a fixed set of rows and requests the list. setPage() then refills
 * the same rows for every page, from either the full or the filtered list of the model. Swipes,
 * arrows and refused applications pass through turnPage(), which ignores pages that do not exist.
 */
#include "features/guild/league_list_panel.h"

#include "core/notice.h"
#include "core/words.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/static/people/league_template.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

LeagueItemView::LeagueItemView() : View("LeagueItemView") {
  set("applyBtn", texts(Word::apply));
  onTap("applyBtn", [this] { apply(); });
  onTap("masterBtn", [this] { CommonMessageAdder::infoQuery(data_.masterId); });
  // A new row stays disabled until setData() gives it a guild, so nothing can be tapped before
  // data_ is filled.
  enabled(false);
}

void LeagueItemView::setData(const GuildListEntry* entry, int rank) {
  enabled(entry != nullptr);
  if (!entry) return;
  // Keeps a copy, because the buttons use it long after this call, when the list behind the
  // pointer may have been replaced.
  data_ = *entry;
  showRank(*this, "rankIcon", "rankLabel", rank);
  set("nameLabel", data_.name);
  set("masterLabel", data_.masterName);
  set("levelLabel", data_.level, texts(Word::level));
  set("memberLabel", data_.member, "/", allTemplates::leagueTemplateList->capacity(data_.level));
  showApplication();
}

// A full guild shows neither the button nor the label, even if the player has applied to it. With
// room left, exactly one of them is visible.
void LeagueItemView::showApplication() {
  bool hasRoom = data_.member < allTemplates::leagueTemplateList->capacity(data_.level);
  bool hasApplied = models::leagueInfo->hasApply(data_.id);
  show("applyBtn", hasRoom && !hasApplied);
  show("appliedLabel", hasRoom && hasApplied);
}

void LeagueItemView::apply() {
  constexpr size_t MAX_APPLICATIONS = 3;
  if (models::leagueInfo->hasApplyList.size() >= MAX_APPLICATIONS) return notice().showTip(texts("LeagueItemView.text2"));
  CommonMessageAdder::leagueApply(data_.id);
  // Redraws this row at once instead of waiting for an event. If the application is refused,
  // onRefused() redraws the page later.
  showApplication();
}

LeagueListPanel::LeagueListPanel() : BasePanel("LeagueListView") {
  setCaptions(*this,
              {{"filterLabel", "LeagueListPanel.text2"}, {"createBtn", "LeagueListPanel.text3"}, {"autoJoinBtn", "LeagueListPanel.text4"}});
  // Hidden until the list arrives, so that the page does not claim to be empty while the request
  // is under way.
  show("emptyLabel", false);
  for (auto [number, row] : numbered(rows_)) row = &put<LeagueItemView>(formatText("slot%s", number));
  onSwipe(at<Widget>("itemList"), [this](int step) { turnPage(step); });
  onTap("leftBtn", [this] { turnPage(-1); });
  onTap("rightBtn", [this] { turnPage(1); });
  at<CheckBox>("filterCheck").onChange([this](bool) { setPage(1); });
  onTap("autoJoinBtn", LeagueMessageSender::autoJoinLeague);
  onTap("createBtn", [this] { createView_.open(); });

  models::leagueInfo->addEventListener(GlobalEventType::league_listUpdate, &LeagueListPanel::onListArrived, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_create, &LeagueListPanel::showOwnGuild, this);
  // This panel takes league_quit as the sign of a refused application.
  models::leagueInfo->addEventListener(GlobalEventType::league_quit, &LeagueListPanel::onRefused, this);
  LeagueMessageSender::getLeagueList();
}

void LeagueListPanel::onListArrived() {
  // The filter is cleared before setPage() reads it, so a new list starts unfiltered on its first
  // page.
  at<CheckBox>("filterCheck").selected(false);
  setPage(1);
}

void LeagueListPanel::setPage(int page) {
  auto& guilds = at<CheckBox>("filterCheck").selected() ? models::leagueInfo->canInList : models::leagueInfo->leagueList;
  currentPage_ = page;
  // With 13 guilds there are 3 pages. Page 3 skips 12 guilds and has one left, so the other five
  // rows get nullptr and disappear.
  totalPages_ = static_cast<int>(divideUp(guilds.size(), ROWS_PER_PAGE));
  int rowsBefore = (page - 1) * ROWS_PER_PAGE;
  for (auto [number, row] : numbered(rows_)) row->setData(findNth(guilds, rowsBefore + number), rowsBefore + number);
  // The text tells a server without guilds from a filter that leaves none. In both cases
  // totalPages_ is 0, the label reads "0/0" and turnPage() does nothing.
  show("emptyLabel", guilds.empty());
  set("emptyLabel", texts(models::leagueInfo->leagueList.empty() ? "LeagueListPanel.text1" : "LeagueListPanel.noneToJoin"));
  set("pageLabel", guilds.empty() ? 0 : page, "/", totalPages_);
}

void LeagueListPanel::turnPage(int step) {
  // A step of 0 redraws the current page. Before the list has arrived, totalPages_ is 0, so every
  // step is ignored.
  if (int page = currentPage_ + step; page >= 1 && page <= totalPages_) setPage(page);
}

// Does not use openPage(), which would open this list again if the message that makes the player a member has not arrived yet.
void LeagueListPanel::showOwnGuild() { openWindow({PanelTab::league}); }
