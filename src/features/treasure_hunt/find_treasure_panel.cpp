/*
 * Lays out the board of the treasure hunt and keeps it in step with the shared hunt model. Two
 * model events redraw the counters, buttons and reward preview through update(), while the cards
 * listen to the model for themselves. The buttons for the next layer and the sweep check the
 * model, ask the player where needed and then send a request. Goods won by a sweep arrive as a
 * separate event and open their own pop-up.
 */
#include "features/treasure_hunt/find_treasure_panel.h"

#include "core/events/treasure_hunt.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/find_treasure_info.h"
#include "data/model/goods/purse.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/color_type.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/treasure_hunt/find_treasure_item.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/alert.h"

static std::string huntText(int number) { return texts(formatText("FindTreasurePanel.text%s", number)); }

FindTreasureSDAwardPanel::FindTreasureSDAwardPanel(const std::vector<GoodsCount>& goods)
    : PopUp("findTreasureSDAwardPanel", "confirm_btn") {
  constexpr int CELL_COUNT = 8;
  // The layout has eight cells, so prizes from the ninth on are not shown.
  for (auto [cell, prize] : numbered(goods))
    if (cell <= CELL_COUNT) showReward(*this, formatText("item%s", cell), {prize.templateId, prize.count});
}

FindTreasurePanel::FindTreasurePanel() : BasePanel("findTreasurePanel") {
  using namespace GlobalEventType;
  constexpr int COLUMN_COUNT = 4;
  constexpr Point CARD_DISTANCE{153, 120};
  showArt("subImg1", "outPic/TreasureImg.png");
  set("txtLabel", huntText(14));
  set("titleLabel", huntText(15));
  set("changeTxt", huntText(16));
  set("remainTxt", huntText(17));
  set("nextBtn", huntText(18));
  set("infoLabel1", descriptions("10025"));
  for (int i = 0; i < FindTreasureInfo::CARDS_PER_LAYER; ++i) {
    // The row needs the integer division, so the conversion to float comes after it. Index 5 gives
    // column 1 and row 1, which puts card 6 at 153, 120.
    auto column = static_cast<float>(i % COLUMN_COUNT), row = static_cast<float>(i / COLUMN_COUNT);
    put<FindTreasureItem>("cards", i + 1).position(column * CARD_DISTANCE.x, row * CARD_DISTANCE.y);
  }
  onTap("nextBtn", [this] { askForNextLayer(); }, Click::Silent);
  onTap("saodangBtn", [this] { askToSweep(); });
  auto& hunt = *models::findTreasureInfo;
  for (auto event : {findTreasureInfo_update, findTreasureOpenCard_update}) hunt.addEventListener(event, &FindTreasurePanel::update, this);
  hunt.addEventListener(findTreasureSD_award, &FindTreasurePanel::saodangAwardUpdate, this);
  update();
}

void FindTreasurePanel::update() {
  constexpr int MAX_DIFFICULTY = 4;
  constexpr int REWARD_CELL_COUNT = 6;
  auto& hunt = *models::findTreasureInfo;
  set("ballNum", hunt.layer, "/", FindTreasureInfo::LAYER_COUNT);
  set("freeLabel", hunt.openCardNum > 0 ? std::to_string(hunt.openCardNum) + huntText(13) : huntText(12));
  showColour("freeLabel", hunt.openCardNum > 0 ? palette::ink : palette::jade);
  set("remainLabel", std::max(0, hunt.remainTimes()), texts(Word::pieces));
  show("nextBtn", hunt.layer < FindTreasureInfo::LAYER_COUNT);
  // askForNextLayer tests the same two conditions and tells the player which one fails, so both
  // places must change together.
  greyUnless(at<Button>("nextBtn"), hunt.openCardNum == 0 && hunt.countUnfinishedCards() == 0);
  greyUnless(at<Button>("saodangBtn"), hunt.countUnfinishedCards() > 0);
  // The preview depends on the difficulty alone, so it is rebuilt only when that changes. A value
  // outside 1 to 4 has no texts and leaves the present preview standing.
  if (hunt.hard < 1 || hunt.hard > MAX_DIFFICULTY || hunt.hard == previewedDifficulty_) return;
  // Each difficulty has two texts in a row: 1 uses numbers 4 and 5, and 4 uses 10 and 11. Text 12
  // already belongs to the free label.
  previewedDifficulty_ = hunt.hard;
  set("copyTitleLabel", huntText(2 + 2 * hunt.hard));
  set("titleLabel", huntText(3 + 2 * hunt.hard));
  auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::TREASURE);
  Rewards rewards = copy ? Rewards(copy->getTreasureAward(hunt.hard)) : Rewards{};
  // All six cells are written even if there are fewer rewards, because an empty Reward has to
  // replace what an earlier difficulty left there.
  for (int cell = 1; cell <= REWARD_CELL_COUNT; ++cell) {
    auto* reward = findNth(rewards, cell);
    showReward(*this, formatText("gridItem%s", cell), reward ? *reward : Reward{});
  }
}

void FindTreasurePanel::askForNextLayer() {
  using ColorType::TRUE_COLOR_STR;
  auto& hunt = *models::findTreasureInfo;
  if (hunt.openCardNum > 0) return notice().showTip(huntText(1));
  if (hunt.countUnfinishedCards() > 0) return notice().showTip(huntText(2));
  // With no times remaining the request goes out without a question; otherwise the player has to
  // confirm first.
  if (hunt.remainTimes() <= 0) return CommonMessageAdder::findTreasureNext();
  Alert::ask(*this,
             {.text = texts("FindTreasurePanel.text19", TRUE_COLOR_STR, TRUE_COLOR_STR), .onOk = CommonMessageAdder::findTreasureNext});
}

void FindTreasurePanel::askToSweep() {
  // A function rather than a number, so the price is worked out again when the player confirms. If
  // two of five unfinished cards are dealt with while the question is open, three are charged for.
  auto price = [] { return models::findTreasureInfo->countUnfinishedCards() * FindTreasureInfo::SWEEP_PRICE; };
  auto sweep = [price] {
    if (purse::check({PayType::GOLD, price()})) CommonMessageAdder::findTreasureSaoDang();
  };
  // The price is a multiple of the unfinished cards, so 0 means there is nothing to sweep.
  if (price() == 0) return notice().showTip(huntText(20));
  Alert::ask(*this, {.text = texts("FindTreasurePanel.text21", price()), .noAlertKey = NoAlertUtils::FIND_TREASURE_SD, .onOk = sweep});
}
