// The companion ranking races. They are settled per hero after each of his weeks, on the first day that he plays.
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

  void newDay(Player& player) override {
    int weeks = world.daysSinceOpening(player.hero) / WEEK;
    if (weeks <= judged_.read(player.id).weeks) return;
    judged_[player.id].weeks = weeks;
    for (auto& pages : COMPANION_PAGES)
      for (int place = 1; auto& leader : leaders(pages.kind)) {
        if (leader.userId == player.id) mailPrize(player.hero, pages, place);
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
