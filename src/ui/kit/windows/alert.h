#pragma once
// A pop-up that asks the player a question:
//
//   Alert::ask(*this, {.text = texts("BaseBagPanel.text1", price), .noAlertKey = NoAlertUtils::EXPAND_BAG, .onOk = [this] { expand(); }});
//
// The box closes before the callback runs, so a callback may ask the next question. If the owner is gone, no callback runs.
#include <functional>
#include <string>

#include "core/count_down.h"
#include "core/server_time.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/pop_up.h"

class Alert : public PopUp {
 public:
  enum Kind {
    Ok = 1,        // a notice
    OkCancel = 2,  // a countdown confirms
    YesNo = 3,
    NoButton = 4,
    CancelOnTimeout = 5,  // like OkCancel, but the countdown cancels
  };
  struct Question {
    std::string text;  // rich text
    Kind kind = OkCancel;
    std::string_view noAlertKey = {};  // if set, the player can choose not to be asked again today; onOk then runs immediately
    Price price = {};                  // cost of OK, if it varies; if it has risen, the player is asked in spite of noAlertKey
    int timeoutSeconds = 0;            // until the box answers itself; 0 = it waits; ignored for YesNo and NoButton
    // false: the box also closes without an answer when the map changes, an NPC talks or the player inspects somebody, and a question
    // without a countdown is cancelled at midnight.
    bool staysUntilAnswered = false;
    std::function<void()> onOk = {}, onCancel = {};
  };

  // Opens the box. If the player has chosen not to be asked again today, it only runs onOk and returns nullptr.
  static WeakRef<Alert> ask(Owner& owner, Question question);
  static WeakRef<Alert> tell(std::string text, int timeoutSeconds = 0);  // a notice without callbacks

  Alert(const Owner& owner, Question question);
  bool canOpenByItself() const override { return true; }
  void answer(bool ok);  // closes the box, then runs onOk (true) or onCancel (false)

 private:
  void showText();
  void addButtons();
  void showCaptions(int secondsLeft);
  void cancelOnNewDay();

  Question question_;
  LifeLine owner_;
  CountDown countDown_;
  ServerTime midnight_;  // the start of the day on which the box opened
};
