// The gift for the first recharge and the three tiers that follow it, the growth plan, and the score of red packets.
#pragma once
#include <map>
#include <optional>
#include <set>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/welfare.h"

struct FirstTemplateInfo;

class RechargeGifts : public EventDispatcher {
 public:
  RechargeGift firstItem;
  std::map<int, RechargeGift> addUpInfoList;          // by type, 2 to 4
  std::optional<std::set<int>> hasGrowUpProjectList;  // claimed steps; nullopt until the server has sent them
  int redPakectScore = 0;

  void setFirstValue(const DayPayUpdate& message);
  void setGrowUpProject(const GrowUpProject& message);
  void redPakectUpdateScore(int score);
  void clearAllData();

  static const FirstTemplateInfo* rowOf(const RechargeGift& gift);
  static int64_t progressOf(const RechargeGift& gift);
  static bool canAccept(const RechargeGift& gift);
  std::vector<int> claimableTiers() const;  // types of the tiers whose gift can be claimed
};

namespace models {
extern Model<RechargeGifts> rechargeGifts;
}
