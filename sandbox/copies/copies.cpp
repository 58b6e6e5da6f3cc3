// How players enter dungeons, leave them and come back, and their progress. What happens inside is in runs.cpp.
#include "sandbox/copies/copies.h"

#include "data/static/copies/copy_rules.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/text.h"
#include "sandbox/bag/bag.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/gifts.h"
#include "sandbox/map/travel.h"

namespace sandbox {

const CopyMissionTemplateInfo* missionAt(int copyId, int missionNumber) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId);
  auto* mission = copy ? copy->findMission(missionNumber) : nullptr;
  return mission && mission->copyId == copyId ? mission : nullptr;
}

std::vector<GoodsCount> countsOf(const Goods& goods) {
  std::vector<GoodsCount> counts;
  for (auto& entry : goods) {
    if (auto* sameItem = findBy(counts, entry.goodsTemplateId, &GoodsCount::templateId)) sameItem->count += entry.count;
    else if (entry.count > 0) counts.push_back({entry.goodsTemplateId, entry.count});
  }
  return counts;
}

Copies::Copies(World& theWorld) : Feature(theWorld) {
  on(MessageType::ENTER_COPY, [this](Player& player, auto& request) {
    enter(player, request.copyId, kindOf(request.copyId).missionNumberFor(player, request.choice));
  });
  on(MessageType::QUIT_COPY, &Copies::leave);
  registerPageRequests();
  registerPanelRequests();
  world.fight.castCopySkill = [this](Player& attacker, Player& target, int skillId) {
    auto* run = runOf(attacker);
    return run && run->kind.castCopySkill(*run, attacker, target, skillId);
  };
}

void Copies::registerPageRequests() {
  on(MessageType::COPY_MISSION_AWARD_LIST,
     [this](Player& player, auto& request) { kindOf(request.copyId).showChests(player, request.copyId); });
  on(MessageType::COPY_MISSION_AWARD_GET,
     [this](Player& player, auto& request) { kindOf(request.copyId).takeChest(player, request.missionNumber); });
  on(MessageType::COPY_MISSION_RESET, [this](Player& player, auto& request) { kindOf(request.copyId).reset(player); });
  on(MessageType::COPY_KING_INFO, [this](Player& player, auto& request) { kindOf(request.copyId).showKings(player, request.copyId); });
  on(MessageType::COPY_SD_ENTRUST, &Copies::sweep);
}

CopyKind& Copies::kindOf(int copyId) {
  auto* kind = valueAt(kinds_, copyId);
  return kind ? *kind : defaultKind_;
}

int Copies::entriesLeft(const Hero& hero, const CopyTemplateInfo& copy) {
  if (!CopyRules::checkCount(copy.copyId)) return 1;
  auto* vip =
      CopyRules::has(copy.copyId, CopyRules::ExtraVipEntries) ? allTemplates::vipTemplateList->getTemplate(hero.vipLevel()) : nullptr;
  int extraEntries = vip ? vip->materialCount : 0;
  return copy.dayTimes + extraEntries - valueAt(progress_.read(hero.id).entriesToday, copy.copyId);
}

void Copies::sendProgress(Player& player) {
  CopyEnterCount message;
  auto& progress = progress_.read(player.id);
  for (auto [copyId, count] : progress.entriesToday) message.counts.push_back({copyId, count});
  for (auto [copyId, missionId] : progress.nextMissionId) message.maxMissions.push_back({copyId, missionId});
  for (auto [copyId, missionId] : progress.nextMissionIdToday) message.todayMaxMissions.push_back({copyId, missionId});
  for (auto& feature : world.features())
    if (auto* kind = dynamic_cast<CopyKind*>(feature.get())) kind->describe(player, message);
  player.send(MessageType::COPY_ENTER_COUNT, message);
}

