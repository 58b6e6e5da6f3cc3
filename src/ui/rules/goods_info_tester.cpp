#include "ui/rules/goods_info_tester.h"

#include <algorithm>
#include <cmath>

#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/events/social.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/oath_info.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/career_type.h"
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "ui/kit/text/wording.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/rules/item_offers.h"

namespace GoodsInfoTester {

namespace {

constexpr int RARE = 3;  // quality from which items are rare
constexpr int PET = 1, BLESSED_STAGE = 7, WEARS_ALL_STAGE = 12, PIECES = 4;
constexpr int BLESSINGS[] = {CategoryType::PET_BLESS,       CategoryType::MOUNT_BLESS,  CategoryType::WING_BLESS,
                             CategoryType::IMMORTALS_BLESS, CategoryType::SPRITE_BLESS, CategoryType::MATRIX_BLESS,
                             CategoryType::DRAGONSOUL_BLESS};  // for the companion kinds 1 to 7

Owner asker;  // asks the questions of this file; outlives all windows, because an answer does nothing once the asking owner is gone

void tip(std::string_view key) { notice().tip(texts(key)); }

// A callback that acts on the item in its current state, if the player still has it.
std::function<void()> withHeld(const Ref<GoodsInfo>& seen, std::function<void(const GoodsInfo& held)> send) {
  return [seen, send = std::move(send)] {
    if (auto held = findInBag(seen)) send(*held);
  };
}

// The name of the item in the colour of its quality, such as "青铜剑+3".
std::string fullName(const GoodsInfo& goods) {
  auto* row = goods.getTemplate();
  return (row ? row->getColorName() : "") + (goods.strengthLevel > 0 ? filled("+%s", goods.strengthLevel) : "");
}

bool isForCareer(const GoodsTemplateInfo& row) { return row.needCareer == 0 || row.needCareer == CareerType::getCareer(selfInfo().career); }

// A better piece of equipment replaces the piece that the companion wears. Any other piece is used up to refine the worn piece.
void useOnWornPiece(const Ref<GoodsInfo>& goods, const FiveEquipInfo& worn) {
  if (worn.stage < goods->stage) {
    Alert::ask(asker, {.text = texts("GoodsInfoTester.text25", ColorType::TRUE_COLOR_STR),
                       .onOk = withHeld(goods, [](auto& held) { CommonMessageAdder::goodsUse(held.position); })});
    return;
  }
  if (worn.level >= FiveEquipInfo::MAX_LEVEL) return tip("FiveEquipTip.text10");
  CommonMessageAdder::jingLianEquip(goods->goodsId);
  auto& property = goods->getTemplate()->property;
  double fight = fiveEquipFight(property[1], goods->stage, (property[0] - 1) % PIECES + 1);
  notice().tip(texts("FiveEquipTip.text20", static_cast<int64_t>(fight / 100)));
}

void bless(int kind) {
  int stage = FiveEquipList::getStageByType(kind);
  if (kind == PET && stage == 0) return tip("GoodsInfoTester.text13");
  if (stage < BLESSED_STAGE) return tip("GoodsInfoTester.text1");
  CommonMessageAdder::useBless(kind);
}

void openOathTree() {
  if (models::oathInfo->oathPosition <= 0) return tip("GoodsInfoTester.text26");
  openPage(PanelTab::oath);
  bus().dispatch(GlobalEventType::showTaoYuanPanel);
}

void openSpeaker() {
  constexpr int SPEAKER_TAB = 5;
  globalManager.uiPanelContainer->close();
  modules().open(ModuleType::chat, SPEAKER_TAB);
}

// Handles items with a special use and returns true for them. They have no cooldown.
bool useInItsOwnWay(const Ref<GoodsInfo>& goods, const GoodsTemplateInfo& row) {
  using namespace CategoryType;
  auto worn = IsFiveEquip(row.categoryId) ? models::fiveEquipList->getWornInPlaceOf(row) : nullptr;
  auto* blessing = std::ranges::find(BLESSINGS, row.categoryId);
  if (worn) useOnWornPiece(goods, *worn);
  else if (blessing != std::end(BLESSINGS)) bless(static_cast<int>(blessing - BLESSINGS) + 1);
  else if (row.templateId == CHANGE_NAME_CARD) modules().open(GlobalEventType::scene_showRenamePanel);
  else if (row.templateId == CHANGE_CAREER_CARD) modules().open(GlobalEventType::scene_showChangeProfessionPanl);
  else if (row.templateId == TAOYUAN_GANLU) openOathTree();
  else if (row.templateId == speakerId) openSpeaker();
  else if (IsFashion(row.templateId) && models::fashionInfo->has(row.templateId)) tip("GoodsInfoTester.text14");
  else return false;
  return true;
}

void openPaidBoxes(const Ref<GoodsInfo>& boxes) {
  int64_t price = boxes->getTemplate()->property[0];
  if (!purse::check({PayType::GOLD, price})) return;
  int most = price <= 0 ? boxes->count : static_cast<int>(std::min<int64_t>(purse::balance(PayType::GOLD) / price, boxes->count));
  auto askToPay = [=](int count) {
    auto pay = withHeld(boxes, [count](auto& held) { CommonMessageAdder::sendPayItem(held.goodsId, std::min(count, held.count)); });
    Alert::ask(asker, {.text = texts("GoodsInfoTester.text27", price * count), .onOk = pay});
    return "";
  };
  NumberPanel::ask({.least = 1, .most = most, .confirmed = askToPay});
}

}  // namespace

Ref<GoodsInfo> findInBag(const Ref<GoodsInfo>& seen) {
  auto& bag = *models::goodsInfoList;
  auto held = seen && !bag.isSorting() ? bag.getItemByGoodsId(seen->goodsId) : nullptr;
  return held && held->getTemplate() && held->getTemplate() == seen->getTemplate() ? held : nullptr;
}

std::string refusalToUse(const GoodsInfo& goods) {
  auto& row = *goods.getTemplate();
  if (goods.outOfDate()) return texts("GoodsInfoTester.text7");
  if (row.needLevel > selfInfo().level) return texts("common.btnlabel50", row.needLevel);
  if (!isForCareer(row)) return texts("GoodsInfoTester.text8");
  if (row.needSex != 0 && row.needSex != selfInfo().sex) return texts("GoodsInfoTester.text9");
  if (row.categoryId == CategoryType::CLUB_DAN && selfInfo().uniteId <= 0) return texts("GoodsInfoTester.text12");
  if (!CategoryType::IsFiveEquip(row.categoryId)) return "";
  int stage = FiveEquipList::getStageByType(row.property[1]);
  if (stage >= WEARS_ALL_STAGE || stage >= goods.stage) return "";
  return texts("GoodsInfoTester.text10", numeral(CompanionStage::grade(goods.stage)), CompanionStage::star(goods.stage));
}

void useGoods(const Ref<GoodsInfo>& seen) {
  auto goods = findInBag(seen);
  if (!goods || globalData.securityType == SecurityType::LOCKED) return;
  auto& row = *goods->getTemplate();
  if (!row.canUse) return tip("GoodsInfoTester.text5");
  if (auto reason = refusalToUse(*goods); !reason.empty()) return notice().tip(reason);
  if (useInItsOwnWay(goods, row)) return;
  if (goods->getIsInCd()) return tip("GoodsInfoTester.text15");
  bool needless = row.categoryId == CategoryType::REDINSTANT && selfInfo().currentHP >= selfInfo().maxHP;
  if (!needless) models::goodsInfoList->setGoodsCD(row.categoryId);  // at full health the server refuses the potion, so no cooldown begins
  if (row.categoryId == CategoryType::PAY_BOX) openPaidBoxes(goods);
  else CommonMessageAdder::goodsUse(goods->position);
}

void batchUseGoods(const Ref<GoodsInfo>& seen) {
  auto goods = findInBag(seen);
  if (!goods) return;
  NumberPanel::showGoodsInfo(*goods, [goods](int count) -> std::string {
    if (count <= 0) return texts("QuickBuyPanel.text1");
    if (models::goodsInfoList->isSorting()) return texts("BaggagePanel.text3");
    if (auto held = findInBag(goods)) CommonMessageAdder::goodsBatchUse(held->position, std::min(count, held->count));
    return "";
  });
}

void goodsEquip(const Ref<GoodsInfo>& seen) {
  auto goods = findInBag(seen);
  if (!goods || !CategoryType::IsEquip(goods->getCategoryId())) return;
  auto& row = *goods->getTemplate();
  if (!isForCareer(row)) return tip("GoodsInfoTester.text8");
  if (row.needLevel > selfInfo().level) return notice().tip(texts("common.btnlabel50", row.needLevel));
  int place = CategoryType::getEquipPlace(row.categoryId);
  if (place < 0) return;
  auto worn = models::goodsInfoList->getGoodsByPlace(place);
  if (!worn) return wear(*goods);
  Alert::ask(asker, {.text = texts("GoodsInfoTester.text23", fullName(*goods), fullName(*worn)), .onOk = withHeld(goods, wear)});
}

void wear(const GoodsInfo& held) {
  int place = CategoryType::getEquipPlace(held.getCategoryId());
  if (models::goodsInfoList->getGoodsByPlace(place)) CommonMessageAdder::goodsFusion(held.position);
  else CommonMessageAdder::goodsMove(held.position, place);
}

void throwAway(const Ref<GoodsInfo>& goods) {
  constexpr int NOWHERE = -1;
  auto worn = models::goodsInfoList->getGoodsByPlace(CategoryType::getEquipPlace(goods->getCategoryId()));
  double fight = fightOf(*goods);
  bool needless = worn && fight <= fightOf(*worn);
  auto discard = withHeld(goods, [](auto& held) { CommonMessageAdder::goodsMove(held.position, NOWHERE); });
  if (needless && goods->getTemplate()->quality < RARE) return discard();
  Alert::ask(asker, {.text = texts("GoodsInfoTester.text24", texts("GoodsInfoTester.text3"), fullName(*goods)),
                     .noAlertKey = NoAlertUtils::DISCARD_GOODS,
                     // "Do not ask again" covers all equipment that is no better than the worn piece, and better equipment up to the
                     // combat power of this item.
                     .price = {.amount = needless ? 0 : std::llround(fight)},
                     .onOk = discard});
}

void goodsDisboard(const Ref<GoodsInfo>& seen) {
  auto worn = seen ? models::goodsInfoList->getItemByGoodsId(seen->goodsId, 0) : nullptr;
  if (!worn || worn->position >= GoodsInfoList::BAG) return;
  if (models::goodsInfoList->isSorting()) return tip("BaggagePanel.text3");
  int place = models::goodsInfoList->getBaggageEmptyPlace();
  if (place < 0) return tip("GoodsInfoTester.text19");
  CommonMessageAdder::goodsMove(worn->position, place);
}

void sellGoods(const Ref<GoodsInfo>& seen) {
  if (!findInBag(seen)) return;
  auto& row = *seen->getTemplate();
  auto sell =
      withHeld(seen, [count = seen->count](auto& held) { CommonMessageAdder::goodsSell(held.position, std::min(count, held.count)); });
  bool costly = CategoryType::IsFashion(row.templateId) || allTemplates::shopTemplateList->sellsForGold(row.templateId);
  if (row.quality < RARE && !CategoryType::IsLingShi(row.categoryId) && !costly) return sell();
  constexpr int64_t MOST_OF_A_STACK = 100'000;
  auto verb = texts(row.sellPrice > 0 ? "common.btnlabel49" : "GoodsInfoTester.text3");
  auto name = seen->count > 1 ? withCount(row.getColorName(), seen->count) : row.getColorName();
  auto brings = row.sellPrice > 0 ? texts("GoodsInfoTester.brings", int64_t{row.sellPrice} * seen->count) : "";
  Alert::ask(asker, {.text = texts("GoodsInfoTester.text24", verb, name) + brings,
                     .noAlertKey = costly ? "" : NoAlertUtils::SELL_RARE_GOODS,
                     // "Do not ask again" covers neither better items nor larger stacks.
                     .price = {.amount = (row.quality + seen->stage) * MOST_OF_A_STACK + seen->count},
                     .onOk = sell});
}

}  // namespace GoodsInfoTester
