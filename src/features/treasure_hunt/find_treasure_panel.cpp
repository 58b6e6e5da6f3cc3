#include "features/treasure_hunt/find_treasure_panel.h"

#include "core/events/copy.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/copies/find_treasure_info.h"
#include "data/model/goods/purse.h"
#include "data/static/copies/copy_template.h"
#include "data/static/goods/color_type.h"
#include "engine/scene/label.h"
#include "features/treasure_hunt/find_treasure_item.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/alert.h"

static std::string boardText(int number) { return texts("FindTreasurePanel.text" + std::to_string(number)); }

FindTreasureSDAwardPanel::FindTreasureSDAwardPanel(const std::vector<GoodsCount>& goods)
    : PopUp("findTreasureSDAwardPanel", "confirm_btn") {
  constexpr size_t CELLS = 8;
  for (size_t i = 0; i < std::min(CELLS, goods.size()); ++i) showReward(*this, filled("item%s", i + 1), {goods[i].goodsId, goods[i].count});
}

FindTreasurePanel::FindTreasurePanel() : BasePanel("findTreasurePanel") {
  using namespace GlobalEventType;
  constexpr int COLUMNS = 4;
  picture("subImg1", paths::getUISource("outPic/TreasureImg.png"));
  set("txtLabel", boardText(14));
  set("titleLabel", boardText(15));
  set("changeTxt", boardText(16));
  set("remainTxt", boardText(17));
  set("nextBtn", boardText(18));
  set("infoLabel1", descriptions("10025"));
  for (int i = 0; i < FindTreasureInfo::CARDS; ++i)
    put<FindTreasureItem>("cards", i + 1).position(static_cast<float>(i % COLUMNS * 153), static_cast<float>(i / COLUMNS * 120));
  onTap("nextBtn", [this] { nextLayer(); }, Click::Silent);
  onTap("saodangBtn", [this] { askSweep(); });
  auto& hunt = *models::findTreasureInfo;
  for (auto event : {findTreasureInfo_update, findTreasureOpenCard_update}) hunt.addEventListener(event, &FindTreasurePanel::update, this);
  hunt.addEventListener(findTreasureSD_award, &FindTreasurePanel::saodangAwardUpdate, this);
  update();
}

void FindTreasurePanel::dispose() {
  award_.close();
  BasePanel::dispose();
}

void FindTreasurePanel::update() {
  constexpr int HARDEST = 4;
  constexpr size_t REWARDS = 6;
  auto& hunt = *models::findTreasureInfo;
  set("ballNum", hunt.layer, "/", FindTreasureInfo::LAYERS);
  set("freeLabel", hunt.openCardNum > 0 ? std::to_string(hunt.openCardNum) + boardText(13) : boardText(12));
  at<Label>("freeLabel").tint(hunt.openCardNum > 0 ? palette::ink : palette::jade);
  set("remainLabel", std::max(0, hunt.remainTimes()), texts("FiveEquipTip.text14"));
  show("nextBtn", hunt.layer < FindTreasureInfo::LAYERS);
  lookUsable(at<Button>("nextBtn"), hunt.openCardNum == 0 && hunt.uncleared() == 0);
  lookUsable(at<Button>("saodangBtn"), hunt.uncleared() > 0);
  if (hunt.hard < 1 || hunt.hard > HARDEST || std::exchange(previewOf_, hunt.hard) == hunt.hard) return;
  set("copyTitleLabel", boardText(2 + 2 * hunt.hard));
  set("titleLabel", boardText(3 + 2 * hunt.hard));
  auto* copy = allTemplates::copyTemplateList->getTemplate(CopyId::TREASURE);
  Rewards rewards = copy ? Rewards(copy->getTreasureAward(hunt.hard)) : Rewards{};
  for (size_t i = 0; i < REWARDS; ++i) showReward(*this, filled("gridItem%s", i + 1), i < rewards.size() ? rewards[i] : Reward{});
}

void FindTreasurePanel::nextLayer() {
  using ColorType::TRUE_COLOR_STR;
  auto& hunt = *models::findTreasureInfo;
  if (hunt.openCardNum > 0) return notice().tip(boardText(1));
  if (hunt.uncleared() > 0) return notice().tip(boardText(2));
  if (hunt.remainTimes() <= 0) return CommonMessageAdder::findTreasureNext();
  Alert::ask(*this,
             {.text = texts("FindTreasurePanel.text19", TRUE_COLOR_STR, TRUE_COLOR_STR), .onOk = CommonMessageAdder::findTreasureNext});
}

void FindTreasurePanel::askSweep() {
  auto price = [] { return models::findTreasureInfo->uncleared() * FindTreasureInfo::SWEEP_PRICE; };
  auto sweep = [price] {
    if (purse::check({PayType::GOLD, price()})) CommonMessageAdder::findTreasureSaoDang();
  };
  if (price() == 0) return notice().tip(boardText(20));
  Alert::ask(*this, {.text = texts("FindTreasurePanel.text21", price()), .noAlertKey = NoAlertUtils::FIND_TREASURE_SD, .onOk = sweep});
}
