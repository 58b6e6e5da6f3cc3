// Bosses leave treasure boxes. A box that was put into a slot opens after its time, or sooner for gold, and gives one of its rewards.
#include "data/static/goods/box_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "protocol/boxes.h"
#include "sandbox/bag/bag.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/kept.h"

namespace sandbox {

class TimedBoxes : public Topic {
 public:
  explicit TimedBoxes(World& theWorld) : Topic(theWorld) {
    on(MessageType::BOX_MOVE, &TimedBoxes::move);
    on(MessageType::BOX_FETCH, &TimedBoxes::fetch);
    world.topic<SmallTalk>().news.push_back([this](const Hero& bot) {
      auto& boxes = allTemplates::boxTemplateList->getTemplates();
      auto rare = std::ranges::find_if(boxes, [](auto& box) { return isRare(box.id) && !box.itemList.empty(); });
      if (rare == boxes.end() || bot.level < NewModuleLevelConfig::boxLevel) return PlayerNotice{};
      return newsOf(rare->id, world.anyOf(goodsOf(rare->itemList)));
    });
  }

 private:
  struct Box {
    int templateId = 0, endTime = 0;
    void fields(auto& io) { io(templateId, endTime); }
  };
  struct Slots {
    std::map<int, Box> boxes;
    void fields(auto& io) { io(boxes); }
  };

  void move(Player& player, const BoxMoveRequest& request) {
    if (request.slot < 1 || request.slot > BoxItemInfo::SLOTS) return world.complain(player, "fills a slot that there is not");
    auto& items = player.hero.items;
    auto stored = std::find_if(items.lower_bound(Bag::BOXES), items.end(), [&](auto& entry) { return entry.second.id == request.goodsId; });
    auto* box = stored == items.end() ? nullptr : allTemplates::boxTemplateList->getTemplate(stored->second.templateId);
    if (!box && slots_.read(player.id).boxes.contains(request.slot)) return world.refuse(player);  // the second request of a double tap
    if (!box) return world.refuse(player, "没有这个宝箱");
    Box counting{box->id, world.seconds() + static_cast<int>(numberAt(box->time, 0))};
    if (!slots_[player.id].boxes.emplace(request.slot, counting).second) return world.refuse(player, "这里已经有宝箱了");
    int place = stored->first;
    items.erase(stored);
    loggedIn(player);
    world.bag.tell(player, {place});
  }

  void fetch(Player& player, const BoxFetchRequest& request) {
    auto& boxes = slots_[player.id].boxes;
    if (!boxes.contains(request.slot)) return world.refuse(player, "这里没有宝箱");
    Box box = boxes.at(request.slot);
    int left = box.endTime - world.seconds();
    if (left > 0 && request.pay && !world.pay(player, {gold(static_cast<int>(BoxFetchRequest::getGoldBySec(left)))})) return;
    if (left > 0 && !request.pay) return world.refuse(player, "宝箱还在开启中");
    boxes.erase(request.slot);
    loggedIn(player);
    auto* row = allTemplates::boxTemplateList->getTemplate(box.templateId);
    if (!row || row->itemList.empty()) return;
    GoodsEntry reward = world.anyOf(goodsOf(row->itemList));
    world.give(player, {reward});
    player.send(MessageType::BOX_AWARD, BoxAward{.items = {{reward.goodsTemplateId, reward.count}}});
    if (isRare(box.templateId)) world.talk.report(player.hero, newsOf(box.templateId, reward));
  }

  static PlayerNotice newsOf(int boxId, const GoodsEntry& reward) {
    return {.code = NoticeCode::openBoxNotice, .templateId = reward.goodsTemplateId, .boxId = boxId, .count = reward.count};
  }

  void loggedIn(Player& player) override {
    BoxUpdate update;
    for (auto& [slot, box] : slots_.read(player.id).boxes) update.slots.push_back({slot, box.templateId, box.endTime});
    player.send(MessageType::BOX_UPDATE, update);
  }

  void did(Player& player, const Deed& deed) override {
    auto& kinds = allTemplates::boxTemplateList->getTemplates();
    if (deed.kind != Deed::bossKilled || player.level < NewModuleLevelConfig::boxLevel || player.hero.isBot() || kinds.empty()) return;
    Goods box{{world.anyOf(kinds).id, 1}};
    bool fits = world.bag.put(player, box[0]) == 0;
    // Warns the player if this box has taken the last free place, because bosses then leave no more boxes.
    if (fits && !world.bag.holds(player.hero, box)) world.tip(player, "宝箱栏已满，请先开启宝箱");
  }

  void equipForTrial(Player& player) override {
    for (auto& box : allTemplates::boxTemplateList->getTemplates()) world.give(player, {{box.id, 2}});
  }

  PerHero<Slots> slots_{world, "timedBoxes"};
};

template class Listed<TimedBoxes>;

}  // namespace sandbox
