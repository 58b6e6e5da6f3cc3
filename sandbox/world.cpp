#include "sandbox/world.h"

#include "core/paths.h"
#include "data/static/world/map_template.h"
#include "engine/base/log.h"

namespace sandbox {

constexpr int64_t SAVE_EVERY = 60000;  // ms

World::World(Store& theStore, Complaints& theComplaints) : store(theStore), complaints(theComplaints) {
  requests.on<QuerySelfOtherRequest>(MessageType::QUERY_SELF_OTHER, [](Player&, auto&) {});
  requests.on(MessageType::WELCOME_AWARD, [](Player& player) {
    player.hero.welcomed = true;
    player.send(MessageType::WELCOME_AWARD, WelcomeAward{1});
  });
}

World::~World() {
  while (!players.empty()) leave(*players.begin()->second);
}

Field* World::field(int mapId) {
  if (auto found = fields_.find(mapId); found != fields_.end()) return found->second.get();
  auto* map = allTemplates::mapTemplateList->getTemplate(mapId);
  if (!map) return nullptr;
  auto& ground = grounds_[map->mapPath];
  if (!ground) ground = Ground::read(map->mapPath);
  if (!ground) {
    auto file = paths::getMapConfigPath(std::to_string(map->mapPath));
    logOnce(file, file + " is missing or broken");
    return nullptr;
  }
  auto& made = *(fields_[mapId] = std::make_unique<Field>());
  made.mapId = mapId;
  made.map = map;
  made.ground = ground;
  monsters.settle(made);
  gathering.settle(made);
  folk.settle(made);
  return &made;
}

Player& World::add(Hero hero) {
  auto& player = *(players[hero.id] = std::make_unique<Player>());
  player.id = hero.id;
  player.hero = std::move(hero);
  player.level = player.hero.level;
  player.powers = growth.powers(player.hero);
  player.hp = std::clamp(player.hero.hp, 1, player.powers.maxHP);
  player.heardAt = player.savedAt = now;
  return player;
}

void World::enter(Session& session, Hero hero, int version) {
  if (hero.mapId == 0) growth.begin(hero);
  if (!field(hero.mapId)) hero.mapId = 0;  // the map has gone since yesterday
  auto& player = add(std::move(hero));
  player.session = &session;
  session.player = &player;
  if (player.hero.mapId == 0) travel.toStart(player);
  player.place = {player.hero.x, player.hero.y};

  Login login;
  login.version = version;
  login.openTime = login.registerTime = player.hero.created;
  login.timeZone = 8;
  login.serverIds = {player.hero.server};
  login.userId = player.id;
  login.self = growth.self(player);
  login.mapId = player.hero.mapId;
  session.send(MessageType::LOGIN, login);
  session.send(MessageType::SYS_DATE, SysDate{seconds()});
  growth.showSkills(player);
  bag.show(player);
  quests.show(player);
  session.send(MessageType::WELCOME_AWARD, WelcomeAward{player.hero.welcomed ? 1 : 2});
}

void World::leave(Player& player) {
  sight.depart(player);
  player.hero.hp = player.hp;
  player.hero.x = player.place.x;
  player.hero.y = player.place.y;
  if (player.session) {
    store.save(player.hero);
    player.session->player = nullptr;
  }
  players.erase(player.id);
}

void World::step(int64_t ms) {
  now = ms;
  fight.step();
  for (auto& [id, field] : fields_)
    if (!field->players.empty()) {
      monsters.step(*field);
      gathering.step(*field);
      bag.step(*field);
    }
  folk.step();
  for (auto& [id, player] : players)
    if (player->session && now - player->savedAt > SAVE_EVERY) {
      player->savedAt = now;
      player->hero.hp = player->hp;
      player->hero.x = player->place.x;
      player->hero.y = player->place.y;
      store.save(player->hero);
    }
}

}  // namespace sandbox
