#include "world/actions/attack_rules.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/copies/copy_bz_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/team_data.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/pk_mode_type.h"
#include "engine/services/socket.h"
#include "world/objects/scene_info.h"

namespace AttackRules {
namespace {

bool isSafe(const SceneObjInfo& who) {
  auto* map = allTemplates::mapTemplateList->getTemplate(globalData.currentMapId);
  return map && map->isInSafeArea(who.getPosition());
}

constexpr const char* GUILD = "scene.attackTips9";
constexpr const char* CAMP = "scene.attackTips10";

// The key of the text that says why the local player may not attack `player`, or nullptr if the attack is allowed.
const char* obstacle(const ScenePlayerInfo& player) {
  int copy = globalData.currentCopyId;
  auto &own = *selfOnMap()->figureInfo, &other = *player.figureInfo;
  if (!CopyRules::canAttackLeague(copy)) return own.uniteId == other.uniteId ? GUILD : nullptr;
  if (CopyRules::isWarState(copy)) return selfOnMap()->warState == player.warState ? CAMP : nullptr;
  if (copy == CopyId::YICHUI) return "scene.attackTips11";
  if (copy > 0) return nullptr;
  if (own.pvpMode == PKmodeType::PEACE || other.pvpMode == PKmodeType::PEACE) return "scene.attackTips12";
  if (own.pvpMode == PKmodeType::TEAM && models::teamData->getPlayer(other.userId)) return "scene.attackTips13";
  if (own.pvpMode == PKmodeType::CLUB && own.uniteId > 0 && own.uniteId == other.uniteId) return GUILD;
  return nullptr;
}

bool allow(const char* why, bool showTips) {
  if (why && showTips) notice().tip(texts(why));
  return !why;
}
}  // namespace

// While the connection is silent, for example in a tunnel, attacks are not allowed: they would be delayed and then all hit at once.
bool selfCanDoAttack() {
  constexpr int64_t SILENCE = 3000;  // ms
  return selfOnMap() && !isSafe(*selfOnMap()) && selfOnMap()->isCanDoAttack() && serverSocket().silence() < SILENCE;
}

bool targetCanBeAttack(const SceneObjInfo& target, bool showTips) {
  if (!sceneInfo().sceneMapList.current() || isSafe(target)) return false;
  switch (target.getObjType()) {
    case SceneObjType::player: return playerCanBeAttack(static_cast<const ScenePlayerInfo&>(target), showTips);
    case SceneObjType::monster: return monsterCanBeAttack(static_cast<const SceneMonsterInfo&>(target), showTips);
  }
  return false;
}

bool playerCanBeAttack(const ScenePlayerInfo& player, bool showTips) {
  if (!selfOnMap() || &player == selfOnMap().get()) return static_cast<bool>(selfOnMap());
  int map = globalData.currentMapId;
  if (!player.isCanBeAttack() || !MapTemplateList::canAttack(map) || !MapTemplateList::canPK(map)) return false;
  return allow(obstacle(player), showTips);
}

bool monsterCanBeAttack(const SceneMonsterInfo& monster, bool showTips) {
  if (!selfOnMap()) return false;
  if (!monster.isCanBeAttack()) return allow("scene.attackTips14", showTips);
  int copy = globalData.currentCopyId;
  if (copy == CopyId::BANGZHAN)
    return allow(monster.getTemplate().monsterId == models::copyBZInfo->selfMonsterId ? "scene.attackTips15" : nullptr, showTips);
  bool camps = copy == CopyId::YUANGU || copy == CopyId::DEFENED;
  return allow(camps && monster.warState == selfOnMap()->warState ? CAMP : nullptr, showTips);
}

bool canChange(int pkMode) {
  auto& player = selfInfo();
  if (pkMode == player.pvpMode) return false;
  if (player.level < NewModuleLevelConfig::pkModeLevel)
    return notice().tip(texts("scene.attackTips16", int{NewModuleLevelConfig::pkModeLevel})), false;
  if (pkMode == PKmodeType::PEACE) return selfOnMap() && allow(selfOnMap()->stateInfo.getIsFight() ? "scene.attackTips18" : nullptr, true);
  // Also asks teamData, because joining a team changes player.teamId only on the next map.
  bool inTeam = player.teamId != 0 || models::teamData->teamId != 0;
  return allow(pkMode == PKmodeType::TEAM && !inTeam ? "scene.attackTips19" : nullptr, true);
}

}  // namespace AttackRules
