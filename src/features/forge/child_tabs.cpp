#include "features/forge/child_tabs.h"

#include "core/events/child.h"
#include "core/events/goods.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/child/child_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/child/child_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/scene/scroll.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/windows/alert.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/tips/own_child_tips.h"

namespace {
constexpr const char* SHAPE_NAMES[ChildPiece::SHAPES] = {"yuanxing", "fangxing", "sanjiao", "lingxing"};

std::string shapePicture(int shape, int stage) {
  return paths::getUISource(filled("outPic/%s_%s.png", SHAPE_NAMES[shape - 1], std::clamp(stage, 0, 6)));
}
std::string childAmount(int propertyId, double value) { return filled("%s%s", value, propertyId >= 1000 ? "%" : ""); }
std::string stoneLine(const PropertyInfo& gives) {
  return gives.propertyId
             ? filled("%s：+%s", PropertyType::getNameByType(gives.propertyId), childAmount(gives.propertyId, gives.propertyValue))
             : "";
}
PropertyInfo givenBy(const GoodsInfo& stone, int moreLevels = 0) {
  return stoneProperty(stone.stage, stone.strengthLevel + moreLevels, stone.strengthTimes);
}
}  // namespace

ChildForgeTab::ChildForgeTab(std::string_view layout, const char* help) : ForgeTab(layout), column_(put<ChildEquipView>("equipView")) {
  onHelpTap(*this, "info_btn", help, WIDE_HELP);
}

void ChildForgeTab::initEvent() { hear(*models::childEquipInfo, GlobalEventType::childInfo_equipmentUpdate, &ChildForgeTab::update, this); }

void ChildForgeTab::setup() {
  position_ = 1;
  update();
  column_.selectAEquip(0);
}

void ChildForgeTab::setSelectGoods(const Ref<GoodsInfo>& piece) {
  for (int position = 1; auto& place : CategoryType::CHILDEQUIPMENT) {
    if (place.templateId == piece->getTemplateId() && std::exchange(position_, position) != position) update();
    ++position;
  }
}

void ChildForgeTab::showStone(std::string_view place, const Ref<GoodsInfo>& stone, bool selected, std::function<void()> tapped) {
  emptied(at<Widget>(place));
  if (!stone) return;
  auto& cell = put<GoodsInfoGrid>(place);
  cell.setGoodsInfo(stone);
  cell.showSelectedIcon(selected);
  cell.setClickHandler(std::move(tapped));
}

void ChildForgeTab::showPiece() {
  auto piece = models::childEquipInfo->at(position_);
  auto* row = allTemplates::childEquipTemplateList->getTemplate(position_);
  showStone("equipCell", childPieceGoods(position_), false, [this] { showChildEquipTip(position_); });
  setUsable(at<Button>("autoStrengthBtn"), row && row->activeLevel <= models::childInfo->level);
  for (size_t i = 0; i < ChildPiece::SLOTS; ++i) {
    std::string icon = filled("lingshiIcon_%s", i + 1);
    show(icon, i < piece.suitShapes.size());
    if (i < piece.suitShapes.size()) picture(icon, shapePicture(piece.suitShapes[i], suitStages(piece)[i]));
  }
  for (size_t i = 0; i < 2; ++i) {
    auto& line = at<Label>(filled("property_%s", i + 1));
    line.tint(isSuitActive(piece) ? palette::brightLeaf : palette::ivory);
    line.text("");
    if (!row || i >= piece.suit.size()) continue;
    auto [id, value] = piece.suit[i];
    line.text(filled("%s（最高+%s）", stoneLine({id, static_cast<double>(value)}),
                     childAmount(id, static_cast<double>(row->getEquipMaxProperty(id)))));
  }
}

ChildEquipStrengthView::ChildEquipStrengthView() : ChildForgeTab("ChildEquipStrength", "10066") {
  onTap("autoStrengthBtn", [this] { refine(); });
}

void ChildEquipStrengthView::setSelectGoods(const Ref<GoodsInfo>& piece) {
  if (piece->getTemplate() && piece->getTemplate()->canStrengthen) ChildForgeTab::setSelectGoods(piece);
  else refuse("EquipStrengthView.text13");
}

void ChildEquipStrengthView::update() {
  showPiece();
  auto* row = allTemplates::childEquipTemplateList->getTemplate(position_);
  if (!row) return;
  showCost(*this, "materialCell", firstGoods(row->costGoods).goodsTemplateId, firstGoods(row->costGoods).count);
  showCopperPrice("cost_copperLabel_Copy0", row->costGold);
}

