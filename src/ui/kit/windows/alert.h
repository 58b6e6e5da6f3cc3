#pragma once
// The question box:
//
//   Alert::ask(*this, {.text = texts("BaseBagPanel.text1", price), .noAlertKey = NoAlertUtils::EXPAND_BAG, .onOk = [this] { expand(); }});
//
// The box closes before the callback runs, so a callback may ask the next question. If the owner is gone, no callback runs.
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
    std::string_view noAlertKey = {};  // offers not to ask again today; onOk then runs without a question
    Price price = {};                  // cost of OK, if it varies: the player's tick does not cover higher prices
    int seconds = 0;                   // until the box answers itself; 0 = it waits; ignored for OtherPair and NoButton
    // false: closes without an answer when the other pop-ups close. A question that waits is also cancelled at midnight.
    bool staysWithScene = false;
    std::function<void()> onOk = {}, onCancel = {};
  };

  // Null if the player does not want this question again today.
  static WeakRef<Alert> ask(Owner& owner, Question question);
  static WeakRef<Alert> tell(std::string text, int seconds = 0);  // a notice without callbacks

  Alert(const Owner& owner, Question question);
  bool comesByItself() const override { return true; }
  void answer(bool ok);  // same effect as a tap on the button

 private:
  void followDay();
  void showCaptions(int left);

  Question question_;
  LifeLine owner_;
  CountDown count_;
  int64_t day_;
};
