#include "features/veins/ling_mai_panel.h"

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/ling_mai_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/property_type.h"
#include "protocol/hero.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/template_tips.h"
#include "ui/tips/tips_manager.h"

namespace {

using Veins = LingMaiTemplateList;
constexpr int POINT_PROPERTIES[Veins::POINTS] = {
    PropertyType::HEARTH_POWER,     PropertyType::NORMAL_ATTACK, PropertyType::NORMAL_DEFENSE, PropertyType::PROPERTY_ATTACK,
    PropertyType::PROPERTY_DEFENSE, PropertyType::MAGIC_DEFENSE, PropertyType::HURT,           PropertyType::MUMP_DEFENSE};
constexpr int STARS = 5, STAGES = 5;
constexpr int TICKS_BETWEEN_TRIES = 30;
constexpr int POINT_LIT = 35, NEXT_POINT = 75, STAGE_REACHED = 76;  // ids of effects

Veins& veins() { return *allTemplates::lingmaiTemplateList.get(); }
int priceOfNextTry() { return LingMaiInfo::priceOfTry(models::lingMaiInfo->number); }

}  // namespace

LingMaiPanel::LingMaiPanel()
    : BasePanel("lingmaiPanel"),
      total_(std::min(models::lingMaiInfo->currentLevel, veins().allPoints())),
      luck_(models::lingMaiInfo->luckyNum),
      auto_({.first = TICKS_BETWEEN_TRIES,
             .interval = TICKS_BETWEEN_TRIES,
             .request = [this] { return doOneTime(); },
             .changed = [this](bool) { updateButton(); }}) {
  setCaptions(*this, {{"levelCaption", "LingMaiPanel.text9"},
                      {"costCaption", "LingMaiPanel.text10"},
                      {"luckCaption", "LingMaiPanel.text11"},
                      {"freeLabel", "LingMaiPanel.text12"}});
  for (int point = 1; int property : POINT_PROPERTIES) {
    set(filled("name_label%s", point), PropertyType::getNameByType(property), "：");
    set(filled("item%s/label", point++), PropertyType::getNameByType(property));
  }
  frame("goldIcon", purse::getMoneyFrameName(PayType::GOLD));
  picture("doubelIcon", paths::getUISource("outPic/ui_doubleFortune.png"));
  onTap("auto_btn", [this] { press(); });
  onTap("stage_icon", [this] { showStageTip(); });
  models::lingMaiInfo->addEventListener(GlobalEventType::playerInfo_lingMai, &LingMaiPanel::lingMaiUpdateHandler, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &LingMaiPanel::updateNextPoint, this);
  bus().addEventListener(GlobalEventType::newly_lingmaiUpdate, &LingMaiPanel::guideUpdate, this);
  updatePoints();
  showDaily([this] { updateNumber(); });
}

void LingMaiPanel::dispose() {
  auto_.stop();
  BasePanel::dispose();
}

void LingMaiPanel::shown(bool onScene) {
  if (!onScene) auto_.stop();  // spends nothing while the page is hidden
}

void LingMaiPanel::press() {
  if (auto_.running()) auto_.stop();
  else if (priceOfNextTry() == 0) doOneTime();
  else
    Alert::ask(*this, {.text = texts("LingMaiPanel.text1"), .noAlertKey = NoAlertUtils::LINGMAI_UPDATE, .onOk = [this] { startAuto(); }});
}

void LingMaiPanel::startAuto() {
  if (onScene() && doOneTime()) auto_.start();
}

bool LingMaiPanel::doOneTime() {
  auto* ring = veins().ringOfNextPoint(total_);
  if (!ring || ring->level > selfInfo().level) {
    notice().tip(ring ? texts("LingMaiPanel.text6", ring->level) : texts("LingMaiPanel.text7"));
    return false;
  }
  if (!purse::check({PayType::GOLD, priceOfNextTry()})) return false;
  CommonMessageAdder::sendLingMaiUpdate();
  return true;
}

// Updates the points only if more of them are lit than before.
void LingMaiPanel::lingMaiUpdateHandler() {
  auto_.answered();
  if (int total = std::min(models::lingMaiInfo->currentLevel, veins().allPoints()); total > total_) {
    playEffectOn(at<Widget>(filled("item%s", (total - 1) % Veins::POINTS + 1)), POINT_LIT, 100);
    if (total / Veins::POINTS_OF_A_STAGE != total_ / Veins::POINTS_OF_A_STAGE) playEffectOn(at<Widget>("stage_icon"), STAGE_REACHED, 50);
    total_ = total;
    auto_.stop();
    updatePoints();
  }
  updateNumber();
}

