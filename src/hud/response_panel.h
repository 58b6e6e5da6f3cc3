#pragma once
// Pending friend requests or team invitations. The panel closes when the list is empty.
#include "data/model/people/friend_list.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/pop_up.h"

class ResponsePanel : public PopUp {
 public:
  ResponsePanel();
  void showKind(ResponseKind::Kind kind);

 private:
  Ref<Widget> makeRow(int64_t userId);
  void updateView();
  void onNpcPanel(bool isShown);
  void answerAll(bool agree);
  ResponseKind::Kind type_ = ResponseKind::friends;
  RowsById rows_;
};
