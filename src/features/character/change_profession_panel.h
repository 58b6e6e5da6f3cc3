#pragma once
// Changes the hero's career, which costs a career card from the bag. The server then ends the connection.

#include "core/career.h"
#include "data/static/hero/career_type.h"
#include "ui/kit/windows/pop_up.h"

class ChangeProfessionPanel : public PopUp {
 public:
  ChangeProfessionPanel();

 private:
  void setCareer(Career career);
  void changeCareer();

  Career selectCareer_ = CareerType::career1;
};
