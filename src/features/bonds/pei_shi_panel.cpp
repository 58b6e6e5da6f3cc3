#include "features/bonds/pei_shi_panel.h"

#include <algorithm>
#include <cmath>

#include "core/events/player.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/marry_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/bond_templates.h"
#include "guide/red_dots/bag_tally.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/usable.h"

namespace {
constexpr size_t ACCESSORY_SLOTS = 10, ACCESSORY_LINES = 4;

auto& accessories() { return allTemplates::peiShiTemplateList->getTemplates(); }
int64_t itemsHeld() { return BagTally::ofTemplate(accessories().front().needItemId()); }  // all accessories need the same item
bool isOpen(const PeiShiTemplateInfo& row) { return row.needLirevanLevel < models::marryInfo->marryLevel; }
bool isAtTop(const PeiShiTemplateInfo& row) { return models::peiShiInfo->getLevel(row.id) >= PeiShiTemplateList::peiShiMaxLevel; }

// The text key of the reason why an accessory cannot be upgraded; nullptr if it can.
const char* obstacleOf(const PeiShiTemplateInfo& row) {
  if (!isOpen(row)) return "PeiShiPanel.text1";
  if (isAtTop(row)) return "PeiShiPanel.text3";
  if (itemsHeld() < row.needItemCount()) return "HuaXingPanel.text3";
  return selfInfo().qinmidu < row.needQinmiCount ? "LirevanPanel.text15" : nullptr;
}
bool isReady(const PeiShiTemplateInfo* row) { return row && !obstacleOf(*row); }
}  // namespace

bool anyAccessoryCanRise() {
  return std::ranges::any_of(accessories(), [](auto& row) { return isReady(&row); });
}

PeiShiItem::PeiShiItem(const PeiShiTemplateInfo* row) : View("peiShiItem"), row_(row) {
  if (!row) return;
  set("name_label", row->name);
  picture("peishi_img", paths::getUISource(filled("outPic/ui_peiShiIcon_%s.png", row->showPath)));
}

void PeiShiItem::updateInfo(bool selected) {
  constexpr int LEVELS_A_STAGE = 30;
  show("select_img", row_ && selected);
  show("levelUp_img", isReady(row_));
  if (!row_) return;
  int level = isOpen(*row_) ? models::peiShiInfo->getLevel(row_->id) : 0;
  set("level_label", "Lv.", level);
  set("lock_label", isOpen(*row_) ? "" : texts("PeiShiItem.text1", (row_->needLirevanLevel + LEVELS_A_STAGE - 1) / LEVELS_A_STAGE));
  at<Sprite>("peishi_img").grey(level == 0);
}

PeiShiPanel::PeiShiPanel() : RaisingScreen("peiShiPanel", "close_btn"), cell_(put<BaseGrid>("item_cell")) {
  for (size_t i = 0; i < ACCESSORY_SLOTS; ++i) {
    auto* row = i < accessories().size() ? &accessories()[i] : nullptr;
    std::string slot = filled("slot%s", i + 1);
    items_.push_back(&put<PeiShiItem>(slot, row));
    if (row)
      onTap(slot, [this, row] {
        if (!isOpen(*row)) return notice().tip(texts("PeiShiPanel.text1"));
        tapped();
        updateSelect(row);
      });
  }
  set("proName_label1_Copy0", texts("PeiShiPanel.text5"));
  set("proName_label1_Copy1", texts("PeiShiPanel.text6"));
  onTap("update_btn", [this] { upgrade(); });
  models::peiShiInfo->addEventListener(GlobalEventType::playerInfo_peiShiInfo, &PeiShiPanel::rose, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_qinmiduUpdate, &PeiShiPanel::update, this);
  chooseNext();
}

void PeiShiPanel::chooseNext() {
  if (isReady(selected_)) return updateSelect(selected_);
  auto ready = std::ranges::find_if(items_, isReady, &PeiShiItem::getInfo);
  updateSelect((ready != items_.end() ? *ready : items_.front())->getInfo());
}

void PeiShiPanel::updateSelect(const PeiShiTemplateInfo* row) {
  selected_ = row;
  for (auto* item : items_) item->updateInfo(item->getInfo() == row);
  set("totalFight_label", static_cast<int64_t>(models::peiShiInfo->getTotalFight()));
  show("details", row != nullptr);
  if (!row) return;
  set("details/name_label", row->name);
  bool top = isAtTop(*row);
  set("qinmiNum_label", top ? "" : filled("%s/%s", selfInfo().qinmidu, row->needQinmiCount));
  set("daojuNum_label", top ? "" : filled("%s/%s", itemsHeld(), row->needItemCount()));
  lookUsable(at<Button>("update_btn"), !top);
  cell_.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(row->needItemId()));
  showPropertys();
}

void PeiShiPanel::showPropertys() {
  double level = models::peiShiInfo->getLevel(selected_->id), fight = 0;
  for (size_t line = 1; line <= ACCESSORY_LINES; ++line) {
    show(filled("property%s", line), line <= selected_->propertys.size());
    if (line > selected_->propertys.size()) continue;
    auto& property = selected_->propertys[line - 1];
    double value = std::floor(property.propertyValue * level), next = std::floor(property.propertyValue * (level + 1));
    fight += PropertyType::fightCalculate(property.propertyId, value);
    set(filled("property%s/proName_label%s", line, line), PropertyType::getNameByType(property.propertyId), "：");
    set(filled("proValue_label%s", line), value);
    set(filled("plus_label%s", line), isAtTop(*selected_) ? "" : filled("%s", std::max(next - value, 0.)));
    show(filled("up_icon%s", line), !isAtTop(*selected_));
  }
  set("fight_label", static_cast<int64_t>(fight));
}

void PeiShiPanel::upgrade() {
  if (auto* why = selected_ ? obstacleOf(*selected_) : "PeiShiPanel.text4") return notice().tip(texts(why));
  BondMessageSender::sendPeiShiUpgrad(selected_->id);
  notice().tip(texts("PeiShiPanel.text2"));
}
