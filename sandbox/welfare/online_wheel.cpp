// The wheel that rewards time spent online. Its draws are reset every day.
#include "data/static/welfare/wheel_template.h"
#include "protocol/wheels.h"
#include "sandbox/welfare/wheel.h"

namespace sandbox {
namespace {

class OnlineWheel : public Wheel {
 public:
  explicit OnlineWheel(World& theWorld) : Wheel(theWorld, "onlineWheelPrizes") {
    on(MessageType::ONLINE_AWARD_INFO, &OnlineWheel::spin);
    on(MessageType::ONLINE_AWARD_GET, [this](Player& player) { handOut(player); });
  }

 private:
  struct Today {
    int next = 1;
    int seconds = 0;  // online today, without the current visit
    void fields(auto& io) { io(next, seconds); }
  };

  int secondsOnline(Player& player) {
    int& since = since_[player];
    if (!since) since = world.seconds();
    return today_.read(player.id).seconds + world.seconds() - since;
  }

  void tell(Player& player) override {
    player.send(MessageType::ONLINE_AWARD_INFO, OnlineAwardInfo{today_.read(player.id).next, secondsOnline(player)});
  }

  void newDay(Player& player) override {
    since_[player] = 0;
    tell(player);
  }

  void loggedOut(Player& player) override { today_[player.id].seconds = secondsOnline(player); }

  void spin(Player& player) {
    constexpr int CLOCKS_DIFFER = 2;  // seconds by which the clocks of client and server may differ
    auto* row = allTemplates::onlineRewardsTemplateList->getTemplate(today_.read(player.id).next);
    if (!row || row->itemList.empty()) return world.refuse(player, "今天的抽奖次数已用完");
    if (secondsOnline(player) + CLOCKS_DIFFER < row->time) return world.refuse(player, "在线时间还不够");
    if (!world.pay(player, {gold(row->fee)})) return;
    std::vector<int64_t> weights;
    for (auto& entry : row->itemList) weights.push_back(std::max<int64_t>(1, numberAt(entry, 0)));
    auto prizes = row->prizes();
    auto won = goodsOf({prizes[static_cast<size_t>(draw(player, prizes, weights) - 1)]});
    player.send(MessageType::ONLINE_AWARD_ITEM, WheelPrizes{{{won[0].goodsTemplateId, won[0].count}}});
    ++today_[player.id].next;
    tell(player);
  }

  PerVisit<int> since_;  // server time in seconds of the login, or of midnight if that was later
  PerDay<Today> today_{world, "onlineWheel"};
};

}  // namespace

template class Listed<OnlineWheel>;

}  // namespace sandbox
