/*
 * Implements the forge tabs that refine the child's equipment, inlay stones into it and merge
 * stones. ChildForgeTab holds the selected piece number and calls the subclass's update() when the
 * selection or the child's equipment changes. ChildStoneTab adds a list of stones from the bag,
 * keyed by goodsId, and leaves it to the subclass which stones are listed and how they are drawn.
 * Actions send a request to the server; the tabs change no goods themselves and redraw when the
 * models report the result.
 */
#include "features/forge/child_tabs.h"

#include "core/events/child.h"
#include "core/events/goods.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/child/child_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/static/child/child_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"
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
// Shape numbers start at 1, so shape 3 takes the third name. The order has to match
// ChildPiece::STONE_ID_BY_SHAPE, which is indexed in the same way.
constexpr const char* SHAPE_FILES[ChildPiece::STONE_SHAPES] = {"yuanxing", "fangxing", "sanjiao", "lingxing"};

// The stage is clamped, so shape 2 at stage 9 uses fangxing_6.png. The shape is not checked and
// must lie between 1 and STONE_SHAPES.
std::string shapePicture(int shape, int stage) {
  return paths::getUISource(formatText("outPic/%s_%s.png", SHAPE_FILES[shape - 1], std::clamp(stage, 0, 6)));
}
// Property ids from 1000 up hold percentages: the value 5 gets a percent sign under id 1000 but
// none under id 999.
std::string bonusText(int propertyId, double value) { return formatText("%s%s", value, propertyId >= 1000 ? "%" : ""); }
// A propertyId of 0 means that there is no bonus and gives an empty line.
std::string propertyLine(const PropertyInfo& bonus) {
  return bonus.propertyId
             ? formatText("%s:+%s", PropertyType::getNameByType(bonus.propertyId), bonusText(bonus.propertyId, bonus.propertyValue))
             : "";
}
// With extraLevels the bonus of a higher level can be previewed without changing the stone. For a
// stone in the bag, strengthTimes fills the argument that an inlaid stone fills with its type.
PropertyInfo stoneBonus(const GoodsInfo& stone, int extraLevels = 0) {
  return stoneProperty(stone.stage, stone.strengthLevel + extraLevels, stone.strengthTimes);
}
}  // namespace

ChildForgeTab::ChildForgeTab(std::string_view layout, const char* help) : ForgeTab(layout), pieces_(put<ChildEquipView>("equipView")) {
  onHelpTap(*this, "info_btn", help, WIDE_HELP_WIDTH);
}

void ChildForgeTab::initEvent() {
  listenWhileShown(*models::childEquipInfo, GlobalEventType::childInfo_equipmentUpdate, &ChildForgeTab::update, this);
}

void ChildForgeTab::setup() {
  pieceNumber_ = 1;
  // Drawn directly, because setSelectGoods skips the piece that is already selected, and
  // selectAEquip sends no event if piece 1 is locked.
  update();
  pieces_.selectAEquip(1);
}

void ChildForgeTab::setSelectGoods(const Ref<GoodsInfo>& piece) {
  for (auto [pieceNumber, row] : numbered(CategoryType::CHILDEQUIPMENT)) {
    // Skipping the current piece matters beyond saving work: update() drops the selected stones,
    // so tapping the same piece again would lose them. Goods that match no row leave the selection
    // as it is.
    if (row.templateId != piece->getTemplateId() || pieceNumber == pieceNumber_) continue;
    pieceNumber_ = pieceNumber;
    update();
  }
}

void ChildForgeTab::showStone(std::string_view widgetName, const Ref<GoodsInfo>& stone, bool selected, std::function<void()> tapped) {
  // Clearing comes before the null test, so passing nullptr empties the place, and repeated calls
  // do not stack cells on each other.
  clearArea(at<Widget>(widgetName));
  if (!stone) return;
  auto& cell = put<GoodsInfoGrid>(widgetName);
  cell.setGoodsInfo(stone);
  cell.showSelectedIcon(selected);
  cell.setClickHandler(std::move(tapped));
}

