#pragma once
// Whom the own player may attack, and when. Rules of the map and of the copy hold before those of the fight mode.

class SceneMonsterInfo;
class SceneObjInfo;
class ScenePlayerInfo;

namespace AttackRules {

bool selfCanDoAttack();
bool targetCanBeAttack(const SceneObjInfo& target, bool showTips = false);
bool playerCanBeAttack(const ScenePlayerInfo& player, bool showTips = false);
bool monsterCanBeAttack(const SceneMonsterInfo& monster, bool showTips = false);
bool canChange(int pkMode);  // tells the player why not

}  // namespace AttackRules
