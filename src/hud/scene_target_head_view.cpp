/*
 * Shows the portrait, name, level and health of a targeted player or boss. setTarget decides
 * whether the target qualifies, subscribes to its events and draws it once; after that the events
 * redraw it. The target is held weakly, so the update methods check that it still exists.
 */
#include "hud/scene_target_head_view.h"

#include <algorithm>
#include <cmath>

#include "core/events/player.h"
#include "core/events/scene.h"
#include "data/static/hero/career_type.h"
#include "data/static/world/monster_template.h"
#include "ui/menus/player_menu.h"
#include "world/objects/scene_info.h"

namespace {

SceneAttackableInfo* asFighter(SceneObjInfo* target) { return dynamic_cast<SceneAttackableInfo*>(target); }
SceneMonsterInfo* asBoss(SceneObjInfo* target) {
  // The cast of a null target gives null, so clearing the target needs no special case.
  auto* monster = dynamic_cast<SceneMonsterInfo*>(target);
  bool isBoss = monster && monster->getTemplate().isBoss;
  return isBoss ? monster : nullptr;
}
ScenePlayerInfo* asPlayer(SceneObjInfo* target) { return dynamic_cast<ScenePlayerInfo*>(target); }
}  // namespace

SceneTargetHeadView::SceneTargetHeadView() : View("targetIcon") {
  // Remembers the position because the tap handler receives none, and the menu opens there.
  at<Widget>("frame").onTouch([this](const Touch& touch) { touchStart_ = touch.start; });
  onTap("frame", [this] { showMenu(); });
}

bool SceneTargetHeadView::setTarget(SceneObjInfo* target) {
  bool isBoss = asBoss(target);
  if (!isBoss && !asPlayer(target)) target = nullptr;  // ordinary monsters and NPCs have no portrait
  // Listeners on a former target are not removed here, so its events can still arrive. They redraw
  // the current target or, without one, do nothing.
  target_ = target;
  if (!target) return false;
  target->addEventListener(GlobalEventType::sceneInfo_hpUpdate, &SceneTargetHeadView::updateHP, this);
  target->addEventListener(GlobalEventType::sceneInfo_levelUp, &SceneTargetHeadView::updateNameAndLevel, this);
  if (!isBoss)
    asPlayer(target)->figureInfo->addEventListener(GlobalEventType::playerInfo_changeNick, &SceneTargetHeadView::updateNameAndLevel, this);
  showFrame("headIcon", CareerType::getHeadPath(isBoss ? CareerType::BOSS_HEAD : asPlayer(target)->getCareer()));
  show("normal_Panel", !isBoss);
  show("boss_Panel", isBoss);
  updateNameAndLevel();
  updateHP();
  return true;
}

void SceneTargetHeadView::updateNameAndLevel() {
  if (!target_) return;
  set("levelLabel", target_->getLevel());
  set("nameLabel", target_->getName());
}

// The health of a boss is shown in three bars: each stands for a third, and the first one, for the topmost third, empties first.
void SceneTargetHeadView::updateHP() {
  if (!target_) return;
  auto& target = *asFighter(target_.get());
  float percent =
      target.getTotalHp() > 0 ? 100.0f * static_cast<float>(target.getCurrentHp()) / static_cast<float>(target.getTotalHp()) : 0;
  // Rounded down, so 99.9 percent is shown as 99.
  if (!asBoss(&target)) return showPercent("normal_Panel/hpBar", std::floor(percent));
  // At 50 percent two bars are left: the first is empty, the second shows (50 - 34) * 3 = 48, and
  // the third is full.
  constexpr float BAR_STARTS[] = {67, 34, 0};
  int barsLeft = 1;
  if (percent >= BAR_STARTS[1]) barsLeft = 2;
  if (percent >= BAR_STARTS[0]) barsLeft = 3;
  for (int bar = 1; bar <= 3; ++bar) {
    // The bars below the current one are set to 100 directly. At 67 percent the formula would give
    // the second bar just 99.
    bool isFull = bar > 4 - barsLeft;
    float barPercent = std::clamp(std::floor((percent - BAR_STARTS[bar - 1]) * 3), 0.0f, 100.0f);
    showPercent("hpBar" + std::to_string(bar), isFull ? 100 : barPercent);
  }
  set("numLabel", "X", barsLeft);
}

void SceneTargetHeadView::showMenu() {
  // A boss has a portrait but no menu; the cast gives null for it and for a vanished target.
  if (auto* target = asPlayer(target_.get())) playerMenu().show(target->figureInfo, touchStart_);
}
