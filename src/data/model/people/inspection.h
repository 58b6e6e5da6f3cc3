#pragma once
// Requests data about another player and shows it in a window:
//
//   CommonMessageAdder::infoQuery(userId);  // the window opens when all data has arrived
//   CommonMessageAdder::infoQuery(userId, InspectPage::pet);

#include <map>
#include <string>
#include <vector>

#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/player_info.h"
#include "data/model/model.h"

struct InfoQuery;
struct SwornNames;

enum class InspectPage : int { role, pet, rider, god, wing, sprite, fazhen, longhun, fightComparison = 9 };

// The data of one inspected player. It does not change after it is complete. The player's companions are in models::inspectedCompanions.
class PlayerInspection : public RefCounted {
 public:
  explicit PlayerInspection(const InfoQuery& message);

  Ref<DetailPlayerInfo> playerInfo = make<DetailPlayerInfo>();
  std::map<int, Ref<GoodsInfo>> equipList;  // by equipment slot
  BaoshiInfo baoshiInfoList;
  Ref<FashionInfo> fashionInfo = make<FashionInfo>();
  Ref<FootPrintInfo> footPrintInfo = make<FootPrintInfo>();
  std::vector<std::string> oathItem;  // names of the player's sworn brothers
};

class Inspection {
 public:
  InspectPage queryUserType = InspectPage::role;  // page to show, from the latest request

  void begin(const InfoQuery& message);
  void complete(const SwornNames& message);  // dispatches the event friend_infoQuery on the bus
  void clearAllData() { *this = {}; }

 private:
  Ref<PlayerInspection> arriving_;
};

namespace models {
extern Model<Inspection> inspection;
}

namespace CommonMessageAdder {
void infoQuery(int64_t userId, InspectPage page = InspectPage::role);
}
