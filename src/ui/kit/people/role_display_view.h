#pragma once
// Shows a player's figure between the ten worn pieces of equipment, in 380 x 514 points. Changes are shown only for the local player:
//   put<RoleDisplayView>("rolePanel", RoleDisplayView::Player::own(GoodsInfoTester::goodsDisboard));
#include <array>
#include <functional>
#include <map>

#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/equip_strength_info.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/player_info.h"
#include "ui/kit/view.h"

class BaggageEquipGrid;

class RoleDisplayView : public View {
 public:
  // The equipment and the gems must outlive the view.
  struct Player {
    Ref<FigurePlayerInfo> info;
    const std::map<int, Ref<GoodsInfo>>& equipment;  // by position
    const BaoshiInfo& gems;
    Ref<FashionInfo> fashion;
    Ref<FootPrintInfo> footPrints;
    std::function<void(const Ref<GoodsInfo>& piece)> takeOff = {};  // called for a double tap on a piece
    static Player own(std::function<void(const Ref<GoodsInfo>& piece)> takeOff);
  };
  explicit RoleDisplayView(Player player, std::string_view background = "outPic/role_bg.png");

  void hideName();  // also hides the buttons that change name and career
  void hideVip();

 private:
  void addCells();
  void addFigure();
  void addButtons();
  void followOwnPlayer();
  void updateEquips();
  void updateGems();
  void updateCombat();
  void updateVip();
  void updateLook();
  void showVipTip();
  void showVipPrivileges();

  Player player_;
  EquipStrengthInfo strength_;
  std::array<BaggageEquipGrid*, BaoshiInfo::EQUIPMENT_SLOT_COUNT> cells_{};
  Ref<CharacterInfo> look_ = make<CharacterInfo>();  // copy of the player's appearance, without the mount
};
