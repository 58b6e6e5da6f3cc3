/*
 * Holds one vote per leader on entering a dungeon as a team. ask() opens it, players reply through
 * answer() and bots through a timer, and count() records each member's state. The first state
 * other than agreement calls the vote off; when all members agree, setOut() takes the team in.
 * Either way the vote is erased, and later answers find nothing to change.
 */
#include "sandbox/copies/votes.h"

#include "data/static/copies/copy_template.h"
#include "engine/base/text.h"
#include "sandbox/team/teams.h"

namespace sandbox {

Votes::Votes(World& theWorld) : Topic(theWorld) {
  on(MessageType::COPY_ENTER_APPLY, &Votes::apply);
  on(MessageType::COPY_ENTER_AGREE, &Votes::answer);
}

void Votes::apply(Player& leader, const CopyEnterApplyRequest& request) {
  auto* team = world.topic<Teams>().teamOf(leader.id);
  auto* copy = allTemplates::copyTemplateList->getTemplate(request.copyId);
  if (!team || !copy || !copy->isTeamCopy()) return world.complain(leader, "asks for a vote without a team or a dungeon for one");
  auto mates = team->members;
  // Members who are offline could never answer, so they are left out. Ids from FIRST_BOT on are
  // bots and stay.
  std::erase_if(mates, [&](int64_t id) { return id == leader.id || (id < FIRST_BOT && !world.player(id)); });
  ask(leader, *copy, mates);
}

void Votes::ask(Player& leader, const CopyTemplateInfo& copy, const std::vector<int64_t>& mates) {
  constexpr int64_t BOTS_THINK = 1500;  // ms
  // The leader isn't among the mates but takes a place too: with a maximum of 3, two mates pass
  // and three are refused.
  if (std::ssize(mates) >= copy.maxPlayer) return world.refuse(leader, filled("这个副本最多%s人一起进入", copy.maxPlayer));
  // The leader has no entry in the states, since asking counts as agreeing. An earlier vote by the
  // same leader is replaced.
  auto& vote = votes_[leader.id] = {copy.copyId, world.now, {}};
  CopyEnterApply message{.copyId = copy.copyId, .stage = 1, .leaderNick = leader.hero.name};
  for (int64_t id : mates) {
    vote.states[id] = CopyVote::waiting;
    message.members.push_back({world.hero(id)->server, world.hero(id)->name});
    // Carries ids only, because the vote may be over by then. count() looks it up again.
    if (id >= FIRST_BOT) world.after(BOTS_THINK, [=, this, from = leader.id] { count(from, id, CopyVote::agrees); });
  }
  // Must follow the loop, as voters() finds the recipients through the stored states.
  tell(leader.id, MessageType::COPY_ENTER_APPLY, message);
  // Without mates no answer will ever reach count(), so the leader sets out at once.
  if (mates.empty()) setOut(leader.id);
}

std::map<int64_t, Votes::Vote>::iterator Votes::voteOf(int64_t heroId) {
  return std::ranges::find_if(votes_, [heroId](auto& vote) { return vote.first == heroId || vote.second.states.contains(heroId); });
}

void Votes::answer(Player& player, const CopyEnterAgreeRequest& request) {
  constexpr int64_t PANELS_REFUSE_AFTER = 29'000;  // ms; the clients refuse after 30 s, and one second is tolerance
  auto found = voteOf(player.id);
  if (found == votes_.end()) return;
  // When time is up, every client refuses by itself, even if its player has agreed. So the reason names the player who has not answered.
  bool timeUp = request.answer != CopyVote::agrees && world.now - found->second.askedAt >= PANELS_REFUSE_AFTER;
  // If one member has agreed and another is still waiting, the first automatic refusal may come
  // from the one who agreed, yet the waiting one is named. callOff() erases the map that this loop
  // walks, so the loop must end there.
  for (auto [id, state] : found->second.states)
    if (timeUp && state == CopyVote::waiting) return callOff(found->first, id, "没有回应");
  if (found->first == player.id) return callOff(player.id, player.id);  // the leader can only refuse
  // An agreement is checked first: a member who is willing but can't enter is counted with the
  // obstacle as state, which ends the vote.
  count(found->first, player.id, request.answer == CopyVote::agrees ? fitness(player, found->second.copyId) : CopyVote::refuses);
}

void Votes::loggedOut(Player& player) {
  if (auto found = voteOf(player.id); found != votes_.end()) callOff(found->first, player.id);
}

// The first obstacle found is the one reported, so a member who is in a dungeon and also below the
// level counts as busy.
int Votes::fitness(Player& player, int copyId) {
  auto& copy = *allTemplates::copyTemplateList->getTemplate(copyId);
  if (copies().runOf(player)) return CopyVote::busy;
  if (player.level < copy.minLevel) return CopyVote::levelTooLow;
  return copies().entriesLeft(player.hero, copy) > 0 ? CopyVote::agrees : CopyVote::noEntryLeft;
}

static std::string reason(int state, int copyId) {
  switch (state) {
    case CopyVote::levelTooLow: return filled("还不到%s级", allTemplates::copyTemplateList->getTemplate(copyId)->minLevel);
    case CopyVote::noEntryLeft: return "今日次数已用完";
    case CopyVote::busy: return "正在副本中";
    default: return "已拒绝";
  }
}

void Votes::count(int64_t leaderId, int64_t memberId, int state) {
  auto found = votes_.find(leaderId);
  if (found == votes_.end() || !found->second.states.contains(memberId)) return;
  auto& states = found->second.states;
  states[memberId] = state;
  // Comes before the outcome, because callOff() and setOut() erase the vote that voters() needs to
  // find the recipients.
  tellAnswer(leaderId, memberId, state);
  if (state != CopyVote::agrees) callOff(leaderId, memberId, reason(state, found->second.copyId));
  else if (std::ranges::all_of(states, [](auto& one) { return one.second == CopyVote::agrees; })) setOut(leaderId);
}

// Sends a refusal by the leader, because that closes the vote window on every client.
void Votes::callOff(int64_t leaderId, int64_t whoStays, const std::string& why) {
  // Both messages go out while the vote still exists. Erasing it first would make the lookup in
  // voters() throw.
  tellAnswer(leaderId, leaderId, CopyVote::refuses);
  for (auto* player : voters(leaderId)) world.tip(*player, world.hero(whoStays)->name + why + "，本次组队进入已取消");
  votes_.erase(leaderId);
}

void Votes::setOut(int64_t leaderId) {
  auto* leader = world.player(leaderId);
  // The leader enters first, since the mates are brought into the leader's run. An offline leader
  // or a refused entry gives null and calls the vote off.
  auto* run = leader ? copies().enter(*leader, votes_.at(leaderId).copyId) : nullptr;
  if (!run) return callOff(leaderId, leaderId);  // the leader cannot enter any more
  std::vector<int64_t> mates;
  // Every member has agreed by now, so all ids are taken. They are copied because the vote is
  // erased before the mates are brought along.
  for (auto& [id, state] : votes_.at(leaderId).states) mates.push_back(id);
  votes_.erase(leaderId);
  copies().bringAlong(*run, *leader, mates);
}

// The leader and those members who are among world.people(). The vote must still exist.
std::vector<Player*> Votes::voters(int64_t leaderId) {
  auto people = world.people();
  std::erase_if(people, [&](auto* one) { return one->id != leaderId && !votes_.at(leaderId).states.contains(one->id); });
  return people;
}

void Votes::tellAnswer(int64_t leaderId, int64_t heroId, int state) {
  auto& hero = *world.hero(heroId);
  tell(leaderId, MessageType::COPY_ENTER_AGREE, CopyEnterAgree{state, {hero.server, hero.name}});
}

template class Listed<Votes>;

}  // namespace sandbox
