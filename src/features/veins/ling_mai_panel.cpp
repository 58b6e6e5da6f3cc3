/*
 * Draws the progress of the spirit vein and sends the attempts to light its next point. A free
 * attempt goes out with one tap, while a paid one is confirmed first and then repeated by autoRun_
 * through doOneTime(). Answers come back as an event of the model, where lingMaiUpdateHandler()
 * compares the new level with shownPointCount_. The drawing methods use that shown count instead
 * of the model's level, so it must be updated before they are called.
 */
#include "features/veins/ling_mai_panel.h"

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/ling_mai_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/property_type.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "protocol/hero.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/template_tips.h"
#include "ui/tips/tips_manager.h"

namespace {

using Veins = LingMaiTemplateList;
// Entry point - 1 belongs to the widgets numbered point and to the value from propertyAt(values,
// point - 1). A changed order would put attribute names beside the wrong values.
constexpr int POINT_PROPERTIES[Veins::POINTS] = {
    PropertyType::HEARTH_POWER,     PropertyType::NORMAL_ATTACK, PropertyType::NORMAL_DEFENSE, PropertyType::PROPERTY_ATTACK,
    PropertyType::PROPERTY_DEFENSE, PropertyType::MAGIC_DEFENSE, PropertyType::HURT,           PropertyType::MUMP_DEFENSE};
constexpr int STAR_COUNT = 5, STAGE_COUNT = 5;
constexpr int ATTEMPT_INTERVAL_TICKS = 30;
constexpr int STAGE_REACHED_EFFECT = 76;

Veins& veins() { return *allTemplates::lingmaiTemplateList; }
// The price follows the model's number, so it can differ after each answer; 0 means a free
// attempt. Ask for it again instead of keeping it.
int nextAttemptPrice() { return LingMaiInfo::tryPrice(models::lingMaiInfo->number); }

}  // namespace

// The count is capped at maxPoints(), so a higher level in the model is drawn as a complete vein.
LingMaiPanel::LingMaiPanel()
    : BasePanel("lingmaiPanel"),
      shownPointCount_(std::min(models::lingMaiInfo->currentLevel, veins().maxPoints())),
      shownLuck_(models::lingMaiInfo->luckyNum),
      autoRun_(*this, {.firstDelayTicks = ATTEMPT_INTERVAL_TICKS,
                       .intervalTicks = ATTEMPT_INTERVAL_TICKS,
                       .request = [this] { return doOneTime(); },
                       .onChange = [this](bool) { updateButton(); }}) {
  setCaptions(*this, {{"levelCaption", Word::neededLevelColon},
                      {"costCaption", "LingMaiPanel.text10"},
                      {"luckCaption", Word::luck},
                      {"freeLabel", "LingMaiPanel.text12"}});
  for (auto [point, property] : numbered(POINT_PROPERTIES)) {
    set(formatText("name_label%s", point), PropertyType::getNameByType(property), "：");
    set(formatText("item%s/label", point), PropertyType::getNameByType(property));
  }
  showFrame("goldIcon", purse::getMoneyFrameName(PayType::GOLD));
  showArt("doubelIcon", "outPic/ui_doubleFortune.png");
  onTap("auto_btn", [this] { onTapButton(); });
  onTap("stage_icon", [this] { showStageTip(); });
  models::lingMaiInfo->addEventListener(GlobalEventType::playerInfo_lingMai, &LingMaiPanel::lingMaiUpdateHandler, this);
  // A new player level affects only the requirement of the next point, so the rest is not redrawn.
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &LingMaiPanel::updateNextPoint, this);
  bus().addEventListener(GlobalEventType::newly_lingmaiUpdate, &LingMaiPanel::guideUpdate, this);
  updatePoints();
  showDaily([this] { updateNumber(); });
}

void LingMaiPanel::onSceneChange(bool onScene) {
  if (!onScene) autoRun_.stop();  // spends nothing while the page is hidden
}

// The same button stops a running series. Otherwise a free attempt is sent alone, and a paid one
// starts a series once the player agrees.
void LingMaiPanel::onTapButton() {
  if (autoRun_.isRunning()) autoRun_.stop();
  else if (nextAttemptPrice() == 0) doOneTime();
  else
    Alert::ask(*this, {.text = texts("LingMaiPanel.text1"), .noAlertKey = NoAlertUtils::LINGMAI_UPDATE, .onOk = [this] { startAuto(); }});
}

