#pragma once
// The page for a report to the game masters. The text is kept until the server has accepted the report, even while the page is closed.

#include "core/count_down.h"
#include "features/support/one_choice.h"
#include "features/support/support_page.h"

class GMPanel : public SupportPage {
 public:
  GMPanel();

 private:
  void sendReport();
  void sendComplete(bool isTaken);

  OneChoice kind_;
  bool isAwaitingAnswer_ = false;
  CountDown answerTimeout_;
};
