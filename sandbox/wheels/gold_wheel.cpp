// The gold wheel of fortune. How often a hero can spin it depends on all the gold that the hero has ever bought.
#include "data/static/welfare/wheel_template.h"
#include "protocol/wheels.h"
#include "sandbox/chat/talk.h"
#include "sandbox/promotions/introduced_at.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/wheels/wheel.h"

namespace sandbox {
namespace {

// chances_ belongs to each hero, while winners_ is one list for the whole world. spin() changes
// the first, and onPrizesGiven() the second, once prizes are handed over.
class GoldWheel : public Wheel {
 public:
  explicit GoldWheel(World& theWorld) : Wheel(theWorld, "goldWheelPrizes") {
    on(MessageType::ZHUANPAN_YUANBAO_PICK, &GoldWheel::spin);
    on(MessageType::ZHUANPAN_YUANBAO_GET, [this](Player& player) { givePrizes(player); });
    on(MessageType::ZHUANPAN_YUANBAO_INFO, &GoldWheel::sendWinners);
  }

 private:
  struct Chances {
    int usedChances = 0;
    void fields(auto& io) { io(usedChances); }
  };
  // The order number rises by one with each prize, and the name is stored as it was at the time of
  // the win.
  struct Winner {
    int order = 0, templateId = 0, count = 0;
    std::string name;
    void fields(auto& io) { io(order, templateId, count, name); }
  };
  struct Winners {
    std::vector<Winner> latest;
    void fields(auto& io) { io(latest); }
  };

  // Returns null both when no wheel is running and when the wheel has no prizes, so spin() never
  // draws from an empty list.
  const YuanbaoTemplateInfo* findWheel(const Hero& hero) const {
    auto* wheel = allTemplates::yuanbaoTemplateList->getCurrentTemplate(world.now(), world.feature<ServerDates>().openedAt(hero));
    return wheel && !wheel->awardList.empty() ? wheel : nullptr;
  }

  void onLevelUp(Player& player, int previousLevel) override {
    if (previousLevel < IntroducedAt::goldWheel && player.level >= IntroducedAt::goldWheel) sendState(player);
  }

  // The wheel shows as open only if the hero has the level and a wheel is running. The chances are
  // sent in either case.
  void sendState(Player& player) override {
    player.send(MessageType::ZHUANPAN_YUANBAO_ISOPEN, {player.level >= IntroducedAt::goldWheel && findWheel(player.hero)});
    sendChances(player, 0);
  }

  void sendChances(Player& player, int slotNumber) {
    player.send(MessageType::ZHUANPAN_YUANBAO_PICK, {player.hero.boughtGold, slotNumber, chances_.read(player.id).usedChances});
  }

  // Bought gold raises the number of chances, so the client gets the new total at once.
  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind == Deed::recharged) sendChances(player, 0);
  }

  void spin(Player& player) {
    auto* wheel = findWheel(player.hero);
    int& usedChances = chances_[player.id].usedChances;
    // Only full multiples count: with gold bought for 3.9 chances, a fourth spin is refused.
    if (!wheel || usedChances >= player.hero.boughtGold / YuanbaoPick::GOLD_PER_CHANCE) return world.refuse(player, "没有抽奖机会");
    // A failed payment returns before the chance is counted and before anything is drawn.
    if (!world.pay(player, {gold(YuanbaoPick::PRICE)})) return;
    ++usedChances;
    // The draw runs before the message is sent, so the answer holds both the cell and the raised
    // count.
    sendChances(player, draw(player, wheel->awardList));
  }

  void onPrizesGiven(const Hero& hero, const Goods& won) override {
    YuanbaoWinners addedWinners;
    auto& latest = winners_->latest;
    world.talk.announceRareGain(hero, NoticeCode::yuanbaoZhuanpan, won);
    for (auto& prize : won) {
      // Numbering continues from the newest entry and starts at 1 only in an empty list: after
      // order 41 comes 42, even if older entries have been dropped.
      latest.push_back({latest.empty() ? 1 : latest.back().order + 1, prize.goodsTemplateId, prize.count, hero.name});
      addedWinners.winners.push_back({latest.back().order, prize.goodsTemplateId, prize.count, hero.name});
      // The list grows by one entry in each pass, so dropping the oldest one is enough to keep the
      // limit.
      if (latest.size() > YuanbaoWinners::MAX_WINNERS) latest.erase(latest.begin());
    }
    // Everybody online gets just the new winners; sendWinners() sends the whole stored list to a
    // player who asks.
    world.sendToAll(MessageType::ZHUANPAN_YUANBAO_INFO, addedWinners);
  }

  void sendWinners(Player& player) {
    YuanbaoWinners message;
    for (auto& winner : winners_.read().latest) message.winners.push_back({winner.order, winner.templateId, winner.count, winner.name});
    player.send(MessageType::ZHUANPAN_YUANBAO_INFO, message);
  }

  PerHero<Chances> chances_{world, "goldWheel"};
  PerWorld<Winners> winners_{world, "goldWheelWinners"};
};

}  // namespace

void Features::addGoldWheel(World& world) { world.feature<GoldWheel>(); }

}  // namespace sandbox
