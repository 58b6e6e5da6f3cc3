#pragma once
// A pop-up that asks the player a question:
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
    OtherPair = 3,  // like OkCancel, but the buttons read "是" (yes) and "否" (no)
    NoButton = 4,
    Declining = 5,  // like OkCancel, but the countdown cancels instead of confirming
  };
  struct Question {
    std::string text;  // rich text
    Kind kind = OkCancel;
    std::string_view noAlertKey = {};  // if set, the player can choose not to be asked again today; onOk then runs immediately
    Price price = {};                  // cost of OK, if it varies; if it has risen, the player is asked in spite of noAlertKey
    int seconds = 0;                   // until the box answers itself; 0 = it waits; ignored for OtherPair and NoButton
    // false: the box closes without an answer when the map changes, an NPC talks or the player inspects somebody, and a question without a
    // countdown is cancelled at midnight.
    bool staysWithScene = false;
    std::function<void()> onOk = {}, onCancel = {};
  };

  // Opens the box. If the player has chosen not to be asked again today, it only runs onOk and returns nullptr.
  static WeakRef<Alert> ask(Owner& owner, Question question);
  static WeakRef<Alert> tell(std::string text, int seconds = 0);  // a notice without callbacks

  Alert(const Owner& owner, Question question);
  bool comesByItself() const override { return true; }
  void answer(bool ok);  // closes the box, then runs onOk (true) or onCancel (false)

 private:
  void followDay();
  void showCaptions(int left);

  Question question_;
  LifeLine owner_;
  CountDown count_;
  int64_t day_;
};
