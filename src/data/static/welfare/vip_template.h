#pragma once
#include <string>
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// What a VIP level requires and gives.
struct VipTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr int RECOVERY_WITHOUT_VIP = 10;  // instead of recoverHp
  int level = 0;
  std::string name, descriptId;
  int recharge = 0;  // total gold bought at which the level is reached
  std::string awardList;
  std::vector<GoodsEntry> showAwardList;
  std::vector<PropertyInfo> baseAttrs;
  int honour = 0, prestige = 0;
  int recoverHp = 0;  // health recovery rate in percent
  int reduceCd = 0;
  bool canResign = false;
  int lianyuAdd = 0, expeditionRestCount = 0, speakerCount = 0, reliveCount = 0;
  std::vector<PropertyInfo> attrStr;  // properties of the item that comes with the level
  int titleId = 0;
  std::string icon;
  int materialCount = 0;  // additional daily entries into the dungeon for materials
  int lianyuCount = 0;
  int xiangmoCount = 0;                   // above 0: the player can clear a demon dungeon again without a fight
  int vipPanelFight = 0, totalWorth = 0;  // numbers that the VIP page shows
  int canSdYz = 0;
  std::vector<Reward> weekAwardList;
  int weekAwardIndex = 0;  // bit mask of this level in the record of weekly awards taken

  void fields(auto& io) {
    io.byte(level).text(name).text(descriptId).int32(recharge).text(awardList);
    column::goods(io, showAwardList);
    column::properties(io, baseAttrs);
    io.int32(honour).int32(prestige).int32(recoverHp).byte(reduceCd).boolean(canResign);
    io.int32(lianyuAdd).int32(expeditionRestCount).int32(speakerCount).int32(reliveCount);
    column::properties(io, attrStr);
    io.int32(titleId)
        .text(icon)
        .byte(materialCount)
        .byte(lianyuCount)
        .byte(xiangmoCount)
        .int32(vipPanelFight)
        .int32(totalWorth)
        .byte(canSdYz);
    column::rewards(io, weekAwardList);
    io.int32(weekAwardIndex);
  }
  std::string descript() const;
  int fight() const;      // combat power of the level's attributes
  int itemFight() const;  // combat power of the attributes of the level's item
};

class VipTemplateList : public TemplateList<VipTemplateInfo, &VipTemplateInfo::level> {
 public:
  int getLevel(int64_t charged) const;  // VIP level of a player who has bought this much gold in total
  int maxLevel() const { return highestKey(); }
};

namespace allTemplates {
extern Table<VipTemplateList> vipTemplateList;
}
