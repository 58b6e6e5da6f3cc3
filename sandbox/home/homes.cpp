#include "sandbox/home/homes.h"

#include "data/static/hero/new_module_level_config.h"
#include "protocol/friends.h"
#include "sandbox/friends/friends.h"

namespace sandbox {

constexpr int HELPS_A_DAY = 20, STARS_IN_A_POOL = 4;

Homes::Homes(World& theWorld) : Topic(theWorld) {
  on(MessageType::HOME_UPGRADE, &Homes::upgrade);
  on(MessageType::HOME_WATER_TREE, &Homes::water);
  on(MessageType::HOME_GET_TREE_AWARD, &Homes::harvestTree);
  on(MessageType::HOME_TREE_INFO, &Homes::tellTree);
  on(MessageType::HOME_INFO_FRIEND, &Homes::visit);
  on<HomeOwner>(MessageType::HOME_HELP_WATER, [this](Player& player, const HomeOwner& owner) { help(player, {owner.userId}); });
  on<HomeOwners>(MessageType::HOME_HELP_WATER_ALL, [this](Player& player, const HomeOwners& owners) { help(player, owners.userIds); });
  on<HomeOwners>(MessageType::HOME_HELP_FRIEND_LIST, [this](Player& player, HomeOwners owners) {
    std::erase_if(owners.userIds, [&](int64_t id) { return !takesHelp(player, id); });
    player.send(MessageType::HOME_HELP_FRIEND_LIST, owners);
  });
  on(MessageType::WISH_UPDATE_INFO, [this](Player& player) { player.send(MessageType::WISH_UPDATE_INFO, starsOf(player.hero)); });
  on<HomeByte>(MessageType::WISH_AWARD_LIST,
               [this](Player& player, const HomeByte& pool) { player.send(MessageType::WISH_AWARD_LIST, awardsOf(player, pool.value)); });
  on(MessageType::WISH_GET_STAR, &Homes::collectStars);
  on(MessageType::WISH, &Homes::wish);
}

const HomeTemplateInfo& Homes::hall(const Hero& hero) {
  static const HomeTemplateInfo unbuilt;
  int level = hero.isBot() ? 1 + hero.level / 20 : homes_.read(hero.id).hallLevel;
  auto* row = hero.level >= NewModuleLevelConfig::home ? allTemplates::homeTemplateList->getTemplate(level) : nullptr;
  return row ? *row : unbuilt;
}

void Homes::equipForTrial(Player& player) {
  constexpr int ALL_IS_BUILT = 4;
  of(player).hallLevel = ALL_IS_BUILT;
  world.give(player, {{CategoryType::WUTONGMU, 60}});
}

void Homes::loggedIn(Player& player) {
  player.send(MessageType::HOME_INFO, describe(player.hero));
  tellHelped(player);
}

HomeRecord Homes::describe(const Hero& hero) {
  auto home = homes_.read(hero.id);
  auto stars = starsOf(hero);
  HomeRecord record{.userId = hero.id,
                    .hallLevel = std::max(1, hall(hero).hallLevel),
                    .waterCount = home.waterings,
                    .hasWaterCount = world.seconds() >= home.wateredAt + hall(hero).treeWaterCD,
                    .helpWaterCount = home.helps,
                    .waterTime = home.wateredAt,
                    .canGetStar = stars.canGetStar,
                    .starAmount = home.stars,
                    .todaysGot = today_.read(hero.id).stars,
                    .wishStartTime = stars.gathered,
                    .helpOthersCount = static_cast<int>(today_.read(hero.id).helped.size())};
  record.owned.lands.assign(home.lands.begin(), home.lands.end());
  for (auto& [land, plant] : home.plants) record.plants.push_back(plant);
  return record;
}

void Homes::tellTree(Player& player) {
  auto home = describe(player.hero);
  player.send(MessageType::HOME_TREE_INFO,
              HomeTreeInfo{player.id, home.waterCount, home.hasWaterCount, home.helpWaterCount, home.helpOthersCount, home.waterTime});
}

void Homes::tellHelped(Player& player) {
  FriednWater message;
  for (int64_t id : world.topic<Friends>().of(player.id)) message.friends.push_back({id, today_.read(player.id).helped.contains(id)});
  if (!message.friends.empty()) player.send(MessageType::FRIEDN_WATER, message);
}

void Homes::upgrade(Player& player) {
  auto* next = allTemplates::homeTemplateList->getTemplate(of(player).hallLevel + 1);
  if (!next || hall(player.hero).hallLevel == 0) return world.refuse(player, "大厅现在无法升级");
  if (!world.pay(player, {{CategoryType::WUTONGMU, next->upgradeCount}})) return;
  ++of(player).hallLevel;
  player.send(MessageType::HOME_INFO, describe(player.hero));
}

void Homes::water(Player& player) {
  auto& home = of(player);
  auto& row = hall(player.hero);
  if (world.seconds() < home.wateredAt + row.treeWaterCD || home.waterings >= row.treeWaterCount)
    return world.refuse(player, "现在还不能浇水");
  ++home.waterings;
  home.wateredAt = world.seconds();
  tellTree(player);
}

void Homes::harvestTree(Player& player) {
  auto& home = of(player);
  auto& row = hall(player.hero);
  Goods wood = goodsOf(row.treeAward);
  if (wood.empty() || home.waterings < row.treeWaterCount) return world.refuse(player, "幸运树还没有成熟");
  HomeTreeAward award{wood[0].count, home.helps};  // each watering by a friend adds one piece of wood
  wood[0].count += home.helps;
  home.waterings = home.helps = 0;
  world.give(player, wood);
  player.send(MessageType::HOME_GET_TREE_AWARD, award);
  tellTree(player);
}

void Homes::visit(Player& player, const HomeOwner& owner) {
  auto* hero = world.topic<Friends>().areFriends(player.id, owner.userId) ? world.hero(owner.userId) : nullptr;
  if (hero && hall(*hero).hallLevel > 0) player.send(MessageType::HOME_INFO, describe(*hero));
  else player.send(MessageType::HOME_FRIEND_INFO_NIL);
}

bool Homes::takesHelp(Player& from, int64_t ownerId) {
  auto* owner = world.topic<Friends>().areFriends(from.id, ownerId) ? world.hero(ownerId) : nullptr;
  if (!owner || today_.read(from.id).helped.contains(ownerId)) return false;
  auto home = homes_.read(ownerId);
  return home.waterings < hall(*owner).treeWaterCount && home.helps < hall(*owner).treeHelpCount;
}

void Homes::help(Player& player, const std::vector<int64_t>& friends) {
  int given = 0;
  auto& helped = today_[player.id].helped;
  for (int64_t id : friends) {
    if (std::ssize(helped) >= HELPS_A_DAY || !takesHelp(player, id)) continue;
    helped.insert(id);
    ++given;
    if (id >= FIRST_BOT) continue;  // bots never harvest, so help for them is not recorded
    ++homes_[id].waterings;
    ++homes_[id].helps;
    if (auto* owner = world.player(id)) tellTree(*owner);
  }
  if (given == 0) return world.refuse(player, "好友的幸运树不需要浇水");
  world.give(player, times(goodsOf(hall(player.hero).helpAward), given));
  player.send(MessageType::HOME_COUNT_OF_HELP, HomeCountOfHelp{static_cast<int>(helped.size())});
  tellHelped(player);
}

WishUpdateInfo Homes::starsOf(const Hero& hero) {
  auto home = homes_.read(hero.id);
  auto& row = hall(hero);
  if (row.poolLevel <= 0 || row.starCD <= 0) return {};
  int passed = world.seconds() - home.starsSince;
  int waiting = std::max(0, std::min({passed / row.starCD, STARS_IN_A_POOL, row.starTotalCount - today_.read(hero.id).stars}));
  return {waiting == STARS_IN_A_POOL ? 0 : passed % row.starCD, waiting, home.stars, today_.read(hero.id).stars};
}

void Homes::collectStars(Player& player) {
  auto pool = starsOf(player.hero);
  if (pool.canGetStar == 0) return world.refuse(player, "还没有可以收取的星星");
  auto& home = of(player);
  home.stars += pool.canGetStar;
  today_[player.id].stars += pool.canGetStar;
  home.starsSince = world.seconds() - pool.gathered;
}

WishAwardList Homes::awardsOf(Player& player, int pool) {
  WishAwardList list{pool, {}};
  auto& row = hall(player.hero);
  if (pool < 1 || pool > std::ssize(row.poolAward) || row.poolLevel <= 0) return list;
  for (int slot = 1; auto& goods : goodsOf(row.poolAward[static_cast<size_t>(pool - 1)])) {
    list.awards.push_back({slot, today_.read(player.id).wished.contains(pool * 10 + slot), goods.goodsTemplateId, goods.count});
    ++slot;
  }
  return list;
}

void Homes::wish(Player& player, const WishRequest& request) {
  auto awards = awardsOf(player, request.pool).awards;
  auto award = std::ranges::find(awards, request.slot, &WishAward::slot);
  if (award == awards.end() || award->taken) return world.refuse(player, "这个愿望今天已经实现了");
  auto& row = hall(player.hero);
  auto pool = static_cast<size_t>(request.pool - 1);
  int stars = request.withGold ? 0 : row.needStar[pool];
  if (of(player).stars < stars) return world.refuse(player, "星星不足");
  if (request.withGold && !world.pay(player, {gold(row.poolPrice[pool])})) return;
  of(player).stars -= stars;
  today_[player.id].wished.insert(request.pool * 10 + request.slot);
  world.give(player, {{award->goodsId, award->count}});
  player.send(MessageType::WISH, WishResult{of(player).stars, awardsOf(player, request.pool)});
  player.send(MessageType::WISH_UPDATE_INFO, starsOf(player.hero));
}

template class Listed<Homes>;

}  // namespace sandbox
