/*
 * Short queries about the player's own hero and the sandbox, which read the client's models and
 * the stage at the moment of the call, so a scenario sees what the client currently believes.
 */
#include <algorithm>

#include "core/global_data.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"

namespace tour {

Purse purse() {
  auto& money = selfInfo().moneyInfo;
  return {money.gold, money.bindGold, money.copper};
}

int64_t ownedCount(int templateId) { return models::goodsInfoList->getGoodsCount(templateId); }

bool isWorn(int templateId) {
  // The key of an entry is its place, and places below BAG count as worn; the same item lying in
  // the bag does not.
  return std::ranges::any_of(models::goodsInfoList->getGoodsList(),
                             [&](auto& entry) { return entry.first < GoodsInfoList::BAG && entry.second->getTemplateId() == templateId; });
}

int level() { return selfInfo().level; }
int combat() { return selfInfo().combat; }
int mapId() { return globalData.currentMapId; }
int64_t heroId() { return selfInfo().userId; }

sandbox::Sandbox& server() { return stage().server(); }
bool hasExchanged(int messageType) { return stage().exchangedTypes.contains(messageType); }
// The words stay allowed from this call on; nothing here takes them back.
void allowComplaints(const std::string& words) { stage().allowedComplaints.push_back(words); }

}  // namespace tour