void ChildForgeTab::showPiece() {
  auto piece = models::childEquipInfo->at(pieceNumber_);
  auto stages = suitStages(piece);
  auto* row = allTemplates::childEquipTemplateList->getTemplate(pieceNumber_);
  showStone("equipCell", childPieceGoods(pieceNumber_), false, [this] { showChildEquipTip(pieceNumber_); });
  // A piece number without a template row counts as locked.
  showUsable("autoStrengthBtn", row && row->activeLevel <= models::childInfo->level);
  for (auto [slotNumber, stage] : numbered(stages)) {
    std::string icon = formatText("lingshiIcon_%s", slotNumber);
    auto* shape = findNth(piece.suitShapes, slotNumber);
    // The pointer serves as the flag: a slot for which the piece has no shape gets its icon
    // hidden.
    show(icon, shape);
    if (shape) showPicture(icon, shapePicture(*shape, stage));
  }
  for (int number : {1, 2}) {
    auto& line = at<Label>(formatText("property_%s", number));
    line.tint(isSuitActive(piece) ? palette::brightLeaf : palette::ivory);
    // Emptied before the early exit below, or a piece with fewer bonuses would keep the text of
    // the piece shown before it.
    line.text("");
    auto* bonus = findNth(piece.suit, number);
    if (!row || !bonus) continue;
    auto [id, value] = *bonus;
    line.text(formatText("%s  (max+%s)", propertyLine({id, static_cast<double>(value)}),
                         bonusText(id, static_cast<double>(row->getEquipMaxProperty(id)))));
  }
}

ChildEquipStrengthView::ChildEquipStrengthView() : ChildForgeTab("ChildEquipStrength", "10066") {
  onTap("autoStrengthBtn", [this] { refine(); });
}

void ChildEquipStrengthView::setSelectGoods(const Ref<GoodsInfo>& piece) {
  // Checked here and not in the base class, because the stone tabs also accept pieces that cannot
  // be strengthened.
  if (piece->getTemplate() && piece->getTemplate()->canStrengthen) ChildForgeTab::setSelectGoods(piece);
  else refuse("EquipStrengthView.text13");
}

void ChildEquipStrengthView::update() {
  showPiece();
  auto* row = allTemplates::childEquipTemplateList->getTemplate(pieceNumber_);
  if (!row) return;
  showCost(*this, "materialCell", entryAt(row->costGoods, 0).goodsTemplateId, entryAt(row->costGoods, 0).count);
  showCopperPrice("cost_copperLabel_Copy0", row->costGold);
}

// With enough material in the bag the request goes out at once. Otherwise the missing material is
// bought for gold, after a question or, if the checkbox is ticked, without one.
void ChildEquipStrengthView::refine() {
  constexpr int GOLD_PER_MATERIAL = 15;
  auto* row = allTemplates::childEquipTemplateList->getTemplate(pieceNumber_);
  if (!row) return;
  auto need = entryAt(row->costGoods, 0);
  if (models::goodsInfoList->getGoodsCount(need.goodsTemplateId) >= need.count) return ChildMessageSender::childEquipChange(pieceNumber_);
  auto buy = [this, row, need] {
    // The purse is checked for the whole need, so a count of 4 takes 60 gold. The multiplication
    // runs in 64 bits.
    if (!purse::check({PayType::GOLD, int64_t{GOLD_PER_MATERIAL} * need.count})) return;
    // Agreeing once ticks the box, so later taps skip the question until the player unticks it.
    at<CheckBox>("autoBuyCheckbox").selected(true);
    ChildMessageSender::childEquipChange(row->pos);
  };
  if (!at<CheckBox>("autoBuyCheckbox").selected()) Alert::ask(*this, {.text = texts("ChildEquipStrengthView.autoBuy"), .onOk = buy});
  else if (checkCopper(row->costGold)) buy();
}

struct ChildStoneTab::Item : View {
  Item() : View("childStoneItem") {}
  GoodsInfoGrid& cell = put<GoodsInfoGrid>("stoneCell");
};

ChildStoneTab::ChildStoneTab(std::string_view layout, const char* help)
    : ChildForgeTab(layout, help), rows_(at<ListView>("ScrollView_1216208"), [this](int64_t goodsId) { return makeItem(goodsId); }) {}

Ref<Widget> ChildStoneTab::makeItem(int64_t goodsId) {
  auto item = make<Item>();
  // Reads the stone from the cell at the time of the tap, because drawItem can replace it after
  // the row was made. An empty cell ignores the tap.
  item->cell.setClickHandler([this, &cell = item->cell] {
    if (Ref<GoodsInfo> stone = cell.getGoodsInfo()) selectStone(stone);
  });
  drawItem(*item, goodsId);
  return item;
}

// Also listens to the bag, because a stone can arrive in the bag before or after the message about the child's equipment.
void ChildStoneTab::initEvent() {
  ChildForgeTab::initEvent();
  listenWhileShown(*models::goodsInfoList, GlobalEventType::playerInfo_goodsUpdate, &ChildStoneTab::refreshStoneList, this);
}

void ChildStoneTab::drawItem(Item& item, int64_t goodsId) {
  item.cell.setGoodsInfo(nullptr);  // redraws the cell, because the same stone may have another level
  if (auto stone = models::goodsInfoList->getItemByGoodsId(goodsId)) drawStone(item.cell, stone);
}

void ChildStoneTab::drawStones() {
  for (int64_t goodsId : rows_.ids())
    if (auto* item = rows_.find<Item>(goodsId)) drawItem(*item, goodsId);
}

