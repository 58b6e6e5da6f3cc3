/*
 * Simulates a place in the login queue from three starting numbers. The tick handler lowers the
 * player's place and raises the length of the queue at random rates, and redraws the labels until
 * the place reaches 0. Then the window closes itself and runs the login callback.
 */
#include "boot/login/start_login_queuing_panel.h"

#include <algorithm>
#include <cmath>

#include "core/sdk_call.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "engine/base/chance.h"
#include "engine/services/services.h"

namespace {
constexpr int FULL_QUEUE = 99999, TICKS_PER_SECOND = 60, TICKS_PER_STEP = 120;

// Changes the number by up to 20 %, because nobody knows the queue exactly.
int vary(double value) { return static_cast<int>(std::ceil(std::clamp(value, 0.0, 5e8) * (0.8 + 0.4 * chance::fraction()))); }
}  // namespace

// queuingNum_ and remainTime_ are computed from fields declared before them, so the order of the
// fields in the class matters. A step of at least 1 avoids a division by zero. vary() returns at
// most about 6e8, so the sum of two results still fits in an int.
StartLoginQueuingPanel::StartLoginQueuingPanel(int queuePosition, int queue, int step, std::function<void()> login)
    : PopUp("loginQueuingPanel", "CancelBtn"),
      num_(vary(queuePosition)),
      queuingNum_(vary(queue) + num_),
      lowNum_(std::max(1, step)),
      remainTime_(num_ / lowNum_),
      login_(std::move(login)) {
  set("titleLabel", texts("StartLoginQueuingPanel.text1"));
  set("overContent1", texts("StartLoginQueuingPanel.text2"));
  set("overContent2", texts("StartLoginQueuingPanel.text3"));
  set("CancelBtn", texts("StartLoginQueuingPanel.text4"));
  set("content1", texts("StartLoginQueuingPanel.text5"));
  set("content2", texts("StartLoginQueuingPanel.text6"));
  set("content3", texts("StartLoginQueuingPanel.text7"));
  set("content4", texts(Word::people));
  set("content5", texts("StartLoginQueuingPanel.text9"));
  set("content2_Copy0", texts("StartLoginQueuingPanel.text10"));
  set("content1_Copy0", texts("StartLoginQueuingPanel.text12"));
  // This compares the varied number, so a position of 90000 can land on either side of the limit.
  bool full = num_ >= FULL_QUEUE;
  show("waitingPanel", !full);
  show("overContent1", full);
  show("overContent2", full);
  showNumbers();
  ticks().addTick(&StartLoginQueuingPanel::tick, this);
}

void StartLoginQueuingPanel::showNumbers() {
  set("numLabel", num_);
  set("queuingNumLabel", queuingNum_);
  set("queuingTimeLabel", remainTime_, texts(Word::seconds));
}

void StartLoginQueuingPanel::tick() {
  if (++count1_ == TICKS_PER_SECOND) {
    count1_ = 0;
    remainTime_ = std::max(0, remainTime_ - 1);
  }
  // With lowNum_ 10, a step takes about 8 to 12 people off num_ and adds 3 or 4 to queuingNum_.
  // vary() rounds up, so num_ falls by at least 1 even if lowNum_ is 1.
  if (++count_ == TICKS_PER_STEP) {
    count_ = 0;
    num_ -= vary(lowNum_);
    queuingNum_ += vary(lowNum_ / 3.0);
  }
  // num_ alone decides when the login starts; remainTime_ is just shown, and stays at 0 once it
  // gets there.
  if (num_ > 0) return showNumbers();
  sdkBridge().call(SdkCall::showTip, {texts("StartLoginQueuingPanel.text13")});
  dispose();
  login_();
}
