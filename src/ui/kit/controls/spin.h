// One spin of a prize wheel, from request to claim. It claims exactly once, whether it lands, times out or its window closes.
#pragma once
#include <functional>

#include "engine/base/ref.h"

class Node;

class Spin : public Owner {
 public:
  static constexpr double PATIENCE = 10;  // seconds without a result
  struct Ends {
    std::function<void()> claim;    // sends the request
    std::function<void()> stopped;  // not when the window closes
  };

  virtual ~Spin() = default;
  void start();
  void pickReturn(int cell);  // from 1; any other number, a second result and one outside a spin are dropped
  void abandon();
  bool running() const { return running_; }

 protected:
  Spin(int cells, Ends ends) : cells_(cells), ends_(std::move(ends)) {}
  int result() const { return result_; }  // 0 while it is not known

 private:
  virtual void begin() = 0;
  virtual bool step() = 0;  // a frame of motion; false: it was the last
  void tick(double seconds);

  int cells_;
  Ends ends_;
  bool running_ = false;
  int result_ = 0;
  double waited_ = 0;
};

// An arrow over eight sectors. It runs on for two seconds after the result, then slows down so that it rests on the cell.
class ArrowSpin : public Spin {
 public:
  struct Wheel {
    int lead = 0;           // sectors that the aim lies ahead of the cell
    int framesASpeed = 10;  // while it slows down
  };
  ArrowSpin(Node& arrow, Wheel wheel, Ends ends);

 private:
  void begin() override;
  bool step() override;

  Node& arrow_;
  Wheel wheel_;
  int rotation_ = 0, speed_ = 0;  // degrees, and degrees a frame
  int count_ = 0, slowsAt_ = 0;   // frames since the result
};

// A light that steps from slot to slot, more slowly twice a lap once the result is known.
class LightRun : public Spin {
 public:
  LightRun(int slots, std::function<void(int slot)> light, Ends ends)
      : Spin(slots, std::move(ends)), slots_(slots), light_(std::move(light)) {}

 private:
  void begin() override;
  bool step() override;

  int slots_;
  std::function<void(int)> light_;
  int lit_ = 0, pause_ = 0, waited_ = 0;  // the last two in frames
};
