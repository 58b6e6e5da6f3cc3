// The butterfly hunt, an event in which players catch butterflies. New ones appear every half minute. Catches and score count for one hunt,
// and each reward can be claimed once a day.
#include "data/static/copies/copy_template.h"
#include "data/static/copies/yi_chui_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/event_copies.h"
#include "sandbox/chat/talk.h"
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
  static constexpr int SWARM_EVERY = 30;  // seconds
  struct Butterfly {
    int monsterId, inASwarm, points;
  };
  static constexpr Butterfly KINDS[] = {{162001, 6, 20}, {162002, 4, 30}, {162003, 3, 50}, {162004, 2, 70}, {162005, 1, 100}};
  struct Today {
    std::vector<int> claimed;
    bool drawn = false;
    int score = 0, paid = 0;     // of the latest hunt; `paid` is the part of the score for which the player has got experience
    std::map<int, int> catches;  // by monster id, in the latest hunt
    void fields(auto& io) { io(claimed, drawn, score, paid, catches); }
  };

  void begin(Run& run) override { swarm(run); }

  void second(Run& run) override {
    if (world.seconds() >= own<int>(run)) swarm(run);
  }

  // Replaces the butterflies that were caught. Their number grows with the number of players, otherwise some players would catch none.
  void swarm(Run& run) {
    auto hunters = std::ssize(run.members);
    for (auto [monsterId, inASwarm, points] : KINDS) {
      auto flies = [&](auto& entry) { return entry.second.alive() && entry.second.row->monsterId == monsterId; };
      for (auto count = std::ranges::count_if(run.field.monsters, flies); count < inASwarm * hunters; ++count)
        copies().spawn(run, {.monsterId = monsterId, .harmless = true}, world.around(run.field.ground->middle(), 360, 200));
    }
    own<int>(run) = world.seconds() + SWARM_EVERY;
    copies().tell(run, MessageType::YCDY_MON_TIME, YcdyMonTime{own<int>(run)});
  }

  void joined(Run& run, Player& player) override {
    player.send(MessageType::YCDY_CARD, YcdyCard{today_.read(player.id).drawn});
    player.send(MessageType::YCDY_MON_TIME, YcdyMonTime{own<int>(run)});
  }

  MapPoint arrival(Run& run, Player& player) override {
    if (!run.cutOff.contains(player.id)) {  // players who return after a disconnection keep their score
      auto& today = today_[player.id];
      mailRest(player.id, today);
      today.score = today.paid = 0;
      today.catches.clear();
    }
    return TimedCopy::arrival(run, player);
  }

  void slain(Run&, Monster& monster, Player& by) override {
    auto* kind = std::ranges::find(KINDS, monster.row->monsterId, &Butterfly::monsterId);
    auto& today = today_[by.id];
    ++today.catches[kind->monsterId];
    today.score = std::min(YcdyInfo::GOAL, today.score + kind->points);
    show(by);
  }

  void show(Player& player) {
    auto& today = today_.read(player.id);
    YcdyInfo message{today.score, {}, today.claimed};
    for (auto [monsterId, count] : today.catches) message.catches.push_back({monsterId, count});
    player.send(MessageType::YCDY_INFO, message);
  }

  void claim(Player& player, const CopyChoiceRequest& request) {
    auto& today = today_[player.id];
    if (!claimOnce(world, player, today.claimed, request.choice, tiersOf(today))) return;
    player.send(MessageType::YCDY_AWARD);
    show(player);
  }

  void draw(Player& player) {
    Goods prize = takeCard(today_[player.id]);
    if (prize.empty()) return world.refuse(player, "现在不能翻牌");
    world.give(player, prize);
    world.talk.reportGain(player.hero, NoticeCode::yichuiReawardNotice, prize);
    player.send(MessageType::YCDY_CARD_AWARD, YcdyCardAward{{prize.front().goodsTemplateId, prize.front().count}});
  }

  static Awards tiersOf(const Today& today) {
    Awards awards;
    for (auto& tier : allTemplates::yichuiTemplate->getTemplates())
      awards.push_back({tier.id, tier.reachedBy(today.catches), goodsOf(tier.awardList)});
    return awards;
  }

  Goods takeCard(Today& today) {  // empty if the player has not earned a card, or has drawn it already
    auto* mission = missionAt(CopyId::YICHUI, 1);
    Goods prizes = mission ? goodsOf(mission->getRewardItems()) : Goods{};
    if (prizes.empty() || today.score < YcdyInfo::GOAL || std::exchange(today.drawn, true)) return {};
    return {world.anyOf(prizes)};
  }

  void mailRest(int64_t heroId, Today& day) {
    endAwards(world, heroId, day.claimed, tiersOf(day), "捕蝶奖励");
    mailUnfetched(world, heroId, "捕蝶奖励", takeCard(day));
  }

  Goods reward(Run&, Player&) override { return {}; }
  void ended(Run&, Player& player) override { world.tip(player, "捕蝶结束，离开时发放经验"); }

  void leaving(Run& run, Player& player) override { copies().gain(run, player, {experienceDue(player, today_[player.id])}); }

  GoodsEntry experienceDue(const Player& player, Today& day) {
    int points = day.score - std::exchange(day.paid, day.score);
    return experience(points * player.level * YcdyInfo::EXP_FOR_A_POINT * weekendFactor(world));
  }

  // Mails the unclaimed rewards. This waits for the logout, because the player can still claim them after leaving the hunt. Players who
  // return to a hunt after a disconnection continue it, and the mailed rewards count as claimed.
  void loggedOut(Player& player) override {
    if (today_.read(player.id).score > 0) mailRest(player.id, today_[player.id]);
  }

  // Mails the unclaimed rewards of the day before. For players who are hunting at midnight, the score begins again at 0.
  void newDay(Player& player) override {
    TimedCopy::newDay(player);
    auto past = today_.takePast(player.id);
    if (!past) return;
    mailRest(player.id, *past);
    world.give(player, {experienceDue(player, *past)});
    if (auto* run = runOf(player)) joined(*run, player), show(player);
  }

  PerDay<Today> today_{world, "butterflyHunt"};
};

}  // namespace

template class Listed<ButterflyHunt>;

}  // namespace sandbox
