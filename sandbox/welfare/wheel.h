// What all wheels do alike: a draw sets its prizes aside, and they are given when they are claimed.
#pragma once
#include "sandbox/gifts.h"

namespace sandbox {

class Wheel : public Topic {
 protected:
  Wheel(World& theWorld, std::string name) : Topic(theWorld), won_(theWorld, std::move(name)) {}

  // The cell, from 1, of prizes {id, count}. Without weights all are alike.
  int draw(Player& player, const Entries& prizes, std::vector<int64_t> weights = {});
  Goods handOut(Player& player);  // all that was drawn and not claimed

  virtual void tell(Player& player) = 0;
  virtual void handedOut(const Hero&, const Goods&) {}  // the news of them, also when he claims them only by coming back

 private:
  struct Won {
    Goods goods;
    void fields(auto& io) { io(goods); }
  };

  void loggedIn(Player& player) override;  // a lost connection loses no prize

  PerHero<Won> won_;
};

}  // namespace sandbox
