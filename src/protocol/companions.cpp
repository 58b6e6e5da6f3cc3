#include "protocol/companions.h"

const CompanionMessages& companionMessages(CompanionKind::Kind kind) {
  using namespace MessageType;
  static constexpr CompanionMessages BY_KIND[] = {
      {},
      {PET_UPDATE, PET_ADVANCE, PET_QIANGNENG, PET_CHENGZHANG, PET_SKILLUPDATE, PET_INFO, 13},
      {RIDER_UPDATE, RIDER_ADVANCE, RIDER_QIANGNENG, RIDER_CHENGZHANG, RIDER_SKILLUPDATE, HOUSE_INFO, 3},
      {WING_UPDATE, WING_ADVANCE, WING_QIANGNENG, WING_CHENGZHANG, WING_SKILLUPDATE, WING_INFO, 4},
      {GOD_UPDATE, GOD_ADVANCE, GOD_QIANGNENG, GOD_CHENGZHANG, GOD_SKILLUPDATE, WEAPON_INFO, 5},
      {SPRITE_UPDATE, SPRITE_ADVANCE, SPRITE_QIANGNENG, SPRITE_CHENGZHANG, SPRITE_SKILLUPDATE, SPRITE_INFO, 6},
      {FAZHEN_UPDATE, FAZHEN_ADVANCE, FAZHEN_QIANGNENG, FAZHEN_CHENGZHANG, FAZHEN_SKILLUPDATE, FAZHEN_INFO, 11, FAZHEN_SHOW},
      {LONGHUN_UPDATE, LONGHUN_ADVANCE, LONGHUN_QIANGNENG, LONGHUN_CHENGZHANG, LONGHUN_SKILLUPDATE, LONGHUN_INFO, 12, LONGHUN_SHOW},
  };
  return BY_KIND[CompanionKind::isKnown(kind) ? kind : 0];
}

template <class Record>
static void sendOfKind(CompanionKind::Kind kind, int CompanionMessages::* messageType, const Record& record) {
  if (int type = companionMessages(kind).*messageType) serverSocket().send(type, record);
}

void XiaofeiMessageSender::sendAdvance(CompanionKind::Kind kind, bool autoBuy) {
  sendOfKind(kind, &CompanionMessages::advance, AdvanceRequest{.autoBuy = autoBuy});
}
void XiaofeiMessageSender::sendQianNeng(CompanionKind::Kind kind, int count) {
  sendOfKind(kind, &CompanionMessages::qianNeng, PillRequest{count});
}
void XiaofeiMessageSender::sendChengZhang(CompanionKind::Kind kind, int count) {
  sendOfKind(kind, &CompanionMessages::chengZhang, PillRequest{count});
}
void XiaofeiMessageSender::sendShow(CompanionKind::Kind kind, bool show) {
  sendOfKind(kind, &CompanionMessages::show, CompanionShow{show});
}

void CommonMessageAdder::requestCompanionActivation(CompanionKind::Kind kind) {
  if (CompanionKind::canHide(kind)) sendOfKind(kind, &CompanionMessages::update, CompanionShow{});
  else if (CompanionKind::isKnown(kind)) serverSocket().send(companionMessages(kind).update);
}
