#pragma once
// A report to the game masters. Its text stays until the server has taken it, also while the page is closed.

#include "core/count_down.h"
#include "features/support/support_page.h"
#include "ui/kit/controls/one_choice.h"

class GMPanel : public SupportPage {
 public:
  GMPanel();

 private:
  void send();
  void sendComplete(int result);

  OneChoice kind_;
  bool awaited_ = false;  // the answer to a report
  CountDown patience_;
};
