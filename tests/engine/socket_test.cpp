/*
 * Checks how messages travel between handlers and a connection, mostly over PipedSocket, where the
 * test plays the server. connect() asks the transport function for a new line, and step() does the
 * rest: it reports that the line is open, cuts the received bytes into messages, runs their
 * handlers and notices a closed line. A test therefore calls step() after connecting and after
 * each change on the server's side. deliver() skips the line and hands a message straight to its
 * handler. The last two tests use real TCP.
 */
#include "engine/services/socket.h"

#include <gtest/gtest.h>

#include "engine/app/headless_frames.h"
#include "tests/support/log_capture.h"
#include "tests/support/web_server.h"

namespace {
struct Chat {
  int64_t from = 0;
  std::string words;
  // One list of fields serves both the writing in chat() and the reading for a handler, so its
  // order is the order of the bytes.
  void fields(auto& io) { io.number(from).text(words); }
};
constexpr Message<Chat, Chat> CHAT{7}, FAREWELL{8};
constexpr int UNKNOWN = 9;

// A socket connected to a pipe, whose other end the test controls.
struct PipedSocket : Owner {
  Socket socket;
  std::unique_ptr<Transport> server;
  std::vector<bool> results;
  std::vector<std::string> words;

  PipedSocket() {
    socket.setTransport([this](const std::string&, int) {
      auto [client, other] = pipeTransport();
      server = std::move(other);
      // client is a structured binding, which a return does not move by itself, and a unique_ptr
      // cannot be copied.
      return std::move(client);
    });
    socket.on(CHAT, [this](Chat& chat) { words.push_back(chat.words); });
    connect();
  }
  void connect() {
    socket.connect("server", 1, *this, [this](bool open) { results.push_back(open); });
  }
  static std::string chat(std::string words) {
    ByteWriter out;
    out.record(Chat{1, std::move(words)});
    return out.take();
  }
};
}  // namespace

TEST(Socket, TheSameMessageIsNotSentAgainBeforeItsAnswer) {
  PipedSocket one;
  one.socket.step();
  // Tries to send and checks that bytes reached the server exactly when sendOnce() says so.
  // receive() also empties the pipe for the next try.
  auto leaves = [&](const char* words) {
    bool sent = one.socket.sendOnce(MessageCutter::wrap(FAREWELL, words), {CHAT});
    EXPECT_EQ(sent, !one.server->receive().empty());
    return sent;
  };
  EXPECT_TRUE(leaves("a small pill"));
  EXPECT_FALSE(leaves("a small pill"));
  EXPECT_TRUE(leaves("a large pill"));
  EXPECT_TRUE(one.socket.isAwaiting(CHAT));
  EXPECT_FALSE(one.socket.isAwaiting(FAREWELL));
  one.socket.deliver(CHAT, PipedSocket::chat("done"));
  EXPECT_TRUE(leaves("a small pill"));
  one.socket.endWaits();
  EXPECT_TRUE(leaves("a small pill"));
  one.connect();  // a new connection forgets the answers that the old one waited for
  one.socket.step();
  EXPECT_TRUE(leaves("a small pill"));
}

TEST(Socket, TheWaitForAnAnswerGoesOnWhileTheConnectionIsSilent) {
  struct Tunnel : Transport {
    State state() override { return State::Open; }
    void send(std::string_view bytes) override { waiting += bytes.size(); }
    std::string receive() override { return ""; }
    void close() override {}
    size_t unacknowledgedBytes() override { return waiting; }
    int64_t silenceMs() override { return silent; }
    size_t waiting = 0;
    int64_t silent = 0;
  };
  PipedSocket one;
  // Points to the line that the socket owns, so it must not be used after that line is replaced.
  Tunnel* tunnel = nullptr;
  one.socket.setTransport([&](auto&, int) {
    auto line = std::make_unique<Tunnel>();
    tunnel = line.get();
    return line;
  });
  one.connect();
  one.socket.step();
  auto buys = [&] { return one.socket.sendOnce(MessageCutter::wrap(FAREWELL, "a pill"), {CHAT}); };
  auto pass = [&](int64_t ms) {
    delayNextFrame(ms);
    one.socket.step();
  };
  EXPECT_TRUE(buys());
  pass(9000);
  one.socket.endWaits();  // this answer must belong to another message, because "a pill" has not reached the server yet
  EXPECT_FALSE(buys());
  // The server now has everything. The wait for an answer starts here, not at the sending 9 s ago.
  tunnel->waiting = 0;
  pass(0);
  EXPECT_FALSE(buys()) << "the message has only just reached the server";
  tunnel->silent = 4000;
  pass(4000);
  EXPECT_FALSE(buys()) << "the answer may be delayed, because the connection is silent";
  tunnel->silent = 0;
  // The line was last silent at the step before, so the wait ends 3000 ms after that, although
  // 7000 ms have passed since the message arrived.
  pass(3000);
  EXPECT_TRUE(one.socket.wasRecentlySilent());
  EXPECT_TRUE(buys()) << "the wait ends 3 s after the connection was last silent";

  auto leaves = [&](const char* words) {
    size_t before = tunnel->waiting;
    one.socket.sendBytes(CHAT, words);
    return tunnel->waiting > before;
  };
  EXPECT_TRUE(leaves("use it"));
  EXPECT_TRUE(leaves("use it"));
  tunnel->silent = 1000;
  EXPECT_FALSE(leaves("use it")) << "players tap again when nothing happens";
  // While the line is silent, a message is dropped if it equals the one sent just before. With
  // another one in between, the same words leave again.
  EXPECT_TRUE(leaves("take it off"));
  EXPECT_TRUE(leaves("use it"));
}

