// The guard dungeon, with fifty waves of monsters. Each wave has a time limit: monsters that survive it damage the guarded NPC and despawn.
// Kills earn the team points, which the players spend on summoning allied heroes.
#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/copy_kinds.h"
#include "protocol/fight.h"
#include "protocol/world.h"
#include "sandbox/copies/copies.h"
#include "sandbox/fight/fight.h"

namespace sandbox {
namespace {

class GuardCopy : public CopyKind {
 public:
  explicit GuardCopy(World& theWorld) : CopyKind(theWorld, {CopyId::DEFENED}, {.waves = 0}) {
    on(MessageType::COPY_NPCHPUPDATE, &GuardCopy::showTeam);
    on(MessageType::COPY_NPCCALL, &GuardCopy::call);
    on(MessageType::COPY_NPCUPDATE, &GuardCopy::upgrade);
  }

 private:
  static constexpr int WAVES = 50, IN_A_WAVE = 3, BOSS_EVERY = 5, MINION = 10822, GUARDED = 102023;
  static constexpr int OURS = 1, FOR_A_KILL = 10, WOUND = 10, MOST_CALLS = 5;
  struct Defence {
    int hp = 100, score = 0;
    std::map<int, int> stars{{1, 1}, {2, 1}};  // star level by kind of allied hero
    std::vector<std::pair<int, Monster*>> called;
    std::vector<Monster*> attackers;
  };
  static Defence& defence(Run& run) { return own<Defence>(run); }

  static MapPoint post(const Run& run) { return {run.field.ground->middle().x - 220, run.field.ground->middle().y}; }

  MapPoint placeFor(Run& run, Player& player) override {
    player.side = OURS;
    return CopyKind::placeFor(run, player);
  }

  // Here, `left` is the number of waves that have begun, which the client shows as the current wave. `total` is the number of all waves.
  void begin(Run& run) override {
    run.total = WAVES;
    copies().spawn(run, {.monsterId = GUARDED, .side = OURS}, post(run));
    nextWave(run);
  }

  void joined(Run& run, Player&) override { showHeroes(run); }

  // After a victory, the client asks the player whether to leave. If a dead player revives, the map is loaded again, which closes this
  // question. The client's new panel then sends COPY_TIMEUPDATE, and the answer brings the question back.
  void did(Player& player, const Deed& deed) override {
    auto* run = deed.kind == MessageType::COPY_TIMEUPDATE ? runOf(player) : nullptr;
    if (run && run->state == Run::won) player.send(MessageType::TRY_COPY_COMPLETE);
  }

  void nextWave(Run& run) {
    if (run.left == WAVES) return copies().end(run, Run::won);
    run.wave = run.left++;  // number of waves before this one
    auto& attackers = defence(run).attackers = {};
    MapPoint middle = run.field.ground->middle();
    int weakest = std::ranges::min(copies().members(run), {}, &Player::level)->level;
    for (int i = 0; i < IN_A_WAVE; ++i) {
      Foe foe{i == 0 && run.left % BOSS_EVERY == 0 ? run.mission->bossId : MINION,
              std::min(run.mission->needLevel + run.left / 2, weakest)};
      auto* monster = copies().spawn(run, foe, world.around({middle.x + 160, middle.y}, 70, 110));
      if (!monster) continue;
      monster->target = run.members[static_cast<size_t>(i) % run.members.size()];
      attackers.push_back(monster);
    }
    copies().tell(run, MessageType::COPY_MONSTER_COUNT, CopyMonsterCount{run.left, run.total});
    copies().setClock(run, run.copy.copyTime);
  }

  static Monster* firstAttacker(Run& run) {
    auto found = std::ranges::find_if(defence(run).attackers, &Monster::alive);
    return found == defence(run).attackers.end() ? nullptr : *found;
  }

  void slain(Run& run, Monster&, Player& by) override {
    run.shares[by.id].score += FOR_A_KILL;
    defence(run).score += FOR_A_KILL;
    if (firstAttacker(run)) return;
    for (auto* player : copies().members(run))
      copies().gain(run, *player, {experience(run.mission->awardExp), copper(run.mission->copper)});
    nextWave(run);
  }

