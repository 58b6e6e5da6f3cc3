/*
 * Awards titles for hero level, VIP level and the kill of one particular monster, stores when each
 * ends, and lets the player wear one. New titles go through add, which writes the end time and
 * sends the title to the client; grant adds a tip, while login and the trial setup call add
 * directly and give none. The stored record links the rest: choose sets the worn id, everySecond
 * removes titles that have run out, and the hooks for stats and looks read the worn id.
 */
#include "sandbox/hero/titles.h"

#include "data/static/hero/title_template.h"
#include "engine/base/text.h"
#include "protocol/hero.h"
#include "protocol/looks.h"
#include "sandbox/map/sight.h"

namespace sandbox {

namespace {
constexpr std::pair<int, int> TITLES_BY_LEVEL[] = {{301, 1}, {302, 20}, {303, 40}, {304, 60}, {305, 80}};
constexpr std::pair<int, int> TITLES_BY_VIP[] = {{202, 5}, {205, 7}, {210, 9}, {215, 11}, {220, 13}, {221, 15}};
constexpr int HERO_OF_THE_MEN = 319, HERO_OF_THE_WOMEN = 320, LEVEL_OF_HEROES = 70;
constexpr int HUNTER = 101, ZOMBIE_KING = 4004;
constexpr int PIONEER = 121;
constexpr std::pair<int, int> RENUMBERED[] = {{11100, 111}, {11101, 112}, {11102, 113}, {11103, 114}, {11110, 115}};
}  // namespace

Titles::Titles(World& theWorld) : Topic(theWorld) {
  on(MessageType::PLAYER_CHOOSE_TITLE, &Titles::choose);
  renumber();
}

// Gives these titles their present numbers. Older versions used numbers of game master titles, which cannot be taken off.
void Titles::renumber() {
  for (int64_t hero : won_.owners())
    for (auto [old, now] : RENUMBERED) {
      // The end time moves to the new key unchanged, and a hero who wears the title keeps wearing
      // it.
      if (!won_.read(hero).ends.contains(old)) continue;
      auto& won = won_[hero];
      won.ends[now] = won.ends.extract(old).mapped();
      if (won.worn == old) won.worn = now;
    }
}

const TitleTemplateInfo* Titles::add(Player& player, int titleId) {
  auto* row = allTemplates::titleTemplateList->getTemplate(titleId);
  // A title with time 0 is permanent, so a player who owns it stops here and grant gives no second
  // tip. A timed title passes even if owned, and its end is set anew: with time 3600 at second
  // 1000 it ends at 4600, whatever was left before.
  if (!row || (row->time == 0 && won_.read(player.id).ends.contains(titleId))) return nullptr;
  int end = won_[player.id].ends[titleId] = row->time ? world.seconds() + row->time : 0;
  player.send(MessageType::PLAYER_TITLE_INFO, PlayerTitleInfo{{{titleId, false, end}}});
  return row;
}

void Titles::grant(Player& player, int titleId) {
  if (auto* row = add(player, titleId)) world.tip(player, "获得称号“" + row->name + "”，可在角色页佩戴");
}

static std::vector<int> earnedBy(const Hero& hero) {
  std::vector<int> titles;
  if (hero.isBot()) return titles;
  // The thresholds add up instead of replacing each other: a level 45 hero gets 301, 302 and 303.
  for (auto [title, level] : TITLES_BY_LEVEL)
    if (hero.level >= level) titles.push_back(title);
  for (auto [title, level] : TITLES_BY_VIP)
    if (hero.vipLevel() >= level) titles.push_back(title);
  if (hero.level >= LEVEL_OF_HEROES) titles.push_back(hero.sex() ? HERO_OF_THE_MEN : HERO_OF_THE_WOMEN);
  return titles;
}

void Titles::tell(Player& player) {
  auto& won = won_.read(player.id);
  PlayerTitleInfo list;
  for (auto [id, end] : won.ends) list.titles.push_back({id, id == won.worn, end});
  player.send(MessageType::PLAYER_TITLE_INFO, list);
}

void Titles::choose(Player& player, const TitleChangeRequest& request) {
  if (request.id != 0 && !won_.read(player.id).ends.contains(request.id)) return world.refuse(player, "还没有获得这个称号");
  won_[player.id].worn = request.id;
  player.send(MessageType::PLAYER_CHOOSE_TITLE, PlayerChooseTitle{request.id});
  world.refresh(player);
}

void Titles::equipForTrial(Player& player) { add(player, PIONEER); }

// One title has a version for men and one for women. The hero's version is exchanged after a change of career that changes the hero's sex.
void Titles::fitSex(const Hero& hero) {
  int own = hero.sex() ? HERO_OF_THE_MEN : HERO_OF_THE_WOMEN, other = hero.sex() ? HERO_OF_THE_WOMEN : HERO_OF_THE_MEN;
  if (!won_.read(hero.id).ends.contains(other)) return;
  auto& won = won_[hero.id];
  won.ends.erase(other);
  // The hero's own version is stored as permanent, and the worn id follows so that it does not
  // point to the erased one.
  won.ends[own] = 0;
  if (won.worn == other) won.worn = own;
}

void Titles::loggedIn(Player& player) {
  // The exchange has to come before tell, so that the list shows the right version.
  fitSex(player.hero);
  tell(player);
  for (int title : earnedBy(player.hero)) add(player, title);
}

void Titles::levelled(Player& player, int) {
  for (int title : earnedBy(player.hero)) grant(player, title);
}

void Titles::did(Player& player, const Deed& deed) {
  // Checks the earned titles again, because those in TITLES_BY_VIP depend on the VIP level and not
  // on the hero's level.
  if (deed.kind == Deed::recharged) levelled(player, player.level);
  bool kill = deed.kind == Deed::monsterKilled || deed.kind == Deed::bossKilled;
  if (kill && deed.what == ZOMBIE_KING && !player.hero.isBot()) grant(player, HUNTER);
}

void Titles::everySecond() {
  for (auto* player : world.people()) {
    // The ids are collected first, because erasing from the map while looping over it would
    // invalidate the iterator.
    PlayerTitleDelete over;
    for (auto [id, end] : won_.read(player->id).ends)
      if (end != 0 && end <= world.seconds()) over.ids.push_back(id);
    if (over.ids.empty()) continue;
    for (int id : over.ids) {
      if (auto* row = allTemplates::titleTemplateList->getTemplate(id))
        world.mail(player->id, {"称号到期", filled("你的称号“%s”已经到期。", row->name), {}});
      won_[player->id].ends.erase(id);
      // The empty request has id 0, which choose accepts without ownership. This takes the title
      // off, tells the client and refreshes the player.
      if (won_[player->id].worn == id) choose(*player, {});
    }
    player->send(MessageType::PLAYER_TITLE_DELETE, over);
  }
}

// Returns {0} for a hero who owns titles but wears none, because the client ignores an empty list.
std::vector<int> Titles::wornBy(const Hero& hero) {
  auto& won = won_.read(hero.id);
  return won.ends.empty() ? std::vector<int>{} : std::vector{won.worn};
}

void Titles::addPowers(const Hero& hero, Attributes& sum) {
  if (auto* row = allTemplates::titleTemplateList->getTemplate(won_.read(hero.id).worn)) sum.add(row->propertys);
}

void Titles::detail(const Hero& hero, DetailRecord& record) { record.titles.ids = wornBy(hero); }
void Titles::appear(const Player& player, Appearance& entry) { entry.titles.ids = wornBy(player.hero); }

template class Listed<Titles>;

}  // namespace sandbox
