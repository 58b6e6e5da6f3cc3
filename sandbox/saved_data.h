#pragma once
// Stored data of a server feature: a record under a unique name, whose fields() lists what is stored (see server/record_format.h). Changes
// are saved before the server sends any answer.
//
//   PerHero<Purchases> purchases_{world, "shop"};   purchases_[player.id].count++;   // any hero id: online, offline or a bot
//   PerWorld<Guilds> guilds_{world, "guilds"};      guilds_->list.push_back(guild);
//   PerDay<int> draws_{world, "wheel"};             ++draws_[player.id];             // today's value; tomorrow it is 0 again
//   PerVisit<int> taps_;                            ++taps_[player];                 // until the player leaves; not saved
#include <optional>

#include "sandbox/server/record_cache.h"
#include "sandbox/world.h"

namespace sandbox {

template <class Record>
class PerHero : public RecordCache<Record> {
 public:
  PerHero(World& world, std::string name) : RecordCache<Record>(world.store, std::move(name)) {}
};

template <class Record>
class PerWorld {
 public:
  PerWorld(World& world, std::string name) : cache_(world.store, std::move(name)) {}
  Record& operator*() { return cache_[0]; }
  Record* operator->() { return &cache_[0]; }
  const Record& read() { return cache_.read(0); }

 private:
  RecordCache<Record> cache_;
};

// A record for one day, per hero or per anything else with an id. On the next day it is empty again.
template <class Record>
class PerDay {
 public:
  PerDay(World& world, const std::string& name) : world_(world), cache_(world.store, name + "Today") {}
  Record& operator[](int64_t owner) {
    auto& dated = cache_[owner];
    if (dated.day != world_.today()) dated.record = {};
    dated.day = world_.today();
    return dated.record;
  }
  const Record& read(int64_t owner) { return read(owner, world_.today()); }
  const Record& read(int64_t owner, int day) {  // only the latest day with a record is kept
    static const Record empty{};
    auto& dated = cache_.read(owner);
    return dated.day == day ? dated.record : empty;
  }
  // Returns the record of an earlier day, if there is one, and begins an empty one for today.
  std::optional<Record> takePrevious(int64_t owner) {
    int day = cache_.read(owner).day;
    if (day == 0 || day == world_.today()) return {};
    auto previous = cache_[owner].record;
    (*this)[owner];  // begins today's record
    return previous;
  }

 private:
  struct Dated {
    int day = 0;
    Record record{};
    void fields(auto& io) { io(day, record); }
  };
  World& world_;
  RecordCache<Dated> cache_;
};

// A record per player that lasts until the player leaves.
template <class Record>
class PerVisit {
 public:
  Record& operator[](Player& player) const {
    std::any& record = player.visitData[this];
    return record.has_value() ? std::any_cast<Record&>(record) : record.emplace<Record>();
  }
};

}  // namespace sandbox
