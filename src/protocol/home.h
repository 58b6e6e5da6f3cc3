/*
 * Describes the home as one large HomeRecord and a set of smaller messages that each carry a part
 * of it, such as the tree, one wish list or some plants. HOME_INFO brings the whole record, and
 * its userId tells whose home it is. The inline functions build the requests; wishing, buying land
 * and the factory exchange go through sendPaid, the others straight to the socket. Most of the
 * structs keep no rules themselves: they only fix the order and width of what is sent, and callers
 * must pass values that fit.
 */
#pragma once
// The player's home: luck tree, wishing pool, farm, workshop and smithy.
#include <array>
#include <vector>

#include "core/goods_count.h"
#include "core/server_time.h"
#include "engine/base/log.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

struct WishAward {
  int slotNumber = 0;
  bool taken = false;
  int templateId = 0, count = 0;
  void fields(auto& io) { io.byte(slotNumber).flag(taken).int32(templateId).int16(count); }
};
// The sandbox saves this record: new fields belong at its end.
struct PlantRecord {
  int landId = 0, seedId = 0;
  ServerTime plantTime{}, waterTime{};  // waterTime is that of the last watering
  // The order is also that of the saved records: a field inserted before waterTime would make
  // older saves read wrongly.
  void fields(auto& io) { io.byte(landId).int32(seedId).int32(plantTime).int32(waterTime); }
};
struct LandList {  // ids of farm fields; also the request to harvest or to water them
  std::vector<int> lands;
  void fields(auto& io) {
    // The ids are ints in memory but travel as one byte each, so an id that doesn't fit in a byte
    // would arrive as another one.
    io.template list<uint8_t>(lands, [](auto& each, auto& land) { each.byte(land); });
  }
};
struct HomeRecord {                                // the player's home or a friend's
  // A limit for callers to check: sendWaterFriendTree and luckTreeWaterAll send without looking at
  // it.
  static constexpr int MAX_HELPS_PER_DAY = 20;     // waterings of friends' trees
  static constexpr int MAX_UNCOLLECTED_STARS = 4;  // then the wishing pool gathers no more
  int64_t userId = 0;
  int hallLevel = 1;
  // The luck tree:
  int waterCount = 0;      // waterings since the last harvest
  int hasWaterCount = 0;   // how often its owner can water it now
  // These are already part of waterCount: with waterCount 10 and helpWaterCount 4, the owner
  // watered 6 times.
  int helpWaterCount = 0;  // how many of the waterings were by friends
  ServerTime waterTime{};  // time of its owner's last watering
  // The wishing pool:
  int canGetStar = 0, starAmount = 0, todaysGot = 0;
  // The three lists follow one another, each with its own count but without a pool number, so only
  // their order tells the pools apart.
  std::array<std::vector<WishAward>, 3> wishAwardList;
  int wishStartTime = 0;  // seconds that have passed towards the next star
  int helpOthersCount = 0;
  LandList owned;
  // Each plant names its field by landId, so look it up by that id and not by its index in owned.
  std::vector<PlantRecord> plants;
  void fields(auto& io) {
    io.number(userId).int16(hallLevel).int16(waterCount).int16(hasWaterCount).int16(helpWaterCount).int32(waterTime);
    // canGetStar is a byte here but an int16 in WishUpdateInfo, so the two layouts can't share
    // code as they are.
    io.byte(canGetStar).int16(starAmount).int16(todaysGot);
    for (auto& pool : wishAwardList) io.template list<uint8_t>(pool);
    io.int32(wishStartTime).int16(helpOthersCount).record(owned).template list<uint8_t>(plants);
  }
};
// The tree's part of HomeRecord, for refreshing it without the rest. Here helpOthersCount comes
// before waterTime, while HomeRecord sends it after the wishing pool.
struct HomeTreeInfo {
  int64_t userId = 0;
  int waterCount = 0, hasWaterCount = 0, helpWaterCount = 0, helpOthersCount = 0;
  ServerTime waterTime{};  // time of the owner's last watering
  void fields(auto& io) {
    io.number(userId).int16(waterCount).int16(hasWaterCount).int16(helpWaterCount).int16(helpOthersCount).int32(waterTime);
  }
};
struct HomeCountOfHelp {
  int count = 0;
  void fields(auto& io) { io.int16(count); }
};
struct HomeTreeAward {
  int wood = 0, extra = 0;
  void fields(auto& io) { io.byte(wood).byte(extra); }
};
struct HomeOwner {
  int64_t userId = 0;
  void fields(auto& io) { io.number(userId); }
};
// Goes both ways in HOME_HELP_FRIEND_LIST: the client sends ids and gets a list of ids back. The
// count is an int16, wider than the uint8_t of the farm lists.
struct HomeOwners {
  std::vector<int64_t> userIds;
  void fields(auto& io) {
    io.template list<int16_t>(userIds, [](auto& each, auto& id) { each.number(id); });
  }
};
// The answer is a PlantRecord, so the planting time comes from the server and needn't be guessed
// by the client.
struct FarmBuySeedRequest {
  int landId = 0, seedId = 0;
  void fields(auto& io) { io.byte(landId).int32(seedId); }
};
// Request and answer have the same form, so the answer itself names the field and the client
// needn't remember which one it asked for.
struct BoughtLand {
  int landId = 0;
  void fields(auto& io) { io.byte(landId); }
};
struct WishAwardListRequest {
  int pool = 0;
  void fields(auto& io) { io.byte(pool); }
};
struct WishAwardList {
  int pool = 0;
  std::vector<WishAward> awards;
  void fields(auto& io) { io.byte(pool).template list<uint8_t>(awards); }
};
struct WishRequest {
  int pool = 0, slotNumber = 0;
  bool withGold = false;
  void fields(auto& io) { io.byte(pool).byte(slotNumber).boolean(withGold); }
};
struct WishResult {
  int stars = 0;
  // Nested as a record, so after the stars come the pool number and awards exactly as in
  // WISH_AWARD_LIST, and the same code can take in both.
  WishAwardList list;
  void fields(auto& io) { io.int16(stars).record(list); }
};
struct WishUpdateInfo {
  int gathered = 0, canGetStar = 0, starAmount = 0, todaysGot = 0;
  void fields(auto& io) { io.int32(gathered).int16(canGetStar).int16(starAmount).int16(todaysGot); }
};
// Answers a LandList with whole PlantRecords, which bring the waterTime of each plant listed.
struct WateredPlants {
  std::vector<PlantRecord> plants;
  void fields(auto& io) { io.template list<uint8_t>(plants); }
};
struct FarmHarvest {
  struct Land {
    int landId = 0;
    bool isFengShou = false;  // a bumper crop
    std::vector<GoodsCount> awardList;
    void fields(auto& io) {
      // The lambda spells out the layout of GoodsCount because it differs between messages: count
      // is an int32 here, but a single byte in GuildWarAward.
      io.byte(landId).flag(isFengShou).template list<uint8_t>(awardList, [](auto& each, auto& goods) {
        each.int32(goods.templateId).int32(goods.count);
      });
    }
  };
  std::vector<Land> lands;
  void fields(auto& io) { io.template list<uint8_t>(lands); }
};
struct FactoryExchangeRequest {
  static constexpr int MAX_COUNT = 999;
  int category = 0, entry = 0;
  // Sent as a 64-bit number although MAX_COUNT is only 999; a narrower type on the wire would
  // shift the end of the message.
  int64_t count = 0;
  void fields(auto& io) { io.byte(category).byte(entry).number(count); }
};
struct FactoryExchangeResult {
  bool success = false;
  void fields(auto& io) { io.flag(success); }
};
struct DuanZaoRequest {
  int templateId = 0;
  void fields(auto& io) { io.int32(templateId); }
};

