/*
 * Shows the guilds' ranking page by page beside the tiers of rewards. The ranking requests pages
 * through the function passed to it. When the model reports an update, updateInfo compares the
 * player's results with each tier and hands the received guilds and the number of pages to the
 * ranking.
 */
#include "features/guild_war/guild_rank_panel.h"

#include "core/events/guild_war.h"
#include "core/words.h"
#include "data/model/people/bang_zhan_info.h"
#include "engine/base/find.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/prices/stock_label.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"

// The ranking and the request to the server must use the same page size, or they would disagree
// about where a page begins.
constexpr int GUILDS_PER_PAGE = 9;

BangzhanRankPersonItem::BangzhanRankPersonItem() : View("newLeagueWarPersonItem") {}

void BangzhanRankPersonItem::setData(const BangZhanClubInfo& club) {
  showRank(*this, "rankIcon", "rankLabel", club.rank);
  set("clubLabel", withServer(club.serverId, club.clubName));
  set("strengthLabel", club.strength);
  set("victoryLabel", club.victory);
}

// The row keeps a reference to the tier, so the tier must outlive it. The panel passes the
// elements of GuildWarRules::TIERS themselves, not copies.
BangzhanRankAwardItem::BangzhanRankAwardItem(const GuildWarRules::Tier& tier) : View("newLeagueWarAwardItem"), tier_(tier) {
  setCaptions(*this, {{"winsCaption", "BangzhanRankAwardItem.text1"},
                      {"pointsCaption", "BangzhanRankAwardItem.text2"},
                      {"goodsCaption", "BangzhanRankAwardItem.text3"}});
  // The goods go into the children goods1, goods2 and so on, in the tier's order.
  for (auto [number, goods] : numbered(tier.goods)) showReward(*this, formatText("goods%s", number), {goods.templateId, goods.count});
}

void BangzhanRankAwardItem::setData(int victories, int score) {
  showStock(*this, "winsLabel", victories, tier_.victories, palette::jade);
  showStock(*this, "pointsLabel", score, tier_.score, palette::jade);
}

BangzhanRankPanel::BangzhanRankPanel()
    : PopUp("newLeagueWarRankPanel"),
      ranking_(*this, GUILDS_PER_PAGE, [](int page) { CommonMessageAdder::getClubRankInfo(page, GUILDS_PER_PAGE); }) {
  setCaptions(*this, {{"titleLabel", "BangzhanRankPanel.text1"},
                      {"rankCaption", "BangzhanRankPanel.text2"},
                      {"clubCaption", Word::guild},
                      {"strengthCaption", "BangzhanRankPanel.text4"},
                      {"victoryCaption", "BangzhanRankPanel.text5"},
                      {"rulesLabel", "BangzhanRankPanel.text6"}});
  // The name is formed before the row is added to tiers_: an empty list gives tier1, a list of one
  // gives tier2. The vector only points to the rows, for later calls of setData.
  for (auto& tier : GuildWarRules::TIERS) tiers_.push_back(&put<BangzhanRankAwardItem>(formatText("tier%s", tiers_.size() + 1), tier));
  closeOnMapChange();
  models::bangZhanInfo->addEventListener(GlobalEventType::bangzhanRankInfo_update, &BangzhanRankPanel::updateInfo, this);
  // Shows what the model already holds; the listener above handles later answers.
  updateInfo();
}

void BangzhanRankPanel::updateInfo() {
  auto& war = *models::bangZhanInfo;
  for (auto* tier : tiers_) tier->setData(war.victoryNum, war.personScore);
  std::vector<BangZhanClubInfo> clubs;
  // Nothing is sorted here: the guilds keep the order of rankInfoList.
  for (auto& [rank, club] : war.rankInfoList) clubs.push_back(club);
  ranking_.add(clubs, war.totalPage);
}
