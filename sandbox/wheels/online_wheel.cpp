// The wheel that rewards time spent online. Its draws are reset every day.
#include "data/static/welfare/wheel_template.h"
#include "protocol/wheels.h"
#include "sandbox/wheels/wheel.h"

namespace sandbox {
namespace {

// Offers the day's draws one after another: nextDraw selects the template row with the fee, the
// online time it needs and its prizes. A spin only stores the prize; ONLINE_AWARD_GET or the next
// login hands it out. Time online is the sum of the earlier visits, written down at logout, and
// the current one.
class OnlineWheel : public Wheel {
 public:
  explicit OnlineWheel(World& theWorld) : Wheel(theWorld, "onlineWheelPrizes") {
    on(MessageType::ONLINE_AWARD_INFO, &OnlineWheel::spin);
    on(MessageType::ONLINE_AWARD_GET, [this](Player& player) { givePrizes(player); });
  }

 private:
  struct Today {
    int nextDraw = 1;
    int secondsBeforeVisit = 0;  // online today, without the current visit
    void fields(auto& io) { io(nextDraw, secondsBeforeVisit); }
  };

  // The first call of a visit starts its clock, at the latest when the login sends the state. With
  // 600 seconds from earlier visits, a start at 1000 and the time 1300, the result is 900.
  int secondsOnline(Player& player) {
    int& since = onlineSinceSeconds_[player];
    if (!since) since = world.nowSeconds();
    return today_.read(player.id).secondsBeforeVisit + world.nowSeconds() - since;
  }

  void sendState(Player& player) override {
    player.send(MessageType::ONLINE_AWARD_INFO, {today_.read(player.id).nextDraw, secondsOnline(player)});
  }

  void onNewDay(Player& player) override {
    // Zero makes secondsOnline, called by sendState, start again from now, so the time before
    // midnight does not count.
    onlineSinceSeconds_[player] = 0;
    sendState(player);
  }

  void onLogout(Player& player) override { today_[player.id].secondsBeforeVisit = secondsOnline(player); }

  void spin(Player& player) {
    constexpr int MAX_CLOCK_DIFFERENCE_SECONDS = 2;  // between client and server
    auto* row = allTemplates::onlineRewardsTemplateList->getTemplate(today_.read(player.id).nextDraw);
    if (!row || row->itemList.empty()) return world.refuse(player, "今天的抽奖次数已用完");
    if (secondsOnline(player) + MAX_CLOCK_DIFFERENCE_SECONDS < row->time) return world.refuse(player, "在线时间还不够");
    if (!world.pay(player, {gold(row->fee)})) return;
    auto prizes = row->prizes();
    auto& won = prizes[draw(player, prizes) - 1];
    player.send(MessageType::ONLINE_AWARD_ITEM, {{{won.templateId, static_cast<int>(won.count)}}});
    ++today_[player.id].nextDraw;
    sendState(player);
  }

  PerVisit<int> onlineSinceSeconds_;  // the time of the login, or of midnight if that was later
  PerDay<Today> today_{world, "onlineWheel"};
};

}  // namespace

void Features::addOnlineWheel(World& world) { world.feature<OnlineWheel>(); }

}  // namespace sandbox
