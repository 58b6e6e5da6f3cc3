#include "features/leaderboards/rank_views.h"

#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/model/server_clock.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/league_template.h"
#include "ui/kit/shared/rank_medal.h"
#include "ui/kit/windows/ui_panel_container.h"

static bool serverIsNew() { return openServerDay(serverSeconds(), globalData.openTime) <= 3; }

RankItemView::RankItemView(const RankBoard& board) : View(board.ofGuilds() ? "rankClubItemView" : "rankfightitemView"), board_(board) {
  if (board.ofGuilds()) set("actBtn", texts("LeagueItemView.text1"));
  onTap("actBtn", [this] { act(); });
  enabled(false);
}

void RankItemView::setData(const RankItemInfo* entry) {
  enabled(entry != nullptr);
  if (!entry) return;
  shownId_ = entry->userId;
  fill(*entry, board_.columns(*entry));
  showRank(*this, "rankImg", "rankLabel", entry->rank);
  if (!board_.ofGuilds()) return;
  bool full = entry->stage >= allTemplates::leagueTemplateList->capacity(entry->level);
  show("actBtn", !full);
  show("overFlag", full);
}

void RankItemView::showOwnEntry() {
  enabled(true);
  fill(board_.ownEntry(), board_.ownColumns());
  show("rankImg", false);
  set("actBtn", texts("RankPanel.raise"));
  onTap("actBtn", [this] { board_.openFeature(); }, Click::Silent);
}

void RankItemView::fill(const RankItemInfo& entry, const std::vector<std::string>& columns) {
  for (int number = 1; auto& column : columns) set(filled("column%s", number++), column);
  if (board_.ofGuilds()) return set("clubNameLabel", entry.clubName);
  set("playerName", entry.userName);
  set("vipLabel", entry.vipLevel);
  for (auto name : {"vipImg", "vipLabel"}) show(name, entry.vipLevel > 0);
}

void RankItemView::act() const {
  if (!board_.ofGuilds()) return CommonMessageAdder::infoQuery(shownId_, board_.inspectPage);
  if (selfInfo().uniteId > 0) return notice().tip(texts("RankClubItemView.text1"));
  constexpr int LEVEL = NewModuleLevelConfig::clubLevel;
  if (selfInfo().level < LEVEL) return notice().tip(texts("RankClubItemView.level", LEVEL));
  CommonMessageAdder::leagueApply(shownId_);
  notice().tip(texts("RankClubItemView.text2"));
}

RankOwnView::RankOwnView(const RankBoard& board) : View(board.ofGuilds() ? "rankClubView" : "rankfightView") {
  constexpr int RANK_AWARD_PAGE = 8;
  int headers = board.ofGuilds() ? 7 : 4;
  auto words = [&](int number) { return texts(filled("%s.text%s", board.words, number)); };
  set("boardTitle", words(1));
  for (int header = 1; header <= headers; ++header) set(filled("content%s", header), words(header + 1));
  put<RankItemView>("ownRow", board).showOwnEntry();
  showDaily([this, &board] { show("clubBtn", board.hasAwards() && serverIsNew()); });
  if (board.hasAwards()) set("clubBtn", words(headers + 2));
  onTap("clubBtn", [] { openPage(PanelTab::welfare, RANK_AWARD_PAGE); }, Click::Silent);
}

void RankOwnView::setRank(int rank) { set("ownRow/rankLabel", rank == 0 ? "50+" : std::to_string(rank)); }
