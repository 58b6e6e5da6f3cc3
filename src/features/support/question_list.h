#pragma once
// The player's questions to the customer service, four to a page.

#include <climits>

#include "features/support/support_page.h"

class SetUpQuestionPanel : public SupportPage {
 public:
  SetUpQuestionPanel();
  void dispose() override;

 private:
  void setPage(int page);
  void onPageFailed(int page);
  void showRows();

  std::vector<View*> rows_;
  int page_ = 1, lastPage_ = INT_MAX;
};
