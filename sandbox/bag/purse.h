#pragma once
// Money, prices and rewards. Topics reach most of this through World: pay, give, mail.
#include "sandbox/topic.h"

struct MoneyRecord;

namespace sandbox {

class Purse : public Topic {
 public:
  using Topic::Topic;
  bool pay(Player& player, const Goods& price);
  bool handOver(Player& player, int gold);  // to another hero: it counts nowhere as spent, or going to and fro would earn rewards
  int64_t owns(const Hero& hero, int id) const;
  void give(Player& player, const Goods& goods);
  void mail(int64_t heroId, const Parcel& parcel);
  void recharge(Player& player, int amount);  // gold that was bought: it counts for the VIP level
  static MoneyRecord describe(const Hero& hero);

 private:
  void everySecond() override;
  void change(Player& player, int id, int64_t amount);
  Goods putAway(Player& player, const Goods& goods);  // returns what did not fit
  bool post(int64_t heroId, const Parcel& parcel);
};

}  // namespace sandbox
