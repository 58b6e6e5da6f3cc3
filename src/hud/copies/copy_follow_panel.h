#pragma once
// What a copy shows at the left edge while the player is inside. A kind says which of its labels follow what:
//
//   CopyLYFollowPanel::CopyLYFollowPanel() : CopyFollowPanel("copyFollowView3") {
//     showKills("monster_label");
//     showClock("time_layer", RED_FROM);
//     leaveWhenCleared(200);
//   }
#include <optional>

#include "data/model/copies/copy_info_base.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class CopyFollowPanel : public View {
 public:
  virtual void copyLeft() {}  // the next map is ready and lies outside all copies; not heard after a lost connection

 protected:
  static constexpr int RED_FROM = 30;      // seconds
  enum class Wait { GoesOn, BeginsAnew };  // when the server says once more that no monster is left

  explicit CopyFollowPanel(std::string_view layout);
  CopyInfoBase& copy() const { return copy_; }

  void showKills(std::string_view label);                   // "3/8"
  void showClock(std::string_view label, int redFrom = 0);  // the time that is left
  void leaveWhenCleared(int frames, Wait wait = Wait::GoesOn);
  void every(int frames, std::function<void()> job);       // asks the server, or draws a board anew
  static void setCopyTime(double seconds);                 // below the exit button
  void showEventTime(std::initializer_list<int> iconIds);  // there: what is left of the first of these that is not over

 private:
  struct Job {
    int frames;
    std::function<void()> run;
  };
  void updateKills();
  void updateClock();
  void updateTimeToLeave();
  void updateWait();
  void waitForWheel();
  void tick();

  CopyInfoBase& copy_;
  std::string killsLabel_, clockLabel_;
  std::optional<CountDownLabel> clock_;
  int leaveAfter_ = 0, leaveIn_ = 0;  // frames; the second is 0 while there is something to fight
  Wait wait_ = Wait::GoesOn;
  std::vector<Job> jobs_;
  int64_t age_ = 0;  // frames
};
