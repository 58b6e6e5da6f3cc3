/*
 * Connects the mailbox window and the mail replies of the server to the game. The handlers change
 * just the shared letter list, and the open windows follow through its events.
 */
#include "features/mail/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/people/letter_info_list.h"
#include "features/mail/letter_panel.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
// A refused request leaves the letter unread.
void onLetterRead(LetterRead& reply) {
  if (reply.done) models::letterInfoList->changeReadState(reply.letterId, true);
}

// Removes the letters whose deletion the server confirmed, in one call. If it confirmed none, the
// list is left alone.
void onLettersDeleted(LetterDelete& reply) {
  std::vector<int64_t> deletedIds;
  for (auto& each : reply.letters)
    if (each.done) deletedIds.push_back(each.letterId);
  if (!deletedIds.empty()) models::letterInfoList->removeLettersAll(deletedIds);
}

void onLetterDeleted(LetterDeleteOne& reply) {
  if (reply.isDeleted) models::letterInfoList->removeLetters(reply.letterId);
}

void onAttachmentsReceived(LetterAttachReceive& reply) {
  // No tip appears if the list returns no letter. Otherwise the choice is made after the new state
  // is stored, so it tells whether something is still left to collect.
  if (auto letter = models::letterInfoList->changeAttachState(reply.letterId, reply.fetchState))
    notice().showTip(texts(letter->canReceiveGoods() ? "LetterMessageHandler.text3" : "LetterMessageHandler.text2"));
}
}  // namespace

void installMail(Game& game) {
  game.install<PanelSlot<LetterPanel>>(ModuleType::letter);
  auto& server = serverSocket();
  server.on(MessageType::LETTER_UPDATE, [](auto& letters) { models::letterInfoList->updates(letters); });
  server.on(MessageType::LETTER_READ, onLetterRead);
  server.on(MessageType::LETTER_DELETE, onLettersDeleted);
  server.on(MessageType::LETTER_DELETE_ONE, onLetterDeleted);
  server.on(MessageType::LETTER_ATTACH_RECEIVE, onAttachmentsReceived);
}
