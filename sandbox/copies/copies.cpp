// How players enter dungeons, leave them and come back, and their progress. What happens inside is in runs.cpp.
#include "sandbox/copies/copies.h"

#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/welfare/vip_template.h"
#include "engine/base/text.h"
#include "sandbox/bag/bag.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/fight/fight.h"
#include "sandbox/gifts.h"
#include "sandbox/map/travel.h"

namespace sandbox {

const CopyMissionTemplateInfo* missionAt(int copyId, int position) {
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId);
  return copy ? allTemplates::copyMissionTemplateList->getTemplate(copy->missionIndexToId(position)) : nullptr;
}

std::vector<GoodsCount> countsOf(const Goods& goods) {
  std::vector<GoodsCount> counts;
  for (auto& entry : goods) {
    auto same = std::ranges::find(counts, entry.goodsTemplateId, &GoodsCount::goodsId);
    if (same != counts.end()) same->count += entry.count;
    else if (entry.count > 0) counts.push_back({entry.goodsTemplateId, entry.count});
  }
  return counts;
}

Copies::Copies(World& theWorld) : Topic(theWorld) {
  on<EnterCopyRequest>(MessageType::ENTER_COPY, [this](Player& player, auto& request) {
    enter(player, request.copyId, kindOf(request.copyId).positionFor(player, request.mission));
  });
  on(MessageType::QUIT_COPY, &Copies::leave);
  answerPages();
  answerPanels();
  world.fight.castLent = [this](Player& by, Player& target, int skillId) {
    auto* run = runOf(by);
    return run && run->kind.castLent(*run, by, target, skillId);
  };
}

void Copies::answerPages() {
  on<CopyRequest>(MessageType::COPY_MISSION_AWARD_LIST,
                  [this](Player& player, auto& request) { kindOf(request.copyId).showChests(player, request.copyId); });
  on<CopyMissionAwardGetRequest>(MessageType::COPY_MISSION_AWARD_GET,
                                 [this](Player& player, auto& request) { kindOf(request.copyId).takeChest(player, request.mission); });
  on<CopyRequest>(MessageType::COPY_MISSION_RESET, [this](Player& player, auto& request) { kindOf(request.copyId).reset(player); });
  on<CopyKingInfoRequest>(MessageType::COPY_KING_INFO,
                          [this](Player& player, auto& request) { kindOf(request.copyId).showKings(player, request.copyId); });
  on(MessageType::COPY_SD_ENTRUST, &Copies::sweep);
}

CopyKind& Copies::kindOf(int copyId) {
  auto found = kinds_.find(copyId);
  return found == kinds_.end() ? plain_ : *found->second;
}

int Copies::entriesLeft(const Hero& hero, const CopyTemplateInfo& copy) {
  if (!CopyRules::checkCount(copy.copyId)) return 1;
  auto* vip = copy.copyId == CopyId::MATERIAL ? allTemplates::vipTemplateList->getTemplate(hero.vipLevel()) : nullptr;
  auto& entries = progress_.read(hero.id).entries;
  auto used = entries.find(copy.copyId);
  return copy.dayTimes + (vip ? vip->materialCount : 0) - (used == entries.end() ? 0 : used->second);
}

void Copies::showProgress(Player& player) {
  CopyEnterCount message;
  auto& his = progress_.read(player.id);
  for (auto [copyId, count] : his.entries) message.counts.push_back({copyId, count});
  for (auto [copyId, mission] : his.best) message.maxMissions.push_back({copyId, mission});
  for (auto [copyId, mission] : his.today) message.todayMaxMissions.push_back({copyId, mission});
  for (auto& topic : world.topics())
    if (auto* kind = dynamic_cast<CopyKind*>(topic.get())) kind->describe(player, message);
  player.send(MessageType::COPY_ENTER_COUNT, message);
}

// Sets the values to 0 instead of removing them, because the client keeps each value until it is sent a new one.
void Copies::newDay(Player& player) {
  for (auto& [copyId, count] : progress(player).entries) count = 0;
  for (auto& [copyId, mission] : progress(player).today)
    if (!kindOf(copyId).rule.keepsProgress) mission = 0;
  showProgress(player);
}

void Copies::pass(Player& player, const CopyMissionTemplateInfo& mission, bool ofToday) {
  auto& best = progress(player).best[mission.copyId];
  auto& today = progress(player).today[mission.copyId];
  if (ofToday) today = std::max(today, mission.missionId + 1);
  bool isFurther = mission.missionId >= best;
  best = std::max(best, mission.missionId + 1);
  player.send(MessageType::COPY_MAXMISSION, CopyMaxmission{mission.copyId, best, today});
  world.did(player, {Deed::copyWon, 1, mission.copyId});
  if (isFurther) kindOf(mission.copyId).cameFurther(player);
}