void LingMaiPanel::startAuto() {
  // The alert may be answered after the page has left the scene, hence the new check. The first
  // attempt is sent here, and the series starts only if it was allowed.
  if (onScene() && doOneTime()) autoRun_.start();
}

// True means that the request was sent, not that a point was lit; the outcome arrives later in
// lingMaiUpdateHandler().
bool LingMaiPanel::doOneTime() {
  auto* layer = veins().nextLayer(shownPointCount_);
  // No next layer means that the vein is complete, which has a message of its own.
  if (!layer || layer->level > selfInfo().level) {
    notice().showTip(layer ? texts("LingMaiPanel.text6", layer->level) : texts("LingMaiPanel.text7"));
    return false;
  }
  if (!purse::check({PayType::GOLD, nextAttemptPrice()})) return false;
  CommonMessageAdder::sendLingMaiUpdate();
  return true;
}

// Updates the points only if more of them are lit than before.
void LingMaiPanel::lingMaiUpdateHandler() {
  // Every answer is reported to the series, including one that lit no point.
  autoRun_.onAnswer();
  if (int total = std::min(models::lingMaiInfo->currentLevel, veins().maxPoints()); total > shownPointCount_) {
    // Subtracting 1 first keeps the last point of a layer in range: a total of 8 gives item 8,
    // where 8 % 8 would give 0. A total of 9 gives item 1.
    playEffectOn(at<Widget>(formatText("item%s", (total - 1) % Veins::POINTS + 1)), EffectTemplateList::success, 100);
    // Integer division counts finished stages, so this effect plays only when the total crosses a
    // multiple of POINTS_PER_STAGE.
    if (total / Veins::POINTS_PER_STAGE != shownPointCount_ / Veins::POINTS_PER_STAGE)
      playEffectOn(at<Widget>("stage_icon"), STAGE_REACHED_EFFECT, 50);
    // Set this after the comparisons with the old count and before updatePoints(), which draws
    // from it.
    shownPointCount_ = total;
    // A lit point ends the series, so the player has to start again for the next one.
    autoRun_.stop();
    updatePoints();
  }
  // Runs even without a new point, because luck and price may have changed.
  updateNumber();
}

// Also called by autoRun_ whenever it starts or stops, since a running series replaces the caption
// and hides the doubling icon.
void LingMaiPanel::updateButton() {
  const char* captionKey = nextAttemptPrice() == 0 ? "LingMaiPanel.text4" : "LingMaiPanel.text5";
  if (autoRun_.isRunning()) captionKey = Word::stop;
  set("auto_btn", texts(captionKey));
  showUsable("auto_btn", shownPointCount_ < veins().maxPoints());
  show("doubelIcon", !autoRun_.isRunning() && models::activityInfo->isDoubled(DoubleWelfare::fortune));
}

void LingMaiPanel::updateNumber() {
  auto* layer = veins().nextLayer(shownPointCount_);
  int price = nextAttemptPrice(), luck = models::lingMaiInfo->luckyNum;
  updateButton();
  show("freeLabel", layer && price == 0);
  set("costLabel", layer ? std::to_string(price) : "--");
  bool lacksGold = layer && !purse::has({PayType::GOLD, price});
  showColour("costLabel", lacksGold ? palette::vermilion : palette::ink);
  set("LoadingBar/txt", layer ? formatText("%s/%s", luck, layer->luckyNum) : texts("LingMaiPanel.text2"));
  // A complete vein shows a full bar and leaves here, as there is no required luck to divide by.
  if (!layer) return showPercent("LoadingBar", 100);
  // Luck 30 of a required 40 fills 75 percent; a requirement of 0 leaves the bar empty instead of
  // dividing by zero.
  showPercent("LoadingBar", layer->luckyNum > 0 ? 100.0f * static_cast<float>(luck) / static_cast<float>(layer->luckyNum) : 0);
  // Only a rise is shown, such as +15 from 20 to 35. shownLuck_ is updated even off scene, so a
  // gain made there is not announced later.
  if (luck > shownLuck_ && onScene()) PlusNumberEffect::show(luck - shownLuck_, at<Widget>("LoadingBar").toWindow({0, 0}));
  shownLuck_ = luck;
}

