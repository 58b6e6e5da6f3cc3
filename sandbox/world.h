#pragma once
// The game world: its players, its maps, and shortcuts for what every topic needs.
#include <random>
#include <typeindex>

#include "sandbox/complaints.h"
#include "sandbox/topic.h"

namespace sandbox {

class Bag;
class Fight;
class Folk;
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

  // Paying and giving. The client is told of all that changes.
  bool pay(Player& player, const Goods& price);                // all or nothing; false: refused, with a word on what is missing
  int64_t owns(const Hero& hero, int id) const;                // money, or items in the bag
  void give(Player& player, const Goods& goods);               // what the bag cannot hold goes by mail
  void mail(int64_t heroId, const Parcel& parcel);             // also to who is away
  void refresh(Player& player);                                // after a change of what addPowers or dress say
  void did(Player& player, const Deed& deed);                  // of the request's own kind, it stands for the plain one
  void tip(Player& player, const std::string& words);          // a word on the screen
  void refuse(Player& player, const std::string& words = {});  // the same, and the request is no deed
  void complain(const Player& player, std::string_view what);  // of what a sound client never asks; tests fail on it

  // A word on the screen, or a letter while he is away.
  void inform(int64_t heroId, const std::string& title, const std::string& words);

  // People
  Player* player(int64_t id);  // none: not in the world now
  Hero* hero(int64_t id);      // playing, away, or of the folk; for a double, whom he doubles; none: there is no such hero
  Hero* heroNamed(const std::string& name);
  std::vector<const Hero*> everybody();  // all heroes and all the folk
  std::vector<Player*> people();         // who are played by a person now
  Powers powers(const Hero& hero);

  // Time
  static constexpr int TIME_ZONE = 8, HOUR = 3600, DAY = 24 * HOUR;
  int seconds() const { return static_cast<int>(now / 1000); }
  static int dayOf(int time) { return static_cast<int>((int64_t{time} + TIME_ZONE * HOUR) / DAY); }
  int today() const { return dayOf(seconds()); }
  static int midnightOf(int time) { return dayOf(time) * DAY - TIME_ZONE * HOUR; }
  int midnight() const { return midnightOf(seconds()); }                                  // s: when today began
  int weekday() const { return (today() + 3) % 7 + 1; }                                   // 1 is Monday
  int daysSinceOpening(const Hero& hero) const { return today() - dayOf(hero.created); }  // for each hero the server opened with him
  void after(int64_t ms, std::function<void()> act);  // not kept over a restart; hold ids in it, no players

  int chance(int from, int to) { return std::uniform_int_distribution(from, to)(random); }
  const auto& anyOf(const auto& list) { return list[static_cast<size_t>(chance(1, static_cast<int>(list.size())) - 1)]; }
  MapPoint around(MapPoint place, int width, int height) {  // somewhere near it
    return {place.x + chance(-width, width), place.y + chance(-height, height)};
  }

  // To everybody who sees this place, or this figure.
  template <class Record>
  void tell(const Field& where, MapPoint place, int type, const Record& record, const Player* except = nullptr) {
    for (auto& [id, one] : where.players)
      if (one != except && one->onMap && inReach(one->place, place)) one->send(type, record);
  }
  template <class Record>
  void tell(const Fighter& who, int type, const Record& record, const Player* except = nullptr) {
    if (who.field) tell(*who.field, who.place, type, record, except);
  }

  // To everybody who plays now, wherever he is, or to all whom it concerns.
  template <class Record>
  void tellAll(int type, const Record& record, const std::function<bool(Player&)>& concerns = {}) {
    for (auto* one : people())
      if (!concerns || concerns(*one)) one->send(type, record);
  }

  // Another topic, whose header is included: world.topic<Guilds>().guildOf(hero).
  template <class Kind>
  Kind& topic() {
    return static_cast<Kind&>(topic(TopicKind::of<Kind>()));
  }
  // Calls a hook of every topic: world.raise(&Topic::levelled, player, before).
  template <class... Parameters, class... Values>
  void raise(void (Topic::*hook)(Parameters...), Values&&... values) {
    for (size_t i = 0; i < topics_.size(); ++i) (topics_[i].get()->*hook)(values...);
  }
  const std::vector<std::unique_ptr<Topic>>& topics() const { return topics_; }

  // For the server around the world, and for those who bring figures into it.
  void enter(Session& session, Hero hero, int version = GlobalData::weekVersion);
  Player& add(Hero hero);      // also one that the sandbox plays
  void leave(Player& player);  // kept, and gone
  Requests<Player>::Outcome answer(Player& player, int type, std::string_view body);
  void step(int64_t ms);
  void save();
  Field* openField(int mapId);                // made when it is first asked for; none: there is no such map
  Field* openInstance(int mapId);             // the same map once more, with nothing on it
  void closeInstance(const Field& instance);  // when nobody is on it, and not from within stepField

  Store& store;
  Complaints& complaints;
  Requests<Player> requests;
  std::map<int64_t, std::unique_ptr<Player>> players;
  int64_t now = 0;  // ms
  std::mt19937 random{7};

 private:
  Topic& topic(const TopicKind& kind);
  Field* addField(int key, int mapId);
  void beginDay();
  void welcome(Player& player);
  void passSecond(bool leapt);
  void keep(Player& player);

  std::map<int, std::unique_ptr<Field>> fields_;  // by map; instances below 0
  std::map<int, std::shared_ptr<const Ground>> grounds_;
  std::vector<std::unique_ptr<Topic>> topics_;
  std::map<std::type_index, Topic*> topicOfType_;
  std::multimap<int64_t, std::function<void()>> later_;
  int plainDeed_ = 0;                         // the request being answered, while it still counts as one
  std::pair<int, std::string_view> asked_{};  // the same with its body, until it is refused
  bool opened_ = false;

 public:
  // The topics that all others stand on. Who uses one includes its header.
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
  Folk& folk;
};

}  // namespace sandbox
