/*
 * Shows the parts of the soul with their tiers and repeats attempts to raise it. models::wuhunInfo
 * holds the level and the wish, and the page is drawn from them. autoRun_ calls requestAttempt(),
 * which sends a message if the conditions hold; the answer comes back as infoUpdate(), which
 * redraws the whole page, or as wishUpdate(), which only moves the luck bar. Both report the
 * answer to autoRun_. wish_ keeps the value shown last, so that a gain can be worked out.
 */
#include "features/forge/equip_wuhun_view.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/wuhun_template.h"
#include "data/static/hero/property_info.h"
#include "data/static/hero/property_type.h"
#include "data/static/world/effect_template.h"
#include "engine/scene/sprite.h"
#include "features/forge/wuhun_info.h"
#include "protocol/forge.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/tips/forge_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
using Soul = WuHunTemplateList;
// Parts count from 1, so part 1 is entry 0. The loops run up to Soul::PARTS, and each part needs
// an entry here.
constexpr int PART_ATTRIBUTES[] = {PropertyType::ATTR_Hp,         PropertyType::ATTR_Attack,         PropertyType::ATTR_Defense,
                                   PropertyType::PROPERTY_ATTACK, PropertyType::PROPERTY_DEFENSE,    PropertyType::MAGIC_DEFENSE,
                                   PropertyType::MUMP_DEFENSE,    PropertyType::ATTR_Add_Reduce_Hurt};
constexpr int WUHUN_ATTEMPT_INTERVAL_TICKS = 21;
// Above this level of the soul, automatic attempts stop after each success, unless "autocycle" is ticked.
constexpr int AUTO_CYCLE_LEVEL = 160;
constexpr int STAGE_ICON_COUNT = 10;

const Soul& soulTable() { return *allTemplates::wuhunTemplateList; }
int soulLevel() { return models::wuhunInfo->level; }
}  // namespace

EquipWuhunView::EquipWuhunView()
    : ForgeTab("WuHunPanel"),
      autoRun_(*this, {.firstDelayTicks = WUHUN_ATTEMPT_INTERVAL_TICKS,
                       .intervalTicks = WUHUN_ATTEMPT_INTERVAL_TICKS,
                       .request = [this] { return requestAttempt(); },
                       .onChange =
                           [this](bool running) {
                             set("auto_btn", texts(running ? "EquipWuhunView.text5" : "EquipWuhunView.text4"));
                             // infoUpdate() reads this checkbox at each answer, so it is locked
                             // during a run to keep the choice fixed.
                             at<Widget>("autocycle").touchable(!running);
                           }}) {
  for (int part = 1; part <= Soul::PARTS; ++part) {
    set(formatText("name_label%s_Copy0", part), PropertyType::getNameByType(PART_ATTRIBUTES[part - 1]));
    showPicture(formatText("cell_view%s/icon", part), paths::getDisplayItemPath(std::to_string(part), GoodsIconPathType::SKILL_ICON));
  }
  setCaptions(*this, {{"name_label8_Copy1", "EquipWuhunView.text3"},
                      {"name_label8_Copy2", Word::luck},
                      {"name_label8_Copy3", "EquipWuhunView.text2"},
                      {"Label_243217", "EquipWuhunView.text7"},
                      {"auto_btn", "EquipWuhunView.text4"}});
  showBalance(*this, "totalcopper_label", PayType::COPPER, {.shorten = Shorten::fromTenThousand});
  onTap("auto_btn", [this] { startAuto(); });
  onTap("icon_stage", [this] { showStageTip(); });
  CommonMessageAdder::getWuhunInfo();
}

void EquipWuhunView::initEvent() {
  listenWhileShown(*models::wuhunInfo, GlobalEventType::playerInfo_wuhunInfo, &EquipWuhunView::infoUpdate, this);
  listenWhileShown(*models::wuhunInfo, GlobalEventType::playerInfo_wuhunWish, &EquipWuhunView::wishUpdate, this);
  // Copper and the player's level only affect what showNextAttempt() displays, so these two events
  // do not redraw the parts.
  listenWhileShown(selfInfo().moneyInfo, GlobalEventType::playerInfo_money, &EquipWuhunView::showNextAttempt, this);
  listenWhileShown(selfInfo(), GlobalEventType::playerInfo_level, &EquipWuhunView::showNextAttempt, this);
  listenWhileShown(bus(), GlobalEventType::newly_wuhunAutoUpdate, &EquipWuhunView::startAuto, this);
}

void EquipWuhunView::setup() {
  // The marker sits on the part that was next before. It has to go before showPart() puts a new
  // one on the current next part and overwrites marker_.
  if (marker_) marker_->dispose();
  for (int part = 1; part <= Soul::PARTS; ++part) showPart(part);
  // The checkbox appears at level 160 itself, while infoUpdate() asks for it only above 160, so it
  // can be ticked before it first counts.
  show("cycle", soulLevel() >= AUTO_CYCLE_LEVEL);
  showStage();
  showNextAttempt();
  showWish();
}

