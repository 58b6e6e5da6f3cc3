#pragma once
// Money, prices and rewards. Server features reach most of this through World: pay, give, mail.
#include "sandbox/feature.h"

struct MoneyRecord;

namespace sandbox {

class Purse : public Feature {
 public:
  using Feature::Feature;
  bool pay(Player& player, const Goods& price);
  // Takes gold that the caller sends to another hero. It does not count as spent, otherwise passing gold to and fro would earn rewards.
  bool takeGoldForTransfer(Player& player, int gold);
  int64_t countOwned(const Hero& hero, int id) const;
  void give(Player& player, const Goods& goods);
  void mail(int64_t heroId, const Parcel& parcel);
  void recharge(Player& player, int amount);  // adds gold that was bought, which counts for the VIP level
  static MoneyRecord describe(const Hero& hero);

 private:
  void onSecond() override;
  void changeBalance(Player& player, int id, int64_t amount);
  Goods addToBag(Player& player, const Goods& goods);  // returns what did not fit
  bool deliver(int64_t heroId, const Parcel& parcel);
};

}  // namespace sandbox
