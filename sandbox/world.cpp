#include "sandbox/world.h"

#include "core/paths.h"
#include "data/static/world/map_template.h"
#include "engine/base/log.h"
#include "protocol/account.h"
#include "protocol/system.h"
#include "sandbox/bag/bag.h"
#include "sandbox/bag/purse.h"
#include "sandbox/bots/bots.h"
#include "sandbox/chat/talk.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/hero/growth.h"
#include "sandbox/kept.h"
#include "sandbox/map/gathering.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/server/store.h"
#include "sandbox/tasks/quests.h"

namespace sandbox {

constexpr int64_t NOTE_PLACE_EVERY = 3000;  // ms between two saves of position and health, which change too often to save each change

// For each request type, the body and the time in ms of the latest request that was not refused.
static const PerVisit<std::map<int, std::pair<std::string, int64_t>>> lastDone;

World::World(Store& theStore, Complaints& theComplaints)
    : store(theStore),
      complaints(theComplaints),
      sight(topic<Sight>()),
      travel(topic<Travel>()),
      growth(topic<Growth>()),
      purse(topic<Purse>()),
      bag(topic<Bag>()),
      fight(topic<Fight>()),
      monsters(topic<Monsters>()),
      quests(topic<Quests>()),
      gathering(topic<Gathering>()),
      talk(topic<Talk>()),
      bots(topic<Bots>()) {
  for (auto& [name, kind] : TopicKind::listed()) topic(kind);
}

World::~World() {
  while (!players.empty()) leave(*players.begin()->second);
  raise(&Topic::closing);
  store.save();
}

Topic& World::topic(const TopicKind& kind) {
  auto& found = topicOfType_[kind.type];
  if (!found) found = topics_.emplace_back(kind.make(*this)).get();
  return *found;
}

Field* World::openField(int mapId) {
  if (mapId < 0) return nullptr;
  if (auto found = fields_.find(mapId); found != fields_.end()) return found->second.get();
  Field* made = addField(mapId, mapId);
  if (made) raise(&Topic::settle, *made);
  return made;
}

Field* World::openInstance(int mapId) {
  Field* made = addField(std::min(0, fields_.empty() ? 0 : fields_.begin()->first) - 1, mapId);
  if (made) made->instance = true;
  return made;
}

void World::closeInstance(const Field& instance) {
  std::erase_if(fields_, [&](auto& entry) { return entry.second.get() == &instance; });
}

Field* World::addField(int key, int mapId) {
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  if (!map) return nullptr;
  auto& ground = grounds_[map->mapPath];
  if (!ground) ground = Ground::read(map->mapPath);
  if (!ground) {
    auto file = paths::getMapConfigPath(std::to_string(map->mapPath));
    logOnce(file, file + " is missing or broken");
    return nullptr;
  }
  auto& made = *(fields_[key] = std::make_unique<Field>());
  made.mapId = mapId;
  made.map = map;
  made.ground = ground;
  return &made;
}

Player& World::add(Hero hero) {
  auto& player = *(players[hero.id] = std::make_unique<Player>());
  player.id = hero.id;
  player.hero = std::move(hero);
  player.level = player.hero.level;
  player.powers = powers(player.hero);
  player.hp = std::clamp(player.hero.hp, 1, player.powers.maxHP);
  player.heardAt = now;
  return player;
}

void World::beginDay() {
  if (std::ranges::none_of(store.heroIds(), [this](int64_t id) { return hero(id)->day == today(); })) raise(&Topic::dayBegins);
}

void World::welcome(Player& player) {
  player.hero.day = today();
  raise(&Topic::created, player);
  if (player.hero.onTrial()) raise(&Topic::equipForTrial, player);
  refresh(player);
  player.hp = player.powers.maxHP;
}

void World::enter(Session& session, Hero hero, int version) {
  if (!std::exchange(opened_, true)) raise(&Topic::opened);
  beginDay();
  if (hero.backMapId) std::tie(hero.mapId, hero.x, hero.y) = std::tuple(std::exchange(hero.backMapId, 0), hero.backX, hero.backY);
  growth.catchUp(hero);
  auto& player = add(std::move(hero));
  if (player.hero.mapId == 0) welcome(player);
  if (!openField(player.hero.mapId)) travel.toStart(player);  // a new hero, or the map no longer exists
  player.place = {player.hero.x, player.hero.y};
  // Moves the hero to the nearest free place, because the map may have changed since the last visit.
  if (auto* map = openField(player.hero.mapId)) player.place = map->ground->nearest(player.place);
  auto& dates = topic<ServerDates>();
  dates.beginSession(player.hero);
  if (std::exchange(player.hero.day, today()) != today()) raise(&Topic::newDay, player);
  player.session = &session;
  session.player = &player;

  Login login;
  login.version = version;
  login.registerTime = player.hero.created;
  login.openTime = dates.opening(player.hero);
  login.combinedTime = dates.merger(player.hero);
  login.timeZone = TIME_ZONE;
  login.serverIds = {FIRST_SERVER, TRIAL_SERVER};  // both servers lead into this world
  login.userId = player.id;
  login.self = growth.self(player);
  login.mapId = player.hero.mapId;
  session.send(MessageType::LOGIN, login);
  session.send(MessageType::SYS_DATE, SysDate{seconds()});
  raise(&Topic::loggedIn, player);
}

void World::leave(Player& player) {
  if (player.session) raise(&Topic::loggedOut, player);
  sight.depart(player);
  if (player.session) {
    player.savedAt = 0;
    keep(player);
    player.session->player = nullptr;
  }
  players.erase(player.id);
}

void World::keep(Player& player) {
  if (now - player.savedAt >= NOTE_PLACE_EVERY) {
    player.savedAt = now;
    player.hero.seenAt = seconds();
    player.hero.hp = player.hp;
    player.hero.x = player.place.x;
    player.hero.y = player.place.y;
  }
  if (auto* kept = store.hero(player.id)) *kept = player.hero;
}

void World::save() {
  for (auto* player : people()) keep(*player);
  store.save();
}

Requests<Player>::Outcome World::answer(Player& player, int type, std::string_view body) {
  int64_t id = player.id;
  plainDeed_ = type;
  asked_ = {type, body};
  auto outcome = requests.take(type, body, player);
  if (std::exchange(asked_, {}).first && players.contains(id)) lastDone[player][type] = {std::string(body), now};
  if (std::exchange(plainDeed_, 0) && outcome == Requests<Player>::Outcome::answered && players.contains(id)) did(player, {type});
  return outcome;
}

void World::step(int64_t ms) {
  constexpr int64_t LEAP = 10'000;  // ms; after a longer time between two steps, clients are told the new time
  int64_t before = std::exchange(now, ms);
  if (!opened_) return;
  if (ms / 1000 != before / 1000) passSecond(ms - before >= LEAP);
  while (!later_.empty() && later_.begin()->first <= now) later_.extract(later_.begin()).mapped()();
  for (auto& [id, field] : fields_)
    if (!field->players.empty()) raise(&Topic::stepField, *field);
  raise(&Topic::step);
}

// When the machine's clock jumps, clients are told the new time; otherwise they would go on counting from the old one.
void World::passSecond(bool leapt) {
  if (std::ranges::any_of(people(), [this](auto* one) { return one->hero.day != today(); })) beginDay();
  for (auto* player : people()) {
    bool newDay = std::exchange(player->hero.day, today()) != today();
    // Sent first, because the next messages are about the new day.
    if (newDay || leapt) player->send(MessageType::SYS_DATE, SysDate{seconds()});
    if (!newDay) continue;
    raise(&Topic::newDay, *player);
    player->savedAt = 0;  // saves seenAt soon: if the server were killed now, the player would get yesterday's rewards once more
    player->send(MessageType::SYS_DAY_REFRESH);
  }
  raise(&Topic::everySecond);
}

void World::after(int64_t ms, std::function<void()> act) { later_.emplace(now + std::max<int64_t>(ms, 1), std::move(act)); }

void World::did(Player& player, const Deed& deed) {
  if (deed.kind == plainDeed_) plainDeed_ = 0;
  raise(&Topic::did, player, deed);
}

void World::tip(Player& player, const std::string& words) { player.send(MessageType::SYS_MESS, SysMess{SysMess::tip, 0, 0, words}); }

void World::inform(int64_t heroId, const std::string& title, const std::string& words) {
  if (auto* here = player(heroId)) tip(*here, words);
  else mail(heroId, {title, words, {}});
}

void World::refuse(Player& player, const std::string& words) {
  // If a request has worked and is repeated within this time (ms), the refusal is silent: the player had not seen the first answer yet.
  constexpr int64_t SECOND_TAP = 300;
  plainDeed_ = 0;
  auto [type, body] = std::exchange(asked_, {});
  auto& [before, when] = lastDone[player][type];
  bool again = before == body && now - when < SECOND_TAP;
  if (!words.empty()) tip(player, again ? "" : words);  // even an empty message makes the client enable the button again
}

void World::complain(const Player& player, std::string_view what) {
  plainDeed_ = 0;
  complaints.add(player.hero.name + " " + std::string(what));
}

bool World::pay(Player& player, const Goods& price) { return purse.pay(player, price); }
int64_t World::owns(const Hero& hero, int id) const { return purse.owns(hero, id); }
void World::give(Player& player, const Goods& goods) { purse.give(player, goods); }
void World::mail(int64_t heroId, const Parcel& parcel) { purse.mail(heroId, parcel); }
void World::refresh(Player& player) { growth.refresh(player); }
Powers World::powers(const Hero& hero) { return growth.powers(hero); }

Player* World::player(int64_t id) {
  auto found = players.find(id);
  return found == players.end() ? nullptr : found->second.get();
}

Hero* World::hero(int64_t id) {
  id %= DOUBLE;
  if (auto* one = bots.find(id)) return one;
  auto* playing = player(id);
  return playing ? &playing->hero : store.hero(id);
}

Hero* World::heroNamed(const std::string& name) {
  if (auto id = store.idOf(name)) return hero(id);  // stored heroes first, because a bot may have got the same name later
  for (auto& one : bots.roster())
    if (one.name == name) return hero(one.id);
  return nullptr;
}

std::vector<const Hero*> World::everybody() {
  std::vector<const Hero*> all;
  for (auto id : store.heroIds()) all.push_back(hero(id));
  for (auto& one : bots.roster()) all.push_back(&one);
  return all;
}

std::vector<Player*> World::people() {
  std::vector<Player*> all;
  for (auto& [id, one] : players)
    if (one->session) all.push_back(one.get());
  return all;
}

}  // namespace sandbox
