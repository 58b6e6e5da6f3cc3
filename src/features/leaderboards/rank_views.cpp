/*
 * Fills the rows of a leaderboard and the frame around them, in one layout for guilds and another
 * for players. The same row class serves listed entries, through setData(), and the player's own
 * entry, through showOwnEntry(). The frame builds its own row from the local models when it is
 * created. Its rank is added later by setRank(), once the server has sent it.
 */
#include "features/leaderboards/rank_views.h"

#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/model/server_clock.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/league_template.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/base/find.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/window_pages.h"

static bool isServerNew() { return daysBegunSinceOpening(serverTime(), globalData.openTime) <= WelfareRankAwardTemplateInfo::RACE_DAYS; }

RankItemView::RankItemView(const RankBoard& board) : View(board.isOfGuilds() ? "rankClubItemView" : "rankfightitemView"), board_(board) {
  if (board.isOfGuilds()) set("actBtn", texts(Word::apply));
  onTap("actBtn", [this] { inspectOrApply(); });
  // A new row stays off until setData() brings an entry, so no empty row shows while a page is
  // loading.
  enabled(false);
}

void RankItemView::setData(const RankItemInfo* entry) {
  enabled(entry != nullptr);
  if (!entry) return;
  // Kept for the button, whose tap comes long after the entry pointer was passed in.
  shownId_ = entry->userId;
  fill(*entry, board_.columns(*entry));
  showRank(*this, "rankImg", "rankLabel", entry->rank);
  if (!board_.isOfGuilds()) return;
  // For a guild, stage is the number measured against the capacity of its level. At or above that
  // capacity the full mark replaces the apply button.
  bool isFull = entry->stage >= allTemplates::leagueTemplateList->capacity(entry->level);
  show("actBtn", !isFull);
  show("overFlag", isFull);
}

void RankItemView::showOwnEntry() {
  enabled(true);
  fill(board_.ownEntry(), board_.ownColumns());
  show("rankImg", false);
  set("actBtn", texts("RankPanel.raise"));
  onTap("actBtn", [this] { board_.openFeature(); }, Click::Silent);
}

void RankItemView::fill(const RankItemInfo& entry, const std::vector<std::string>& columns) {
  for (auto [number, column] : numbered(columns)) set(formatText("column%s", number), column);
  // The guild layout has a guild name in place of the player name and VIP badge, so the rest is
  // skipped.
  if (board_.isOfGuilds()) return set("clubNameLabel", entry.clubName);
  set("playerName", entry.userName);
  set("vipLabel", entry.vipLevel);
  for (auto name : {"vipImg", "vipLabel"}) show(name, entry.vipLevel > 0);
}

// For players this asks for the page the board names. For guilds it applies for membership, after
// turning away a player who is already in a guild or below the required level.
void RankItemView::inspectOrApply() const {
  if (!board_.isOfGuilds()) return CommonMessageAdder::infoQuery(shownId_, board_.inspectionPage);
  if (selfInfo().uniteId > 0) return notice().showTip(texts("RankClubItemView.text1"));
  constexpr int MIN_LEVEL = NewModuleLevelConfig::clubLevel;
  if (selfInfo().level < MIN_LEVEL) return notice().showTip(texts("RankClubItemView.level", MIN_LEVEL));
  CommonMessageAdder::leagueApply(shownId_);
  notice().showTip(texts("RankClubItemView.text2"));
}

// The board is kept by reference, here in the daily callback and in the row, so it must outlive
// the view.
RankOwnView::RankOwnView(const RankBoard& board)
    : View(board.isOfGuilds() ? "rankClubView" : "rankfightView"), ownRow_(put<RankItemView>("ownRow", board)) {
  int headers = board.isOfGuilds() ? 7 : 4;
  auto boardText = [&](int number) { return texts(formatText("%s.text%s", board.textKeyPrefix, number)); };
  set("boardTitle", boardText(1));
  // Text 1 is the title, so header n takes text n + 1. With 4 headers these are texts 2 to 5 and
  // the reward button takes text 6; with 7 headers they are 2 to 8 and 9.
  for (int header = 1; header <= headers; ++header) set(formatText("content%s", header), boardText(header + 1));
  ownRow_.showOwnEntry();
  // Checked in the daily callback because the server's age changes while the view is open.
  showDaily([this, &board] { show("clubBtn", board.hasRewards() && isServerNew()); });
  if (board.hasRewards()) set("clubBtn", boardText(headers + 2));
  onTap("clubBtn", [] { openPage(WelfarePage::rankAwards); }, Click::Silent);
}

void RankOwnView::setRank(int rank) { ownRow_.set("rankLabel", rank == 0 ? "50+" : std::to_string(rank)); }
