#include "ui/menus/close_main_menu.h"

#include "core/events/hud.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "data/static/world/map_template.h"

void closeMainMenu() {
  if (globalData.isShowMainmenuBtn) bus().dispatch(GlobalEventType::scene_showMainMenuBtn, false);
  bool inField = globalData.currentCopyId <= 0 && globalData.currentMapId != MapTemplateList::CITY_MAPID;
  if (inField && !globalData.isShowSkillBtn) bus().dispatch(GlobalEventType::scene_showSkillBtn, true);
}
