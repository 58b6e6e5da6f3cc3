#pragma once
// Base class for one feature on the server's side. A feature registers its request handlers in its constructor and overrides the hooks that
// it needs. All features are listed in features.h.
//
// Do not call a hook yourself. If other code needs what it does, name that: void onLogin(Player& player) override { sendProgress(player); }
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/find.h"
#include "sandbox/features.h"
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
  enum {
    monsterKilled = -100,
    monsterKilledByMate,  // a mate on this hero's map has killed a monster, and gets the loot and the experience; see
                          // Quests::onMonsterKilled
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
  int64_t objectId = 0;  // of the monster, quest, item, dungeon ...
};

enum class UseResult { notMine, used, refused };

using Query = std::map<std::string, std::string, std::less<>>;

class Feature {
 public:
  explicit Feature(World& theWorld);
  virtual ~Feature() = default;

  // The world
  virtual void onWorldOpened() {}   // once, before the first hero enters; the tables are loaded
  virtual void onWorldClosing() {}  // once, when everybody has left; rewards that are still due must be mailed here
  // Called on each day with players, at midnight or before the first login, and before any onNewDay. The previous call may be a month ago.
  // Pay the rewards of rankings here, also to offline heroes: later, the first players of the day could already have changed the ranks.
  virtual void onDayBegins() {}
  virtual void step() {}
  virtual void onSecond() {}
  // A page of the web server; nullopt if the path is not this feature's.
  virtual std::optional<std::string> webPage(std::string_view /*path*/, const Query&) { return {}; }

  // A hero's life. Messages sent before onLogin do not reach the client.
  virtual void onHeroCreated(Player&) {}
  virtual void equipForTrial(Player&) {}  // after onHeroCreated, only on the trial server; gives the hero what is needed to try the feature
  virtual void onNewDay(Player&) {}       // at midnight, or before the first login of a day
  virtual void onLogin(Player&) {}
  virtual void onLogout(Player&) {}
  virtual void onLevelUp(Player&, int /*previousLevel*/) {}
  virtual void onDeed(Player&, const Deed&) {}

  // Maps
  virtual void onMapCreated(Zone&) {}
  virtual void stepMap(Zone&) {}  // only while somebody is on the map
  virtual void onMapEntered(Player&) {}
  virtual void onMonsterHit(Monster&, Player& /*attacker*/, int /*damage*/) {}  // every hit, including those by bots and those that kill
  virtual void onMonsterKilled(Monster&, Player& /*killer*/) {}
  virtual void onPlayerDied(Player&, Fighter& /*killer*/) {}

  // Belongings
  // The player uses items from the bag, which removes them if this returns UseResult::used.
  virtual UseResult useItem(Player&, const GoodsTemplateInfo&, int /*count*/) { return UseResult::notMine; }
  virtual void onBagChanged(Player&) {}
  virtual void onMoneyChanged(Player&, int /*moneyId*/, int /*change*/) {}
  virtual bool deliverParcel(int64_t /*heroId*/, const Parcel&) { return false; }  // true if the parcel is in the hero's mail now

  // Properties of a hero, who may also be a bot or offline. Call World::refreshHero when they have changed.
  virtual void addAttributes(const Hero&, Attributes&) {}
  virtual void fillFigure(const Hero&, FigureRecord&) {}  // fills in guild, team or appearance (with wear() from sight.h)
  virtual void fillDetails(const Hero&, DetailRecord&) {}
  virtual void fillAppearance(const Player&, Appearance&) {}  // what others see besides the figure: titles, partner, child companion

 protected:
  // Each type of request is handled by one feature only: a second handler ends the program at its start.
  template <class Self, class Record>
  void on(ClientMessage<Record> type, void (Self::*handler)(Player&, const Record&)) {
    on(type, [this, handler](Player& player, const Record& request) { (static_cast<Self*>(this)->*handler)(player, request); });
  }
  template <class Self>
  void on(ClientMessage<NoFields> type, void (Self::*handler)(Player&)) {
    on(type, [this, handler](Player& player) { (static_cast<Self*>(this)->*handler)(player); });
  }
  template <class Record>
  void on(ClientMessage<Record> type, std::type_identity_t<std::function<void(Player&, const Record&)>> handler) {
    requests_.on(type, std::move(handler));
  }
  void on(ClientMessage<NoFields> type, std::function<void(Player&)> handler) { requests_.on(type, std::move(handler)); }

  World& world;

 private:
  Requests<Player>& requests_;
};

}  // namespace sandbox
