/*
 * Maps each kind of companion to its message types and sends the upgrade requests through that
 * table. A request for which a kind has no message is dropped silently.
 */
#include "protocol/companions.h"

const CompanionMessages& companionMessages(CompanionKind::Kind kind) {
  using namespace MessageType;
  // Indexed by Kind, so the rows must keep the order of the enum, with the empty row for none
  // first. Rows without a last value get an empty show.
  static constexpr CompanionMessages BY_KIND[] = {
      {},
      {PET_ADVANCE, PET_QIANGNENG, PET_CHENGZHANG, PET_SKILLUPDATE, PET_INFO, 13},
      {RIDER_ADVANCE, RIDER_QIANGNENG, RIDER_CHENGZHANG, RIDER_SKILLUPDATE, HOUSE_INFO, 3},
      {WING_ADVANCE, WING_QIANGNENG, WING_CHENGZHANG, WING_SKILLUPDATE, WING_INFO, 4},
      {GOD_ADVANCE, GOD_QIANGNENG, GOD_CHENGZHANG, GOD_SKILLUPDATE, WEAPON_INFO, 5},
      {SPRITE_ADVANCE, SPRITE_QIANGNENG, SPRITE_CHENGZHANG, SPRITE_SKILLUPDATE, SPRITE_INFO, 6},
      {FAZHEN_ADVANCE, FAZHEN_QIANGNENG, FAZHEN_CHENGZHANG, FAZHEN_SKILLUPDATE, FAZHEN_INFO, 11, FAZHEN_SHOW},
      {LONGHUN_ADVANCE, LONGHUN_QIANGNENG, LONGHUN_CHENGZHANG, LONGHUN_SKILLUPDATE, LONGHUN_INFO, 12, LONGHUN_SHOW},
  };
  // Any number outside 1 to 7 leads to the empty row; 8, for example, becomes 0.
  return BY_KIND[CompanionKind::isKnown(kind) ? kind : 0];
}

// type_identity_t keeps the second parameter out of template deduction, so callers can pass a
// record in braces.
template <class Record>
static void sendIfAny(ClientMessage<Record> type, const std::type_identity_t<Record>& record) {
  if (type) serverSocket().send(type, record);
}

void XiaofeiMessageSender::sendAdvance(CompanionKind::Kind kind, bool autoBuy) {
  sendIfAny(companionMessages(kind).advance, {.autoBuy = autoBuy});
}
void XiaofeiMessageSender::sendQianNeng(CompanionKind::Kind kind, int count) { sendIfAny(companionMessages(kind).qianNeng, {count}); }
void XiaofeiMessageSender::sendChengZhang(CompanionKind::Kind kind, int count) { sendIfAny(companionMessages(kind).chengZhang, {count}); }
void XiaofeiMessageSender::sendShow(CompanionKind::Kind kind, bool show) { sendIfAny(companionMessages(kind).show, {show}); }

void CommonMessageAdder::requestCompanionActivation(CompanionKind::Kind kind) {
  // The lambda is generic because the type differs by kind. For fazhen and longhun, {} is a
  // CompanionShow with show = false, otherwise NoFields.
  withUpdateMessage(kind, [](auto type) { serverSocket().send(type, {}); });
}
void CommonMessageAdder::requestCompanionSkill(CompanionKind::Kind kind, int skillId, int level) {
  sendIfAny(companionMessages(kind).skill, {skillId, level});
}
