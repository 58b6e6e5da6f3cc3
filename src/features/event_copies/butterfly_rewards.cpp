/*
 * Fills the reward pop-ups of the butterfly hunt. The table of tiers compares the catches in
 * models::copyYCInfo with the needs of each tier once, while it is built. The pop-up for a reached
 * tier sends the claim when its button is tapped. The card draw goes through three steps: a
 * choice, a request to the server, and the prize on the chosen card, after which it closes itself.
 * chosenCard_ keeps these steps in order.
 */
#include "features/event_copies/butterfly_rewards.h"

#include "core/events/event_copies.h"
#include "core/events/scene.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/static/copies/yi_chui_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/event_copies/event_records.h"
#include "ui/kit/cells/reward_cells.h"

YiChuiRewardView::YiChuiRewardView() : PopUp("yiChuiAwardPanel", "closeBtn", Click::Silent) {
  closeOnMapChange();
  constexpr int ROWS = 3;
  // One number selects both the label and its text, so the two have to stay numbered alike.
  for (int number : {1, 2, 3, 7, 8, 9}) set(formatText("caption%s", number), texts(formatText("YiChuiRewardView.text%s", number)));
  for (auto [column, monsterId] : numbered(YiChuiTemplateInfo::MONSTERS)) {
    auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId);
    set(formatText("kindLabel%s", column), monster ? monster->name : "");
  }
  // Tiers past the third are left out of the table.
  for (auto [row, tier] : numbered(allTemplates::yichuiTemplate->getTemplates()))
    if (row <= ROWS) showTier(row, tier);
  // hadCard is not enough by itself, because it is also true before the server has reported. The
  // score has to have reached the goal as well.
  show("takenMark4", models::copyYCInfo->currentScore >= YcdyInfo::MAX_SCORE && models::copyYCInfo->hadCard);
}

// Row and column form the name of a label: row 2 and column 3 fill countLabel2-3. The number shown
// is what the tier needs, and the colour tells whether the catches reach it.
void YiChuiRewardView::showTier(int row, const YiChuiTemplateInfo& tier) {
  auto& hunt = *models::copyYCInfo;
  set(formatText("tierLabel%s", row), tier.name);
  for (auto [column, monsterId] : numbered(YiChuiTemplateInfo::MONSTERS)) {
    std::string cell = formatText("countLabel%s-%s", row, column);
    set(cell, tier.needs(monsterId));
    showColour(cell, hunt.catchCount(monsterId) >= tier.needs(monsterId) ? palette::jade : palette::vermilion);
  }
  // A tier may have several rewards, but only the first is named. With no rewards, or with unknown
  // goods, the label is left as it is.
  Rewards rewards = tier.awardList;
  if (auto* goods = rewards.empty() ? nullptr : allTemplates::goodsTemplateList->getTemplate(rewards.front().templateId))
    set(formatText("awardLabel%s", row), goods->name);
  show(formatText("takenMark%s", row), hunt.awardList.contains(tier.id));
}

YiChuiReward2View::YiChuiReward2View(const YiChuiTemplateInfo& tier) : PopUp("yiChuiResultPanel", "okBtn") {
  set("titleLabel", texts("YiChuiReward2View.text1"));
  set("awardLabel", texts("YiChuiReward2View.text2"));
  set("tierLabel", texts("YiChuiReward2View.text4"), tier.name);
  set("okBtn", texts(Word::ok));
  if (Rewards rewards = tier.awardList; !rewards.empty()) showReward(*this, "awardCell", rewards.front());
  // Keeps a copy of the id, so the handler does not depend on how long the tier lives. The record
  // is not marked as claimed here; the next report from the server does that.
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
    showArt(formatText("card%s", card), "outPic/ui_cardBack.png");
    onTap(formatText("card%s", card), [this, card] { chooseCard(card); }, Click::Silent);
  }
  // The prize arrives over the bus, so this window has to be listening before the request in
  // chooseCard is answered.
  bus().addEventListener(GlobalEventType::yichui_cardAward, &YiChuiReward3View::revealPrize, this);
  bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &YiChuiReward3View::onSceneClose, this);
}

void YiChuiReward3View::chooseCard(int card) {
  constexpr int ANSWER_TIMEOUT_SECONDS = 10;
  // The first choice is final. This check also keeps onSceneClose from sending a second request
  // when a card is already chosen.
  if (chosenCard_) return;
  chosenCard_ = card;
  // The number of the card is not sent. It decides only where the prize is shown.
  SceneMessageSender::requestYiChuiCard();
  // Closes the window if no answer arrives. revealPrize starts the same countdown again with 2
  // seconds.
  closeAfter(ANSWER_TIMEOUT_SECONDS);
}

void YiChuiReward3View::revealPrize(const GoodsCount& goods) {
  // Until a card is chosen, the number is 0 and there is no card to put the prize on.
  if (!chosenCard_) return;
  showArt(formatText("card%s", chosenCard_), "outPic/ui_cardFront.png");
  showReward(*this, formatText("prize%s", chosenCard_), {goods.templateId, goods.count});
  closeAfter(2);
}

void YiChuiReward3View::closeAfter(int seconds) {
  // Pauses the countdown while a window covers the cards. Checks a card that was not chosen, because the prize covers the chosen one.
  countDown_.pauseWhileCovered(at<Widget>(chosenCard_ == 1 ? "card2" : "card1"));
  countDown_.start(seconds, [](int) {}, [this] { dispose(); });
}

// If the player has not chosen a card yet, chooses the first one, so that the prize is not lost.
void YiChuiReward3View::onSceneClose() {
  chooseCard(1);
  dispose();
}