// Where the last type is NotSent, as for HOME_UPGRADE or WISH_GET_STAR, no answer comes under the
// same number, so nothing should wait for one.
MESSAGE(FARM_BUY_LAND, 20111, BoughtLand, BoughtLand)
MESSAGE(FARM_BUY_SEED, 20112, FarmBuySeedRequest, PlantRecord)
MESSAGE(FARM_WATER_PRANT, 20113, LandList, WateredPlants)
MESSAGE(HOME_COUNT_OF_HELP, 20163, NotSent, HomeCountOfHelp)
MESSAGE(HOME_FRIEND_INFO_NIL, 20164, NotSent, Unread)
MESSAGE(HOME_GET_TREE_AWARD, 20165, NoFields, HomeTreeAward)
MESSAGE(HOME_HELP_FRIEND_LIST, 20166, HomeOwners, HomeOwners)
MESSAGE(HOME_HELP_WATER, 20167, HomeOwner, NotSent)
MESSAGE(HOME_HELP_WATER_ALL, 20168, HomeOwners, NotSent)
MESSAGE(HOME_INFO, 20169, NotSent, HomeRecord)
MESSAGE(HOME_INFO_FRIEND, 20170, HomeOwner, NotSent)
MESSAGE(HOME_TREE_INFO, 20171, NoFields, HomeTreeInfo)
MESSAGE(HOME_UPGRADE, 20172, NoFields, NotSent)
MESSAGE(HOME_WATER_TREE, 20173, NoFields, NotSent)
MESSAGE(WISH, 20361, WishRequest, WishResult)
MESSAGE(WISH_AWARD_LIST, 20362, WishAwardListRequest, WishAwardList)
MESSAGE(WISH_GET_STAR, 20363, NoFields, NotSent)
MESSAGE(WISH_UPDATE_INFO, 20364, NoFields, WishUpdateInfo)
MESSAGE(FACTORY_EXCHANGE, 20425, FactoryExchangeRequest, FactoryExchangeResult)
MESSAGE(HARM_HARVEST, 20430, LandList, FarmHarvest)
MESSAGE(TJ_DUANZAO, 20444, DuanZaoRequest, NotSent)