Goods Copies::rewardOf(const Player& player, const CopyMissionTemplateInfo& mission) {
  Goods goods = goodsOf(mission.getRewardItems());
  auto addSuitable = [&](const std::vector<std::vector<int64_t>>& awards) {
    for (auto& entry : awards)
      if (int64_t career = numberAt(entry, 2); career == 0 || career == CareerType::getCareer(player.hero.career))
        goods.push_back(goodsOf({entry}).front());
  };
  if (progress(player).best[mission.copyId] <= mission.missionId) addSuitable(mission.firstAwards);
  if (progress(player).today[mission.copyId] <= mission.missionId) addSuitable(mission.todayFirstAwards);
  goods.insert(goods.end(), {experience(mission.awardExp), copper(mission.copper)});
  return goods;
}

void Copies::passUnfought(Player& player, const CopyMissionTemplateInfo& mission, Goods& reward) {
  std::ranges::copy(rewardOf(player, mission), std::back_inserter(reward));
  pass(player, mission);
}

int Copies::bestMission(const Hero& hero, int copyId) {
  auto& best = progress_.read(hero.id).best;
  return best.contains(copyId) ? best.at(copyId) : 0;
}

void Copies::sweep(Player& player, const CopyRequest& request) {
  auto goods = kindOf(request.copyId).sweep(player);
  if (!goods) return;
  world.give(player, *goods);
  CopySdEntrust message;
  for (auto& count : countsOf(*goods)) message.entries.push_back({count});
  player.send(MessageType::COPY_SD_ENTRUST, message);
}

std::string Copies::obstacle(Player& player, const CopyTemplateInfo& copy, const CopyMissionTemplateInfo& mission) {
  if (inside_.contains(player.id)) return "已经在副本中了";
  if (!player.field) return "现在无法进入副本";
  int from = std::max(copy.minLevel, mission.needLevel);
  if (player.level < from) return std::to_string(from) + "级后才能进入";
  if (player.level > copy.maxLevel) return "等级过高，不能进入副本";
  return entriesLeft(player.hero, copy) > 0 ? "" : "今日次数已用完";
}

Run* Copies::enter(Player& player, int copyId, int position) {
  if (copyId == CopyId::DEMON) position = std::max(1, position);  // the client sends 0 if the player has won nothing there today
  auto* mission = missionAt(copyId, position);
  if (!mission) return world.complain(player, "enters a mission that dungeon " + std::to_string(copyId) + " does not have"), nullptr;
  // Refuses a second tap that was sent before the first one was answered.
  if (inside_.contains(player.id) && !player.onMap) return world.refuse(player), nullptr;
  auto why = player.alive() ? obstacle(player, *allTemplates::copyTemplateList->getTemplate(copyId), *mission) : "现在无法进入副本";
  if (!why.empty()) return world.refuse(player, why), nullptr;
  auto& kind = kindOf(copyId);
  if (!kind.admit(player, *mission)) return nullptr;

  auto going = std::ranges::find_if(runs_, [&](Run& run) {
    // A new player joins only a dungeon that goes on for at least this many seconds, otherwise a new one is opened. The shortest shared
    // dungeon, the quiz, lasts 160 s.
    constexpr int WORTH_AN_ENTRY = 100;
    bool lasts = run.endsAt == 0 || run.endsAt >= world.seconds() + WORTH_AN_ENTRY;
    return kind.rule.shared && run.mission == mission && run.state <= Run::running && lasts;
  });
  Run* run = going != runs_.end() ? &*going : open(copyId, position);
  if (run) join(*run, player);
  else world.refuse(player, "副本暂未开放");
  return run;
}

Run* Copies::open(int copyId, int position) {
  auto* mission = missionAt(copyId, position);
  auto& kind = kindOf(copyId);
  Field* field = !mission ? nullptr : kind.rule.wild ? world.openField(mission->mapId) : world.openInstance(mission->mapId);
  if (!field) return nullptr;
  return &runs_.emplace_back(Run{kind, *allTemplates::copyTemplateList->getTemplate(copyId), mission, *field});
}

void Copies::join(Run& run, Player& player) {
  ++progress(player).entries[run.copy.copyId];
  player.hp = player.powers.maxHP;
  bringIn(run, player);
  world.did(player, {Deed::copyEntered, 1, run.copy.copyId});
}