void LingMaiPanel::updateButton() {
  set("auto_btn", texts(auto_.running() ? "LingMaiPanel.text3" : priceOfNextTry() == 0 ? "LingMaiPanel.text4" : "LingMaiPanel.text5"));
  setUsable(at<Button>("auto_btn"), total_ < veins().allPoints());
  show("doubelIcon", !auto_.running() && models::activityInfo->isDoubled(ActivityInfo::fortune));
}

void LingMaiPanel::updateNumber() {
  auto* ring = veins().ringOfNextPoint(total_);
  int price = priceOfNextTry(), luck = models::lingMaiInfo->luckyNum;
  updateButton();
  show("freeLabel", ring && price == 0);
  set("costLabel", ring ? std::to_string(price) : "--");
  at<Widget>("costLabel").tint(ring && !purse::has({PayType::GOLD, price}) ? palette::vermilion : palette::ink);
  set("LoadingBar/txt", ring ? filled("%s/%s", luck, ring->luckyNum) : texts("LingMaiPanel.text2"));
  if (!ring) return percent("LoadingBar", 100);
  percent("LoadingBar", ring->luckyNum > 0 ? 100.0f * static_cast<float>(luck) / static_cast<float>(ring->luckyNum) : 0);
  if (luck > luck_ && onScene()) PlusNumberEffect::show(luck - luck_, at<Widget>("LoadingBar").toWindow({0, 0}));
  luck_ = luck;
}

void LingMaiPanel::updatePoints() {
  auto values = veins().valuesAt(total_);
  bool complete = total_ >= veins().allPoints();
  for (int index = 0; index < Veins::POINTS; ++index) {
    set(filled("info_label%s", index + 1), propertyAt(values, static_cast<size_t>(index)));
    at<Sprite>(filled("item%s", index + 1)).grey(!complete && index >= total_ % Veins::POINTS);
    show(filled("up_icon%s", index + 1), false);
    set(filled("plus_label%s", index + 1), "");
  }
  set("fight_label", std::llround(veins().getFight(total_)));
  updateNextPoint();
  updateStage();
}

void LingMaiPanel::updateNextPoint() {
  if (marker_) marker_->dispose();
  auto* ring = veins().ringOfNextPoint(total_);
  bool tooLow = ring && ring->level > selfInfo().level;
  set("needLevelLabel", ring ? std::to_string(ring->level) : "--");
  at<Widget>("needLevelLabel").tint(tooLow ? palette::vermilion : palette::ink);
  set("levelTextLabel", tooLow ? std::to_string(ring->level) + texts("LingMaiPanel.text8") : "");
  if (!ring) return;
  auto index = static_cast<size_t>(total_ % Veins::POINTS);
  marker_ = playEffectOn(at<Widget>(filled("item%s", index + 1)), NEXT_POINT, 50);
  show(filled("up_icon%s", index + 1), true);
  set(filled("plus_label%s", index + 1), std::floor(propertyAt(ring->props, index) - propertyAt(veins().valuesAt(total_), index)));
}

// Each complete ring of points lights a star, five stars change the background, and five backgrounds make a stage.
void LingMaiPanel::updateStage() {
  bool complete = total_ > 0 && total_ >= veins().allPoints();
  int stagesDone = std::min(total_ / Veins::POINTS_OF_A_STAGE, STAGES), rings = total_ / Veins::POINTS;
  frame("stage_icon", filled("flag/stage_icon%s.png", stagesDone == 0 ? 1 : complete ? STAGES : stagesDone));
  at<Sprite>("stage_icon").grey(stagesDone == 0);
  picture("bg", paths::getUISource(filled("outPic/lingmai_bg%s.png", complete ? STARS : rings / STARS % STARS + 1)));
  set("stageLabel", Veins::getStageByLevel(total_), " · ", Veins::getNameByLevel(total_));
  Colour lit = palette::readable(ColorType::getColorByQuality(complete ? stagesDone : stagesDone + 1), palette::ivory);
  for (int star = 1; star <= STARS; ++star)
    at<Widget>(filled("level_label%s", star)).tint(complete || star <= rings % STARS ? lit : palette::stone);
}

void LingMaiPanel::showStageTip() {
  int stagesDone = total_ / Veins::POINTS_OF_A_STAGE;
  if (auto* ring = veins().getTemplate(std::max(1, stagesDone) * Veins::LAYERS_OF_A_STAGE))
    globalManager.tipsManager->open<LingmaiTip>(*ring, stagesDone > 0);
}
