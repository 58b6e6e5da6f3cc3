#pragma once
// The world behind the login: who is in it, and the maps they stand on. Each topic of the game has a class of its own and
// reaches the others through here.
#include <random>

#include "protocol/message_type.h"
#include "protocol/system.h"
#include "protocol/world.h"
#include "sandbox/bag.h"
#include "sandbox/complaints.h"
#include "sandbox/fight.h"
#include "sandbox/figures.h"
#include "sandbox/folk.h"
#include "sandbox/gathering.h"
#include "sandbox/growth.h"
#include "sandbox/monsters.h"
#include "sandbox/quests.h"
#include "sandbox/requests.h"
#include "sandbox/sight.h"
#include "sandbox/store.h"
#include "sandbox/talk.h"
#include "sandbox/travel.h"

namespace sandbox {

class World {
 public:
  World(Store& store, Complaints& complaints);
  ~World();
  void enter(Session& session, Hero hero, int version = GlobalData::weekVersion);
  Player& add(Hero hero);      // also one that the sandbox plays
  void leave(Player& player);  // kept, and gone
  void step(int64_t ms);

  Field* field(int mapId);  // none: there is no such map
  int chance(int from, int to) { return std::uniform_int_distribution(from, to)(random); }
  MapPoint around(MapPoint place, int width, int height) {  // somewhere near it
    return {place.x + chance(-width, width), place.y + chance(-height, height)};
  }
  void complain(const Player& player, std::string_view what) { complaints.add(player.hero.name + " " + std::string(what)); }

  void tip(Player& player, const std::string& words) { player.send(MessageType::SYS_MESS, SysMess{SysMess::tip, 0, 0, words}); }

  // To everybody who sees this place, or this figure.
  template <class Record>
  void tell(const Field& where, MapPoint place, int type, const Record& record, const Player* except = nullptr) {
    for (auto& [id, player] : where.players)
      if (player != except && player->onMap && inReach(player->place, place)) player->send(type, record);
  }
  template <class Record>
  void tell(const Fighter& who, int type, const Record& record, const Player* except = nullptr) {
    if (who.field) tell(*who.field, who.place, type, record, except);
  }

  Store& store;
  Complaints& complaints;
  Requests<Player> requests;
  std::map<int64_t, std::unique_ptr<Player>> players;
  int64_t now = 0;  // ms
  int seconds() const { return static_cast<int>(now / 1000); }
  std::mt19937 random{7};

  Sight sight{*this};
  Travel travel{*this};
  Growth growth{*this};
  Bag bag{*this};
  Fight fight{*this};
  Monsters monsters{*this};
  Quests quests{*this};
  Gathering gathering{*this};
  Talk talk{*this};
  Folk folk{*this};

 private:
  std::map<int, std::unique_ptr<Field>> fields_;
  std::map<int, std::shared_ptr<const Ground>> grounds_;
};

}  // namespace sandbox
