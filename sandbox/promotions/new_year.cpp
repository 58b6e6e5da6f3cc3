// The new year event. Players reach five milestones by handing in gift bags. They also make three wishes a day, of which one is granted on
// the next day.
#include "data/static/activities/operate_template.h"
#include "protocol/promotions.h"
#include "sandbox/kept.h"
#include "sandbox/promotions/periods.h"

namespace sandbox {
namespace {

class NewYearEvent : public Topic {
 public:
  explicit NewYearEvent(World& theWorld) : Topic(theWorld) {
    on(MessageType::NEW_YEAR_GET_PERCENT, &NewYearEvent::tellScore);
    on(MessageType::NEW_YEAR_GIVE, &NewYearEvent::handIn);
    on(MessageType::NEW_YEAR_WISH_INFO, &NewYearEvent::tellBoard);
    on(MessageType::NEW_YEAR_AWARD, &NewYearEvent::redeal);
    on(MessageType::NEW_YEAR_CHOICE, &NewYearEvent::wish);
  }

 private:
  using Rules = NewYearTemplateInfo;
  static inline const Goods PRIZES = {{100029, 3}, {101001, 15}, {103079, 3},  {100116, 5},  {709001, 5},  {709002, 3},  {709003, 1},
                                      {712001, 1}, {100007, 5},  {101005, 10}, {101010, 10}, {101020, 10}, {711002, 10}, boundGold(88)};

  struct Kept {
    int score = 0;
    Goods pool;
    std::vector<int> wishes;  // positions in `pool`, counted from 1
    void fields(auto& io) { io(score, pool, wishes); }
  };

  void equipForTrial(Player& player) override { world.give(player, {{Rules::GIFT_ITEM, 10}, {Rules::REFRESH_ITEM, 2}}); }

  // Whether the event runs. If not, tells the player so and returns false.
  bool runs(Player& player, int kind) {
    auto* row = allTemplates::operateActiveTemplateList->getTemplate(kind);
    if (row && row->period.runs(timeFor(world, player.hero))) return true;
    return world.refuse(player, "活动已结束"), false;
  }

  void tellScore(Player& player) { player.send(MessageType::NEW_YEAR_GET_PERCENT, NewYearScore{kept_.read(player.id).score}); }

  bool isFull(const Player& player) {
    auto* last = allTemplates::newYearTemplateList->getAwardByIndex(Rules::STAGES);
    return !last || kept_.read(player.id).score >= last->score;
  }

  void handIn(Player& player) {
    if (!runs(player, OperateActiveTemplateInfo::newYearGifts)) return;
    if (isFull(player)) return world.refuse(player, "福气已经集满了，明天可以重新开始");
    if (!world.pay(player, {{Rules::GIFT_ITEM, 1}})) return;
    if (auto* mark = allTemplates::newYearTemplateList->getAwardByPercent(++kept_[player.id].score))
      world.give(player, goodsOf(mark->awards()));
    tellScore(player);
  }

  void deal(Kept& kept) {
    kept.pool = PRIZES;
    std::ranges::shuffle(kept.pool, world.random);
    kept.pool.resize(Rules::POOL);
  }

  static const GoodsEntry& prizeAt(const Kept& kept, int position) { return kept.pool[static_cast<size_t>(position - 1)]; }

  void tellBoard(Player& player) {
    auto& kept = kept_[player.id];
    if (kept.pool.empty()) deal(kept);
    auto prize = [&](int at) { return NewYearWishInfo::Prize{at, prizeAt(kept, at).goodsTemplateId, prizeAt(kept, at).count}; };
    NewYearWishInfo board;
    for (int position = 1; position <= Rules::POOL; ++position) board.offered.push_back(prize(position));
    for (int position : kept.wishes) board.wished.push_back(prize(position));
    player.send(MessageType::NEW_YEAR_WISH_INFO, board);
  }

  bool mayStillWish(Player& player) {
    if (!runs(player, OperateActiveTemplateInfo::newYearWishes)) return false;
    return kept_.read(player.id).wishes.empty() || (world.refuse(player, "今天已经许过愿了"), false);
  }

  void redeal(Player& player, const NewYearAwardRequest& request) {
    GoodsEntry price = request.kind == NewYearAwardRequest::withItem ? GoodsEntry{Rules::REFRESH_ITEM, 1} : gold(Rules::REFRESH_GOLD);
    if (!mayStillWish(player) || !world.pay(player, {price})) return;
    deal(kept_[player.id]);
    tellBoard(player);
  }

  void wish(Player& player, const NewYearChoiceRequest& request) {
    if (!mayStillWish(player)) return;
    auto& kept = kept_[player.id];
    std::set<int> different(request.positions.begin(), request.positions.end());
    bool three = request.positions.size() == Rules::WISHES && different.size() == Rules::WISHES;
    if (!three || *different.begin() < 1 || *different.rbegin() > std::ssize(kept.pool))
      return world.refuse(player, "请选择三个不同的心愿");
    kept.wishes = request.positions;
    tellBoard(player);
  }

  // The event never ends and players keep getting gift bags, so the score returns to 0 on the day after a player has reached the last
  // milestone.
  void newDay(Player& player) override {
    if (isFull(player)) {
      kept_[player.id].score = 0;
      tellScore(player);
    }
    if (kept_.read(player.id).pool.empty()) return;
    auto& kept = kept_[player.id];
    if (!kept.wishes.empty()) {
      int granted = kept.wishes[static_cast<size_t>(world.chance(0, Rules::WISHES - 1))];
      world.mail(player.id, {"心愿成真", "你许下的心愿实现了一个。", {prizeAt(kept, granted)}});
    }
    kept.wishes.clear();
    deal(kept);
    tellBoard(player);
  }

  PerHero<Kept> kept_{world, "newYear"};
};

}  // namespace

template class Listed<NewYearEvent>;

}  // namespace sandbox
