/*
 * Feeds the server's messages about companions into the models. Each kind has its own message
 * types, which companionMessages() looks up, so hearKind() subscribes once per kind and its
 * handlers remember the kind. Messages about looks and talents are shared by several kinds, so
 * their handlers find the kind in the record and skip kinds that the message does not suit.
 */
#include "net/companion_messages.h"

#include "core/events/companion.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/activities/open_info.h"
#include "data/model/companions/companions.h"
#include "data/model/companions/god_talent_info.h"
#include "data/model/companions/inspected_companions.h"
#include "protocol/companions.h"

namespace {

// `Update` is the record that the kind's message is read as, so it must match what the server
// sends for that kind.
template <class Update>
void hearStateOf(int kind) {
  serverSocket().on<Update>(companionMessages(kind).update, [kind](Update& update) {
    models::companions->of(kind).updateInfo(update);
    // Runs after updateInfo(), so that the skills are set up from the pet's new state.
    if (kind == CompanionKind::pet) models::companions->initAFKSkills();
  });
}

void hearKind(int kind) {
  auto& server = serverSocket();
  auto& messages = companionMessages(kind);
  // Kinds that can be hidden use a longer route: their own update record, plus a separate message
  // that sets isShow.
  if (CompanionKind::canHide(kind)) {
    hearStateOf<HidingCompanionUpdate>(kind);
    server.on<CompanionShow>(messages.show, [kind](CompanionShow& told) { models::companions->of(kind).isShow = told.show; });
  } else if (kind == CompanionKind::wing) hearStateOf<WingUpdate>(kind);
  else hearStateOf<CompanionUpdate>(kind);
  // The content is not read, as the kind alone selects the text: kind 2 gives
  // "XiaofeiAdvanceMessageHandler.text2".
  server.onBytes(messages.advance, [kind](ByteReader&) { notice().tip(texts(filled("XiaofeiAdvanceMessageHandler.text%s", kind))); });
  server.on<CompanionSummary>(messages.summary, [kind](CompanionSummary& told) { models::inspectedCompanions->update(kind, told); });
}

// A pet takes looks only from stage 1 on. Until then its look messages are dropped, not kept for
// later.
bool takesLooks(int kind) { return kind != CompanionKind::pet || models::companions->of(kind).stage > 0; }

void wornLook(const WornLook& worn) {
  // The record names no kind, so the kind is found by comparing look codes. An unknown code
  // changes nothing.
  for (int kind : CompanionKind::ALL)
    if (companionMessages(kind).lookCode == worn.lookCode && takesLooks(kind)) models::companions->of(kind).setHuanHua(worn.look);
}

void ownedLooks(const OwnedLooks& owned) {
  if (CompanionKind::hasSpecialLooks(owned.kind) && takesLooks(owned.kind)) models::companions->of(owned.kind).setHuaXing(owned.ids);
}

void lookStars(const LookStars& stars) {
  if (CompanionKind::hasSpecialLooks(stars.kind) && takesLooks(stars.kind)) models::companions->of(stars.kind).setJinhuaInfo(stars);
}

void talentUpdate(const TalentUpdate& update) {
  for (auto& [kind, levels] : update.kinds)
    if (CompanionKind::hasTalents(kind)) models::companions->of(kind).updateTalentInfo(levels);
}

}  // namespace

void hearCompanionMessages() {
  auto& server = serverSocket();
  for (int kind : CompanionKind::ALL) hearKind(kind);
  server.on<WornLook>(MessageType::XIAOFEI_HUANHUA, wornLook);
  server.on<OwnedLooks>(MessageType::XIAOFEI_HUAXING, ownedLooks);
  server.on<LookStars>(MessageType::XIAOFEI_JINGHUA, lookStars);
  server.on<TalentUpdate>(MessageType::RIDER_TALENTUPDATE, talentUpdate);
  server.on<GodTalentUpdate>(MessageType::GOD_TALENT_UP_LEVEL, [](auto& update) { models::godTalentInfo->updateGodTalentInfo(update); });
  server.on<RefineInfo>(MessageType::SPECIAL_JINGLIAN_INFO,
                        [](auto& info) { bus().dispatch(GlobalEventType::xiaofei_jingLianInfo, info); });
  server.on<OpenProgress>(MessageType::ACTIVE_OS_INFO, [](auto& progress) { models::openInfo->setSelfInfo(progress); });
}
