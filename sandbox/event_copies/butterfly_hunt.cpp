// The butterfly hunt: a swarm every half minute. Catches and score count for a round, its rewards once a day.
#include "data/static/copies/copy_template.h"
#include "data/static/copies/yi_chui_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/event_copies.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/timed_copy.h"
#include "sandbox/daily/double_rewards.h"
#include "sandbox/gifts.h"

namespace sandbox {
namespace {

class ButterflyHunt : public TimedCopy {
 public:
  explicit ButterflyHunt(World& theWorld) : TimedCopy(theWorld, CopyId::YICHUI, {{19, at(17), at(17, 20)}}) {
    on(MessageType::YCDY_INFO, &ButterflyHunt::show);
    on(MessageType::YCDY_AWARD, &ButterflyHunt::claim);
    on(MessageType::YCDY_CARD_AWARD, &ButterflyHunt::draw);
  }

 private:
  static constexpr int SWARM_EVERY = 30;  // s
  struct Butterfly {
    int monsterId, inASwarm, points;
  };
  static constexpr Butterfly KINDS[] = {{162001, 6, 20}, {162002, 4, 30}, {162003, 3, 50}, {162004, 2, 70}, {162005, 1, 100}};
  struct Hunt {
    int score = 0, paid = 0;  // the second is the part of the first for which he has had his experience
    std::map<int, int> catches;
  };
  struct Today {
    std::vector<int> claimed;
    bool drawn = false;
    void fields(auto& io) { io(claimed, drawn); }
  };

  void begin(Run& run) override { swarm(run); }

  void second(Run& run) override {
    if (world.seconds() >= std::any_cast<int>(run.own)) swarm(run);
  }

  // As many as were caught of each kind. Friends bring as many again each, or two of four would go home with nothing.
  void swarm(Run& run) {
    auto hunters = std::ssize(run.members);
    for (auto [monsterId, inASwarm, points] : KINDS) {
      auto flies = [&](auto& entry) { return entry.second.alive() && entry.second.row->monsterId == monsterId; };
      for (auto count = std::ranges::count_if(run.field.monsters, flies); count < inASwarm * hunters; ++count)
        copies().spawn(run, {.monsterId = monsterId, .harmless = true}, world.around(run.field.ground->middle(), 360, 200));
    }
    run.own = world.seconds() + SWARM_EVERY;
    copies().tell(run, MessageType::YCDY_MON_TIME, YcdyMonTime{std::any_cast<int>(run.own)});
  }

  void joined(Run& run, Player& player) override {
    player.send(MessageType::YCDY_CARD, YcdyCard{today_.read(player.id).drawn});
    player.send(MessageType::YCDY_MON_TIME, YcdyMonTime{std::any_cast<int>(run.own)});
  }

  MapPoint arrival(Run& run, Player& player) override {
    if (!run.cutOff.contains(player.id)) hunts_[player.id] = {};  // else he has only lost his line
    return TimedCopy::arrival(run, player);
  }

  void slain(Run&, Monster& monster, Player& by) override {
    auto* kind = std::ranges::find(KINDS, monster.row->monsterId, &Butterfly::monsterId);
    auto& hunt = hunts_[by.id];
    ++hunt.catches[kind->monsterId];
    hunt.score = std::min(YcdyInfo::GOAL, hunt.score + kind->points);
    show(by);
  }

  void show(Player& player) {
    YcdyInfo message{hunts_[player.id].score, {}, today_.read(player.id).claimed};
    for (auto [monsterId, count] : hunts_[player.id].catches) message.catches.push_back({monsterId, count});
    player.send(MessageType::YCDY_INFO, message);
  }

  void claim(Player& player, const CopyChoiceRequest& request) {
    auto* tier = allTemplates::yichuiTemplate->getTemplate(request.choice);
    auto& claimed = today_[player.id].claimed;
    if (!tier || !tier->reachedBy(hunts_[player.id].catches)) return world.refuse(player, "还没有达成这个目标");
    if (!claimOnce(world, player, claimed, tier->id, true, goodsOf(tier->awardList))) return;
    player.send(MessageType::YCDY_AWARD);
    show(player);
  }

  void draw(Player& player) {
    auto* mission = missionAt(CopyId::YICHUI, 1);
    Goods prizes = mission ? goodsOf(mission->getRewardItems()) : Goods{};
    if (prizes.empty() || hunts_[player.id].score < YcdyInfo::GOAL || std::exchange(today_[player.id].drawn, true))
      return world.refuse(player, "现在不能翻牌");
    auto prize = prizes[static_cast<size_t>(world.chance(0, static_cast<int>(prizes.size()) - 1))];
    world.give(player, {prize});
    player.send(MessageType::YCDY_CARD_AWARD, YcdyCardAward{{prize.goodsTemplateId, prize.count}});
  }

  Goods reward(Run&, Player&) override { return {}; }
  void ended(Run&, Player& player) override { world.tip(player, "捕蝶结束，离开时发放经验"); }

  void leaving(Run& run, Player& player) override {
    auto& hunt = hunts_[player.id];
    int points = hunt.score - std::exchange(hunt.paid, hunt.score);
    copies().gain(run, player, {experience(points * player.level * YcdyInfo::EXP_FOR_A_POINT * weekendFactor(world))});
  }

  std::map<int64_t, Hunt> hunts_;  // the last of each hero: its rewards may be claimed on the way out
  PerDay<Today> today_{world, "butterflyHunt"};
};

}  // namespace

template class Listed<ButterflyHunt>;

}  // namespace sandbox
