#pragma once
// Walks the whole road of a player by itself, without a display: taps what a player would tap, and leaves a numbered
// picture and a line in tour.txt at each station. Nothing is called behind the screen's back.
#include <string>
#include <string_view>

struct Point;
class Widget;

class Tour {
 public:
  explicit Tour(std::string folder) : folder_(std::move(folder)) {}
  int run();  // the exit code: 0 only when the last station was reached

 private:
  void walk();
  void station(std::string_view name, std::string_view sees);  // waits until a player can see this
  void arrive(std::string_view name);                          // waits until the hero stands on a map
  void stroll(float right, float up);                          // so far from where he stands, by a tap on the ground
  void visit(int npcId);                                       // walks there by touch and speaks to her
  Point wayTo(Point place) const;                              // from the hero, upwards
  void touchGround(Point way);
  void tap(std::string_view name);  // waits until a finger can reach it
  void type(std::string_view box, std::string_view text);
  void picture(std::string_view name, std::string_view waitedFor);
  void write(std::string_view line);
  static Widget* seen(std::string_view name);       // on show
  static Widget* reachable(std::string_view name);  // and what a finger in its middle would touch

  std::string folder_;
  int stations_ = 0;
  bool lost_ = false;  // a station was missed: the rest is not walked
};
