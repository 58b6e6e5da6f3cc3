#pragma once
// A new question to the customer service, and the ways to reach who asks it.

#include "features/support/support_page.h"
#include "ui/kit/windows/panel_slot.h"

class SetUpPersonInfoPanel : public SupportPage {
 public:
  SetUpPersonInfoPanel();
};

class SetUpQuestionInfoPanel : public SupportPage {
 public:
  SetUpQuestionInfoPanel();
  void dispose() override;

 private:
  void chooseType();
  void saveInfo();

  int64_t type_ = 0;
  PanelSlot<SetUpPersonInfoPanel> person_{onLayer(&ContainerManager::panelContainer, {}, 2)};
};