void LingMaiPanel::updatePoints() {
  auto values = veins().pointValues(shownPointCount_);
  bool isComplete = shownPointCount_ >= veins().maxPoints();
  for (int point = 1; point <= Veins::POINTS; ++point) {
    set(formatText("info_label%s", point), propertyAt(values, point - 1));
    // With 11 points, 11 % 8 = 3, so items 1 to 3 are lit and 4 to 8 are grey. A complete vein is
    // tested separately, because a remainder of 0 would turn the whole layer grey.
    showGrey(formatText("item%s", point), !isComplete && point > shownPointCount_ % Veins::POINTS);
    // Clears the marks of the former next point. updateNextPoint() sets them for the new one, so
    // it must come after this loop.
    show(formatText("up_icon%s", point), false);
    set(formatText("plus_label%s", point), "");
  }
  set("fight_label", std::llround(veins().getFight(shownPointCount_)));
  updateNextPoint();
  updateStage();
}

void LingMaiPanel::updateNextPoint() {
  // This method also runs on a level change, so without the dispose a second effect would be laid
  // over the first.
  if (nextPointEffect_) nextPointEffect_->dispose();
  auto* layer = veins().nextLayer(shownPointCount_);
  bool tooLow = layer && layer->level > selfInfo().level;
  set("needLevelLabel", layer ? std::to_string(layer->level) : "--");
  showColour("needLevelLabel", tooLow ? palette::vermilion : palette::ink);
  set("levelTextLabel", tooLow ? std::to_string(layer->level) + texts("LingMaiPanel.text8") : "");
  if (!layer) return;
  // The item after the last lit one: 11 points give 11 % 8 + 1 = 4, and 16 give 1.
  int point = shownPointCount_ % Veins::POINTS + 1;
  nextPointEffect_ = playEffectOn(at<Widget>(formatText("item%s", point)), EffectTemplateList::nextUpgrade, 50);
  show(formatText("up_icon%s", point), true);
  // The layer's attributes include what the player already has, so the difference is the gain: 150
  // against 120 shows 30. Fractions are rounded down.
  double value = propertyAt(veins().pointValues(shownPointCount_), point - 1);
  set(formatText("plus_label%s", point), std::floor(propertyAt(layer->props, point - 1) - value));
}

// Each complete layer of points lights a star, five stars change the background, and five backgrounds make a stage.
void LingMaiPanel::updateStage() {
  // The test for more than 0 keeps an empty table, where maxPoints() is 0, from counting as
  // complete.
  bool isComplete = shownPointCount_ > 0 && shownPointCount_ >= veins().maxPoints();
  int stagesDone = std::min(shownPointCount_ / Veins::POINTS_PER_STAGE, STAGE_COUNT);
  int layersDone = shownPointCount_ / Veins::POINTS;
  // Before the first stage is done, icon 1 is shown in grey.
  int icon = (isComplete && stagesDone > 0) ? STAGE_COUNT : std::max(1, stagesDone);
  showFrame("stage_icon", formatText("flag/stage_icon%s.png", icon));
  showGrey("stage_icon", stagesDone == 0);
  // Seven layers give background 7 / 5 % 5 + 1 = 2 with 7 % 5 = 2 stars lit. At 25 layers both
  // start over with background 1 and no star, unless the vein is complete.
  int background = isComplete ? STAR_COUNT : layersDone / STAR_COUNT % STAR_COUNT + 1;
  showArt("bg", formatText("outPic/lingmai_bg%s.png", background));
  set("stageLabel", Veins::getStageByLevel(shownPointCount_), " · ", Veins::getNameByLevel(shownPointCount_));
  // Stars take the colour of the stage in progress; a complete vein has no next stage and keeps
  // that of the last one.
  Colour litColour = palette::readable(ColorType::getColorByQuality(isComplete ? stagesDone : stagesDone + 1), palette::ivory);
  int litStarCount = isComplete ? STAR_COUNT : layersDone % STAR_COUNT;
  for (int star = 1; star <= STAR_COUNT; ++star)
    showColour(formatText("level_label%s", star), star <= litStarCount ? litColour : palette::stone);
}

void LingMaiPanel::showStageTip() {
  int stagesDone = shownPointCount_ / Veins::POINTS_PER_STAGE;
  // A stage is described by its last layer. With none done, the tip shows the first stage and
  // false marks it as not reached.
  if (auto* layer = veins().getTemplate(std::max(1, stagesDone) * Veins::LAYERS_PER_STAGE))
    globalManager.tipsManager->open<LingmaiTip>(*layer, stagesDone > 0);
}
