#pragma once

struct SkillTemplateInfo;

// What the client offers of the own player's skills. The server decides.
namespace SkillUtils {
bool checkCanUpgrade(const SkillTemplateInfo& skill, bool showTip = false);  // learn it, or raise it by a level
bool skillUpgradeCheck();                                                    // can any skill that the player has be raised?
void levelUpCheck();                                                         // asks for the next skill of the career that the level allows
}  // namespace SkillUtils
