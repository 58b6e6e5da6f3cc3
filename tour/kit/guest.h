#pragma once
// Another player in the same sandbox, without a client: the scenario sends and reads the guest's messages. A new guest stands where new
// heroes begin.
//
//   Guest ming("小明");
//   tapPlayer(ming.id);
//   ...
//   ming.send(MessageType::CHAT, {...});
//   auto line = ming.receive(MessageType::CHAT);
//
// To see the guest's side on a screen, end the Guest and playAs("小明").
#include <deque>
#include <memory>
#include <string>

#include "engine/services/socket.h"
#include "protocol/chat.h"
#include "tour/kit/scenario.h"

namespace tour {

class Guest : public Owner {
 public:
  explicit Guest(const std::string& name, int career = 3);  // on the scenario's server
  ~Guest();

  template <class Record>
  void send(ClientMessage<Record> type, const std::type_identity_t<Record>& record) {
    sendBytes(type, ByteWriter().record(record).take());
  }
  void send(ClientMessage<NoFields> type) { sendBytes(type, {}); }

  // Waits for a message of this type and takes it. If several have come, it takes the oldest.
  template <class Record>
  Record receive(ServerMessage<Record> type, SourceLine line = SourceLine::current()) {
    std::string body = receiveBytes(type, line);
    Record record{};
    ByteReader(body).record(record);
    return record;
  }
  bool hasReceived(int type) const;
  void discardMessages() { messages_.clear(); }

  const std::string name;
  int64_t id = 0;

 private:
  void enterWorld(int career);
  bool update();
  void sendBytes(int type, std::string_view body);
  std::string receiveBytes(int type, SourceLine line);

  std::unique_ptr<Transport> connection_;
  MessageCutter messageCutter_;
  std::deque<std::pair<int, std::string>> messages_;
  int64_t lastHeartbeatMs_ = 0;
};

}  // namespace tour
