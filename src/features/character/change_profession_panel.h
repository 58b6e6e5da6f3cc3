#pragma once
// Another career, for a card. The server ends the connection when it is done.

#include "data/static/hero/career_type.h"
#include "ui/kit/windows/pop_up.h"

class ChangeProfessionPanel : public PopUp {
 public:
  ChangeProfessionPanel();

 private:
  void setCareer(int career);
  void change();

  int selectCareer_ = CareerType::career1;
};
