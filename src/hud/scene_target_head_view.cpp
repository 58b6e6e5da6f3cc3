#include "hud/scene_target_head_view.h"

#include <algorithm>
#include <cmath>

#include "core/events/player.h"
#include "core/events/scene.h"
#include "data/static/hero/career_type.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/text/wording.h"
#include "ui/menus/player_menu.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int BOSS_HEAD = 102;

SceneAttackableInfo* fighter(SceneObjInfo* target) { return dynamic_cast<SceneAttackableInfo*>(target); }
SceneMonsterInfo* boss(SceneObjInfo* target) {
  auto* monster = dynamic_cast<SceneMonsterInfo*>(target);
  return monster && monster->getTemplate().isBoss ? monster : nullptr;
}
ScenePlayerInfo* player(SceneObjInfo* target) { return dynamic_cast<ScenePlayerInfo*>(target); }
}  // namespace

SceneTargetHeadView::SceneTargetHeadView() : View("targetIcon") {
  at<Widget>("headIcon").onTouch([this](const Touch& touch) { touched_ = touch.start; });
  onTap("headIcon", [this] { showMenu(); });
}

bool SceneTargetHeadView::setTarget(SceneObjInfo* target) {
  bool isBoss = boss(target);
  if (!isBoss && !player(target)) target = nullptr;  // ordinary monsters and NPCs have no portrait
  target_ = target;
  if (!target) return false;
  target->addEventListener(GlobalEventType::sceneInfo_hpUpdate, &SceneTargetHeadView::updateHP, this);
  target->addEventListener(GlobalEventType::sceneInfo_levelUp, &SceneTargetHeadView::updateWho, this);
  if (!isBoss) player(target)->figureInfo->addEventListener(GlobalEventType::playerInfo_changeNick, &SceneTargetHeadView::updateWho, this);
  frame("headIcon", CareerType::getHeadPath(isBoss ? BOSS_HEAD : player(target)->getCareer()));
  show("normal_Panel", !isBoss);
  show("boss_Panel", isBoss);
  updateWho();
  updateHP();
  return true;
}

void SceneTargetHeadView::updateWho() {
  if (!target_) return;
  set("levelLabel", target_->getLevel());
  set("nameLabel", target_->getName());
}

// The health of a boss is shown in three bars: each stands for a third, and the first one, for the topmost third, empties first.
void SceneTargetHeadView::updateHP() {
  if (!target_) return;
  auto& target = *fighter(target_.get());
  float left = target.getTotalHp() > 0 ? 100.0f * static_cast<float>(target.getCurrentHp()) / static_cast<float>(target.getTotalHp()) : 0;
  if (!boss(&target)) return percent("normal_Panel/hpBar", std::floor(left));
  constexpr float THIRDS[] = {67, 34, 0};
  int bars = left >= THIRDS[0] ? 3 : left >= THIRDS[1] ? 2 : 1;
  for (int bar = 1; bar <= 3; ++bar)
    percent("hpBar" + std::to_string(bar), bar > 4 - bars ? 100 : std::clamp(std::floor((left - THIRDS[bar - 1]) * 3), 0.0f, 100.0f));
  set("numLabel", withCount("", bars));
}

void SceneTargetHeadView::showMenu() {
  if (auto* target = player(target_.get())) playerMenu().show(target->figureInfo, touched_);
}