// Sets the values to 0 instead of removing them, because the client keeps each value until it is sent a new one.
void Copies::onNewDay(Player& player) {
  for (auto& [copyId, count] : progress(player).entriesToday) count = 0;
  for (auto& [copyId, missionId] : progress(player).nextMissionIdToday)
    if (!kindOf(copyId).options.keepsProgress) missionId = 0;
  sendProgress(player);
}

void Copies::recordVictory(Player& player, const CopyMissionTemplateInfo& mission, bool countsToday) {
  int& nextMissionId = progress(player).nextMissionId[mission.copyId];
  int& nextMissionIdToday = progress(player).nextMissionIdToday[mission.copyId];
  bool isNewBest = mission.missionId >= nextMissionId;
  nextMissionId = std::max(nextMissionId, mission.missionId + 1);
  if (countsToday) nextMissionIdToday = std::max(nextMissionIdToday, mission.missionId + 1);
  player.send(MessageType::COPY_MAXMISSION, {mission.copyId, nextMissionId, nextMissionIdToday});
  world.reportDeed(player, {Deed::copyWon, 1, mission.copyId});
  if (isNewBest) kindOf(mission.copyId).onNewBestMission(player);
}

Goods Copies::rewardOf(const Player& player, const CopyMissionTemplateInfo& mission) {
  Goods goods = goodsOf(mission.getRewardItems());
  if (progress(player).nextMissionId[mission.copyId] <= mission.missionId) append(goods, goodsFor(player.hero, mission.firstAwards));
  if (progress(player).nextMissionIdToday[mission.copyId] <= mission.missionId)
    append(goods, goodsFor(player.hero, mission.todayFirstAwards));
  append(goods, {experience(mission.awardExp), copper(mission.copper)});
  return goods;
}

void Copies::winWithoutFight(Player& player, const CopyMissionTemplateInfo* mission, Goods& reward) {
  if (!mission) return;
  append(reward, rewardOf(player, *mission));
  recordVictory(player, *mission);
}

int Copies::nextMissionId(const Hero& hero, int copyId) { return valueAt(progress_.read(hero.id).nextMissionId, copyId); }

void Copies::sweep(Player& player, const CopyRequest& request) {
  auto goods = kindOf(request.copyId).sweep(player);
  if (!goods) return;
  world.give(player, *goods);
  CopySdEntrust message;
  for (auto& count : countsOf(*goods)) message.entries.push_back({count});
  player.send(MessageType::COPY_SD_ENTRUST, message);
}

std::string Copies::refusalReason(Player& player, const CopyTemplateInfo& copy, const CopyMissionTemplateInfo& mission) {
  if (runByHeroId_.contains(player.id)) return "已经在副本中了";
  if (!player.zone) return "现在无法进入副本";
  int minLevel = std::max(copy.minLevel, mission.needLevel);
  if (player.level < minLevel) return std::to_string(minLevel) + "级后才能进入";
  if (player.level > copy.maxLevel) return "等级过高，不能进入副本";
  return entriesLeft(player.hero, copy) > 0 ? "" : "今日次数已用完";
}

bool Copies::checkEntry(Player& player, const CopyMissionTemplateInfo& mission) {
  auto& copy = *allTemplates::copyTemplateList->getTemplate(mission.copyId);
  bool isRepeatedTap = runByHeroId_.contains(player.id) && !player.isOnMap;  // sent before the first one was answered
  auto reason = player.isAlive() ? refusalReason(player, copy, mission) : "现在无法进入副本";
  if (isRepeatedTap) world.refuseSilently(player);
  else if (!reason.empty()) world.refuse(player, reason);
  else return true;
  return false;
}

Run* Copies::enter(Player& player, int copyId, int missionNumber) {
  auto* mission = missionAt(copyId, missionNumber);
  if (!mission) {
    world.reportInvalidRequest(player, "enters a mission that dungeon " + std::to_string(copyId) + " does not have");
    return nullptr;
  }
  auto& kind = kindOf(copyId);
  if (!checkEntry(player, *mission) || !kind.admit(player, *mission)) return nullptr;
  Run* run = findJoinableRun(player, *mission);
  if (!run) run = openRun(copyId, missionNumber);
  if (run) join(*run, player);
  else world.refuse(player, "副本暂未开放");
  return run;
}

