// The growth plan: heroes who have bought it get a reward at certain levels. Its state is sent only to them.
#include "data/static/activities/operate_template.h"
#include "protocol/welfare.h"
#include "sandbox/chat/talk.h"
#include "sandbox/gifts.h"

namespace sandbox {
namespace {

// One saved Plan per hero drives everything: buy sets its flag, claim needs that flag and works on
// the list of claimed ids, and sendPlan shows the list to the client after login and after each
// change.
class GrowthPlan : public Feature {
 public:
  explicit GrowthPlan(World& theWorld) : Feature(theWorld) {
    on(MessageType::GROWUPPROJECT_BUY, &GrowthPlan::buy);
    on(MessageType::GROWUPPROJECT_PLAN, &GrowthPlan::claim);
  }

 private:
  struct Plan {
    bool isBought = false;
    std::vector<int> claimedIds;
    void fields(auto& io) { io(isBought, claimedIds); }
  };

  void onLogin(Player& player) override { sendPlan(player); }

  void sendPlan(Player& player) {
    auto& plan = plans_.read(player.id);
    if (plan.isBought) player.send(MessageType::GROWUPPROJECT_GET, {plan.claimedIds});
  }

  void buy(Player& player) {
    auto& steps = allTemplates::growUpProjectTemplateList->getTemplates();
    // An empty table is refused here too, because the price below is read from its first step.
    if (steps.empty() || plans_.read(player.id).isBought) return world.refuse(player, "已经购买过成长计划了");
    // A failed payment leaves the plan unbought.
    if (!world.pay(player, {gold(steps.front().price)})) return;
    plans_[player.id].isBought = true;
    sendPlan(player);
  }

  void claim(Player& player, const GiftRequest& request) {
    auto* step = allTemplates::growUpProjectTemplateList->getTemplate(request.number);
    if (!step || !plans_.read(player.id).isBought) return world.refuse(player, "请先购买成长计划");
    Goods goods = goodsOf(step->itemList);
    // The level condition and the hero's claimed ids go to claimOnce together, and the gain is
    // announced only if it returns true.
    if (claimOnce(world, player, plans_[player.id].claimedIds, step->growUpId, player.level >= step->condition, goods))
      world.talk.announceRareGain(player.hero, NoticeCode::growUpPlanNotice, goods);
    // Sent after a failed claim as well, so the client's list matches the saved one.
    sendPlan(player);
  }

  PerHero<Plan> plans_{world, "growthPlan"};
};

}  // namespace

void Features::addGrowthPlan(World& world) { world.feature<GrowthPlan>(); }

}  // namespace sandbox
