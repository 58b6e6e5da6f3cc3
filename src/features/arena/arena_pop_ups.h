#pragma once
// Buying combat power for the day, and the result of a challenge.

#include "core/count_down.h"
#include "data/model/arena/arena_info.h"
#include "ui/kit/windows/pop_up.h"

class ArenaAlertPanel : public PopUp {
 public:
  explicit ArenaAlertPanel(ArenaInfo& arena);

 private:
  void initView();
  void buy();

  ArenaInfo& arena_;
};

// A result that stays for five seconds; its "quitBtn" counts them.
class BriefResultPanel : public PopUp {
 protected:
  // `firstCaption` is the key of the button's text during the first second. `closed` is not heard after a lost connection.
  BriefResultPanel(std::string_view layout, std::string_view firstCaption, std::function<void()> closed = {});

 private:
  void close();

  CountDown count_;
  std::function<void()> closed_;
};

class ArenaResultPanel : public BriefResultPanel {
 public:
  ArenaResultPanel(const ArenaFight& fight, ArenaInfo& arena, std::function<void()> closed);

 private:
  void showRank();

  ArenaInfo& arena_;
};
