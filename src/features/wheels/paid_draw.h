// The checks and the confirmation before a lottery draw that costs gold.
#pragma once
#include <functional>
#include <string>
#include <string_view>

class Owner;

struct PaidDraw {
  std::string_view usedUp;  // text key of the refusal if no draw is left, otherwise empty
  int price = 0;
  std::string_view tooDear = "common.btnlabel11";
  std::string question;
  std::string_view noAlertKey;
  bool risesDaily = false;  // each draw of the day costs more than the one before, so "do not ask again" covers every price
};

// Asks the player to confirm the draw, or tells the player why it is not possible.
void askForDraw(Owner& owner, const PaidDraw& draw, std::function<void()> confirmed);
