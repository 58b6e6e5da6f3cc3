#pragma once
// Whom the local player may attack, and when. The rules of the map and of the dungeon take precedence over the fight mode.

class SceneMonsterInfo;
class SceneObjInfo;
class ScenePlayerInfo;

namespace AttackRules {

bool selfCanDoAttack();
bool targetCanBeAttack(const SceneObjInfo& target, bool showTips = false);
bool playerCanBeAttack(const ScenePlayerInfo& player, bool showTips = false);
bool monsterCanBeAttack(const SceneMonsterInfo& monster, bool showTips = false);
bool canChange(int pkMode);  // whether the fight mode may be changed; if not, tells the player why

}  // namespace AttackRules
