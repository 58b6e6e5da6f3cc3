// One spin of a prize wheel, from request to claim. It claims the prize once, whether it lands, times out or its window closes. After a
// lost connection it claims nothing.
#pragma once
#include <functional>

#include "engine/base/ref.h"

class Node;
class View;

class Spin : public Owner {
 public:
  static constexpr double RESULT_TIMEOUT_SECONDS = 10;
  struct Callbacks {
    std::function<void()> requestPrize;
    std::function<void()> onStop;  // not called when the window closes
  };

  virtual ~Spin() = default;
  void start();
  void pickReturn(int cell);  // counted from 1; ignores other numbers, a second result and results outside a spin
  void cancel();
  bool isRunning() const { return isRunning_; }

 protected:
  Spin(View& screen, int cellCount, Callbacks callbacks);
  int result() const { return result_; }  // 0 until it is known

 private:
  virtual void begin() = 0;
  virtual bool step() = 0;  // moves by one frame; false after the last one
  void tick(double seconds);

  int cellCount_;
  Callbacks callbacks_;
  bool isRunning_ = false;
  int result_ = 0;
  double waitedSeconds_ = 0;
};

// An arrow over eight sectors. It continues for two seconds after the result, then slows down until it stops on the cell.
class ArrowSpin : public Spin {
 public:
  struct Wheel {
    int leadSectors = 0;      // by which the arrow stops ahead of the cell
    int framesPerSpeed = 10;  // while it slows down
  };
  ArrowSpin(View& screen, Node& arrow, Wheel wheel, Callbacks callbacks);

 private:
  void begin() override;
  bool step() override;

  Node& arrow_;
  Wheel wheel_;
  int rotation_ = 0;  // in degrees
  int speed_ = 0;     // in degrees per frame
  int framesSinceResult_ = 0, slowDownFrame_ = 0;
};

// A light that steps from slot to slot. Once the result is known, it slows down every four slots.
class LightRun : public Spin {
 public:
  LightRun(View& screen, int slotCount, std::function<void(int slotNumber)> showLight, Callbacks callbacks)
      : Spin(screen, slotCount, std::move(callbacks)), slotCount_(slotCount), showLight_(std::move(showLight)) {}

 private:
  void begin() override;
  bool step() override;

  int slotCount_;
  std::function<void(int)> showLight_;
  int litSlotNumber_ = 0, pauseFrames_ = 0, waitedFrames_ = 0;
};
