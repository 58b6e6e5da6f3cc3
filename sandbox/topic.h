#pragma once
// Base class for one feature on the server's side. A topic registers its request handlers in its constructor and overrides the hooks that
// it needs. The last line of its source file adds it to every world; there is no central list.
//
//   template class Listed<Shop>;
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "sandbox/figures.h"
#include "sandbox/goods.h"
#include "sandbox/requests.h"

struct DetailRecord;
struct FigureRecord;
struct GoodsTemplateInfo;

namespace sandbox {

class World;
struct Appearance;

// Something that a hero did, for whoever counts: daily activity, achievements, quests.
// Every request that was not refused is a deed by itself, whose kind is its MessageType.
struct Deed {
  enum Kind {
    monsterKilled = -100,
    monsterKilledByMate,  // who was near; loot and experience are not his
    bossKilled,
    playerKilled,
    gathered,
    questDone,
    itemUsed,
    copyEntered,
    copyWon,
    arenaWon,
    recharged,
    guildChanged
  };
  int kind = 0;
  int64_t count = 1;
  int64_t what = 0;  // the id of the monster, quest, item, copy ...
};

enum class Use { notMine, used, refused };

using Query = std::map<std::string, std::string, std::less<>>;

class Topic {
 public:
  explicit Topic(World& theWorld);
  virtual ~Topic() = default;

  // The world
  virtual void opened() {}   // once, before the first hero enters; the tables are there
  virtual void closing() {}  // once, when everybody has left: the last moment to send what somebody has earned
  // Once for all, when somebody is here on another day than the last, and before anybody's newDay. Who is paid by his place is paid here,
  // also who is away: whoever comes first could climb before the others are back. Nobody may have been here for a month.
  virtual void dayBegins() {}
  virtual void step() {}
  virtual void everySecond() {}
  virtual std::optional<std::string> page(std::string_view /*path*/, const Query&) { return {}; }  // of the web; none: not mine

  // A hero's life. Nothing that is sent before loggedIn reaches the client.
  virtual void created(Player&) {}
  virtual void equipForTrial(Player&) {}  // after created, on the trial server only: give what it takes to try the feature
  virtual void newDay(Player&) {}         // at midnight, or before the first login of a day
  virtual void loggedIn(Player&) {}
  virtual void loggedOut(Player&) {}
  virtual void levelled(Player&, int /*before*/) {}
  virtual void did(Player&, const Deed&) {}

  // Maps
  virtual void settle(Field&) {}     // it was just made
  virtual void stepField(Field&) {}  // while somebody is on it
  virtual void enteredMap(Player&) {}
  virtual void struck(Monster&, Player& /*by*/, int /*damage*/) {}  // also by the folk, and also the last blow
  virtual void killed(Monster&, Player& /*by*/) {}
  virtual void died(Player&, Fighter& /*by*/) {}

  // Belongings
  virtual Use use(Player&, const GoodsTemplateInfo&, int /*count*/) { return Use::notMine; }  // the bag takes away what was used
  virtual void bagChanged(Player&) {}
  virtual void moneyChanged(Player&, int /*moneyId*/, int /*change*/) {}
  virtual bool deliver(int64_t /*heroId*/, const Parcel&) { return false; }  // true: it is in the hero's mail now

  // What a hero is, also one of the folk or one who is away. World::refresh tells of a change.
  virtual void addPowers(const Hero&, Attributes&) {}
  virtual void dress(const Hero&, FigureRecord&) {}  // look (see wear() in sight.h), guild, team
  virtual void detail(const Hero&, DetailRecord&) {}
  virtual void appear(const Player&, Appearance&) {}  // what others see on the map beside the figure: titles, partner, child

 protected:
  // A request is answered by one topic only: the program ends at its start if a second one wants it.
  template <class Self, class Record>
  void on(int type, void (Self::*answer)(Player&, const Record&)) {
    on<Record>(type, [this, answer](Player& player, const Record& request) { (static_cast<Self*>(this)->*answer)(player, request); });
  }
  template <class Self>
  void on(int type, void (Self::*answer)(Player&)) {
    on(type, [this, answer](Player& player) { (static_cast<Self*>(this)->*answer)(player); });
  }
  template <class Record>
  void on(int type, std::function<void(Player&, const Record&)> answer) {
    requests_.on<Record>(type, std::move(answer));
  }
  void on(int type, std::function<void(Player&)> answer) { requests_.on(type, std::move(answer)); }

  World& world;

 private:
  Requests<Player>& requests_;
};

struct TopicKind {
  const std::type_info& type;
  std::unique_ptr<Topic> (*make)(World&);

  template <class Kind>
  static TopicKind of() {
    return {typeid(Kind), [](World& world) -> std::unique_ptr<Topic> { return std::make_unique<Kind>(world); }};
  }
  static std::map<std::string, TopicKind>& listed();  // by name, so that the order is the same in every build
};

template <class Kind>
class Listed {
  static inline const bool listed_ = TopicKind::listed().emplace(typeid(Kind).name(), TopicKind::of<Kind>()).second;
};

}  // namespace sandbox
