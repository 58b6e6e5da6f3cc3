#pragma once
// The first page of the customer service. Logs the player in to the service.

#include "features/support/support_page.h"

class SetUpHelpPanel : public SupportPage {
 public:
  SetUpHelpPanel();

 private:
  void openQuestionForm();
};
