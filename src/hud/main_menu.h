#pragma once
// The menus over the map, with the virtual joystick, the chat strip and the experience bar.
//
// The lower right corner contains the skill bar in the field and the main column of icons in town. The menu row slides in from the right
// edge. While it is shown, the chat strip moves up, and the chat button moves to the left edge.
#include "core/global_data.h"
#include "hud/icons/icon_row.h"
#include "hud/icons/open_tip_view.h"
#include "hud/icons/top_icons.h"
#include "hud/main_menu_chat_panel.h"
#include "hud/main_menu_controll_pad.h"
#include "hud/map_btn.h"
#include "hud/pk_btn.h"

class MainMenu : public Widget {
 public:
  MainMenu();

 private:
  void openMenuRow(bool open);  // shows or hides the menu row through an event, because other widgets must make room for it
  void showMainMenuBtn(bool open);
  void closeMenu() { openMenuRow(false); }
  void showSkillBtn(bool shown);  // hides the main column, because the skill bar is in the same corner
  void showRightBtn(bool shown);  // they are hidden in dungeons
  void updateExpBar();
  void levelUpdate();
  void updateIcons();
  void checkCompanions();
  void updateMenuButton();
  void attach(Node& child, bool shown, int z = 0);

  Ref<MainMenuControllPad> pad_ = make<MainMenuControllPad>();
  Ref<MainMenuChatPanel> chatPanel_ = make<MainMenuChatPanel>();
  Point chatBtnPosition_ = chatPanel_->at<Widget>("chatBtn").position();
  Ref<View> expBar_ = make<View>("expBarView");
  Ref<PkBtn> pkBtn_ = make<PkBtn>();
  Ref<MapBtn> mapBtn_ = make<MapBtn>();
  Ref<IconRow> mainBtns_ = make<IconRow>(Point{0, 80}), menuBtns_ = make<IconRow>(Point{-80, 0});
  Ref<TopIcons> topBtns_ = make<TopIcons>();
  Ref<OpenTipView> openTip_ = make<OpenTipView>();
  std::array<int, 8> companionStages_{};  // the companions' stages at the latest update of the icons
  MenuIconList mainIcons_ = mainColumnIcons([this] { openMenuRow(!globalData.isShowMainmenuBtn); });
  MenuIconList menuIcons_ = menuRowIcons();
};
