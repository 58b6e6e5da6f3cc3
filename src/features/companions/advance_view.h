#pragma once
// Advances a companion to its next stage: a button that repeats attempts until one succeeds, the items for it, and the wish value. Failed
// attempts add to the wish value, and when it is full, the companion advances.
#include "data/model/companions/companions.h"
#include "features/companions/zhufu_panel.h"
#include "ui/kit/controls/auto_run.h"
#include "ui/kit/windows/panel_slot.h"

struct ShopGoodsTemplateInfo;

class AdvanceView : public View {
 public:
  static constexpr int ATTEMPT_INTERVAL_FRAMES = 21;

  explicit AdvanceView(Companion& companion);

 private:
  void onSceneChange(bool onScene) override;
  void showLimits();  // says whether the player's level is too low or the last stage is reached
  void stageUpdate();
  void showWish();
  void showItems();
  void showItemsPrice();
  const ShopGoodsTemplateInfo* findOffer() const;  // what the shop asks for one of the items; nullptr if it does not sell them
  int needNum() const;

  void toggleAdvancing();
  void startAuto();
  bool requestAttempt();
  void offerAutoBuy();
  void useOrBuyWishCard();

  Companion& companion_;
  int previousWish_;
  AutoRun attempts_;
  ScreenPanelSlot<ZhufuPanel> wishPopUp_{*this};
};
