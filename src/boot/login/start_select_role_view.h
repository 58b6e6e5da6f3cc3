#pragma once
// The login screen on which the player picks one of the account's heroes on the chosen server.
#include "boot/login/start_info.h"
#include "ui/kit/view.h"

class CareerFigure;
class StartController;

class StartSelectRoleItem : public View {
 public:
  StartSelectRoleItem(const StartInfo::Role& role, std::function<void()> chosen);
  void setSelected(bool selected);
};

class StartSelectRoleView : public View {
 public:
  explicit StartSelectRoleView(StartController& controller);
  void setData();  // shows the list of heroes that the server has sent

 private:
  void setSelected(size_t index);
  void enter();

  StartController& controller_;
  CareerFigure& character_;
  std::vector<StartSelectRoleItem*> itemList_;
  size_t selectedIndex_ = 0;
};
