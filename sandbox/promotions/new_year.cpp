// The new year event. Players reach five milestones by handing in gift bags. They also make three wishes a day, of which one is granted on
// the next day.
#include "protocol/promotions.h"
#include "sandbox/promotions/periods.h"
#include "sandbox/saved_data.h"

namespace sandbox {
namespace {

// Two halves share one Progress per hero. Handing in gifts raises the score and stamps it with its
// season, while the wish board works with the pool and the positions wished for. Each half has its
// own period. onNewDay settles both: it restarts a finished collection, grants one wish and draws
// a new pool.
class NewYearEvent : public Feature {
 public:
  explicit NewYearEvent(World& theWorld) : Feature(theWorld) {
    on(MessageType::NEW_YEAR_GET_PERCENT, &NewYearEvent::sendScore);
    on(MessageType::NEW_YEAR_GIVE, &NewYearEvent::handInGift);
    on(MessageType::NEW_YEAR_WISH_INFO, &NewYearEvent::sendWishBoard);
    on(MessageType::NEW_YEAR_AWARD, &NewYearEvent::refreshPrizes);
    on(MessageType::NEW_YEAR_CHOICE, &NewYearEvent::makeWishes);
  }

 private:
  using Rules = NewYearTemplateInfo;
  // Must hold at least POOL_SIZE entries, because drawPrizes shuffles a copy and cuts it to that
  // size; a shorter list would be filled up with blank goods.
  static inline const Goods PRIZES = {{100029, 3}, {101001, 15}, {103079, 3},  {100116, 5},  {709001, 5},  {709002, 3},  {709003, 1},
                                      {712001, 1}, {100007, 5},  {101005, 10}, {101010, 10}, {101020, 10}, {711002, 10}, boundGold(88)};

  struct Progress {
    int score = 0;
    Goods pool;
    std::vector<int> wishes;  // positions in `pool`, counted from 1
    int season = 0;           // of the score: when this year's event began, in seconds
    void fields(auto& io) { io(score, pool, wishes, season); }
  };

  void equipForTrial(Player& player) override { world.give(player, {{Rules::GIFT_ITEM, 10}, {Rules::REFRESH_ITEM, 2}}); }

  // Sends the refusal itself, so callers just return on false.
  bool checkIsRunning(Player& player, OperateActiveTemplateInfo::Kind kind) {
    if (runningPeriod(world, player.hero, kind)) return true;
    world.refuse(player, "活动已结束");
    return false;
  }

  int currentSeason(const Player& player) {
    // Differs from the start of a real season, so a score counts as out of season once the event
    // has ended.
    constexpr int NO_SEASON = -1;
    auto period = runningPeriod(world, player.hero, OperateActiveTemplateInfo::newYearGifts);
    return period ? static_cast<int>(period->beginData) : NO_SEASON;
  }

  void sendScore(Player& player) { player.send(MessageType::NEW_YEAR_GET_PERCENT, {progress_.read(player.id).score}); }

  bool hasReachedLastMilestone(const Player& player) {
    auto* last = allTemplates::newYearTemplateList->getAwardByIndex(Rules::STAGES);
    // If the table lacks the last milestone, it counts as reached and no more gifts are accepted.
    return !last || progress_.read(player.id).score >= last->score;
  }

  void handInGift(Player& player) {
    if (!checkIsRunning(player, OperateActiveTemplateInfo::newYearGifts)) return;
    // Checked before the payment, so no gift bag is used up beyond the last milestone.
    if (hasReachedLastMilestone(player)) return world.refuse(player, "福气已经集满了，明天可以重新开始");
    if (!world.pay(player, {{Rules::GIFT_ITEM, 1}})) return;
    auto& progress = progress_[player.id];
    // Stamped with each gift, so that onNewDay can tell whether the score belongs to the event
    // that is running now.
    progress.season = currentSeason(player);
    ++progress.score;
    auto* milestone = allTemplates::newYearTemplateList->getAwardByPercent(progress.score);
    if (milestone) world.give(player, goodsOf(milestone->awards()));
    sendScore(player);
  }

  void drawPrizes(Progress& progress) {
    progress.pool = PRIZES;
    std::ranges::shuffle(progress.pool, world.random);
    progress.pool.resize(Rules::POOL_SIZE);
  }

  // Does no range check: the position must lie between 1 and the size of the pool. makeWishes
  // ensures this for saved wishes.
  static const GoodsEntry& prizeAt(const Progress& progress, int position) { return progress.pool[position - 1]; }

