#include "features/event_copies/butterfly_rewards.h"

#include "core/events/copy.h"
#include "core/events/scene.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/static/copies/yi_chui_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/monster_template.h"
#include "engine/scene/label.h"
#include "features/event_copies/event_records.h"
#include "ui/kit/cells/reward_cells.h"

YiChuiRewardView::YiChuiRewardView() : PopUp("yiChuiAwardPanel", "closeBtn", Click::Silent) {
  closeWithScene();
  constexpr int ROWS = 3;
  for (int number : {1, 2, 3, 7, 8, 9}) set(filled("caption%s", number), texts("YiChuiRewardView.text" + std::to_string(number)));
  for (int column = 1; int monsterId : YiChuiTemplateInfo::MONSTERS) {
    auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId);
    set(filled("kindLabel%s", column++), monster ? monster->name : "");
  }
  for (int row = 1; auto& tier : allTemplates::yichuiTemplate->getTemplates())
    if (row <= ROWS) showTier(row++, tier);
  show("takenMark4", models::copyYCInfo->currentScore >= YcdyInfo::GOAL && models::copyYCInfo->hadCard);
}

void YiChuiRewardView::showTier(int row, const YiChuiTemplateInfo& tier) {
  auto& hunt = *models::copyYCInfo;
  set(filled("tierLabel%s", row), tier.name);
  for (int column = 1; int monsterId : YiChuiTemplateInfo::MONSTERS) {
    std::string cell = filled("countLabel%s-%s", row, column++);
    set(cell, tier.needs(monsterId));
    at<Label>(cell).tint(hunt.caught(monsterId) >= tier.needs(monsterId) ? palette::jade : palette::vermilion);
  }
  Rewards rewards = tier.awardList;
  if (auto* goods = rewards.empty() ? nullptr : allTemplates::goodsTemplateList->getTemplate(rewards.front().goodsId))
    set(filled("awardLabel%s", row), goods->name);
  show(filled("takenMark%s", row), hunt.awardList.contains(tier.id));
}

YiChuiReward2View::YiChuiReward2View(const YiChuiTemplateInfo& tier) : PopUp("yiChuiResultPanel", "okBtn") {
  set("titleLabel", texts("YiChuiReward2View.text1"));
  set("awardLabel", texts("YiChuiReward2View.text2"));
  set("tierLabel", texts("YiChuiReward2View.text4"), tier.name);
  set("okBtn", texts("common.btnlabel1"));
  if (Rewards rewards = tier.awardList; !rewards.empty()) showReward(*this, "awardCell", rewards.front());
  onTap(
      "okBtn",
      [this, id = tier.id] {
        CommonMessageAdder::yichuiGetAward(id);
        dispose();
      },
      Click::Silent);
}

YiChuiReward3View::YiChuiReward3View() : PopUp("yiChuiCardPanel") {
  set("titleLabel", texts("YiChuiRewardView.text9"));
  for (int card = 1; card <= 4; ++card) {
    picture(filled("card%s", card), paths::getUISource("outPic/ui_cardBack.png"));
    onTap(filled("card%s", card), [this, card] { choose(card); }, Click::Silent);
  }
  bus().addEventListener(GlobalEventType::yichui_cardAward, &YiChuiReward3View::reveal, this);
  bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &YiChuiReward3View::sceneCloses, this);
}

void YiChuiReward3View::choose(int card) {
  constexpr int WAIT_FOR_ANSWER = 10;
  if (chosen_) return;
  chosen_ = card;
  SceneMessageSender::sendYiChuiCard();
  closeIn(WAIT_FOR_ANSWER);
}

void YiChuiReward3View::reveal(const GoodsCount& goods) {
  if (!chosen_) return;
  picture(filled("card%s", chosen_), paths::getUISource("outPic/ui_cardFront.png"));
  showReward(*this, filled("prize%s", chosen_), {goods.goodsId, goods.count});
  closeIn(2);
}

void YiChuiReward3View::closeIn(int seconds) {
  // Pauses the countdown while a window covers the cards. Checks a card that was not chosen, because the prize covers the chosen one.
  count_.restWithout(at<Widget>(chosen_ == 1 ? "card2" : "card1"));
  count_.start(seconds, [](int) {}, [this] { dispose(); });
}

// If the player has not chosen a card yet, chooses the first one, so that the prize is not lost.
void YiChuiReward3View::sceneCloses() {
  choose(1);
  dispose();
}
