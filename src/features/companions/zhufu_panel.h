#pragma once
// A companion's wish value, which grows with each failed attempt to advance the companion, and the time until this value expires. Also
// reminds players who leave the page that the value will expire.
#include "data/model/companions/companions.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/pop_up.h"

float wishPercent(const Companion& companion);

class ZhufuPanel : public PopUp {
 public:
  enum Use { Information, CloseWarning };
  ZhufuPanel(const Companion& companion, Use use);
  void hideFormClickContainer() override;

 private:
  Use use_;
  CountDownLabel countDown_;
};
