#pragma once
// The matchmaking wait. A map change means that opponents were found: it then closes without sending anything. With the page that began it
// the search ends: the player has gone elsewhere, perhaps to friends.

#include "core/count_down.h"
#include "ui/kit/windows/pop_up.h"

class BasePanel;

class MatchingPanel : public PopUp {
 public:
  struct Search {
    std::string_view waiting;         // a key of the texts
    std::function<void()> cancel;     // tells the server
    std::function<bool()> over = {};  // asked once a minute; true ends the wait
    std::string_view layout = "MarchingPanel";
    int from = 59;                  // the first number of a minute
    std::string_view opening = {};  // a key of the texts: it stands for the number during the first second
    bool called = false;            // by the server: no page has begun it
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
