// The checks and the confirmation before a lottery draw that costs gold.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "core/words.h"

class Owner;

struct PaidDraw {
  std::string_view noDrawLeftKey;  // empty if a draw is left
  int price = 0;
  std::string_view noGoldKey = Word::notEnoughDiamonds;
  std::string question;
  std::string_view noAlertKey;
  bool isPriceRising = false;  // during the day; "do not ask again" then covers every price
};

// Asks the player to confirm the draw, or tells the player why it is not possible.
void askForDraw(Owner& owner, const PaidDraw& draw, std::function<void()> onConfirmed);
