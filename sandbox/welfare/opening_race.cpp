// A new server's ranking race. It is settled per hero, by his ranks on the first day that he plays after his third.
#include "data/static/welfare/welfare_template.h"
#include "sandbox/kept.h"
#include "sandbox/ranks/leaderboards.h"

namespace sandbox {
namespace {

class OpeningRace : public Topic {
 public:
  using Topic::Topic;

 private:
  static constexpr int DAYS = 3;

  struct Race {
    bool over = false;
    void fields(auto& io) { io(over); }
  };

  void newDay(Player& player) override {
    if (world.daysSinceOpening(player.hero) < DAYS || std::exchange(race_[player.id].over, true)) return;
    for (auto& board : allTemplates::welfareRankAwardTemplateList->getTemplates()) {
      Goods prizes = goodsOf(board.awardList);
      for (auto& entry : world.topic<Leaderboards>().board(board.id))
        if (entry.rank <= std::ssize(prizes) && entry.userName == player.hero.name)
          world.mail(player.id, {"冲榜奖励",
                                 "恭喜你在开服" + board.title + "中获得第" + std::to_string(entry.rank) + "名！",
                                 {prizes[static_cast<size_t>(entry.rank - 1)]}});
    }
  }

  PerHero<Race> race_{world, "openingRace"};
};

}  // namespace

template class Listed<OpeningRace>;

}  // namespace sandbox
