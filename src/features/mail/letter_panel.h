#pragma once
// The mailbox. Deleted letters disappear from the list; new letters appear only when the mailbox is opened again.
#include "features/mail/letter_content_panel.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/panel_slot.h"

class LetterPanel : public PopUp {
 public:
  LetterPanel();

 private:
  Ref<Widget> makeRow(int64_t letterId);
  void removeDeletedRows();
  RowsById rows_;
  ScreenPanelSlot<LetterContentPanel> openLetter_{*this};
};
