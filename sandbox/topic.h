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

// Something that a hero has done, for server features that count it: daily activities, achievements, quests. Every request that is not
// refused is also a deed; its kind is the MessageType.
struct Deed {
  enum Kind {
    monsterKilled = -100,
    monsterKilledByMate,  // a team-mate has killed a monster near this hero, and gets the loot and the experience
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
  int64_t what = 0;  // the id of the monster, quest, item, dungeon ...
};

enum class Use { notMine, used, refused };

using Query = std::map<std::string, std::string, std::less<>>;

class Topic {
 public:
  explicit Topic(World& theWorld);
  virtual ~Topic() = default;

  // The world
  virtual void opened() {}   // once, before the first hero enters; the tables are loaded
  virtual void closing() {}  // once, when everybody has left; rewards that are still due must be mailed here
  // Called on each day with players, at midnight or before the first login, and before any newDay. The previous call may be a month ago.
  // Pay the rewards of rankings here, also to offline heroes: later, the first players of the day could already have changed the ranks.
  virtual void dayBegins() {}
  virtual void step() {}
  virtual void everySecond() {}
  // A page of the web server; nullopt if the path is not this topic's.
  virtual std::optional<std::string> page(std::string_view /*path*/, const Query&) { return {}; }

  // A hero's life. Messages sent before loggedIn do not reach the client.
  virtual void created(Player&) {}
  virtual void equipForTrial(Player&) {}  // after created(), only on the trial server; gives the hero what is needed to try the feature
  virtual void newDay(Player&) {}         // at midnight, or before the first login of a day
  virtual void loggedIn(Player&) {}
  virtual void loggedOut(Player&) {}
  virtual void levelled(Player&, int /*before*/) {}
  virtual void did(Player&, const Deed&) {}

  // Maps
  virtual void settle(Field&) {}     // the map has just been created
  virtual void stepField(Field&) {}  // only while somebody is on the map
  virtual void enteredMap(Player&) {}
  virtual void struck(Monster&, Player& /*by*/, int /*damage*/) {}  // called for every hit, including those by bots and those that kill
  virtual void killed(Monster&, Player& /*by*/) {}
  virtual void died(Player&, Fighter& /*by*/) {}

  // Belongings
  // The player uses items from the bag, which removes them if this returns Use::used.
  virtual Use use(Player&, const GoodsTemplateInfo&, int /*count*/) { return Use::notMine; }
  virtual void bagChanged(Player&) {}
  virtual void moneyChanged(Player&, int /*moneyId*/, int /*change*/) {}
  virtual bool deliver(int64_t /*heroId*/, const Parcel&) { return false; }  // true if the parcel is in the hero's mail now

  // Properties of a hero, who may also be a bot or offline. Call World::refresh when they have changed.
  virtual void addPowers(const Hero&, Attributes&) {}
  virtual void dress(const Hero&, FigureRecord&) {}  // fills in guild, team or appearance (with wear() from sight.h)
  virtual void detail(const Hero&, DetailRecord&) {}
  virtual void appear(const Player&, Appearance&) {}  // what others see on the map besides the figure: titles, partner, child companion

 protected:
  // Each type of request is handled by one topic only: a second handler ends the program at its start.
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
