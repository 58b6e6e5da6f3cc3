#pragma once
// The menus over the map, with the pad, the chat strip and the experience bar.
//
// The corner at the lower right belongs to the skill bar in the field and to the main column in town. The menu row comes out of
// the right edge; while it is out, the chat's lines stand above it and the chat's button at the left edge.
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
  void makeRoomForTarget(bool shown) { topBtns_->makeRoomForTarget(shown); }

 private:
  void unfoldMenu(bool out);  // or fold it: by the event, which what lies in its way hears too
  void showMainMenuBtn(bool out);
  void closeMenu() { unfoldMenu(false); }
  void showSkillBtn(bool shown);  // the skill bar needs the corner
  void showRightBtn(bool shown);  // not in copies
  void updateExpBar();
  void levelUpdate();
  void updateIcons();
  void watchCompanions();
  void turnMenuBtn();
  void attach(Node& child, bool shown, int z = 0);

  Ref<MainMenuControllPad> pad_ = make<MainMenuControllPad>();
  Ref<MainMenuChatPanel> chatPanel_ = make<MainMenuChatPanel>();
  Point chatBtnHome_ = chatPanel_->at<Widget>("chatBtn").position();
  Ref<View> expBar_ = make<View>("expBarView");
  Ref<PkBtn> pkBtn_ = make<PkBtn>();
  Ref<MapBtn> mapBtn_ = make<MapBtn>();
  Ref<IconRow> mainBtns_ = make<IconRow>(Point{0, 80}), menuBtns_ = make<IconRow>(Point{-80, 0});
  Ref<TopIcons> topBtns_ = make<TopIcons>();
  Ref<OpenTipView> openTip_ = make<OpenTipView>();
  std::array<int, 8> companionStages_{};  // that the icons show
  MenuIconList mainIcons_ = mainColumnIcons([this] { unfoldMenu(!globalData.isShowMainmenuBtn); }), menuIcons_ = menuRowIcons();
};
