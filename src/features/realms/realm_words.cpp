#include "features/realms/realm_words.h"

#include <algorithm>

#include "core/texts.h"
#include "core/words.h"
#include "data/static/copies/sky_dream_land_template.h"

std::string realmName(int hard, int number) {
  hard = std::clamp(hard, 1, SkyDreamLandTemplateInfo::MAX_DIFFICULTY);
  return formatText("%s(%s)", texts(formatText("SkyDreamLandFollowPanel.text%s", hard)), number);
}

std::string combatLimitText(int combat) {
  constexpr int COMBAT_UNIT = 10000;
  combat = std::max(0, combat);
  std::string fraction = std::to_string(COMBAT_UNIT + combat % COMBAT_UNIT).substr(1);
  while (fraction.ends_with('0')) fraction.pop_back();
  return std::to_string(combat / COMBAT_UNIT) + (fraction.empty() ? "" : "." + fraction) + texts(Word::tenThousand);
}