Run* Copies::findJoinableRun(const Player& player, const CopyMissionTemplateInfo& mission) {
  auto found = std::ranges::find_if(
      runs_, [&](Run& run) { return run.kind.options.isShared && run.state <= Run::running && run.kind.canJoin(run, player, mission); });
  return found == runs_.end() ? nullptr : &*found;
}

Run* Copies::openRun(int copyId, int missionNumber) {
  auto* mission = missionAt(copyId, missionNumber);
  if (!mission) return nullptr;
  auto& kind = kindOf(copyId);
  Zone* zone = kind.options.isOnPublicMap ? world.openZone(mission->mapId) : world.openInstance(mission->mapId);
  if (!zone) return nullptr;
  return &runs_.emplace_back(Run{kind, *allTemplates::copyTemplateList->getTemplate(copyId), mission, *zone});
}

void Copies::join(Run& run, Player& player) {
  ++progress(player).entriesToday[run.copy.copyId];
  player.hp = player.powers.maxHP;
  addMember(run, player);
  world.reportDeed(player, {Deed::copyEntered, 1, run.copy.copyId});
}

void Copies::addMember(Run& run, Player& player) {
  auto& hero = player.hero;
  if (auto* previousRun = valueAt(runByHeroId_, player.id)) removeMember(*previousRun, player);
  if (!hero.backMapId) {
    hero.backMapId = hero.mapId;
    hero.backX = player.place.x;
    hero.backY = player.place.y;
  }
  runByHeroId_[player.id] = &run;
  run.members.push_back(player.id);
  run.tallies.try_emplace(player.id);
  player.state = RoleState::common;
  run.kind.onEntering(run, player);
  player.revivalPlace = run.kind.arrivalPlace(run, player);

  // In a shared dungeon, such as the quiz, the client takes an ENTER_COPY with the count 1 for a refusal. COPY_ENTER_IN always lets the
  // player in.
  CopyEnterIn entry{run.copy.copyId, 1, run.mission->missionId};
  if (run.kind.options.isShared || run.copy.isTeamCopy()) player.send(MessageType::COPY_ENTER_IN, entry);
  else player.send(MessageType::ENTER_COPY, {entry});
  world.travel.travelTo(player, run.zone, player.revivalPlace);
}

// Brings in the leader's team-mates. Human players are checked again, because much may have changed since they agreed. Dead ones revive.
void Copies::bringMates(Run& run, Player& leader, const std::vector<int64_t>& mates) {
  for (int64_t id : mates) {
    if (id >= FIRST_BOT_ID) {
      DungeonBots::Orders orders{.side = leader.side, .place = world.randomPointNear(leader.place, 60, 60)};
      world.feature<DungeonBots>().addBot(run.zone, *world.hero(id), orders);
      continue;
    }
    auto* player = world.player(id);
    if (!player) continue;
    auto reason = refusalReason(*player, run.copy, *run.mission);
    if (reason.empty()) {
      join(run, *player);
      continue;
    }
    auto tip = formatText("%s未能一同进入：%s", player->hero.name, reason);
    world.showTip(leader, tip);
    world.showTip(*player, tip);
  }
}

void Copies::removeMember(Run& run, Player& player) {
  claimWheel(player);
  run.kind.onLeaving(run, player);
  runByHeroId_.erase(player.id);
  std::erase(run.members, player.id);
  if (!run.kind.options.isOnPublicMap) world.bag.collectDrops(run.zone, player);
  run.emptySince = world.now();
  player.side = 0;
  player.hasResult = false;
  player.revivalPlace.reset();
  if (player.isAlive()) return;
  player.hp = player.powers.maxHP;
  player.state = RoleState::common;
}

