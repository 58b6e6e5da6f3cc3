#pragma once
// All items of the player by position. 0 to 29 are worn equipment, the bag begins at 30 and ends according to its size, and treasure boxes
// are at 1001 to 1010.
#include <cstdint>
#include <map>
#include <vector>

#include "core/event.h"
#include "data/model/goods/goods_info.h"
#include "data/model/model.h"
#include "engine/base/ref.h"

struct ItemPlaceUpdate;

class GoodsInfoList : public EventDispatcher {
 public:
  static constexpr int BAG = 30, BAG_END = 210, BOX = 1001, BOX_END = 1011;

  void updateGoods(const ItemPlaceUpdate& update);
  void clearAllData();  // keeps the cooldowns of items
  void startSorting();
  // Whether the server is sorting the bag, so that positions are unknown. Becomes false after 3 s at the latest, because a server
  // may not answer if the bag was already in order.
  bool isSorting() const;

  const std::map<int, Ref<GoodsInfo>>& getGoodsList() const { return goodsList_; }
  Ref<GoodsInfo> getGoodsByPlace(int position) const;
  // The next four functions also count worn items and boxes. Lists are sorted by position.
  std::vector<Ref<GoodsInfo>> getGoodsByTempId(int templateId) const;
  std::vector<Ref<GoodsInfo>> getGoodsByCategoryId(CategoryType::Category categoryId) const;
  int64_t getGoodsCount(int templateId) const { return getGoodsCountByIds({templateId}); }
  int64_t getGoodsCountByIds(const std::vector<int>& templateIds) const;
  Ref<GoodsInfo> getItemByGoodsId(int64_t goodsId, int start = BAG) const;  // searches from `start` to the end of the bag

  int getBaggageEmptyPlace() const;                            // -1 = the bag is full
  bool getHasPos(int count) const;                             // whether the bag has so many free positions
  bool hasRoomFor(int templateId, int count = 1) const;        // also counts room on existing stacks; currencies need no room
  int getCurrentCapacity() const { return currentCapacity_; }  // unused
  std::vector<Ref<GoodsInfo>> getBoxList() const;
  bool hasBox() const { return !getBoxList().empty(); }

  void GoodsInfoResetEquipFight();  // their combat power depends on the hero's level
  double getEquipFight() const;     // combat power of all worn items, without gems

  void setGoodsCD(CategoryType::Category categoryId);                    // starts the cooldown of a category after an item of it was used
  int64_t getGoodsLastUseTime(CategoryType::Category categoryId) const;  // server time in ms; 0 = never

 private:
  int bagEnd() const;
  bool isSorted(const ItemPlaceUpdate& update) const;
  void put(const GoodsRecord& record);
  void remove(int position);
  std::map<int, Ref<GoodsInfo>> goodsList_;
  int currentCapacity_ = 0;  // number of occupied bag positions
  int64_t sortTimeoutMs_ = 0;
  std::map<CategoryType::Category, int64_t> goodsUseTimeData_;  // server time in milliseconds of the latest use
};

namespace models {
extern Model<GoodsInfoList> goodsInfoList;
}
