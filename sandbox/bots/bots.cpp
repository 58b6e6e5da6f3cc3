/*
 * Simulates players from a fixed list of heroes, which is built on first use. fillMap() turns some
 * of them into players of a zone and keeps an entry in botsOnMaps_ for them; step() then advances
 * their walks and lets act() choose between reviving, hunting and strolling. The entry also tells
 * a bot out on a map from one in a dungeon, which is a player of the world without an entry. A
 * separate timer makes one bot at a time speak in the world chat.
 */
#include "sandbox/bots/bots.h"

#include "data/static/hero/skill_template.h"
#include "data/static/people/channel_type.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/chat.h"
#include "protocol/fight.h"
#include "sandbox/bots/chat_lines.h"
#include "sandbox/character/growth.h"
#include "sandbox/chat/talk.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/still_in.h"
#include "sandbox/world.h"

namespace sandbox {

// The first bot gets the lowest level and the last one the highest; the others are spread between
// them by their position in the list of names.
constexpr int MIN_BOT_LEVEL = 3, MAX_BOT_LEVEL = 80;
// None of these can be made from assets/random_names.txt, otherwise new players would be offered a name that is taken.
constexpr const char* BOT_NAMES[] = {
    "云中客",   "小满",     "青衫",   "阿福", "月下独酌", "南风",   "铁匠老李", "白露",     "听雨",   "半夏",   "江小鱼", "长安",
    "一叶舟",   "沈星河",   "苏小蛮", "桃夭", "洛清秋",   "燕归来", "醉卧沙场", "望江南",   "晚晴",   "红袖",   "林间月", "陆无涯",
    "踏雪寻梅", "墨竹",     "唐糖",   "惊鸿", "采薇",     "楚天阔", "断水流",   "闲云野鹤", "叶知秋", "柳如烟", "锦瑟",   "追风少年",
    "萧十一",   "问道青山", "花解语", "凌霜", "慕容雪",   "韩江雪", "铁马冰河", "忘川",     "紫菀",   "夜未央", "水云间", "百步穿杨",
    "独孤远",   "清虚子",   "上官燕", "冷月", "琉璃",     "秦时月", "剑指苍穹", "玄天",     "凤栖梧", "洛神",   "瑶光",   "逍遥客"};

const std::vector<Hero>& Bots::roster() {
  constexpr int BOT_COUNT = std::size(BOT_NAMES);
  // Fills the list on the first call and does nothing afterwards. As roster_ then stops growing,
  // the pointers handed out by find(), nearLevel() and rivalsOf() stay valid.
  for (int number = static_cast<int>(roster_.size()); number < BOT_COUNT; ++number) {
    auto& hero = roster_.emplace_back();
    // The id follows from the position of the name. A name inserted in the middle would shift the
    // ids of the bots behind it, which other features may have stored.
    hero.id = FIRST_BOT_ID + number;
    hero.name = BOT_NAMES[number];
    hero.server = FIRST_SERVER;
    hero.career = Career{number % 6 + 1};
    hero.boughtGold = number % 5 * number * 20;
    hero.footprintId = number % 3;
    world.growth.equipNewHero(hero);
    // Integer division spreads the levels. With 60 names, number 0 gets level 3, number 30 gets 3
    // + 30 * 77 / 59 = 42, and number 59 gets 80.
    world.growth.raiseTo(hero, MIN_BOT_LEVEL + number * (MAX_BOT_LEVEL - MIN_BOT_LEVEL) / (BOT_COUNT - 1));
  }
  return roster_;
}

Hero* Bots::find(int64_t id) {
  // The call of roster() also makes sure that the list is built before it is indexed.
  if (id < FIRST_BOT_ID || id - FIRST_BOT_ID >= std::ssize(roster())) return nullptr;
  return &roster_[id - FIRST_BOT_ID];
}

std::vector<const Hero*> Bots::nearLevel(int level, size_t count) {
  std::vector<const Hero*> bots;
  for (auto& hero : roster()) bots.push_back(&hero);
  // Stable, so of two bots equally far from the level, the one earlier in the roster comes first:
  // for level 40, a bot of 39 precedes one of 41.
  std::ranges::stable_sort(bots, {}, [&](auto* hero) { return std::abs(hero->level - level); });
  // Without the limit, a count beyond the size of the roster would append null pointers.
  bots.resize(std::min(count, bots.size()));
  return bots;
}

bool Bots::isFree(int64_t id) { return botsOnMaps_.contains(id) || !world.player(id); }

void Bots::sortBySimilarStrength(std::vector<const Hero*>& heroes, const Hero& hero) {
  auto strengthOf = [this](const Hero& fighter) {
    Powers powers = world.powers(fighter);
    return powers.combat() - powers.otherCombat;
  };
  int strength = strengthOf(hero);
  // The differences are worked out once per hero, because adding up the powers is too much work to
  // repeat in each comparison of the sort.
  std::map<const Hero*, int> differences;
  for (auto* other : heroes) differences[other] = std::abs(strengthOf(*other) - strength);
  std::ranges::stable_sort(heroes, {}, [&](auto* other) { return differences[other]; });
}

std::vector<const Hero*> Bots::rivalsOf(const Hero& hero, size_t count) {
  constexpr size_t EXTRA_CANDIDATES = 4;
  std::vector<const Hero*> rivals;
  for (auto& bot : roster()) rivals.push_back(&bot);
  sortBySimilarStrength(rivals, hero);
  // Stable, so free bots move to the front and stay ordered by strength. Busy ones become
  // candidates only if there are too few free bots.
  std::ranges::stable_partition(rivals, [this](auto* bot) { return isFree(bot->id); });
  rivals.resize(std::min(count + EXTRA_CANDIDATES, rivals.size()));
  // For three rivals, the seven best candidates are shuffled and three of them kept, so the choice
  // varies between calls.
  std::ranges::shuffle(rivals, world.random);
  rivals.resize(std::min(count, rivals.size()));
  return rivals;
}

// Adds bots that suit the level of the map and are on no other map. Maps without monsters get the strongest bots, because no map has
// monsters of their level. Maps of bosses get no bots, which would stand in the way.
void Bots::fillMap(Zone& zone) {
  auto isBot = [this](auto& entry) { return botsOnMaps_.contains(entry.first); };
  int missingBots = botsPerMap - static_cast<int>(std::ranges::count_if(zone.players, isBot));
  if (missingBots <= 0 || zone.isInstance || Fight::isBossMap(zone)) return;
  int level = zone.monsters.empty() ? MAX_BOT_LEVEL : zone.map->minLevel + 3;
  for (auto* hero : nearLevel(level, roster().size())) {
    // Passes over bots that are already somewhere in the world, which is why the whole roster is
    // requested above and not just the missing number.
    if (world.player(hero->id)) continue;
    addToMap(*hero, zone);
    if (--missingBots == 0) return;
  }
}

void Bots::addToMap(const Hero& hero, Zone& zone) {
  auto& player = world.addPlayer(hero);
  player.hero.mapId = zone.mapId;
  player.hero.isMounted = hero.id % 2 == 1 && zone.monsters.empty();
  player.zone = &zone;
  player.hp = player.powers.maxHP;
  player.place = zone.ground->nearestFree(world.randomPointNear(zone.ground->middle(), 400, 300));
  // The new entry has actsAtMs 0, so the bot acts at the next step().
  botsOnMaps_[player.id].walk = {{player.place}, player.speed(), 0};
  world.sight.enterView(player);
}

void Bots::removeFromMap(int64_t id) {
  if (!botsOnMaps_.contains(id)) return;
  world.removeFrom(botsOnMaps_, id);
  if (auto* player = world.player(id)) world.removePlayer(*player);
}

void Bots::step() {
  if (!botsOnMaps_.empty() && world.nowMs >= talksAtMs_) talk();
  for (auto& [id, bot] : stillIn(botsOnMaps_)) {
    auto* player = world.player(id);
    if (!player) continue;
    if (player->path.size() > 1) {
      player->path = bot.walk.remainingPath(world.nowMs);
      // The place is brought up to date before act(), which measures distances from it.
      world.travel.setPlace(*player, bot.walk.placeAt(world.nowMs));
    }
    if (world.nowMs >= bot.actsAtMs) act(*player, bot);
  }
}

void Bots::act(Player& player, Bot& bot) {
  // Set before the early returns, so that the bot pauses for 1.5 to 3 seconds whatever it does
  // now.
  bot.actsAtMs = world.nowMs + world.randomInt(1500, 3000);
  if (!player.isAlive()) return revive(player);
  if (!bot.walk.isOver(world.nowMs)) return;
  if (continueHunt(player, bot)) return;
  findMonster(player, bot);
  // A newly chosen monster is approached or struck at the next action, not in this one.
  if (bot.huntedMonsterId) return;
  bool takesWalk = world.randomInt(1, 3) == 1;
  if (takesWalk) walkTo(player, bot, world.randomPointNear(player.place, 300, 200));
}

// The bot gets up where it fell. It keeps its huntedMonsterId, so the next act() can resume the
// hunt.
void Bots::revive(Player& player) {
  player.hp = player.powers.maxHP;
  player.state = RoleState::common;
  world.sendToViewers(player, MessageType::PLAYER_RELIVE, {player.id, player.place.x, player.place.y, player.hp});
}

static int voiceOf(const Hero& bot) { return static_cast<int>(bot.id - FIRST_BOT_ID) % CHAT_VOICES; }

const Hero& Bots::randomSpeaker(std::optional<int> voice) {
  std::vector<const Hero*> speakers;
  // Without a requested voice, value_or() returns the bot's own voice, so the comparison always
  // holds.
  for (auto& hero : roster())
    if (ChatRequest::isReadByOthers(hero.level, hero.vipLevel()) && voice.value_or(voiceOf(hero)) == voiceOf(hero))
      speakers.push_back(&hero);
  return *world.randomElement(speakers);
}

// Adds a line to the world chat from time to time. Bots stay on every map that a player has visited, so their number must not matter:
// otherwise the lines would soon repeat.
void Bots::talk() {
  // talksAtMs_ is 0 until the first call, which merely starts the timer, so no line appears right
  // at the start.
  bool isFirstStep = talksAtMs_ == 0;
  talksAtMs_ = world.nowMs + world.randomInt(60'000, 100'000);
  if (isFirstStep) return;
  auto& line = nextChatLine();
  world.talk.say(randomSpeaker(line.voice), ChannelType::WORLD, line.words);
}

bool Bots::continueHunt(Player& player, Bot& bot) {
  constexpr int MIN_ATTACK_DISTANCE = 100;
  auto* monster = findIn(player.zone->monsters, bot.huntedMonsterId);
  if (!monster || !monster->isAlive()) return false;
  auto* skill = Fight::basicAttackOf(player.hero.career);
  bool canAttack = skill && distance(player.place, monster->place) <= std::max(skill->distance, MIN_ATTACK_DISTANCE);
  // Aims 50 to the left of the monster, within the minimum range of 100, so the bot can strike at
  // its next action unless the monster moves away. If the way is blocked, the false result makes
  // act() look for another monster.
  if (!canAttack) return walkTo(player, bot, {monster->place.x - 50, monster->place.y});
  world.fight.strike({player, *skill}, {monster}, monster->place);
  return true;
}

void Bots::findMonster(Player& player, Bot& bot) {
  constexpr double MAX_MONSTER_DISTANCE = 400;
  bot.huntedMonsterId = 0;
  for (auto& [id, monster] : player.zone->monsters) {
    bool isFree = monster.isAlive() && !monster.targetId && !monster.row->isBoss && monster.row->canBeAttack();
    // The draw comes last, so it is made just for suitable monsters, each with a chance of one in
    // three. With two in reach, both are passed over in 4 of 9 cases, and act() may go for a walk
    // instead.
    if (!isFree || distance(monster.place, player.place) >= MAX_MONSTER_DISTANCE || world.randomInt(1, 3) != 1) continue;
    bot.huntedMonsterId = id;
    return;
  }
}

// Bots leave a monster to a human player who attacks it, because a monster killed by a bot brings the player no loot, no experience and no
// count for a quest. An attack by the player's pet is not enough.
void Bots::onMonsterHit(Monster& monster, Player& attacker, int) {
  if (!attacker.session || attacker.attackedAtMs != world.nowMs) return;
  for (auto& [id, bot] : botsOnMaps_) {
    if (bot.huntedMonsterId != monster.id) continue;
    bot.huntedMonsterId = 0;
    // The monster turns from the bot to the player. While it has a target, findMonster() does not
    // pick it.
    if (monster.targetId == id) monster.targetId = attacker.id;
  }
}

// Picks a random line that fits the hour, from the half of the lines that were not used for the longest time.
const ChatLine& Bots::nextChatLine() {
  if (chatLines_.empty()) {
    for (auto& line : CHAT_LINES) chatLines_.push_back(&line);
    std::ranges::shuffle(chatLines_, world.random);
  }
  // The end hour is excluded: a line from 18 to 21 fits at 20:59, but not at 21:00.
  auto fitsHour = [hour = world.secondOfDay() / 3600](auto* line) { return hour >= line->fromHour && hour < line->untilHour; };
  std::vector<const ChatLine*> fitting;
  std::ranges::copy_if(chatLines_, std::back_inserter(fitting), fitsHour);
  // The copy keeps the order of chatLines_, least recently used first, so this cuts off the lines
  // used last. Of nine fitting lines, four remain.
  fitting.resize(fitting.size() / 2);
  auto* line = world.randomElement(fitting);
  std::erase(chatLines_, line);
  chatLines_.push_back(line);
  return *line;
}

bool Bots::walkTo(Player& player, Bot& bot, MapPoint place) {
  // Bots walk in a straight line or not at all. A refusal leaves the current walk as it was.
  if (!player.zone->ground->isFree(place) || !player.zone->ground->isLineFree(player.place, place)) return false;
  bot.walk = {{player.place, place}, player.speed(), world.nowMs};
  // A path of two points is what makes step() start moving the player.
  player.path = bot.walk.path;
  world.sendToViewers(player, MessageType::PLAYER_MOVE, {player.id, 0, player.path});
  return true;
}

}  // namespace sandbox
