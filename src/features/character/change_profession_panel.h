#pragma once
// Changes the hero's career, which costs a career card from the bag. The server then ends the connection.

#include "data/static/hero/career_type.h"
#include "ui/kit/windows/pop_up.h"

class ChangeProfessionPanel : public PopUp {
 public:
  ChangeProfessionPanel();

 private:
  void setCareer(int career);
  void changeCareer();

  int selectCareer_ = CareerType::career1;
};
