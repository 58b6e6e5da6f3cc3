#pragma once
// Pop-ups of the arenas: buying combat power for the day, and the result of a challenge.

#include "core/count_down.h"
#include "data/model/arena/arena_info.h"
#include "ui/kit/windows/pop_up.h"

class ArenaAlertPanel : public PopUp {
 public:
  explicit ArenaAlertPanel(ArenaInfo& arena);

 private:
  void initView();  // also called after each change
  void buy();

  ArenaInfo& arena_;
};

// A result that closes after five seconds. Its button "quitBtn" shows the countdown.
class BriefResultPanel : public PopUp {
 public:
  bool canOpenByItself() const override { return true; }

 protected:
  // `firstCaptionKey`: the button's caption during the first second. `afterClose` is not called after a lost connection.
  BriefResultPanel(std::string_view layout, std::string_view firstCaptionKey, std::function<void()> afterClose = {});

 private:
  void close();

  CountDown countDown_;
  std::function<void()> afterClose_;
};

class ArenaResultPanel : public BriefResultPanel {
 public:
  ArenaResultPanel(const ArenaFight& fight, ArenaInfo& arena, std::function<void()> afterClose);

 private:
  void showRank();

  ArenaInfo& arena_;
};
