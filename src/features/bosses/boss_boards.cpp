#include "features/bosses/boss_boards.h"

#include <algorithm>

#include "core/events/boss.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/texts.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/static/world/monster_template.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "features/bosses/boss_models.h"
#include "ui/kit/text/wording.h"
#include "world/objects/scene_info.h"
#include "world/objects/scene_monster_info.h"

namespace {
constexpr int REDRAW_EVERY = 120;  // frames

std::vector<Damage> damagesOf(const HeartList& list, bool fromAllServers = false) {
  std::vector<Damage> damages;
  for (auto& [id, one] : list) damages.push_back({id, fromAllServers ? withServer(one.serverId, one.name) : one.name, one.heartHp});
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
    auto& bosses = models::copyCrossBossInfo->allBossInfoList;
    auto boss = bosses.find(monsterId_);
    if (boss == bosses.end()) return;
    auto& monster = *allTemplates::monsterTemplateList->getTemplate(monsterId_);
    bool alive = boss->second.alive != 0;
    set("bossName", monster.name);
    set("rateLabel", alive ? shareText(boss->second.hp, monster.totalHp, 1) : texts("CrossBossInfoItemView.text1"));
    at<Label>("rateLabel").tint(alive ? palette::brightLeaf : palette::brightVermilion);
  }

  int monsterId_;
};
}  // namespace

std::string shareText(int64_t part, int64_t whole, int decimals) {
  if (part <= 0 || whole <= 0) return "0%";
  int64_t unit = decimals == 1 ? 10 : 100;
  constexpr long double MOST = 1e12;  // limits the share, because a boss that heals can receive more damage than its full health
  auto parts = static_cast<int64_t>(std::min(MOST, static_cast<long double>(part) * 100 * unit / whole));
  std::string fraction = std::to_string(unit + parts % unit).substr(1);
  while (fraction.ends_with('0')) fraction.pop_back();
  return std::to_string(parts / unit) + (fraction.empty() ? "" : "." + fraction) + "%";
}

BossFollowPanel::BossFollowPanel(std::string_view layout, std::function<void()> redraw) : CopyFollowPanel(layout) {
  every(REDRAW_EVERY, [this, redraw] {
    if (std::exchange(stale_, false)) redraw();
  });
}

WorldBossFollowPanel2::WorldBossFollowPanel2() : BossFollowPanel("worldBossFollowView2", [this] { update(); }) {
  set("captionLabel", texts("WorldBossFollowPanel2.text1"));
  set("last_label", texts("common.btnlabel75"));
  models::sceneWorldBossInfo->addEventListener(GlobalEventType::sceneInfo_worldBossKiller, &WorldBossFollowPanel2::reported, this);
}

void WorldBossFollowPanel2::update() {
  constexpr size_t ROWS = 5;
  auto& boss = *models::sceneWorldBossInfo;
  auto damages = damagesOf(boss.worldHeartList);
  std::ranges::stable_sort(damages, std::greater(), &Damage::value);
  for (size_t rank = 1; rank <= ROWS; ++rank) {
    bool isTaken = rank <= damages.size();
    set(filled("rank_label%s", rank), isTaken ? std::to_string(rank) : "");
    set(filled("name_label%s", rank), isTaken ? damages[rank - 1].name : "");
    set(filled("fight_label%s", rank), isTaken ? shareText(damages[rank - 1].value, boss.bossHp, 2) : "");
  }
  set("last_label", boss.killerName.empty() ? texts("common.btnlabel75") : boss.killerName);
}

WorldBossFollowPanel::WorldBossFollowPanel()
    : BossFollowPanel("worldBossFollowView", [this] { update(); }), board_(at<ListView>("rank_panel"), at<Widget>("ownRow"), {.rows = 20}) {
  set("btnLabel_Copy0", texts("WorldBossFollowPanel.text1"));
  models::sceneWorldBossInfo->addEventListener(GlobalEventType::sceneInfo_worldBossKiller, &WorldBossFollowPanel::reported, this);
}

void WorldBossFollowPanel::update() { board_.setRanking(damagesOf(models::sceneWorldBossInfo->jingYinHearList)); }

CrossBossFollowView::CrossBossFollowView()
    : BossFollowPanel("crossBossFollowView", [this] { update(); }),
      board_(at<ListView>("rankPanel"), at<Widget>("ownRow"), {.row = {"crossBossItemView", "rankLabel", "nameLabel", "attackLabel"}}),
      bosses_(at<ListView>("bossPanel"), [](int64_t id) { return make<CrossBossInfoItemView>(static_cast<int>(id)); }) {
  set("desLabel", texts("CrossBossFollowView.text1"));
  set("BossName", texts("common.btnlabel75"));
  at<Widget>("showBtn").x(app().windowSize().w - 38);
  at<Widget>("bossHurtPanel").x(app().windowSize().w - 330);
  onTap("showBtn", [this] { show("bossHurtPanel", !at<Widget>("bossHurtPanel").enabled()); });
  showEventTime({ActivityIconList::CROSSBOSS});
  models::copyCrossBossInfo->addEventListener(GlobalEventType::crossBoss_hurtBossInfo, &CrossBossFollowView::reported, this);
  models::copyCrossBossInfo->addEventListener(GlobalEventType::crossBoss_allBossInfo, &CrossBossFollowView::updateBosses, this);
  sceneInfo().addEventListener(GlobalEventType::scene_targetChange, &CrossBossFollowView::targetChanged, this);
  CommonMessageAdder::sendCrossBossAllInfo();
}

void CrossBossFollowView::update() { board_.setRanking(damagesOf(models::copyCrossBossInfo->hurtInfoList, true)); }

void CrossBossFollowView::updateBosses() {
  std::vector<int64_t> ids;
  for (auto& [id, boss] : models::copyCrossBossInfo->allBossInfoList)
    if (allTemplates::monsterTemplateList->getTemplate(id)) ids.push_back(id);
  bosses_.show(ids);
}

void CrossBossFollowView::targetChanged() {
  auto target = sceneInfo().getCurrentSelectObjInfo();
  if (!target || target->getObjType() != SceneObjType::monster) return;
  auto& monster = static_cast<SceneMonsterInfo&>(*target).getTemplate();
  if (!monster.isBoss || std::exchange(bossId_, monster.monsterId) == monster.monsterId) return;
  board_.clear();
  models::copyCrossBossInfo->hurtInfoList.clear();  // otherwise the next redraw would show the previous boss's list again
  CommonMessageAdder::sendCrossBossHurtInfo(bossId_);
  set("BossName", monster.name);
}
