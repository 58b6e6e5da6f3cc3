/*
 * Decides whether the local player may attack now, which targets are allowed, and whether the
 * fight mode may change. targetCanBeAttack tests the map and the safe area, then passes the target
 * on by type to the check for players or monsters. Those two can also be called directly, but then
 * the target's safe area is not tested. Refusals that have a text go through allowUnless, which
 * shows it only on request. selfCanDoAttack concerns the attacker alone, and the target checks do
 * not call it.
 */
#include "world/actions/attack_rules.h"

#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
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

bool isInSafeArea(const SceneObjInfo& object) {
  // Without a template for the current map, no position counts as safe.
  auto* map = allTemplates::mapTemplateList->getTemplate(globalData.currentMapId);
  return map && map->isInSafeArea(object.getPosition());
}

constexpr const char* SAME_GUILD_TIP = "scene.attackTips9";
constexpr const char* SAME_CAMP_TIP = "scene.attackTips10";

// The key of the text that says why the local player may not attack `player`, or nullptr if the attack is allowed.
const char* playerAttackRefusal(const ScenePlayerInfo& player) {
  // The order matters, because the first rule that applies decides. In a copy ruled by guild or by
  // warState, the return also skips the fight modes, so PEACE protects nobody there.
  int copy = globalData.currentCopyId;
  auto &self = *selfOnMap()->figureInfo, &opponent = *player.figureInfo;
  if (!CopyRules::canAttackLeague(copy)) return self.uniteId == opponent.uniteId ? SAME_GUILD_TIP : nullptr;
  if (CopyRules::isWarState(copy)) return selfOnMap()->warState == player.warState ? SAME_CAMP_TIP : nullptr;
  if (CopyRules::has(copy, CopyRules::NoPlayerFights)) return Word::noFightsHere;
  // The fight modes below count only outside copies.
  if (isInCopy()) return nullptr;
  // Peace on either side is enough to forbid the attack.
  if (self.pvpMode == PKmodeType::PEACE || opponent.pvpMode == PKmodeType::PEACE) return "scene.attackTips12";
  if (self.pvpMode == PKmodeType::TEAM && models::teamData->getPlayer(opponent.userId)) return "scene.attackTips13";
  // Players whose uniteId is 0 do not count as members of the same guild here.
  if (self.pvpMode == PKmodeType::CLUB && self.uniteId > 0 && self.uniteId == opponent.uniteId) return SAME_GUILD_TIP;
  return nullptr;
}

bool allowUnless(const char* refusalKey, bool showTips) {
  // showTips affects only the message, not the result, so a search for targets can ask silently.
  if (refusalKey && showTips) notice().showTip(texts(refusalKey));
  return !refusalKey;
}
}  // namespace

// While the connection is silent, for example in a tunnel, attacks are not allowed: they would be delayed and then all hit at once.
bool selfCanDoAttack() {
  constexpr int64_t MAX_SILENCE_MS = 3000;
  // selfOnMap() comes first because the later tests dereference it. A silence of 2999 ms still
  // allows attacks, 3000 ms does not.
  return selfOnMap() && !isInSafeArea(*selfOnMap()) && selfOnMap()->isCanDoAttack() && serverSocket().silenceMs() < MAX_SILENCE_MS;
}

bool targetCanBeAttack(const SceneObjInfo& target, bool showTips) {
  // These refusals have no text, so the player sees no message even with showTips.
  if (!sceneInfo().sceneMapList.current() || isInSafeArea(target)) return false;
  switch (target.getObjType()) {
    case SceneObjType::player: return playerCanBeAttack(static_cast<const ScenePlayerInfo&>(target), showTips);
    case SceneObjType::monster: return monsterCanBeAttack(static_cast<const SceneMonsterInfo&>(target), showTips);
    default: return false;
  }
}

bool playerCanBeAttack(const ScenePlayerInfo& player, bool showTips) {
  if (!selfOnMap()) return false;
  // The local player passes as a target before any rule on fights is asked.
  if (&player == selfOnMap().get()) return true;
  int map = globalData.currentMapId;
  if (!player.isCanBeAttack() || !MapTemplateList::canAttack(map) || !MapTemplateList::canPK(map)) return false;
  return allowUnless(playerAttackRefusal(player), showTips);
}

bool monsterCanBeAttack(const SceneMonsterInfo& monster, bool showTips) {
  if (!selfOnMap()) return false;
  if (!monster.isCanBeAttack()) return allowUnless("scene.attackTips14", showTips);
  int copy = globalData.currentCopyId;
  // Here only the guild's own guard is spared. Both outcomes return, so the camps below are not
  // compared in such a copy.
  if (CopyRules::has(copy, CopyRules::GuildsOwnMonsters)) {
    bool isOwnGuard = monster.getTemplate().monsterId == models::copyBZInfo->selfMonsterId;
    return allowUnless(isOwnGuard ? "scene.attackTips15" : nullptr, showTips);
  }
  // The same warState protects a monster only where the copy gives monsters camps; elsewhere equal
  // values mean nothing.
  bool isAlly = CopyRules::has(copy, CopyRules::MonstersHaveCamps) && monster.warState == selfOnMap()->warState;
  return allowUnless(isAlly ? SAME_CAMP_TIP : nullptr, showTips);
}

bool canChange(int pkMode) {
  auto& player = selfInfo();
  // Choosing the current mode again is refused without a message.
  if (pkMode == player.pvpMode) return false;
  if (player.level < NewModuleLevelConfig::pkModeLevel) {
    notice().showTip(texts("scene.attackTips16", int{NewModuleLevelConfig::pkModeLevel}));
    return false;
  }
  // Changing to PEACE is refused during a fight, so nobody can escape one that way. Without a
  // figure on the map it is refused silently.
  if (pkMode == PKmodeType::PEACE)
    return selfOnMap() && allowUnless(selfOnMap()->stateInfo.getIsFight() ? "scene.attackTips18" : nullptr, true);
  // Also asks teamData, because joining a team changes player.teamId only on the next map.
  bool inTeam = player.teamId != 0 || models::teamData->teamId != 0;
  // Only TEAM has a condition of its own; the remaining modes are allowed once the level is
  // reached.
  bool lacksTeam = pkMode == PKmodeType::TEAM && !inTeam;
  return allowUnless(lacksTeam ? "scene.attackTips19" : nullptr, true);
}

}  // namespace AttackRules
