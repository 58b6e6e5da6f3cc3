#pragma once
// Everybody who is in the world, and the maps they stand on.
#include <map>
#include <memory>

#include "protocol/world.h"
#include "sandbox/complaints.h"
#include "sandbox/requests.h"
#include "sandbox/session.h"
#include "sandbox/store.h"

namespace sandbox {

// A hero in the world.
struct Player {
  Hero hero;
  Session* session = nullptr;
  bool onMap = false;                                       // has read the map and sees its surroundings
  template <class Record> void send(int type, const Record& record) { if (session) session->send(type, record); }
};

class World {
 public:
  World(Store& store, Complaints& complaints);
  void enter(Session& session, Hero hero, int version = GlobalData::weekVersion);
  void leave(Player& player);                               // ends it
  void step(int64_t now);
  LookRecord look(const Hero& hero) const;
  Requests<Player> requests;

 private:
  SelfRecord self(const Player& player) const;
  FigureRecord figure(const Player& player) const;
  void showSurroundings(Player& player);

  Store& store_;
  Complaints& complaints_;
  std::map<int64_t, std::unique_ptr<Player>> players_;
  int64_t now_ = 0;
};

}  // namespace sandbox
