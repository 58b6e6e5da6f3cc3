// The gold wheel of fortune. How often a hero can spin it depends on all the gold that the hero has ever bought.
#include "data/static/welfare/wheel_template.h"
#include "protocol/wheels.h"
#include "sandbox/chat/talk.h"
#include "sandbox/promotions/introduced_at.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/welfare/wheel.h"

namespace sandbox {
namespace {

// A paid spin only stores its prize. The hero receives it through handOut(), on a claim or at the
// next login, and handedOut() then adds it to the shared list of winners and tells everybody.
class GoldWheel : public Wheel {
 public:
  explicit GoldWheel(World& theWorld) : Wheel(theWorld, "goldWheelPrizes") {
    on(MessageType::ZHUANPAN_YUANBAO_PICK, &GoldWheel::spin);
    on(MessageType::ZHUANPAN_YUANBAO_GET, [this](Player& player) { handOut(player); });
    on(MessageType::ZHUANPAN_YUANBAO_INFO, &GoldWheel::tellWinners);
  }

 private:
  static constexpr size_t WINNERS_KEPT = 11;

  struct Chances {
    int used = 0;
    void fields(auto& io) { io(used); }
  };
  struct Winner {
    int order = 0, goodsId = 0, count = 0;
    std::string name;
    void fields(auto& io) { io(order, goodsId, count, name); }
  };
  struct Winners {
    std::vector<Winner> latest;
    void fields(auto& io) { io(latest); }
  };

  // Treats a wheel without prizes like no wheel, so callers need one null check and draw() has at
  // least one prize to choose from.
  const YuanbaoTemplateInfo* wheelOf(const Hero& hero) const {
    auto* wheel = allTemplates::yuanbaoTemplateList->getCurrentTemplate(world.seconds(), world.topic<ServerDates>().opening(hero));
    return wheel && !wheel->awardList.empty() ? wheel : nullptr;
  }

  void levelled(Player& player, int before) override {
    if (before < IntroducedAt::goldWheel && player.level >= IntroducedAt::goldWheel) tell(player);
  }

  void tell(Player& player) override {
    player.send(MessageType::ZHUANPAN_YUANBAO_ISOPEN, WheelOffered{player.level >= IntroducedAt::goldWheel && wheelOf(player.hero)});
    tellChances(player, 0);
  }

  // Slot 0 reports the chances without a draw, because draw() counts cells from 1.
  void tellChances(Player& player, int slot) {
    player.send(MessageType::ZHUANPAN_YUANBAO_PICK, YuanbaoPick{player.hero.charged, slot, chances_.read(player.id).used});
  }

  void did(Player& player, const Deed& deed) override {
    if (deed.kind == Deed::recharged) tellChances(player, 0);
  }

  void spin(Player& player) {
    auto* wheel = wheelOf(player.hero);
    // Refers to the stored count, so tellChances() already reads the raised value after a spin.
    int& used = chances_[player.id].used;
    // The division drops the remainder: charged gold worth 2.5 chances allows 2 spins, and with 2
    // used the next one is refused.
    if (!wheel || used >= player.hero.charged / YuanbaoPick::GOLD_A_CHANCE) return world.refuse(player, "没有抽奖机会");
    // Payment comes before the count, so a hero who cannot pay keeps the chance.
    if (!world.pay(player, {gold(YuanbaoPick::PRICE)})) return;
    ++used;
    std::vector<int64_t> weights;
    // The prize's third number is its weight. Raising it to at least 1 keeps every prize possible
    // and the total above zero.
    for (auto& prize : wheel->awardList) weights.push_back(std::max<int64_t>(1, numberAt(prize, 2)));
    tellChances(player, draw(player, wheel->awardList, weights));
  }

  void handedOut(const Hero& hero, const Goods& won) override {
    YuanbaoWinners news;
    auto& latest = winners_->latest;
    world.talk.reportGain(hero, NoticeCode::yuanbaoZhuanpan, won);
    for (auto& prize : won) {
      // The newest winner stays at the back, so numbering carries on after old ones are dropped:
      // with orders 5 to 15 kept, 16 comes in and 5 goes.
      latest.push_back({latest.empty() ? 1 : latest.back().order + 1, prize.goodsTemplateId, prize.count, hero.name});
      news.winners.push_back({latest.back().order, prize.goodsTemplateId, prize.count, hero.name});
      if (latest.size() > WINNERS_KEPT) latest.erase(latest.begin());
    }
    world.tellAll(MessageType::ZHUANPAN_YUANBAO_INFO, news);
  }

  void tellWinners(Player& player) {
    YuanbaoWinners all;
    for (auto& winner : winners_.read().latest) all.winners.push_back({winner.order, winner.goodsId, winner.count, winner.name});
    player.send(MessageType::ZHUANPAN_YUANBAO_INFO, all);
  }

  PerHero<Chances> chances_{world, "goldWheel"};
  PerWorld<Winners> winners_{world, "goldWheelWinners"};
};

}  // namespace

template class Listed<GoldWheel>;

}  // namespace sandbox
