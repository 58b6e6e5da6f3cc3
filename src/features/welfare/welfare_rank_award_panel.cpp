/*
 * Pages through the leaderboard templates and shows three prizes on each, with the current holder
 * of each rank. setPage() is the centre: it stores the board, requests its ranking if the model
 * has none, then draws prizes and holders. The holders are drawn again on rankInfo_update, so a
 * page may first appear with empty names. RACE_BOARDS links the id of a template to its captions
 * and to the fields that hold name and score.
 */
#include "features/welfare/welfare_rank_award_panel.h"

#include <algorithm>

#include "core/events/leaderboards.h"
#include "core/global_manager.h"
#include "core/words.h"
#include "data/model/rank/rank_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/base/find.h"
#include "engine/scene/sprite.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"
#include "ui/tips/tips_manager.h"

namespace {

constexpr float PAGE_DOT_DISTANCE = 50, PAGE_DOTS_CENTRE_X = 163, PRIZE_DISTANCE = 240;
// More than the three ranks that this panel shows.
constexpr int REQUESTED_RANK_COUNT = 5;

// The two member pointers let showHolders() read a user name or a club name, and either kind of
// score, with the same code.
struct RaceBoard {
  RankKind kind;
  std::string_view titleKey, contentKey, holderKey, valueKey;
  std::string_view rulesId;  // for descriptions()
  std::string RankItemInfo::* name;
  int RankItemInfo::* score;
};

constexpr RaceBoard RACE_BOARDS[] = {
    {.kind = RankKind::level,
     .titleKey = "WelfareRankAwardPanel.text3",
     .contentKey = "WelfareRankAwardPanel.text2",
     .holderKey = Synonym::player,
     .valueKey = "OpenView6sItem.text3",
     .rulesId = "10046",
     .name = &RankItemInfo::userName,
     .score = &RankItemInfo::level},
    {.kind = RankKind::fight,
     .titleKey = "WelfareRankAwardPanel.text4",
     .contentKey = "WelfareRankAwardPanel.text2",
     .holderKey = Synonym::player,
     .valueKey = Word::combat,
     .rulesId = "10047",
     .name = &RankItemInfo::userName,
     .score = &RankItemInfo::personFight},
    {.kind = RankKind::club,
     .titleKey = "WelfareRankAwardPanel.text5",
     .contentKey = "WelfareRankAwardPanel.text1",
     .holderKey = "OpenView6sItem.text5",
     .valueKey = "OpenView6sItem.text4",
     .rulesId = "10048",
     .name = &RankItemInfo::clubName,
     .score = &RankItemInfo::othersFight},
};

// The id of a template doubles as its RankKind. The result is nullptr without a board or for a
// kind that has no entry above; callers then skip the captions and leave the holders empty.
const RaceBoard* findRace(const WelfareRankAwardTemplateInfo* board) {
  return board ? findBy(RACE_BOARDS, RankKind{board->id}, &RaceBoard::kind) : nullptr;
}

}  // namespace

WelfareRankAwardPanel::WelfareRankAwardPanel() : View("welfareRankAwardPanel") {
  showArt("titleBg_Copy0", "outPic/welfareSign_bg.png");
  showArt("subview_Copy0", "outPic/ui_newRankBg.png");
  for (auto [rank, prizeView] : numbered(prizeViews_)) {
    prizeView = &put<View>("ListViewLayer", "commonRankItem");
    // Ranks count from 1, so the three views stand at x = 0, 240 and 480.
    prizeView->x(PRIZE_DISTANCE * static_cast<float>(rank - 1));
    prizeView->showFrame("rankIcon", medalFrame(rank));
    prizeView->set("rankLabel", texts("WelfareRankAwardPanel.text6", rank));
  }
  // No limits are needed here, because setPage() keeps the current page when the requested one
  // does not exist.
  onSwipe(at<Widget>("ListViewLayer"), [this](int step) { setPage(shownPage_ + step); });
  auto showRules = [this] {
    if (auto* race = findRace(board_)) globalManager.tipsManager->showString(descriptions(race->rulesId));
  };
  onTap("info_btn", showRules, Click::Silent);
  models::rankInfo->addEventListener(GlobalEventType::rankInfo_update, &WelfareRankAwardPanel::showHolders, this);
  // The dots and the prize views must exist before setPage(), which marks the current dot and
  // fills the views.
  addPageDots();
  setPage(1);
}

void WelfareRankAwardPanel::addPageDots() {
  auto pages = static_cast<float>(allTemplates::welfareRankAwardTemplateList->getTemplates().size());
  for (float page = 0; page < pages; ++page) {
    dots_.push_back(&put<ImageView>("pageTipLayer"));
    // Centres the row of dots. With three pages they stand at 113, 163 and 213, with two at 138
    // and 188; the float division keeps the half step.
    dots_.back()->position(PAGE_DOTS_CENTRE_X + (page - (pages - 1) / 2) * PAGE_DOT_DISTANCE, 17);
  }
}

void WelfareRankAwardPanel::setPage(int page) {
  auto* board = findNth(allTemplates::welfareRankAwardTemplateList->getTemplates(), page);
  if (!board) return;
  shownPage_ = page;
  board_ = board;
  for (auto [number, dot] : numbered(dots_)) dot->frame(number == page ? "btn/ui_radioBtn1_2.png" : "btn/ui_radioBtn1_1.png");
  RankKind kind{board_->id};
  // The answer arrives later as rankInfo_update, which calls showHolders().
  if (!models::rankInfo->board(kind)) CommonMessageAdder::sendNewRankInfo(kind, 1, REQUESTED_RANK_COUNT);
  showPrizes();
  showHolders();
}

void WelfareRankAwardPanel::showPrizes() {
  auto* race = findRace(board_);
  if (race) setCaptions(*this, {{"titleLabel", race->titleKey}, {"contentLabel", race->contentKey}});
  Rewards prizes = board_->awardList;
  // Works on a copy of the template's list. Resizing it to the number of views makes prizes[rank -
  // 1] valid for each rank, even if the template lists fewer prizes.
  prizes.resize(prizeViews_.size());
  for (auto [rank, prizeView] : numbered(prizeViews_)) {
    auto& prize = prizes[rank - 1];
    showReward(*prizeView, "cell", {prize.templateId});
    auto* goods = allTemplates::goodsTemplateList->getTemplate(prize.templateId);
    prizeView->set("nameLabel", goods ? formatText("%sx%s", goods->name, prize.count) : "");
    if (race) setCaptions(*prizeView, {{"playerName", race->holderKey}, {"fightLabel", race->valueKey}});
  }
}

void WelfareRankAwardPanel::showHolders() {
  auto* race = findRace(board_);
  for (auto [rank, prizeView] : numbered(prizeViews_)) {
    auto* holder = race ? models::rankInfo->entry(race->kind, rank) : nullptr;
    // Since -> binds tighter than ->*, this reads holder->*(race->name). A rank without a holder
    // gets empty text, which also wipes the name left by the previous page.
    prizeView->set("playerNameLabel", holder ? holder->*race->name : "");
    prizeView->set("fightValue", holder ? std::to_string(holder->*race->score) : "");
  }
}
