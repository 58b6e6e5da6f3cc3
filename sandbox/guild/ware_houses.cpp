/*
 * Keeps a stock of items for each guild and a queue of members' requests, and mails an item to the
 * member when a request is granted. Every access goes through houseOf(), which first brings the
 * record up to date with the item table and the member list. Requests are granted by an officer in
 * deal() or without one in serveWaiting(), and both end in handOut(), which takes the item from
 * stock, clears the request and writes the log. serveWaiting() runs whenever something may have
 * made a request grantable: new stock, changed settings, bots' requests, or a short time after a
 * member asks.
 */
#include "sandbox/guild/ware_houses.h"

#include "data/static/people/league_template.h"
#include "engine/base/text.h"
#include "sandbox/friends/friends.h"

namespace sandbox {

namespace {
constexpr int FIRST_STOCK = 2;  // of each item, in a new guild
// The oldest entry is dropped when a 51st is added.
constexpr size_t LOG_LENGTH = 50;
constexpr int64_t BOTS_HAND_OUT_AFTER_MS = 3000;
}  // namespace

WareHouses::WareHouses(World& theWorld) : Topic(theWorld) {
  on(MessageType::LEAGUE_ITEM_REQUEST_LIST, &WareHouses::list);
  on(MessageType::LEAGUE_ITEM_REQUEST_LOG, &WareHouses::listLog);
  on(MessageType::LEAGUE_ITEM_REQUEST, &WareHouses::ask);
  on(MessageType::LEAGUE_ITEM_REQUEST_DEAL, &WareHouses::deal);
  on(MessageType::LEAGUE_ITEM_REQUEST_SET, &WareHouses::set);
}

// Creates the record on first use. try_emplace() leaves existing items alone, so stock and
// settings survive while new table rows get their first stock. Requests of heroes who have left
// the guild are dropped here, which is why the other methods need not check membership. The map
// keeps the returned reference valid when other guilds are added.
WareHouses::House& WareHouses::houseOf(const Guild& guild) {
  auto& house = houses_->byGuild[guild.id];
  for (auto& row : allTemplates::leagueWareHouseTemplateList->getTemplates())
    house.items.try_emplace(row.templateId, LeagueItemState{row.templateId, FIRST_STOCK, 0, row.club_wealth});
  std::erase_if(house.wishes, [&](auto& wish) { return !guild.members.contains(wish.first); });
  return house;
}

int WareHouses::wishOf(const House& house, int64_t heroId) {
  auto wish = std::ranges::find(house.wishes, heroId, &std::pair<int64_t, int>::first);
  return wish == house.wishes.end() ? 0 : wish->second;
}

// Keeps at most one request for each hero. Asking for the same item again keeps the place in the
// queue; another item goes to the end. From A:5, B:7, a request by A for 9 gives B:7, A:9.
void WareHouses::wish(House& house, int64_t heroId, int itemId) {
  if (wishOf(house, heroId) == itemId) return;
  std::erase_if(house.wishes, [heroId](auto& wish) { return wish.first == heroId; });
  if (itemId) house.wishes.emplace_back(heroId, itemId);
}

void WareHouses::store(const Guild& guild, const Goods& goods) {
  auto& items = houseOf(guild).items;
  // The stock stops at 32767: 32760 plus 20 gives 32767, and the rest is lost.
  for (auto& entry : goods)
    if (auto item = items.find(entry.goodsTemplateId); item != items.end())
      item->second.amount = std::min<int>(item->second.amount + entry.count, INT16_MAX);
  // Serves the queue before the members are told, so that the page they get shows what is left.
  serveWaiting(guild);
  tellAll(guild);
}

LeagueItemRequestList WareHouses::describe(const Guild& guild) {
  auto& house = houseOf(guild);
  LeagueItemRequestList list;
  for (auto& [id, item] : house.items) list.items.push_back(item);
  for (auto [id, itemId] : house.wishes) {
    auto& hero = *world.hero(id);
    list.users.push_back(
        {id, itemId, hero.name, hero.level, hero.career, guilds().earned(hero), hero.seenAt, world.topic<Friends>().isOnline(id)});
  }
  return list;
}

void WareHouses::tellAll(const Guild& guild) {
  // The description is only built if somebody is there to receive it.
  if (!guilds().present(guild).empty()) guilds().tell(guild, MessageType::LEAGUE_ITEM_REQUEST_LIST, describe(guild));
}

void WareHouses::list(Player& player) {
  auto* guild = guilds().ofMember(player);
  if (!guild) return;
  // Comes before the reply, so the first member to open the page on a day already sees the bots'
  // requests.
  letBotsWish(*guild);
  player.send(MessageType::LEAGUE_ITEM_REQUEST_LIST, describe(*guild));
}

void WareHouses::listLog(Player& player) {
  if (auto* guild = guilds().ofMember(player)) player.send(MessageType::LEAGUE_ITEM_REQUEST_LOG, LeagueItemRequestLog{houseOf(*guild).log});
}

void WareHouses::letBotsWish(const Guild& guild) {
  auto& house = houseOf(guild);
  // Members are sorted by id and bots have the highest ids, so everything from here to the end is
  // a bot.
  auto firstBot = guild.members.lower_bound(FIRST_BOT);
  if (guild.leader() >= FIRST_BOT || firstBot == guild.members.end() || house.items.empty()) return;
  // Set only after the checks above, so a guild that gets its first bot later in the day still has
  // its turn.
  if (std::exchange(botsHaveWished_[guild.id], true)) return;
  for (auto member = firstBot; member != guild.members.end(); ++member) {
    // The bot's id picks the item: with 8 items, an id that leaves remainder 3 gets the fourth.
    // The check for an empty house above also prevents a division by zero.
    auto& item = std::next(house.items.begin(), member->first % std::ssize(house.items))->second;
    if (guilds().earned(*world.hero(member->first)) >= item.needWealth) wish(house, member->first, item.itemId);
  }
  serveWaiting(guild);
}

void WareHouses::ask(Player& player, const LeagueItemRequest& request) {
  auto* guild = guilds().ofMember(player);
  if (!guild) return;
  auto& house = houseOf(*guild);
  // Must come before the uses of [] below, which would add an unknown item to the house.
  if (!house.items.contains(request.itemId)) return world.complain(player, "asks for what no warehouse holds");
  if (guilds().earned(player.hero) < house.items[request.itemId].needWealth) {
    world.refuse(player, filled("累计帮贡达到%s才能申请", house.items[request.itemId].needWealth));
    return list(player);  // the client already shows the request as made
  }
  wish(house, player.id, request.itemId);
  tellAll(*guild);
  // Keeps the id, since the guild may be removed during the delay. The whole queue is served then,
  // not just this request.
  world.after(BOTS_HAND_OUT_AFTER_MS, [this, id = guild->id] {
    if (auto* still = guilds().find(id)) serveWaiting(*still);
  });
}

// Hands out everything that needs no decision by a human officer: items set to automatic, and all items of guilds led by a bot. Human
// members are served first.
void WareHouses::serveWaiting(const Guild& guild) {
  auto& house = houseOf(guild);
  auto& leader = *world.hero(guild.leader());
  // A copy, because handOut() removes entries from house.wishes during the loop.
  auto waiting = house.wishes;
  // Stable, so each group stays in order of age: bot, human A, human B becomes A, B, bot.
  std::ranges::stable_partition(waiting, [](auto& wish) { return wish.first < FIRST_BOT; });
  for (auto [heroId, itemId] : waiting)
    if (leader.isBot() || house.items[itemId].isAuto) handOut(guild, heroId, leader.name);
}

// The hero must have a request; without one the lookup would use item id 0. When stock is short,
// nothing changes and the request keeps waiting.
bool WareHouses::handOut(const Guild& guild, int64_t heroId, const std::string& officer) {
  auto& house = houseOf(guild);
  auto& item = house.items[wishOf(house, heroId)];
  if (item.amount < 1) return false;
  --item.amount;
  wish(house, heroId, 0);
  house.log.push_back({item.itemId, 1, world.seconds(), officer, world.hero(heroId)->name});
  if (house.log.size() > LOG_LENGTH) house.log.erase(house.log.begin());
  world.mail(heroId, {"帮派仓库", "你申请的物品已经发放，请查收。", {{item.itemId, 1}}});
  if (auto* receiver = world.player(heroId)) {
    world.tip(*receiver, "申请的仓库物品已通过邮件发放");
    receiver->send(MessageType::LEAGUE_ITEM_REQUEST_LOG, LeagueItemRequestLog{house.log});
  }
  tellAll(guild);
  return true;
}

void WareHouses::deal(Player& player, const LeagueItemRequestDeal& deal) {
  auto* guild = guilds().ofOfficer(player);
  if (!guild) return;
  auto& house = houseOf(*guild);
  // wishOf() returns 0 for no request, so an item id of 0 would otherwise match a hero who asked
  // for nothing. Any decision other than refuse counts as approval.
  bool wished = deal.itemId != 0 && wishOf(house, deal.userId) == deal.itemId;
  if (wished && deal.kind == deal.refuse) {
    wish(house, deal.userId, 0);
    guilds().tellHim(deal.userId, "你申请的仓库物品未获批准");
    tellAll(*guild);
  } else if (!wished || !handOut(*guild, deal.userId, player.hero.name)) {
    world.refuse(player, wished ? "仓库库存不足" : "这条申请已经失效");
    list(player);  // the client already shows the request as settled
    listLog(player);
  }
}

void WareHouses::set(Player& player, const LeagueItemRequestSet& request) {
  auto* guild = guilds().ofOfficer(player);
  if (!guild) return;
  auto& items = houseOf(*guild).items;
  auto isSound = [&](auto& setting) {
    return items.contains(setting.itemId) && setting.needWealth >= 0 && setting.needWealth <= INT16_MAX;
  };
  // All settings are checked before the first is changed, so one bad entry rejects the whole
  // request.
  if (!std::ranges::all_of(request.settings, isSound)) return world.complain(player, "sets what no warehouse can");
  for (auto& setting : request.settings) {
    items[setting.itemId].isAuto = setting.isAuto == 1;
    items[setting.itemId].needWealth = setting.needWealth;
  }
  guilds().tell(*guild, MessageType::LEAGUE_ITEM_REQUEST_SET, request);
  // Items that have just become automatic may already have requests waiting.
  serveWaiting(*guild);
}

// Explicitly instantiates the template for this class in this file.
template class Listed<WareHouses>;

}  // namespace sandbox
