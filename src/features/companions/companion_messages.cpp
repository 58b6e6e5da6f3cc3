/*
 * Routes the server's messages about companions to the models and shows tips for some of them.
 * Messages that exist once per kind are registered in a loop over the kinds, the shared ones a
 * single time. The handlers for shared messages find the right companion from the content, and
 * skip kinds for which the change does not apply.
 */
#include "features/companions/companion_messages.h"

#include "core/events/companions.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/companions/companions.h"
#include "data/model/companions/five_equip_list.h"
#include "engine/base/find.h"
#include "features/companions/god_talent_info.h"
#include "protocol/companion_gear.h"
#include "protocol/companions.h"
#include "protocol/item_uses.h"

namespace {

// The handlers take the kind by value, as they are called long after this function has returned.
void registerKind(CompanionKind::Kind kind) {
  auto& server = serverSocket();
  auto& messages = companionMessages(kind);
  // The message type differs between kinds, so both lambdas are generic and one body serves them
  // all.
  withUpdateMessage(kind, [&server, kind](auto type) {
    server.on(type, [kind](auto& update) {
      models::companions->of(kind).updateInfo(update);
      // Runs after updateInfo(), so the skills are set up from the pet's new state.
      if (kind == CompanionKind::pet) models::companions->initAFKSkills();
    });
  });
  if (CompanionKind::canHide(kind)) server.on(messages.show, [kind](auto& update) { models::companions->of(kind).isShow = update.show; });
  // The kind's number is part of the text key, so each kind needs its own text in the table.
  server.on(messages.advance, [kind] { notice().showTip(texts(formatText("XiaofeiAdvanceMessageHandler.text%s", kind))); });
}

// A pet at stage 0 takes no look changes. Other kinds take them at any stage.
bool canChangeLook(CompanionKind::Kind kind) { return kind != CompanionKind::pet || models::companions->of(kind).stage > 0; }

void updateWornLook(const WornLook& worn) {
  for (auto kind : CompanionKind::ALL)
    if (companionMessages(kind).lookCode == worn.lookCode && canChangeLook(kind)) models::companions->of(kind).setHuanHua(worn.lookId);
}

void updateOwnedLooks(const OwnedLooks& owned) {
  if (CompanionKind::hasSpecialLooks(owned.kind) && canChangeLook(owned.kind)) models::companions->of(owned.kind).setHuaXing(owned.ids);
}

void updateLookStars(const LookStars& stars) {
  if (CompanionKind::hasSpecialLooks(stars.kind) && canChangeLook(stars.kind)) models::companions->of(stars.kind).setJinhuaInfo(stars);
}

void updateTalents(const TalentUpdate& update) {
  for (auto& [kind, levels] : update.kinds)
    if (CompanionKind::hasTalents(kind)) models::companions->of(kind).updateTalentInfo(levels);
}

void announceBlessing(BlessUse& answer) {
  constexpr std::string_view COMPANION_KEYS[] = {Word::pet,    Word::rider,  "common.btnlabel59", Word::god,
                                                 Word::sprite, Word::fazhen, Word::longhun};
  // An answer with a kind outside the list gives no tip.
  if (auto* key = findNth(COMPANION_KEYS, answer.kind))
    notice().showTip(texts("GoodsMessageHandler.text8", texts(*key), answer.gainedWish));
}

void updateCompanionGear(SpecialInfo& info) {
  // Has to be counted before the next line, which puts the same info into the list that it is
  // compared with.
  int64_t newProgress = models::fiveEquipList->countNewProgress(info);
  models::fiveEquipList->addEquipList(info);
  if (newProgress > 0) notice().showTip(texts("FiveEquipTip.text20", newProgress));
}

}  // namespace

void registerCompanionMessages() {
  auto& server = serverSocket();
  for (auto kind : CompanionKind::ALL) registerKind(kind);
  server.on(MessageType::XIAOFEI_HUANHUA, updateWornLook);
  server.on(MessageType::XIAOFEI_HUAXING, updateOwnedLooks);
  server.on(MessageType::XIAOFEI_JINGHUA, updateLookStars);
  server.on(MessageType::RIDER_TALENTUPDATE, updateTalents);
  server.on(MessageType::SPECIAL_INFO, updateCompanionGear);
  server.on(MessageType::BLESS_USE, announceBlessing);
  server.on(MessageType::GOD_TALENT_UP_LEVEL, [](auto& update) { models::godTalentInfo->updateGodTalentInfo(update); });
  // No model is changed here; the info goes straight to whoever listens on the bus.
  server.on(MessageType::SPECIAL_JINGLIAN_INFO, [](auto& info) { bus().dispatch(GlobalEventType::xiaofei_jingLianInfo, info); });
}