void ChildStoneTab::showStoneRows(std::vector<Ref<GoodsInfo>> stones) {
  // Sorts downwards by template id, then by stage: (5,2), (7,1), (5,3) becomes (7,1), (5,3),
  // (5,2). Equal stones keep the order in which they came, so they do not jump about when the list
  // is refreshed.
  std::ranges::stable_sort(stones, std::greater{}, [](auto& stone) { return std::pair(stone->getTemplateId(), stone->stage); });
  std::vector<int64_t> ids;
  for (auto& stone : stones) ids.push_back(stone->goodsId);
  rows_.show(ids);
}

ChildLingShiSetView::ChildLingShiSetView() : ChildStoneTab("ChildLingShiSetView", "10067") {
  for (int shape = 1; shape <= ChildPiece::STONE_SHAPES; ++shape) {
    showPicture(formatText("LingshiBtn_%s/icon", shape), shapePicture(shape, 0));
    onTap(formatText("LingshiBtn_%s", shape), [this, shape] { showShape(shape); });
  }
  onTap("autoStrengthBtn", [this] { inlayOrTakeOff(); });
}

// The selection is settled before showShape, which redraws the list and the slots from it.
void ChildLingShiSetView::update() {
  selectedSlotNumber_ = 0;                                      // another piece of equipment may be selected now
  selectedStone_ = GoodsInfoTester::findInBag(selectedStone_);  // the stone may have been merged or sold
  showPiece();
  showShape(selectedShape_);
}

void ChildLingShiSetView::showShape(int shape) {
  selectedShape_ = shape;
  for (int each = 1; each <= ChildPiece::STONE_SHAPES; ++each)
    showFrame(formatText("LingshiBtn_%s", each), each == shape ? "btn/ui_tabBtn1_2.png" : "btn/ui_tabBtn1_1.png");
  refreshStoneList();
  showSelection();
}

void ChildLingShiSetView::refreshStoneList() {
  showStoneRows(models::goodsInfoList->getGoodsByTempId(ChildPiece::STONE_ID_BY_SHAPE[selectedShape_ - 1]));
}

void ChildLingShiSetView::drawStone(GoodsInfoGrid& cell, const Ref<GoodsInfo>& stone) {
  cell.setGoodsInfo(stone);
  // Compares ids and not pointers, because the model may hand out another object for the same
  // stone.
  cell.showSelectedIcon(selectedStone_ && selectedStone_->goodsId == stone->goodsId);
}

// A stone in the bag and an inlaid stone exclude each other. Selecting one clears the other, and
// inlayOrTakeOff relies on this to choose its action.
void ChildLingShiSetView::selectStone(const Ref<GoodsInfo>& stone) {
  selectedStone_ = stone;
  selectedSlotNumber_ = 0;
  showSelection();
}

void ChildLingShiSetView::showSelection() {
  set("label1", selectedStone_ ? propertyLine(stoneBonus(*selectedStone_)) : "");
  set("autoStrengthBtn", texts(selectedSlotNumber_ ? Word::takeOff : "ChildLingShiSetView.text3"));
  // Empties all the slots first, because the loop below visits occupied slots only and a stone
  // that was taken off has no entry there.
  for (int slotNumber = 1; slotNumber <= ChildPiece::STONE_SLOTS; ++slotNumber)
    clearArea(at<Widget>(formatText("materialCell%s", slotNumber)));
  for (auto& inlaid : models::childEquipInfo->at(pieceNumber_).stones) {
    // The equipment stores just the numbers of an inlaid stone, so a temporary goods object is
    // built for the cell to draw.
    auto stone = make<GoodsInfo>(inlaid.templateId);
    stone->stage = inlaid.stage;
    stone->strengthLevel = inlaid.level;
    bool isSelected = inlaid.slotNumber == selectedSlotNumber_;
    // Replaces the text set at the top of the method, which is empty while an inlaid stone is
    // selected.
    if (isSelected) set("label1", propertyLine(stoneProperty(inlaid.stage, inlaid.level, inlaid.type)));
    showStone(formatText("materialCell%s", inlaid.slotNumber), stone, isSelected, [this, slotNumber = inlaid.slotNumber] {
      selectedSlotNumber_ = slotNumber;
      selectedStone_ = nullptr;
      showSelection();
    });
  }
  drawStones();
}

