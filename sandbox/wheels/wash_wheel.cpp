// The prize wheel named "Washing gold": ten draws a day, and one more for every hundred gold bought. These additional draws do not expire.
#include <algorithm>

#include "data/static/welfare/wheel_template.h"
#include "protocol/wheels.h"
#include "sandbox/chat/talk.h"
#include "sandbox/wheels/wheel.h"

namespace sandbox {
namespace {

// Lets the player pay for one or ten draws. The prizes wait until the client claims them, the next
// spin begins or the player logs in. Handing them out also enters them in two lists shared by the
// whole world, the latest wins and the largest gold wins, and sends these lists to everybody
// online.
class WashWheel : public Wheel {
 public:
  explicit WashWheel(World& theWorld) : Wheel(theWorld, "washWheelPrizes") {
    on(MessageType::WASH_INFO, &WashWheel::sendPrizes);
    on(MessageType::WASH_INDEX, &WashWheel::spin);
    on(MessageType::WASH_REWARD_LIST, &WashWheel::claim);
  }

 private:
  static constexpr int DRAWS_PER_DAY = 10, GOLD_PER_EXTRA_DRAW = 100;
  static constexpr int64_t MAX_WEIGHT = 1000;

  struct Draws {  // today's draws; each costs gold
    int remaining = DRAWS_PER_DAY;
    void fields(auto& io) { io(remaining); }
  };
  struct ExtraDraws {
    int remaining = 0;
    void fields(auto& io) { io(remaining); }
  };
  struct Win {
    int templateId = 0, amount = 0, server = 0;
    std::string name;
    void fields(auto& io) { io(templateId, amount, server, name); }
  };
  struct Wins {
    std::vector<Win> latest, best;
    void fields(auto& io) { io(latest, best); }
  };

  int drawsLeft(const Player& player) { return draws_.read(player.id).remaining + extraDraws_.read(player.id).remaining; }
  void sendState(Player& player) override { player.send(MessageType::WASH_TIMES, {drawsLeft(player)}); }

  void onNewDay(Player& player) override { sendState(player); }

  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::recharged) return;
    int boughtGold = player.hero.boughtGold;
    // Compares the full hundreds after and before this purchase, so that remainders add up;
    // boughtGold already contains deed.count. With 250 gold in total, 120 of it bought now, 250 /
    // 100 - 130 / 100 gives one draw.
    extraDraws_[player.id].remaining +=
        boughtGold / GOLD_PER_EXTRA_DRAW - (boughtGold - static_cast<int>(deed.count)) / GOLD_PER_EXTRA_DRAW;
    sendState(player);
  }

  void sendPrizes(Player& player) {
    // Stays 0 if no prize is gold.
    int top = 0;
    for (auto& prize : goodsOf(allTemplates::washGoldTemplateList->prizes()))
      if (WashGoldTemplateList::isGold(prize.goodsTemplateId)) top = std::max(top, prize.count);
    player.send(MessageType::WASH_INFO, {top});
    player.send(MessageType::WASH_BIGAWARDLIST, wins());
  }

  WashBigAwardList wins() {
    WashBigAwardList lists;
    for (auto& win : wins_.read().latest) lists.latest.push_back({win.templateId, win.amount, win.name, win.server});
    for (auto& win : wins_.read().best) lists.gold.push_back({win.templateId, win.amount, win.name, win.server});
    return lists;
  }

  void spin(Player& player, const DrawRequest& request) {
    auto prizes = allTemplates::washGoldTemplateList->prizes();
    // All this is checked before the payment. An empty list must stop here, because draw needs at
    // least one prize to pick from.
    if ((request.count != 1 && request.count != 10) || drawsLeft(player) < request.count || prizes.empty())
      return world.refuse(player, "淘金次数不足");
    if (!world.pay(player, {gold(request.count == 1 ? WashTimes::PRICE : WashTimes::PRICE_OF_TEN)})) return;
    // Uses up the daily draws first, because they expire. With 3 of them left, a spin of ten takes
    // 3 daily and 7 extra draws.
    int dailyDraws = std::min(request.count, draws_.read(player.id).remaining);
    draws_[player.id].remaining -= dailyDraws;
    extraDraws_[player.id].remaining -= request.count - dailyDraws;
    // Hands out what an earlier spin left, so that the next claim lists the prizes of this spin
    // alone.
    givePrizes(player);
    std::vector<int64_t> weights;  // the larger the amount, the rarer the prize
    // An amount of 10 or less weighs 101, 500 weighs 3, and anything above 1000 weighs 1, so even
    // the largest prize can be won.
    for (auto& prize : prizes) weights.push_back(1 + MAX_WEIGHT / std::max<int64_t>(10, prize.count));
    int cell = 0;
    // Each draw stores its prize, but the client is told only the cell of the last one.
    for (int i = 0; i < request.count; ++i) cell = draw(player, prizes, weights);
    player.send(MessageType::WASH_INDEX, {cell});
    sendState(player);
  }

  void claim(Player& player) {
    WheelPrizes won;
    for (auto& prize : givePrizes(player)) won.prizes.push_back({prize.goodsTemplateId, prize.count});
    player.send(MessageType::WASH_REWARD_LIST, won);
  }

  void onPrizesGiven(const Hero& hero, const Goods& prizes) override {
    world.talk.announceRareGain(hero, NoticeCode::washGoldNotice, prizes);
    for (auto& prize : prizes) addWin({prize.goodsTemplateId, prize.count, hero.server, hero.name});
    world.sendToAll(MessageType::WASH_BIGAWARDLIST, wins());
  }

  void addWin(const Win& win) {
    auto& [latest, best] = *wins_;
    latest.insert(latest.begin(), win);
    if (latest.size() > WashBigAwardList::MAX_LATEST) latest.pop_back();
    if (!WashGoldTemplateList::isGold(win.templateId)) return;
    // Keeps the list sorted from large to small, with equal amounts in order of arrival: 300 added
    // to 500, 300, 100 lands third.
    best.insert(std::ranges::upper_bound(best, win.amount, std::greater{}, &Win::amount), win);
    if (best.size() > WashBigAwardList::MAX_GOLD) best.pop_back();
  }

  PerDay<Draws> draws_{world, "washWheel"};
  PerHero<ExtraDraws> extraDraws_{world, "washWheelBought"};
  PerWorld<Wins> wins_{world, "washWheelWins"};
};

}  // namespace

void Features::addWashWheel(World& world) { world.feature<WashWheel>(); }

}  // namespace sandbox
