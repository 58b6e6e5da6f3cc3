#pragma once
#include <string>

struct SkillTemplateInfo;

// Which skills the client offers to learn or upgrade. The server makes the final decision.
namespace SkillUtils {
std::string findSkillObstacle(const SkillTemplateInfo& skill);  // why the skill cannot be learned or upgraded now, as text; "" if it can
bool skillUpgradeCheck();
void levelUpCheck();  // requests the next career skill that the player's level allows
}  // namespace SkillUtils
