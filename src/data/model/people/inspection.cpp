/*
 * Builds the data of an inspected player from two messages. begin() creates the object from the
 * first one and keeps it in arriving_; complete() adds the sworn names and hands it to listeners.
 * A SwornNames message without a successful begin() before it has no effect.
 */
#include "data/model/people/inspection.h"

#include <utility>

#include "core/events/friends.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/companions/inspected_companions.h"
#include "protocol/inspection.h"

Model<Inspection> models::inspection;

PlayerInspection::PlayerInspection(const InfoQuery& message) {
  // The gem levels come first because the equipment loop reads them for each piece.
  for (auto& gems : message.gems) baoshiInfoList.setLevels(gems.equipmentSlot, gems.levels);
  playerInfo->userId = message.userId;
  playerInfo->setDetailPlayer(message.detail);
  playerInfo->setIsHorse(false);
  playerInfo->marryType = message.marryType;
  playerInfo->marryName = message.marryName;
  for (auto& [position, record] : message.equipment) {
    auto piece = make<GoodsInfo>(record);
    piece->resetScore(playerInfo->level);
    piece->setBaoshiLevel(baoshiInfoList.getLevel(position));
    equipList[position] = piece;
  }
  fashionInfo->updateFashionInfo(message.fashion);
  footPrintInfo->updateFootPrintInfo(message.footPrints);
}

void Inspection::begin(const InfoQuery& message) {
  // Dropped before the check, so that after a failed query complete() cannot show the previous
  // player.
  arriving_ = nullptr;
  if (message.userId <= 0) return notice().showTip(texts("InfoQueryMessageHandler.text1"));
  arriving_ = make<PlayerInspection>(message);
  models::inspectedCompanions->setEquipment(message.companionPieces);
}

void Inspection::complete(const SwornNames& message) {
  // Emptying arriving_ here means that one begin() leads to at most one event.
  auto inspected = std::exchange(arriving_, nullptr);
  if (!inspected) return;
  inspected->oathItem = message.names;
  bus().dispatch(GlobalEventType::friend_infoQuery, inspected);
}

void CommonMessageAdder::infoQuery(int64_t userId, InspectPage page) {
  models::inspection->queryUserType = page;
  serverSocket().send(MessageType::INFO_QUERY, {userId});
}
