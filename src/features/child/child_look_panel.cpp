#include "features/child/child_look_panel.h"

#include "core/events/child.h"
#include "core/events/companion.h"
#include "core/events/goods.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/hero/property_type.h"
#include "engine/scene/scroll.h"
#include "features/child/child_parts.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/shared/fashion_view_item.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

static std::string valueLines(const ChildValues& now, const ChildValues& next, bool counts) {
  std::string lines;
  for (auto [id, value, unused] : now) {
    double shown = counts ? value : 0;
    lines += texts("ChildLookPanel.line", PropertyType::getNameByType(id), shown, propertyOf(next, id) - shown) + "\n";
  }
  return lines;
}

ChildLookPanel::ChildLookPanel(int kind) : BasePanel("childLookPanel"), kind_(kind) {
  set("ownBtn", texts(costumes() ? "ChildLookPanel.ownCostumes" : "ChildLookPanel.ownCircles"));
  onTap("stepBtn", [this] { takeStep(); });
  onTap("wearBtn", [this] { wear(); });
  onTap("getBtn", [this] { goToSource(); });
  onTap("ownBtn", [this] { goToOwnLooks(); });
  models::childInfo->addEventListener(GlobalEventType::childInfoUpdate, &ChildLookPanel::updateView, this);
  updateView();
}

bool ChildLookPanel::costumes() const { return kind_ == ChildOutLookTemplateInfo::costume; }

void ChildLookPanel::updateView() {
  looks_ = models::childInfo->getOutLookInfo(kind_);
  int selected = look_ ? look_->row->id : looks_.empty() ? 0 : looks_[0].row->id;
  if (costumes()) std::ranges::stable_partition(looks_, &OutLookInfo::isActive);
  auto& list = at<ListView>("lookList");
  while (list.count() > 0) list.item(0)->dispose();
  int64_t fight = 0;
  for (auto& look : looks_) {
    auto& row = *look.row;
    auto card = make<FashionViewItem>();
    card->setData(
        {row.name, costumes() ? row.id : firstGoods(row.itemList).goodsTemplateId, row.fight, row.level, look.isActive, look.isEquip});
    card->onTap("card", [this, id = row.id] { select(id); });
    list.push(*card);
    if (look.isActive) fight += row.fight;
  }
  set("fightLabel", fight);
  select(selected);
}

void ChildLookPanel::select(int id) {
  look_.reset();
  for (int i = 0; auto& look : looks_) {
    static_cast<FashionViewItem*>(at<ListView>("lookList").item(i++))->setSelected(look.row->id == id);
    if (look.row->id == id) look_ = look;
  }
  show("details", look_.has_value());
  if (!look_) return;
  showPreview();
  showValues();
  showStep();
}

void ChildLookPanel::showPreview() {
  constexpr int FIRST_TITLE = 5;
  auto& row = *look_->row;
  bool titled = !costumes() && row.level >= 1 && row.level <= topLookLevel(kind_);
  set("lookLabel", titled ? texts(format("HuaXingPanel.text%s", FIRST_TITLE + row.level - 1), row.name) : row.name);
  showChildFigure(at<Widget>("figure"), costumes() ? row.id : 0);
  if (costumes()) return;
  set("fightLabel", row.fight);
  if (auto circle = playEffectOn(at<Widget>("figure"), row.show, -1))
    circle->position(static_cast<float>(row.offX), static_cast<float>(row.offY));
}

void ChildLookPanel::showValues() {
  int suit = look_->suitListLevel;
  richText("valueArea", valueLines(look_->row->atrrList, look_->nextStep()->atrrList, look_->isActive));
  richText("suitArea", valueLines(look_->suitAt(suit), look_->suitAt(suit + 1), suit >= 0));
  set("suitLabel", texts(suit >= 0 ? "ChildLookPanel.suit" : "ChildLookPanel.noSuit"));
}

void ChildLookPanel::showStep() {
  auto need = firstGoods(look_->nextStep()->itemList);
  auto* goods = allTemplates::goodsTemplateList->getTemplate(need.goodsTemplateId);
  show("material", !look_->atTop());
  show("stepBtn", !look_->atTop());
  show("wearBtn", look_->isActive && (costumes() || !look_->isEquip));
  set("stepBtn", texts(look_->isActive ? "ChildLookPanel.raise" : "HuaXingPanel.text4"));
  set("wearBtn", texts(look_->isEquip ? "ChildLookPanel.takeOff" : "ChildLookPanel.wear"));
  set("materialLabel", goods ? goods->name : "");
  showCost(*this, "materialCell", need.goodsTemplateId, need.count);
}

void ChildLookPanel::takeStep() {
  auto need = firstGoods(look_->nextStep()->itemList);
  if (models::goodsInfoList->getGoodsCount(need.goodsTemplateId) < need.count) return childTip("HuaXingPanel.text3");
  ChildMessageSender::childOutActiveOrLevelUp({{look_->row->id, kind_}, look_->isActive ? look_->row->level + 1 : 0});
}

void ChildLookPanel::wear() {
  look_->isEquip ? ChildMessageSender::childOutLookDown() : ChildMessageSender::childHuanhua({look_->row->id, kind_});
}

void ChildLookPanel::goToSource() {
  auto& way = look_->row->deploy;
  if (way.empty()) return childTip("HuaXingPanel.text2");
  globalManager.uiPanelContainer->close();
  triggers().handlerList(way);
}

void ChildLookPanel::goToOwnLooks() {
  using namespace GlobalEventType;
  if (costumes()) {
    globalManager.uiPanelContainer->close();
    return modules().open(scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), CareerType::getCareer(selfInfo().career),
                          selfInfo().userId);
  }
  int id = look_ ? look_->row->id : 0;
  openWindow(PanelTab::tab2, PanelTab::fazhen);
  bus().dispatch(openRiderHuaXingPanel);
  bus().dispatch(pop_to_huaxing, id);
}