namespace HomeMessageSender {
inline void sendHomeUpgrade() { serverSocket().send(MessageType::HOME_UPGRADE); }
inline void sendGetTreeAward() { serverSocket().send(MessageType::HOME_GET_TREE_AWARD); }
inline void sendWaterTree() { serverSocket().send(MessageType::HOME_WATER_TREE); }
inline void sendWaterFriendTree(int64_t userId) { serverSocket().send(MessageType::HOME_HELP_WATER, {userId}); }
inline void sendGetFriendHomeInfo(int64_t userId) { serverSocket().send(MessageType::HOME_INFO_FRIEND, {userId}); }
inline void getLuckTreeInfo() { serverSocket().send(MessageType::HOME_TREE_INFO); }
inline void getCanWaterFriendList(const HomeOwners& friends) { serverSocket().send(MessageType::HOME_HELP_FRIEND_LIST, friends); }
inline void luckTreeWaterAll(const HomeOwners& friends) { serverSocket().send(MessageType::HOME_HELP_WATER_ALL, friends); }
inline void getWishAwardList(int pool) { serverSocket().send(MessageType::WISH_AWARD_LIST, {pool}); }
// Passes on the result of sendPaid, so the caller can tell whether to go on, for example before it
// starts an animation.
inline bool wish(const WishRequest& request) { return sendPaid(MessageType::WISH, request); }
inline void getAllStar() { serverSocket().send(MessageType::WISH_GET_STAR); }
inline void getWishTime() { serverSocket().send(MessageType::WISH_UPDATE_INFO); }
// The ids are copied into one LandList, so a single message covers all the fields to harvest.
inline void farmHarvest(const std::vector<int>& lands) { serverSocket().send(MessageType::HARM_HARVEST, {lands}); }
inline void farmWaterPlant(const std::vector<int>& lands) { serverSocket().send(MessageType::FARM_WATER_PRANT, {lands}); }
// Drops the result of sendPaid, unlike wish and factoryExchange; a caller learns of the purchase
// from the BoughtLand answer.
inline void farmBuyLand(int landId) { sendPaid(MessageType::FARM_BUY_LAND, {landId}); }
inline bool factoryExchange(const FactoryExchangeRequest& request) {
  // Logged before sendPaid, so the line appears even if that returns false.
  logLine("num " + std::to_string(request.count));
  return sendPaid(MessageType::FACTORY_EXCHANGE, request);
}
inline void duanZao(int templateId) { serverSocket().send(MessageType::TJ_DUANZAO, {templateId}); }
}  // namespace HomeMessageSender

namespace CommonMessageAdder {
// Unlike farmBuyLand, this goes straight to the socket and not through sendPaid.
inline void farmBuySeed(int landId, int seedId) { serverSocket().send(MessageType::FARM_BUY_SEED, {landId, seedId}); }
}  // namespace CommonMessageAdder
