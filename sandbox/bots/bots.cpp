#include "sandbox/bots/bots.h"

#include "data/static/hero/skill_template.h"
#include "data/static/people/channel_type.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "sandbox/chat/talk.h"
#include "sandbox/fight/fight.h"
#include "sandbox/hero/growth.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int LOWEST_LEVEL = 3, HIGHEST_LEVEL = 80;
// None of these can be made from starter/random_names.txt, otherwise new players would be offered a name that is taken.
constexpr const char* NAMES[] = {
    "云中客",   "小满",     "青衫",   "阿福", "月下独酌", "南风",   "铁匠老李", "白露",     "听雨",   "半夏",   "江小鱼", "长安",
    "一叶舟",   "沈星河",   "苏小蛮", "桃夭", "洛清秋",   "燕归来", "醉卧沙场", "望江南",   "晚晴",   "红袖",   "林间月", "陆无涯",
    "踏雪寻梅", "墨竹",     "唐糖",   "惊鸿", "采薇",     "楚天阔", "断水流",   "闲云野鹤", "叶知秋", "柳如烟", "锦瑟",   "追风少年",
    "萧十一",   "问道青山", "花解语", "凌霜", "慕容雪",   "韩江雪", "铁马冰河", "忘川",     "紫菀",   "夜未央", "水云间", "百步穿杨",
    "独孤远",   "清虚子",   "上官燕", "冷月", "琉璃",     "秦时月", "剑指苍穹", "玄天",     "凤栖梧", "洛神",   "瑶光",   "逍遥客"};
constexpr const char* WORDS[] = {"有人一起打怪吗？",
                                 "今天天气真好。",
                                 "丹药快用完了，回城补一点。",
                                 "刚捡到一把不错的剑！",
                                 "新来的朋友，先去找镇长接任务吧。",
                                 "再打几只就升级了。",
                                 "点一下左边的任务，自己就跑过去了。",
                                 "今天的签到别忘了领。",
                                 "强化石又不够用了……",
                                 "世界首领什么时候来？",
                                 "帮派收人，天天在线的来。",
                                 "坐骑进阶了，跑起来真威风！",
                                 "打不过就去锻造，把装备强化一下。",
                                 "桃花林的花开得正好。",
                                 "荣誉竞技又掉了几名，唉。",
                                 "有人一起下副本吗？",
                                 "想组队？打开地图，点“附近玩家”。",
                                 "邮箱里有礼物，记得去拿。",
                                 "昆仑墟的雪狼可不好惹。",
                                 "转盘转了十次，全是铜钱袋。",
                                 "先去吃饭，回头再战。"};

const std::vector<Hero>& Bots::roster() {
  constexpr int COUNT = std::size(NAMES);
  for (int number = static_cast<int>(roster_.size()); number < COUNT; ++number) {
    auto& hero = roster_.emplace_back();
    hero.id = FIRST_BOT + number;
    hero.name = NAMES[number];
    hero.server = FIRST_SERVER;
    hero.career = number % 6 + 1;
    hero.charged = number % 5 * number * 20;
    hero.footprint = number % 3;
    world.growth.begin(hero);
    world.growth.raiseTo(hero, LOWEST_LEVEL + number * (HIGHEST_LEVEL - LOWEST_LEVEL) / (COUNT - 1));
  }
  return roster_;
}

Hero* Bots::find(int64_t id) {
  if (id < FIRST_BOT || id - FIRST_BOT >= std::ssize(roster())) return nullptr;
  return &roster_[static_cast<size_t>(id - FIRST_BOT)];
}

std::vector<const Hero*> Bots::near(int level, size_t count) {
  std::vector<const Hero*> found;
  for (auto& hero : roster()) found.push_back(&hero);
  std::ranges::stable_sort(found, {}, [&](auto* hero) { return std::abs(hero->level - level); });
  found.resize(std::min(count, found.size()));
  return found;
}

bool Bots::isFree(int64_t id) { return all_.contains(id) || !world.player(id); }

void Bots::sortByLikeness(std::vector<const Hero*>& heroes, const Hero& hero) {
  auto strength = [this](const Hero& one) {
    Powers powers = world.powers(one);
    return powers.combat() - powers.otherCombat;
  };
  std::map<const Hero*, int> distances;
  for (int own = strength(hero); auto* one : heroes) distances[one] = std::abs(strength(*one) - own);
  std::ranges::stable_sort(heroes, {}, [&](auto* one) { return distances[one]; });
}

std::vector<const Hero*> Bots::rivalsOf(const Hero& hero, size_t count) {
  constexpr size_t SPARE = 4;
  std::vector<const Hero*> found;
  for (auto& one : roster()) found.push_back(&one);
  sortByLikeness(found, hero);
  std::ranges::stable_partition(found, [this](auto* one) { return isFree(one->id); });
  found.resize(std::min(count + SPARE, found.size()));
  std::ranges::shuffle(found, world.random);
  found.resize(std::min(count, found.size()));
  return found;
}

