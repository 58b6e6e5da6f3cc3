// The checks and the confirmation before a draw that costs gold.
#pragma once
#include <functional>
#include <string>
#include <string_view>

class Owner;

struct PaidDraw {
  std::string_view usedUp;  // a key of the texts while no draw is left, else ""
  int price = 0;
  std::string_view tooDear = "common.btnlabel11";
  std::string question;
  std::string_view noAlertKey;
  bool risesDaily = false;  // each draw of a day is dearer than the last: a tick covers them all
};

void askForDraw(Owner& owner, const PaidDraw& draw, std::function<void()> confirmed);  // or says why not
