#pragma once
// The first page of the customer service. It logs the player in.

#include "features/support/support_page.h"

class SetUpHelpPanel : public SupportPage {
 public:
  SetUpHelpPanel();

 private:
  void goOn();
};
