// Counts the frames that the client itself needs for the login, with a server that answers immediately.
#include "benchmarks/bench.h"
#include "boot/game_scene.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "engine/scene/edit_box.h"
#include "engine/services/services.h"
#include "protocol/account.h"
#include "protocol/world.h"

namespace {

// Plays the server within the client's own frames. When the client connects, it gets one end of a
// pipe and line_ keeps the other, and answer() then serves that end every frame.
class QuickServer : public Owner {
 public:
  QuickServer() {
    serverSocket().setTransport([this](const std::string&, int) {
      auto [client, server] = pipeTransport();
      line_ = std::move(server);
      return std::move(client);
    });
    app().runEveryFrame(*this, [this] {
      answer();
      return true;
    });
  }
  ~QuickServer() {
    // The transport callback holds this object, so it must be removed before the object is gone.
    serverSocket().close();
    serverSocket().setTransport({});
  }
  bool entered = false;  // the client has requested the hero's map

 private:
  void answer() {
    // There is no line until the client connects.
    if (!line_) return;
    requests_.push(line_->receive());
    int type = 0;
    AccountUsreReturn heroes;
    heroes.roles.resize(1);
    // Answers every request that is complete by now within the same frame, so the server adds no
    // waiting of its own between them.
    for (std::string body; requests_.next(type, body);) {
      if (type == MessageType::ACCOUNT_LOGIN) send(MessageType::ACCOUNT_USRE_RETURN, heroes);
      if (type == MessageType::ACCOUNT_SELECT) send(MessageType::LOGIN, {.mapId = 1001});
      if (type == MessageType::MAP_ENTER) entered = true;
    }
  }
  // The identity type keeps the record out of the deduction: Record follows from the message type
  // alone, which allows a braced list such as {.mapId = 1001}.
  template <class Record>
  void send(ServerMessage<Record> type, const std::type_identity_t<Record>& record) {
    line_->send(MessageCutter::wrap(type, ByteWriter().record(record).take()));
  }
  std::unique_ptr<Transport> line_;
  MessageCutter requests_;
};

// Checks the goal before each frame, so a tap that reaches it at once counts 0 frames. A goal that
// is never reached gives 1000. The button must be on the screen already.
int framesFromTapTo(std::string_view button, const std::function<bool()>& reached) {
  finger.tap(*app().scene()->find<Widget>(button));
  int frames = 0;
  for (; !reached() && frames < 1000; ++frames) app().runFrames(1);
  return frames;
}

Bench login("login", [] {
  http::setTestServer(
      [](std::string_view url) { return url.find("url.txt") != url.npos ? "" : R"({"rs": 1, "data": {"user_name": "x_anna"}})"; });
  if (!app().start({.headless = true})) return;
  gameRestart();
  while (!app().scene()->find("quickBtn")) app().runFrames(1);
  app().runFrames(120);  // time for the backgrounds of the next screens to load; a player needs longer than this to type
  {
    // The server must exist before the tap, so that the login connects to its pipe, and it ends
    // with this block, while the app still runs.
    QuickServer server;
    app().scene()->at<EditBox>("accountInput").text("anna");
    app().scene()->at<EditBox>("passwordInput").text("secret");
    printValue("login, from the tap to the heroes", framesFromTapTo("quickBtn", [] { return app().scene()->find("enterBtn"); }), "frames",
               "<10");
    app().runFrames(60);
    printValue("enter, from the tap to the world", framesFromTapTo("enterBtn", [&] { return server.entered; }), "frames", "<5");
  }
  app().stop();
  http::setTestServer({});
});

}  // namespace
