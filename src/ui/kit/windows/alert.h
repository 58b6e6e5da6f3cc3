#pragma once
// The question box:
//
//   Alert::ask(*this, {.text = texts("BaseBagPanel.text1", price), .noAlertKey = NoAlertUtils::EXPAND_BAG, .onOk = [this] { expand(); }});
//
// The box is gone when the answer arrives, so an answer may ask the next question. An answer whose owner is gone is dropped.
#include <functional>
#include <string>

#include "core/count_down.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/pop_up.h"

class Alert : public PopUp {
 public:
  enum Kind {
    Ok = 1,  // a notice
    OkCancel = 2,
    OtherPair = 3,  // two buttons with the second pair of captions
    NoButton = 4,
    Declining = 5,  // two buttons; its count-down cancels instead of confirming
  };
  struct Question {
    std::string text;  // rich text
    Kind kind = OkCancel;
    std::string_view noAlertKey = {};  // offers to keep quiet until tomorrow; then OK counts as given
    Price price = {};                  // what OK costs, if it is not always the same: a tick covers no more
    int seconds = 0;              // until the box answers itself; 0 = it waits, but not over midnight; OtherPair and NoButton always do
    bool staysWithScene = false;  // else it closes, unanswered, with the other pop-ups
    std::function<void()> onOk = {}, onCancel = {};
  };

  // None when the player wants no such question today.
  static WeakRef<Alert> ask(Owner& owner, Question question);
  static WeakRef<Alert> tell(std::string text, int seconds = 0);  // a notice that nobody waits for

  Alert(const Owner& owner, Question question);
  bool comesByItself() const override { return true; }
  void answer(bool ok);  // as a tap does

 private:
  void followDay();
  void showCaptions(int left);

  Question question_;
  LifeLine owner_;
  CountDown count_;
  int64_t day_;
};
