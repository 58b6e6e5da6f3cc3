#pragma once
// Changes the hero's name, which costs a rename card.

#include "ui/kit/windows/pop_up.h"

class RenamePanel : public PopUp {
 public:
  RenamePanel();

 private:
  void showRenameCards();
  void rename();
};