TEST(Socket, DeliversAllReceivedMessagesBeforeItCloses) {
  PipedSocket one;
  EXPECT_TRUE(one.results.empty());  // the callback is never called inside connect()
  one.socket.step();
  EXPECT_EQ(one.results, std::vector{true});
  std::string bytes = MessageCutter::wrap(CHAT, one.chat("a")) + MessageCutter::wrap(CHAT, one.chat("bye"));
  one.server->send(bytes.substr(0, bytes.size() - 1));  // cut in the middle of a message
  one.socket.step();
  EXPECT_EQ(one.words, std::vector<std::string>{"a"});
  one.server->send(bytes.substr(bytes.size() - 1));
  // The last byte completes the second message in the same step() that finds the line closed, so
  // reading has to come before closing.
  one.server->close();
  EXPECT_TRUE(one.socket.isConnected());
  one.socket.step();
  EXPECT_EQ(one.words.back(), "bye");
  EXPECT_FALSE(one.socket.isConnected());
  one.socket.send(CHAT, {});  // ignored, because the socket is closed
  EXPECT_EQ(one.results.size(), 1u);
}

TEST(Socket, ABrokenOrUnknownMessageChangesNothingAndIsLogged) {
  LogCapture log;
  PipedSocket one;
  std::string whole = one.chat("whole");
  // With one byte missing the handler is not called at all, while one byte too many is logged and
  // the message still counts.
  one.socket.deliver(CHAT, whole.substr(0, whole.size() - 1));
  EXPECT_TRUE(one.words.empty());
  EXPECT_TRUE(log.has("message 7 is cut off"));
  one.socket.deliver(CHAT, whole + "x");
  EXPECT_EQ(one.words, std::vector<std::string>{"whole"});
  EXPECT_TRUE(log.has("message 7 has 1 bytes more"));
  one.socket.deliver(UNKNOWN, "");
  one.socket.deliver(UNKNOWN, "");
  EXPECT_EQ(log.count("message 9"), 1);
}

TEST(Socket, ASecondHandlerIsLogged) {
  LogCapture log;
  PipedSocket one;
  EXPECT_TRUE(log.lines().empty());
  one.socket.on(CHAT, [](Chat&) {});
  EXPECT_TRUE(log.has("message 7 has a second handler"));
}

TEST(Socket, AMessageWithTooManyEntriesIsNotApplied) {
  struct Chats {
    std::vector<Chat> lines;
    void fields(ByteReader& io) { io.list<int32_t>(lines); }
  };
  Socket socket;
  size_t applied = 0;
  socket.on(ServerMessage<Chats>(CHAT), [&](Chats& chats) { applied += chats.lines.size(); });
  // If the second message were applied too, even in part, the sum would exceed 500.
  for (size_t count : {500, 50000}) socket.deliver(CHAT, ByteWriter().list<int32_t>(std::vector<Chat>(count)).take());
  EXPECT_EQ(applied, 500u);
}

TEST(Socket, AnImpossibleLengthClosesTheConnection) {
  LogCapture log;
  // 3 is too short, 1048577 is one above 2 to the 20th, and the largest 32-bit number would wrap
  // round if anything were added to it. The 100 bytes that follow are too few for the two large
  // lengths, so the socket must close without waiting for the rest.
  for (uint32_t length : {3u, (1u << 20) + 1, 0xFFFFFFFFu}) {
    PipedSocket one;
    one.socket.step();
    ByteWriter bad;
    bad.uint32(length).raw(std::string(100, 'x'));
    one.server->send(MessageCutter::wrap(CHAT, one.chat("before")) + bad.bytes());
    one.socket.step();
    EXPECT_EQ(one.words.size(), 1u) << length;
    EXPECT_FALSE(one.socket.isConnected());
  }
}

