/*
 * Takes a client from its login to the entry of a hero into the world. login() checks the proof
 * and notes account, server and signature time in the session; create() and select() rely on
 * these, and an empty account means that nobody is logged in. A login without a hero id is
 * answered with the list of heroes, one with an id goes straight on to select(). step() has to set
 * the time before requests are handled.
 */
#include "sandbox/server/accounts.h"

#include "engine/base/text.h"
#include "protocol/name_length.h"
#include "sandbox/map/sight.h"
#include "sandbox/server/secrets.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {
// 2,592,000 seconds. A signature of exactly this age still counts, one second more is too old.
constexpr int64_t MAX_SIGNATURE_AGE_SECONDS = 30 * 24 * 3600;
}

Accounts::Accounts(Store& store, const InjectedFaults& faults, World& world, std::vector<std::unique_ptr<Session>>& sessions)
    : store_(store), faults_(faults), world_(world), sessions_(sessions) {
  requests.on(MessageType::ACCOUNT_LOGIN, [this](Session& session, auto& request) { login(session, request); });
  requests.on(MessageType::ACCOUNT_CREATE, [this](Session& session, auto& request) { create(session, request); });
  requests.on(MessageType::ACCOUNT_SELECT, [this](Session& session, auto& request) { select(session, request.userId); });
}

// A client that has logged in on the web sends a signature as proof. An account without a password needs no signature, because only
// programs on this machine can connect.
bool Accounts::hasProof(const AccountLoginRequest& request) {
  if (request.account.empty()) return false;
  if (!store_.needsPassword(request.account)) return true;
  bool outOfDate = nowMs_ / 1000 - request.time > MAX_SIGNATURE_AGE_SECONDS;
  // The expected signature is made for the time in the request, so the two have to belong
  // together.
  return !outOfDate && secrets::areEqual(request.sign, store_.signature(request.account, request.time));
}

void Accounts::login(Session& session, const AccountLoginRequest& request) {
  if (faults_.refusalCode) return session.closeWithReason(faults_.refusalCode);
  if (!hasProof(request)) return session.closeWithReason(AccountLostConnect::failed);
  // Comes after the checks, so a refused login leaves the account's other sessions alone.
  endOtherSessions(session, request.account);
  if (session.player) world_.removePlayer(*session.player);
  session.account = request.account;
  session.server = request.serverId;
  session.proofTime = request.time;
  if (!request.userId) return sendHeroes(session);
  // select() compares this entry with its own. Storing it beforehand makes them equal, so the
  // session counts as remembering the chat even if the map was empty.
  lastEntries_[request.account] = {request.time, request.userId};  // the client reconnects, and this server may have been restarted
  select(session, request.userId);
}

void Accounts::endOtherSessions(const Session& session, const std::string& account) {
  for (auto& otherSession : sessions_) {
    if (otherSession.get() == &session || otherSession->account != account) continue;
    if (otherSession->player) world_.removePlayer(*otherSession->player);
    // Without an account, create() and select() refuse whatever this session may still request.
    otherSession->account.clear();
    otherSession->closeWithReason(AccountLostConnect::elsewhere);
  }
}

void Accounts::sendHeroes(Session& session) {
  AccountUsreReturn list;
  list.version = faults_.version;
  for (auto* hero : store_.heroes(session.account, session.server)) {
    AccountUsreReturn::Role role;
    role.userId = hero->id;
    role.sex = hero->isMale() ? 1 : 2;
    role.level = hero->level;
    role.userName = hero->account;
    role.nickName = hero->name;
    role.serverId = hero->server;
    role.career = hero->career;
    role.look = world_.sight.look(*hero);
    list.roles.push_back(std::move(role));
  }
  session.send(MessageType::ACCOUNT_USRE_RETURN, list);
}

void Accounts::create(Session& session, const AccountCreateRequest& request) {
  if (session.account.empty()) return session.closeWithReason(AccountLostConnect::failed);
  AccountCreate answer;
  if (!NameLength::isAllowed(utf8::length(request.name))) answer.message = "名字应为2至6个字";
  else if (request.career < 1 || request.career > 6) answer.message = "没有这个职业";
  else if (world_.heroNamed(request.name)) answer.message = "这个名字已经有人用了，换一个吧";
  else {
    int nowSeconds = static_cast<int>(nowMs_ / 1000);
    answer.ok = true;
    // The hero is only stored here. The client gets the id and enters the world with a separate
    // request.
    answer.userId = store_.create(session.account, session.server, request.name, request.career, nowSeconds)->id;
  }
  session.send(MessageType::ACCOUNT_CREATE, answer);
}

void Accounts::select(Session& session, int64_t heroId) {
  auto* hero = store_.hero(heroId);
  // The id comes from the client, so the hero must exist and belong to the account that logged in.
  if (!hero || session.account.empty() || hero->account != session.account) return session.closeWithReason(AccountLostConnect::failed);
  if (session.player) world_.removePlayer(*session.player);
  // As long as it runs, a client logs in with the same signature. It forgets the chat when it enters with another hero.
  std::pair entry{session.proofTime, heroId};
  // Compares with the previous entry while replacing it. After {1000, 7}, the same pair gives
  // true; hero 9 or a new signature time gives false, as does an account's first entry.
  session.remembersChat = std::exchange(lastEntries_[session.account], entry) == entry;
  world_.logIn(session, *hero, faults_.version);
}

}  // namespace sandbox