void Copies::bringIn(Run& run, Player& player) {
  auto& hero = player.hero;
  // A player who is still in another dungeon leaves that one first.
  if (auto before = inside_.find(player.id); before != inside_.end()) takeOut(*before->second, player);
  if (!hero.backMapId) std::tie(hero.backMapId, hero.backX, hero.backY) = std::tuple(hero.mapId, player.place.x, player.place.y);
  inside_[player.id] = &run;
  run.members.push_back(player.id);
  run.shares.try_emplace(player.id);
  player.state = RoleState::common;
  player.risesAt = run.kind.placeFor(run, player);

  // The quiz and the cross-server bosses are shared dungeons. For them, the client treats an ENTER_COPY with the count 1 as a refusal, but
  // COPY_ENTER_IN always lets the player in.
  CopyEnterIn entry{run.copy.copyId, 1, run.mission->missionId};
  if (run.kind.rule.shared || run.copy.isTeamCopy()) player.send(MessageType::COPY_ENTER_IN, entry);
  else player.send(MessageType::ENTER_COPY, EnterCopy{entry});
  world.travel.go(player, run.field, player.risesAt);
}

// Brings in the leader's team-mates. Human players are checked again, because much may have changed since they agreed. Dead ones revive.
void Copies::bringAlong(Run& run, Player& leader, const std::vector<int64_t>& mates) {
  for (int64_t id : mates) {
    auto* player = world.player(id);
    if (id >= FIRST_BOT) world.topic<Fighters>().bring(run.field, *world.hero(id), {leader.side, world.around(leader.place, 60, 60)});
    else if (auto why = player ? obstacle(*player, run.copy, *run.mission) : ""; !why.empty())
      for (auto* one : {&leader, player}) world.tip(*one, filled("%s未能一同进入：%s", player->hero.name, why));
    else if (player) join(run, *player);
  }
}

void Copies::takeOut(Run& run, Player& player) {
  claimWheel(player);
  run.kind.leaving(run, player);
  inside_.erase(player.id);
  std::erase(run.members, player.id);
  if (!run.kind.rule.wild) world.bag.takeAlong(run.field, player);
  run.emptySince = world.seconds();
  player.side = 0;
  player.hasResult = false;
  player.risesAt.reset();
  if (!player.alive()) player.hp = player.powers.maxHP, player.state = RoleState::common;
}

// Refuses the request if the player has already left: the exit button, the countdown and the wheel of fortune each send one, and the second
// may arrive before the client knows the answer to the first.
void Copies::leave(Player& player) {
  auto found = inside_.find(player.id);
  if (found == inside_.end()) return world.refuse(player);
  auto& run = *found->second;
  takeOut(run, player);
  player.send(MessageType::QUIT_COPY, QuitCopy{run.copy.copyId});
  auto& hero = player.hero;
  int mapId = std::exchange(hero.backMapId, 0);
  if (player.field == &run.field) world.travel.go(player, mapId, MapPoint{hero.backX, hero.backY});
}

static bool hasGained(const Run& run, int64_t heroId) {
  auto& share = run.shares.at(heroId);
  return share.slew || share.exp != 0 || share.copper != 0 || !countsOf(share.goods).empty();
}

// Players who go offline inside a dungeon are brought back at the next login, unless the dungeon has ended for them, ends for whoever
// leaves, or is on a public map, which they can enter again by themselves. Players who are not brought back get a message at the login,
// because the result may not have reached the client.
void Copies::loggedOut(Player& player) {
  auto found = inside_.find(player.id);
  if (found == inside_.end()) return;
  auto& run = *found->second;
  int life = player.alive() ? player.hp : player.lifeAfterReturn();  // a dead player returns with the health that a revival gives
  bool hasResult = run.shares[player.id].endedAt;
  bool comesBack = !hasResult && !run.kind.rule.endsForLeaver && !run.kind.rule.wild;
  if (comesBack) run.cutOff[player.id] = 0;  // set before takeOut(), because CopyKind::leaving() may read it
  else missed_[player.id] = run.copy.name + (hasResult && run.kind.hasWon(run, player) ? "，奖励已经发放" : "");
  takeOut(run, player);
  if (!comesBack) return;
  player.hp = life;
  // If the player has gained nothing yet, this visit does not count as one of today's entries until the player returns. After midnight
  // there is nothing to subtract, because the visit was counted the day before.
  int& entries = progress(player).entries[run.copy.copyId];
  bool givenBack = entries > 0 && !hasGained(run, player.id);
  if (givenBack) --entries;
  run.cutOff[player.id] = givenBack ? world.today() : 0;
}

