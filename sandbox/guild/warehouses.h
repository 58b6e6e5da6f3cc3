#pragma once
// Guild warehouses. Boss loot goes in; members request one item at a time, and officers hand it out. Bot leaders approve after a moment,
// and bots in a human player's guild request something each day.
#include "sandbox/guild/guilds.h"

namespace sandbox {

class Warehouses : public Feature {
 public:
  explicit Warehouses(World& theWorld);
  void store(const Guild& guild, const Goods& goods);  // skips items that warehouses do not stock

 private:
  struct Warehouse {
    std::map<int, GuildItemState> items;
    std::vector<std::pair<int64_t, int>> requests;  // member id and requested template id, oldest request first
    std::vector<LeagueWareHouseLogInfo> log;
    void fields(auto& io) { io(items, requests, log); }
  };
  struct AllWareHouses {
    std::map<int64_t, Warehouse> byGuild;
    void fields(auto& io) { io(byGuild); }
  };

  void sendItems(Player& player);
  void sendLog(Player& player);
  void requestItem(Player& player, const GuildItemRequest& request);
  void decideRequest(Player& player, const GuildItemRequestDeal& deal);
  void changeSettings(Player& player, const GuildItemRequestSet& request);

  Warehouse& warehouseOf(const Guild& guild);
  static int requestedItemOf(const Warehouse& house, int64_t heroId);          // id of the requested item, 0 = none
  static void setRequestedItem(Warehouse& house, int64_t heroId, int itemId);  // itemId 0 withdraws the request
  void addBotRequests(const Guild& guild);
  bool handOut(const Guild& guild, int64_t heroId, const std::string& officer);  // false if the item is out of stock
  void handOutAutomatically(const Guild& guild);
  GuildItemRequestList describe(const Guild& guild);
  void sendItemsToMembers(const Guild& guild);  // updates the page of every member who has it open
  Guilds& guilds() { return world.feature<Guilds>(); }

  PerWorld<AllWareHouses> wareHouses_{world, "guildWareHouses"};
  PerDay<bool> haveBotsRequested_{world, "guildWareHouses"};  // by guild id
};

}  // namespace sandbox
