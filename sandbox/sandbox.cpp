/*
 * Runs the server in steps. Each step() takes the new time, accepts connections, advances the web
 * part, the accounts and the world, and then answers the requests of every session. A request goes
 * to the accounts first, and to the world only if the accounts don't know it and the session has a
 * player. After that, changes are saved, messages are sent and closed sessions are removed, in
 * this order.
 */
#include "sandbox/sandbox.h"

#include "protocol/companions.h"
#include "protocol/message_type.h"
#include "protocol/system.h"
#include "sandbox/copies/copies.h"

namespace sandbox {

namespace {

constexpr int64_t SAVE_INTERVAL_MS = 1000;  // while there are no answers to send
constexpr int64_t CHECKPOINT_INTERVAL_MS = 5000;
constexpr int64_t MAX_SILENCE_MS = 5 * 60 * 1000;  // until a client is sent away; heartbeats come every 30 s

// Requests that are answered only after the hero has entered the world. Before that, they are ignored without being reported as unknown.
const std::set<int> IGNORED_BEFORE_ENTRY = {MessageType::ACCOUNT_HEARTBEAT, MessageType::FAZHEN_UPDATE, MessageType::LONGHUN_UPDATE,
                                            MessageType::PET_UPDATE,        MessageType::RIDER_UPDATE,  MessageType::GOD_UPDATE,
                                            MessageType::WING_UPDATE,       MessageType::SPRITE_UPDATE};

}  // namespace

// `accounts_` gets a reference to `sessions_`, which is declared after it and not yet constructed,
// so the constructor of Accounts may only keep the reference.
Sandbox::Sandbox(const std::string& database)
    : store(database), world(store, complaints), web(world, injectedFaults), accounts_(store, injectedFaults, world, sessions_) {}

// Players leave while the world, the store and the sessions still exist; the members are destroyed
// only after this body.
Sandbox::~Sandbox() {
  for (auto& session : sessions_) removePlayer(*session);
}

void Sandbox::listen(std::unique_ptr<Listeners> listeners) {
  listeners_ = std::move(listeners);
  web.gamePort = listeners_->game.port();
  web.port = listeners_->web.port();
}

std::unique_ptr<Transport> Sandbox::pipe() {
  auto [client, server] = pipeTransport();
  connect(std::move(server));
  // A structured binding is not moved implicitly on return, and a unique_ptr can't be copied.
  return std::move(client);
}

bool Sandbox::isAwaitingAnybody() { return world.feature<Copies>().isAwaitingAnybody(); }

void Sandbox::connect(std::unique_ptr<Transport> transport) {
  sessions_.push_back(std::make_unique<Session>(std::move(transport), injectedFaults));
}

void Sandbox::acceptConnections() {
  if (!listeners_) return;
  listeners_->game.step([this](auto transport) { connect(std::move(transport)); });
  listeners_->web.step([this](auto transport) { web.accept(std::move(transport)); });
}

void Sandbox::step(int64_t unixMs) {
  nowMs_ = unixMs;
  acceptConnections();
  web.step(nowMs_);
  accounts_.step(nowMs_);
  world.advanceTo(nowMs_);
  for (size_t i = 0; i < sessions_.size(); ++i) stepSession(*sessions_[i]);
  saveAndSend();
  // Comes after the sending, so that a session closed in this step is still flushed before it is
  // destroyed.
  removeClosedSessions();
}

void Sandbox::stepSession(Session& session) {
  session.step(nowMs_);
  int type = 0;
  for (std::string body; session.takeRequest(type, body);) answer(session, type, body);
  // Checked after the loop, so complete requests that came before the broken message are still
  // answered.
  if (session.isBroken()) {
    complaints.add("a message of impossible length");
    session.close();
  }
  if (nowMs_ - session.lastMessageAtMs() > MAX_SILENCE_MS) session.closeWithReason(AccountLostConnect::idle);
}

void Sandbox::removeClosedSessions() {
  auto removedCount = std::erase_if(sessions_, [this](auto& session) {
    if (session->isOpen()) return false;
    removePlayer(*session);
    return true;
  });
  // Only the departure of the last session leads to the save below. Without the count, an empty
  // server would save and checkpoint in every step.
  if (removedCount == 0 || !isEmpty()) return;
  world.save();
  store.checkpoint();  // so that the database file can be copied now
}

// Saves before it sends, so that everything that a client has been told is stored, even if the program crashes.
void Sandbox::saveAndSend() {
  // Unsent messages force a save at once. Otherwise, after a save at 10000 ms, a step at 10400
  // skips it and one at 11000 saves again.
  if (nowMs_ - savedAtMs_ >= SAVE_INTERVAL_MS || std::ranges::any_of(sessions_, &Session::hasUnsentMessages)) {
    savedAtMs_ = nowMs_;
    world.save();
  }
  if (nowMs_ - checkpointAtMs_ >= CHECKPOINT_INTERVAL_MS) {
    checkpointAtMs_ = nowMs_;
    store.checkpoint();
  }
  for (auto& session : sessions_) session->flush();
}

void Sandbox::removePlayer(Session& session) {
  if (session.player) world.removePlayer(*session.player);
}

void Sandbox::answer(Session& session, int type, std::string_view body) {
  if (injectedFaults.unansweredTypes.contains(type)) return;
  using AccountOutcome = Requests<Session>::Outcome;
  using WorldOutcome = Requests<Player>::Outcome;
  auto accountOutcome = accounts_.requests.handle(type, body, session);
  bool isBroken = accountOutcome == AccountOutcome::broken, isKnown = accountOutcome != AccountOutcome::unknown;
  if (!isKnown && session.player) {
    auto worldOutcome = world.handleRequest(*session.player, type, body);
    isBroken = worldOutcome == WorldOutcome::broken;
    isKnown = worldOutcome != WorldOutcome::unknown;
  }
  if (isBroken) complaints.add(messageName(type) + " of another form: " + std::to_string(body.size()) + " bytes");
  if (isBroken || isKnown || IGNORED_BEFORE_ENTRY.contains(type)) return;
  // The set is shared by all sessions, so a type reported before a hero was chosen is not reported
  // again after entry.
  bool isFirstReport = reportedTypes_.insert(type).second;
  if (isFirstReport) complaints.add(messageName(type) + (session.player ? " is not known here" : " before a hero was chosen"));
}

}  // namespace sandbox
