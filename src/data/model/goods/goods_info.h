#pragma once
#include <cstdint>
#include <string>

#include "core/event.h"
#include "engine/base/ref.h"

struct GoodsRecord;
struct GoodsTemplateInfo;

// An item that the player owns, or one that a message shows.
class GoodsInfo : public RefCounted, public EventDispatcher {
 public:
  int64_t goodsId = 0;  // of this one piece
  bool isBind = false;
  int strengthLevel = 0, stage = 0;
  int strengthTimes = 0;  // luck gathered for the next level; the kind of a child's spirit stone
  int count = 0;
  int position = 0;                 // see GoodsInfoList
  int64_t date = 0, vaildDate = 0;  // milliseconds; 0 is valid for ever
  double score = 0;                 // combat power, of worn items

  GoodsInfo() = default;
  explicit GoodsInfo(int templateId) { setTemplateId(templateId); }
  explicit GoodsInfo(const GoodsRecord& record);

  int getTemplateId() const { return templateId_; }
  void setTemplateId(int id);
  const GoodsTemplateInfo* getTemplate() const { return template_; }  // none for an item that the tables do not know
  int getCategoryId() const;

  int getQuality() const;
  std::string getFullName() const;   // "完美青钢剑+5"
  std::string getColorName() const;  // as rich text
  bool outOfDate() const;
  bool getCanUse() const;  // by this player, now
  bool getIsInCd() const;
  int64_t getCdTimeMS() const;  // what is left
  bool getLock() const { return isClientLock_; }
  void setLock(bool lock);

  void setBaoshiLevel(int total) { baoshiLevel_ = total; }  // of the gems in its place
  int getBaoshiLevel(int slot) const;                       // 1 to 3
  double fight(int level, bool withGems) const;             // the gems belong to its place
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
