// What all prize wheels share: a draw stores its prizes, and the player gets them by claiming them.
#pragma once
#include "sandbox/gifts.h"

namespace sandbox {

class Wheel : public Topic {
 protected:
  Wheel(World& theWorld, std::string name) : Topic(theWorld), won_(theWorld, std::move(name)) {}

  // Draws one of the prizes {id, count} and returns its cell, counted from 1. Without weights, all prizes are equally likely.
  int draw(Player& player, const Entries& prizes, std::vector<int64_t> weights = {});
  Goods handOut(Player& player);  // gives all prizes that were drawn and not claimed yet

  virtual void tell(Player& player) = 0;
  virtual void handedOut(const Hero&, const Goods&) {}  // announces the prizes; also called when the player gets them by logging in again

 private:
  struct Won {
    Goods goods;
    void fields(auto& io) { io(goods); }
  };

  void loggedIn(Player& player) override;  // hands out what is left, so that a lost connection loses no prize

  PerHero<Won> won_;
};

}  // namespace sandbox
