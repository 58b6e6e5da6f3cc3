/*
 * Holds the votes in which team-mates agree to enter a dungeon together. A vote starts from a
 * leader's request or from other code through start(), and is stored under the leader's id.
 * Answers from players, bots and agree() meet in countAnswer(), which cancels the vote at the
 * first refusal and enters the dungeon at the last agreement. Either end erases the vote, so
 * references into it must not be used afterwards.
 */
#include "sandbox/copies/entry_votes.h"

#include "data/static/copies/copy_template.h"
#include "engine/base/text.h"
#include "sandbox/fight/boss_marks.h"
#include "sandbox/team/teams.h"

namespace sandbox {

EntryVotes::EntryVotes(World& theWorld) : Feature(theWorld) {
  on(MessageType::COPY_ENTER_APPLY, &EntryVotes::apply);
  on(MessageType::COPY_ENTER_AGREE, &EntryVotes::answer);
}

void EntryVotes::apply(Player& leader, const CopyEnterApplyRequest& request) {
  auto* team = world.feature<Teams>().findTeam(leader.id);
  auto* copy = allTemplates::copyTemplateList->getTemplate(request.copyId);
  if (!team || !copy || !copy->isTeamCopy())
    return world.reportInvalidRequest(leader, "asks for a vote without a team or a dungeon for one");
  auto mates = team->members;
  std::erase_if(mates, [&](int64_t id) {
    // Ids from FIRST_BOT_ID on belong to bots, which stay in the vote even without a player in the
    // world.
    bool isOffline = id < FIRST_BOT_ID && !world.player(id);
    return id == leader.id || isOffline;
  });
  start(leader, *copy, mates);
}

void EntryVotes::start(Player& leader, const CopyTemplateInfo& copy, const std::vector<int64_t>& mates,
                       const std::vector<int64_t>& agreed) {
  constexpr int64_t BOT_ANSWER_DELAY_MS = 1500;
  // The leader is not among the mates, hence >=. If maxPlayer is 3, two mates may come along, but
  // not three.
  if (std::ssize(mates) >= copy.maxPlayer) return world.refuse(leader, formatText("这个副本最多%s人一起进入", copy.maxPlayer));
  // The question would cover the whole fight.
  auto isFighting = [this](int64_t id) { return id < FIRST_BOT_ID && isFightingBoss(*world.player(id)); };
  auto fighter = std::ranges::find_if(mates, isFighting);
  // When nobody is left to be asked, no question can disturb a fight, so a mate who fights a boss
  // does not prevent the entry.
  bool haveAllAgreed = agreed.size() == mates.size();
  if (!haveAllAgreed && fighter != mates.end()) return world.refuse(leader, world.hero(*fighter)->name + "正与首领交战，稍后再试");
  auto& vote = votes_[leader.id];
  vote = {copy.copyId, world.nowMs, {}};
  CopyEnterApply message{.copyId = copy.copyId, .stage = 1, .leaderNick = leader.hero.name};
  for (int64_t id : mates) {
    vote.states[id] = CopyVote::waiting;
    message.members.push_back({world.hero(id)->server, world.hero(id)->name});
    if (id < FIRST_BOT_ID) continue;
    // The callback keeps ids instead of references, because the vote may have ended by then.
    // countAnswer() ignores an answer to a vote that is gone.
    world.runAfter(BOT_ANSWER_DELAY_MS, [this, leaderId = leader.id, id] { countAnswer(leaderId, id, CopyVote::agrees); });
  }
  sendToVoters(leader.id, MessageType::COPY_ENTER_APPLY, message);
  // Without mates no answer would ever complete the vote, so the leader enters at once.
  if (mates.empty()) enterCopy(leader.id);
  // Counted only after the question has been sent, so that clients know the vote before its
  // answers arrive. The last of these answers may already start the dungeon.
  for (int64_t id : agreed) countAnswer(leader.id, id, CopyVote::agrees);
}

// Heroes can be in a vote that is stored under another id, so this searches all votes instead of
// looking up the key.
std::map<int64_t, EntryVotes::Vote>::iterator EntryVotes::findVote(int64_t heroId) {
  return std::ranges::find_if(votes_, [heroId](auto& vote) { return vote.first == heroId || vote.second.states.contains(heroId); });
}

void EntryVotes::answer(Player& player, const CopyEnterAgreeRequest& request) {
  constexpr int64_t ANSWER_TIMEOUT_MS = 1000 * (CopyEnterApply::ANSWER_SECONDS - 1);  // one second is tolerance
  auto found = findVote(player.id);
  if (found == votes_.end()) return;
  // When time is up, every client refuses by itself, even if its player has agreed. So the reason names the player who has not answered.
  auto& [leaderId, vote] = *found;
  bool hasAgreed = request.answer == CopyVote::agrees;
  // Only a refusal can mean that time is up. If ANSWER_SECONDS were 30, refusals from 29000 ms on
  // would count as such.
  bool isTimeUp = !hasAgreed && world.nowMs - vote.startedAtMs >= ANSWER_TIMEOUT_MS;
  // Names the first mate in order of id who is still waiting. If all mates have answered, the
  // refusal counts as the player's own.
  for (auto [id, state] : vote.states)
    if (isTimeUp && state == CopyVote::waiting) return cancelVote(leaderId, id, "没有回应");
  if (leaderId == player.id) return cancelVote(player.id, player.id);  // the leader can only refuse
  // An agreement is checked on the server first, and can thus become a refusal with its own
  // reason.
  countAnswer(leaderId, player.id, hasAgreed ? checkMember(player, vote.copyId) : CopyVote::refuses);
}

void EntryVotes::agree(int64_t memberId, int copyId) {
  auto vote = findVote(memberId);
  // Unlike answer(), this counts the agreement without checkMember(), so the caller must know that
  // the member can enter.
  if (vote != votes_.end() && vote->second.copyId == copyId) countAnswer(vote->first, memberId, CopyVote::agrees);
}

void EntryVotes::onLogout(Player& player) {
  auto vote = findVote(player.id);
  // One logout ends the vote for everybody, whether the leader or a mate leaves.
  if (vote != votes_.end()) cancelVote(vote->first, player.id);
}

CopyVote::State EntryVotes::checkMember(Player& player, int copyId) {
  auto& copy = *allTemplates::copyTemplateList->getTemplate(copyId);
  // The first hindrance found is the one the team reads: a busy player of too low a level is
  // reported as busy.
  if (copies().runOf(player)) return CopyVote::busy;
  if (player.level < copy.minLevel) return CopyVote::levelTooLow;
  return copies().entriesLeft(player.hero, copy) > 0 ? CopyVote::agrees : CopyVote::noEntryLeft;
}

static std::string refusalText(CopyVote::State state, int copyId) {
  switch (state) {
    case CopyVote::levelTooLow: return formatText("还不到%s级", allTemplates::copyTemplateList->getTemplate(copyId)->minLevel);
    case CopyVote::noEntryLeft: return "今日次数已用完";
    case CopyVote::busy: return "正在副本中";
    default: return "已拒绝";
  }
}

void EntryVotes::countAnswer(int64_t leaderId, int64_t memberId, CopyVote::State state) {
  auto* vote = findIn(votes_, leaderId);
  // Late answers end here, as do those of heroes who are not mates in this vote. The leader has no
  // state, and so is never waited for.
  if (!vote || !vote->states.contains(memberId)) return;
  vote->states[memberId] = state;
  sendAnswer(leaderId, memberId, state);
  if (state != CopyVote::agrees) return cancelVote(leaderId, memberId, refusalText(state, vote->copyId));
  // With the states agrees, agrees and waiting, nothing happens yet; the third agreement opens the
  // dungeon.
  bool haveAllAgreed = std::ranges::all_of(vote->states, [](auto& entry) { return entry.second == CopyVote::agrees; });
  if (haveAllAgreed) enterCopy(leaderId);
}

// Sends a refusal by the leader, because that closes the vote window on every client.
void EntryVotes::cancelVote(int64_t leaderId, int64_t hinderingId, const std::string& reason) {
  // The vote must still exist here, because voters() looks up the recipients in it. That is why it
  // is erased last.
  sendAnswer(leaderId, leaderId, CopyVote::refuses);
  for (auto* player : voters(leaderId)) world.showTip(*player, world.hero(hinderingId)->name + reason + "，本次组队进入已取消");
  votes_.erase(leaderId);
}

void EntryVotes::enterCopy(int64_t leaderId) {
  auto* leader = world.player(leaderId);
  // The vote stays stored until the entry has succeeded, since cancelVote() needs it if the leader
  // is offline or is turned away.
  auto* run = leader ? copies().enter(*leader, votes_.at(leaderId).copyId) : nullptr;
  if (!run) return cancelVote(leaderId, leaderId);  // the leader cannot enter any more
  // The ids are copied before the vote is erased. The mates are then in no vote any more when
  // bringMates() takes them into the run.
  std::vector<int64_t> mates;
  for (auto& [id, state] : votes_.at(leaderId).states) mates.push_back(id);
  votes_.erase(leaderId);
  copies().bringMates(*run, *leader, mates);
}

std::vector<Player*> EntryVotes::voters(int64_t leaderId) {
  auto& states = votes_.at(leaderId).states;
  auto players = world.onlinePlayers();
  // The leader is named separately, because the states hold only the mates.
  std::erase_if(players, [&](auto* player) { return player->id != leaderId && !states.contains(player->id); });
  return players;
}

void EntryVotes::sendAnswer(int64_t leaderId, int64_t heroId, CopyVote::State state) {
  auto& hero = *world.hero(heroId);
  sendToVoters(leaderId, MessageType::COPY_ENTER_AGREE, {state, {hero.server, hero.name}});
}

void Features::addEntryVotes(World& world) { world.feature<EntryVotes>(); }

}  // namespace sandbox
