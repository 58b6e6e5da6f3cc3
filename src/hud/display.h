#pragma once
// The HUD. It is created when the first hero enters the world, and kept from then on. Its widgets observe the models themselves. This class
// arranges them and tells them about the target and the local player's state.
#include "hud/buff_panel.h"
#include "hud/icons/activity_icon_view.h"
#include "hud/icons/daily_windows.h"
#include "hud/main_menu.h"
#include "hud/map_enter_controller.h"
#include "hud/quick_icon_container.h"
#include "hud/scene_relive_panel.h"
#include "hud/scene_self_head_view.h"
#include "hud/scene_skill_panel.h"
#include "hud/scene_target_head_view.h"
#include "hud/scene_task_panel.h"
#include "ui/kit/windows/panel_slot.h"

class Display : public Owner {  // the instance is globalManager.display
 public:
  Ref<SceneSelfHeadView> selfHeadView = make<SceneSelfHeadView>();
  Ref<SceneTargetHeadView> targetHeadView = make<SceneTargetHeadView>();
  Ref<SceneSkillPanel> skillPanel = make<SceneSkillPanel>();
  Ref<SceneTaskPanel> taskFollowView = make<SceneTaskPanel>();
  Ref<BuffPanel> buffPanel = make<BuffPanel>();
  Ref<MainMenu> mainMenu = make<MainMenu>();
  Ref<ActivityIconView> activityIconsView = make<ActivityIconView>();
  Ref<QuickIconContainer> quickIconContainer = make<QuickIconContainer>();
  MapEnterController mapEnterController{*this};

  Display();
  ~Display();
  void showHeadView(bool shown);  // shows or hides the player's portrait, which the duel replaces by its own
  void showTasks(bool shown);

 private:
  void showBuffPanel();
  void showSkillBtn(bool shown);
  void changeTargetInfo();
  void onSelfAdded();
  void clientStateUpdate();
  void showRelivePanel();
  void leaveMap();
  PanelSlot<SceneRelivePanel> relivePanel_;
  int deadFrames_ = 0;  // for which the player has been dead in a finished dungeon without a window open
  DailyWindows dailyWindows_;
};
