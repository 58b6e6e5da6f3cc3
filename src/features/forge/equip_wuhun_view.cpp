#include "features/forge/equip_wuhun_view.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/goods/wuhun_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/wuhun_template.h"
#include "data/static/hero/property_info.h"
#include "data/static/hero/property_type.h"
#include "engine/scene/sprite.h"
#include "protocol/forge.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/shared/price_view.h"
#include "ui/tips/forge_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
using Soul = WuHunTemplateList;
constexpr const char* PART_NAMES[] = {"common.btnlabel31", "common.btnlabel32", "common.btnlabel33", "common.btnlabel38",
                                      "common.btnlabel39", "common.btnlabel53", "common.btnlabel52", "common.btnlabel51"};
constexpr int WISH_INTERVAL = 21;  // ticks between two automatic attempts
constexpr int CYCLE_FROM = 160;    // above this level of the soul, automatic attempts stop after each success, unless "autocycle" is ticked
constexpr int MARKER_EFFECT = 75;
constexpr int STAGE_ICONS = 10;

const Soul& soulTable() { return *allTemplates::wuhunTemplateList; }
int soulLevel() { return models::wuhunInfo->level; }
}  // namespace

EquipWuhunView::EquipWuhunView()
    : ForgeTab("WuHunPanel"),
      run_({.first = WISH_INTERVAL,
            .interval = WISH_INTERVAL,
            .request = [this] { return sendTry(); },
            .changed =
                [this](bool running) {
                  set("auto_btn", texts(running ? "EquipWuhunView.text5" : "EquipWuhunView.text4"));
                  at<Widget>("autocycle").touchable(!running);
                }}) {
  for (int part = 1; part <= Soul::PARTS; ++part) {
    set(filled("name_label%s_Copy0", part), texts(PART_NAMES[part - 1]));
    picture(filled("cell_view%s/icon", part), paths::getDisplayItemPath(std::to_string(part), GoodsIconPathType::SKILL_ICON));
  }
  set("name_label8_Copy1", texts("EquipWuhunView.text3"));
  set("name_label8_Copy2", texts("LingMaiPanel.text11"));
  set("name_label8_Copy3", texts("EquipWuhunView.text2"));
  set("Label_243217", texts("EquipWuhunView.text7"));
  set("auto_btn", texts("EquipWuhunView.text4"));
  showBalance(*this, "totalcopper_label", PayType::COPPER);
  onTap("auto_btn", [this] { startAuto(); });
  onTap("icon_stage", [this] { showStageTip(); });
  CommonMessageAdder::getWuhunInfo();
}

void EquipWuhunView::initEvent() {
  hear(*models::wuhunInfo, GlobalEventType::playerInfo_wuhunInfo, &EquipWuhunView::infoUpdate, this);
  hear(*models::wuhunInfo, GlobalEventType::playerInfo_wuhunWish, &EquipWuhunView::wishUpdate, this);
  hear(selfInfo().moneyInfo, GlobalEventType::playerInfo_money, &EquipWuhunView::showNextTry, this);
  hear(selfInfo(), GlobalEventType::playerInfo_level, &EquipWuhunView::showNextTry, this);
  hear(bus(), GlobalEventType::newly_wuhunAutoUpdate, &EquipWuhunView::startAuto, this);
}

void EquipWuhunView::setup() {
  if (marker_) marker_->dispose();
  for (int part = 1; part <= Soul::PARTS; ++part) showPart(part);
  show("cycle", soulLevel() >= CYCLE_FROM);
  showStage();
  showNextTry();
  showWish();
}

void EquipWuhunView::infoUpdate(bool risen) {
  run_.answered();
  if (risen) celebrate();
  bool tierComplete = Soul::getNextPart(soulLevel()) == 1;
  if (tierComplete || (soulLevel() > CYCLE_FROM && !at<Widget>("autocycle").selected())) run_.stop();
  setup();
}

void EquipWuhunView::wishUpdate() {
  run_.answered();
  if (models::wuhunInfo->wish > wish_) showGain(models::wuhunInfo->wish - wish_, "luck_bar");
  showWish();
}

void EquipWuhunView::showPart(int part) {
  int tier = Soul::getPartLevel(soulLevel(), part);
  double value = soulTable().getPartProperty(tier, part).propertyValue;
  bool next = part == Soul::getNextPart(soulLevel()) && soulTable().getNextTier(soulLevel());
  auto& icon = at<Sprite>(filled("cell_view%s/icon", part));
  icon.grey(tier == 0);
  if (next) marker_ = playEffectOn(icon, MARKER_EFFECT);
  set(filled("cell_view%s/label", part), texts(PART_NAMES[part - 1]), "Lv.", tier);
  set(filled("info_label%s_Copy0", part), value);
  set(filled("plus_label%s_Copy0", part), next ? filled("%s", soulTable().getPartProperty(tier + 1, part).propertyValue - value) : "");
  show(filled("up_icon%s_Copy0", part), next);
}

void EquipWuhunView::showStage() {
  int stage = Soul::getStage(soulLevel());
  frame("icon_stage", filled("flag/stage_icon%s.png", std::clamp((stage + 1) / 2, 1, STAGE_ICONS)));
  at<Sprite>("icon_stage").grey(stage == 0);
  set("fight_label", static_cast<int64_t>(combatOf(soulTable().getPropertys(soulLevel()))));
}

void EquipWuhunView::showNextTry() {
  auto* next = soulTable().getNextTier(soulLevel());
  int copper = selfInfo().moneyInfo.copper;
  bool poor = next && copper < next->needCopper, young = next && selfInfo().level < next->needLevel;
  showCopperPrice("gold_label", next ? next->needCopper : 0);
  set("level_tip", !next ? texts("EquipWuhunView.text6") : young ? texts("EquipWuhunView.text8", next->needLevel) : "");
  setUsable(at<Button>("auto_btn"), next && !(poor && young));
}

void EquipWuhunView::showWish() {
  wish_ = models::wuhunInfo->wish;
  auto* tier = soulTable().getLastTier(soulLevel());
  percent("luck_bar", tier ? percentOf(wish_, tier->luckyNum) : 0);
  set("luck_bar/txt", tier ? filled("%s/%s", wish_, tier->luckyNum) : "");
}

void EquipWuhunView::showStageTip() {
  int stage = Soul::getStage(soulLevel());
  if (auto* row = soulTable().getTemplate(std::max(stage, 1) * Soul::TIERS_OF_STAGE))
    globalManager.tipsManager->open<WuhunTip>(*row, stage > 0);
}

void EquipWuhunView::startAuto() { run_.running() ? run_.stop() : run_.start(); }

bool EquipWuhunView::sendTry() {
  auto* tier = soulTable().getLastTier(soulLevel());
  if (!tier || !soulTable().getNextTier(soulLevel())) return refuse("EquipWuhunView.text6");
  if (!hasCopper(tier->needCopper)) return false;
  if (selfInfo().level < tier->needLevel) return notice().tip(texts("common.btnlabel50", tier->needLevel)), false;
  FurnaceMessageSender::wuhunUpdate();
  return true;
}
