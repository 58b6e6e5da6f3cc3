#pragma once
// Shows a companion's wish value (see advance_view.h) and the time until it expires. Also warns players who leave the page before that.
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
