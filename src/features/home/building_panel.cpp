/*
 * Works out from the hall's current level when a building next rises, and writes it into the
 * building's window.
 */
#include "features/home/building_panel.h"

#include "core/texts.h"
#include "features/home/home_info.h"

BuildingPanel::BuildingPanel(std::string_view layout, Building building, std::string_view riseTextKey) : PopUp(layout) {
  closeOnMapChange();
  bool isSilentAtTop = building == Building::farm || building == Building::smithy;
  bool canRise = allTemplates::homeTemplateList->getHallLevel(models::homeInfo->hallLevel, building).has_value();
  // With no rise left, farm and smithy leave the label alone, while other buildings show the fixed
  // text from nextLevelText.
  if (canRise || !isSilentAtTop) set("nextLabel", nextLevelText(building, riseTextKey));
}

std::string nextLevelText(Building building, std::string_view riseTextKey) {
  auto level = allTemplates::homeTemplateList->getHallLevel(models::homeInfo->hallLevel, building);
  return level ? texts(riseTextKey, *level) : texts("HomePanel.text10");
}
