#include "features/welfare/welfare_rank_award_panel.h"

#include <algorithm>

#include "core/events/rank.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/model/rank/rank_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/scene/sprite.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/shared/rank_medal.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/text/wording.h"
#include "ui/tips/tips_manager.h"

namespace {

constexpr float PAGE_DOT_DISTANCE = 50, PAGE_DOTS_CENTRE_X = 163, PRIZE_DISTANCE = 240;
constexpr int REQUESTED_RANK_COUNT = 5;

struct RaceBoard {
  int kind;
  std::string_view title, content, holder, value, rules;  // keys for texts(), but `rules` is an id for descriptions()
  std::string RankItemInfo::* name;
  int RankItemInfo::* score;
};

constexpr RaceBoard RACE_BOARDS[] = {
    {RankKind::level, "WelfareRankAwardPanel.text3", "WelfareRankAwardPanel.text2", "OpenView6sItem.text1", "OpenView6sItem.text3", "10046",
     &RankItemInfo::userName, &RankItemInfo::level},
    {RankKind::fight, "WelfareRankAwardPanel.text4", "WelfareRankAwardPanel.text2", "OpenView6sItem.text1", "MarryApplyPanel.text2",
     "10047", &RankItemInfo::userName, &RankItemInfo::personFight},
    {RankKind::club, "WelfareRankAwardPanel.text5", "WelfareRankAwardPanel.text1", "OpenView6sItem.text5", "OpenView6sItem.text4", "10048",
     &RankItemInfo::clubName, &RankItemInfo::othersFight},
};

const RaceBoard* findRace(const WelfareRankAwardTemplateInfo* board) {
  auto* found = std::ranges::find(RACE_BOARDS, board ? board->id : 0, &RaceBoard::kind);
  return found == std::end(RACE_BOARDS) ? nullptr : found;
}

}  // namespace

WelfareRankAwardPanel::WelfareRankAwardPanel() : View("welfareRankAwardPanel") {
  showPicture("titleBg_Copy0", paths::getUISource("outPic/welfareSign_bg.png"));
  for (size_t i = 0; i < prizeViews_.size(); ++i) {
    prizeViews_[i] = &put<View>("ListViewLayer", "commonRankItem");
    prizeViews_[i]->x(PRIZE_DISTANCE * static_cast<float>(i));
    prizeViews_[i]->showFrame("rankIcon", medalFrame(static_cast<int>(i) + 1));
    prizeViews_[i]->set("rankLabel", texts("WelfareRankAwardPanel.text6", i + 1));
  }
  onSwipe(at<Widget>("ListViewLayer"), [this](int step) { setPage(shownPage_ + step); });
  auto showRules = [this] {
    if (auto* race = findRace(board_)) globalManager.tipsManager->showString(descriptions(race->rules));
  };
  onTap("info_btn", showRules, Click::Silent);
  models::rankInfo->addEventListener(GlobalEventType::rankInfo_update, &WelfareRankAwardPanel::showHolders, this);
  addPageDots();
  setPage(0);
}

void WelfareRankAwardPanel::addPageDots() {
  auto pages = static_cast<float>(allTemplates::welfareRankAwardTemplateList->getTemplates().size());
  for (float page = 0; page < pages; ++page) {
    dots_.push_back(&put<ImageView>("pageTipLayer"));
    dots_.back()->position(PAGE_DOTS_CENTRE_X + (page - (pages - 1) / 2) * PAGE_DOT_DISTANCE, 17);
  }
}

void WelfareRankAwardPanel::setPage(int page) {
  auto& boards = allTemplates::welfareRankAwardTemplateList->getTemplates();
  if (page < 0 || page >= std::ssize(boards)) return;
  shownPage_ = page;
  board_ = &boards[static_cast<size_t>(page)];
  for (int dotPage = 0; auto* dot : dots_) {
    dot->frame(dotPage == page ? "btn/ui_radioBtn1_2.png" : "btn/ui_radioBtn1_1.png");
    ++dotPage;
  }
  if (!models::rankInfo->board(board_->id)) CommonMessageAdder::sendNewRankInfo(board_->id, 1, REQUESTED_RANK_COUNT);
  showPrizes();
  showHolders();
}

void WelfareRankAwardPanel::showPrizes() {
  auto* race = findRace(board_);
  if (race) setCaptions(*this, {{"titleLabel", race->title}, {"contentLabel", race->content}});
  Rewards prizes = board_->awardList;
  prizes.resize(prizeViews_.size());
  for (size_t i = 0; i < prizeViews_.size(); ++i) {
    View& prizeView = *prizeViews_[i];
    showReward(prizeView, "cell", {prizes[i].goodsId});
    auto* goods = allTemplates::goodsTemplateList->getTemplate(prizes[i].goodsId);
    prizeView.set("nameLabel", goods ? withCount(goods->name, prizes[i].count) : "");
    if (race) setCaptions(prizeView, {{"playerName", race->holder}, {"fightLabel", race->value}});
  }
}

void WelfareRankAwardPanel::showHolders() {
  auto* race = findRace(board_);
  for (int rank = 1; View* prizeView : prizeViews_) {
    auto* holder = race ? models::rankInfo->entry(race->kind, rank) : nullptr;
    prizeView->set("playerNameLabel", holder ? holder->*race->name : "");
    prizeView->set("fightValue", holder ? std::to_string(holder->*race->score) : "");
    ++rank;
  }
}
