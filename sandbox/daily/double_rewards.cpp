#include "sandbox/daily/double_rewards.h"

#include "data/model/activities/activity_info.h"

namespace sandbox {

class DoubleRewards : public Feature {
 public:
  using Feature::Feature;

 private:
  void onLogin(Player& player) override { sendDoubledKinds(player); }
  void onNewDay(Player& player) override { sendDoubledKinds(player); }
  void sendDoubledKinds(Player& player) {
    using enum ActivityInfo::Doubled;
    DoubleWelfare message;
    for (int kind : {butterflyExp, treasureDigExp, prestige, honour, fortune, vipBoss, expPurchase})
      message.kinds.push_back({kind, weekendFactor(world) > 1});
    player.send(MessageType::DOUBLEWELFARE, message);
  }
};

void Features::addDoubleRewards(World& world) { world.feature<DoubleRewards>(); }

}  // namespace sandbox
