/*
 * Lays out a row of prize cards, one for each rank, and later writes the players into them. The
 * constructor builds the cards from the table of the activity, then asks for the ranking. When the
 * ranking arrives, rechargeRankUpdateHandler() fills in the names and combat power. Both steps
 * rely on cards_ being in the order of the ranks.
 */
#include "features/promotions/race_page.h"

#include <algorithm>

#include "core/events/promotions.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "protocol/companion_kind.h"
#include "protocol/promotions.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"

OpenView6::OpenView6(const CompanionPages& pages) : OpenPage("openCards") {
  auto rows = models::openInfo->getInfoByShowType(pages.race);
  // Without prizes there is no kind of ranking to ask for, so the page stays empty and neither
  // listens nor sends a request.
  if (rows.empty()) return;
  rankKind_ = rows.front()->type;
  // The order gives each card its rank, so sorting has to come before the list is cut to the
  // number of places.
  std::ranges::stable_sort(rows, {}, [](auto* row) { return row->condition(); });
  rows.resize(std::min(rows.size(), OpenPageType::RACE_PLACES));
  for (auto* row : rows) addCard(*row, pages.kind);
  // Listens before it asks, so that the answer cannot be missed.
  models::openInfo->addEventListener(GlobalEventType::playerInfo_rechargeRank, &OpenView6::rechargeRankUpdateHandler, this);
  CommonMessageAdder::sendGetRank(rankKind_);
}

// Shows pets, mounts and wings as figures, with their combat power on the card's flag. Any other prize lies in a cell, and the flag shows
// its worth in gold.
static void showPrize(View& card, const OpenTemplateInfo& prize, CompanionKind::Kind kind) {
  // Places of the values in prize.shown(): 0 is the figure, 1 and 2 are its position, and 3 is the
  // number on the flag.
  enum { figureId, x, y, worth };
  constexpr float FIGURE_SCALE = 0.5f;
  constexpr double TEN_THOUSAND = 10000;
  bool isFigure = kind == CompanionKind::pet || kind == CompanionKind::rider || kind == CompanionKind::wing;
  card.show("cell", !isFigure);
  if (isFigure) {
    auto& figure = card.put<CompanionFigure>("figurePlace", kind, static_cast<int>(prize.shown(figureId)), selfInfo().career);
    figure.position(static_cast<float>(prize.shown(x)), static_cast<float>(prize.shown(y)));
    figure.scale(FIGURE_SCALE);
  }
  auto value = static_cast<double>(prize.shown(worth));
  card.show("flag", true);
  card.showArt("flagImg", isFigure ? "outPic/ui_newRankFight.png" : "outPic/ui_newRankGold.png");
  card.set("flagWord", texts(isFigure ? Word::combat : "OpenView6sItem.worth"));
  // Only values above 10,000 are shortened: 25,000 is shown as 2.5 in units of ten thousand, while
  // 10,000 itself is written out.
  card.set("flagLabel", value > TEN_THOUSAND ? texts(Word::inTenThousands, value / TEN_THOUSAND) : std::to_string(prize.shown(worth)));

  auto rewards = Rewards::ofAllCareers(prize.itemList);
  auto* goods = rewards.empty() ? nullptr : allTemplates::goodsTemplateList->getTemplate(rewards.front().templateId);
  // Without a reward or its entry in the goods table, the card keeps its flag or figure but gets
  // no name.
  if (!goods) return;
  if (!isFigure) showReward(card, "cell", rewards.front());
  card.set("nameLabel", goods->name, "X", rewards.front().count);
}

void OpenView6::addCard(const OpenTemplateInfo& prize, CompanionKind::Kind kind) {
  constexpr Point FIRST_CARD{12, 54};
  constexpr float CARD_DISTANCE = 240;
  auto& card = put<View>("cards", "commonRankItem");
  // Uses the number of cards before this one is added, so the first lies at x = 12 and the second
  // at 252. After push_back() the same number is the card's rank, counted from 1.
  card.position(FIRST_CARD.x + CARD_DISTANCE * static_cast<float>(cards_.size()), FIRST_CARD.y);
  cards_.push_back(&card);
  card.showFrame("rankIcon", medalFrame(static_cast<int>(cards_.size())));
  card.set("rankLabel", texts("OpenView6sItem.place", cards_.size()));
  setCaptions(card, {{"playerName", Synonym::player}, {"fightLabel", Word::combat}});
  showPrize(card, prize, kind);
}

void OpenView6::rechargeRankUpdateHandler() {
  auto* ranking = findIn(models::openInfo->rankInfoList, rankKind_);
  // With no ranking for this kind, or an empty one, the cards stay as they are.
  if (!ranking || ranking->empty()) return;
  for (auto [rank, card] : numbered(cards_)) {
    // When there are fewer players than cards, the remaining cards get blank texts, which also
    // removes names from an earlier ranking.
    auto* player = findNth(*ranking, rank);
    card->set("playerNameLabel", player ? player->nick : "");
    card->set("fightValue", player ? std::to_string(player->fight) : "");
  }
}
