#pragma once
// Shows the player's progress in a dungeon, at the left edge of the screen. Each subclass binds the labels of its layout:
//
//   CopyLYFollowPanel::CopyLYFollowPanel() : CopyFollowPanel("copyFollowView3") {
//     showKills("monster_label");
//     showClock("time_layer", RED_FROM_SECONDS);
//     leaveWhenCleared(200);
//   }
#include <optional>

#include "data/model/copies/copy_info_base.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class CopyFollowPanel : public View {
 public:
  virtual void onCopyLeft() {}  // called when the next map is ready and is no dungeon; not called after a lost connection

 protected:
  static constexpr int RED_FROM_SECONDS = 30;  // the clock turns red when this many seconds are left
  enum class Wait { Continues, Restarts };     // the countdown of leaveWhenCleared(), when the server reports 0 monsters again

  explicit CopyFollowPanel(std::string_view layout);
  CopyInfoBase& copy() const { return copy_; }

  void showKills(std::string_view label);                          // shows how many monsters have been killed, and of how many: "3/8"
  void showClock(std::string_view label, int redFrom = 0);         // shows the remaining time
  void leaveWhenCleared(int frames, Wait wait = Wait::Continues);  // takes the player out this many frames after the last monster has died
  void runEvery(int frames, std::function<void()> job);
  static void setCopyTime(double seconds);  // shows the remaining time below the exit button
  // Finds the first of these events that is not over, and shows its remaining time below the exit button.
  void showEventTime(std::initializer_list<int> iconIds);

 private:
  struct Job {
    int frames;
    std::function<void()> run;
  };
  void updateKills();
  void updateClock();
  void updateCopyTime();
  void updateLeaveCountDown();
  void onWheelShown();
  void tick();

  CopyInfoBase& copy_;
  std::string killsLabel_, clockLabel_;
  std::optional<CountDownLabel> clock_;
  int leaveDelayFrames_ = 0;
  int leaveFramesLeft_ = 0;  // 0 while the player does not have to leave
  Wait wait_ = Wait::Continues;
  std::vector<Job> jobs_;
  int64_t frameCount_ = 0;
};
