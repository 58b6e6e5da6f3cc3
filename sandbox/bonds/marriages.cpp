/*
 * Lets two heroes marry and keeps each one's bond, from which attributes, appearance and the
 * couple's data for the client are filled. A proposal enters proposals_ through propose or a bot's
 * private command, goes on to showNextProposal for a player or to a timer for a bot, and ends in
 * acceptProposal or rejectProposal. checkProposal runs again at these stages, because friendship,
 * gold or an existing marriage may have changed while the proposal waited. Bonds live in bonds_ by
 * hero id. Marrying writes no partner for a bot, which leaves it free for further proposals.
 */
#include "sandbox/bonds/marriages.h"

#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/bond_templates.h"
#include "data/static/people/bond_wheel.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "sandbox/chat/small_talk.h"
#include "sandbox/chat/talk.h"
#include "sandbox/child/children.h"
#include "sandbox/fight/boss_marks.h"
#include "sandbox/friends/friends.h"
#include "sandbox/map/sight.h"

namespace sandbox {

constexpr int64_t BOT_ACCEPT_DELAY_MS = 2000;
constexpr int TRIAL_INTIMACY = 30'000, TRIAL_ACCESSORY_ITEMS = 99;

Marriages::Marriages(World& theWorld) : Feature(theWorld) {
  on(MessageType::MARRY_REQUEST, &Marriages::propose);
  on(MessageType::MARRY_REPLEY, &Marriages::answer);
  on(MessageType::MARRY_DIVORCE, &Marriages::divorce);
  on(MessageType::LR_UP_LEVEL, &Marriages::raiseBond);
  on(MessageType::PEISHI_UPGRAD, &Marriages::raiseAccessory);
  // Here the bot is the proposer, so the ring costs nothing, but the player still has to answer.
  // The check must come first, since addProposal looks up the ring's price without testing the
  // grade.
  world.feature<SmallTalk>().privateCommands["求婚"] = [this](const Hero& bot, const Player& player) {
    constexpr int BOT_RING_GRADE = 2;
    if (checkProposal(bot, player.id, BOT_RING_GRADE) != MarryResult::sent) return "我们还是做朋友吧。";
    addProposal(bot, player.id, BOT_RING_GRADE);
    return "戒指早就备好了，你愿意吗？";
  };
}

void Marriages::equipForTrial(Player& player) {
  bonds_[player.id].intimacy = TRIAL_INTIMACY;
  if (auto* first = allTemplates::peiShiTemplateList->getTemplate(1))
    world.give(player, {{first->need.goodsTemplateId, TRIAL_ACCESSORY_ITEMS}});
}

void Marriages::onLogin(Player& player) {
  auto& bond = bonds_.read(player.id);
  sendBond(player);
  player.send(MessageType::QINMIDU_CHANGE, {bond.intimacy});
  PeiShiUpdate update;
  for (auto [id, level] : bond.accessories) update.accessories.push_back({id, level});
  player.send(MessageType::PEISHI_UPDATE, update);
}

void Marriages::onDeed(Player& player, const Deed& deed) {
  if (deed.kind == MessageType::CHANGE_NAME && partnerOf(player.id) < FIRST_BOT_ID) refreshMarried(partnerOf(player.id));
}

void Marriages::addAttributes(const Hero& hero, Attributes& sum) {
  auto& bond = bonds_.read(hero.id);
  auto* ring = allTemplates::marryTemplateList->getTemplate(bond.ringGrade);
  // The ring opens the whole bonus: without one, neither the bond level nor the accessories count.
  // A divorce leaves ringGrade alone, so a divorced hero keeps these attributes.
  if (!ring) return;
  sum.add(ring->propertys);
  sum.add(BondWheel::properties(bond.level));
  for (auto [id, level] : bond.accessories)
    if (auto* row = allTemplates::peiShiTemplateList->getTemplate(id)) sum.add(row->propertys, level);
}

void Marriages::fillAppearance(const Player& player, Appearance& appearance) {
  auto* partner = partnerOf(player.id) ? world.hero(partnerOf(player.id)) : nullptr;
  appearance.married = partner != nullptr;
  if (partner) appearance.partner = {partner->id, partner->name};
}

void Marriages::sendBond(Player& player) {
  auto& bond = bonds_.read(player.id);
  auto* partner = bond.partnerId ? world.hero(bond.partnerId) : nullptr;
  player.send(MessageType::MARRY_INFOUPDATE, {bond.partnerId, partner ? partner->name : "", bond.ringGrade, bond.level});
}

void Marriages::refreshMarried(int64_t heroId) {
  auto* player = world.player(heroId);
  if (!player) return;
  sendBond(*player);
  world.refreshHero(*player);
}

// Points may be negative, which is how raiseBond and raiseAccessory spend intimacy. There is no
// lower bound here, so the caller must compare the price with the balance first. An offline hero's
// intimacy changes too, just without a message.
void Marriages::addIntimacy(int64_t heroId, int points) {
  int& intimacy = bonds_[heroId].intimacy;
  intimacy += points;
  if (auto* player = world.player(heroId)) player->send(MessageType::QINMIDU_CHANGE, {intimacy});
}

int Marriages::ringPrice(const Hero& proposer, int64_t askedId, int ringGrade) {
  // The grade must exist, as the template is used without a null check; checkProposal tests it
  // before calling this. If a ring costs 400 on Sunday with the discount and 500 on Monday, a
  // proposal made on Sunday and accepted on Monday costs min(500, 400) = 400.
  int price = allTemplates::marryTemplateList->getTemplate(ringGrade)->cost(hasLoveDiscount(proposer, world.today()));
  auto* proposal = findIn(proposals_, std::pair{proposer.id, askedId});
  return proposal ? std::min(price, proposal->price) : price;
}

MarryResult::Code Marriages::checkProposal(const Hero& proposer, int64_t askedId, int ringGrade) {
  auto& friends = world.feature<Friends>();
  auto* asked = world.hero(askedId);
  // The order matters: the grade has to exist before ringPrice is called, and the asked hero
  // before sex and level are read.
  if (!allTemplates::marryTemplateList->getTemplate(ringGrade)) return MarryResult::lapsed;
  if (!asked || !friends.areFriends(proposer.id, askedId)) return MarryResult::noFriend;
  if (!friends.isOnline(askedId) || !friends.isOnline(proposer.id)) return MarryResult::offline;
  if (partnerOf(proposer.id)) return MarryResult::married;
  if (partnerOf(askedId)) return MarryResult::taken;
  if (proposer.isMale() == asked->isMale()) return MarryResult::sameSex;
  if (std::min(proposer.level, asked->level) < NewModuleLevelConfig::lirevanLevel) return MarryResult::tooLow;
  bool canPay = proposer.isBot() || proposer.gold >= ringPrice(proposer, askedId, ringGrade);
  return canPay ? MarryResult::sent : MarryResult::noGold;
}

void Marriages::propose(Player& player, const MarryRequest& request) {
  if (proposals_.contains({player.id, request.userId})) return world.refuse(player, "对方还在考虑你的求婚");
  if (!world.feature<Friends>().checkCanGive(player, request.userId)) return;
  auto result = checkProposal(player.hero, request.userId, request.grade);
  player.send(MessageType::MARRY_REQUEST, {result});
  if (result == MarryResult::sent) addProposal(player.hero, request.userId, request.grade);
  else world.refuseSilently(player);
}

void Marriages::addProposal(const Hero& proposer, int64_t askedId, int ringGrade) {
  int price = ringPrice(proposer, askedId, ringGrade);
  proposals_[{proposer.id, askedId}] = {ringGrade, price};
  if (askedId >= FIRST_BOT_ID)
    world.runAfter(BOT_ACCEPT_DELAY_MS, [this, proposerId = proposer.id, askedId] { acceptProposal(proposerId, askedId); });
  else showNextProposal(askedId);
}

// Shows one proposal after the other to a player who has received several. They wait until the player fights no boss.
void Marriages::showNextProposal(int64_t askedId) {
  constexpr int64_t RETRY_DELAY_MS = 1000;
  if (askedId >= FIRST_BOT_ID) return;
  auto isToAsked = [askedId](auto& entry) { return entry.first.second == askedId; };
  if (std::ranges::any_of(proposals_, [&](auto& entry) { return isToAsked(entry) && entry.second.isShown; })) return;
  auto next = std::ranges::find_if(proposals_, isToAsked);
  if (next == proposals_.end()) return;
  auto& proposer = *world.hero(next->first.first);
  auto& proposal = next->second;
  auto result = checkProposal(proposer, askedId, proposal.ringGrade);
  // Rejecting calls this method again for the same player, so outdated proposals go one by one
  // until one passes or none is left.
  if (result != MarryResult::sent) return rejectProposal(proposer.id, askedId, result);
  auto& asked = *world.player(askedId);
  // isShown stays false, so the retry can find this proposal again, or picks another if it has
  // gone by then.
  if (isFightingBoss(asked)) return world.runAfter(RETRY_DELAY_MS, [this, askedId] { showNextProposal(askedId); });
  proposal.isShown = true;
  asked.send(MessageType::MARRY_REPLEY, {proposer.id, proposal.ringGrade, proposer.name});
}

// A proposal lapses when the asked player logs out. It has no time limit, because the client would keep the lapsed proposal's window
// open, and that window blocks the next proposal.
void Marriages::onLogout(Player& player) {
  for (auto entry = proposals_.begin(); entry != proposals_.end();) {
    auto [proposerId, askedId] = entry->first;
    if (askedId != player.id) {
      ++entry;
      continue;
    }
    // rejectProposal would not do here: it looks for the next proposal to show to the leaving
    // player and so could change the map during this loop. Proposals that the leaving player has
    // made stay, and fail as offline if they are checked before that player is back.
    entry = proposals_.erase(entry);
    sendRejection(proposerId, askedId, MarryResult::offline);
  }
}

void Marriages::sendRejection(int64_t proposerId, int64_t askedId, MarryResult::Code reason) {
  if (auto* proposer = world.player(proposerId)) proposer->send(MessageType::MARRY_REQUEST, {reason});
  else if (proposerId < FIRST_BOT_ID)
    world.mail(proposerId, {"求婚未成", "离线期间，你对" + world.hero(askedId)->name + "的求婚已经失效。", {}});
}

void Marriages::rejectProposal(int64_t proposerId, int64_t askedId, MarryResult::Code reason) {
  // The entry has to go first: if it was the shown one, showNextProposal would still find it and
  // show nothing more.
  proposals_.erase({proposerId, askedId});
  sendRejection(proposerId, askedId, reason);
  showNextProposal(askedId);
}

void Marriages::answer(Player& player, const MarryAnswer& answer) {
  bool isPending = proposals_.contains({answer.userId, player.id});
  if (isPending && answer.accept) acceptProposal(answer.userId, player.id);
  else if (isPending) rejectProposal(answer.userId, player.id, MarryResult::refused);
  // They had proposed to each other, and the other player accepted first.
  else if (partnerOf(player.id) == answer.userId) world.refuseSilently(player);
  else world.refuse(player, "这次求婚已经失效");
}

// The proposer pays for the ring now, not with the proposal.
void Marriages::acceptProposal(int64_t proposerId, int64_t askedId) {
  auto* proposer = world.hero(proposerId);
  int ringGrade = proposals_[{proposerId, askedId}].ringGrade;
  auto result = checkProposal(*proposer, askedId, ringGrade);
  if (result != MarryResult::sent) {
    if (auto* asked = world.player(askedId)) world.refuse(*asked, "这次求婚已经失效");
    return rejectProposal(proposerId, askedId, result);
  }
  // Must be read before the erase, since ringPrice finds the agreed price in the stored proposal.
  int price = ringPrice(*proposer, askedId, ringGrade);
  proposals_.erase({proposerId, askedId});
  // Payment precedes the marriage, so a failed payment leaves both bonds unchanged. A proposing
  // player is online here, because checkProposal requires it.
  if (!proposer->isBot() && !world.pay(*world.player(proposerId), {gold(price)})) return;
  marry(proposerId, askedId, ringGrade);
  marry(askedId, proposerId, ringGrade);
  world.talk.announce({.code = NoticeCode::marryNotice, .name = proposer->name, .second = world.hero(askedId)->name, .kind = ringGrade});
  // A proposal in the other direction is dropped without a message. Left in the map, it could be
  // rejected as taken right below, although the two have just married each other.
  proposals_.erase({askedId, proposerId});
  rejectProposalsToMarried();
}

void Marriages::marry(int64_t heroId, int64_t partnerId, int ringGrade) {
  if (heroId >= FIRST_BOT_ID) return;
  auto& bond = bonds_[heroId];
  bond.partnerId = partnerId;
  // A hero who once had grade 3 and now marries with grade 1 keeps max(3, 1) = 3.
  bond.ringGrade = std::max(bond.ringGrade, ringGrade);
  refreshMarried(heroId);
  auto& children = world.feature<Children>();  // the stage of the child companion depends on the ring
  auto* player = world.player(heroId);
  if (player && children.stateOf(*player).child.level > 0) children.refresh(*player);
}

void Marriages::rejectProposalsToMarried() {
  auto isToMarried = [this](auto& entry) { return partnerOf(entry.first.second) != 0; };
  // The search starts over each time, because rejectProposal erases the entry and may reject more
  // through showNextProposal, so a kept iterator could be invalid. Each round removes at least one
  // entry, so the loop ends.
  while (true) {
    auto entry = std::ranges::find_if(proposals_, isToMarried);
    if (entry == proposals_.end()) return;
    auto [proposerId, askedId] = entry->first;
    rejectProposal(proposerId, askedId, MarryResult::taken);
  }
}

void Marriages::divorce(Player& player) {
  int64_t partnerId = partnerOf(player.id);
  if (!partnerId) return world.refuse(player, "你还没有伴侣");
  for (int64_t id : {player.id, partnerId}) {
    bonds_[id].partnerId = 0;
    refreshMarried(id);
    if (auto* divorced = world.player(id)) divorced->send(MessageType::MARRY_DIVORCE, {});
  }
  if (!world.player(partnerId)) world.mail(partnerId, {"姻缘已解除", player.hero.name + "与你解除了姻缘。", {}});
  if (auto* partner = world.hero(partnerId))
    world.talk.announce({.code = NoticeCode::marryBreak, .name = player.hero.name, .second = partner->name});
}

void Marriages::raiseBond(Player& player) {
  auto& bond = bonds_[player.id];
  // The test is for a ring, not for a partner, so a divorced hero can go on raising the bond.
  if (bond.ringGrade == 0) return world.refuse(player, "结婚后才能提升情缘");
  if (!BondWheel::canUpgrade(bond.level, bond.intimacy)) return world.refuse(player, "亲密度不足或情缘已满级");
  // Has to be read before the level rises, otherwise the hero would pay the price of the level
  // after the one reached.
  int price = BondWheel::pointsForNextLevel(bond.level);
  ++bond.level;
  addIntimacy(player.id, -price);
  refreshMarried(player.id);
  if (bond.level % BondWheel::LEVELS_PER_STAGE == BondWheel::NODES)  // when the couple's page shows the new stage
    world.talk.announce({.code = NoticeCode::lirevanUpLevel, .name = player.hero.name, .value = bond.level});
}

void Marriages::raiseAccessory(Player& player, const PeiShiRequest& request) {
  auto& bond = bonds_[player.id];
  auto* row = allTemplates::peiShiTemplateList->getTemplate(request.accessoryId);
  // The bond level must exceed the requirement: with needLirevanLevel 10, level 10 is refused and
  // level 11 is accepted.
  if (!row || bond.level <= row->needLirevanLevel) return world.refuse(player, "这件佩饰尚未开启");
  if (bond.accessories[row->id] >= PeiShiTemplateList::peiShiMaxLevel) return world.refuse(player, "这件佩饰已满级");
  if (bond.intimacy < row->needQinmiCount) return world.refuse(player, "亲密度不足");
  // Payment comes after the other conditions, since goods taken here are not given back and
  // nothing below can refuse any more.
  if (!world.pay(player, {row->need})) return;
  addIntimacy(player.id, -row->needQinmiCount);
  int& level = bond.accessories[row->id];
  ++level;
  player.send(MessageType::PEISHI_UPDATE, {{{row->id, level}}});
  world.refreshHero(player);
}

void Features::addMarriages(World& world) { world.feature<Marriages>(); }

}  // namespace sandbox
