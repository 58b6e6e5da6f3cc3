/*
 * Shows who has dealt how much damage to a boss, and for cross-server bosses also the state of
 * each boss. Model events do not redraw a ranking directly: they call scheduleRedraw(), and a
 * timer in BossFollowPanel later runs the panel's update(), which reads the whole list from the
 * model again. Selecting another cross-server boss clears the board and the stored list before new
 * damage is requested. The rows of bosses bypass the timer and follow their own event.
 */
#include "features/bosses/boss_boards.h"

#include <algorithm>

#include "core/events/bosses.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/bosses/boss_models.h"
#include "ui/kit/text/wording.h"
#include "world/objects/scene_info.h"
#include "world/objects/scene_monster_info.h"

namespace {
constexpr int REDRAW_INTERVAL_FRAMES = 120;

std::vector<Damage> damagesOf(const DamagesByPlayer& list, bool fromAllServers = false) {
  std::vector<Damage> damages;
  for (auto& [id, player] : list)
    damages.push_back({id, fromAllServers ? withServer(player.serverId, player.name) : player.name, player.heartHp});
  return damages;
}

class CrossBossInfoItemView : public View {
 public:
  explicit CrossBossInfoItemView(int monsterId) : View("crossBossInfoItemView"), monsterId_(monsterId) {
    onTap("board", [monsterId] { bus().dispatch(GlobalEventType::trigger_walkToMonster, monsterId); });
    models::copyCrossBossInfo->addEventListener(GlobalEventType::crossBoss_allBossInfo, &CrossBossInfoItemView::update, this);
    update();
  }

 private:
  void update() {
    auto* boss = findIn(models::copyCrossBossInfo->allBossInfoList, monsterId_);
    // A boss that is gone from the list leaves the row with its last text.
    if (!boss) return;
    auto& monster = *allTemplates::monsterTemplateList->getTemplate(monsterId_);
    set("bossName", monster.name);
    set("rateLabel", boss->alive ? percentageText(boss->hp, monster.totalHp, 1) : texts("CrossBossInfoItemView.text1"));
    showColour("rateLabel", boss->alive ? palette::brightLeaf : palette::brightVermilion);
  }

  int monsterId_;
};
}  // namespace

std::string percentageText(int64_t value, int64_t maximum, int decimals) {
  // Also keeps the division below away from a maximum of 0.
  if (value <= 0 || maximum <= 0) return "0%";
  // One decimal counts in tenths of a percent; any other value of decimals counts in hundredths.
  int64_t unitsPerPercent = decimals == 1 ? 10 : 100;
  constexpr long double MAX_UNITS = 1e12;  // a boss that heals can receive more damage than its full health
  // Calculated in long double, because the product could overflow int64_t, and capped before the
  // cast, which is undefined for values out of range. The cast cuts instead of rounding: 1 of 8
  // with two decimals gives 1250 units, so 12 and "50", which ends as "12.5%".
  auto units = static_cast<int64_t>(std::min(MAX_UNITS, static_cast<long double>(value) * 100 * unitsPerPercent / maximum));
  // A 1 is put in front and cut off again, so that zeros at the front remain: 5 hundredths are "05".
  std::string fraction = std::to_string(unitsPerPercent + units % unitsPerPercent).substr(1);
  while (fraction.ends_with('0')) fraction.pop_back();
  return std::to_string(units / unitsPerPercent) + (fraction.empty() ? "" : "." + fraction) + "%";
}

BossFollowPanel::BossFollowPanel(std::string_view layout, std::function<void()> redraw) : CopyFollowPanel(layout) {
  // The callback reaches into the derived panel, whose members do not exist yet while this
  // constructor runs, so it must be left to the timer and not called here.
  runEvery(REDRAW_INTERVAL_FRAMES, [this, redraw] {
    if (!needsRedraw_) return;
    // Cleared before the redraw, so that a change reported during it is kept for the next round.
    needsRedraw_ = false;
    redraw();
  });
}

WorldBossFollowPanel2::WorldBossFollowPanel2() : BossFollowPanel("worldBossFollowView2", [this] { update(); }) {
  set("captionLabel", texts("WorldBossFollowPanel2.text1"));
  set("last_label", texts(Word::none));
  models::sceneWorldBossInfo->addEventListener(GlobalEventType::sceneInfo_worldBossKiller, &WorldBossFollowPanel2::scheduleRedraw, this);
}

