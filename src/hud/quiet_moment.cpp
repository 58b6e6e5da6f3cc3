/*
 * Decides from the place, the open layers and the hero's surroundings whether an unasked window
 * would disturb. The general conditions come first; only then are rivals and monsters searched by
 * distance.
 */
#include "hud/quiet_moment.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"
#include "world/objects/scene_info.h"

namespace {
// The limit itself is outside: an enemy at 299 disturbs, one at exactly 300 does not.
constexpr float DANGER_RADIUS = 300;

bool isRivalNear(Point position) {
  auto rival = sceneInfo().scenePlayerList.getNearlyCanattackPlayer(position);
  return rival && distance(rival->getPosition(), position) < DANGER_RADIUS;
}

bool isMonsterNear(const ScenePlayerInfo& hero) {
  bool isOnAutoFight = hero.stateInfo.getAfk();
  return std::ranges::any_of(sceneInfo().sceneMonsterList.getMonsters(), [&](auto& record) {
    auto& monster = *record.second;
    auto& row = monster.getTemplate();
    bool isEnemy = row.canBeSelect() && sceneInfo().rules.monsterCanBeAttack(monster);
    return isEnemy && (row.isBoss || !isOnAutoFight) && distance(monster.getPosition(), hero.getPosition()) < DANGER_RADIUS;
  });
}
}  // namespace

bool isQuietMoment() {
  bool isBossPlace = isInCopy() || MapTemplateList::isBossMap(globalData.currentMapId);
  if (isBossPlace || LoadingView::isShown() || !layers().mayInterrupt()) return false;
  // Without a hero there is no position to measure from, so this counts as quiet and the tests
  // that dereference him are skipped.
  return !selfOnMap() || (!isRivalNear(selfOnMap()->getPosition()) && !isMonsterNear(*selfOnMap()));
}
