/*
 * Binds three heroes into a sworn group that shares a peach tree. A proposal waits in proposals_
 * under its proposer's id until showNextProposal finds both asked heroes free, and swearOath
 * founds the group once acceptProposal has emptied the waiting list. A group stores its seats with
 * their contributions to the tree, whereas grade, level, value and picked fruits belong to a
 * player's own membership, which outlives the group. Bots get a seat but no membership. onSecond
 * drives expiry, the showing of proposals and the fruit mail, and GardenCopy adds a dungeon for
 * members.
 */
#include "sandbox/bonds/oaths.h"

#include "data/static/copies/copy_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/bond_templates.h"
#include "data/static/people/bond_wheel.h"
#include "engine/base/text.h"
#include "protocol/name_length.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/boss_marks.h"
#include "sandbox/friends/friends.h"
#include "sandbox/map/sight.h"

namespace sandbox {

constexpr int64_t BOT_OATH_DELAY_MS = 2000;
constexpr int ANSWER_TIMEOUT_SECONDS = OathProposal::ANSWER_SECONDS + 5;  // for slow connections
constexpr int GROWTH_PER_WATERING = 100, TRIAL_DEW_COUNT = 200, TRIAL_OATH_VALUE = 5000;

Oaths::Oaths(World& theWorld) : Feature(theWorld) {
  on(MessageType::OATH_REQUEST, &Oaths::propose);
  on(MessageType::OATH_REPLAY, &Oaths::answer);
  on(MessageType::OATH_DEVOICE, &Oaths::leave);
  on(MessageType::OATH_UPDATE, &Oaths::raiseLevel);
  on(MessageType::TAOYUAN_UPDATE, &Oaths::waterTree);
  on(MessageType::TAOYUAN_PICK, &Oaths::pickFruit);
  on(MessageType::TAOYUAN_INFO, [this](Player& player) { sendGarden(player); });
  world.feature<SmallTalk>().privateCommands["结义"] = [this](const Hero& bot, const Player& player) { return proposeByBot(bot, player); };
}

void Oaths::equipForTrial(Player& player) { world.give(player, {{CategoryType::TAOYUAN_GANLU, TRIAL_DEW_COUNT}}); }

void Oaths::onLogin(Player& player) {
  sendOath(player);
  sendGarden(player);
}

void Oaths::addAttributes(const Hero& hero, Attributes& sum) {
  auto& membership = memberships_.read(hero.id);
  auto* row = allTemplates::oathTemplateList->getTemplate(membership.grade);
  if (!row) return;
  sum.add(row->propertys);
  sum.add(BondWheel::properties(membership.level));
}

void Oaths::fillAppearance(const Player& player, Appearance& appearance) {
  appearance.oath = {memberships_.read(player.id).seatNumber, groupOf(player.id).name};
  appearance.sworn = appearance.oath.position > 0;
}

const Oaths::Group& Oaths::groupOf(int64_t heroId) {
  // A hero without a group gets this empty one, so callers can loop over the seats, sum the growth
  // or read the name without a null check. It is static because the method returns a reference.
  static const Group NO_GROUP;
  auto* group = findIn(groups_.read().byId, memberships_.read(heroId).groupId);
  return group ? *group : NO_GROUP;
}

std::vector<int64_t> Oaths::oathMembers(int64_t heroId) {
  std::vector<int64_t> ids;
  for (auto& [number, seat] : groupOf(heroId).seats) ids.push_back(seat.heroId);
  return ids;
}

void Oaths::sendOath(Player& player, bool hasJustChanged) {
  auto& membership = memberships_.read(player.id);
  OathState state{membership.seatNumber, membership.grade, membership.level, membership.value, groupOf(player.id).name};
  player.send(MessageType::OATH_INFO, {state, hasJustChanged});
}

// --- swearing and leaving

OathResult::Code Oaths::checkProposal(const Hero& proposer, const OathRequest& request) {
  auto& friends = world.feature<Friends>();
  auto* row = allTemplates::oathTemplateList->getTemplate(request.grade);
  if (!row) return OathResult::noGrade;
  if (!NameLength::isAllowed(utf8::length(request.name))) return OathResult::badName;
  // A set drops duplicates: the ids 5, 5 and 7 leave two elements and are refused, so nobody takes
  // two seats.
  if (std::set{proposer.id, request.secondId, request.thirdId}.size() < 3) return OathResult::notThree;
  for (int64_t id : {proposer.id, request.secondId, request.thirdId}) {
    auto* hero = world.hero(id);
    bool mustBeFriend = id != proposer.id && !proposer.isBot();
    if (!hero || (mustBeFriend && !friends.areFriends(proposer.id, id))) return OathResult::noFriend;
    if (!friends.isOnline(id)) return OathResult::offline;
    // joinGroup is not called for bots, so their seat number stays 0 and they can sit in several
    // groups at once.
    if (memberships_.read(id).seatNumber > 0) return id == proposer.id ? OathResult::sworn : OathResult::taken;
    if (hero->level < NewModuleLevelConfig::oathLevel) return OathResult::tooLow;
  }
  return proposer.isBot() || proposer.gold >= row->price ? OathResult::sent : OathResult::noGold;
}

void Oaths::propose(Player& player, const OathRequest& request) {
  for (int64_t id : {request.secondId, request.thirdId})
    if (!world.feature<Friends>().checkCanGive(player, id)) return;
  auto result = proposals_.contains(player.id) ? OathResult::busy : checkProposal(player.hero, request);
  player.send(MessageType::OATH_REQUEST, {result});
  if (result == OathResult::sent) addProposal(player.hero, request);
  else world.refuseSilently(player);
}

const char* Oaths::proposeByBot(const Hero& bot, const Player& player) {
  for (int64_t thirdId : world.feature<Friends>().friendsOf(player.id)) {
    OathRequest request{player.id, thirdId, 1, "桃园三杰"};
    // The third hero must be a bot, so the player who talks to this one is the only one who has to
    // answer by hand. If the bot meets itself among the player's friends, checkProposal turns the
    // request down as notThree.
    if (thirdId < FIRST_BOT_ID || proposals_.contains(bot.id) || checkProposal(bot, request) != OathResult::sent) continue;
    addProposal(bot, request);
    return "酒已斟满，就等你了！";
  }
  return "时机未到，改日再说吧。";
}

void Oaths::addProposal(const Hero& proposer, const OathRequest& request) {
  proposals_[proposer.id] = {request, {request.secondId, request.thirdId}};
  showNextProposal();
}

bool Oaths::isBusy(int64_t heroId) {
  // An offline player counts as free, so that showNextProposal goes on to checkProposal, which
  // cancels the proposal as offline. If such a player counted as busy, the proposal would just
  // keep waiting.
  auto* player = heroId < FIRST_BOT_ID ? world.player(heroId) : nullptr;
  if (!player) return false;
  // The two tests for proposals cover different times. readsProposalUntilSeconds_ holds a player
  // who has not answered yet, even if the proposal has been cancelled meanwhile. The search below
  // also holds a player who has accepted while the other hero is still deciding.
  if (isFightingBoss(*player) || world.nowSeconds() < readsProposalUntilSeconds_[*player]) return true;
  return std::ranges::any_of(proposals_, [heroId](auto& entry) {
    auto& proposal = entry.second;
    return proposal.isShown() && (proposal.request.secondId == heroId || proposal.request.thirdId == heroId);
  });
}

// Shows one proposal after the other to a player who has received several.
void Oaths::showNextProposal() {
  for (auto& [proposerId, proposal] : proposals_) {
    // When two proposals ask the same player, sending the first marks that player as reading, and
    // isBusy then holds back the second even within this loop.
    if (proposal.isShown() || isBusy(proposal.request.secondId) || isBusy(proposal.request.thirdId)) continue;
    auto& proposer = *world.hero(proposerId);
    auto result = checkProposal(proposer, proposal.request);
    // cancelProposal removes the entry from the map that this loop walks, so the loop must end
    // here. onSecond tries the remaining proposals a second later.
    if (result != OathResult::sent) return cancelProposal(proposerId, result);
    proposal.expiresAtSeconds = world.nowSeconds() + ANSWER_TIMEOUT_SECONDS;
    sendProposal(proposer, proposal.request);
  }
}

void Oaths::sendProposal(const Hero& proposer, const OathRequest& request) {
  // The proposer has seat 1, so the asked heroes are offered seats 2 and 3, just as swearOath
  // assigns them. The second pass swaps who is asked and who is named as the other.
  for (auto [seatNumber, askedId, otherId] : {std::tuple{2, request.secondId, request.thirdId}, {3, request.thirdId, request.secondId}}) {
    if (askedId >= FIRST_BOT_ID) {
      world.runAfter(BOT_OATH_DELAY_MS, [this, proposerId = proposer.id, botId = askedId] { acceptProposal(proposerId, botId); });
      continue;
    }
    auto& asked = *world.player(askedId);
    auto& other = *world.hero(otherId);
    asked.send(MessageType::OATH_REPLAY, {.userId1 = proposer.id,
                                          .userId1Name = proposer.name,
                                          .userId1Caree = proposer.career,
                                          .userId2 = other.id,
                                          .userId2Name = other.name,
                                          .userId2Caree = other.career,
                                          .type = request.grade,
                                          .position = seatNumber,
                                          .name = request.name});
    readsProposalUntilSeconds_[asked] = world.nowSeconds() + ANSWER_TIMEOUT_SECONDS;
  }
}

void Oaths::answer(Player& player, const OathAnswer& answer) {
  // Reset before the proposal is looked up, since the answer to a cancelled proposal has to free
  // the player as well.
  readsProposalUntilSeconds_[player] = 0;
  auto* proposal = findIn(proposals_, answer.proposerId);
  bool isAsked = proposal && proposal->waitingFor.contains(player.id);
  if (isAsked && answer.accept) acceptProposal(answer.proposerId, player.id);
  else if (isAsked) cancelProposal(answer.proposerId, OathResult::refused, player.hero.name + "拒绝了结义邀请");
  else if (answer.accept) world.refuse(player, "这次结义邀请已经失效");
  else world.refuseSilently(player);
}

void Oaths::acceptProposal(int64_t proposerId, int64_t askedId) {
  auto proposal = proposals_.find(proposerId);
  auto* proposer = world.hero(proposerId);
  if (proposal == proposals_.end() || !proposer) return;
  // With 20 and 30 asked, the acceptance by 20 leaves {30} and the method returns; the one by 30
  // empties the set and the oath goes ahead.
  proposal->second.waitingFor.erase(askedId);
  if (!proposal->second.waitingFor.empty()) return;
  OathRequest request = proposal->second.request;
  auto result = checkProposal(*proposer, request);
  if (result != OathResult::sent) return cancelProposal(proposerId, result);
  proposals_.erase(proposal);
  swearOath(*proposer, request);
}

void Oaths::cancelProposal(int64_t proposerId, OathResult::Code reason, const std::string& refusal) {
  // The proposal must exist, because an empty node has no mapped value. proposerId is passed by
  // value, which lets onSecond hand over the key of the very entry that is removed here.
  auto proposal = proposals_.extract(proposerId).mapped();
  auto* proposer = world.player(proposerId);
  if (proposer && !refusal.empty()) world.showTip(*proposer, refusal);  // the client's own text does not say which friend has refused
  else if (proposer) proposer->send(MessageType::OATH_REQUEST, {reason});
  else if (proposerId < FIRST_BOT_ID) world.mail(proposerId, {"结义未成", "离线期间，你发起的结义没能完成。", {}});
  for (int64_t id : {proposal.request.secondId, proposal.request.thirdId}) {
    auto* asked = world.player(id);
    // A hero who is still in waitingFor gets no tip: the one who refuses knows already, and one
    // who has not answered learns it on accepting. When the last check in acceptProposal fails,
    // the set is empty, so both are told if they are online.
    bool hasAccepted = !proposal.waitingFor.contains(id);
    if (asked && hasAccepted) world.showTip(*asked, refusal.empty() ? "这次结义没能完成" : refusal);
  }
}

void Oaths::onSecond() {
  auto hasExpired = [this](auto& entry) { return world.nowSeconds() >= entry.second.expiresAtSeconds; };
  auto expired = std::ranges::find_if(proposals_, hasExpired);
  // Cancels one proposal per call, as the iterator is invalid afterwards; further expired ones
  // follow in the next seconds. It comes before showNextProposal, so that the heroes it frees can
  // be asked again at once.
  if (expired != proposals_.end()) cancelProposal(expired->first, OathResult::lapsed);
  showNextProposal();
  mailRipeFruitsOnceADay();
}

void Oaths::swearOath(const Hero& proposer, const OathRequest& request) {
  int price = allTemplates::oathTemplateList->getTemplate(request.grade)->price;
  if (!proposer.isBot() && !world.pay(*world.player(proposer.id), {gold(price)})) return;
  ++groups_->lastId;
  int64_t groupId = groups_->lastId;
  auto& group = groups_->byId[groupId];
  group = {request.name, {{1, {proposer.id}}, {2, {request.secondId}}, {3, {request.thirdId}}}};
  for (auto& [seatNumber, seat] : group.seats)
    if (seat.heroId < FIRST_BOT_ID) joinGroup(*world.player(seat.heroId), groupId, seatNumber, request.grade);
  world.talk.announce({.code = NoticeCode::oathNotice,
                       .name = proposer.name,
                       .second = world.hero(request.secondId)->name,
                       .third = world.hero(request.thirdId)->name,
                       .kind = request.grade});
}

void Oaths::joinGroup(Player& player, int64_t groupId, int seatNumber, int grade) {
  auto& membership = memberships_[player.id];
  // Grade 0 means that the hero has never sworn an oath, so a trial hero gets the starting value
  // once and not again with a later oath.
  if (membership.grade == 0 && player.hero.isOnTrial()) membership.value = TRIAL_OATH_VALUE;
  // Level, value and the highest grade carry over: grade 3 from an earlier oath stays 3 after
  // joining a group of grade 1. pickedFruits is not listed and so becomes empty, which fits the
  // new tree without growth.
  membership = {groupId, seatNumber, std::max(membership.grade, grade), membership.level, membership.value};
  sendOath(player, true);
  sendGarden(player);
  world.refreshHero(player);
}

void Oaths::leave(Player& player) {
  auto members = oathMembers(player.id);
  if (members.empty()) return world.refuse(player, "你还没有结义");
  if (!world.pay(player, {copper(OathTemplateInfo::COPPER_TO_LEAVE)})) return;
  // Must happen while the hero still belongs to the group and the tree has its growth, since
  // ripeness is computed from both.
  Goods fruits = takeRipeFruits(player.id);
  if (!fruits.empty()) world.mail(player.id, {"桃园落果", "你离开桃园时，留给你的仙桃已经熟透，请查收。", fruits, true});
  int64_t groupId = memberships_.read(player.id).groupId;
  auto& seats = groups_->byId[groupId].seats;
  // The seat is taken out whole, so that its contribution can be passed on. With contributions of
  // 300, 200 and 100, the departure of seat 1 raises seat 2 to 500, and the growth stays 600.
  auto emptiedSeat = seats.extract(memberships_.read(player.id).seatNumber);
  clearMembership(player.id);
  player.send(MessageType::OATH_DEVOICE);
  sendOath(player);
  // Another member takes over the contribution, so that the tree does not shrink.
  if (!seats.empty()) seats.begin()->second.contribution += emptiedSeat.mapped().contribution;
  // A group without players is deleted, and a single player left over cannot be sworn to anyone,
  // but a player and a bot carry on. In the first two cases seats refers to a deleted group
  // afterwards, so code below this chain must not use it.
  if (std::ranges::all_of(seats, [](auto& entry) { return entry.second.heroId >= FIRST_BOT_ID; })) groups_->byId.erase(groupId);
  else if (seats.size() == 1) endOathOf(seats.begin()->second.heroId);
  else {
    for (auto& [number, seat] : seats) world.showTipOrMail(seat.heroId, "有人退出结义", player.hero.name + "退出了你们的结义");
    regrowPickedTree(groupId);  // the others may have waited only for this player to pick the fruits
  }
  sendGardenToAll(members);
}

void Oaths::clearMembership(int64_t heroId) {
  auto& membership = memberships_[heroId];
  membership.groupId = 0;
  membership.seatNumber = 0;
  if (auto* player = world.player(heroId)) world.refreshHero(*player);
}

// The last member pays nothing, and gets the remaining ripe fruits by mail.
void Oaths::endOathOf(int64_t lastMemberId) {
  // The fruits are taken while the group still exists, because the erase below loses the growth
  // they are judged by. The mail goes out even without fruits, since it also brings the news.
  world.mail(lastMemberId, {"结义已散", "结义的伙伴都已离开，这段结义就此结束。", takeRipeFruits(lastMemberId)});
  groups_->byId.erase(memberships_.read(lastMemberId).groupId);
  clearMembership(lastMemberId);
  if (auto* player = world.player(lastMemberId)) sendOath(*player, true);
}

void Oaths::addOathValue(Player& player, int points) {
  memberships_[player.id].value += points;
  sendOath(player);
}

void Oaths::raiseLevel(Player& player) {
  auto& membership = memberships_[player.id];
  if (membership.grade == 0) return world.refuse(player, "结义后才能提升");
  if (!BondWheel::canUpgrade(membership.level, membership.value)) return world.refuse(player, "情义值不足或已满级");
  // Read before the level rises, as the price depends on it. addOathValue comes after the
  // increment, so that the message it sends carries both the new level and the reduced value.
  int price = BondWheel::pointsForNextLevel(membership.level);
  ++membership.level;
  addOathValue(player, -price);
  world.refreshHero(player);
}

// --- the garden

int Oaths::Group::treeGrowth() const {
  int sum = 0;
  for (auto& [number, seat] : seats) sum += seat.contribution;
  return sum;
}

void Oaths::sendGarden(Player& player, ServerMessage<TaoYuanRecord> type) {
  TaoYuanRecord garden{.pickedFruits = memberships_.read(player.id).pickedFruits};
  for (auto& [number, seat] : groupOf(player.id).seats)
    if (auto* hero = world.hero(seat.heroId))
      garden.members.push_back({.seat = number,
                                .career = hero->career,
                                .contribution = seat.contribution,
                                .userId = hero->id,
                                .online = world.feature<Friends>().isOnline(hero->id),
                                .nick = hero->name});
  player.send(type, garden);
}

void Oaths::sendGardenToAll(const std::vector<int64_t>& heroIds) {
  for (int64_t id : heroIds)
    if (auto* player = world.player(id)) sendGarden(*player);
}

void Oaths::waterTree(Player& player) {
  int maxGrowth = allTemplates::taoYuanTemplateList->maxGrowth();
  if (memberships_.read(player.id).seatNumber == 0) return world.refuse(player, "结义后才能浇灌桃树");
  if (groupOf(player.id).treeGrowth() >= maxGrowth) return world.refuse(player, "桃树已经长成，仙桃都摘下后会重新生长");
  for (int64_t id : oathMembers(player.id))
    if (!world.feature<Friends>().checkCanGive(player, id)) return;
  if (!world.pay(player, {{CategoryType::TAOYUAN_GANLU, TaoYuanTemplateList::DEW_PER_WATERING}})) return;
  auto& group = groups_->byId[memberships_.read(player.id).groupId];
  // A watering also credits the seats of bots with half the amount, while other players get
  // nothing and have to water themselves. With two bots it yields 100 + 50 + 50 = 200.
  for (auto& [number, seat] : group.seats) {
    int contribution = 0;
    if (seat.heroId == player.id) contribution = GROWTH_PER_WATERING;
    else if (seat.heroId >= FIRST_BOT_ID) contribution = GROWTH_PER_WATERING / 2;
    // The growth is summed again for each seat, since earlier seats may have used up the room. If
    // 120 are missing, a waterer in seat 1 adds 100, the first bot min(50, 20) = 20 and the second
    // 0.
    seat.contribution += std::min(contribution, maxGrowth - group.treeGrowth());
  }
  player.send(MessageType::TAOYUAN_UPDATE);
  addOathValue(player, GROWTH_PER_WATERING);
  sendGardenToAll(oathMembers(player.id));
}

void Oaths::pickFruit(Player& player, const TaoYuanPickRequest& request) {
  auto& membership = memberships_[player.id];
  auto* fruit = allTemplates::taoYuanTemplateList->getTemplate(request.fruit);
  bool isRipe = fruit && membership.seatNumber != 0 && groupOf(player.id).treeGrowth() >= fruit->condition;
  if (!isRipe) world.refuse(player, "这颗仙桃还没有成熟");
  else if (contains(membership.pickedFruits, fruit->id)) world.refuse(player, "这颗仙桃已经摘过了");
  else {
    // Has to be marked before regrowPickedTree, which counts this list; the other way round,
    // picking the last fruit would not restart the tree.
    membership.pickedFruits.push_back(fruit->id);
    world.give(player, goodsOf(fruit->awardList));
    regrowPickedTree(membership.groupId);
  }
  sendGarden(player, MessageType::TAOYUAN_PICK);
}

// Returns the ripe fruits that the hero has not picked yet, and marks them as picked.
Goods Oaths::takeRipeFruits(int64_t heroId) {
  Goods goods;
  for (auto& fruit : allTemplates::taoYuanTemplateList->getTemplates()) {
    bool isRipe = groupOf(heroId).treeGrowth() >= fruit.condition;
    if (!isRipe || contains(memberships_.read(heroId).pickedFruits, fruit.id)) continue;
    memberships_[heroId].pickedFruits.push_back(fruit.id);
    append(goods, goodsOf(fruit.awardList));
  }
  return goods;
}

// Only from full-grown trees, so that nobody waits for a member who never picks any.
void Oaths::mailRipeFruitsOnceADay() {
  bool& areMailed = areFruitsMailed_[0];
  if (areMailed) return;
  areMailed = true;
  for (auto& [groupId, group] : groups_->byId) {
    if (group.treeGrowth() < allTemplates::taoYuanTemplateList->maxGrowth()) continue;
    for (auto& [number, seat] : group.seats) {
      if (seat.heroId >= FIRST_BOT_ID) continue;
      Goods fruits = takeRipeFruits(seat.heroId);
      if (fruits.empty()) continue;
      world.mail(seat.heroId, {"桃园落果", "桃树上留给你的仙桃已经熟透落下，请查收。桃树重新开始生长了。", fruits, true});
    }
    // Looks the group up again while the loop above is running. The id is known to exist, so no
    // entry is added to the map.
    regrowPickedTree(groupId);
  }
}

// Does nothing until all human members have picked all fruits.
void Oaths::regrowPickedTree(int64_t groupId) {
  // Comparing the counts is enough, because pickFruit and takeRipeFruits never add a fruit twice.
  // The group must exist, otherwise the lookup below would create an empty one.
  size_t fruitCount = allTemplates::taoYuanTemplateList->getTemplates().size();
  auto& seats = groups_->byId[groupId].seats;
  for (auto& [number, seat] : seats)
    if (seat.heroId < FIRST_BOT_ID && memberships_.read(seat.heroId).pickedFruits.size() < fruitCount) return;
  for (auto& [number, seat] : seats) {
    seat.contribution = 0;
    if (seat.heroId >= FIRST_BOT_ID) continue;
    memberships_[seat.heroId].pickedFruits.clear();
    if (auto* player = world.player(seat.heroId)) sendGarden(*player);
  }
}

// The dungeon in the peach garden. The first attempt of each day is free.
class GardenCopy : public CopyKind {
 public:
  explicit GardenCopy(World& theWorld)
      : CopyKind(theWorld, {CopyId::TAOYUAN}, {.waves = 3, .minionId = PEACH_THIEF_ID, .minionsPerWave = 3, .bossInEachWave = true}) {}