void WorldBossFollowPanel2::update() {
  constexpr int ROW_COUNT = 5;
  auto& boss = *models::sceneWorldBossInfo;
  auto damages = damagesOf(boss.worldHeartList);
  // Highest damage first; players with equal damage keep the order of the model's list.
  std::ranges::stable_sort(damages, std::greater(), &Damage::value);
  // Goes through all five rows even if fewer players are listed, so that rows left from a longer
  // list are blanked.
  for (int rank = 1; rank <= ROW_COUNT; ++rank) {
    auto* damage = findNth(damages, rank);
    set(formatText("rank_label%s", rank), damage ? std::to_string(rank) : "");
    set(formatText("name_label%s", rank), damage ? damage->name : "");
    set(formatText("fight_label%s", rank), damage ? percentageText(damage->value, boss.bossHp, 2) : "");
  }
  set("last_label", boss.killerName.empty() ? texts(Word::none) : boss.killerName);
}

WorldBossFollowPanel::WorldBossFollowPanel()
    : BossFollowPanel("worldBossFollowView", [this] { update(); }),
      damageBoard_(at<ListView>("rank_panel"), at<Widget>("ownRow"), {.rows = 20}) {
  set("btnLabel_Copy0", texts("WorldBossFollowPanel.text1"));
  models::sceneWorldBossInfo->addEventListener(GlobalEventType::sceneInfo_worldBossKiller, &WorldBossFollowPanel::scheduleRedraw, this);
}

void WorldBossFollowPanel::update() { damageBoard_.setRanking(damagesOf(models::sceneWorldBossInfo->jingYinHearList)); }

CrossBossFollowView::CrossBossFollowView()
    : BossFollowPanel("crossBossFollowView", [this] { update(); }),
      damageBoard_(at<ListView>("rankPanel"), at<Widget>("ownRow"),
                   {.row = {"crossBossItemView", "rankLabel", "nameLabel", "attackLabel"}}),
      bossRows_(at<ListView>("bossPanel"), [](int64_t id) { return make<CrossBossInfoItemView>(static_cast<int>(id)); }) {
  set("desLabel", texts("CrossBossFollowView.text1"));
  set("BossName", texts(Word::none));
  // Both positions are offsets from the right edge, taken from the window width at the time the
  // panel is built.
  at<Widget>("showBtn").x(app().windowSize().w - 38);
  at<Widget>("bossHurtPanel").x(app().windowSize().w - 330);
  onTap("showBtn", [this] { show("bossHurtPanel", !at<Widget>("bossHurtPanel").enabled()); });
  showEventTime({ActivityIconList::CROSSBOSS});
  models::copyCrossBossInfo->addEventListener(GlobalEventType::crossBoss_hurtBossInfo, &CrossBossFollowView::scheduleRedraw, this);
  models::copyCrossBossInfo->addEventListener(GlobalEventType::crossBoss_allBossInfo, &CrossBossFollowView::updateBosses, this);
  sceneInfo().addEventListener(GlobalEventType::scene_targetChange, &CrossBossFollowView::onTargetChange, this);
  // Requested last, when the listeners are in place to receive the result.
  CommonMessageAdder::sendCrossBossAllInfo();
}

void CrossBossFollowView::update() { damageBoard_.setRanking(damagesOf(models::copyCrossBossInfo->hurtInfoList, true)); }

void CrossBossFollowView::updateBosses() {
  std::vector<int64_t> ids;
  // Bosses without a monster template get no row, because CrossBossInfoItemView uses the template
  // without a null check.
  for (auto& [id, boss] : models::copyCrossBossInfo->allBossInfoList)
    if (allTemplates::monsterTemplateList->getTemplate(id)) ids.push_back(id);
  bossRows_.show(ids);
}

void CrossBossFollowView::onTargetChange() {
  auto target = sceneInfo().getCurrentSelectObjInfo();
  // The cast below is valid only for monsters, so this test must come first.
  if (!target || target->getObjType() != SceneObjType::monster) return;
  auto& monster = static_cast<SceneMonsterInfo&>(*target).getTemplate();
  // Choosing no target, an ordinary monster or the same boss again keeps the current board instead
  // of emptying it.
  if (!monster.isBoss || monster.monsterId == bossId_) return;
  bossId_ = monster.monsterId;
  damageBoard_.clear();
  models::copyCrossBossInfo->hurtInfoList.clear();  // otherwise the next redraw would show the previous boss's list again
  CommonMessageAdder::sendCrossBossHurtInfo(bossId_);
  set("BossName", monster.name);
}