TEST(Socket, AHandlerMayCloseOrConnectAnew) {
  PipedSocket one;
  // Runs inside step(), while the bytes of the old line are being handled. The CHAT behind
  // FAREWELL must be dropped, and the new line opens at the next step().
  one.socket.on(FAREWELL, [&](Chat&) { one.connect(); });
  one.socket.step();
  one.server->send(MessageCutter::wrap(FAREWELL, one.chat("")) + MessageCutter::wrap(CHAT, one.chat("of the old connection")));
  one.socket.step();
  EXPECT_FALSE(one.socket.isConnected());
  one.socket.step();
  EXPECT_TRUE(one.socket.isConnected());
  one.socket.step();
  EXPECT_TRUE(one.words.empty());
  one.connect();
  one.connect();  // drops the previous attempt without calling its callback
  one.socket.step();
  // One result comes from the first connection, one from the handler's and one from the last of
  // the two attempts.
  EXPECT_EQ(one.results.size(), 3u);
}

TEST(Socket, TalksOverRealTcp) {
  std::string big(700000, 'x');
  auto echo = std::make_unique<WebServer>([&](int peer) {  // sends every byte back, then closes the connection
    size_t bytesLeft = MessageCutter::wrap(CHAT, big).size();
    char buffer[4096];
    while (bytesLeft > 0) {
      ssize_t count = recv(peer, buffer, sizeof buffer, 0);
      if (count <= 0) return;
      for (ssize_t sent = 0; sent < count;) sent += send(peer, buffer + sent, static_cast<size_t>(count - sent), 0);
      bytesLeft -= static_cast<size_t>(count);
    }
  });
  int port = echo->port();

  Socket client;
  Owner owner;
  std::string received;
  std::vector<bool> results;
  auto until = [&](auto reached) {
    for (int i = 0; i < 5000 && !reached(); ++i) {
      client.step();
      usleep(1000);
    }
    return reached();
  };
  client.onBytes(CHAT, [&](ByteReader& in) { received = std::string(in.bytesLeft(), 'x'); });
  client.connect("localhost", port, owner, [&](bool open) { results.push_back(open); });
  EXPECT_TRUE(until([&] { return client.isConnected(); }));
  client.sendBytes(CHAT, big);
  EXPECT_TRUE(until([&] { return !client.isConnected(); }));
  EXPECT_EQ(received.size(), big.size());
  echo.reset();

  client.connect("127.0.0.1", port, owner, [&](bool open) { results.push_back(open); });  // nobody listens there now
  EXPECT_TRUE(until([&] { return results.size() == 2; }));
  client.connect("no-such-host.invalid", port, owner, [&](bool open) { results.push_back(open); });
  EXPECT_TRUE(until([&] { return results.size() == 3; }));
  EXPECT_EQ(results, (std::vector{true, false, false}));
}

TEST(Socket, AnAddressThatDoesNotAnswerDelaysTheConnectionOnlyBriefly) {
  // Waits for a byte or the end of the connection, so the server does not hang up before the state
  // is checked.
  WebServer alive([](int peer) {
    char byte;
    recv(peer, &byte, 1, 0);
  });
  sockaddr_in6 place{};
  place.sin6_family = AF_INET6;
  place.sin6_port = htons(static_cast<uint16_t>(alive.port()));
  place.sin6_addr = in6addr_loopback;
  int waiting[3];  // these fill the queue of the IPv6 address, so that it answers nobody else
  for (int& one : waiting) one = socket(AF_INET6, SOCK_STREAM | SOCK_NONBLOCK, 0);
  bind(waiting[0], reinterpret_cast<sockaddr*>(&place), sizeof place);
  listen(waiting[0], 0);
  // The sockets do not block; otherwise a connect() to the full queue would hold up the test here.
  for (int i : {1, 2}) connect(waiting[i], reinterpret_cast<sockaddr*>(&place), sizeof place);

  auto line = tcpTransport("localhost", alive.port());
  // localhost may give the IPv6 address first, and the line then has to reach the server through
  // another address at the same port.
  for (int ms = 0; ms < 5000 && line->state() == Transport::State::Connecting; ++ms) usleep(1000);
  EXPECT_EQ(line->state(), Transport::State::Open);
  line.reset();
  for (int one : waiting) close(one);
}
