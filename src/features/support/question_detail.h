#pragma once
// Shows one of the player's questions with its answer. The player can rate the answer, complain about it, or add to the question.

#include "engine/base/json.h"
#include "features/support/one_choice.h"
#include "features/support/support_page.h"

class SetUpInfoPanel : public SupportPage {
 public:
  explicit SetUpInfoPanel(int64_t id);

 private:
  void showDetail(const Json& detail);
  void showAnswer(const std::string& text);
  void onTapButton();

  int64_t id_, status_ = 0;
  OneChoice rating_;
};

class SetUpWarmTipPanel : public SupportPage {
 public:
  explicit SetUpWarmTipPanel(int64_t id);

 private:
  void saveInfo();  // sends a complaint about the answer

  int64_t id_;
  OneChoice reason_;
};
