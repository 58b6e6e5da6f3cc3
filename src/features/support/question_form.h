#pragma once
// The forms for a new question to the customer service, and for the player's contact data.

#include "features/support/support_page.h"
#include "ui/kit/windows/panel_slot.h"

class SetUpPersonInfoPanel : public SupportPage {
 public:
  SetUpPersonInfoPanel();
};

class SetUpQuestionInfoPanel : public SupportPage {
 public:
  SetUpQuestionInfoPanel();

 private:
  void chooseType();
  void saveInfo();  // sends the question

  int64_t questionType_ = 0;
  ScreenPanelSlot<SetUpPersonInfoPanel> contactPanel_{*this, onLayer(&ContainerManager::panelContainer, {}, 2)};
};
