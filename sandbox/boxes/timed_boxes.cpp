// Bosses leave treasure boxes. A box that was put into a slot opens after its time, or sooner for gold, and gives one of its rewards.
#include "data/static/goods/box_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/boxes.h"
#include "sandbox/bag/bag.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/saved_data.h"

namespace sandbox {

// A killed boss brings the hero a box as an item, fillSlot() moves it into a numbered slot with an
// opening time, and openBox() exchanges it for one reward. The slots are kept per hero, and
// sendBoxes() follows each change of them.
class TimedBoxes : public Feature {
 public:
  explicit TimedBoxes(World& theWorld) : Feature(theWorld) {
    on(MessageType::BOX_MOVE, &TimedBoxes::fillSlot);
    on(MessageType::BOX_FETCH, &TimedBoxes::openBox);
    world.feature<SmallTalk>().newsSources.push_back([this](const Hero& bot) {
      auto& boxes = allTemplates::boxTemplateList->getTemplates();
      // Bots report the first rare box in the table that has rewards. Without such a box, or for a
      // bot below the level for boxes, the notice stays empty.
      auto rare = std::ranges::find_if(boxes, [](auto& box) { return isRare(box.id) && !box.itemList.empty(); });
      if (rare == boxes.end() || bot.level < NewModuleLevelConfig::boxLevel) return PlayerNotice{};
      return openedNotice(rare->id, world.randomElement(goodsOf(rare->itemList)));
    });
  }

 private:
  // Holds the moment of opening and not the time left, so nothing has to be counted down and the
  // wait goes on while the player is away.
  struct Box {
    int templateId = 0, opensAtSeconds = 0;
    void fields(auto& io) { io(templateId, opensAtSeconds); }
  };
  struct Slots {
    std::map<int, Box> boxes;
    void fields(auto& io) { io(boxes); }
  };

  void fillSlot(Player& player, const BoxMoveRequest& request) {
    if (request.slotNumber < 1 || request.slotNumber > BoxItemInfo::SLOTS)
      return world.reportInvalidRequest(player, "fills a slot that does not exist");
    auto& items = player.hero.items;
    // Items in places before the first box slot are not considered. The box pointer below is null
    // both if no item has the id and if the table lacks its template.
    auto stored =
        std::find_if(items.lower_bound(Bag::FIRST_BOX_SLOT), items.end(), [&](auto& entry) { return entry.second.id == request.goodsId; });
    auto* box = stored == items.end() ? nullptr : allTemplates::boxTemplateList->getTemplate(stored->second.templateId);
    auto& boxes = slots_[player.id].boxes;
    bool isFilled = boxes.contains(request.slotNumber);
    if (!box && isFilled) return world.refuseSilently(player);  // the second request of a double tap
    if (!box) return world.refuse(player, "没有这个宝箱");
    if (isFilled) return world.refuse(player, "这里已经有宝箱了");
    // A box with a time of 3600 that is put in at second 1000 opens at second 4600.
    boxes[request.slotNumber] = {box->id, world.nowSeconds() + static_cast<int>(numberAt(box->time, 0))};
    // erase() invalidates the iterator, so the place is noted first for sendSlots().
    int bagSlot = stored->first;
    items.erase(stored);
    sendBoxes(player);
    world.bag.sendSlots(player, {bagSlot});
  }

  void openBox(Player& player, const BoxFetchRequest& request) {
    auto& boxes = slots_[player.id].boxes;
    if (!boxes.contains(request.slotNumber)) return world.refuse(player, "这里没有宝箱");
    // A copy, because the entry is erased before the reward and the notice need its template id.
    Box box = boxes.at(request.slotNumber);
    auto* row = allTemplates::boxTemplateList->getTemplate(box.templateId);
    int secondsLeft = row ? box.opensAtSeconds - world.nowSeconds() : 0;  // nobody pays for a box that the tables have lost
    // The price follows from the seconds left. If the payment fails, the box stays in its slot
    // with its time unchanged.
    if (secondsLeft > 0 && request.pay && !world.pay(player, {gold(static_cast<int>(BoxFetchRequest::getGoldBySec(secondsLeft)))})) return;
    if (secondsLeft > 0 && !request.pay) return world.refuse(player, "宝箱还在开启中");
    boxes.erase(request.slotNumber);
    sendBoxes(player);
    // The slot has been freed by now, so a box without rewards does not block it.
    if (!row || row->itemList.empty()) return;
    // Drawn once, so that the gift, the award message and the notice agree.
    GoodsEntry reward = world.randomElement(goodsOf(row->itemList));
    world.give(player, {reward});
    player.send(MessageType::BOX_AWARD, {.items = {{reward.goodsTemplateId, reward.count}}});
    if (isRare(box.templateId)) world.talk.announceLater(player.hero, openedNotice(box.templateId, reward));
  }

  static PlayerNotice openedNotice(int boxId, const GoodsEntry& reward) {
    return {.code = NoticeCode::openBoxNotice, .templateId = reward.goodsTemplateId, .boxId = boxId, .count = reward.count};
  }

  void onLogin(Player& player) override { sendBoxes(player); }

  // Sends the complete set of filled slots and not just a change, so the same message serves the
  // login.
  void sendBoxes(Player& player) {
    BoxUpdate update;
    for (auto& [slotNumber, box] : slots_.read(player.id).boxes)
      update.slots.push_back({slotNumber, box.templateId, ServerTime{box.opensAtSeconds}});
    player.send(MessageType::BOX_UPDATE, update);
  }

  void onDeed(Player& player, const Deed& deed) override {
    auto& kinds = allTemplates::boxTemplateList->getTemplates();
    // The table must not be empty, because a random kind is drawn from it next.
    if (deed.kind != Deed::bossKilled || player.level < NewModuleLevelConfig::boxLevel || player.hero.isBot() || kinds.empty()) return;
    Goods box{{world.randomElement(kinds).id, 1}};
    if (world.bag.hasRoomFor(player.hero, box)) return world.give(player, box);
    // Without the message of give(), which would cover the last words of the boss.
    world.mail(
        player.id,
        {"宝箱栏已满", "首领留下的宝箱，宝箱栏里放不下了。请先开启几只，再来领取：点右上角的“宝箱”，它也可能收在“更多”里。", box, true});
  }

  void equipForTrial(Player& player) override {
    for (auto& box : allTemplates::boxTemplateList->getTemplates()) world.give(player, {{box.id, 2}});
  }

  PerHero<Slots> slots_{world, "timedBoxes"};
};

void Features::addTimedBoxes(World& world) { world.feature<TimedBoxes>(); }

}  // namespace sandbox
