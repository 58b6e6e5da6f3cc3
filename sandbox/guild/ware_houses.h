#pragma once
// Guild warehouses. Boss loot goes in; members request one item at a time, and officers hand it out. Bot leaders approve after a moment,
// and bots in a human player's guild request something each day.
#include "sandbox/guild/guilds.h"

namespace sandbox {

class WareHouses : public Topic {
 public:
  explicit WareHouses(World& theWorld);
  void store(const Guild& guild, const Goods& goods);  // skips items that warehouses do not stock

 private:
  struct House {
    std::map<int, LeagueItemState> items;
    std::vector<std::pair<int64_t, int>> wishes;  // member id and requested item id, oldest request first
    std::vector<LeagueWareHouseLogInfo> log;
    void fields(auto& io) { io(items, wishes, log); }
  };
  struct Houses {
    std::map<int64_t, House> byGuild;
    void fields(auto& io) { io(byGuild); }
  };

  void list(Player& player);
  void listLog(Player& player);
  void ask(Player& player, const LeagueItemRequest& request);
  void deal(Player& player, const LeagueItemRequestDeal& deal);
  void set(Player& player, const LeagueItemRequestSet& request);

  House& houseOf(const Guild& guild);
  static int wishOf(const House& house, int64_t heroId);       // id of the requested item, 0 = none
  static void wish(House& house, int64_t heroId, int itemId);  // itemId 0 withdraws the request
  void letBotsWish(const Guild& guild);
  bool handOut(const Guild& guild, int64_t heroId, const std::string& officer);  // false if the item is out of stock
  void serveWaiting(const Guild& guild);
  LeagueItemRequestList describe(const Guild& guild);
  void tellAll(const Guild& guild);  // updates the page of every member who has it open
  Guilds& guilds() { return world.topic<Guilds>(); }

  PerWorld<Houses> houses_{world, "guildWareHouses"};
  PerDay<bool> botsHaveWished_{world, "guildWareHouses"};  // by guild id
};

}  // namespace sandbox
