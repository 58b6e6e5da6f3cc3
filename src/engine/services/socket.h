#pragma once
// The one connection to the server: typed messages over TCP, or over a pipe in memory for tests.
// On the wire: 32-bit length of what follows, 32-bit type, body.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/log.h"
#include "engine/base/ref.h"

// Carries bytes both ways without ever blocking.
class Transport {
 public:
  enum class State { Connecting, Open, Closed };
  virtual ~Transport() = default;
  virtual State state() = 0;  // Closed only when everything has been received
  virtual void send(std::string_view bytes) = 0;
  virtual std::string receive() = 0;  // what has arrived since the last call
  virtual void close() = 0;
  virtual size_t onItsWay() { return 0; }  // bytes sent that the other machine has not acknowledged
  virtual int64_t silence() { return 0; }  // ms since it was heard last, while it owes an acknowledgment
};
std::unique_ptr<Transport> tcpTransport(const std::string& host, int port);
void resendSoon(int socket);  // after a tunnel: the system itself would rest as long again

class Socket {
 public:
  // Drops a running attempt or an open connection first, with its queued input and without its callback.
  void connect(std::string host, int port, Owner& owner, std::function<void(bool)> done);
  void close();             // drops queued input; no callback; the handlers stay
  bool connected() const;   // until every received message is delivered
  int64_t silence() const;  // ms: in a tunnel the line is open, but nothing comes back
  bool silent() const { return silence() >= 1000; }
  bool wasSilent() const;  // less than half a minute ago: what comes now may be old

  template <class Record>
  void on(int type, std::function<void(Record&)> handler) {
    onBytes(type, [type, handler = std::move(handler)](ByteReader& in) {
      Record record{};
      record.fields(in);
      if (in.failed()) return broken(type);
      if (in.left()) longer(type, in.left());
      handler(record);
    });
  }
  void onBytes(int type, std::function<void(ByteReader&)> handler);  // one for each type; a later one replaces the earlier
  bool hears(int type) const;

  template <class Record>
  void send(int type, const Record& record) {
    ByteWriter out;
    out.record(record);
    sendBytes(type, out.bytes());
  }
  void send(int type) { sendBytes(type, {}); }
  // On a closed socket nothing happens and nothing is queued. On a silent one nobody says the same twice running.
  void sendBytes(int type, std::string_view body);

  // A whole message, as MessageCutter wraps it. False: not sent, since the same one still waits: for a message of one of the types in
  // `answers`, for answered(), or so many ms after it has arrived there. In a tunnel it waits for the tunnel's end.
  bool sendOnce(const std::string& message, std::vector<int> answers, int64_t patience = 3000);
  bool awaits(int answer) const;  // is such a message still waited for?
  void answered();                // a message that may mean anything has turned out to be the answer

  void deliver(int type, std::string_view body);  // as if it had been received now: tests and benchmarks
  void deliver(int type, ByteReader body);
  // Tests replace how connections are made; an empty function goes back to TCP.
  void transport(std::function<std::unique_ptr<Transport>(const std::string& host, int port)> maker);
  void step();  // called once a frame by the application

  // Names for the log: what a message type is called.
  void names(std::function<std::string(int type)> names);

  Socket();
  ~Socket();

 private:
  static void broken(int type);
  static void longer(int type, size_t left);
  struct Inside;
  std::unique_ptr<Inside> inside_;
};
Socket& serverSocket();

// Cuts a stream into messages; a length under 4 or over 1 MiB breaks it for good. Server and client share it.
class MessageCutter {
 public:
  void push(std::string_view bytes) { buffer_ += bytes; }
  bool next(int& type, std::string& body);  // false: not whole yet, or broken
  bool broken() const { return broken_; }
  static std::string wrap(int type, std::string_view body);

 private:
  std::string buffer_;
  size_t at_ = 0;
  bool broken_ = false;
};

// Two ends in one thread. The second end plays the server in tests.
std::pair<std::unique_ptr<Transport>, std::unique_ptr<Transport>> pipeTransport();
