#include "sandbox/world.h"

#include "protocol/fight.h"
#include "protocol/items.h"
#include "protocol/message_type.h"
#include "protocol/system.h"
#include "protocol/tasks.h"

namespace sandbox {

World::World(Store& store, Complaints& complaints) : store_(store), complaints_(complaints) {
  requests.on<QuerySelfOtherRequest>(MessageType::QUERY_SELF_OTHER, [](Player&, auto&) {});
  requests.on<MapEnterRequest>(MessageType::MAP_ENTER, [](Player& player, auto&) {
    player.send(MessageType::MAP_ENTER, MapEnter{player.hero.mapId, player.hero.x, player.hero.y});
  });
  requests.on(MessageType::MAP_ROUND_INFO, [this](Player& player) { showSurroundings(player); });
}

void World::step(int64_t now) { now_ = now; }

void World::enter(Session& session, Hero hero, int version) {
  auto& player = *(players_[hero.id] = std::make_unique<Player>());
  player.hero = std::move(hero);
  player.session = &session;
  session.player = &player;
  if (player.hero.mapId == 0) player.hero.mapId = 1001, player.hero.x = 400, player.hero.y = 300, player.hero.hp = 500;

  Login login;
  login.version = version;
  login.openTime = login.registerTime = player.hero.created;
  login.timeZone = 8;
  login.serverIds = {player.hero.server};
  login.userId = player.hero.id;
  login.self = self(player);
  login.mapId = player.hero.mapId;
  session.send(MessageType::LOGIN, login);
  session.send(MessageType::SYS_DATE, SysDate{static_cast<int>(now_ / 1000)});
  session.send(MessageType::SKILL_INIT, SkillInit{});
  session.send(MessageType::ITEM_PLACE_UPDATE, ItemPlaceUpdate{});
  session.send(MessageType::TASK_UPDATE, TaskUpdate{});
  session.send(MessageType::WELCOME_AWARD, WelcomeAward{player.hero.welcomed ? 1 : 2});
}

void World::leave(Player& player) {
  store_.save(player.hero);
  if (player.session) player.session->player = nullptr;
  players_.erase(player.hero.id);
}

LookRecord World::look(const Hero& hero) const {
  LookRecord look;
  look.mounted = hero.mounted;
  return look;
}

FigureRecord World::figure(const Player& player) const {
  FigureRecord figure;
  figure.nick = player.hero.name;
  figure.sex = player.hero.sex();
  figure.level = player.hero.level;
  figure.career = player.hero.career;
  figure.look = look(player.hero);
  figure.pkMode = player.hero.pkMode;
  figure.combinedServerId = figure.serverId = player.hero.server;
  return figure;
}

SelfRecord World::self(const Player& player) const {
  SelfRecord self;
  self.detail.figure = figure(player);
  self.detail.maxHP = 500;
  self.detail.currentHP = player.hero.hp;
  self.account = player.hero.account;
  self.exp = player.hero.exp;
  self.money.gold = player.hero.gold;
  self.money.copper = player.hero.copper;
  self.bagSize = 60;
  return self;
}

void World::showSurroundings(Player& player) {
  player.onMap = true;
  MapUserAdd::Player own;
  own.userId = player.hero.id;
  own.maxHP = 500;
  own.currentHP = player.hero.hp;
  own.figure = figure(player);
  own.speed = 80;
  own.place = {player.hero.x, player.hero.y};
  own.state = RoleState::common;
  player.send(MessageType::MAP_USER_ADD, MapUserAdd{{own}});
}

}  // namespace sandbox
