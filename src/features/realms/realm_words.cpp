#include "features/realms/realm_words.h"

#include <algorithm>

#include "core/texts.h"
#include "data/static/copies/sky_dream_land_template.h"

std::string realmName(int hard, int number) {
  hard = std::clamp(hard, 1, SkyDreamLandTemplateInfo::HARDEST);
  return format("%s(%s)", texts("SkyDreamLandFollowPanel.text" + std::to_string(hard)), number);
}
