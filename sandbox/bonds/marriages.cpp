#include "sandbox/bonds/marriages.h"

#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/bond_templates.h"
#include "data/static/people/bond_wheel.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/child/children.h"
#include "sandbox/friends/friends.h"
#include "sandbox/map/sight.h"

namespace sandbox {

constexpr int64_t BLUSHING = 2000;  // ms until a bot accepts a proposal
constexpr int TRIAL_INTIMACY = 30'000, TRIAL_KNOTS = 99;

Marriages::Marriages(World& theWorld) : Topic(theWorld) {
  on(MessageType::MARRY_REQUEST, &Marriages::propose);
  on(MessageType::MARRY_REPLEY, &Marriages::answer);
  on(MessageType::MARRY_DIVORCE, &Marriages::divorce);
  on(MessageType::LR_UP_LEVEL, &Marriages::raiseBond);
  on(MessageType::PEISHI_UPGRAD, &Marriages::raiseAccessory);
  world.topic<SmallTalk>().cues["求婚"] = [this](const Hero& bot, const Player& player) {
    constexpr int GRADE = 2;
    if (obstacle(bot, player.id, GRADE) != MarryResult::sent) return "我们还是做朋友吧。";
    ask(bot, player.id, GRADE);
    return "戒指早就备好了，你愿意吗？";
  };
}

void Marriages::equipForTrial(Player& player) {
  bonds_[player.id].intimacy = TRIAL_INTIMACY;
  if (auto* first = allTemplates::peiShiTemplateList->getTemplate(1)) world.give(player, {{first->needItemId(), TRIAL_KNOTS}});
}

void Marriages::loggedIn(Player& player) {
  auto& bond = bonds_.read(player.id);
  tell(player);
  player.send(MessageType::QINMIDU_CHANGE, PlayerValueRecord{bond.intimacy});
  PeiShiUpdate update;
  for (auto [id, level] : bond.accessories) update.accessories.push_back({id, level});
  player.send(MessageType::PEISHI_UPDATE, update);
}

void Marriages::did(Player& player, const Deed& deed) {
  if (deed.kind == MessageType::CHANGE_NAME && partnerOf(player.id) < FIRST_BOT) changed(partnerOf(player.id));
}

void Marriages::addPowers(const Hero& hero, Attributes& sum) {
  auto& bond = bonds_.read(hero.id);
  auto* ring = allTemplates::marryTemplateList->getTemplate(bond.grade);
  if (!ring) return;
  sum.add(ring->propertys);
  sum.add(BondWheel::totals(bond.level));
  for (auto [id, level] : bond.accessories)
    if (auto* row = allTemplates::peiShiTemplateList->getTemplate(id)) sum.add(row->propertys, level);
}

void Marriages::appear(const Player& player, Appearance& seen) {
  auto* partner = partnerOf(player.id) ? world.hero(partnerOf(player.id)) : nullptr;
  seen.married = partner != nullptr;
  if (partner) seen.partner = {partner->id, partner->name};
}

void Marriages::tell(Player& player) {
  auto& bond = bonds_.read(player.id);
  auto* partner = bond.partner ? world.hero(bond.partner) : nullptr;
  player.send(MessageType::MARRY_INFOUPDATE, MarryInfoUpdate{bond.partner, partner ? partner->name : "", bond.grade, bond.level});
}

void Marriages::changed(int64_t heroId) {
  auto* player = world.player(heroId);
  if (!player) return;
  tell(*player);
  world.refresh(*player);
}

void Marriages::addIntimacy(int64_t heroId, int points) {
  int intimacy = bonds_[heroId].intimacy += points;
  if (auto* player = world.player(heroId)) player->send(MessageType::QINMIDU_CHANGE, PlayerValueRecord{intimacy});
}

int Marriages::priceOf(const Hero& from, int64_t to, int grade) {
  int price = allTemplates::marryTemplateList->getTemplate(grade)->cost(isSeasonOfLove(from, world.today()));
  auto proposal = proposals_.find({from.id, to});
  return proposal == proposals_.end() ? price : std::min(price, proposal->second.price);
}

MarryResult::Code Marriages::obstacle(const Hero& from, int64_t to, int grade) {
  auto& friends = world.topic<Friends>();
  auto* other = world.hero(to);
  if (!allTemplates::marryTemplateList->getTemplate(grade)) return MarryResult::lapsed;
  if (!other || !friends.areFriends(from.id, to)) return MarryResult::noFriend;
  if (!friends.isOnline(to) || !friends.isOnline(from.id)) return MarryResult::offline;
  if (partnerOf(from.id)) return MarryResult::married;
  if (partnerOf(to)) return MarryResult::taken;
  if (from.sex() == other->sex()) return MarryResult::sameSex;
  if (std::min(from.level, other->level) < NewModuleLevelConfig::lirevanLevel) return MarryResult::tooLow;
  return from.isBot() || from.gold >= priceOf(from, to, grade) ? MarryResult::sent : MarryResult::noGold;
}

void Marriages::propose(Player& player, const MarryRequest& request) {
  if (proposals_.contains({player.id, request.userId})) return world.refuse(player, "对方还在考虑你的求婚");
  if (!world.topic<Friends>().mayTreat(player, request.userId)) return;
  auto code = obstacle(player.hero, request.userId, request.grade);
  player.send(MessageType::MARRY_REQUEST, MarryResult{code});
  if (code == MarryResult::sent) ask(player.hero, request.userId, request.grade);
  else world.refuse(player);
}

void Marriages::ask(const Hero& from, int64_t to, int grade) {
  int price = priceOf(from, to, grade);
  proposals_[{from.id, to}] = {grade, price};
  if (to >= FIRST_BOT) world.after(BLUSHING, [this, id = from.id, to] { accept(id, to); });
  else showNextProposal(to);
}

// Shows one proposal after the other to a player who has received several.
void Marriages::showNextProposal(int64_t to) {
  if (to >= FIRST_BOT) return;
  auto asksHer = [to](auto& entry) { return entry.first.second == to; };
  if (std::ranges::any_of(proposals_, [&](auto& entry) { return asksHer(entry) && entry.second.shown; })) return;
  auto next = std::ranges::find_if(proposals_, asksHer);
  if (next == proposals_.end()) return;
  auto& proposer = *world.hero(next->first.first);
  auto& proposal = next->second;
  if (auto code = obstacle(proposer, to, proposal.grade); code != MarryResult::sent) return decline(proposer.id, to, code);
  proposal.shown = true;
  world.player(to)->send(MessageType::MARRY_REPLEY, MarryProposalRecord{{proposer.id, proposal.grade, proposer.name}});
}

// A proposal lapses when the asked player logs out. It has no time limit, because the client would keep the lapsed proposal's window
// open, and that window blocks the next proposal.
void Marriages::loggedOut(Player& player) {
  for (auto entry = proposals_.begin(); entry != proposals_.end();) {
    auto [from, to] = entry->first;
    entry = to == player.id ? proposals_.erase(entry) : std::next(entry);
    if (to == player.id) tellSuitor(from, to, MarryResult::offline);
  }
}

void Marriages::tellSuitor(int64_t from, int64_t to, MarryResult::Code why) {
  if (auto* player = world.player(from)) player->send(MessageType::MARRY_REQUEST, MarryResult{why});
  else if (from < FIRST_BOT) world.mail(from, {"求婚未成", "你离线期间，你对" + world.hero(to)->name + "的求婚已经失效。", {}});
}

void Marriages::decline(int64_t from, int64_t to, MarryResult::Code why) {
  proposals_.erase({from, to});
  tellSuitor(from, to, why);
  showNextProposal(to);
}

void Marriages::answer(Player& player, const MarryAnswer& answer) {
  if (!proposals_.contains({answer.userId, player.id}))
    // No message if the two are already married: they had proposed to each other, and the other player accepted first.
    world.refuse(player, partnerOf(player.id) == answer.userId ? "" : "这次求婚已经失效");
  else if (answer.accept) accept(answer.userId, player.id);
  else decline(answer.userId, player.id, MarryResult::refused);
}

// Marries the two heroes. The proposer pays for the ring now, not with the proposal.
void Marriages::accept(int64_t from, int64_t to) {
  auto* proposer = world.hero(from);
  int grade = proposals_[{from, to}].grade;
  if (auto code = obstacle(*proposer, to, grade); code != MarryResult::sent) {
    if (auto* asked = world.player(to)) world.refuse(*asked, "这次求婚已经失效");
    return decline(from, to, code);
  }
  int price = priceOf(*proposer, to, grade);
  proposals_.erase({from, to});
  if (!proposer->isBot() && !world.pay(*world.player(from), {gold(price)})) return;
  for (auto [own, other] : {std::pair{from, to}, {to, from}}) {
    if (own >= FIRST_BOT) continue;
    bonds_[own].partner = other;
    bonds_[own].grade = std::max(bonds_[own].grade, grade);
    changed(own);
    auto& children = world.topic<Children>();  // the stage of the child companion depends on the ring
    if (auto* parent = world.player(own); parent && children.of(*parent).child.level > 0) children.changed(*parent);
  }
  world.talk.announce({.code = NoticeCode::marryNotice, .name = proposer->name, .second = world.hero(to)->name, .kind = grade});
  proposals_.erase({to, from});
  auto comesTooLate = [this](auto& entry) { return partnerOf(entry.first.second) != 0; };
  for (auto late = proposals_.begin(); (late = std::ranges::find_if(proposals_, comesTooLate)) != proposals_.end();)
    decline(late->first.first, late->first.second, MarryResult::taken);
}

void Marriages::divorce(Player& player) {
  int64_t partner = partnerOf(player.id);
  if (!partner) return world.refuse(player, "你还没有伴侣");
  for (int64_t id : {player.id, partner}) {
    bonds_[id].partner = 0;
    changed(id);
    if (auto* one = world.player(id)) one->send(MessageType::MARRY_DIVORCE, MarryDivorce{});
  }
  if (!world.player(partner)) world.mail(partner, {"姻缘已解除", player.hero.name + "与你解除了姻缘。", {}});
  if (auto* other = world.hero(partner))
    world.talk.announce({.code = NoticeCode::marryBreak, .name = player.hero.name, .second = other->name});
}

void Marriages::raiseBond(Player& player) {
  constexpr int LEVELS_A_STAGE = BondWheel::NODES * BondWheel::LAPS_A_STAGE;
  auto& bond = bonds_[player.id];
  if (bond.grade == 0) return world.refuse(player, "结婚后才能提升情缘");
  if (!BondWheel::canRise(bond.level, bond.intimacy)) return world.refuse(player, "亲密度不足或情缘已满级");
  addIntimacy(player.id, -BondWheel::cost(bond.level++));
  changed(player.id);
  if (bond.level % LEVELS_A_STAGE == 0)
    world.talk.announce({.code = NoticeCode::lirevanUpLevel, .name = player.hero.name, .value = bond.level});
}

void Marriages::raiseAccessory(Player& player, const PeiShiRequest& request) {
  auto& bond = bonds_[player.id];
  auto* row = allTemplates::peiShiTemplateList->getTemplate(request.id);
  if (!row || bond.level <= row->needLirevanLevel) return world.refuse(player, "这件佩饰尚未开启");
  if (bond.accessories[row->id] >= PeiShiTemplateList::peiShiMaxLevel) return world.refuse(player, "这件佩饰已满级");
  if (bond.intimacy < row->needQinmiCount) return world.refuse(player, "亲密度不足");
  if (!world.pay(player, {{row->needItemId(), row->needItemCount()}})) return;
  addIntimacy(player.id, -row->needQinmiCount);
  player.send(MessageType::PEISHI_UPDATE, PeiShiUpdate{{{row->id, ++bond.accessories[row->id]}}});
  world.refresh(player);
}

template class Listed<Marriages>;

}  // namespace sandbox
