#include "features/companions/hua_xing_panel.h"

#include "core/events/companion.h"
#include "core/events/goods.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/scene/scroll.h"
#include "protocol/companions.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/shared/attribute_rows.h"
#include "ui/kit/shared/companion_stand.h"
#include "ui/kit/shared/hua_xing_item_view.h"
#include "ui/tips/tips_manager.h"

HuaXingPanel::HuaXingPanel(Companion& companion)
    : PopUp("huaxingPanel"),
      companion_(companion),
      stand_(put<CompanionStand>("stand", companion.kind, selfInfo().career, "outPic/huaxing_bg.png")),
      attributes_(put<AttributeRows>("attributes")),
      cells_(at<ListView>("lookList"), [this](int64_t id) { return makeCell(static_cast<int>(id)); }) {
  set("active_btn", texts("HuaXingPanel.text4"));
  for (auto part : {"material", "active_btn", "starUp_btn", "usedLabel", "huanhua_btn", "attr_btn"}) show(part, false);
  addCells();
  if (!look_) return;

  show("attr_btn", true);
  onTap("attr_btn", [this] { showBaseAttributes(); });
  onTap("get_btn", [this] { goToSource(); });
  onTap("active_btn", [this] { takeStep(); });
  onTap("starUp_btn", [this] { takeStep(); });
  onTap("huanhua_btn", [this] { CommonMessageAdder::changeHuanhua(companion_.kind, look_->id); });

  using namespace GlobalEventType;
  for (auto event : {companion_huaXing, companion_jinHua, companion_huanhua, companion_info})
    companion.addEventListener(event, &HuaXingPanel::update, this);
  models::goodsInfoList->addEventListener(playerInfo_goodsUpdate, &HuaXingPanel::showMaterial, this);
  bus().addEventListener(pop_to_huaxing, &HuaXingPanel::select, this);
}

void HuaXingPanel::addCells() {
  std::vector<int64_t> ids;
  for (auto* look : allTemplates::huaxingTemplateList->ofKind(companion_.kind)) ids.push_back(look->id);
  if (ids.empty()) return;
  select(static_cast<int>(ids.front()));
  cells_.show(std::move(ids));
}

Ref<Widget> HuaXingPanel::makeCell(int id) {
  auto& look = *allTemplates::huaxingTemplateList->getTemplate(companion_.kind, id);
  auto cell = make<HuaXingItemView>(firstGoods(look.itemList).goodsTemplateId, [this, id] { select(id); });
  markCell(*cell, id);
  return cell;
}

void HuaXingPanel::markCell(HuaXingItemView& cell, int id) const {
  cell.setSelected(id == look_->id);
  cell.setHuaXingColor(companion_.huaXing.contains(id));
}

void HuaXingPanel::select(int id) {
  auto* look = allTemplates::huaxingTemplateList->getTemplate(companion_.kind, id);
  if (!look || look == look_) return;
  look_ = look;
  stand_.showFigure(id, {static_cast<float>(look->offX), static_cast<float>(look->offY)});
  update();
}

bool HuaXingPanel::isOwned() const { return companion_.huaXing.contains(look_->id); }

int HuaXingPanel::star() const { return isOwned() ? companion_.starOf(look_->id) : 0; }

const HuaXingStarTemplateInfo* HuaXingPanel::starRow(int level) const {
  if (level < 1 || level > HuaXingStarTemplateInfo::TOP_OF_A_LOOK) return nullptr;
  return allTemplates::huaXingStarTemplateList->getTemplate(companion_.kind, look_->id, level);
}

GoodsEntry HuaXingPanel::material() const {
  if (!isOwned()) return firstGoods(look_->itemList);
  auto* next = starRow(star() + 1);
  return next ? firstGoods(next->amountList) : GoodsEntry{};
}

void HuaXingPanel::update() {
  for (int64_t id : cells_.ids())
    if (auto* cell = cells_.find<HuaXingItemView>(id)) markCell(*cell, static_cast<int>(id));
  show("active_btn", !isOwned());
  show("starUp_btn", isOwned() && starRow(star() + 1));
  bool used = isOwned() && companion_.huanhua == look_->id;
  show("usedLabel", used);
  show("huanhua_btn", isOwned() && !used);
  lineUp(at<Widget>("buttons"), 40, Align::Centre);
  showTitle();
  showAttributes();
  showMaterial();
}

void HuaXingPanel::showTitle() {
  constexpr int FIRST_STAR_TEXT = 5;
  auto* row = companion_.facts.stageRow(look_->id);
  std::string name = row ? row->name : "";
  stand_.showName(star() > 0 ? texts(filled("HuaXingPanel.text%s", FIRST_STAR_TEXT + star() - 1), name) : name, row ? row->quality : 0);
  stand_.showStars(isOwned() ? std::optional(star()) : std::nullopt, palette::brightGold);
}

void HuaXingPanel::showAttributes() {
  auto *raised = starRow(star()), *next = starRow(star() + 1);
  auto& present = raised ? raised->attrList : look_->atrrList;
  stand_.showFight(raised ? raised->fightValue : look_->fight);
  attributes_.showNames(propertyIdsOf(present));
  if (!isOwned()) return attributes_.showGains(present);
  attributes_.showValues(present);
  if (!next) return;
  auto gains = next->attrList;
  addProperties(gains, present, -1);
  attributes_.showGains(gains);
}

void HuaXingPanel::showMaterial() {
  auto need = material();
  auto* item = allTemplates::goodsTemplateList->getTemplate(need.goodsTemplateId);
  show("material", item != nullptr);
  if (!item) return;
  int64_t owned = models::goodsInfoList->getGoodsCount(need.goodsTemplateId);
  showReward(*this, "materialCell", {need.goodsTemplateId, 1});
  showGoodsName(at<Label>("itemNameLabel"), *item);
  set("itemCountLabel", "(", owned, "/", need.count, ")");
  at<Label>("itemCountLabel").tint(owned < need.count ? palette::vermilion : palette::ink);
}

void HuaXingPanel::takeStep() {
  auto need = material();
  if (models::goodsInfoList->getGoodsCount(need.goodsTemplateId) < need.count) notice().tip(texts("HuaXingPanel.text3"));
  else if (isOwned()) CommonMessageAdder::sendEvolutionInfo(look_->id, companion_.kind);
  else CommonMessageAdder::changeHuaXing(companion_.kind, look_->id);
}

// Two attributes per line, with the last pair at the top.
void HuaXingPanel::showBaseAttributes() {
  std::string text, line;
  auto& list = look_->atrrList;
  for (size_t i = 0; i < list.size(); ++i) {
    line += filled("%s%s：%s", i % 2 ? "     " : "", PropertyType::getNameByType(list[i].propertyId), list[i].propertyValue);
    if (i % 2 || i + 1 == list.size()) text = std::exchange(line, "") + "\n" + text;
  }
  globalManager.tipsManager->showString(companion_.kind == CompanionKind::pet ? text + texts("HuaXingPanel.text1") : text);
}

void HuaXingPanel::goToSource() {
  auto& way = look_->deploy;
  if (way.empty()) return notice().tip(texts("HuaXingPanel.text2"));
  dispose();
  triggers().handlerList(way);
}
