#include "sandbox/sandbox.h"

#include "protocol/companions.h"
#include "protocol/message_type.h"
#include "protocol/system.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

namespace {

constexpr int64_t SAVE_EVERY = 1000;             // ms between two saves while there are no answers to send
constexpr int64_t SETTLE_EVERY = 5000;           // ms between two attempts to write the database's log back into its file
constexpr int64_t MOST_SILENCE = 5 * 60 * 1000;  // ms without a message until a client is sent away; heartbeats come every 30 s

// Requests that are answered only after the hero has entered the world. Before that, they are ignored without being reported as unknown.
const std::set<int> UNHEARD = {MessageType::ACCOUNT_HEARTBEAT, MessageType::FAZHEN_UPDATE, MessageType::LONGHUN_UPDATE,
                               MessageType::PET_UPDATE,        MessageType::RIDER_UPDATE,  MessageType::GOD_UPDATE,
                               MessageType::WING_UPDATE,       MessageType::SPRITE_UPDATE};

}  // namespace

Sandbox::Sandbox(const std::string& database)
    : store(database), world(store, complaints), web(world, trouble), accounts_(store, trouble, world, sessions_) {}

Sandbox::~Sandbox() {
  for (auto& session : sessions_) leave(*session);
}

void Sandbox::listen(std::unique_ptr<Doors> doors) {
  doors_ = std::move(doors);
  web.gamePort = doors_->game.port();
  web.port = doors_->web.port();
}

std::unique_ptr<Transport> Sandbox::pipe() {
  auto [client, server] = pipeTransport();
  connect(std::move(server));
  return std::move(client);
}

bool Sandbox::awaitsAnybody() { return world.topic<Copies>().awaitsAnybody(); }

void Sandbox::connect(std::unique_ptr<Transport> line) { sessions_.push_back(std::make_unique<Session>(std::move(line), trouble)); }

void Sandbox::step(int64_t unixMs) {
  now_ = unixMs;
  if (doors_) {
    doors_->game.step([this](auto line) { connect(std::move(line)); });
    doors_->web.step([this](auto line) { web.visit(std::move(line)); });
  }
  web.step(now_);
  accounts_.step(now_);
  world.step(now_);
  for (size_t i = 0; i < sessions_.size(); ++i) {
    auto& session = *sessions_[i];
    session.step(now_);
    int type = 0;
    for (std::string body; session.next(type, body);) answer(session, type, body);
    if (session.broken()) {
      complaints.add("a message of impossible length");
      session.close();
    }
    if (now_ - session.heardAt() > MOST_SILENCE) session.turnAway(AccountLostConnect::idle);
  }
  saveAndSend();
  auto left = std::erase_if(sessions_, [this](auto& session) {
    if (session->open()) return false;
    leave(*session);
    return true;
  });
  if (left > 0 && empty()) world.save(), store.settle();  // so that the database file can be copied now
}

// Saves before it sends, so that everything that a client has been told is stored, even if the program crashes.
void Sandbox::saveAndSend() {
  if (now_ - savedAt_ >= SAVE_EVERY || std::ranges::any_of(sessions_, &Session::hasAnswers)) {
    savedAt_ = now_;
    world.save();
  }
  if (now_ - settledAt_ >= SETTLE_EVERY) {
    settledAt_ = now_;
    store.settle();
  }
  for (auto& session : sessions_) session->flush();
}

void Sandbox::leave(Session& session) {
  if (session.player) world.leave(*session.player);
}

void Sandbox::answer(Session& session, int type, std::string_view body) {
  if (trouble.unanswered.contains(type)) return;
  using Doors = Requests<Session>::Outcome;
  using Inside = Requests<Player>::Outcome;
  auto outcome = accounts_.requests.take(type, body, session);
  bool broken = outcome == Doors::broken, known = outcome != Doors::unknown;
  if (!known && session.player) {
    auto inside = world.answer(*session.player, type, body);
    broken = inside == Inside::broken, known = inside != Inside::unknown;
  }
  if (broken) complaints.add(messageName(type) + " of another form: " + std::to_string(body.size()) + " bytes");
  else if (!known && !UNHEARD.contains(type) && unknown_.insert(type).second)
    complaints.add(messageName(type) + (session.player ? " is not known here" : " before a hero was chosen"));
}

}  // namespace sandbox
