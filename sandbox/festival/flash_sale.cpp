// The flash sale: one purchase per hero in each time slot, while stock lasts. A few bots have always bought already.
#include "data/static/activities/festival_template.h"
#include "protocol/festival.h"
#include "sandbox/bots/bots.h"
#include "sandbox/festival/festival.h"
#include "sandbox/saved_data.h"

namespace sandbox {

// Only purchases by heroes are stored. The bots are added anew whenever buyersOf() is called, and
// since both the check for stock and the list on the screen use it, they agree with each other.
class FlashSale : public Feature {
 public:
  explicit FlashSale(World& theWorld) : Feature(theWorld) {
    on(MessageType::DOUBLE_ELEVEN_ONE_INFO,
       [this](Player& player, auto&) { player.send(MessageType::DOUBLE_ELEVEN_ONE_INFO, describe()); });
    on(MessageType::DOUBLE_ELEVEN_ONE_BUY, &FlashSale::buy);
  }

 private:
  static constexpr size_t MAX_BOT_BUYERS = 8;

  struct Sales {
    std::map<ServerTime, std::vector<int64_t>> buyers;  // by the slot's begin time, because its number changes when the table is rebuilt
    void fields(auto& io) { io(buyers); }
  };

  int currentSlotNumber() const { return allTemplates::doubleElevenViewOneTemplateList->getCurIndex(world.now()); }

  // Returns nobody for an unknown slot or one that has not begun, so that bots do not seem to buy
  // in advance.
  std::vector<int64_t> buyersOf(int slotNumber) {
    auto* slot = allTemplates::doubleElevenViewOneTemplateList->getTemplateById(slotNumber);
    if (!slot || world.now() < slot->beginTime) return {};
    std::vector<int64_t> buyers;
    // Bots take at most half of the stock, rounded down: 2 of 5 pieces, and none if there is only
    // 1. So some always remain for heroes.
    for (auto* bot : world.bots.nearLevel(INT16_MAX, MAX_BOT_BUYERS))
      if (std::ssize(buyers) < slot->count / 2) buyers.push_back(bot->id);
    for (int64_t heroId : valueAt(sales_.read().buyers, slot->beginTime)) buyers.push_back(heroId);
    return buyers;
  }

  void buy(Player& player, const FlashSaleRequest& request) {
    if (!checkFestivalRuns(world, player)) return;
    auto* slot = allTemplates::doubleElevenViewOneTemplateList->getTemplateById(request.slotNumber);
    // The award must not be empty, because its first entry is handed out below. Both the first and
    // the last moment of the slot count as inside it.
    if (!slot || slot->award.empty() || world.now() < slot->beginTime || world.now() > slot->endTime)
      return world.refuse(player, "不在本场秒杀的时间内");
    auto buyers = buyersOf(request.slotNumber);
    if (contains(buyers, player.id)) return world.refuse(player, "每人限购一份");
    if (std::ssize(buyers) >= slot->count) return world.refuse(player, "已经抢光了");
    if (!world.pay(player, {gold(slot->price)})) return;
    // Stored before describe() runs below, so that the list sent to everybody includes this
    // purchase.
    sales_->buyers[slot->beginTime].push_back(player.id);
    world.give(player, goodsOf({slot->award.front()}));
    world.showTip(player, "抢购成功");
    world.sendToAll(MessageType::DOUBLE_ELEVEN_ONE_INFO, describe());
  }

  FlashSaleInfo describe() {
    FlashSaleInfo info;
    // The previous slot is shown beside the current one. A number without a slot still gets an
    // entry, but with no buyers.
    for (int slotNumber : {currentSlotNumber() - 1, currentSlotNumber()}) {
      auto& slot = info.slots.emplace_back(slotNumber);
      // Ids for which no hero is found are left out, so the list can be shorter than the number of
      // pieces sold.
      for (int64_t id : buyersOf(slotNumber))
        if (auto* hero = world.hero(id)) slot.buyers.push_back({id, hero->name, hero->server});
    }
    return info;
  }

  void onSecond() override {
    // While the remembered number is 0, as after a start, the current one is only recorded. Later,
    // each change of slot is sent to everybody once.
    int previousSlotNumber = std::exchange(shownSlotNumber_, currentSlotNumber());
    if (previousSlotNumber != 0 && previousSlotNumber != shownSlotNumber_) world.sendToAll(MessageType::DOUBLE_ELEVEN_ONE_INFO, describe());
  }

  int shownSlotNumber_ = 0;
  PerWorld<Sales> sales_{world, "flashSale"};
};

void Features::addFlashSale(World& world) { world.feature<FlashSale>(); }

}  // namespace sandbox
