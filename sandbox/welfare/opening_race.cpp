// The contest for ranks on a new server: after a hero's third day, mails the hero the prizes for its ranks on the leaderboards.
#include "data/static/welfare/welfare_template.h"
#include "sandbox/leaderboards/leaderboards.h"
#include "sandbox/saved_data.h"

namespace sandbox {
namespace {

class OpeningRace : public Feature {
 public:
  using Feature::Feature;

 private:
  struct Race {
    bool isOver = false;
    void fields(auto& io) { io(isOver); }
  };

  void onDayBegins() override {
    std::map<std::string, int64_t> racers;  // hero ids by name, because the guild ranking knows its leaders only by name
    for (auto* hero : world.allHeroes())
      if (!hero->isBot() && world.daysSinceOpening(*hero) >= WelfareRankAwardTemplateInfo::RACE_DAYS && !races_.read(hero->id).isOver) {
        races_[hero->id].isOver = true;
        racers[hero->name] = hero->id;
      }
    if (racers.empty()) return;
    for (auto& board : allTemplates::welfareRankAwardTemplateList->getTemplates()) {
      Goods prizes = goodsOf(board.awardList);
      for (auto& entry : world.feature<Leaderboards>().rankedEntries(RankKind{board.id})) {
        int64_t racerId = valueAt(racers, entry.userName);
        auto* prize = findNth(prizes, entry.rank);
        if (!racerId || !prize) continue;
        auto text = "恭喜你在开服" + board.title + "中获得第" + std::to_string(entry.rank) + "名！";
        world.mail(racerId, {"冲榜奖励", text, {*prize}});
      }
    }
  }

  PerHero<Race> races_{world, "openingRace"};
};

}  // namespace

void Features::addOpeningRace(World& world) { world.feature<OpeningRace>(); }

}  // namespace sandbox
