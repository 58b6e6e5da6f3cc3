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

// A daily pass finds the heroes whose own week has ended, ranks the companions page by page and
// mails the prizes, while a client's request gets the ranking as it stands at that moment. The
// saved number of finished weeks keeps a week from being rewarded twice.
class CompanionRaces : public Feature {
 public:
  explicit CompanionRaces(World& theWorld) : Feature(theWorld) { on(MessageType::ACTIVE_OS_RANK, &CompanionRaces::sendRanking); }

 private:
  static constexpr int DAYS_PER_WEEK = 7;

  struct RaceProgress {
    int finishedWeeks = 0;
    void fields(auto& io) { io(finishedWeeks); }
  };

  // Heroes at stage 0 are left out. Equal combat powers keep the order of world.allHeroes(),
  // because the sort is stable.
  std::vector<OpenRankInfo> rankedHeroes(CompanionKind::Kind kind) {
    auto& companions = world.feature<Companions>();
    std::vector<OpenRankInfo> ranking;
    for (auto* hero : world.allHeroes())
      if (int stage = companions.read(*hero, kind).stage)
        ranking.push_back({hero->id, stage, companions.combatPower(*hero, kind), hero->name});
    std::ranges::stable_sort(ranking, std::greater{}, &OpenRankInfo::fight);
    // The smaller size is taken because resize would otherwise fill up a short ranking with blank
    // rows.
    ranking.resize(std::min(ranking.size(), OpenPageType::RACE_PLACES));
    return ranking;
  }

  void sendRanking(Player& player, const OpenKindRequest& request) {
    for (auto& row : allTemplates::openTemplateList->getTemplates()) {
      auto* pages = companionPages(&CompanionPages::race, row.showType);
      if (!pages || row.type != request.kind) continue;
      return player.send(MessageType::ACTIVE_OS_RANK, {row.type, rankedHeroes(pages->kind)});
    }
  }

  void onDayBegins() override {
    std::map<int64_t, const Hero*> participants;
    for (auto* hero : world.allHeroes()) {
      // Whole weeks count: days 7 to 13 give 1, day 14 gives 2.
      int finishedWeeks = world.daysSinceOpening(*hero) / DAYS_PER_WEEK;
      int previousWeeks = progress_.read(hero->id).finishedWeeks;
      if (hero->isBot() || finishedWeeks <= previousWeeks) continue;
      // Stored before the activity test, so a hero who stayed away cannot get the prize for these
      // weeks later. After a longer gap, several weeks are settled as one.
      progress_[hero->id].finishedWeeks = finishedWeeks;
      // With one week settled before, the hero must have played on day 7 after creation or later.
      if (hero->lastDay >= World::dayOf(hero->createdAt) + previousWeeks * DAYS_PER_WEEK) participants[hero->id] = hero;
    }
    if (participants.empty()) return;
    for (auto& pages : COMPANION_PAGES) {
      // Bots and heroes whose week is still running hold places here too, but get no mail because
      // they are not among the participants.
      auto leaders = rankedHeroes(pages.kind);
      for (auto [rank, leader] : numbered(leaders))
        if (auto* hero = valueAt(participants, leader.userId)) mailPrize(*hero, pages, rank);
    }
  }

  void mailPrize(const Hero& hero, const CompanionPages& pages, int rank) {
    // Indexed by the distance from CompanionKind::pet, so the order must follow that enum.
    constexpr const char* COMPANIONS[] = {"宠物", "坐骑", "翅膀", "神兵", "精灵", "法阵", "龙魂"};
    auto words = formatText("恭喜你在%s竞技中获得第%s名！", COMPANIONS[pages.kind - CompanionKind::pet], rank);
    for (auto& row : allTemplates::openTemplateList->getTemplates())
      if (row.showType == pages.race && row.condition() == rank && row.period().runs(calendarFor(world, hero)))
        world.mail(hero.id, {"竞技奖励", words, goodsFor(hero, row.itemList)});
  }

  PerHero<RaceProgress> progress_{world, "companionRaces"};
};

}  // namespace

void Features::addCompanionRaces(World& world) { world.feature<CompanionRaces>(); }

}  // namespace sandbox
