#pragma once
// The game world: its players, its maps, and shortcuts for what every server feature (Topic) needs.
#include <random>
#include <typeindex>

#include "sandbox/complaints.h"
#include "sandbox/topic.h"

namespace sandbox {

class Bag;
class Fight;
class Bots;
class Gathering;
class Growth;
class Monsters;
class Purse;
class Quests;
class Sight;
class Store;
class Talk;
class Travel;

class World {
 public:
  World(Store& store, Complaints& complaints);
  ~World();

  // Paying, giving and telling. These functions notify the client of all changes.

  // Takes the whole price or nothing. If something is missing, tells the player what and returns false.
  bool pay(Player& player, const Goods& price);
  int64_t owns(const Hero& hero, int id) const;     // amount of a currency, or number of items in the bag
  void give(Player& player, const Goods& goods);    // mails what does not fit into the bag
  void mail(int64_t heroId, const Parcel& parcel);  // also to offline heroes
  // Computes the hero's stats and appearance again. Call it after changes that affect Topic::addPowers or Topic::dress.
  void refresh(Player& player);
  // Tells all server features what the player has done. After a request that was not refused, this happens automatically, unless the
  // request's handler has already reported a deed with the request's type.
  void did(Player& player, const Deed& deed);
  void tip(Player& player, const std::string& words);          // shows a short message on the screen
  void refuse(Player& player, const std::string& words = {});  // `words` tell the player why; the request does not count as a deed
  void complain(const Player& player, std::string_view what);  // reports what a correct client never requests; tests fail on it

  // Shows a short message on the screen, or sends a mail if the hero is offline.
  void inform(int64_t heroId, const std::string& title, const std::string& words);

  // People
  Player* player(int64_t id);  // nullptr if the hero is not in the world now
  // Returns a hero, online or offline, or a bot; nullptr for an unknown id. If a bot fights as another hero, returns that hero.
  Hero* hero(int64_t id);
  Hero* heroNamed(const std::string& name);
  std::vector<const Hero*> everybody();  // all heroes, online or not, and all bots
  std::vector<Player*> people();         // the human players who are online
  Powers powers(const Hero& hero);

  // Time
  static constexpr int TIME_ZONE = 8, HOUR = 3600, DAY = 24 * HOUR;
  int seconds() const { return static_cast<int>(now / 1000); }
  static int dayOf(int time) { return static_cast<int>((int64_t{time} + TIME_ZONE * HOUR) / DAY); }
  int today() const { return dayOf(seconds()); }
  static int midnightOf(int time) { return dayOf(time) * DAY - TIME_ZONE * HOUR; }
  int midnight() const { return midnightOf(seconds()); }  // server time in seconds when today began
  int weekday() const { return (today() + 3) % 7 + 1; }   // 1 is Monday
  // For each hero, the server counts as opened on the day when the hero was created.
  int daysSinceOpening(const Hero& hero) const { return today() - dayOf(hero.created); }
  // Calls `act` after this time, unless the server is restarted before. Let it capture ids, not players, because players may leave.
  void after(int64_t ms, std::function<void()> act);

  int chance(int from, int to) { return std::uniform_int_distribution(from, to)(random); }
  const auto& anyOf(const auto& list) { return list[static_cast<size_t>(chance(1, static_cast<int>(list.size())) - 1)]; }
  MapPoint around(MapPoint place, int width, int height) { return {place.x + chance(-width, width), place.y + chance(-height, height)}; }

  // Sends a message to everybody who sees this place, or this figure.
  template <class Record>
  void tell(const Field& where, MapPoint place, int type, const Record& record, const Player* except = nullptr) {
    for (auto& [id, one] : where.players)
      if (one != except && one->onMap && inReach(one->place, place)) one->send(type, record);
  }
  template <class Record>
  void tell(const Fighter& who, int type, const Record& record, const Player* except = nullptr) {
    if (who.field) tell(*who.field, who.place, type, record, except);
  }

  // Sends a message to all human players who are online, or only to those for whom `concerns` returns true.
  template <class Record>
  void tellAll(int type, const Record& record, const std::function<bool(Player&)>& concerns = {}) {
    for (auto* one : people())
      if (!concerns || concerns(*one)) one->send(type, record);
  }

  // Returns a server feature, whose header must be included: world.topic<Guilds>().of(hero.id).
  template <class Kind>
  Kind& topic() {
    return static_cast<Kind&>(topic(TopicKind::of<Kind>()));
  }
  // Calls a hook of every server feature: world.raise(&Topic::levelled, player, before).
  template <class... Parameters, class... Values>
  void raise(void (Topic::*hook)(Parameters...), Values&&... values) {
    for (size_t i = 0; i < topics_.size(); ++i) (topics_[i].get()->*hook)(values...);
  }
  const std::vector<std::unique_ptr<Topic>>& topics() const { return topics_; }

  // For the server that runs the world, and for server features that bring figures into it.
  void enter(Session& session, Hero hero, int version = GlobalData::weekVersion);
  Player& add(Hero hero);      // puts a human player's hero, or a bot, into the world
  void leave(Player& player);  // saves a human player's hero and removes the player
  Requests<Player>::Outcome answer(Player& player, int type, std::string_view body);
  void step(int64_t ms);
  void save();
  Field* openField(int mapId);                // created at the first call; nullptr if there is no such map
  Field* openInstance(int mapId);             // a separate instance of the map, with nothing on it
  void closeInstance(const Field& instance);  // only when nobody is on it, and not during stepField

  Store& store;
  Complaints& complaints;
  Requests<Player> requests;
  std::map<int64_t, std::unique_ptr<Player>> players;
  int64_t now = 0;  // server time in ms
  std::mt19937 random{7};

 private:
  Topic& topic(const TopicKind& kind);
  Field* addField(int key, int mapId);
  void beginDay();
  void welcome(Player& player);
  void passSecond(bool leapt);
  void keep(Player& player);

  std::map<int, std::unique_ptr<Field>> fields_;  // by map id; instances have keys below 0
  std::map<int, std::shared_ptr<const Ground>> grounds_;
  std::vector<std::unique_ptr<Topic>> topics_;
  std::map<std::type_index, Topic*> topicOfType_;
  std::multimap<int64_t, std::function<void()>> later_;
  int plainDeed_ = 0;  // type of the request being handled; 0 once it was refused or its handler has reported the deed
  std::pair<int, std::string_view> asked_{};  // type and body of the request being handled, until it is refused
  bool opened_ = false;

 public:
  // The server features on which all others build. To use one, include its header.
  Sight& sight;
  Travel& travel;
  Growth& growth;
  Purse& purse;
  Bag& bag;
  Fight& fight;
  Monsters& monsters;
  Quests& quests;
  Gathering& gathering;
  Talk& talk;
  Bots& bots;
};

}  // namespace sandbox
