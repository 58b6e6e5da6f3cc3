/*
 * Turns the player's actions on an item into requests to the server: use, batch use, wear, take
 * off, discard and sell. Most entry points fetch the item's present state with findInBag, test the
 * rules, and then show a tip, ask a question or send at once. Answers arrive later, so the
 * callbacks built by withCurrentState fetch the item a second time before they send. Wearing and
 * taking off also update the set of declined offers, so that the pop-ups respect what the player
 * has just done.
 */
#include "ui/rules/goods_info_tester.h"

#include <algorithm>
#include <cmath>

#include "core/events/bonds.h"
#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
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
#include "protocol/item_uses.h"
#include "protocol/items.h"
#include "ui/kit/text/wording.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/number_panel.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/rules/item_offers.h"
#include "ui/window_pages.h"

namespace GoodsInfoTester {

namespace {

// From this quality on, throwAway and sellGoods ask before they act. Quality 2 may go without a
// question, quality 3 may not.
constexpr int MIN_RARE_QUALITY = 3;
// The order must match CompanionKind::ALL, because useSpecialItem uses the position found here as
// the index there: WING_BLESS is third and selects ALL[2].
constexpr CategoryType::Category BLESSING_CATEGORIES[] = {
    CategoryType::PET_BLESS,    CategoryType::MOUNT_BLESS,  CategoryType::WING_BLESS,      CategoryType::IMMORTALS_BLESS,
    CategoryType::SPRITE_BLESS, CategoryType::MATRIX_BLESS, CategoryType::DRAGONSOUL_BLESS};  // for the companion kinds 1 to 7

Owner asker;  // asks the questions of this file; outlives all windows, because an answer does nothing once the asking owner is gone

// Takes a key. Finished texts, such as those from refusalToUse, go to notice().showTip directly.
void tip(std::string_view key) { notice().showTip(texts(key)); }

// A callback that acts on the item in its current state, if the player still has it.
std::function<void()> withCurrentState(const Ref<GoodsInfo>& goods, std::function<void(const GoodsInfo& current)> send) {
  // The captured item serves to find the current one. Position and count must be read from the
  // argument of `send`, since both may have changed since the question was opened.
  return [goods, send = std::move(send)] {
    if (auto current = findInBag(goods)) send(*current);
  };
}

// The name of the item in the colour of its quality, such as "青铜剑+3".
std::string colouredName(const GoodsInfo& goods) {
  auto* row = goods.getTemplate();
  return (row ? row->getColorName() : "") + (goods.strengthLevel > 0 ? formatText("+%s", goods.strengthLevel) : "");
}

// A better piece of equipment replaces the piece that the companion wears. Any other piece is used up to refine the worn piece.
void useOnWornPiece(const Ref<GoodsInfo>& goods, const FiveEquipInfo& worn) {
  // Equal stages count as not better: with a worn piece of stage 3, a piece of stage 4 leads to
  // the question, and one of stage 3 is used for refining.
  if (worn.stage < goods->stage) {
    Alert::ask(asker, {.text = texts("GoodsInfoTester.text25", ColorType::TRUE_COLOR_STR),
                       .onOk = withCurrentState(goods, [](auto& current) { CommonMessageAdder::goodsUse(current.position); })});
    return;
  }
  // A worn piece at the maximum level cannot be refined further, so the item is kept.
  if (worn.level >= FiveEquipInfo::MAX_LEVEL) return tip("FiveEquipTip.text10");
  CommonMessageAdder::jingLianEquip(goods->goodsId);
}

void blessCompanion(CompanionKind::Kind kind) {
  int stage = FiveEquipList::getStageByType(kind);
  if (kind == CompanionKind::pet && stage == 0) return tip("GoodsInfoTester.text13");
  if (stage < CompanionStage::MIN_FOR_WISH_CARDS) return tip("GoodsInfoTester.text1");
  CommonMessageAdder::useBless(kind);
}

void openOathTree() {
  if (models::oathInfo->oathPosition <= 0) return tip("GoodsInfoTester.text26");
  openPage(PanelTab::oath);
  modules().open(GlobalEventType::showTaoYuanPanel);
}

void openSpeaker() {
  globalManager.uiPanelContainer->close();
  modules().open(ModuleType::chat, ChatTab::loudspeaker);
}

// Handles items with a special use and returns true for them. They have no cooldown.
bool useSpecialItem(const Ref<GoodsInfo>& goods, const GoodsTemplateInfo& row) {
  using namespace CategoryType;
  // Stays null for a companion piece that would replace nothing. Such a piece falls through to
  // `return false`, and useGoods puts it on with an ordinary use request.
  auto worn = IsFiveEquip(row.categoryId) ? models::fiveEquipList->findReplacedPiece(row) : nullptr;
  auto* blessing = std::ranges::find(BLESSING_CATEGORIES, row.categoryId);
  if (worn) useOnWornPiece(goods, *worn);
  else if (blessing != std::end(BLESSING_CATEGORIES)) blessCompanion(CompanionKind::ALL[blessing - BLESSING_CATEGORIES]);
  else if (row.templateId == CHANGE_NAME_CARD) modules().open(GlobalEventType::scene_showRenamePanel);
  else if (row.templateId == CHANGE_CAREER_CARD) modules().open(GlobalEventType::scene_showChangeProfessionPanl);
  else if (row.templateId == TAOYUAN_GANLU) openOathTree();
  else if (row.templateId == speakerId) openSpeaker();
  else if (IsFashion(row.templateId) && models::fashionInfo->has(row.templateId)) tip("GoodsInfoTester.text14");
  else return false;
  // Also reached when a branch has merely shown a tip or a question. Returning false there would
  // make useGoods start a cooldown and send a second request.
  return true;
}

// Asks for a number first and then for consent to the total price. The keypad's upper limit is
// what the player both owns and can pay for.
void openPaidBoxes(const Ref<GoodsInfo>& boxes) {
  int64_t price = boxes->getTemplate()->openingPrice();
  // Because one box is affordable after this test, the limit computed below is at least 1 for a
  // stack that is not empty.
  if (!purse::check({PayType::GOLD, price})) return;
  int maxCount = boxes->count;
  // A price of 0 must skip the division. With a balance of 250, a price of 100 and 5 boxes, the
  // limit is min(2, 5) = 2. The minimum is taken in 64 bits, so a large balance is not cut off by
  // the cast.
  if (price > 0) maxCount = static_cast<int>(std::min<int64_t>(purse::balance(PayType::GOLD) / price, maxCount));
  auto askToPay = [=](int count) {
    // If the stack has shrunk by the time the player agrees, the request covers what is left
    // instead of the number chosen.
    auto pay = withCurrentState(
        boxes, [count](auto& current) { CommonMessageAdder::sendPayItem(current.goodsId, std::min(count, current.count)); });
    Alert::ask(asker, {.text = texts("GoodsInfoTester.text27", price * count), .onOk = pay});
    // An empty result means no refusal for the keypad. The payment itself still waits for the
    // answer to the question.
    return "";
  };
  NumberPanel::ask({.min = 1, .max = maxCount, .onConfirm = askToPay});
}

}  // namespace

// A result that is not null has a template, and the callers rely on this when they dereference
// getTemplate() without a test.
Ref<GoodsInfo> findInBag(const Ref<GoodsInfo>& known) {
  auto& bag = *models::goodsInfoList;
  if (!known || bag.isSorting()) return {};
  auto current = bag.getItemByGoodsId(known->goodsId);
  // The id alone is not enough: if it now belongs to an item with another template, the caller's
  // item counts as gone.
  bool isSameKind = current && current->getTemplate() && current->getTemplate() == known->getTemplate();
  return isSameKind ? current : nullptr;
}

// The item must have a template. The tests run in order and the first that fails supplies the
// text, so a player with several obstacles sees one at a time.
std::string refusalToUse(const GoodsInfo& goods) {
  auto& row = *goods.getTemplate();
  if (goods.outOfDate()) return texts("GoodsInfoTester.text7");
  if (row.needLevel > selfInfo().level) return texts(Word::needsLevel, row.needLevel);
  if (!isForCareer(row.needCareer)) return texts(Word::wrongCareer);
  // A needSex of 0 means that the item suits everyone.
  if (row.needSex != 0 && row.needSex != selfInfo().sex) return texts("GoodsInfoTester.text9");
  if (row.categoryId == CategoryType::CLUB_DAN && selfInfo().uniteId <= 0) return texts("GoodsInfoTester.text12");
  if (!CategoryType::IsFiveEquip(row.categoryId)) return "";
  int stage = FiveEquipList::getStageByType(row.companionOfPiece());
  // A companion needs at least the stage of the piece, unless it has reached the stage that admits
  // all gear. Below that limit, a companion of stage 4 may wear a piece of stage 4 but not one of
  // stage 5.
  if (stage >= CompanionStage::MIN_FOR_ALL_GEAR || stage >= goods.stage) return "";
  return texts("GoodsInfoTester.text10", numeral(CompanionStage::grade(goods.stage)), CompanionStage::star(goods.stage));
}

void useGoods(const Ref<GoodsInfo>& known) {
  auto goods = findInBag(known);
  if (!goods || globalData.securityType == SecurityType::LOCKED) return;
  auto& row = *goods->getTemplate();
  if (!row.canUse) return tip("GoodsInfoTester.text5");
  if (auto reason = refusalToUse(*goods); !reason.empty()) return notice().showTip(reason);
  // Must come before the cooldown test, so that special items neither wait for a cooldown nor
  // start one.
  if (useSpecialItem(goods, row)) return;
  if (goods->getIsInCd()) return tip("GoodsInfoTester.text15");
  models::goodsInfoList->setGoodsCD(row.categoryId);
  if (row.categoryId == CategoryType::PAY_BOX) openPaidBoxes(goods);
  else CommonMessageAdder::goodsUse(goods->position);
}

void batchUseGoods(const Ref<GoodsInfo>& known) {
  auto goods = findInBag(known);
  if (!goods) return;
  NumberPanel::showGoodsInfo(*goods, [goods](int count) -> std::string {
    if (count <= 0) return texts("QuickBuyPanel.text1");
    // findInBag finds nothing during sorting either. Without this separate test the keypad would
    // get an empty result and the player would not learn that nothing was sent.
    if (models::goodsInfoList->isSorting()) return texts(Word::sortingBag);
    // The stack may have shrunk while the keypad was open: 10 chosen with 6 left sends 6.
    if (auto current = findInBag(goods)) CommonMessageAdder::goodsBatchUse(current->position, std::min(count, current->count));
    return "";
  });
}

void goodsEquip(const Ref<GoodsInfo>& known) {
  auto goods = findInBag(known);
  if (!goods || !CategoryType::IsEquip(goods->getCategoryId())) return;
  auto& row = *goods->getTemplate();
  if (!isForCareer(row.needCareer)) return tip(Word::wrongCareer);
  if (row.needLevel > selfInfo().level) return notice().showTip(texts(Word::needsLevel, row.needLevel));
  int equipmentSlot = CategoryType::getEquipPlace(row.categoryId);
  if (equipmentSlot < 0) return;
  auto worn = models::goodsInfoList->getGoodsByPlace(equipmentSlot);
  // Nothing is lost by filling an empty slot, so no question is asked.
  if (!worn) return wear(*goods);
  Alert::ask(asker,
             {.text = texts("GoodsInfoTester.text23", colouredName(*goods), colouredName(*worn)), .onOk = withCurrentState(goods, wear)});
}

// Expects the item's current state, because its position goes straight into the request.
void wear(const GoodsInfo& current) {
  int equipmentSlot = CategoryType::getEquipPlace(current.getCategoryId());
  // The slot is no longer empty on purpose.
  for (auto& piece : models::goodsInfoList->getGoodsByCategoryId(current.getCategoryId())) offerAgain(*piece);
  // Looks at the slot again, since the worn piece may have been taken off while the question was
  // open. An occupied slot needs a fusion request, an empty one a plain move.
  if (models::goodsInfoList->getGoodsByPlace(equipmentSlot)) CommonMessageAdder::goodsFusion(current.position);
  else CommonMessageAdder::goodsMove(current.position, equipmentSlot);
}

// The item must not be null. It is discarded by a move to NO_POSITION.
void throwAway(const Ref<GoodsInfo>& goods) {
  constexpr int NO_POSITION = -1;
  auto worn = models::goodsInfoList->getGoodsByPlace(CategoryType::getEquipPlace(goods->getCategoryId()));
  double fight = fightOf(*goods);
  // With an empty slot there is nothing to compare with, so the item does not count as worse and
  // the question is asked.
  bool isWorse = worn && fight <= fightOf(*worn);
  auto discard = withCurrentState(goods, [](auto& current) { CommonMessageAdder::goodsMove(current.position, NO_POSITION); });
  // Against a worn piece of power 500, an item of power 500 and quality 2 goes at once. One of
  // power 501 leads to the question, with 501 as the amount.
  if (isWorse && goods->getTemplate()->quality < MIN_RARE_QUALITY) return discard();
  Alert::ask(asker, {.text = texts("GoodsInfoTester.text24", texts(Word::throwAway), colouredName(*goods)),
                     .noAlertKey = NoAlertUtils::DISCARD_GOODS,
                     // "Do not ask again" covers all equipment that is no better than the worn piece, and better equipment up to the
                     // combat power of this item.
                     .price = {.amount = isWorse ? 0 : std::llround(fight)},
                     .onOk = discard});
}

void goodsDisboard(const Ref<GoodsInfo>& known) {
  // Searches the item list directly, because findInBag is meant for items in the bag. Sorting
  // therefore needs its own test below.
  auto worn = known ? models::goodsInfoList->getItemByGoodsId(known->goodsId, 0) : nullptr;
  if (!worn || worn->position >= GoodsInfoList::BAG) return;
  if (models::goodsInfoList->isSorting()) return tip(Word::sortingBag);
  int bagSlot = models::goodsInfoList->getBaggageEmptyPlace();
  // The tests end here, before offers are declined, so a refused attempt leaves the pop-ups
  // unchanged.
  if (bagSlot < 0) return tip("GoodsInfoTester.text19");
  // The slot stays empty until the hero gains another piece, or can wear one for the first time.
  for (auto& piece : models::goodsInfoList->getGoodsByCategoryId(worn->getCategoryId()))
    if (piece->getTemplate() && refusalToUse(*piece).empty()) decline(*piece);
  CommonMessageAdder::goodsMove(worn->position, bagSlot);
}

void sellGoods(const Ref<GoodsInfo>& known) {
  if (!findInBag(known)) return;
  auto& row = *known->getTemplate();
  // The count is fixed now, to match the one named in the question. If 20 were named and the stack
  // has grown to 35, 20 are sold; if 12 are left, 12 are sold.
  auto sell = withCurrentState(
      known, [count = known->count](auto& current) { CommonMessageAdder::goodsSell(current.position, std::min(count, current.count)); });
  bool isValuable = CategoryType::IsFashion(row.templateId) || allTemplates::shopTemplateList->isSoldForGold(row.templateId);
  // Skips the question for common goods, but not for fashion, for items that the shop sells for
  // gold, or for the IsLingShi categories.
  if (row.quality < MIN_RARE_QUALITY && !CategoryType::IsLingShi(row.categoryId) && !isValuable) return sell();
  // Weight that ranks quality plus stage above the count: quality 4, stage 2 and 30 pieces give 6
  // * 100,000 + 30 = 600,030. This order holds as long as stacks stay below this number.
  constexpr int64_t MAX_STACK = 100'000;
  auto verb = texts(row.sellPrice > 0 ? Word::sell : Word::throwAway);
  auto name = known->count > 1 ? withCount(row.getColorName(), known->count) : row.getColorName();
  // Widened before the multiplication, because a high price times a large stack can exceed 32
  // bits. Items without a price are thrown away, so no proceeds are named.
  auto proceeds = row.sellPrice > 0 ? texts("GoodsInfoTester.brings", int64_t{row.sellPrice} * known->count) : "";
  Alert::ask(asker, {.text = texts("GoodsInfoTester.text24", verb, name) + proceeds,
                     .noAlertKey = isValuable ? "" : NoAlertUtils::SELL_RARE_GOODS,
                     // "Do not ask again" covers neither better items nor larger stacks.
                     .price = {.amount = (row.quality + known->stage) * MAX_STACK + known->count},
                     .onOk = sell});
}

}  // namespace GoodsInfoTester
