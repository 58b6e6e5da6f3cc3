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
  explicit ButterflyHunt(World& theWorld) : TimedCopy(theWorld, CopyId::YICHUI, {ActivityIconList::HUDIE}) {
    on(MessageType::YCDY_INFO, &ButterflyHunt::sendProgress);
    on(MessageType::YCDY_AWARD, &ButterflyHunt::claimTier);
    on(MessageType::YCDY_CARD_AWARD, &ButterflyHunt::drawCard);
  }

 private:
  static constexpr int SWARM_INTERVAL_SECONDS = 30;
  struct Butterfly {
    int monsterId, countPerHunter, points;
  };
  static constexpr Butterfly KINDS[] = {{162001, 6, 20}, {162002, 4, 30}, {162003, 3, 50}, {162004, 2, 70}, {162005, 1, 100}};
  struct HuntProgress {
    std::vector<int> claimedTiers;
    bool hasDrawnCard = false;
    int score = 0, paidScore = 0;  // of the latest hunt; `paidScore` is the part of the score for which the player has got experience
    std::map<int, int> catches;    // by monster id, in the latest hunt
    void fields(auto& io) { io(claimedTiers, hasDrawnCard, score, paidScore, catches); }
  };

  static int& nextSwarmAtSeconds(Run& run) { return dataOf<int>(run); }

  void onBegin(Run& run) override { replaceCaughtButterflies(run); }

  void onRunSecond(Run& run) override {
    if (world.nowSeconds() >= nextSwarmAtSeconds(run)) replaceCaughtButterflies(run);
  }

  // The number of butterflies grows with the number of players, otherwise some players would catch none.
  void replaceCaughtButterflies(Run& run) {
    auto hunters = std::ssize(run.members);
    for (auto [monsterId, countPerHunter, points] : KINDS) {
      auto isAliveOfKind = [&](auto& entry) { return entry.second.isAlive() && entry.second.row->monsterId == monsterId; };
      for (auto count = std::ranges::count_if(run.zone.monsters, isAliveOfKind); count < countPerHunter * hunters; ++count)
        copies().spawn(run, {.monsterId = monsterId, .isHarmless = true}, world.randomPointNear(run.zone.ground->middle(), 360, 200));
    }
    nextSwarmAtSeconds(run) = world.nowSeconds() + SWARM_INTERVAL_SECONDS;
    copies().sendToMembers(run, MessageType::YCDY_MON_TIME, {ServerTime{nextSwarmAtSeconds(run)}});
  }

  void onArrival(Run& run, Player& player) override { sendCardAndSwarm(run, player); }

  void sendCardAndSwarm(Run& run, Player& player) {
    player.send(MessageType::YCDY_CARD, {progress_.read(player.id).hasDrawnCard});
    player.send(MessageType::YCDY_MON_TIME, {ServerTime{nextSwarmAtSeconds(run)}});
  }

  void onEntering(Run& run, Player& player) override {
    TimedCopy::onEntering(run, player);
    if (run.disconnected.contains(player.id)) return;  // players who return after a disconnection keep their score
    auto& progress = progress_[player.id];
    mailUnclaimedRewards(player.id, progress);
    progress.score = 0;
    progress.paidScore = 0;
    progress.catches.clear();
  }

  void onMonsterSlain(Run&, Monster& monster, Player& killer) override {
    auto* kind = findBy(KINDS, monster.row->monsterId, &Butterfly::monsterId);
    if (!kind) return;
    auto& progress = progress_[killer.id];
    ++progress.catches[kind->monsterId];
    progress.score = std::min(YcdyInfo::MAX_SCORE, progress.score + kind->points);
    sendProgress(killer);
  }

  void sendProgress(Player& player) {
    auto& progress = progress_.read(player.id);
    YcdyInfo message{progress.score, {}, progress.claimedTiers};
    for (auto [monsterId, count] : progress.catches) message.catches.push_back({monsterId, count});
    player.send(MessageType::YCDY_INFO, message);
  }

  void claimTier(Player& player, const CopyChoiceRequest& request) {
    auto& progress = progress_[player.id];
    if (!claimOnce(world, player, progress.claimedTiers, request.choice, tierAwards(progress))) return;
    player.send(MessageType::YCDY_AWARD);
    sendProgress(player);
  }

  void drawCard(Player& player) {
    Goods prize = takeCard(progress_[player.id]);
    if (prize.empty()) return world.refuse(player, "现在不能翻牌");
    world.give(player, prize);
    world.talk.announceRareGain(player.hero, NoticeCode::yichuiReawardNotice, prize);
    player.send(MessageType::YCDY_CARD_AWARD, {{prize.front().goodsTemplateId, prize.front().count}});
  }

  static Awards tierAwards(const HuntProgress& progress) {
    Awards awards;
    for (auto& tier : allTemplates::yichuiTemplate->getTemplates())
      awards.push_back({tier.id, tier.isReachedBy(progress.catches), goodsOf(tier.awardList)});
    return awards;
  }

  Goods takeCard(HuntProgress& progress) {  // empty if the player has not earned a card, or has drawn it already
    auto* mission = missionAt(CopyId::YICHUI, 1);
    Goods prizes = mission ? goodsOf(mission->getRewardItems()) : Goods{};
    if (prizes.empty() || progress.score < YcdyInfo::MAX_SCORE || progress.hasDrawnCard) return {};
    progress.hasDrawnCard = true;
    return {world.randomElement(prizes)};
  }

  void mailUnclaimedRewards(int64_t heroId, HuntProgress& progress) {
    mailUnclaimedAwards(world, heroId, progress.claimedTiers, tierAwards(progress), "捕蝶奖励");
    mailUnclaimed(world, heroId, "捕蝶奖励", takeCard(progress));
  }

  Goods reward(Run&, Player&) override { return {}; }
  void onEnded(Run&, Player& player) override { world.showTip(player, "捕蝶结束，离开时发放经验"); }

  void onLeaving(Run& run, Player& player) override {
    copies().giveLoot(run, player, {takeUnpaidExperience(player, progress_[player.id])});
  }

  GoodsEntry takeUnpaidExperience(const Player& player, HuntProgress& progress) {
    int points = progress.score - progress.paidScore;
    progress.paidScore = progress.score;
    return experience(points * player.level * YcdyInfo::EXP_PER_POINT * weekendFactor(world));
  }

  // Mails the unclaimed rewards. This waits for the logout, because the player can still claim them after leaving the hunt. Players who
  // return to a hunt after a disconnection continue it, and the mailed rewards count as claimed.
  void onLogout(Player& player) override {
    if (progress_.read(player.id).score > 0) mailUnclaimedRewards(player.id, progress_[player.id]);
  }

  // Mails the unclaimed rewards of the day before. For players who are hunting at midnight, the score begins again at 0.
  void onNewDay(Player& player) override {
    TimedCopy::onNewDay(player);
    auto previous = progress_.takePrevious(player.id);
    if (!previous) return;
    mailUnclaimedRewards(player.id, *previous);
    world.give(player, {takeUnpaidExperience(player, *previous)});
    if (auto* run = runOf(player)) {
      sendCardAndSwarm(*run, player);
      sendProgress(player);
    }
  }

  PerDay<HuntProgress> progress_{world, "butterflyHunt"};
};

}  // namespace

void Features::addButterflyHunt(World& world) { world.feature<ButterflyHunt>(); }

}  // namespace sandbox
