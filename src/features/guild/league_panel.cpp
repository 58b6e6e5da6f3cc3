/*
 * Runs the window of the player's guild and its tabs. A chosen tab leads to setTabIndex(), which
 * takes the page from subViews_ or has buildGuildPage() create it. Pages that were opened once
 * live on behind the visible one until dispose() ends them together. Events from
 * models::leagueInfo open the requests tab to officers only, and replace the window with the guild
 * list when the player leaves.
 */
#include "features/guild/league_panel.h"

#include "core/texts.h"
#include "data/model/people/league_info.h"
#include "features/guild/league_boss_view.h"
#include "features/guild/league_info_view.h"
#include "features/guild/league_member_view.h"
#include "features/guild/league_request_view.h"
#include "features/guild/league_shop_view.h"
#include "features/guild/league_ware_house_view.h"
#include "features/guild/league_xinfa_view.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

// The default covers the info page and any number without a case of its own.
static Ref<View> buildGuildPage(int page) {
  switch (page) {
    case GuildPage::members: return make<LeagueMemberView>();
    case GuildPage::skill: return make<LeagueXinfaView>();
    case GuildPage::bosses: return make<LeagueBossView>();
    case GuildPage::shop: return make<LeagueShopView>();
    case GuildPage::wareHouse: return make<LeagueWareHouseView>();
    case GuildPage::requests: return make<LeagueRequestView>();
    default: return make<LeagueInfoView>();
  }
}

LeaguePanel::LeaguePanel() : BasePanel("LeaguePanel"), tabGroup_(put<TabGroup>("tabs", TabGroup::Column)) {
  std::vector<std::string> labels;
  // The page number serves as loop counter, text key and tab index at once. The pages must
  // therefore be numbered without gaps from info to requests.
  for (int page = GuildPage::info; page <= GuildPage::requests; ++page) labels.push_back(texts(formatText("LeaguePanel.text%s", page)));
  tabGroup_.setData(labels, [this](int page) { setTabIndex(page); });
  for (int page = GuildPage::info; page <= GuildPage::requests; ++page) tabGroup_.button(page).name(formatText("leagueTab%s", page));
  addRedDot(tabGroup_.button(GuildPage::bosses), {PopType::leagueBoss});

  models::leagueInfo->addEventListener(GlobalEventType::league_quit, &LeaguePanel::showGuildList, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeaguePanel::showRequestsTab, this);
  // The listener reports only later changes, so the present job has to be applied once here.
  showRequestsTab();
}

void LeaguePanel::jumpToTab(int page) {
  // Ignores numbers outside the range. Going through tabGroup_ instead of setTabIndex() keeps the
  // selected tab and the page in step.
  if (page >= GuildPage::info && page <= GuildPage::requests) tabGroup_.setIndex(page);
}

// Shows a page. The previous page is only detached, so that it keeps its state and its listeners.
void LeaguePanel::setTabIndex(int page) {
  // Detaches all pages, because no field records which one is visible.
  for (auto& [number, view] : subViews_) view->detach();
  if (!subViews_.contains(page)) subViews_[page] = buildGuildPage(page);
  at<Widget>("pageArea").add(*subViews_[page]);
}

void LeaguePanel::showRequestsTab() { tabGroup_.setTabEnable(GuildPage::requests, models::leagueInfo->isOfficer()); }

void LeaguePanel::showGuildList() { openPage(PanelTab::leagueList); }

void LeaguePanel::dispose() {
  // Empties the map first, so that nothing reaches a page that is being disposed, and a repeated
  // call finds none. The pages need their own dispose() because detached ones are no longer
  // children of this window.
  auto pages = std::exchange(subViews_, {});
  for (auto& [number, view] : pages) view->dispose();
  // The warehouse data lies in the shared model and would otherwise outlast the window.
  models::leagueInfo->wareHouseList.clear();
  models::leagueInfo->wareHouseLog.clear();
  BasePanel::dispose();
}
