#pragma once
// What the player owns, by position: 0 to 29 is worn, the bag begins at 30 and ends with its size, boxes are at 1001 to 1010.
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
  void clearAllData();  // the cool-downs go on
  void sortBegins();
  bool isSorting() const;  // nobody knows where anything lies until the server has answered, or not within 3 s: it was in order

  const std::map<int, Ref<GoodsInfo>>& getGoodsList() const { return goodsList_; }
  Ref<GoodsInfo> getGoodsByPlace(int position) const;
  // Wherever they are, by position.
  std::vector<Ref<GoodsInfo>> getGoodsByTempId(int templateId) const;
  std::vector<Ref<GoodsInfo>> getGoodsByCategoryId(int categoryId) const;
  int64_t getGoodsCount(int templateId) const { return getGoodsCountByIds({templateId}); }
  int64_t getGoodsCountByIds(const std::vector<int>& templateIds) const;
  Ref<GoodsInfo> getItemByGoodsId(int64_t goodsId, int start = BAG) const;  // up to the end of the bag

  int getBaggageEmptyPlace() const;                            // the first; -1 = the bag is full
  bool getHasPos(int count) const;                             // are so many free?
  bool hasRoomFor(int templateId, int count = 1) const;        // also on the stacks that he has of it; money needs none
  int getCurrentCapacity() const { return currentCapacity_; }  // places of the bag that are taken
  std::vector<Ref<GoodsInfo>> getBoxList() const;
  bool hasBox() const { return !getBoxList().empty(); }

  void GoodsInfoResetEquipFight();  // another level: worn items are worth something else
  double getEquipFight() const;     // of all that is worn, without gems

  void setGoodsCD(int categoryId);                    // an item of it was used just now
  int64_t getGoodsLastUseTime(int categoryId) const;  // milliseconds; 0 = never

 private:
  int bagEnd() const;
  bool isSorted(const ItemPlaceUpdate& update) const;
  std::map<int, Ref<GoodsInfo>> goodsList_;
  int currentCapacity_ = 0;
  int64_t sortsUntil_ = 0;
  std::map<int, int64_t> goodsUseTimeData_;
};

namespace models {
extern Model<GoodsInfoList> goodsInfoList;
}
