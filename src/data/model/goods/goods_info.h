#pragma once
#include <cstdint>
#include <string>

#include "core/event.h"
#include "core/server_time.h"
#include "data/static/goods/category_type.h"
#include "engine/base/ref.h"

struct GoodsRecord;
struct GoodsTemplateInfo;

// An item that the player owns or that a message shows.
class GoodsInfo : public RefCounted, public EventDispatcher {
 public:
  int64_t goodsId = 0;  // unique id of this item, unlike the template id
  bool isBind = false;
  int strengthLevel = 0, stage = 0;
  int strengthTimes = 0;  // progress towards the next level; for a spirit stone of the child companion, the kind of stone
  int count = 0;
  int position = 0;        // 0 to 29 = worn, from 30 on = in the bag, from 1001 on = treasure boxes
  ServerTime date{};       // not used
  ServerTime vaildDate{};  // when the item expires
  double score = 0;        // combat power at the last call of resetScore(); 0 before the first call

  GoodsInfo() = default;
  explicit GoodsInfo(int templateId) { setTemplateId(templateId); }
  explicit GoodsInfo(const GoodsRecord& record);

  int getTemplateId() const { return templateId_; }
  void setTemplateId(int id);
  const GoodsTemplateInfo* getTemplate() const { return template_; }  // nullptr if the tables do not contain the item
  CategoryType::Category getCategoryId() const;

  int getQuality() const;
  std::string getFullName() const;   // "完美青钢剑+5"
  std::string getColorName() const;  // full name as rich text, in the colour of its quality
  bool outOfDate() const;
  bool getCanUse() const;  // whether the player meets the requirements and the item has not expired
  bool getIsInCd() const;
  int64_t getCdTimeMS() const;
  bool getLock() const { return isClientLock_; }
  void setLock(bool lock);  // greys the item out in cells that show locks; unused

  void setBaoshiLevel(int total) { baoshiLevel_ = total; }  // total level of the gems in the item's equipment slot
  int getBaoshiLevel(int gemNumber) const;                  // level of one of these gems, which are numbered 1 to 3
  double fight(int level, bool withGems) const;             // combat power, with or without the gems in the item's equipment slot
  void resetScore();
  void resetScore(int level);
  Ref<GoodsInfo> getClone() const;

 private:
  double equipFight(int level, bool withGems) const;
  double fiveEquipFight() const;

  int templateId_ = 0;
  const GoodsTemplateInfo* template_ = nullptr;
  bool isClientLock_ = false;
  int baoshiLevel_ = 0;
};