// Brings a player back into the dungeon with the same health. The entry counts again if loggedOut() has subtracted it today. The end of a
// dungeon is postponed by the time for which it was empty. If the dungeon has already ended, the player still gets the award.
void Copies::comeBack(Player& player) {
  constexpr int TIME_TO_READ = 30;  // seconds, for loading the map and reading the result
  auto run = std::ranges::find_if(runs_, [&](Run& each) { return each.cutOff.contains(player.id); });
  if (auto missed = missed_.extract(player.id)) world.tip(player, "你离线期间，已离开" + missed.mapped());
  if (run == runs_.end()) return;
  bool alone = run->members.empty();
  if (run->state > Run::running) run->endsAt = std::max(run->endsAt, world.seconds() + TIME_TO_READ);
  else if (alone && run->endsAt) run->endsAt += world.seconds() - run->emptySince;
  bringIn(*run, player);
  if (run->cutOff.extract(player.id).mapped() == world.today()) ++progress(player).entries[run->copy.copyId];
  showProgress(player);  // the client counts each arrival as an entry
  world.tip(player, alone ? "已回到刚才的副本" : "已回到队友身边");
}

Run* Copies::runOf(const Fighter& anybody) {
  if (auto found = inside_.find(anybody.id); anybody.kind == SceneObjType::player && found != inside_.end()) return found->second;
  auto found = std::ranges::find_if(runs_, [&](Run& run) { return &run.field == anybody.field; });
  return found == runs_.end() ? nullptr : &*found;
}

bool Copies::awaits(int64_t heroId) const {
  return std::ranges::any_of(runs_, [=](auto& run) { return run.cutOff.contains(heroId); });
}

std::vector<Player*> Copies::members(const Run& run) {
  std::vector<Player*> all;
  for (int64_t id : run.members) all.push_back(world.player(id));
  return all;
}

bool Copies::awaitsAnybody() const {
  return std::ranges::any_of(runs_, [](auto& run) { return !run.cutOff.empty(); });
}

void Copies::everySecond() {
  constexpr int KEPT_FOR = 10 * 60;  // seconds that a dungeon waits for disconnected players
  for (auto& run : runs_) {
    if (run.members.empty()) continue;
    bool due = run.endsAt && world.seconds() >= run.endsAt;
    if (run.state == Run::running) due ? run.kind.timeUp(run) : run.kind.second(run);
    else if (due)
      for (auto* player : members(run)) {
        endFor(run, *player);  // rewards players who came back after the end and are still loading the map
        bool spins = run.shares[player->id].prize.has_value();
        if (!spins) leave(*player);
      }
  }
  runs_.remove_if([this](Run& run) {
    bool awaited = !run.cutOff.empty() && world.seconds() < run.emptySince + KEPT_FOR;
    if (!run.members.empty() || awaited) return false;
    giveUp(run);
    world.topic<Fighters>().dismissAll(run.field);
    if (!run.kind.rule.wild) world.closeInstance(run.field);
    return true;
  });
}

// Called when nobody can come back to the dungeon any more. Players who were disconnected just before the victory are mailed their award.
void Copies::giveUp(Run& run) {
  for (auto [heroId, day] : run.cutOff)
    if (run.state != Run::won || !mailAward(run, heroId)) forsake(run, heroId);
}

void Copies::forsake(Run& run, int64_t heroId) {
  run.kind.forsaken(run, heroId);
  bool free = !hasGained(run, heroId);  // loggedOut() has already given the attempt back; giveBack() refunds the other costs of entering
  if (free) run.kind.giveBack(run, heroId);
  missed_[heroId] = run.copy.name + (free ? "，本次不计次数" : "");
}

bool Copies::mailAward(Run& run, int64_t heroId) {
  Player absent;
  absent.id = heroId;
  absent.hero = *world.hero(heroId);
  absent.level = absent.hero.level;
  run.kind.placeFor(run, absent);  // sets the hero's side, on which hasWon() depends
  Goods award = run.kind.hasWon(run, absent) ? run.kind.reward(run, absent) : Goods{};
  if (award.empty()) return false;
  mailUnfetched(world, heroId, run.copy.name + "奖励", award);
  if (run.cutOff[heroId] == world.today()) ++progress_[heroId].entries[run.copy.copyId];
  missed_[heroId] = run.copy.name + "，奖励已经寄出";
  return true;
}

void Copies::closing() {
  std::ranges::for_each(runs_, [this](Run& run) { giveUp(run); });
  for (auto& [heroId, what] : missed_) world.mail(heroId, {"副本中断", "你离开期间，已离开" + what + "。", {}});
}

template class Listed<Copies>;

}  // namespace sandbox
