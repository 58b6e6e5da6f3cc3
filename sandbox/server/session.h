#pragma once
// One connection of a client.
#include <deque>
#include <memory>

#include "engine/base/bytes.h"
#include "engine/services/socket.h"
#include "sandbox/server/trouble.h"

namespace sandbox {

struct Player;

class Session {
 public:
  Session(std::unique_ptr<Transport> line, const Trouble& trouble) : line_(std::move(line)), trouble_(trouble) {}

  std::string account;  // "" until it has logged in
  int server = 0;
  Player* player = nullptr;  // its hero, once in the world

  template <class Record>
  void send(int type, const Record& record) {
    ByteWriter out;
    out.record(record);
    sendBytes(type, out.bytes());
  }
  void sendBytes(int type, std::string_view body);
  void turnAway(int reason);         // says why, then closes
  void close() { closing_ = true; }  // after what was sent has left
  bool open() const { return !closed_; }

  bool next(int& type, std::string& body);  // the next request; some wait for a later step, so that nobody keeps the others waiting
  bool broken() const { return cutter_.broken() && !closing_; }
  bool hasAnswers() const { return !late_.empty(); }
  void flush();                                 // nothing leaves before this, so that it can be saved first
  void step(int64_t now);                       // ms
  int64_t heardAt() const { return heardAt_; }  // its silence begins anew when nobody has listened for a while

 private:
  struct Message {
    int64_t due;
    std::string bytes;
  };
  std::unique_ptr<Transport> line_;
  const Trouble& trouble_;
  MessageCutter cutter_;
  std::deque<Message> late_;
  int64_t now_ = 0, heardAt_ = 0;
  int answered_ = 0;  // in this step
  bool closing_ = false, closed_ = false;
};

}  // namespace sandbox
