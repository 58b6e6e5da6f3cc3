// What all prize wheels share: a draw stores its prizes, and the player gets them by claiming them.
#pragma once
#include "sandbox/gifts.h"

namespace sandbox {

class Wheel : public Feature {
 protected:
  Wheel(World& theWorld, std::string name) : Feature(theWorld), unclaimedPrizes_(theWorld, std::move(name)) {}

  // Draws one of the prizes and returns its cell, counted from 1. Without weights, all prizes are equally likely.
  int draw(Player& player, const Rewards& prizes, std::vector<int64_t> weights = {});
  int draw(Player& player, const std::vector<WeightedReward>& prizes);
  Goods givePrizes(Player& player);  // all that were drawn and not claimed yet

  virtual void sendState(Player& player) = 0;
  // Announces the prizes. Also called when the player gets them by logging in again.
  virtual void onPrizesGiven(const Hero&, const Goods&) {}

 private:
  struct UnclaimedPrizes {
    Goods goods;
    void fields(auto& io) { io(goods); }
  };

  void onLogin(Player& player) override;  // hands out what is left, so that a lost connection loses no prize

  PerHero<UnclaimedPrizes> unclaimedPrizes_;
};

}  // namespace sandbox
