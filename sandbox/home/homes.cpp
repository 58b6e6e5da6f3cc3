/*
 * Runs a hero's home: the hall, the luck tree that the hero and friends water, and the stars that
 * pay for wishes. Lasting state sits in `homes_` and the counts of one day in `today_`, while
 * hall() turns a level into the table row with the limits, costs and awards that the other methods
 * apply. Tree growth and stars are not advanced by a timer: describe() and describeStars() work
 * them out from stored times when asked. A refused request leaves the counts as they were.
 */
#include "sandbox/home/homes.h"

#include "data/static/hero/new_module_level_config.h"
#include "protocol/friends.h"
#include "sandbox/friends/friends.h"

namespace sandbox {

Homes::Homes(World& theWorld) : Feature(theWorld) {
  on(MessageType::HOME_UPGRADE, &Homes::upgradeHall);
  on(MessageType::HOME_WATER_TREE, &Homes::waterTree);
  on(MessageType::HOME_GET_TREE_AWARD, &Homes::harvestTree);
  on(MessageType::HOME_TREE_INFO, &Homes::sendTree);
  on(MessageType::HOME_INFO_FRIEND, &Homes::visit);
  on(MessageType::HOME_HELP_WATER, [this](Player& player, const HomeOwner& owner) { waterFriendTrees(player, {owner.userId}); });
  on(MessageType::HOME_HELP_WATER_ALL, [this](Player& player, const HomeOwners& owners) { waterFriendTrees(player, owners.userIds); });
  // The message is taken by value, so the ids that cannot be helped are erased from a copy and the
  // rest go back as the answer.
  on(MessageType::HOME_HELP_FRIEND_LIST, [this](Player& player, HomeOwners owners) {
    std::erase_if(owners.userIds, [&](int64_t id) { return !canHelp(player, id); });
    player.send(MessageType::HOME_HELP_FRIEND_LIST, owners);
  });
  on(MessageType::WISH_UPDATE_INFO, [this](Player& player) { player.send(MessageType::WISH_UPDATE_INFO, describeStars(player.hero)); });
  on(MessageType::WISH_AWARD_LIST,
     [this](Player& player, auto& request) { player.send(MessageType::WISH_AWARD_LIST, wishAwards(player, request.pool)); });
  on(MessageType::WISH_GET_STAR, &Homes::collectStars);
  on(MessageType::WISH, &Homes::grantWish);
}

// Picks the table row for the hero's hall. Below the level that opens homes, or without a row, the
// result is an empty row, which upgradeHall() and visit() recognise by a hall level of 0.
const HomeTemplateInfo& Homes::hall(const Hero& hero) {
  // Static, because the method returns a reference that must outlive the call.
  static const HomeTemplateInfo unbuilt;
  // A bot's hall follows from its own level instead of a stored one: level 45 gives 1 + 45 / 20 =
  // 3. The cap two lines below keeps greater results on the last row.
  int level = hero.isBot() ? 1 + hero.level / 20 : homes_.read(hero.id).hallLevel;
  auto& table = *allTemplates::homeTemplateList;
  auto* row = hero.level >= NewModuleLevelConfig::home ? table.getTemplate(std::min(level, table.highestKey())) : nullptr;
  return row ? *row : unbuilt;
}

// Sets the level directly, so nothing is paid for it. The 60 pieces are of the goods that
// upgradeHall() takes as payment.
void Homes::equipForTrial(Player& player) {
  constexpr int TRIAL_HALL_LEVEL = 4;
  stateOf(player).hallLevel = TRIAL_HALL_LEVEL;
  world.give(player, {{CategoryType::WUTONGMU, 60}});
}

// The removal must come before sendHome(), because describe() copies the remaining plants into the
// message.
void Homes::onLogin(Player& player) {
  // Frees lands with plants that the tables no longer have, because nobody could harvest them.
  std::erase_if(stateOf(player).plants, [](auto& entry) { return !allTemplates::seedTemplateList->getTemplate(entry.second.seedId); });
  sendHome(player);
}

void Homes::sendHome(Player& player) {
  player.send(MessageType::HOME_INFO, describe(player.hero));
  sendHelpedFriends(player);
}

HomeRecord Homes::describe(const Hero& hero) {
  auto home = homes_.read(hero.id);
  auto stars = describeStars(hero);
  // An unbuilt hall is still sent as level 1. `wishStartTime` carries the seconds gathered towards
  // the next star, not a point in time.
  HomeRecord record{.userId = hero.id,
                    .hallLevel = std::max(1, hall(hero).hallLevel),
                    .waterCount = home.treeWaterings,
                    .hasWaterCount = world.nowSeconds() >= home.treeWateredAtSeconds + hall(hero).treeWaterCD,
                    .helpWaterCount = home.friendWaterings,
                    .waterTime = ServerTime{home.treeWateredAtSeconds},
                    .canGetStar = stars.canGetStar,
                    .starAmount = home.stars,
                    .todaysGot = today_.read(hero.id).stars,
                    .wishStartTime = stars.gathered,
                    .helpOthersCount = static_cast<int>(today_.read(hero.id).helpedIds.size())};
  record.owned.lands.assign(home.lands.begin(), home.lands.end());
  for (auto& [land, plant] : home.plants) record.plants.push_back(plant);
  return record;
}

void Homes::sendTree(Player& player) {
  auto home = describe(player.hero);
  player.send(MessageType::HOME_TREE_INFO, {.userId = player.id,
                                            .waterCount = home.waterCount,
                                            .hasWaterCount = home.hasWaterCount,
                                            .helpWaterCount = home.helpWaterCount,
                                            .helpOthersCount = home.helpOthersCount,
                                            .waterTime = home.waterTime});
}

// Marks each friend whom the player has helped today. A player without friends gets no message.
void Homes::sendHelpedFriends(Player& player) {
  FriednWater message;
  for (int64_t id : world.feature<Friends>().friendsOf(player.id))
    message.friends.push_back({id, today_.read(player.id).helpedIds.contains(id)});
  if (!message.friends.empty()) player.send(MessageType::FRIEDN_WATER, message);
}

void Homes::upgradeHall(Player& player) {
  // The stored level starts at 1 even before the hero may have a home, so the second half of the
  // next check is needed too. The price stands in the row of the level to be reached: going from 1
  // to 2 costs the `upgradeCount` of row 2.
  auto* next = allTemplates::homeTemplateList->getTemplate(stateOf(player).hallLevel + 1);
  if (!next || hall(player.hero).hallLevel == 0) return world.refuse(player, "大厅现在无法升级");
  if (!world.pay(player, {{CategoryType::WUTONGMU, next->upgradeCount}})) return;
  ++stateOf(player).hallLevel;
  player.send(MessageType::HOME_INFO, describe(player.hero));
}

void Homes::waterTree(Player& player) {
  auto& home = stateOf(player);
  auto& row = hall(player.hero);
  // Two conditions hold back the owner: the time since the owner's last watering and the total
  // that the tree needs, to which friends contribute. With a cooldown of 100 seconds and a
  // watering at 1000, the next is possible from 1100.
  if (world.nowSeconds() < home.treeWateredAtSeconds + row.treeWaterCD || home.treeWaterings >= row.treeWaterCount)
    return world.refuse(player, "现在还不能浇水");
  ++home.treeWaterings;
  home.treeWateredAtSeconds = world.nowSeconds();
  sendTree(player);
}

void Homes::harvestTree(Player& player) {
  auto& home = stateOf(player);
  auto& row = hall(player.hero);
  Goods wood = goodsOf(row.treeAward);
  // The check for empty goods must stay ahead of the uses of `wood[0]` below.
  if (wood.empty() || home.treeWaterings < row.treeWaterCount) return world.refuse(player, "幸运树还没有成熟");
  // Built before the bonus is added, so the message shows the two parts apart: a base of 10 and 3
  // friend waterings are sent as 10 and 3, while 13 pieces are given.
  HomeTreeAward award{wood[0].count, home.friendWaterings};  // each watering by a friend adds one piece of wood
  wood[0].count += home.friendWaterings;
  // Only the counts restart. The time of the last watering stays, so a harvest does not shorten
  // the owner's cooldown.
  home.treeWaterings = 0;
  home.friendWaterings = 0;
  world.give(player, wood);
  player.send(MessageType::HOME_GET_TREE_AWARD, award);
  sendTree(player);
}

// Strangers, unknown heroes and friends without a built hall all lead to the same empty answer.
void Homes::visit(Player& player, const HomeOwner& owner) {
  auto* hero = world.feature<Friends>().areFriends(player.id, owner.userId) ? world.hero(owner.userId) : nullptr;
  if (hero && hall(*hero).hallLevel > 0) player.send(MessageType::HOME_INFO, describe(*hero));
  else player.send(MessageType::HOME_FRIEND_INFO_NIL);
}

// Tells whether this friend's tree can take help from this player now: once a day per friend, and
// within both the tree's total and its share for friends. The helper's own daily limit is left to
// waterFriendTrees().
bool Homes::canHelp(Player& from, int64_t ownerId) {
  auto* owner = world.feature<Friends>().areFriends(from.id, ownerId) ? world.hero(ownerId) : nullptr;
  if (!owner || today_.read(from.id).helpedIds.contains(ownerId)) return false;
  auto home = homes_.read(ownerId);
  return home.treeWaterings < hall(*owner).treeWaterCount && home.friendWaterings < hall(*owner).treeHelpCount;
}

void Homes::waterFriendTrees(Player& player, const std::vector<int64_t>& friends) {
  int wateredCount = 0;
  // A reference, so each id inserted in the loop counts at once. An id that occurs twice in the
  // request fails canHelp() the second time, and the daily limit can stop the loop's work midway.
  auto& helpedIds = today_[player.id].helpedIds;
  for (int64_t id : friends) {
    if (std::ssize(helpedIds) >= HomeRecord::MAX_HELPS_PER_DAY || !canHelp(player, id)) continue;
    helpedIds.insert(id);
    ++wateredCount;
    if (id >= FIRST_BOT_ID) continue;  // bots never harvest, so help for them is not recorded
    // The owner's watering time is left alone, so help from friends never delays the owner's next
    // watering.
    ++homes_[id].treeWaterings;
    ++homes_[id].friendWaterings;
    if (auto* owner = world.player(id)) sendTree(*owner);
  }
  if (wateredCount == 0) return world.refuse(player, "好友的幸运树不需要浇水");
  // The award comes from the helper's own hall, once per tree watered in this request.
  world.give(player, times(goodsOf(hall(player.hero).helpAward), wateredCount));
  player.send(MessageType::HOME_COUNT_OF_HELP, {static_cast<int>(helpedIds.size())});
  sendHelpedFriends(player);
}

WishUpdateInfo Homes::describeStars(const Hero& hero) {
  auto home = homes_.read(hero.id);
  auto& row = hall(hero);
  // Also keeps the divisions by `starCD` below from dividing by zero.
  if (row.poolLevel <= 0 || row.starCD <= 0) return {};
  int secondsPassed = world.nowSeconds() - home.starsSinceSeconds;
  // The smallest of three limits wins: the stars that time has produced, the most that can wait,
  // and what is left of today's total. The 0 covers a day count that is already above the row's
  // total.
  int uncollected = std::max(
      0, std::min({secondsPassed / row.starCD, HomeRecord::MAX_UNCOLLECTED_STARS, row.starTotalCount - today_.read(hero.id).stars}));
  // With a `starCD` of 600, 1500 seconds give 2 stars and 300 seconds towards the next. When the
  // store is full the remainder is reported as 0, so waiting longer earns nothing extra.
  return {uncollected == HomeRecord::MAX_UNCOLLECTED_STARS ? 0 : secondsPassed % row.starCD, uncollected, home.stars,
          today_.read(hero.id).stars};
}

void Homes::collectStars(Player& player) {
  auto pool = describeStars(player.hero);
  if (pool.canGetStar == 0) return world.refuse(player, "还没有可以收取的星星");
  auto& home = stateOf(player);
  home.stars += pool.canGetStar;
  today_[player.id].stars += pool.canGetStar;
  // Moves the start back by the unfinished part, so collecting early loses no time: after 1500
  // seconds at 600 per star, the 300 left over still count.
  home.starsSinceSeconds = world.nowSeconds() - pool.gathered;
}

WishAwardList Homes::wishAwards(Player& player, int pool) {
  WishAwardList list{pool, {}};
  auto& row = hall(player.hero);
  // Pools are numbered from 1. A pool out of range yields an empty list, in which grantWish()
  // finds no award and so stops before it uses the number as an index.
  if (pool < 1 || pool > std::ssize(row.poolAward) || row.poolLevel <= 0) return list;
  Goods goods = goodsOf(row.poolAward[pool - 1]);
  for (auto [slotNumber, entry] : numbered(goods)) {
    // Slot 3 of pool 2 has the key 23. grantWish() must store the same formula, and keys stay
    // distinct as long as a pool has at most nine slots.
    bool isGranted = today_.read(player.id).grantedWishes.contains(pool * 10 + slotNumber);
    list.awards.push_back({slotNumber, isGranted, entry.goodsTemplateId, entry.count});
  }
  return list;
}

void Homes::grantWish(Player& player, const WishRequest& request) {
  auto awards = wishAwards(player, request.pool).awards;
  auto* award = findBy(awards, request.slotNumber, &WishAward::slotNumber);
  if (!award || award->taken) return world.refuse(player, "这个愿望今天已经实现了");
  auto& row = hall(player.hero);
  // Paying with gold sets the star price to 0, so the star check and the subtraction below have no
  // effect.
  int stars = request.withGold ? 0 : row.needStar[request.pool - 1];
  if (stateOf(player).stars < stars) return world.refuse(player, "星星不足");
  // Payment is the last step that can fail. The wish is marked as granted and the goods are given
  // only after it.
  if (request.withGold && !world.pay(player, {gold(row.poolPrice[request.pool - 1])})) return;
  stateOf(player).stars -= stars;
  today_[player.id].grantedWishes.insert(request.pool * 10 + request.slotNumber);
  world.give(player, {{award->templateId, award->count}});
  player.send(MessageType::WISH, {stateOf(player).stars, wishAwards(player, request.pool)});
  player.send(MessageType::WISH_UPDATE_INFO, describeStars(player.hero));
}

void Features::addHomes(World& world) { world.feature<Homes>(); }

}  // namespace sandbox