  void sendWishBoard(Player& player) {
    auto& progress = progress_[player.id];
    // A hero's first look at the board draws the pool. Later looks show the same prizes until a
    // refresh or a new day.
    if (progress.pool.empty()) drawPrizes(progress);
    auto prize = [&](int at) { return NewYearWishInfo::Prize{at, prizeAt(progress, at).goodsTemplateId, prizeAt(progress, at).count}; };
    NewYearWishInfo message;
    for (int position = 1; position <= Rules::POOL_SIZE; ++position) message.offered.push_back(prize(position));
    for (int position : progress.wishes) message.wished.push_back(prize(position));
    player.send(MessageType::NEW_YEAR_WISH_INFO, message);
  }

  bool checkCanWish(Player& player) {
    if (!checkIsRunning(player, OperateActiveTemplateInfo::newYearWishes)) return false;
    // Saved wishes mark the day's turn as used; onNewDay clears them.
    if (progress_.read(player.id).wishes.empty()) return true;
    world.refuse(player, "今天已经许过愿了");
    return false;
  }

  void refreshPrizes(Player& player, const NewYearAwardRequest& request) {
    GoodsEntry price = request.kind == NewYearAwardRequest::withItem ? GoodsEntry{Rules::REFRESH_ITEM, 1} : gold(Rules::REFRESH_GOLD);
    // The check comes before the payment. It also keeps the pool fixed once wishes are made, since
    // they are stored as positions and a new draw would change what they mean.
    if (!checkCanWish(player) || !world.pay(player, {price})) return;
    drawPrizes(progress_[player.id]);
    sendWishBoard(player);
  }

  void makeWishes(Player& player, const NewYearChoiceRequest& request) {
    if (!checkCanWish(player)) return;
    auto& progress = progress_[player.id];
    std::set<int> distinctPositions(request.positions.begin(), request.positions.end());
    // Both sizes are needed: 2, 2, 5 has three positions but two different ones, and 1, 2, 3, 3
    // has three different ones but four positions.
    bool hasThreeDifferent = request.positions.size() == Rules::WISH_COUNT && distinctPositions.size() == Rules::WISH_COUNT;
    // The set is sorted, so its first and last elements are the lowest and highest positions. The
    // first test also keeps an empty set from being read. If no pool has been drawn yet, its size
    // of 0 rejects every choice.
    if (!hasThreeDifferent || *distinctPositions.begin() < 1 || *distinctPositions.rbegin() > std::ssize(progress.pool))
      return world.refuse(player, "请选择三个不同的心愿");
    progress.wishes = request.positions;
    sendWishBoard(player);
  }

  // Returns the gift bags that the player has handed in since the last milestone.
  void restartCollection(Player& player) {
    int rewardedScore = 0;
    int score = std::exchange(progress_[player.id].score, 0);
    // Finds the highest milestone that the score has reached. With milestones at 10 and 30 and a
    // score of 17, that is 10, and 7 gift bags go back by mail.
    for (auto& milestone : allTemplates::newYearTemplateList->getTemplates())
      if (milestone.score <= score) rewardedScore = std::max(rewardedScore, milestone.score);
    if (score > rewardedScore)
      world.mail(player.id,
                 {"新春集福", "集福已经结束，这些福袋还没有换到礼物。新春时可以再次献上。", {{Rules::GIFT_ITEM, score - rewardedScore}}});
    sendScore(player);
  }

  // The score returns to 0 on the day after a player has reached the last milestone, and when the season is over.
  void onNewDay(Player& player) override {
    auto& collection = progress_.read(player.id);
    bool isSeasonOver = collection.season != currentSeason(player);
    if (collection.score > 0 && (isSeasonOver || hasReachedLastMilestone(player))) restartCollection(player);
    // A hero who has never opened the wish board has no pool, and none is drawn here.
    if (progress_.read(player.id).pool.empty()) return;
    auto& progress = progress_[player.id];
    // There is no test for a running event, so wishes made on its last day are granted too. The
    // prize must be read before drawPrizes replaces the pool.
    if (!progress.wishes.empty()) {
      int grantedPosition = progress.wishes[world.randomInt(0, Rules::WISH_COUNT - 1)];
      world.mail(player.id, {"心愿成真", "你许下的心愿实现了一个。", {prizeAt(progress, grantedPosition)}});
    }
    progress.wishes.clear();
    drawPrizes(progress);
    sendWishBoard(player);
  }

  PerHero<Progress> progress_{world, "newYear"};
};

}  // namespace

void Features::addNewYearEvent(World& world) { world.feature<NewYearEvent>(); }

}  // namespace sandbox
