#include "ui/rules/goods_info_tester.h"

#include "core/events/player.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "protocol/items.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/number_panel.h"

namespace GoodsInfoTester {

namespace {

constexpr int CHANGE_CAREER_CARD = 160482, RARE = 3;
Owner asker;  // questions carry what they need, and stay until they are answered

void tip(std::string_view key) { notice().tip(texts(key)); }

// The key of a refusal; "" = the player may use it.
std::string_view refusal(const GoodsInfo& goods, const GoodsTemplateInfo& row) {
  auto& player = *models::selfPlayerInfo;
  if (goods.outOfDate()) return "GoodsInfoTester.text7";
  if (row.needLevel > player.level) return "common.btnlabel50";
  if (row.needCareer != 0 && row.needCareer != CareerType::getCareer(player.career)) return "GoodsInfoTester.text8";
  if (row.needSex != 0 && row.needSex != player.sex) return "GoodsInfoTester.text9";
  return "";
}

// Items that open something instead of being used up.
bool opens(int templateId) {
  if (templateId == CategoryType::CHANGE_NAME_CARD) bus().dispatch(GlobalEventType::scene_showRenamePanel);
  else if (templateId == CHANGE_CAREER_CARD) bus().dispatch(GlobalEventType::scene_showChangeProfessionPanl);
  else return false;
  return true;
}

}  // namespace

void useGoods(const Ref<GoodsInfo>& goods, bool showTip) {
  auto* row = goods ? goods->getTemplate() : nullptr;
  if (!row) return;
  if (!row->canUse) return tip("GoodsInfoTester.text5");
  if (auto reason = refusal(*goods, *row); !reason.empty()) {
    if (showTip) tip(reason);
    return;
  }
  if (opens(row->templateId)) return;
  if (row->categoryId == CategoryType::CLUB_DAN && models::selfPlayerInfo->uniteId <= 0) return tip("GoodsInfoTester.text12");
  if (goods->getIsInCd()) return tip("GoodsInfoTester.text15");
  models::goodsInfoList->setGoodsCD(row->categoryId);
  CommonMessageAdder::goodsUse(goods->position);
}

void batchUseGoods(const Ref<GoodsInfo>& goods) {
  if (!goods || !goods->getTemplate()) return;
  NumberPanel::ask({.goods = goods->getTemplate(),
                    .least = 1,
                    .most = goods->count,
                    .preset = goods->count,
                    .confirmed = [position = goods->position](int count) {
                      CommonMessageAdder::goodsBatchUse(position, count);
                      return "";
                    }});
}

void goodsEquip(const Ref<GoodsInfo>& goods) {
  auto* row = goods ? goods->getTemplate() : nullptr;
  if (!row || !CategoryType::IsEquip(row->categoryId)) return;
  auto& player = *models::selfPlayerInfo;
  if (row->needCareer != 0 && row->needCareer != CareerType::getCareer(player.career)) return tip("GoodsInfoTester.text8");
  if (row->needLevel > player.level) return tip("common.btnlabel50");
  int place = CategoryType::getEquipPlace(row->categoryId), position = goods->position;
  if (place < 0) return;
  if (!models::goodsInfoList->getGoodsByPlace(place)) return CommonMessageAdder::goodsMove(position, place);
  Alert::ask(asker, {.text = texts("GoodsInfoTester.text23"), .onOk = [position] { CommonMessageAdder::goodsFusion(position); }});
}

void goodsDisboard(const Ref<GoodsInfo>& goods) {
  if (!goods) return;
  int place = models::goodsInfoList->getBaggageEmptyPlace();
  if (place < 0) return tip("GoodsInfoTester.text19");
  CommonMessageAdder::goodsMove(goods->position, place);
}

void sellGoods(int position, int count) {
  auto goods = models::goodsInfoList->getGoodsByPlace(position);
  auto* row = goods ? goods->getTemplate() : nullptr;
  if (!row) return;
  auto sell = [=] { CommonMessageAdder::goodsSell(position, count); };
  if (row->quality < RARE && !CategoryType::IsLingShi(row->categoryId)) return sell();
  auto verb = texts(row->sellPrice > 0 ? "common.btnlabel49" : "GoodsInfoTester.text3");
  Alert::ask(
      asker,
      {.text = texts("GoodsInfoTester.text24", verb, row->getColorName()), .noAlertKey = NoAlertUtils::SELL_RARE_GOODS, .onOk = sell});
}

}  // namespace GoodsInfoTester