void EquipWuhunView::infoUpdate(bool hasRisen) {
  autoRun_.onAnswer();
  if (hasRisen) showSuccessEffect();
  // When part 1 is next again, the round through the parts is complete. The run then stops at any
  // level, even with "autocycle" ticked.
  bool isTierComplete = Soul::getNextPart(soulLevel()) == 1;
  if (isTierComplete || (soulLevel() > AUTO_CYCLE_LEVEL && !at<Widget>("autocycle").selected())) autoRun_.stop();
  setup();
}

void EquipWuhunView::wishUpdate() {
  autoRun_.onAnswer();
  // wish_ must be compared before showWish() overwrites it. A rise from 12 to 15 shows a gain of
  // 3; a wish that falls shows none.
  if (models::wuhunInfo->wish > wish_) showGain(models::wuhunInfo->wish - wish_, "luck_bar");
  showWish();
}

void EquipWuhunView::showPart(int part) {
  int tier = Soul::getPartLevel(soulLevel(), part);
  double value = soulTable().getPartProperty(tier, part).propertyValue;
  // At the top level no part is next, so the row for tier + 1 is not looked up and no marker is
  // placed. Otherwise the gain is the difference between two tiers: 50 now and 65 at the next
  // gives 15.
  bool isNext = part == Soul::getNextPart(soulLevel()) && soulLevel() < soulTable().getTopLevel();
  auto& icon = at<Sprite>(formatText("cell_view%s/icon", part));
  icon.grey(tier == 0);
  if (isNext) marker_ = playEffectOn(icon, EffectTemplateList::nextUpgrade);
  set(formatText("cell_view%s/label", part), PropertyType::getNameByType(PART_ATTRIBUTES[part - 1]), "Lv.", tier);
  set(formatText("info_label%s_Copy0", part), value);
  set(formatText("plus_label%s_Copy0", part),
      isNext ? formatText("%s", soulTable().getPartProperty(tier + 1, part).propertyValue - value) : "");
  show(formatText("up_icon%s_Copy0", part), isNext);
}

void EquipWuhunView::showStage() {
  int stage = Soul::getStage(soulLevel());
  // Two stages share a picture: 1 and 2 use number 1, 3 and 4 use number 2, and 19 and 20 use
  // number 10. Stage 0 would give 0 and is raised to 1, shown grey; stages above 20 keep number
  // 10.
  showFrame("icon_stage", formatText("flag/stage_icon%s.png", std::clamp((stage + 1) / 2, 1, STAGE_ICON_COUNT)));
  showGrey("icon_stage", stage == 0);
  set("fight_label", static_cast<int64_t>(combatPowerOf(soulTable().getPropertys(soulLevel()))));
}

void EquipWuhunView::showNextAttempt() {
  auto* next = soulTable().getNextTier(soulLevel());
  bool lacksCopper = next && !purse::has({PayType::COPPER, next->needCopper});
  // The hint appears only while the player is below the needed level: with 50 needed it shows at
  // 49 and is empty at 50.
  bool lacksLevel = next && selfInfo().level < next->needLevel;
  showCopperPrice("gold_label", next ? next->needCopper : 0);
  if (next) set("level_tip", lacksLevel ? texts("EquipWuhunView.text8", next->needLevel) : "");
  else set("level_tip", texts("EquipWuhunView.text6"));
  showUsable("auto_btn", next && !(lacksCopper && lacksLevel));
}

void EquipWuhunView::showWish() {
  wish_ = models::wuhunInfo->wish;
  // A wish of 30 with a luckyNum of 120 fills a quarter of the bar and reads "30/120". Without a
  // tier the bar and its text are empty.
  auto* tier = soulTable().getLastTier(soulLevel());
  showPercent("luck_bar", tier ? percentOf(wish_, tier->luckyNum) : 0);
  set("luck_bar/txt", tier ? formatText("%s/%s", wish_, tier->luckyNum) : "");
}

void EquipWuhunView::showStageTip() {
  int stage = Soul::getStage(soulLevel());
  // At stage 0 the tip shows the row of stage 1, and the second argument tells it that the stage
  // is not reached yet. If no row is found, no tip opens.
  if (auto* row = soulTable().getTemplate(std::max(stage, 1) * Soul::TIERS_PER_STAGE))
    globalManager.tipsManager->open<WuhunTip>(*row, stage > 0);
}

// Nothing is tested before the start, because requestAttempt() tests each attempt, including the
// first.
void EquipWuhunView::startAuto() {
  if (autoRun_.isRunning()) autoRun_.stop();
  else autoRun_.start();
}

bool EquipWuhunView::requestAttempt() {
  auto* tier = soulTable().getLastTier(soulLevel());
  // The test for a null tier has to come first, since the cost and the needed level are read from
  // it. Copper is tested before the level, so a player who lacks both is stopped at the copper.
  if (!tier || soulLevel() >= soulTable().getTopLevel()) return refuse("EquipWuhunView.text6");
  if (!checkCopper(tier->needCopper)) return false;
  if (selfInfo().level < tier->needLevel) {
    notice().showTip(texts(Word::needsLevel, tier->needLevel));
    return false;
  }
  FurnaceMessageSender::wuhunUpdate();
  return true;
}
