#include "sandbox/bonds/oaths.h"

#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/bond_templates.h"
#include "data/static/people/bond_wheel.h"
#include "engine/base/text.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/friends/friends.h"
#include "sandbox/map/sight.h"

namespace sandbox {

constexpr int64_t PONDERING = 2000;  // ms until a bot agrees
constexpr int TIME_TO_AGREE = 20;    // seconds
constexpr int GROWTH_A_WATERING = 100, TRIAL_DEW = 200, TRIAL_OATH_VALUE = 5000;
constexpr int SHORTEST_OATH_NAME = 2, LONGEST_OATH_NAME = 6;

Oaths::Oaths(World& theWorld) : Topic(theWorld) {
  on(MessageType::OATH_REQUEST, &Oaths::propose);
  on(MessageType::OATH_REPLAY, &Oaths::answer);
  on(MessageType::OATH_DEVOICE, &Oaths::leave);
  on(MessageType::OATH_UPDATE, &Oaths::raise);
  on(MessageType::TAOYUAN_UPDATE, &Oaths::water);
  on(MessageType::TAOYUAN_PICK, &Oaths::pick);
  on(MessageType::TAOYUAN_INFO, [this](Player& player) { tellGarden(player); });
  world.topic<SmallTalk>().cues["结义"] = [this](const Hero& bot, const Player& player) { return proposeByBot(bot, player); };
}

void Oaths::equipForTrial(Player& player) { world.give(player, {{CategoryType::TAOYUAN_GANLU, TRIAL_DEW}}); }

void Oaths::loggedIn(Player& player) {
  tell(player);
  tellGarden(player);
}

void Oaths::addPowers(const Hero& hero, Attributes& sum) {
  auto& sworn = sworn_.read(hero.id);
  auto* token = allTemplates::oathTemplateList->getTemplate(sworn.grade);
  if (!token) return;
  sum.add(token->propertys);
  sum.add(BondWheel::totals(sworn.level));
}

void Oaths::appear(const Player& player, Appearance& seen) {
  seen.oath = {sworn_.read(player.id).seat, groupOf(player.id).name};
  seen.sworn = seen.oath.position > 0;
}

const Oaths::Group& Oaths::groupOf(int64_t heroId) {
  static const Group none;
  auto& all = groups_.read().byId;
  auto group = all.find(sworn_.read(heroId).group);
  return group == all.end() ? none : group->second;
}

std::vector<int64_t> Oaths::membersWith(int64_t heroId) {
  std::vector<int64_t> ids;
  for (auto& [number, seat] : groupOf(heroId).seats) ids.push_back(seat.heroId);
  return ids;
}

void Oaths::tell(Player& player, bool news) {
  auto& sworn = sworn_.read(player.id);
  player.send(MessageType::OATH_INFO, OathInfoRecord{{sworn.seat, sworn.grade, sworn.level, sworn.value, groupOf(player.id).name}, news});
}

// --- swearing and leaving

OathResult::Code Oaths::obstacle(const Hero& from, const OathRequest& request) {
  auto& friends = world.topic<Friends>();
  auto* token = allTemplates::oathTemplateList->getTemplate(request.grade);
  if (!token) return OathResult::noGrade;
  if (int length = utf8::length(request.name); length < SHORTEST_OATH_NAME || length > LONGEST_OATH_NAME) return OathResult::badName;
  if (std::set{from.id, request.secondId, request.thirdId}.size() < 3) return OathResult::notThree;
  for (int64_t id : {from.id, request.secondId, request.thirdId}) {
    auto* hero = world.hero(id);
    if (!hero || (id != from.id && !from.isBot() && !friends.areFriends(from.id, id))) return OathResult::noFriend;
    if (!friends.isOnline(id)) return OathResult::offline;
    if (sworn_.read(id).seat > 0) return id == from.id ? OathResult::sworn : OathResult::taken;
    if (hero->level < NewModuleLevelConfig::oathLevel) return OathResult::tooLow;
  }
  return from.isBot() || from.gold >= token->price ? OathResult::sent : OathResult::noGold;
}

void Oaths::propose(Player& player, const OathRequest& request) {
  for (int64_t id : {request.secondId, request.thirdId})
    if (!world.topic<Friends>().mayTreat(player, id)) return;
  auto code = proposals_.contains(player.id) ? OathResult::busy : obstacle(player.hero, request);
  player.send(MessageType::OATH_REQUEST, OathResult{code});
  if (code == OathResult::sent) ask(player.hero, request);
  else world.refuse(player);
}

const char* Oaths::proposeByBot(const Hero& bot, const Player& player) {
  for (int64_t third : world.topic<Friends>().of(player.id)) {
    OathRequest request{player.id, third, 1, "桃园三杰"};
    if (third < FIRST_BOT || proposals_.contains(bot.id) || obstacle(bot, request) != OathResult::sent) continue;
    ask(bot, request);
    return "酒已斟满，就等你了！";
  }
  return "时机未到，改日再说吧。";
}

void Oaths::ask(const Hero& from, const OathRequest& request) {
  proposals_[from.id] = {request, {request.secondId, request.thirdId}};
  showNextProposal();
}

// Shows one proposal after the other to a player who has received several.
void Oaths::showNextProposal() {
  auto isAsked = [this](int64_t id) {
    auto concernsHim = [id](auto& entry) {
      auto& [request, waitingFor, lapsesAt] = entry.second;
      return lapsesAt && (request.secondId == id || request.thirdId == id);
    };
    auto* player = id < FIRST_BOT ? world.player(id) : nullptr;
    return player && (world.seconds() < readsUntil_[*player] || std::ranges::any_of(proposals_, concernsHim));
  };
  for (auto& [proposerId, proposal] : proposals_) {
    if (proposal.lapsesAt || isAsked(proposal.request.secondId) || isAsked(proposal.request.thirdId)) continue;
    auto& proposer = *world.hero(proposerId);
    if (auto code = obstacle(proposer, proposal.request); code != OathResult::sent) return fail(proposerId, code);
    proposal.lapsesAt = world.seconds() + TIME_TO_AGREE;
    show(proposer, proposal.request);
  }
}

void Oaths::show(const Hero& from, const OathRequest& request) {
  for (auto [seat, id, otherId] : {std::tuple{2, request.secondId, request.thirdId}, {3, request.thirdId, request.secondId}}) {
    auto& other = *world.hero(otherId);
    OathProposalRecord record{{from.id, from.name, from.career, other.id, other.name, other.career, request.grade, seat, request.name}};
    if (id >= FIRST_BOT) world.after(PONDERING, [this, proposer = from.id, bot = id] { agree(proposer, bot); });
    else world.player(id)->send(MessageType::OATH_REPLAY, record), readsUntil_[*world.player(id)] = world.seconds() + TIME_TO_AGREE;
  }
}

void Oaths::answer(Player& player, const OathAnswer& answer) {
  readsUntil_[player] = 0;
  auto proposal = proposals_.find(answer.proposerId);
  bool asked = proposal != proposals_.end() && proposal->second.waitingFor.contains(player.id);
  if (!asked) world.refuse(player, answer.accept ? "这次结义邀请已经失效" : "");
  else if (answer.accept) agree(answer.proposerId, player.id);
  else fail(answer.proposerId, OathResult::refused);
}

void Oaths::agree(int64_t proposerId, int64_t heroId) {
  auto proposal = proposals_.find(proposerId);
  auto* proposer = world.hero(proposerId);
  if (proposal == proposals_.end() || !proposer) return;
  proposal->second.waitingFor.erase(heroId);
  if (!proposal->second.waitingFor.empty()) return;
  OathRequest request = proposal->second.request;
  if (auto code = obstacle(*proposer, request); code != OathResult::sent) return fail(proposerId, code);
  proposals_.erase(proposal);
  swear(*proposer, request);
}

void Oaths::fail(int64_t proposerId, OathResult::Code why) {
  auto proposal = proposals_.extract(proposerId).mapped();
  if (auto* proposer = world.player(proposerId)) proposer->send(MessageType::OATH_REQUEST, OathResult{why});
  else if (proposerId < FIRST_BOT) world.mail(proposerId, {"结义未成", "你离线期间，你发起的结义没能成行。", {}});
  for (int64_t id : {proposal.request.secondId, proposal.request.thirdId})
    if (auto* agreed = world.player(id); agreed && !proposal.waitingFor.contains(id)) world.tip(*agreed, "这次结义没能成行");
}

void Oaths::everySecond() {
  auto hasLapsed = [this](auto& entry) { return entry.second.lapsesAt && entry.second.lapsesAt <= world.seconds(); };
  if (auto lapsed = std::ranges::find_if(proposals_, hasLapsed); lapsed != proposals_.end()) fail(lapsed->first, OathResult::lapsed);
  showNextProposal();
  if (!std::exchange(fruitsHaveFallen_[0], true)) dropFruits();
}

void Oaths::swear(const Hero& proposer, const OathRequest& request) {
  int price = allTemplates::oathTemplateList->getTemplate(request.grade)->price;
  if (!proposer.isBot() && !world.pay(*world.player(proposer.id), {gold(price)})) return;
  int64_t groupId = ++groups_->lastId;
  auto& group = groups_->byId[groupId] = {request.name, {{1, {proposer.id}}, {2, {request.secondId}}, {3, {request.thirdId}}}};
  for (auto& [number, seat] : group.seats) {
    if (seat.heroId >= FIRST_BOT) continue;
    auto& player = *world.player(seat.heroId);
    auto& sworn = sworn_[player.id];
    if (sworn.grade == 0 && player.hero.onTrial()) sworn.value = TRIAL_OATH_VALUE;
    sworn = {groupId, number, std::max(sworn.grade, request.grade), sworn.level, sworn.value};
    tell(player, true);
    tellGarden(player);
    world.refresh(player);
  }
  world.talk.announce({.code = NoticeCode::oathNotice,
                       .name = proposer.name,
                       .second = world.hero(request.secondId)->name,
                       .third = world.hero(request.thirdId)->name,
                       .kind = request.grade});
}

void Oaths::leave(Player& player) {
  auto members = membersWith(player.id);
  if (members.empty()) return world.refuse(player, "你还没有结义");
  if (!world.pay(player, {copper(OathTemplateInfo::COPPER_TO_LEAVE)})) return;
  if (Goods fruits = takeFruits(player.id); !fruits.empty())
    world.mail(player.id, {"桃园落果", "你离开桃园时，留给你的仙桃已经熟透，请查收。", fruits, true});
  auto [groupId, number] = std::pair(sworn_.read(player.id).group, sworn_.read(player.id).seat);
  auto& seats = groups_->byId[groupId].seats;
  auto left = seats.extract(number);
  release(player.id);
  player.send(MessageType::OATH_DEVOICE);
  tell(player);
  // Another member takes over the contribution, so that the tree does not shrink.
  if (!seats.empty()) seats.begin()->second.contribution += left.mapped().contribution;
  if (std::ranges::all_of(seats, [](auto& seat) { return seat.second.heroId >= FIRST_BOT; })) groups_->byId.erase(groupId);
  else if (seats.size() == 1) endOathOf(seats.begin()->second.heroId);
  else {
    for (auto& [seat, member] : seats) world.inform(member.heroId, "有人退出结义", player.hero.name + "退出了你们的结义");
    beginAnew(groupId);  // the others may have waited only for this player to pick the fruits
  }
  tellGardenToAll(members);
}

void Oaths::release(int64_t heroId) {
  sworn_[heroId].group = sworn_[heroId].seat = 0;
  if (auto* player = world.player(heroId)) world.refresh(*player);
}

// Ends the oath when only one member is left. This member pays nothing for it, and gets the remaining ripe fruits by mail.
void Oaths::endOathOf(int64_t heroId) {
  world.mail(heroId, {"结义已散", "结义的伙伴都已离开，这段结义就此结束。", takeFruits(heroId)});
  groups_->byId.erase(sworn_.read(heroId).group);
  release(heroId);
  if (auto* player = world.player(heroId)) tell(*player, true);
}

void Oaths::addValue(Player& player, int points) {
  sworn_[player.id].value += points;
  tell(player);
}

void Oaths::raise(Player& player) {
  auto& sworn = sworn_[player.id];
  if (sworn.grade == 0) return world.refuse(player, "结义后才能提升");
  if (!BondWheel::canRise(sworn.level, sworn.value)) return world.refuse(player, "情义值不足或已满级");
  addValue(player, -BondWheel::cost(sworn.level++));
  world.refresh(player);
}

// --- the garden

int Oaths::Group::growth() const {
  int sum = 0;
  for (auto& [number, seat] : seats) sum += seat.contribution;
  return sum;
}

void Oaths::tellGarden(Player& player, int type) {
  TaoYuanRecord garden{.taken = sworn_.read(player.id).taken};
  for (auto& [number, seat] : groupOf(player.id).seats)
    if (auto* hero = world.hero(seat.heroId))
      garden.members.push_back({number, hero->career, seat.contribution, hero->id, world.topic<Friends>().isOnline(hero->id), hero->name});
  player.send(type, garden);
}

void Oaths::tellGardenToAll(const std::vector<int64_t>& members) {
  for (int64_t id : members)
    if (auto* member = world.player(id)) tellGarden(*member);
}

void Oaths::water(Player& player) {
  int full = allTemplates::taoYuanTemplateList->fullGrowth();
  if (sworn_.read(player.id).seat == 0) return world.refuse(player, "结义后才能浇灌桃树");
  if (groupOf(player.id).growth() >= full) return world.refuse(player, "桃树已经长成，仙桃都摘下后会重新生长");
  for (int64_t id : membersWith(player.id))
    if (!world.topic<Friends>().mayTreat(player, id)) return;
  if (!world.pay(player, {{CategoryType::TAOYUAN_GANLU, TaoYuanTemplateList::DEW_A_WATERING}})) return;
  auto& group = groups_->byId[sworn_.read(player.id).group];
  for (auto& [number, seat] : group.seats) {
    int share = seat.heroId == player.id ? GROWTH_A_WATERING : seat.heroId >= FIRST_BOT ? GROWTH_A_WATERING / 2 : 0;
    seat.contribution += std::min(share, full - group.growth());
  }
  player.send(MessageType::TAOYUAN_UPDATE);
  addValue(player, GROWTH_A_WATERING);
  tellGardenToAll(membersWith(player.id));
}

void Oaths::pick(Player& player, const TaoYuanPickRequest& request) {
  auto& sworn = sworn_[player.id];
  auto* fruit = allTemplates::taoYuanTemplateList->getTemplate(request.id);
  if (!fruit || sworn.seat == 0 || groupOf(player.id).growth() < fruit->condition) world.refuse(player, "这颗仙桃还没有成熟");
  else if (std::ranges::count(sworn.taken, fruit->id)) world.refuse(player, "这颗仙桃已经摘过了");
  else {
    sworn.taken.push_back(fruit->id);
    world.give(player, goodsOf(fruit->awardList));
    beginAnew(sworn.group);
  }
  tellGarden(player, MessageType::TAOYUAN_PICK);
}

// Returns the ripe fruits that the hero has not picked yet, and marks them as picked.
Goods Oaths::takeFruits(int64_t heroId) {
  Goods goods;
  for (auto& fruit : allTemplates::taoYuanTemplateList->getTemplates()) {
    if (groupOf(heroId).growth() < fruit.condition || std::ranges::count(sworn_.read(heroId).taken, fruit.id)) continue;
    sworn_[heroId].taken.push_back(fruit.id);
    std::ranges::copy(goodsOf(fruit.awardList), std::back_inserter(goods));
  }
  return goods;
}

// At midnight, mails the fruits that are left on full-grown trees, so that nobody waits for a member who never picks any.
void Oaths::dropFruits() {
  for (auto& [groupId, group] : groups_->byId) {
    if (group.growth() < allTemplates::taoYuanTemplateList->fullGrowth()) continue;
    for (auto& [number, seat] : group.seats)
      if (Goods fruits = seat.heroId < FIRST_BOT ? takeFruits(seat.heroId) : Goods{}; !fruits.empty())
        world.mail(seat.heroId, {"桃园落果", "桃树上留给你的仙桃已经熟透落下，请查收。桃树重新开始生长了。", fruits, true});
    beginAnew(groupId);
  }
}

// Lets the tree grow anew, once all human members have picked all fruits.
void Oaths::beginAnew(int64_t groupId) {
  size_t fruits = allTemplates::taoYuanTemplateList->getTemplates().size();
  auto& seats = groups_->byId[groupId].seats;
  for (auto& [number, seat] : seats)
    if (seat.heroId < FIRST_BOT && sworn_.read(seat.heroId).taken.size() < fruits) return;
  for (auto& [number, seat] : seats) {
    seat.contribution = 0;
    if (seat.heroId >= FIRST_BOT) continue;
    sworn_[seat.heroId].taken.clear();
    if (auto* member = world.player(seat.heroId)) tellGarden(*member);
  }
}

// The dungeon in the peach garden. The first attempt of each day is free.
class GardenCopy : public CopyKind {
 public:
  explicit GardenCopy(World& theWorld)
      : CopyKind(theWorld, {CopyId::TAOYUAN}, {.waves = 3, .minion = PEACH_THIEF, .minions = 3, .bossInEachWave = true}) {}

 private:
  static constexpr int PEACH_THIEF = 11302, VALUE_OF_A_VICTORY = 200;

  bool admit(Player& player, const CopyMissionTemplateInfo&) override {
    if (world.topic<Oaths>().membersWith(player.id).empty()) return world.refuse(player, "结义后才能进入桃园"), false;
    return world.pay(player, {gold(nextPrice(player.hero))});
  }
  int nextPrice(const Hero& hero) {
    return TaoYuanTemplateList::entryPrice(copies().entriesLeft(hero, *allTemplates::copyTemplateList->getTemplate(CopyId::TAOYUAN)));
  }
  void giveBack(Run&, int64_t heroId) override {
    if (int price = nextPrice(*world.hero(heroId)))
      world.mail(heroId, {"桃园退还", "你没能回到桃园秘境，入园的钻石已退还。", {gold(price)}});
  }
  void ended(Run& run, Player& player) override {
    if (run.state == Run::won) world.topic<Oaths>().addValue(player, VALUE_OF_A_VICTORY);
  }
};

template class Listed<Oaths>;
template class Listed<GardenCopy>;

}  // namespace sandbox