// Refuses the request if the player has already left: the exit button, the countdown and the wheel of fortune each send one, and the second
// may arrive before the client knows the answer to the first.
void Copies::leave(Player& player) {
  auto* run = valueAt(runByHeroId_, player.id);
  if (!run) return world.refuseSilently(player);
  removeMember(*run, player);
  player.send(MessageType::QUIT_COPY, {run->copy.copyId});
  auto& hero = player.hero;
  int mapId = std::exchange(hero.backMapId, 0);
  if (player.zone == &run->zone) world.travel.travelTo(player, mapId, MapPoint{hero.backX, hero.backY});
}

static bool hasGained(const Run& run, int64_t heroId) {
  auto& tally = run.tallies.at(heroId);
  return tally.hasSlainMonster || tally.exp != 0 || tally.copper != 0 || !countsOf(tally.goods).empty();
}

// Players who go offline inside a dungeon are brought back at the next login, unless the dungeon has ended for them, ends for whoever
// leaves, or is on a public map, which they can enter again by themselves. Players who are not brought back get a message at the login,
// because the result may not have reached the client.
void Copies::onLogout(Player& player) {
  if (!runByHeroId_.contains(player.id)) return;
  auto& run = *runByHeroId_.at(player.id);
  int hpAfterReturn = player.isAlive() ? player.hp : player.revivalHp();
  bool hasResult = run.tallies[player.id].endedAt != ServerTime::never;
  bool canReturn = !hasResult && !run.kind.options.endsForLeaver && !run.kind.options.isOnPublicMap;
  if (canReturn) run.disconnected[player.id] = {};  // set before removeMember(), because CopyKind::onLeaving() may read it
  else lossNotices_[player.id] = run.copy.name + (hasResult && run.kind.hasWon(run, player) ? "，奖励已经发放" : "");
  removeMember(run, player);
  if (!canReturn) return;
  player.hp = hpAfterReturn;
  // If the player has gained nothing yet, this visit does not count as one of today's entries until the player returns. After midnight
  // there is nothing to subtract, because the visit was counted the day before.
  int& entries = progress(player).entriesToday[run.copy.copyId];
  bool isRefunded = entries > 0 && !hasGained(run, player.id);
  if (isRefunded) --entries;
  run.disconnected[player.id].refundDay = isRefunded ? world.today() : 0;
}

// Brings a player back into the dungeon with the same health. The entry counts again if onLogout() has subtracted it today. The end of a
// dungeon is postponed by the time for which it was empty. If the dungeon has already ended, the player still gets the award.
void Copies::bringBackDisconnected(Player& player) {
  constexpr int RESULT_READING_SECONDS = 30;  // for loading the map and reading the result
  auto run = std::ranges::find_if(runs_, [&](Run& each) { return each.disconnected.contains(player.id); });
  if (auto notice = lossNotices_.extract(player.id)) world.showTip(player, "你离线期间，已离开" + notice.mapped());
  if (run == runs_.end()) return;
  bool isAlone = run->members.empty();
  if (run->state > Run::running) run->endsAt = std::max(run->endsAt, world.now() + RESULT_READING_SECONDS);
  else if (isAlone && run->endsAt != ServerTime::never) run->endsAt = run->endsAt + (world.now() - run->emptySince);
  addMember(*run, player);
  int refundDay = run->disconnected.extract(player.id).mapped().refundDay;
  if (refundDay == world.today()) ++progress(player).entriesToday[run->copy.copyId];
  sendProgress(player);  // the client counts each arrival as an entry
  world.showTip(player, isAlone ? "已回到刚才的副本" : "已回到队友身边");
}

