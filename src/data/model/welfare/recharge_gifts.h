// The gifts for the first payment and for the three tiers after it, the growth plan that players can buy, and the score from red packets.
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
  std::map<int, RechargeGift> addUpInfoList;          // the three later tiers by type, 2 to 4
  std::optional<std::set<int>> hasGrowUpProjectList;  // claimed steps of the growth plan; nullopt until the server has sent them
  int redPakectScore = 0;

  void setFirstValue(const DayPayUpdate& message);
  void setGrowUpProject(const GrowUpProject& message);
  void redPakectUpdateScore(int score);
  void clearAllData();

  static const FirstTemplateInfo* rowOf(const RechargeGift& gift);
  static int64_t progressOf(const RechargeGift& gift);
  static bool canAccept(const RechargeGift& gift);
  std::vector<int> claimableTiers() const;
};

namespace models {
extern Model<RechargeGifts> rechargeGifts;
}
