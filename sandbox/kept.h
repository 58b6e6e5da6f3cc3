#pragma once
// What a topic keeps: a record with fields() (see server/keeper.h) under a name of its own. Changes are saved before any answer leaves.
//
//   PerHero<Purchases> purchases_{world, "shop"};   purchases_[player.id].count++;   // any hero's id: here, away, or of the folk
//   PerWorld<Guilds> guilds_{world, "guilds"};      guilds_->list.push_back(guild);
#include "sandbox/server/shelf.h"
#include "sandbox/world.h"

namespace sandbox {

template <class Record>
class PerHero : public Shelf<Record> {
 public:
  PerHero(World& world, std::string name) : Shelf<Record>(world.store, std::move(name)) {}
};

template <class Record>
class PerWorld {
 public:
  PerWorld(World& world, std::string name) : shelf_(world.store, std::move(name)) {}
  Record& operator*() { return shelf_[0]; }
  Record* operator->() { return &shelf_[0]; }
  const Record& read() { return shelf_.read(0); }

 private:
  Shelf<Record> shelf_;
};

}  // namespace sandbox
