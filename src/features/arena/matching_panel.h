#pragma once
// The pop-up during matchmaking. A map change means that opponents were found, so the pop-up then closes without a message to the server.
// If the page that started the search is closed, the player has gone elsewhere, so the pop-up cancels the search.

#include "core/count_down.h"
#include "ui/kit/windows/pop_up.h"

class BasePanel;

class MatchingPanel : public PopUp {
 public:
  struct Search {
    std::string_view waiting;         // text key
    std::function<void()> cancel;     // asks the server to end the search
    std::function<bool()> over = {};  // asked once a minute; true ends the wait
    std::string_view layout = "MarchingPanel";
    int from = 59;                  // the number with which the countdown of each minute begins
    std::string_view opening = {};  // text key, shown instead of the number during the first second
    bool called = false;            // the server has started the search, so it belongs to no page
  };
  explicit MatchingPanel(Search search);

 private:
  void countMinute();
  void followPage();
  void showSeconds(int left);
  void cancel();

  Search search_;
  WeakRef<BasePanel> page_;
  CountDown minute_;
};
