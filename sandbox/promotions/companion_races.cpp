// The rankings of companions. Every seven days, counted from a hero's creation, the hero gets a prize for a high rank. Heroes who have not
// played during these days get none.
#include "data/static/activities/open_pages.h"
#include "data/static/activities/open_template.h"
#include "engine/base/text.h"
#include "protocol/promotions.h"
#include "sandbox/companions/companions.h"
#include "sandbox/promotions/periods.h"

namespace sandbox {
namespace {

class CompanionRaces : public Topic {
 public:
  explicit CompanionRaces(World& theWorld) : Topic(theWorld) { on(MessageType::ACTIVE_OS_RANK, &CompanionRaces::tell); }

 private:
  static constexpr int WEEK = 7;

  struct Judged {
    int weeks = 0;
    void fields(auto& io) { io(weeks); }
  };

  std::vector<OpenRankInfo> leaders(int kind) {
    auto& companions = world.topic<Companions>();
    std::vector<OpenRankInfo> all;
    for (auto* hero : world.everybody())
      if (int stage = companions.read(*hero, kind).stage) all.push_back({hero->id, stage, companions.fight(*hero, kind), hero->name});
    std::ranges::stable_sort(all, std::greater{}, &OpenRankInfo::fight);
    all.resize(std::min(all.size(), OpenPageType::RACE_PLACES));
    return all;
  }

  void tell(Player& player, const OpenKindRequest& request) {
    for (auto& row : allTemplates::openTemplateList->getTemplates())
      if (auto* pages = companionPages(&CompanionPages::race, row.showType); pages && row.type == request.kind)
        return player.send(MessageType::ACTIVE_OS_RANK, OpenRank{row.type, leaders(pages->kind)});
  }

  void dayBegins() override {
    std::map<int64_t, const Hero*> racers;
    for (auto* hero : world.everybody()) {
      int weeks = world.daysSinceOpening(*hero) / WEEK, before = judged_.read(hero->id).weeks;
      if (hero->isBot() || weeks <= before) continue;
      judged_[hero->id].weeks = weeks;
      if (hero->day >= World::dayOf(hero->created) + before * WEEK) racers[hero->id] = hero;
    }
    for (auto& pages : COMPANION_PAGES)
      for (int place = 1; auto& leader : racers.empty() ? std::vector<OpenRankInfo>{} : leaders(pages.kind)) {
        if (racers.contains(leader.userId)) mailPrize(*racers[leader.userId], pages, place);
        ++place;
      }
  }

  void mailPrize(const Hero& hero, const CompanionPages& pages, int place) {
    constexpr const char* COMPANIONS[] = {"宠物", "坐骑", "翅膀", "神兵", "精灵", "法阵", "龙魂"};
    auto words = filled("恭喜你在%s竞技中获得第%s名！", COMPANIONS[pages.kind - CompanionKind::pet], place);
    for (auto& row : allTemplates::openTemplateList->getTemplates())
      if (row.showType == pages.race && row.condition() == place && row.period().runs(timeFor(world, hero)))
        world.mail(hero.id, {"竞技奖励", words, goodsOf(row.itemList)});
  }

  PerHero<Judged> judged_{world, "companionRaces"};
};

}  // namespace

template class Listed<CompanionRaces>;

}  // namespace sandbox
