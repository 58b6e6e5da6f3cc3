#include "sandbox/server/accounts.h"

#include "engine/base/text.h"
#include "sandbox/map/sight.h"
#include "sandbox/server/secrets.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {
constexpr int64_t SIGN_DAYS = 30;
}

Accounts::Accounts(Store& store, const Trouble& trouble, World& world, std::vector<std::unique_ptr<Session>>& sessions)
    : store_(store), trouble_(trouble), world_(world), sessions_(sessions) {
  requests.on<AccountLoginRequest>(MessageType::ACCOUNT_LOGIN, [this](Session& from, auto& request) { login(from, request); });
  requests.on<AccountCreateRequest>(MessageType::ACCOUNT_CREATE, [this](Session& from, auto& request) { create(from, request); });
  requests.on<AccountSelectRequest>(MessageType::ACCOUNT_SELECT, [this](Session& from, auto& request) { select(from, request.userId); });
}

// A client that has logged in on the web sends a signature as proof. An account without a password needs no signature, because only
// programs on this machine can connect.
void Accounts::login(Session& session, const AccountLoginRequest& request) {
  if (trouble_.turnAway) return session.turnAway(trouble_.turnAway);
  bool late = now_ / 1000 - request.time > SIGN_DAYS * 24 * 3600;
  auto proven = [&] { return !late && secrets::same(request.sign, store_.signature(request.account, request.time)); };
  if (request.account.empty() || (store_.needsPassword(request.account) && !proven())) return session.turnAway(AccountLostConnect::failed);
  for (auto& other : sessions_)
    if (other.get() != &session && other->account == request.account) {
      if (other->player) world_.leave(*other->player);
      other->account.clear();
      other->turnAway(AccountLostConnect::elsewhere);
    }
  if (session.player) world_.leave(*session.player);
  session.account = request.account;
  session.server = request.serverId;
  if (request.userId) select(session, request.userId);
  else showHeroes(session);
}

void Accounts::showHeroes(Session& session) {
  AccountUsreReturn list;
  list.version = trouble_.version;
  for (auto* kept : store_.heroes(session.account, session.server)) {
    auto& hero = *kept;
    AccountUsreReturn::Role role;
    role.userId = hero.id;
    role.sex = hero.sex() ? 1 : 2;
    role.level = hero.level;
    role.userName = hero.account;
    role.nickName = hero.name;
    role.serverId = hero.server;
    role.career = hero.career;
    role.look = world_.sight.look(hero);
    list.roles.push_back(std::move(role));
  }
  session.send(MessageType::ACCOUNT_USRE_RETURN, list);
}

void Accounts::create(Session& session, const AccountCreateRequest& request) {
  if (session.account.empty()) return session.turnAway(AccountLostConnect::failed);
  AccountCreate answer;
  int length = utf8::length(request.name);
  if (length < 2 || length > 6) answer.message = "名字应为2至6个字";
  else if (request.career < 1 || request.career > 6) answer.message = "没有这个职业";
  else if (world_.heroNamed(request.name)) answer.message = "这个名字已经有人用了，换一个吧";
  else {
    answer.ok = true;
    answer.userId = store_.create(session.account, session.server, request.name, request.career, static_cast<int>(now_ / 1000))->id;
  }
  session.send(MessageType::ACCOUNT_CREATE, answer);
}

void Accounts::select(Session& session, int64_t heroId) {
  auto* hero = store_.hero(heroId);
  if (!hero || session.account.empty() || hero->account != session.account) return session.turnAway(AccountLostConnect::failed);
  if (session.player) world_.leave(*session.player);
  world_.enter(session, *hero, trouble_.version);
}

}  // namespace sandbox
