#include "features/mail/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/people/letter_info_list.h"
#include "features/mail/letter_panel.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
void letterRead(LetterRead& reply) {
  if (reply.done) models::letterInfoList->changeReadState(reply.letterId, true);
}

void lettersDeleted(LetterDelete& reply) {
  std::vector<int64_t> gone;
  for (auto& each : reply.letters)
    if (each.done) gone.push_back(each.letterId);
  if (!gone.empty()) models::letterInfoList->removeLettersAll(gone);
}

void letterDeleted(LetterDeleteOne& reply) {
  if (reply.result == 1) models::letterInfoList->removeLetters(reply.letterId);
}

void attachReceived(LetterAttachReceive& reply) {
  if (auto letter = models::letterInfoList->changeAttachState(reply.letterId, reply.fetchState))
    notice().tip(texts(letter->canReceiveGoods() ? "LetterMessageHandler.text3" : "LetterMessageHandler.text2"));
}
}  // namespace

void installMail(Game& game) {
  game.keep<PanelSlot<LetterPanel>>(ModuleType::letter);
  auto& server = serverSocket();
  server.on<LetterRead>(MessageType::LETTER_READ, letterRead);
  server.on<LetterDelete>(MessageType::LETTER_DELETE, lettersDeleted);
  server.on<LetterDeleteOne>(MessageType::LETTER_DELETE_ONE, letterDeleted);
  server.on<LetterAttachReceive>(MessageType::LETTER_ATTACH_RECEIVE, attachReceived);
}
