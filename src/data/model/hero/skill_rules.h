#pragma once
#include <string>

struct SkillTemplateInfo;

// What the client offers of the own player's skills. The server decides.
namespace SkillUtils {
std::string obstacleTo(const SkillTemplateInfo& skill);  // to learning it, or to its next level, in words; "" = none
bool skillUpgradeCheck();                                // can any skill that the player has be raised?
void levelUpCheck();                                     // asks for the next skill of the career that the level allows
}  // namespace SkillUtils
