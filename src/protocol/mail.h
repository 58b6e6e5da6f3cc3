/*
 * Transfers the player's letters and what is done with them. The server delivers letters in
 * LETTER_UPDATE; the client then names one by its letterId to have it read, deleted or emptied of
 * its attachments. The answers repeat the letterId, so the receiver can find the letter without
 * remembering the request. Attached items are complete GoodsRecords.
 */
#pragma once
#include <string>
#include <vector>

#include "core/server_time.h"
#include "protocol/items.h"
#include "protocol/message_type.h"

struct LetterRecord {
  // These are bits that can be set together: 1025 means that both goods and money are taken. Test
  // them with &, because a comparison with == misses that case.
  enum Fetched : int { goodsTaken = 1, moneyTaken = 1024 };
  static constexpr int MAX_GOODS = 4;

  int64_t letterId = 0;
  int fromServerId = 0;
  int64_t fromId = 0;
  std::string fromNick;
  int64_t toId = 0;
  std::string toNick, title, content;
  ServerTime sendDate{};
  bool read = false;
  ServerTime readDate{};
  int copper = 0, gold = 0, bindGold = 0;
  int fetchState = 0;  // bits of Fetched
  std::string remark;
  int type = 0;
  // A span, unlike GoodsRecord::validDate, which is a moment: 48 means two days.
  int validDate = 0;  // hours for which the letter is kept
  std::vector<GoodsRecord> goods;
  void fields(auto& io) {
    io.number(letterId).int16(fromServerId).number(fromId).text(fromNick).number(toId).text(toNick).text(title).text(content);
    io.int32(sendDate).boolean(read).int32(readDate).int32(copper).int32(gold).int32(bindGold).int32(fetchState).text(remark);
    io.int32(type).int32(validDate).template list<int32_t>(goods);
  }
};
struct LetterUpdate {
  std::vector<LetterRecord> letters;
  void fields(auto& io) { io.template list<int16_t>(letters); }
};

struct LetterRequest {
  int64_t letterId = 0;
  void fields(auto& io) { io.number(letterId); }
};
// Serves both as the answer to LETTER_READ and as the element of LetterDelete, so a change to
// fields() affects two messages.
struct LetterRead {
  int64_t letterId = 0;
  bool done = false;
  void fields(auto& io) { io.number(letterId).boolean(done); }
};
struct LetterDelete {
  std::vector<LetterRead> letters;
  void fields(auto& io) { io.template list<uint8_t>(letters); }
};
struct LetterDeleteOne {
  int64_t letterId = 0;
  bool isDeleted = false;
  // Uses flag where LetterRead uses boolean; they are different calls of io, so do not exchange
  // them.
  void fields(auto& io) { io.number(letterId).flag(isDeleted); }
};
struct LetterAttachReceive {  // also used for the request, with fetchState 0
  int64_t letterId = 0;
  int fetchState = 0;
  void fields(auto& io) { io.number(letterId).int32(fetchState); }
};

MESSAGE(LETTER_ATTACH_RECEIVE, 20180, LetterAttachReceive, LetterAttachReceive)
MESSAGE(LETTER_DELETE, 20181, NotSent, LetterDelete)
MESSAGE(LETTER_DELETE_ONE, 20182, LetterRequest, LetterDeleteOne)
MESSAGE(LETTER_READ, 20183, LetterRequest, LetterRead)
MESSAGE(LETTER_UPDATE, 20185, NotSent, LetterUpdate)

namespace LetterMessageSender {
// fetchState is left out here, keeps its default 0 and is still written, because fields() covers
// both members.
inline void sendAttachReceive(int64_t letterId) { serverSocket().send(MessageType::LETTER_ATTACH_RECEIVE, {letterId}); }
inline void sendLetterRead(int64_t letterId) { serverSocket().send(MessageType::LETTER_READ, {letterId}); }
inline void sendLetterDeletedById(int64_t letterId) { serverSocket().send(MessageType::LETTER_DELETE_ONE, {letterId}); }
}  // namespace LetterMessageSender