Run* Copies::runOf(const Fighter& anybody) {
  auto* ownRun = anybody.kind == SceneObjType::player ? valueAt(runByHeroId_, anybody.id) : nullptr;
  if (ownRun) return ownRun;
  auto run = std::ranges::find_if(runs_, [&](Run& each) { return &each.zone == anybody.zone; });
  return run == runs_.end() ? nullptr : &*run;
}

bool Copies::isAwaiting(int64_t heroId) const {
  return std::ranges::any_of(runs_, [=](auto& run) { return run.disconnected.contains(heroId); });
}

std::vector<Player*> Copies::members(const Run& run) {
  std::vector<Player*> players;
  for (int64_t id : run.members) players.push_back(world.player(id));
  return players;
}

bool Copies::isAwaitingAnybody() const {
  return std::ranges::any_of(runs_, [](auto& run) { return !run.disconnected.empty(); });
}

void Copies::onSecond() {
  for (auto& run : runs_) {
    if (run.members.empty()) continue;
    bool isTimeUp = run.endsAt != ServerTime::never && world.now() >= run.endsAt;
    bool isRunning = run.state == Run::running;
    if (isRunning && run.nextWaveAt != ServerTime::never && world.now() >= run.nextWaveAt) startNextWave(run);
    if (isRunning && isTimeUp) run.kind.onTimeUp(run);
    else if (isRunning) run.kind.onRunSecond(run);
    else if (isTimeUp) sendMembersOut(run);
  }
  runs_.remove_if([this](Run& run) {
    bool isAwaitingMembers = !run.disconnected.empty() && world.now() < run.emptySince + RETURN_TIMEOUT_SECONDS;
    if (!run.members.empty() || isAwaitingMembers) return false;
    abandonRun(run);
    world.feature<DungeonBots>().dismissAll(run.zone);
    if (!run.kind.options.isOnPublicMap) world.closeInstance(run.zone);
    return true;
  });
}

void Copies::sendMembersOut(Run& run) {
  for (auto* player : members(run)) {
    endForPlayer(run, *player);  // rewards players who came back after the end and are still loading the map
    bool isAtWheel = run.tallies[player->id].prize.has_value();
    if (!isAtWheel) leave(*player);
  }
}

// Called when nobody can come back to the dungeon any more. Players who were disconnected just before the victory are mailed their award.
void Copies::abandonRun(Run& run) {
  for (auto& [heroId, disconnection] : run.disconnected)
    if (run.state != Run::won || !mailAward(run, heroId)) abandonHero(run, heroId);
}

void Copies::abandonHero(Run& run, int64_t heroId) {
  run.kind.onHeroLost(run, heroId);
  bool isRefunded = !hasGained(run, heroId);  // onLogout() has already given the attempt back; refundEntry() refunds the other costs
  if (isRefunded) run.kind.refundEntry(run, heroId);
  lossNotices_[heroId] = run.copy.name + (isRefunded ? "，本次不计次数" : "");
}

bool Copies::mailAward(Run& run, int64_t heroId) {
  Player absent;
  absent.id = heroId;
  absent.hero = *world.hero(heroId);
  absent.level = absent.hero.level;
  run.kind.onEntering(run, absent);  // sets the hero's side, on which hasWon() depends
  Goods award = run.kind.hasWon(run, absent) ? run.kind.reward(run, absent) : Goods{};
  if (award.empty()) return false;
  mailUnclaimed(world, heroId, run.copy.name + "奖励", award);
  if (run.disconnected[heroId].refundDay == world.today()) ++progress_[heroId].entriesToday[run.copy.copyId];
  lossNotices_[heroId] = run.copy.name + "，奖励已经寄出";
  return true;
}

void Copies::onWorldClosing() {
  std::ranges::for_each(runs_, [this](Run& run) { abandonRun(run); });
  for (auto& [heroId, notice] : lossNotices_) world.mail(heroId, {"副本中断", "你离线期间，已离开" + notice + "。", {}});
}

void Features::addCopies(World& world) { world.feature<Copies>(); }

}  // namespace sandbox
