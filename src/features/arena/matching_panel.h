#pragma once
// The pop-up during matchmaking. A map change means that opponents were found, so the pop-up then closes.
// If the page that started the search is closed, the player has gone elsewhere, so the pop-up cancels the search.

#include "core/count_down.h"
#include "ui/kit/windows/pop_up.h"

class BasePanel;

class MatchingPanel : public PopUp {
 public:
  struct Search {
    std::string_view captionKey;
    std::function<void()> cancel;          // asks the server to end the search
    std::function<bool()> checkOver = {};  // called once a minute; if it returns true, the pop-up closes
    std::string_view layout = "MarchingPanel";
    int firstNumber = 59;                // with which the countdown of each minute begins
    std::string_view firstTimeKey = {};  // text key, shown instead of the number during the first second
    bool isStartedByServer = false;      // such a search belongs to no page
    bool cancelsOnMapChange = false;     // the server waits for this even if it has found opponents
  };
  explicit MatchingPanel(Search search);

 private:
  void countMinute();
  void onMinuteEnd();
  void onMapChange();
  void cancelWithoutPage();
  void showSeconds(int secondsLeft);
  void cancel();

  Search search_;
  WeakRef<BasePanel> page_;
  CountDown minuteCountDown_;
};
