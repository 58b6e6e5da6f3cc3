/*
 * Turns a realm's numbers into the texts that players read.
 */
#include "features/realms/realm_words.h"

#include <algorithm>

#include "core/texts.h"
#include "data/static/copies/sky_dream_land_template.h"

std::string realmName(int hard, int number) {
  // There are texts for difficulties 1 to MAX_DIFFICULTY only, so 0 is named like 1.
  hard = std::clamp(hard, 1, SkyDreamLandTemplateInfo::MAX_DIFFICULTY);
  return formatText("%s(%s)", texts(formatText("SkyDreamLandFollowPanel.text%s", hard)), number);
}

std::string combatLimitText(int combat) { return amountText(std::max(0, combat), ALL_DECIMALS, Shorten::always); }