 private:
  static constexpr int PEACH_THIEF_ID = 11302, OATH_VALUE_PER_VICTORY = 200;

  bool admit(Player& player, const CopyMissionTemplateInfo&) override {
    if (world.feature<Oaths>().oathMembers(player.id).empty()) {
      world.refuse(player, "结义后才能进入桃园");
      return false;
    }
    // Membership is tested first, so a hero without an oath loses no gold.
    return world.pay(player, {gold(nextPrice(player.hero))});
  }
  int nextPrice(const Hero& hero) {
    return TaoYuanTemplateList::entryPrice(copies().entriesLeft(hero, *allTemplates::copyTemplateList->getTemplate(CopyId::TAOYUAN)));
  }
  void refundEntry(Run&, int64_t heroId) override {
    // The price is not stored with the run but computed again, so it matches the payment as long
    // as entriesLeft gives the same number as at admission. A free entry brings no mail.
    int price = nextPrice(*world.hero(heroId));
    if (price > 0) world.mail(heroId, {"桃园退还", "你没能回到桃园秘境，入园的钻石已退还。", {gold(price)}});
  }
  void onEnded(Run& run, Player& player) override {
    if (run.state == Run::won) world.feature<Oaths>().addOathValue(player, OATH_VALUE_PER_VICTORY);
  }
};

void Features::addOaths(World& world) { world.feature<Oaths>(); }
void Features::addGardenCopy(World& world) { world.feature<GardenCopy>(); }

}  // namespace sandbox
