// The pop-up with three gift packs, each for buying a certain amount of gold in a server's first week.
#pragma once
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/pop_up.h"

struct NewServerGiftTemplateInfo;

class NewServerGiftView : public PopUp {
 public:
  NewServerGiftView();

 private:
  const NewServerGiftTemplateInfo& selectedPack() const { return *packs_[selected_ - 1]; }
  void addTabs();
  void startCountDown();
  void setSelectView(int number);  // counted from 1
  void showFigure();
  void updateChargeBtn();
  void newServerGiftUpdate();
  void claimOrRecharge();

  std::vector<const NewServerGiftTemplateInfo*> packs_;
  int selected_ = 0;
  CountDownLabel timeLeft_;
};
