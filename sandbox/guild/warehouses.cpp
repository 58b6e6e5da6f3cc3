/*
 * Runs the guilds' item stores: members queue for items, and granted requests reduce the stock and
 * go out by mail. Handlers fetch the guild's record through warehouseOf(), which also fills in
 * missing items and drops requests of former members, so they work on current data. An officer's
 * approval and the automatic path both finish in handOut(), the one place where stock is taken.
 * Changes are then sent to the members who are online. Anything that can make a waiting request
 * grantable, such as new loot or new settings, has to be followed by handOutAutomatically().
 */
#include "sandbox/guild/warehouses.h"

#include "data/static/people/league_template.h"
#include "engine/base/text.h"
#include "sandbox/friends/friends.h"

namespace sandbox {

namespace {
constexpr int INITIAL_STOCK = 2;  // of each item, in a new guild
constexpr size_t MAX_LOG_ENTRIES = 50;
// Gives the request time to appear on the members' pages before it is granted.
constexpr int64_t ITEM_APPROVAL_DELAY_MS = 3000;
}  // namespace

Warehouses::Warehouses(World& theWorld) : Feature(theWorld) {
  on(MessageType::LEAGUE_ITEM_REQUEST_LIST, &Warehouses::sendItems);
  on(MessageType::LEAGUE_ITEM_REQUEST_LOG, &Warehouses::sendLog);
  on(MessageType::LEAGUE_ITEM_REQUEST, &Warehouses::requestItem);
  on(MessageType::LEAGUE_ITEM_REQUEST_DEAL, &Warehouses::decideRequest);
  on(MessageType::LEAGUE_ITEM_REQUEST_SET, &Warehouses::changeSettings);
}

// There is no separate setup for a new guild: the first call creates its record. Later calls add
// only items that are missing, so a changed club_wealth in the table does not alter the
// requirement of an item already stored. Since requests may be erased here, do not hold an
// iterator into them across a call.
Warehouses::Warehouse& Warehouses::warehouseOf(const Guild& guild) {
  auto& house = wareHouses_->byGuild[guild.id];
  for (auto& row : allTemplates::leagueWareHouseTemplateList->getTemplates())
    house.items.try_emplace(row.templateId,
                            GuildItemState{.itemId = row.templateId, .amount = INITIAL_STOCK, .needWealth = row.club_wealth});
  std::erase_if(house.requests, [&](auto& entry) { return !guild.members.contains(entry.first); });
  return house;
}

// The first match is enough, because setRequestedItem() never leaves two entries for one hero.
int Warehouses::requestedItemOf(const Warehouse& house, int64_t heroId) {
  auto* entry = findBy(house.requests, heroId, &std::pair<int64_t, int>::first);
  return entry ? entry->second : 0;
}

// Returns early if nothing changes, so repeating a request does not cost the hero his place. A
// switch to another item does: the old entry is erased and the new one is appended. With itemId 0
// only the erasing remains.
void Warehouses::setRequestedItem(Warehouse& house, int64_t heroId, int itemId) {
  if (requestedItemOf(house, heroId) == itemId) return;
  std::erase_if(house.requests, [heroId](auto& entry) { return entry.first == heroId; });
  if (itemId) house.requests.emplace_back(heroId, itemId);
}

void Warehouses::store(const Guild& guild, const Goods& goods) {
  auto& items = warehouseOf(guild).items;
  for (auto& entry : goods)
    if (auto* item = findIn(items, entry.goodsTemplateId)) item->amount = std::min<int>(item->amount + entry.count, INT16_MAX);
  // Members already waiting for an automatic item get the new stock at once, before the page is
  // sent.
  handOutAutomatically(guild);
  sendItemsToMembers(guild);
}

GuildItemRequestList Warehouses::describe(const Guild& guild) {
  auto& house = warehouseOf(guild);
  GuildItemRequestList list;
  for (auto& [id, item] : house.items) list.items.push_back(item);
  // Keeps the order of the queue, so clients receive the oldest request first. Members who are
  // offline are listed too.
  for (auto [id, itemId] : house.requests) {
    auto& hero = *world.hero(id);
    list.users.push_back({.userId = id,
                          .itemId = itemId,
                          .name = hero.name,
                          .level = hero.level,
                          .career = hero.career,
                          .club_wealth = guilds().totalContribution(hero),
                          .offline = hero.seenAt,
                          .state = world.feature<Friends>().isOnline(id)});
  }
  return list;
}

void Warehouses::sendItemsToMembers(const Guild& guild) {
  // Skips describe() if no member is online.
  if (!guilds().onlineMembers(guild).empty()) guilds().sendToMembers(guild, MessageType::LEAGUE_ITEM_REQUEST_LIST, describe(guild));
}

void Warehouses::sendItems(Player& player) {
  auto* guild = guilds().requireGuild(player);
  if (!guild) return;
  // May change requests and stock, so it has to run before describe().
  addBotRequests(*guild);
  player.send(MessageType::LEAGUE_ITEM_REQUEST_LIST, describe(*guild));
}

void Warehouses::sendLog(Player& player) {
  if (auto* guild = guilds().requireGuild(player)) player.send(MessageType::LEAGUE_ITEM_REQUEST_LOG, {warehouseOf(*guild).log});
}

void Warehouses::addBotRequests(const Guild& guild) {
  auto& house = warehouseOf(guild);
  // Relies on the map being sorted by id with all bots from FIRST_BOT_ID upwards; the loop below
  // then visits bots only.
  auto firstBot = guild.members.lower_bound(FIRST_BOT_ID);
  if (guild.leaderId() >= FIRST_BOT_ID || firstBot == guild.members.end() || house.items.empty()) return;
  // Once a day for each guild. The flag is read after the other conditions, so a day on which the
  // guild has no bots yet is not used up.
  if (haveBotsRequested_[guild.id]) return;
  haveBotsRequested_[guild.id] = true;
  for (auto member = firstBot; member != guild.members.end(); ++member) {
    // Spreads the bots over the items by id. With 5 items, remainder 0 takes the first and
    // remainder 4 the last, and a bot keeps its choice from day to day while the number of items
    // stays the same.
    auto& item = std::next(house.items.begin(), member->first % std::ssize(house.items))->second;
    // Bots must meet the same contribution requirement as players; one that falls short requests
    // nothing that day.
    if (guilds().totalContribution(*world.hero(member->first)) >= item.needWealth) setRequestedItem(house, member->first, item.itemId);
  }
  handOutAutomatically(guild);
}

void Warehouses::requestItem(Player& player, const GuildItemRequest& request) {
  auto* guild = guilds().requireGuild(player);
  if (!guild) return;
  auto& house = warehouseOf(*guild);
  // Looks the item up with contains(), because [] on the map would create it.
  if (!house.items.contains(request.itemId)) return world.reportInvalidRequest(player, "asks for what no warehouse holds");
  if (guilds().totalContribution(player.hero) < house.items[request.itemId].needWealth) {
    world.refuse(player, formatText("累计帮贡达到%s才能申请", house.items[request.itemId].needWealth));
    return sendItems(player);  // the client already shows the request as made
  }
  setRequestedItem(house, player.id, request.itemId);
  sendItemsToMembers(*guild);
  // The guild is found again by id when the delay ends, and nothing happens if it no longer
  // exists. The queue is read afresh too, so a request settled by an officer in the meantime is
  // not granted twice.
  world.runAfter(ITEM_APPROVAL_DELAY_MS, [this, id = guild->id] {
    if (auto* still = guilds().find(id)) handOutAutomatically(*still);
  });
}

// Hands out everything that needs no decision by a human officer: items set to automatic, and all items of guilds led by a bot. Human
// members are served first.
void Warehouses::handOutAutomatically(const Guild& guild) {
  auto& house = warehouseOf(guild);
  auto& leader = *world.hero(guild.leaderId());
  // handOut() erases from house.requests, which would invalidate a loop over the original.
  auto waiting = house.requests;
  // Human members move to the front, and within both groups the older request stays first. If one
  // item is left, a human gets it even if a bot asked earlier.
  std::ranges::stable_partition(waiting, [](auto& entry) { return entry.first < FIRST_BOT_ID; });
  // The result of handOut() is not needed: a request that finds no stock simply stays in the queue
  // for the next call.
  for (auto [heroId, itemId] : waiting)
    if (leader.isBot() || house.items[itemId].isAuto) handOut(guild, heroId, leader.name);
}

bool Warehouses::handOut(const Guild& guild, int64_t heroId, const std::string& officer) {
  auto& house = warehouseOf(guild);
  // Callers must pass a hero with an open request, as the item is found through it. The reference
  // stays valid after the request is cleared below, because it points into the items.
  auto& item = house.items[requestedItemOf(house, heroId)];
  if (item.amount < 1) return false;
  --item.amount;
  setRequestedItem(house, heroId, 0);
  house.log.push_back({.itemId = item.itemId, .amount = 1, .date = world.now(), .deal = officer, .request = world.hero(heroId)->name});
  // One entry is added at a time, so removing one is enough to stay at 50.
  if (house.log.size() > MAX_LOG_ENTRIES) house.log.erase(house.log.begin());
  world.mail(heroId, {"帮派仓库", "你申请的物品已经发放，请查收。", {{item.itemId, 1}}});
  if (auto* receiver = world.player(heroId)) {
    world.showTip(*receiver, "申请的仓库物品已通过邮件发放");
    receiver->send(MessageType::LEAGUE_ITEM_REQUEST_LOG, {house.log});
  }
  sendItemsToMembers(guild);
  return true;
}

void Warehouses::decideRequest(Player& player, const GuildItemRequestDeal& deal) {
  auto* guild = guilds().requireOfficer(player);
  if (!guild) return;
  auto& house = warehouseOf(*guild);
  // Guards against a page that is out of date: the member may have switched items or been served
  // already. The test for 0 is needed because 0 also stands for no request.
  bool isPending = deal.itemId != 0 && requestedItemOf(house, deal.userId) == deal.itemId;
  if (isPending && deal.decision == deal.refuse) {
    setRequestedItem(house, deal.userId, 0);
    guilds().notifyHero(deal.userId, "你申请的仓库物品未获批准");
    sendItemsToMembers(*guild);
  } else if (!isPending || !handOut(*guild, deal.userId, player.hero.name)) {
    // With a pending request, this point is reached only if handOut() found no stock; the request
    // then remains open.
    world.refuse(player, isPending ? "仓库库存不足" : "这条申请已经失效");
    sendItems(player);  // the client already shows the request as settled
    sendLog(player);
  }
}

void Warehouses::changeSettings(Player& player, const GuildItemRequestSet& request) {
  auto* guild = guilds().requireOfficer(player);
  if (!guild) return;
  auto& items = warehouseOf(*guild).items;
  auto isValid = [&](auto& setting) {
    return items.contains(setting.itemId) && setting.needWealth >= 0 && setting.needWealth <= INT16_MAX;
  };
  // Checks everything first, so that a request is applied completely or not at all. It also makes
  // sure that [] below finds existing items.
  if (!std::ranges::all_of(request.settings, isValid)) return world.reportInvalidRequest(player, "sets what no warehouse can");
  for (auto& setting : request.settings) {
    items[setting.itemId].isAuto = setting.isAuto;
    items[setting.itemId].needWealth = setting.needWealth;
  }
  // Members get the new settings before any item lists that the next step sends.
  guilds().sendToMembers(*guild, MessageType::LEAGUE_ITEM_REQUEST_SET, request);
  // Needed because a request may have been waiting for an item that is now automatic.
  handOutAutomatically(*guild);
}

// Setting up the feature here lets its constructor register the handlers for the warehouse
// messages.
void Features::addWarehouses(World& world) { world.feature<Warehouses>(); }

}  // namespace sandbox
