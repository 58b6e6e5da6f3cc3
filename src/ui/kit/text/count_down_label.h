#pragma once
// Makes a label of the layout count down once a second, and turn red towards the end.
//
//   CountDownLabel left_{at<Label>("timeLabel"), CountDownLabel::Clock, 30};
//   left_.start(seconds, [this] { dispose(); });
#include <string>

#include "core/count_down.h"

class Label;

class CountDownLabel {
 public:
  enum Type {
    Clock = 0,  // in days; hh:mm:ss if less than one day is left
    Seconds = 1,
    Words = 3,      // minutes and seconds
    LongClock = 4,  // hh:mm:ss with any number of hours
    WordsLeft = 5,  // minutes and seconds, followed by the text CountDownLabel.text1
  };
  // The label turns red when this time is left; 0 = never.
  explicit CountDownLabel(Label& label, Type type = Clock, int redFrom = 0);

  void start(double seconds, std::function<void()> ended = {});          // the label changes for the first time after one second
  void showAndStart(int64_t seconds, std::function<void()> ended = {});  // the label changes immediately; negative values count as 0
  void pauseWhileCovered(const Widget& button) { count_.pauseWhileCovered(button); }
  void stop() { count_.stop(); }
  int getLeftTime() const { return count_.getLeftTime(); }
  void setFormatFunc(std::function<std::string(std::string time)> format) { format_ = std::move(format); }

 private:
  void show(int secondsLeft);
  std::string text(int secondsLeft) const;
  WeakRef<Label> label_;
  Type type_;
  int redFrom_;
  std::function<std::string(std::string)> format_;
  CountDown count_;
};
