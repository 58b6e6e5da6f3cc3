/*
 * Covers what a hero can put on for show. The two INFO messages fetch what the player owns and
 * wears. Activating, wearing and raising stars are requests without an answer under their own
 * number; only the choice of a title is answered under the same one. The functions at the end fill
 * each request by the order of its members.
 */
#pragma once
// Messages about the titles, costumes and footprints of heroes.
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/values.h"

// Describes an owned look in both INFO answers and is also the request FASHION_STARUP. The
// footprint counterpart sends only an id.
struct LookStar {
  int id = 0, star = 0;
  void fields(auto& io) { io.int32(id).int16(star); }
};
struct FashionRecord {
  int current = 0;
  std::vector<int> owned;
  // Kept apart from `owned`, so the stars of a costume must be looked up by id. FootPrintRecord
  // has both in one list.
  std::vector<LookStar> stars;
  void fields(auto& io) { io.int32(current).template list<uint8_t>(owned, EACH_INT).template list<uint8_t>(stars); }
};
struct FootPrintRecord {
  int current = 0;
  std::vector<LookStar> owned;
  void fields(auto& io) { io.int32(current).template list<uint8_t>(owned); }
};

struct TitleChangeRequest {
  // The type goes only to the server; the answer PlayerChooseTitle returns just the id.
  int type = 0, id = 0;  // id 0 takes the title off
  void fields(auto& io) { io.byte(type).int32(id); }
};
// Chooses the title to wear; id 0 takes the title off.
struct PlayerChooseTitle {
  int id = 0;
  void fields(auto& io) { io.int32(id); }
};
struct LookRequest {
  int id = 0;
  void fields(auto& io) { io.int32(id); }
};
struct FashionStateRequest {
  // Starts at 1, so the default State{} is 0 and means neither. A request must set the state
  // explicitly.
  enum State : int { wear = 1, takeOff = 2 };
  int id = 0;
  State state{};
  void fields(auto& io) { io.int32(id).byte(state); }
};
struct FootprintEquipRequest {
  int id = 0;
  bool isShown = false;
  // Sent with flag, not boolean; the two are separate calls of io.
  void fields(auto& io) { io.int32(id).flag(isShown); }
};

MESSAGE(FASHION_ACTIVE, 20114, LookRequest, NotSent)
MESSAGE(FASHION_INFO, 20115, NoFields, FashionRecord)
MESSAGE(FASHION_STARUP, 20116, LookStar, NotSent)
MESSAGE(FASHION_STATE, 20117, FashionStateRequest, NotSent)
MESSAGE(FOOTPRINT_ACTIVE, 20125, LookRequest, NotSent)
MESSAGE(FOOTPRINT_EQUIP, 20126, FootprintEquipRequest, NotSent)
MESSAGE(FOOTPRINT_INFO, 20127, NoFields, FootPrintRecord)
MESSAGE(FOOTPRINT_STARUP, 20128, LookRequest, NotSent)
MESSAGE(PLAYER_CHOOSE_TITLE, 20236, TitleChangeRequest, PlayerChooseTitle)

namespace CommonMessageAdder {
inline void sendTitleChange(int type, int id) { serverSocket().send(MessageType::PLAYER_CHOOSE_TITLE, {type, id}); }

inline void sendGetFashionInfo() { serverSocket().send(MessageType::FASHION_INFO); }
inline void sendFashionActive(int id) { serverSocket().send(MessageType::FASHION_ACTIVE, {id}); }
inline void sendFashionState(int id, FashionStateRequest::State state) { serverSocket().send(MessageType::FASHION_STATE, {id, state}); }
inline void sendFashionStarUp(int id, int star) { serverSocket().send(MessageType::FASHION_STARUP, {id, star}); }

inline void sendFootPrintInfo() { serverSocket().send(MessageType::FOOTPRINT_INFO); }
inline void sendFootPrintActive(int id) { serverSocket().send(MessageType::FOOTPRINT_ACTIVE, {id}); }
inline void sendFootPrintEquipOrHide(int id, bool isShown) { serverSocket().send(MessageType::FOOTPRINT_EQUIP, {id, isShown}); }
inline void sendFootPrintStarUp(int id) { serverSocket().send(MessageType::FOOTPRINT_STARUP, {id}); }
}  // namespace CommonMessageAdder
