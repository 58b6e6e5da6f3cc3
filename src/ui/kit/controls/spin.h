// One spin of a prize wheel, from request to claim. It claims the prize once, whether it lands, times out or its window closes. After a
// lost connection it claims nothing.
#pragma once
#include <functional>

#include "engine/base/ref.h"

class Node;

class Spin : public Owner {
 public:
  static constexpr double PATIENCE = 10;  // seconds to wait for a result
  struct Ends {
    std::function<void()> claim;    // requests the prize from the server
    std::function<void()> stopped;  // not called when the window closes
  };

  virtual ~Spin() = default;
  void start();
  void pickReturn(int cell);  // the result, counted from 1; ignores other numbers, a second result and results outside a spin
  void abandon();
  bool running() const { return running_; }

 protected:
  Spin(int cells, Ends ends) : cells_(cells), ends_(std::move(ends)) {}
  int result() const { return result_; }  // 0 until it is known

 private:
  virtual void begin() = 0;
  virtual bool step() = 0;  // moves by one frame; false after the last one
  void tick(double seconds);

  int cells_;
  Ends ends_;
  bool running_ = false;
  int result_ = 0;
  double waited_ = 0;
};

// An arrow over eight sectors. It continues for two seconds after the result, then slows down until it stops on the cell.
class ArrowSpin : public Spin {
 public:
  struct Wheel {
    int lead = 0;           // number of sectors by which the arrow aims ahead of the cell
    int framesASpeed = 10;  // frames for each step of speed while it slows down
  };
  ArrowSpin(Node& arrow, Wheel wheel, Ends ends);

 private:
  void begin() override;
  bool step() override;

  Node& arrow_;
  Wheel wheel_;
  int rotation_ = 0, speed_ = 0;  // in degrees, and in degrees per frame
  int count_ = 0, slowsAt_ = 0;   // frames since the result
};

// A light that steps from slot to slot. Once the result is known, it slows down every four slots.
class LightRun : public Spin {
 public:
  LightRun(int slots, std::function<void(int slot)> light, Ends ends)
      : Spin(slots, std::move(ends)), slots_(slots), light_(std::move(light)) {}

 private:
  void begin() override;
  bool step() override;

  int slots_;
  std::function<void(int)> light_;
  int lit_ = 0, pause_ = 0, waited_ = 0;  // pause_ and waited_ are in frames
};
