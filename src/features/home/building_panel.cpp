#include "features/home/building_panel.h"

#include "core/notice.h"
#include "core/texts.h"
#include "features/home/home_info.h"

BuildingPanel::BuildingPanel(std::string_view layout, Building building, std::string_view risesText) : PopUp(layout) {
  closeWithScene();
  bool silentAtTop = building == Building::farm || building == Building::smithy;
  bool rises = allTemplates::homeTemplateList->getHallLevel(models::homeInfo->hallLevel, building).has_value();
  if (rises || !silentAtTop) set("nextLabel", nextLevelText(building, risesText));
}

std::string nextLevelText(Building building, std::string_view risesText) {
  auto level = allTemplates::homeTemplateList->getHallLevel(models::homeInfo->hallLevel, building);
  return level ? texts(risesText, *level) : texts("HomePanel.text10");
}