  void timeUp(Run& run) override {
    while (auto* monster = firstAttacker(run)) {
      defence(run).hp = std::max(0, defence(run).hp - WOUND);
      monster->hp = 0, monster->returnsAt = INT64_MAX;
      world.tell(*monster, MessageType::TARGET_UPDATE_BLOOD, TargetUpdateBlood{monster->kind, monster->id, false, 0});
    }
    if (defence(run).hp > 0) return nextWave(run);
    for (auto* player : copies().members(run)) world.tip(*player, "仙子伤重，守护失败");
    copies().end(run, Run::lost);
  }

  void second(Run& run) override {
    auto* skill = Fight::plainSkill(0);
    for (auto [kind, hero] : defence(run).called) {
      auto* monster = firstAttacker(run);
      if (!monster || !skill) return;
      world.fight.strike(*hero, {monster}, *skill, 4 * defence(run).stars[kind], monster->place);
      if (!monster->alive()) world.raise(&Topic::killed, *monster, *copies().members(run).front());
    }
  }

  bool spend(Run& run, Player& player, int score) {
    if (defence(run).score < score) return world.refuse(player, "积分不足"), false;
    defence(run).score -= score;
    return true;
  }

  const DefCopyMonsterTemplateInfo* heroRow(Run* run, int kind, int above = 0) {
    bool known = run && defence(*run).stars.contains(kind);
    return known ? allTemplates::defCopyMonsterTemplateList->getMonster(kind, defence(*run).stars[kind] + above) : nullptr;
  }

  void call(Player& player, const CopyChoiceRequest& request) {
    auto* run = runOf(player);
    auto* row = heroRow(run, request.choice);
    if (!row || std::ssize(defence(*run).called) >= MOST_CALLS) return world.refuse(player, "现在无法召唤");
    if (!spend(*run, player, row->score)) return;
    MapPoint place = world.around(run->field.ground->middle(), 60, 130);
    if (auto* hero = copies().spawn(*run, {.monsterId = row->monsterId, .side = OURS}, place))
      defence(*run).called.emplace_back(request.choice, hero);
    showHeroes(*run);
  }

  void upgrade(Player& player, const CopyChoiceRequest& request) {
    auto* run = runOf(player);
    if (!heroRow(run, request.choice, 1)) return world.refuse(player, "现在无法升星");
    if (!spend(*run, player, heroRow(run, request.choice)->updateScore)) return;
    ++defence(*run).stars[request.choice];
    showHeroes(*run);
  }

  void showHeroes(Run& run) {
    CopyNpccalllist stars;
    CopyNpccalledlist called;
    for (auto [kind, star] : defence(run).stars) stars.stars.push_back({kind, star});
    for (auto [kind, hero] : defence(run).called) called.kinds.push_back(kind);
    copies().tell(run, MessageType::COPY_NPCCALLLIST, stars);
    copies().tell(run, MessageType::COPY_NPCCALLEDLIST, called);
    for (auto* player : copies().members(run)) showTeam(*player);
  }

  void showTeam(Player& player) {
    auto* run = runOf(player);
    if (!run) return;
    CopyNpchpupdate message{defence(*run).hp, {}, defence(*run).score};
    for (auto& [id, member] : run->field.players)
      message.members.push_back({member->hero.career, member->level, run->shares[id].score, member->hero.name});
    player.send(MessageType::COPY_NPCHPUPDATE, message);
  }

  Goods reward(Run& run, Player&) override { return goodsOf(run.mission->getRewardItems()); }

  void leaving(Run& run, Player& player) override {
    auto& share = run.shares[player.id];
    player.send(MessageType::COPY_DEFENCEDAWARD, CopyDefencedaward{run.copy.copyId, run.state == Run::won ? WAVES : run.wave, share.copper,
                                                                   share.exp, countsOf(share.goods)});
  }
};

}  // namespace

template class Listed<GuardCopy>;

}  // namespace sandbox
