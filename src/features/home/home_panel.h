#pragma once
// Shows a home: the player's own, or that of a friend whom the player visits. The windows of the buildings close with this page.
#include <optional>

#include "features/home/demon_panel.h"
#include "features/home/factory_exchange_panel.h"
#include "features/home/farm_panel.h"
#include "features/home/hall_panels.h"
#include "features/home/tie_jiang_panel.h"
#include "features/home/wish_panel.h"
#include "ui/kit/windows/base_panel.h"

class HomePanel : public BasePanel {
 public:
  HomePanel();
  void showFriendListPanel(const std::vector<int64_t>& friends) { friendList_.open(friends); }
  void showWishAwardPanel(int pool);

 private:
  void friendInfoUpdate(const HomeRecord& home);
  void updateView();
  void showOwnTree();
  void onTapTree();
  const char* findHelpObstacle() const;  // text key of the reason why the friend's tree cannot be watered; nullptr if it can
  void helpFriends();
  void openBuilding(Building building);
  template <Building BUILDING>
  void openOwnBuilding();
  void tick();

  std::optional<HomeRecord> visited_;
  CountDownLabel nextWateringCountDown_;
  int tickCount_ = 0;
  ScreenPanelSlot<HomeLevelUpPanel> levelUp_{*this};
  ScreenPanelSlot<HomeFriendListPanel> friendList_{*this};
  ScreenPanelSlot<FarmPanel> farm_{*this};
  ScreenPanelSlot<TieJiangPanel> smithy_{*this};
  ScreenPanelSlot<FactoryExchangePanel> factory_{*this};
  ScreenPanelSlot<DemonPanel> tower_{*this};
  ScreenPanelSlot<WishPanel> pool_{*this};
};
