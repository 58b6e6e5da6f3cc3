// The daily wheel of fortune, and the items that players get for the points it gives.
#include <algorithm>

#include "data/static/welfare/wheel_template.h"
#include "protocol/wheels.h"
#include "sandbox/promotions/introduced_at.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/wheels/wheel.h"

namespace sandbox {
namespace {

// Spins cost gold and bring both prizes and points; exchange() turns the points into items.
// Requests for spins and exchanges are answered with the current state even when refused, so the
// client stays in step with the server.
class DailyWheel : public Wheel {
 public:
  explicit DailyWheel(World& theWorld) : Wheel(theWorld, "dailyWheelPrizes") {
    on(MessageType::ZHUANPAN_PICK, &DailyWheel::spin);
    on(MessageType::ZHUANPAN_AWARD, &DailyWheel::claim);
    on(MessageType::ZHUANPAN_EXCHANGE, &DailyWheel::exchange);
  }

 private:
  // Each template id may appear only once, because exchange() takes the first match and counts the
  // exchanges by that id.
  static constexpr ZhuanpanExchange::Offer OFFERS[] = {
      {1, 101001, 10, 100, 5}, {2, 100116, 5, 150, 5}, {3, 100029, 10, 200, 3}, {4, 100004, 20, 300, 3}, {5, 100007, 5, 400, 1}};

  struct Score {
    int unused = 0, score = 0;
    void fields(auto& io) { io(unused, score); }
  };
  // Spins and exchanges are limited by the day, while the score is kept per hero, so points can be
  // saved up over several days.
  struct Today {
    int spins = 0;
    std::map<int, int> exchanged;  // by template id
    void fields(auto& io) { io(spins, exchanged); }
  };

  const ZhuanPanTemplateInfo* findWheel(const Hero& hero) const {
    auto* wheel = allTemplates::zhuanpanTemplateList->getCurrentTemplate(world.now(), world.feature<ServerDates>().openedAt(hero));
    return wheel && !wheel->itemList.empty() ? wheel : nullptr;
  }

  // Tells the player only when a level-up crosses the required level, also if it skips several
  // levels at once.
  void onLevelUp(Player& player, int previousLevel) override {
    if (previousLevel < IntroducedAt::dailyWheel && player.level >= IntroducedAt::dailyWheel) sendState(player);
  }

  void sendState(Player& player) override {
    player.send(MessageType::ZHUANPAN_INFO, {player.level >= IntroducedAt::dailyWheel && findWheel(player.hero)});
  }

  // The daily counts start again, so the client needs fresh spins and offers as well as the state
  // of the wheel.
  void onNewDay(Player& player) override {
    sendState(player);
    sendSpins(player);
    sendOffers(player);
  }

  void spin(Player& player, const DrawRequest& request) {
    int& spins = today_[player.id].spins;
    int& score = scores_[player.id].score;
    auto* wheel = findWheel(player.hero);
    // Stays 0 unless a draw takes place, so a refused or unpaid request reports no cell.
    int cell = 0;
    if (request.count != 1 && request.count != 10) world.refuseSilently(player);  // any other count only asks for the current state
    else if (!wheel || spins + request.count > ZhuanpanPick::SPINS_PER_DAY) world.refuse(player, "今日抽奖次数不足");
    else if (world.pay(player, {gold(wheel->money * request.count)})) {
      // Prizes of earlier spins are given before new ones are drawn, which keeps the two apart.
      givePrizes(player);
      // Only the cell of the last draw is kept for the answer.
      for (int i = 0; i < request.count; ++i) cell = draw(player, wheel->itemList);
      spins += request.count;
      // The cap holds the score at 32,767: 32,760 points plus ten spins at 1 point would make
      // 32,770.
      score = std::min(score + wheel->score * request.count, INT16_MAX);
      world.reportDeed(player, {MessageType::ZHUANPAN_PICK, request.count});
    }
    sendSpins(player, cell);
  }

  void sendSpins(Player& player, int cell = 0) {
    player.send(MessageType::ZHUANPAN_PICK, {cell, today_.read(player.id).spins, scores_.read(player.id).score});
  }

  // Sends an answer even when there is nothing to give; its list of prizes is then empty.
  void claim(Player& player) {
    ZhuanpanAward award;
    for (auto& prize : givePrizes(player)) award.prizes.push_back({prize.goodsTemplateId, prize.count});
    player.send(MessageType::ZHUANPAN_AWARD, award);
  }

  void exchange(Player& player, const ZhuanpanExchangeRequest& request) {
    int& score = scores_[player.id].score;
    // Looking up an item in this map adds it with a count of 0, so a first exchange needs no
    // special case.
    auto& exchanged = today_[player.id].exchanged;
    auto* offer = std::ranges::find(OFFERS, request.templateId, &ZhuanpanExchange::Offer::templateId);
    if (offer == std::end(OFFERS)) world.refuseSilently(player);  // any other template id only asks for the current state
    else if (exchanged[offer->templateId] >= offer->maxExchanges) world.refuse(player, "兑换次数已用完");
    else if (score < offer->price) world.refuse(player, "积分不足");
    else {
      // The score covers the price by now, so it cannot fall below 0.
      score -= offer->price;
      ++exchanged[offer->templateId];
      world.give(player, {{offer->templateId, offer->count}});
    }
    sendOffers(player);
  }

  void sendOffers(Player& player) {
    ZhuanpanExchange answer{.score = scores_.read(player.id).score, .exchangeCounts = {}, .offers = {std::begin(OFFERS), std::end(OFFERS)}};
    // Lists only items looked up in today's map; an offer that is not in it has no exchanges yet.
    for (auto [templateId, count] : today_.read(player.id).exchanged) answer.exchangeCounts.push_back({templateId, count});
    player.send(MessageType::ZHUANPAN_EXCHANGE, answer);
  }

  PerHero<Score> scores_{world, "dailyWheel"};
  PerDay<Today> today_{world, "dailyWheel"};
};

}  // namespace

void Features::addDailyWheel(World& world) { world.feature<DailyWheel>(); }

}  // namespace sandbox
