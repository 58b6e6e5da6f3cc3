#pragma once

namespace TaskStaticInfo {

enum State : int { conntAccept = 10001, canAccept, acceptNotFinish, finishNotSubmit, submit, outOfDate };

enum Kind : int { chief = 1, minor = 2, cycle = 3, zhenyao = 4, league = 5, otherMinor = 6 };

// What a mission requires.
enum Condition : int {
  C_DIALOG = 1,
  C_LEVEL = 2,
  C_CLIENT = 3,
  C_BUYUNBIND = 4,
  C_CAR = 5,
  C_FILL = 6,
  C_COPY = 7,
  C_FILLCOUNT = 20,
  C_KILLMONSTER = 21,
  C_KILLCOLLECT = 22,
  C_USERLEVEL = 32,
  C_COLLECTITEM = 41,
  C_COLLECT = 42,
};

// Whether the task's text shows a count, such as 3 of 10 monsters.
constexpr bool getShowRequireCount(int condition) {
  switch (condition) {
    case C_KILLMONSTER:
    case C_KILLCOLLECT:
    case C_COLLECT:
    case C_COLLECTITEM:
    case C_COPY: return true;
    default: return false;
  }
}

}  // namespace TaskStaticInfo
