#pragma once
// The game world: its players, its maps, and shortcuts for what every server feature needs.
#include <random>
#include <typeinfo>

#include "sandbox/complaints.h"
#include "sandbox/feature.h"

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

  // Takes the whole price or nothing. If something is missing, refuses with the name of it and returns false.
  bool pay(Player& player, const Goods& price);
  int64_t countOwned(const Hero& hero, int id) const;  // of a currency, or of an item in the bag
  void give(Player& player, const Goods& goods);       // mails what does not fit into the bag
  void mail(int64_t heroId, const Parcel& parcel);     // also to offline heroes
  // Computes the hero's stats and appearance again. Call it after changes that affect Feature::addAttributes or Feature::fillFigure.
  void refreshHero(Player& player);
  // Tells all server features what the player has done. Requests that are not refused are reported automatically, with their type as the
  // kind. To add a count or an object, a request's handler reports the same kind itself, and the automatic report is left out.
  void reportDeed(Player& player, const Deed& deed);
  void showTip(Player& player, const std::string& text);
  // Shows the player the reason. The player's current request does not count as a deed then; those of others still do.
  void refuse(Player& player, const std::string& reason);
  void refuseSilently(Player& player);  // if the player needs no reason, for example after a double tap
  // Refuses what a correct client never requests; tests fail on it.
  void reportInvalidRequest(Player& player, std::string_view whatPlayerDid);
  void showTipOrMail(int64_t heroId, const std::string& mailTitle, const std::string& text);  // a mail if the hero is offline

  // People
  Player* player(int64_t id);  // nullptr if the hero is not in the world now
  // Returns a hero, online or offline, or a bot; nullptr for an unknown id. If a bot fights as another hero, returns that hero.
  Hero* hero(int64_t id);
  Hero* heroNamed(const std::string& name);
  std::vector<const Hero*> allHeroes();  // online or not, and all bots
  std::vector<Player*> onlinePlayers();  // without bots
  Powers powers(const Hero& hero);

  // Time. A feature may also keep its own times as numbers, in fields whose names end in AtSeconds or AtMs.
  static constexpr int TIME_ZONE_HOURS = 8, SECONDS_PER_HOUR = 3600, SECONDS_PER_DAY = 24 * SECONDS_PER_HOUR;
  ServerTime now() const { return ServerTime{nowMs / 1000}; }
  int nowSeconds() const { return static_cast<int>(nowMs / 1000); }
  int secondsUntil(ServerTime time) const { return static_cast<int>(time - now()); }  // negative if the time is over
  // Days are counted from 1970.
  static int dayOf(ServerTime time) {
    return static_cast<int>((secondsSince1970(time) + TIME_ZONE_HOURS * SECONDS_PER_HOUR) / SECONDS_PER_DAY);
  }
  int today() const { return dayOf(now()); }
  static ServerTime startOfDay(ServerTime time) {
    return ServerTime{int64_t{dayOf(time)} * SECONDS_PER_DAY - TIME_ZONE_HOURS * SECONDS_PER_HOUR};
  }
  ServerTime startOfToday() const { return startOfDay(now()); }
  ServerTime endOfToday() const { return startOfToday() + SECONDS_PER_DAY; }
  int secondOfDay() const { return static_cast<int>(now() - startOfToday()); }
  int weekday() const { return (today() + 3) % 7 + 1; }  // 1 is Monday
  // For each hero, the server counts as opened on the day when the hero was created.
  int daysSinceOpening(const Hero& hero) const { return today() - dayOf(hero.createdAt); }
  // Does nothing if the server is restarted before. Let the action capture ids, not players, because players may leave.
  void runAfter(int64_t delayMs, std::function<void()> action);

  int randomInt(int min, int max) { return std::uniform_int_distribution(min, max)(random); }
  const auto& randomElement(const auto& list) { return list[randomInt(1, static_cast<int>(list.size())) - 1]; }
  MapPoint randomPointNear(MapPoint place, int maxX, int maxY) {
    return {place.x + randomInt(-maxX, maxX), place.y + randomInt(-maxY, maxY)};
  }

  // Sends a message to everybody who sees this place, or this figure.
  template <class Record>
  void sendToViewers(const Zone& zone, MapPoint place, ServerMessage<Record> type, const std::type_identity_t<Record>& record,
                     const Player* except = nullptr) {
    for (auto& [id, player] : zone.players)
      if (player != except && player->isOnMap && isInView(player->place, place)) player->send(type, record);
  }
  template <class Record>
  void sendToViewers(const Fighter& figure, ServerMessage<Record> type, const std::type_identity_t<Record>& record,
                     const Player* except = nullptr) {
    if (figure.zone) sendToViewers(*figure.zone, figure.place, type, record, except);
  }

  // Sends a message to all human players who are online, or only to those for whom `isReceiver` returns true.
  template <class Record>
  void sendToAll(ServerMessage<Record> type, const std::type_identity_t<Record>& record,
                 const std::function<bool(Player&)>& isReceiver = {}) {
    for (auto* player : onlinePlayers())
      if (!isReceiver || isReceiver(*player)) player->send(type, record);
  }

  // Returns a server feature, whose header must be included: world.feature<Guilds>().findByMember(hero.id).
  template <class Kind>
  Kind& feature() {
    auto& feature = featuresByType_[&typeid(Kind)];
    if (!feature) feature = features_.emplace_back(std::make_unique<Kind>(*this)).get();
    return static_cast<Kind&>(*feature);
  }
  // Calls a hook of every server feature: world.callHook(&Feature::onLevelUp, player, previousLevel).
  template <class... Parameters, class... Values>
  void callHook(void (Feature::*hook)(Parameters...), Values&&... values) {
    for (size_t i = 0; i < features_.size(); ++i) (features_[i].get()->*hook)(values...);
  }
  const std::vector<std::unique_ptr<Feature>>& features() const { return features_; }

  // For the server that runs the world, and for server features that bring figures into it.
  void logIn(Session& session, Hero hero, int version = GlobalData::weekVersion);
  Player& addPlayer(Hero hero);       // also for a bot
  void removePlayer(Player& player);  // saves the hero, unless it is a bot
  Requests<Player>::Outcome handleRequest(Player& player, int type, std::string_view body);
  void advanceTo(int64_t timeMs);
  void save();
  Zone* openZone(int mapId);                 // created at the first call; nullptr if there is no such map
  Zone* openInstance(int mapId);             // a separate instance of the map, with nothing on it
  void closeInstance(const Zone& instance);  // only when nobody is on it
  // Removes an entry at once, but deletes it only at the end of the step, because an attack that is being handled may still refer to it.
  template <class Map>
  void removeFrom(Map& map, typename Map::key_type key) {
    auto removed = std::make_shared<Map>();
    removed->insert(map.extract(key));
    removed_.push_back(std::move(removed));
  }

  Store& store;
  Complaints& complaints;
  Requests<Player> requests;
  std::map<int64_t, std::unique_ptr<Player>> players;
  int64_t nowMs = 0;
  std::mt19937 random{7};

 private:
  Zone* addZone(int key, int mapId);
  void open();
  void beginDayOnce();
  bool updateLastDay(Hero& hero);  // returns whether the hero has not played today yet
  void prepareNewHero(Player& player);
  void placeOnMap(Player& player);
  void sendLogin(Player& player, int version);
  void beginSecond(bool clockJumped);
  void savePlayer(Player& player);

  std::map<int, std::unique_ptr<Zone>> zones_;  // by map id; instances have keys below 0
  std::map<int, std::shared_ptr<const Ground>> grounds_;
  std::vector<std::unique_ptr<Feature>> features_;
  std::map<const std::type_info*, Feature*> featuresByType_;        // by address, because classes in unnamed namespaces may share a name
  std::multimap<int64_t, std::function<void()>> scheduledActions_;  // by time in ms
  std::vector<std::shared_ptr<void>> removed_;                      // in this step
  bool isOpen_ = false;

 public:
  // The server features on which all others build. To use one, include its header. They stand below `features_`, because their initialisers
  // fill it.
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
