/*
 * Runs the game world. advanceTo moves the clock, runs the actions that are due and calls the
 * hooks of the server features, while handleRequest passes a player's message to its handler and
 * reports the deed if it was not refused. logIn brings a hero in, beginning a new day where one is
 * due, and removePlayer takes the figure out again. While a hero is online, the copy in the Player
 * is the current one, and savePlayer writes it back to the store. A figure without a session, such
 * as a bot, is not saved and gets no login or logout hooks.
 */
#include "sandbox/world.h"

#include "core/paths.h"
#include "data/static/world/map_template.h"
#include "engine/base/log.h"
#include "protocol/account.h"
#include "protocol/system.h"
#include "sandbox/bag/bag.h"
#include "sandbox/bag/purse.h"
#include "sandbox/bots/bots.h"
#include "sandbox/character/growth.h"
#include "sandbox/chat/talk.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/gathering.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/saved_data.h"
#include "sandbox/server/store.h"
#include "sandbox/still_in.h"
#include "sandbox/tasks/quests.h"

namespace sandbox {

constexpr int64_t POSITION_SAVE_INTERVAL_MS = 3000;  // also for health, because both change too often to save each change

// Written by handleRequest before the handler runs. The handler changes it through refuse and
// reportDeed, and handleRequest then reads the result.
struct CurrentRequest {
  int type = 0;  // 0 while none of the player's requests is being handled
  std::string body;
  bool isRefused = false;
  bool isReported = false;  // the handler has reported the deed, for example with a count
};

struct AcceptedRequest {
  std::string body;
  int64_t timeMs = 0;
};

static const PerVisit<CurrentRequest> currentRequest;
static const PerVisit<std::map<int, AcceptedRequest>> lastAccepted;  // by type

// Hooks are called in the order in which the features were completed, so the order of these
// initialisers matters. A feature requested by another one's constructor comes before it.
World::World(Store& theStore, Complaints& theComplaints)
    : store(theStore),
      complaints(theComplaints),
      sight(feature<Sight>()),
      travel(feature<Travel>()),
      growth(feature<Growth>()),
      purse(feature<Purse>()),
      bag(feature<Bag>()),
      fight(feature<Fight>()),
      monsters(feature<Monsters>()),
      quests(feature<Quests>()),
      gathering(feature<Gathering>()),
      talk(feature<Talk>()),
      bots(feature<Bots>()) {
#define FEATURE(Name) Features::add##Name(*this);
  ALL_FEATURES(FEATURE)
#undef FEATURE
}

// Players leave while all features still exist, because onLogout may store data of the visit. The
// store is saved last, to include what the hooks changed.
World::~World() {
  while (!players.empty()) removePlayer(*players.begin()->second);
  callHook(&Feature::onWorldClosing);
  store.save();
}

Zone* World::openZone(int mapId) {
  // Negative keys belong to instances, which must not be reached by a map id.
  if (mapId < 0) return nullptr;
  if (auto* zone = findIn(zones_, mapId)) return zone->get();
  Zone* zone = addZone(mapId, mapId);
  if (zone) callHook(&Feature::onMapCreated, *zone);
  return zone;
}

Zone* World::openInstance(int mapId) {
  int lowestKey = zones_.empty() ? 0 : zones_.begin()->first;
  // Always goes below the lowest key in use: with the keys -2, 1 and 5 the new one is -3, and
  // without instances it is -1.
  Zone* zone = addZone(std::min(0, lowestKey) - 1, mapId);
  if (zone) zone->isInstance = true;
  return zone;
}

void World::closeInstance(const Zone& instance) {
  // Searched by address, because several instances can have the same mapId and a Zone does not
  // know its key.
  auto found = std::ranges::find_if(zones_, [&](auto& entry) { return entry.second.get() == &instance; });
  if (found != zones_.end()) removeFrom(zones_, found->first);
}

Zone* World::addZone(int key, int mapId) {
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  if (!map) return nullptr;
  // Zones whose maps have the same mapPath share one ground. After a failed read the entry stays
  // null, so the next call tries again.
  auto& ground = grounds_[map->mapPath];
  if (!ground) ground = Ground::read(map->mapPath);
  if (!ground) {
    auto file = paths::getMapConfigPath(std::to_string(map->mapPath));
    logOnce(file, file + " is missing or broken");
    return nullptr;
  }
  // The entry is made only after all checks, so that a failure leaves no empty zone behind.
  auto& zone = zones_[key];
  zone = std::make_unique<Zone>();
  zone->mapId = mapId;
  zone->map = map;
  zone->ground = ground;
  return zone.get();
}

Player& World::addPlayer(Hero hero) {
  auto& player = players[hero.id];
  player = std::make_unique<Player>();
  player->id = hero.id;
  // The id has to be read before this move, and the powers calculated after it, because they
  // depend on the hero; the health below is then limited by them. A hero saved with 0 health
  // returns with 1.
  player->hero = std::move(hero);
  player->level = player->hero.level;
  player->powers = powers(player->hero);
  player->hp = std::clamp(player->hero.hp, 1, player->powers.maxHP);
  player->reportedAtMs = nowMs;
  return *player;
}

// Called by each login, but only the first has an effect. Until then advanceTo merely sets the
// clock.
void World::open() {
  if (isOpen_) return;
  isOpen_ = true;
  callHook(&Feature::onWorldOpened);
}

// The hook runs if no stored hero has played today. As lastDay is saved with the heroes, a restart
// on the same day does not repeat it. Must be called before a hero's lastDay is set to today, or
// the hook would be skipped.
void World::beginDayOnce() {
  auto hasPlayedToday = [this](int64_t id) { return hero(id)->lastDay == today(); };
  if (std::ranges::none_of(store.heroIds(), hasPlayedToday)) callHook(&Feature::onDayBegins);
}

bool World::updateLastDay(Hero& hero) {
  int lastDay = std::exchange(hero.lastDay, today());
  return lastDay != today();
}

void World::prepareNewHero(Player& player) {
  // Makes updateLastDay return false later in logIn, so a new hero gets onHeroCreated but not
  // onNewDay as well.
  player.hero.lastDay = today();
  callHook(&Feature::onHeroCreated, player);
  if (player.hero.isOnTrial()) callHook(&Feature::equipForTrial, player);
  // Comes after the hooks, because they may change the equipment; the full health is then taken
  // from the new maximum.
  refreshHero(player);
  player.hp = player.powers.maxHP;
}

// A backMapId of 0 means that there is nowhere to return to. It is cleared after use, so that the
// next login leaves the hero in place.
static void returnFromDungeon(Hero& hero) {
  if (!hero.backMapId) return;
  hero.mapId = hero.backMapId;
  hero.x = hero.backX;
  hero.y = hero.backY;
  hero.backMapId = 0;
}

void World::placeOnMap(Player& player) {
  if (!openZone(player.hero.mapId)) travel.moveToStart(player);  // a new hero, or the map no longer exists
  player.place = {player.hero.x, player.hero.y};
  // Moves the hero to the nearest free place, because the map may have changed since the last visit.
  if (auto* zone = openZone(player.hero.mapId)) player.place = zone->ground->nearestFree(player.place);
}

void World::logIn(Session& session, Hero hero, int version) {
  open();
  beginDayOnce();
  returnFromDungeon(hero);
  growth.repairExperience(hero);
  auto& player = addPlayer(std::move(hero));
  if (player.hero.mapId == 0) prepareNewHero(player);
  placeOnMap(player);
  feature<ServerDates>().recordLogin(player.hero);
  if (updateLastDay(player.hero)) callHook(&Feature::onNewDay, player);
  // From here on the player counts as online. The hooks above still ran without a session, so
  // sendToAll did not reach this player. LOGIN is sent before onLogin lets the features send their
  // own messages.
  player.session = &session;
  session.player = &player;
  sendLogin(player, version);
  player.send(MessageType::SYS_DATE, {nowSeconds()});
  callHook(&Feature::onLogin, player);
}

void World::sendLogin(Player& player, int version) {
  auto& dates = feature<ServerDates>();
  Login login;
  login.version = version;
  login.heroCreatedAt = player.hero.createdAt;
  login.openTime = dates.openedAt(player.hero);
  login.combinedTime = dates.mergedAt(player.hero);
  login.timeZone = TIME_ZONE_HOURS;
  login.serverIds = {FIRST_SERVER, TRIAL_SERVER};  // both servers lead into this world
  login.userId = player.id;
  login.self = growth.self(player);
  login.mapId = player.hero.mapId;
  player.send(MessageType::LOGIN, login);
}

void World::removePlayer(Player& player) {
  if (player.session) callHook(&Feature::onLogout, player);
  sight.leaveView(player);
  if (player.session) {
    // Makes the interval in savePlayer count as over, so that the last position and health are
    // saved too.
    player.savedAtMs = 0;
    savePlayer(player);
    player.session->player = nullptr;
    player.session = nullptr;
  }
  player.isRemoved = true;
  removeFrom(players, player.id);
}

// The hero is copied to the store at each call, but place and health enter the hero only when the
// interval has passed. Nothing is stored for an id that the store does not know.
void World::savePlayer(Player& player) {
  if (nowMs - player.savedAtMs >= POSITION_SAVE_INTERVAL_MS) {
    player.savedAtMs = nowMs;
    player.hero.seenAt = now();
    player.hero.hp = player.hp;
    player.hero.x = player.place.x;
    player.hero.y = player.place.y;
  }
  if (auto* storedHero = store.hero(player.id)) *storedHero = player.hero;
}

void World::save() {
  for (auto* player : onlinePlayers()) savePlayer(*player);
  store.save();
}

Requests<Player>::Outcome World::handleRequest(Player& player, int type, std::string_view body) {
  using Outcome = Requests<Player>::Outcome;
  int64_t id = player.id;
  // A fresh record also discards an isRefused that was set between two requests.
  currentRequest[player] = {type, std::string(body)};
  Outcome outcome = requests.handle(type, body, player);
  // The handler may have removed the player, so the id was copied beforehand and nothing more is
  // recorded.
  if (!players.contains(id)) return outcome;
  // Resets the type to 0, so that deeds reported later are not taken for part of this request.
  auto request = std::exchange(currentRequest[player], {});
  if (outcome != Outcome::answered || request.isRefused) return outcome;
  lastAccepted[player][type] = {std::move(request.body), nowMs};
  if (!request.isReported) reportDeed(player, {type});
  return outcome;
}

void World::advanceTo(int64_t timeMs) {
  constexpr int64_t MIN_CLOCK_JUMP_MS = 10'000;
  int64_t previousMs = std::exchange(nowMs, timeMs);
  if (!isOpen_) return;
  // Runs once however many seconds have passed: a step from 1999 to 5000 ms calls onSecond one
  // time, not four.
  if (nowMs / 1000 != previousMs / 1000) beginSecond(nowMs - previousMs >= MIN_CLOCK_JUMP_MS);
  while (!scheduledActions_.empty() && scheduledActions_.begin()->first <= nowMs) {
    // Taken out before it runs, so the action may schedule others. runAfter puts these at least 1
    // ms ahead, which keeps this loop from going on forever.
    auto next = scheduledActions_.extract(scheduledActions_.begin());
    next.mapped()();
  }
  for (auto& [id, zone] : stillIn(zones_))
    if (!zone->players.empty()) callHook(&Feature::stepMap, *zone);
  callHook(&Feature::step);
  // Only now are the players and zones deleted that removeFrom took out.
  removed_.clear();
}

// When the machine's clock jumps, clients are told the new time; otherwise they would go on counting from the old one.
void World::beginSecond(bool clockJumped) {
  // Has to precede the loop, which marks the online heroes as having played today. The check of
  // the online players spares a search through all stored heroes in every second.
  if (std::ranges::any_of(onlinePlayers(), [this](auto* player) { return player->hero.lastDay != today(); })) beginDayOnce();
  for (auto* player : onlinePlayers()) {
    bool isNewDay = updateLastDay(player->hero);
    // Sent first, because the next messages are about the new day.
    if (isNewDay || clockJumped) player->send(MessageType::SYS_DATE, {nowSeconds()});
    if (!isNewDay) continue;
    callHook(&Feature::onNewDay, *player);
    player->savedAtMs = 0;  // saves seenAt soon: if the server were killed now, the player would get yesterday's rewards once more
    player->send(MessageType::SYS_DAY_REFRESH);
  }
  callHook(&Feature::onSecond);
}

void World::runAfter(int64_t delayMs, std::function<void()> action) {
  scheduledActions_.emplace(nowMs + std::max<int64_t>(delayMs, 1), std::move(action));
}

void World::reportDeed(Player& player, const Deed& deed) {
  auto& request = currentRequest[player];
  // A deed of another kind leaves the flag alone, so the request itself is still reported
  // afterwards.
  if (deed.kind == request.type) request.isReported = true;
  callHook(&Feature::onDeed, player, deed);
}

void World::showTip(Player& player, const std::string& text) { player.send(MessageType::SYS_MESS, {SysMess::tip, 0, 0, text}); }

void World::showTipOrMail(int64_t heroId, const std::string& mailTitle, const std::string& text) {
  if (auto* onlinePlayer = player(heroId)) showTip(*onlinePlayer, text);
  else mail(heroId, {mailTitle, text, {}});
}

void World::refuseSilently(Player& player) { currentRequest[player].isRefused = true; }

void World::refuse(Player& player, const std::string& reason) {
  // If a request has worked and is repeated within this time, the refusal is silent: the player had not seen the first answer yet.
  constexpr int64_t DOUBLE_TAP_MS = 300;
  auto& request = currentRequest[player];
  request.isRefused = true;
  auto& previous = lastAccepted[player][request.type];
  // If a request was accepted at 5000 ms, the same body refused at 5200 gets the empty text, and
  // at 5300 the reason. A different body, such as another number of draws, always gets the reason.
  bool isDoubleTap = previous.body == request.body && nowMs - previous.timeMs < DOUBLE_TAP_MS;
  showTip(player, isDoubleTap ? "" : reason);  // even an empty message makes the client enable the button again
}

void World::reportInvalidRequest(Player& player, std::string_view whatPlayerDid) {
  refuseSilently(player);
  complaints.add(player.hero.name + " " + std::string(whatPlayerDid));
}

bool World::pay(Player& player, const Goods& price) { return purse.pay(player, price); }
int64_t World::countOwned(const Hero& hero, int id) const { return purse.countOwned(hero, id); }
void World::give(Player& player, const Goods& goods) { purse.give(player, goods); }
void World::mail(int64_t heroId, const Parcel& parcel) { purse.mail(heroId, parcel); }
void World::refreshHero(Player& player) { growth.refresh(player); }
Powers World::powers(const Hero& hero) { return growth.powers(hero); }

Player* World::player(int64_t id) {
  auto* player = findIn(players, id);
  return player ? player->get() : nullptr;
}

Hero* World::hero(int64_t id) {
  // Leads from the id of a double back to the hero's own id.
  id %= DOUBLE_ID_STEP;
  if (auto* bot = bots.find(id)) return bot;
  auto* onlinePlayer = player(id);
  // The online copy comes first, because the stored one may be older.
  return onlinePlayer ? &onlinePlayer->hero : store.hero(id);
}

Hero* World::heroNamed(const std::string& name) {
  if (auto id = store.idOf(name)) return hero(id);  // stored heroes first, because a bot may have got the same name later
  for (auto& bot : bots.roster())
    if (bot.name == name) return hero(bot.id);
  return nullptr;
}

std::vector<const Hero*> World::allHeroes() {
  std::vector<const Hero*> heroes;
  // Goes through hero, so online players appear with their current data.
  for (auto id : store.heroIds()) heroes.push_back(hero(id));
  for (auto& bot : bots.roster()) heroes.push_back(&bot);
  return heroes;
}

std::vector<Player*> World::onlinePlayers() {
  std::vector<Player*> online;
  for (auto& [id, player] : players)
    if (player->session) online.push_back(player.get());
  return online;
}

}  // namespace sandbox
