/*
 * Fills a map with bots and plays them. settle() creates the heroes, adds them to the world and
 * keeps a record of each in all_; step() moves those who are walking and, when a bot's time has
 * come, lets act() decide for it. Hunting therefore takes several turns: choose prey, walk up to
 * it, strike.
 */
#include "sandbox/folk.h"

#include "data/static/hero/skill_template.h"
#include "data/static/people/channel_type.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/world.h"

namespace sandbox {

constexpr int64_t FIRST_ID = 900'000'000;  // no stored hero comes so far
constexpr const char* NAMES[] = {"云中客",   "小满", "青衫", "阿福", "月下独酌", "南风",
                                 "铁匠老李", "白露", "听雨", "半夏", "江小鱼",   "长安"};
constexpr const char* WORDS[] = {
    "有人一起打怪吗？",  "今天天气真好。", "药水快用完了，回城补一点。", "刚捡到一把不错的剑！", "新来的朋友，先去找镇长接任务吧。",
    "再打几只就升级了。"};

void Folk::settle(Field& field) {
  for (int i = 0; i < perMap; ++i) {
    Hero hero;
    // Counts the bots of all maps, so ids stay unique as long as no entry leaves all_. Number 13,
    // for example, gets the second name, career 2 and mount 2.
    auto number = static_cast<int>(all_.size());
    hero.id = FIRST_ID + number;
    hero.name = NAMES[static_cast<size_t>(number) % std::size(NAMES)];
    hero.server = 1;
    hero.career = number % 6 + 1;
    hero.level = std::max(1, field.map->minLevel) + world_.chance(0, 5);
    hero.mount = number % 3 + 1;
    // The monsters must be on the field before settle() runs, or every fourth bot would ride there
    // too.
    hero.mounted = number % 4 == 1 && field.monsters.empty();
    hero.wings = number % 4;
    hero.footprint = number % 3;
    hero.pet = number % 5 < 3 ? number % 3 + 1 : 0;
    world_.growth.begin(hero);
    auto& player = world_.add(std::move(hero));
    player.hero.mapId = field.mapId;
    player.field = &field;
    player.hp = player.powers.maxHP;
    player.place = field.ground->nearest(world_.around(field.ground->middle(), 400, 300));
    all_[player.id].walk = {{player.place}, player.speed(), 0};
    world_.sight.arrive(player);
  }
}

void Folk::step() {
  for (auto& [id, one] : all_) {
    auto found = world_.players.find(id);
    if (found == world_.players.end()) continue;
    auto& player = *found->second;
    if (player.path.size() > 1) {
      player.path = one.walk.rest(world_.now);
      world_.travel.put(player, one.walk.at(world_.now));
    }
    if (world_.now >= one.actsAt) act(player, one);
  }
}

void Folk::act(Player& player, One& one) {
  // Set before any return, so that even an idle turn is followed by a pause of 1.5 to 3 seconds.
  one.actsAt = world_.now + world_.chance(1500, 3000);
  if (!player.alive()) {
    player.hp = player.powers.maxHP;
    player.state = RoleState::common;
    return world_.tell(player, MessageType::PLAYER_RELIVE, PlayerRelive{player.id, player.place.x, player.place.y, player.hp});
  }
  if (world_.now >= one.talksAt) {
    // talksAt starts at 0, and the first turn only draws a time, so that new bots do not all speak
    // at once.
    if (one.talksAt) world_.talk.say(player, ChannelType::WORLD, WORDS[static_cast<size_t>(world_.chance(0, std::size(WORDS) - 1))]);
    one.talksAt = world_.now + world_.chance(60000, 180000);
  }
  if (!one.walk.over(world_.now)) return;
  auto prey = player.field->monsters.find(one.prey);
  if (prey != player.field->monsters.end() && prey->second.alive()) {
    auto& monster = prey->second;
    auto* skill = Fight::plainSkill(player.hero.career);
    // The reach is at least 100: a bot that has walked to 50 pixels beside its prey can strike
    // even with a skill of distance 60.
    if (skill && distance(player.place, monster.place) <= std::max(skill->distance, 100))
      world_.fight.strike(player, {&monster}, *skill, 1, monster.place);
    else strollTo(player, one, {monster.place.x - 50, monster.place.y});
    return;
  }
  one.prey = 0;
  // Tested only when prey is chosen; later the bot stays after it even if it hunts somebody or is
  // more than 400 away.
  auto easy = [&](const Monster& monster) {
    return monster.alive() && !monster.target && !monster.row->isBoss && monster.row->canBeAttack() &&
           distance(monster.place, player.place) < 400;
  };
  for (auto& [id, monster] : player.field->monsters)
    if (easy(monster) && world_.chance(1, 3) == 1) {
      one.prey = id;
      return;
    }
  if (world_.chance(1, 3) == 1) strollTo(player, one, world_.around(player.place, 300, 200));
}

void Folk::strollTo(Player& player, One& one, MapPoint place) {
  if (!player.field->ground->free(place) || !player.field->ground->free(player.place, place)) return;
  one.walk = {{player.place, place}, player.speed(), world_.now};
  // step() moves a bot only while this path has more than one point; the timing comes from
  // one.walk.
  player.path = one.walk.path;
  world_.tell(player, MessageType::PLAYER_MOVE, PlayerMove{player.id, 0, player.path});
}

}  // namespace sandbox
