#pragma once
// A report to the game masters. Its text is kept until the server has accepted it, even while the page is closed.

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
  bool awaited_ = false;  // a report waits for its answer
  CountDown patience_;
};
