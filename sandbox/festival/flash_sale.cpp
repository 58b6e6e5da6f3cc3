// The flash sale: one purchase per hero in each time slot, while stock lasts. A few bots have always bought already.
#include "data/static/activities/festival_template.h"
#include "protocol/festival.h"
#include "sandbox/bots/bots.h"
#include "sandbox/festival/festival.h"
#include "sandbox/kept.h"

namespace sandbox {

class FlashSale : public Topic {
 public:
  explicit FlashSale(World& theWorld) : Topic(theWorld) {
    on<FestivalChoice>(MessageType::DOUBLE_ELEVEN_ONE_INFO,
                       [this](Player& player, auto&) { player.send(MessageType::DOUBLE_ELEVEN_ONE_INFO, describe()); });
    on(MessageType::DOUBLE_ELEVEN_ONE_BUY, &FlashSale::buy);
  }

 private:
  static constexpr size_t QUICK_BOTS = 8;

  struct Sold {
    std::map<int, std::vector<int64_t>> buyers;  // by the slot's begin time, because its position changes when the table is rebuilt
    void fields(auto& io) { io(buyers); }
  };

  int current() const { return allTemplates::doubleElevenViewOneTemplateList->getCurIndex(world.seconds()); }

  std::vector<int64_t> buyersOf(int position) {
    auto* slot = allTemplates::doubleElevenViewOneTemplateList->getTemplateById(position);
    if (!slot || world.seconds() < slot->beginTime) return {};
    std::vector<int64_t> buyers;
    for (auto* one : world.bots.near(INT16_MAX, QUICK_BOTS))
      if (std::ssize(buyers) < slot->count / 2) buyers.push_back(one->id);
    if (auto& sold = sold_.read().buyers; sold.contains(slot->beginTime))
      std::ranges::copy(sold.at(slot->beginTime), std::back_inserter(buyers));
    return buyers;
  }

  void buy(Player& player, const FestivalChoice& choice) {
    if (!admitToFestival(world, player)) return;
    auto* slot = allTemplates::doubleElevenViewOneTemplateList->getTemplateById(choice.number);
    if (!slot || slot->award.empty() || world.seconds() < slot->beginTime || world.seconds() > slot->endTime)
      return world.refuse(player, "不在本场秒杀的时间内");
    auto buyers = buyersOf(choice.number);
    if (std::ranges::count(buyers, player.id) > 0) return world.refuse(player, "每人限购一份");
    if (std::ssize(buyers) >= slot->count) return world.refuse(player, "已经抢光了");
    if (!world.pay(player, {gold(slot->price)})) return;
    sold_->buyers[slot->beginTime].push_back(player.id);
    world.give(player, goodsOf({slot->award.front()}));
    world.tip(player, "抢购成功");
    world.tellAll(MessageType::DOUBLE_ELEVEN_ONE_INFO, describe());
  }

  FlashSaleInfo describe() {
    FlashSaleInfo info;
    for (int position : {current() - 1, current()}) {
      auto& slot = info.slots.emplace_back(position);
      for (int64_t id : buyersOf(position))
        if (auto* hero = world.hero(id)) slot.buyers.push_back({id, hero->name, hero->server});
    }
    return info;
  }

  void everySecond() override {
    int before = std::exchange(position_, current());
    if (before != 0 && before != position_) world.tellAll(MessageType::DOUBLE_ELEVEN_ONE_INFO, describe());
  }

  int position_ = 0;
  PerWorld<Sold> sold_{world, "flashSale"};
};

template class Listed<FlashSale>;

}  // namespace sandbox