void ChildEquipStrengthView::refine() {
  constexpr int GOLD_A_MATERIAL = 15;
  auto* row = allTemplates::childEquipTemplateList->getTemplate(position_);
  if (!row) return;
  auto need = firstGoods(row->costGoods);
  if (models::goodsInfoList->getGoodsCount(need.goodsTemplateId) >= need.count) return ChildMessageSender::childEquipChange(position_);
  auto buy = [this, row, need] {
    if (!purse::check({PayType::GOLD, int64_t{GOLD_A_MATERIAL} * need.count})) return;
    at<CheckBox>("autoBuyCheckbox").selected(true);
    ChildMessageSender::childEquipChange(row->pos);
  };
  if (!at<CheckBox>("autoBuyCheckbox").selected()) Alert::ask(*this, {.text = texts("ChildEquipStrengthView.autoBuy"), .onOk = buy});
  else if (hasCopper(row->costGold)) buy();
}

struct ChildStoneTab::Item : View {
  Item() : View("childStoneItem") {}
  GoodsInfoGrid& cell = put<GoodsInfoGrid>("stoneCell");
};

ChildStoneTab::ChildStoneTab(std::string_view layout, const char* help)
    : ChildForgeTab(layout, help), rows_(at<ListView>("ScrollView_1216208"), [this](int64_t goodsId) {
        auto item = make<Item>();
        item->cell.setClickHandler([this, &cell = item->cell] {
          if (Ref<GoodsInfo> stone = cell.getGoodsInfo()) choose(stone);
        });
        drawItem(*item, goodsId);
        return item;
      }) {}

// Also listens to the bag, because a stone can arrive in the bag before or after the message about the child's equipment.
void ChildStoneTab::initEvent() {
  ChildForgeTab::initEvent();
  hear(*models::goodsInfoList, GlobalEventType::playerInfo_goodsUpdate, &ChildStoneTab::listBag, this);
}

void ChildStoneTab::drawItem(Item& item, int64_t goodsId) {
  item.cell.setGoodsInfo(nullptr);  // redraws the cell, because the same stone may have another level
  if (auto stone = models::goodsInfoList->getItemByGoodsId(goodsId)) drawStone(item.cell, stone);
}

void ChildStoneTab::drawStones() {
  for (int64_t goodsId : rows_.ids())
    if (auto* item = rows_.find<Item>(goodsId)) drawItem(*item, goodsId);
}

void ChildStoneTab::listStones(std::vector<Ref<GoodsInfo>> stones) {
  std::ranges::stable_sort(stones, std::greater{}, [](auto& stone) { return std::pair(stone->getTemplateId(), stone->stage); });
  std::vector<int64_t> ids;
  for (auto& stone : stones) ids.push_back(stone->goodsId);
  rows_.show(ids);
}

ChildLingShiSetView::ChildLingShiSetView() : ChildStoneTab("ChildLingShiSetView", "10067") {
  for (int shape = 1; shape <= ChildPiece::SHAPES; ++shape) {
    picture(filled("LingshiBtn_%s/icon", shape), shapePicture(shape, 0));
    onTap(filled("LingshiBtn_%s", shape), [this, shape] { showShape(shape); });
  }
  onTap("autoStrengthBtn", [this] { send(); });
}

void ChildLingShiSetView::update() {
  slot_ = 0;                                    // another piece of equipment may be selected now
  stone_ = GoodsInfoTester::findInBag(stone_);  // the stone may have been merged or sold
  showPiece();
  showShape(shape_);
}

void ChildLingShiSetView::showShape(int shape) {
  shape_ = shape;
  for (int each = 1; each <= ChildPiece::SHAPES; ++each)
    frame(filled("LingshiBtn_%s", each), each == shape ? "btn/ui_tabBtn1_2.png" : "btn/ui_tabBtn1_1.png");
  listBag();
  showChoice();
}

void ChildLingShiSetView::listBag() { listStones(models::goodsInfoList->getGoodsByTempId(ChildPiece::STONE_OF_SHAPE[shape_ - 1])); }

void ChildLingShiSetView::drawStone(GoodsInfoGrid& cell, const Ref<GoodsInfo>& stone) {
  cell.setGoodsInfo(stone);
  cell.showSelectedIcon(stone_ && stone_->goodsId == stone->goodsId);
}

void ChildLingShiSetView::choose(const Ref<GoodsInfo>& stone) {
  stone_ = stone;
  slot_ = 0;
  showChoice();
}