// Adds bots that suit the level of the map and are on no other map. Maps without monsters get the strongest bots, because no map has
// monsters of their level. Maps with only bosses get no bots, which would stand in the way.
void Bots::fill(Field& field) {
  int wanted = perMap - static_cast<int>(std::ranges::count_if(field.players, [&](auto& each) { return all_.contains(each.first); }));
  bool onlyBosses = !field.monsters.empty() && std::ranges::all_of(field.monsters, [](auto& each) { return each.second.row->isBoss; });
  if (wanted <= 0 || field.instance || onlyBosses) return;
  for (auto* hero : near(field.monsters.empty() ? HIGHEST_LEVEL : field.map->minLevel + 3, roster().size())) {
    if (world.player(hero->id)) continue;
    bring(*hero, field);
    if (--wanted == 0) return;
  }
}

void Bots::bring(const Hero& hero, Field& field) {
  auto& player = world.add(hero);
  player.hero.mapId = field.mapId;
  player.hero.mounted = hero.id % 2 == 1 && field.monsters.empty();
  player.field = &field;
  player.hp = player.powers.maxHP;
  player.place = field.ground->nearest(world.around(field.ground->middle(), 400, 300));
  all_[player.id].walk = {{player.place}, player.speed(), 0};
  world.sight.arrive(player);
}

void Bots::callAway(int64_t id) {
  if (auto* player = all_.erase(id) ? world.player(id) : nullptr) world.leave(*player);
}

void Bots::step() {
  for (auto& [id, one] : all_) {
    auto found = world.players.find(id);
    if (found == world.players.end()) continue;
    auto& player = *found->second;
    if (player.path.size() > 1) {
      player.path = one.walk.rest(world.now);
      world.travel.put(player, one.walk.at(world.now));
    }
    if (world.now >= one.actsAt) act(player, one);
  }
}

void Bots::act(Player& player, One& one) {
  one.actsAt = world.now + world.chance(1500, 3000);
  if (!player.alive()) {
    player.hp = player.powers.maxHP;
    player.state = RoleState::common;
    return world.tell(player, MessageType::PLAYER_RELIVE, PlayerRelive{player.id, player.place.x, player.place.y, player.hp});
  }
  if (world.now >= one.talksAt) {
    if (one.talksAt) world.talk.say(player, ChannelType::WORLD, nextWords());
    one.talksAt = world.now + world.chance(120000, 360000);
  }
  if (!one.walk.over(world.now)) return;
  auto prey = player.field->monsters.find(one.prey);
  if (prey != player.field->monsters.end() && prey->second.alive()) {
    auto& monster = prey->second;
    auto* skill = Fight::plainSkill(player.hero.career);
    if (skill && distance(player.place, monster.place) <= std::max(skill->distance, 100))
      return world.fight.strike(player, {&monster}, *skill, 1, monster.place);
    if (strollTo(player, one, {monster.place.x - 50, monster.place.y})) return;
  }
  one.prey = 0;
  auto easy = [&](const Monster& monster) {
    return monster.alive() && !monster.target && !monster.row->isBoss && monster.row->canBeAttack() &&
           distance(monster.place, player.place) < 400;
  };
  for (auto& [id, monster] : player.field->monsters)
    if (easy(monster) && world.chance(1, 3) == 1) {
      one.prey = id;
      return;
    }
  if (world.chance(1, 3) == 1) strollTo(player, one, world.around(player.place, 300, 200));
}

// Bots leave a monster to a human player who attacks it, because the last hit gets the loot, the experience and the quest's count. An
// attack by the player's pet is not enough.
void Bots::struck(Monster& monster, Player& by, int) {
  if (!by.session || by.struckAt != world.now) return;
  for (auto& [id, one] : all_) {
    if (one.prey != monster.id) continue;
    one.prey = 0;
    if (monster.target == id) monster.target = by.id;
  }
}

// Picks lines at random, and repeats none until all have been used.
const char* Bots::nextWords() {
  if (words_.empty()) {
    words_.assign(std::begin(WORDS), std::end(WORDS));
    std::ranges::shuffle(words_, world.random);
  }
  auto* words = words_.back();
  words_.pop_back();
  return words;
}

bool Bots::strollTo(Player& player, One& one, MapPoint place) {
  if (!player.field->ground->free(place) || !player.field->ground->free(player.place, place)) return false;
  one.walk = {{player.place, place}, player.speed(), world.now};
  player.path = one.walk.path;
  world.tell(player, MessageType::PLAYER_MOVE, PlayerMove{player.id, 0, player.path});
  return true;
}

}  // namespace sandbox
