/*
 * Dispatches the events for the menu row and the skill bar only while the flags in globalData
 * differ from the wanted state.
 */
#include "ui/menus/close_main_menu.h"

#include "core/events/hud.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "data/static/world/map_template.h"

void closeMainMenu() {
  if (globalData.isShowMainmenuBtn) bus().dispatch(GlobalEventType::scene_showMainMenuBtn, false);
  if (!isInCopy() && !inTown() && !globalData.isShowSkillBtn) bus().dispatch(GlobalEventType::scene_showSkillBtn, true);
}