void ChildLingShiSetView::inlayOrTakeOff() {
  if (selectedSlotNumber_) {
    // The selection is cleared as the request goes out. A second tap before the answer then finds
    // nothing selected and shows a hint instead of sending the request again.
    int slotNumber = std::exchange(selectedSlotNumber_, 0);
    return ChildMessageSender::childEquipOnLingshi(
        {.pieceNumber = pieceNumber_, .action = InlayRequest::takeOff, .slotNumber = slotNumber});
  }
  if (!selectedStone_) return notice().showTip(texts("ChildLingShiSetView.text1"));
  auto stones = models::childEquipInfo->at(pieceNumber_).stones;
  for (int slotNumber = 1; slotNumber <= ChildPiece::STONE_SLOTS; ++slotNumber) {
    // Takes the lowest free slot: with slots 1 and 3 occupied, the stone goes into slot 2. If the
    // loop finds none, the stone stays selected and the player gets a message.
    if (contains(stones, slotNumber, &InlaidStone::slotNumber)) continue;
    auto stone = std::exchange(selectedStone_, nullptr);
    return ChildMessageSender::childEquipOnLingshi({stone->goodsId, pieceNumber_, InlayRequest::inlay, slotNumber});
  }
  refuse("ChildLingShiSetView.text2");
}

ChildLingShiOperateView::ChildLingShiOperateView() : ChildStoneTab("ChildLingShiView", "10068") {
  onTap("autoStrengthBtn", [this] { merge(); });
}

void ChildLingShiOperateView::update() {
  // The slots hold stones that a merge may have used up, so they are emptied before the list is
  // drawn; drawStone leaves out stones lying in a slot.
  slots_ = {};
  refreshStoneList();
  showSlots();
}

void ChildLingShiOperateView::refreshStoneList() { showStoneRows(models::goodsInfoList->getGoodsByCategoryId(CategoryType::LINGSHI_TYPE)); }

// A stone that lies in a slot leaves an empty cell in the list.
void ChildLingShiOperateView::drawStone(GoodsInfoGrid& cell, const Ref<GoodsInfo>& stone) {
  // Relies on drawItem having emptied the cell beforehand.
  if (std::ranges::none_of(slots_, [&](auto& slot) { return slot && slot->goodsId == stone->goodsId; })) cell.setGoodsInfo(stone);
}

void ChildLingShiOperateView::selectStone(const Ref<GoodsInfo>& stone) {
  // The first empty slot is filled, so the first stone tapped becomes the main stone. If the
  // player takes the main stone out while the others stay, the next stone tapped takes its place.
  auto emptySlot = std::ranges::find_if(slots_, [](auto& slot) { return !slot; });
  if (emptySlot == slots_.end()) return notice().showTip(texts("ChildLingShiOperateView.text2"));
  *emptySlot = stone;
  showSlots();
}

// Redraws the list and the preview along with the slots, because a stone moved into or out of a
// slot changes all three.
void ChildLingShiOperateView::showSlots() {
  for (size_t i = 0; i < slots_.size(); ++i)
    showStone(formatText("materialCell%s", i + 1), slots_[i], false, [this, i] {
      slots_[i] = nullptr;
      showSlots();
    });
  drawStones();
  showMainStone();
}

void ChildLingShiOperateView::showMainStone() {
  auto& main = slots_[0];
  // At MAX_STONE_LEVEL the fields for the next level stay empty and the price is 0. One level
  // below, the preview still shows MAX_STONE_LEVEL.
  bool canRise = main && main->strengthLevel < MAX_STONE_LEVEL;
  auto bonus = main ? stoneBonus(*main) : PropertyInfo{};
  set("label_2", bonus.propertyId ? PropertyType::getNameByType(bonus.propertyId) : texts("ChildLingShiOperateView.property"));
  set("propertyNum", main ? bonusText(bonus.propertyId, bonus.propertyValue) : "");
  set("nextPropertyNum", canRise ? bonusText(bonus.propertyId, stoneBonus(*main, 1).propertyValue) : "");
  set("levelLabel", main ? std::to_string(main->strengthLevel) : "");
  set("nextlevelLabel", canRise ? std::to_string(main->strengthLevel + 1) : "");
  // Without a main stone the button keeps its normal look, and a tap lets merge() say what is
  // missing.
  greyUnless(at<Button>("autoStrengthBtn"), !main || canRise);
  showCopperPrice("cost_copperLabel", canRise ? stoneMergeCost(main->stage, main->strengthLevel) : 0);
}

void ChildLingShiOperateView::merge() {
  // The order of the slots carries meaning: the first stone is the one that rises and the other
  // two are used up. The binding needs exactly three elements, so another size of slots_ would not
  // compile.
  auto& [main, first, second] = slots_;
  if (!main || !first || !second) refuse("ChildLingShiOperateView.text1");
  else if (main->strengthLevel >= MAX_STONE_LEVEL) refuse("ChildLingShiOperateView.top");
  else if (checkCopper(stoneMergeCost(main->stage, main->strengthLevel)))
    ChildMessageSender::lingshiOperate({main->goodsId, first->goodsId, second->goodsId});
}