void ChildLingShiSetView::showChoice() {
  set("label1", stone_ ? stoneLine(givenBy(*stone_)) : "");
  set("autoStrengthBtn", texts(slot_ ? "GoodsTipII.text14" : "ChildLingShiSetView.text3"));
  for (int slot = 1; slot <= ChildPiece::SLOTS; ++slot) emptied(at<Widget>(filled("materialCell%s", slot)));
  for (auto& inlaid : models::childEquipInfo->at(position_).stones) {
    auto stone = make<GoodsInfo>(inlaid.templateId);
    stone->stage = inlaid.stage;
    stone->strengthLevel = inlaid.level;
    if (inlaid.slot == slot_) set("label1", stoneLine(stoneProperty(inlaid.stage, inlaid.level, inlaid.type)));
    showStone(filled("materialCell%s", inlaid.slot), stone, inlaid.slot == slot_, [this, slot = inlaid.slot] {
      slot_ = slot;
      stone_ = nullptr;
      showChoice();
    });
  }
  drawStones();
}

void ChildLingShiSetView::send() {
  if (slot_) return ChildMessageSender::childEquipOnLingshi({0, position_, InlayRequest::takeOff, std::exchange(slot_, 0)});
  if (!stone_) return void(refuse("ChildLingShiSetView.text1"));
  auto stones = models::childEquipInfo->at(position_).stones;
  for (int slot = 1; slot <= ChildPiece::SLOTS; ++slot)
    if (std::ranges::count(stones, slot, &InlaidStone::slot) == 0)
      return ChildMessageSender::childEquipOnLingshi({std::exchange(stone_, nullptr)->goodsId, position_, InlayRequest::inlay, slot});
  refuse("ChildLingShiSetView.text2");
}

ChildLingShiOperateView::ChildLingShiOperateView() : ChildStoneTab("ChildLingShiView", "10068") {
  onTap("autoStrengthBtn", [this] { merge(); });
}

void ChildLingShiOperateView::update() {
  slots_ = {};
  listBag();
  showSlots();
}

void ChildLingShiOperateView::listBag() { listStones(models::goodsInfoList->getGoodsByCategoryId(CategoryType::LINGSHI_TYPE)); }

// A stone that lies in a slot leaves an empty cell in the list.
void ChildLingShiOperateView::drawStone(GoodsInfoGrid& cell, const Ref<GoodsInfo>& stone) {
  if (std::ranges::none_of(slots_, [&](auto& held) { return held && held->goodsId == stone->goodsId; })) cell.setGoodsInfo(stone);
}

void ChildLingShiOperateView::choose(const Ref<GoodsInfo>& stone) {
  auto empty = std::ranges::find_if(slots_, [](auto& held) { return !held; });
  if (empty == slots_.end()) return void(refuse("ChildLingShiOperateView.text2"));
  *empty = stone;
  showSlots();
}

void ChildLingShiOperateView::showSlots() {
  for (size_t i = 0; i < slots_.size(); ++i)
    showStone(filled("materialCell%s", i + 1), slots_[i], false, [this, i] {
      slots_[i] = nullptr;
      showSlots();
    });
  drawStones();
  showMainStone();
}

void ChildLingShiOperateView::showMainStone() {
  auto& main = slots_[0];
  bool rises = main && main->strengthLevel < TOP_STONE_LEVEL;
  auto gives = main ? givenBy(*main) : PropertyInfo{};
  set("label_2", gives.propertyId ? PropertyType::getNameByType(gives.propertyId) : texts("ChildLingShiOperateView.property"));
  set("propertyNum", main ? childAmount(gives.propertyId, gives.propertyValue) : "");
  set("nextPropertyNum", rises ? childAmount(gives.propertyId, givenBy(*main, 1).propertyValue) : "");
  set("levelLabel", main ? std::to_string(main->strengthLevel) : "");
  set("nextlevelLabel", rises ? std::to_string(main->strengthLevel + 1) : "");
  lookUsable(at<Button>("autoStrengthBtn"), !main || rises);
  showCopperPrice("cost_copperLabel", rises ? stoneMergeCost(main->stage, main->strengthLevel) : 0);
}

void ChildLingShiOperateView::merge() {
  auto& [main, first, second] = slots_;
  if (!main || !first || !second) refuse("ChildLingShiOperateView.text1");
  else if (main->strengthLevel >= TOP_STONE_LEVEL) refuse("ChildLingShiOperateView.top");
  else if (hasCopper(stoneMergeCost(main->stage, main->strengthLevel)))
    ChildMessageSender::lingshiOperate({main->goodsId, first->goodsId, second->goodsId});
}
