/*
 * These tests cover the leaderboards: the loading of pages, the columns of each board and the
 * application to a guild from its row. The paging test feeds pages straight into the rank model
 * and swipes through the list, so a request appears only where the model lacks a page. The column
 * test needs no window, as it calls the board descriptions directly.
 */
#include "data/model/rank/rank_info.h"
#include "data/static/people/league_template.h"
#include "features/leaderboards/install.h"
#include "features/leaderboards/rank_boards.h"
#include "features/leaderboards/rank_views.h"
#include "protocol/guild.h"
#include "tests/support/belongings.h"
#include "tests/support/game_data.h"
#include "ui/kit/windows/ui_panel_container.h"

struct LeaderboardsTest : BelongingsTest {
  LeaderboardsTest() : BelongingsTest({installLeaderboards}) {}
  static const RankBoard& board(RankKind kind) { return *std::ranges::find(rankBoards(), kind, &RankBoard::kind); }
  // Page 0 stands for no request.
  int takeRequestedPage() { return server.takeRequest(MessageType::RANK_INFO).value_or(RankInfoRequest{.page = 0}).page; }
  void swipe(float distance) {
    Point from = widget("itemList").toWindow({300, 100});
    finger.drag(from, from + Point{distance, 0});
    app().runFrames(1);
  }
};

TEST_F(LeaderboardsTest, OnlyPagesThatHaveNotArrivedAreRequested) {
  openPage(PanelTab::rank);
  EXPECT_EQ(takeRequestedPage(), 1);
  // The player's own rank of 0 means unranked and is shown as "50+".
  models::rankInfo->initRankInfo({RankKind::fight, 0, 2, {{.rank = 1, .userName = "甲"}}});
  EXPECT_EQ(text("ownRow/rankLabel"), "50+");
  swipe(-80);
  EXPECT_EQ(takeRequestedPage(), 2);
  models::rankInfo->initRankInfo({RankKind::fight, 7, 2, {{.rank = 6, .userName = "己"}}});
  EXPECT_EQ(text("slot1/playerName"), "己");
  // Page 2 is the last, so this swipe leads nowhere and the one back shows page 1 from the stored
  // data.
  swipe(-80);
  swipe(80);
  EXPECT_EQ(takeRequestedPage(), 0);
  EXPECT_EQ(text("slot1/playerName"), "甲");
  // Without stored data the same swipe has to request page 2 once more.
  models::rankInfo->clearAllData();
  swipe(-80);
  EXPECT_EQ(takeRequestedPage(), 2);
}

TEST_F(LeaderboardsTest, EachBoardHasItsOwnColumns) {
  using Columns = std::vector<std::string>;
  // One entry serves every board, so the differences come from the boards alone: stage 12 reads as
  // "四阶3星" for pet, plain 12 for fabao and "炼气2星" for lingmai.
  RankItemInfo entry{.level = 61, .personFight = 900, .stage = 12, .othersFight = 34, .otherName = "灵狐"};
  EXPECT_EQ(board(RankKind::level).columns(entry), (Columns{"无", "无", "61"}));
  EXPECT_EQ(board(RankKind::pet).columns(entry), (Columns{"灵狐", "四阶3星", "34"}));
  EXPECT_EQ(board(RankKind::fabao).columns(entry), (Columns{"无", "12", "600"}));
  EXPECT_EQ(board(RankKind::arena).columns(entry), (Columns{"无", "900", "34"}));
  EXPECT_EQ(board(RankKind::lingmai).columns(entry)[1], "炼气2星");
  EXPECT_TRUE(board(RankKind::god).ownColumns().empty());
}

TEST_F(LeaderboardsTest, OnlyAGuildWithRoomCanBeAppliedToAndOnlyWithoutAGuild) {
  fill(*allTemplates::leagueTemplateList.get(), {{.level = 1, .member = 30}});
  auto row = make<RankItemView>(board(RankKind::club));
  scene().add(*row);
  // With the limit of 30 a guild of 30 is full, while 29 leaves one place.
  RankItemInfo guild{.userId = 5, .rank = 4, .level = 9, .stage = 30};
  row->setData(&guild);
  EXPECT_FALSE(widget("actBtn").enabled());
  guild.stage = 29;
  row->setData(&guild);
  tap("actBtn");
  EXPECT_EQ(server.takeRequest(MessageType::LEAGUE_REQUEST).value().guildId, 5);
  // The button still reacts for a player who has a guild, but it gives a tip instead of sending a
  // request.
  selfInfo().uniteId = 3;
  tap("actBtn");
  EXPECT_EQ(takeTip(), texts("RankClubItemView.text1"));
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_REQUEST), 0);
}
