/*
 * Tells the client which rewards are doubled; one value from weekendFactor() sets all the flags
 * together.
 */
#include "sandbox/daily/double_rewards.h"

#include "data/model/activities/activity_info.h"

namespace sandbox {

class DoubleRewards : public Feature {
 public:
  using Feature::Feature;

 private:
  void onLogin(Player& player) override { sendDoubledRewards(player); }
  // Players who stay online past midnight would otherwise keep the flags of the day before.
  void onNewDay(Player& player) override { sendDoubledRewards(player); }
  void sendDoubledRewards(Player& player) {
    using enum DoubleWelfare::Reward;
    DoubleWelfare message;
    for (auto reward : {butterflyExp, treasureDigExp, prestige, honour, fortune, vipBoss, expPurchase})
      message.changes.push_back({reward, weekendFactor(world) > 1});
    player.send(MessageType::DOUBLEWELFARE, message);
  }
};

void Features::addDoubleRewards(World& world) { world.feature<DoubleRewards>(); }

}  // namespace sandbox
