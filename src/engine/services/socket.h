#pragma once
// The one connection to the server: typed messages over TCP, or over a pipe in memory for tests.
// On the wire: 32-bit length of what follows, 32-bit type, body.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/log.h"
#include "engine/base/ref.h"
#include "engine/services/message.h"

// Carries bytes both ways without ever blocking.
class Transport {
 public:
  enum class State { Connecting, Open, Closed };
  virtual ~Transport() = default;
  virtual State state() = 0;  // becomes Closed only after receive() has returned everything
  virtual void send(std::string_view bytes) = 0;
  virtual std::string receive() = 0;  // what has arrived since the last call
  virtual void close() = 0;
  virtual size_t unacknowledgedBytes() { return 0; }
  virtual int64_t silenceMs() { return 0; }  // how long the other machine has left data or probes unacknowledged
};
std::unique_ptr<Transport> tcpTransport(const std::string& host, int port);
// Makes the system send lost data again soon after an interruption, such as a loss of reception. By default, the system may wait
// as long again as the interruption lasted.
void resendSoon(int socket);

class Socket {
 public:
  // Calls `done` when the connection is open, or with false if the attempt has failed. First drops an earlier connection or attempt: its
  // queued input is lost, and its callback is not called.
  void connect(std::string host, int port, Owner& owner, std::function<void(bool)> done);
  void close();               // drops queued input and calls no callback; the message handlers stay
  bool isConnected() const;   // after the end of the connection, stays true until every received message has been delivered
  int64_t silenceMs() const;  // how long the server has not been heard although the connection is open, for example without reception
  bool isSilent() const { return silenceMs() >= 1000; }
  bool wasRecentlySilent() const;  // less than half a minute ago, so that messages that arrive now may be old

  // Each type has one handler. A second one would replace it, which is logged, because a feature would no longer work.
  template <class Record>
  void on(ServerMessage<Record> type, std::type_identity_t<std::function<void(Record&)>> handler) {
    onBytes(type, [type, handler = std::move(handler)](ByteReader& in) {
      Record record{};
      record.fields(in);
      if (in.hasFailed()) return logBroken(type);
      if (in.bytesLeft()) logUnreadBytes(type, in.bytesLeft());
      handler(record);
    });
  }
  void on(ServerMessage<Unread> type, std::function<void()> handler) {
    onBytes(type, [handler = std::move(handler)](ByteReader&) { handler(); });
  }
  void onBytes(int type, std::function<void(ByteReader&)> handler);
  bool hasHandler(int type) const;
  void removeHandlers();

  template <class Record>
  void send(ClientMessage<Record> type, const std::type_identity_t<Record>& record) {
    ByteWriter out;
    out.record(record);
    sendBytes(type, out.bytes());
  }
  void send(ClientMessage<NoFields> type) { sendBytes(type, {}); }
  // Does nothing if the socket is closed: messages are not queued. While the connection is silent, the same message is not sent twice in a
  // row.
  void sendBytes(int type, std::string_view body);

  // Sends a whole message, as MessageCutter::wrap() makes it. Returns false without sending it if the socket is closed, or if the same
  // message still waits for its answer. The wait ends with a message of one of the types in `answerTypes`, with endWaits(), or `timeoutMs`
  // after the message has reached the server. It does not end while the connection is silent.
  bool sendOnce(const std::string& message, std::vector<int> answerTypes, int64_t timeoutMs = 3000);
  bool isAwaiting(int answerType) const;  // whether a message from sendOnce() still waits for an answer of this type
  void endWaits();                        // call it when a message of another type was the answer

  void deliver(int type, std::string_view body);  // handles a message as if it had just arrived; for tests and benchmarks
  void deliver(int type, ByteReader body);
  // Tests replace how connections are made; an empty function goes back to TCP.
  void setTransport(std::function<std::unique_ptr<Transport>(const std::string& host, int port)> makeTransport);
  void step();  // called once a frame by the application

  void setTypeNames(std::function<std::string(int type)> typeName);  // for the log

  Socket();
  ~Socket();

 private:
  void finishConnecting();
  void receiveMessages();
  static void logBroken(int type);
  static void logUnreadBytes(int type, size_t count);
  struct State;
  std::unique_ptr<State> state_;
};
Socket& serverSocket();

// Cuts a stream of bytes into messages, for both client and server. After a length below 4 or above 1 MiB, the stream is broken for good.
class MessageCutter {
 public:
  void push(std::string_view bytes) { buffer_ += bytes; }
  bool next(int& type, std::string& body);  // false if no message is complete yet, or the stream is broken
  bool isBroken() const { return isBroken_; }
  static std::string wrap(int type, std::string_view body);

 private:
  std::string buffer_;
  size_t at_ = 0;
  bool isBroken_ = false;
};

// A connection whose two ends are in the same thread. In tests, the second end plays the server.
std::pair<std::unique_ptr<Transport>, std::unique_ptr<Transport>> pipeTransport();
