// Awards that players can claim on a new server, including those on the companions' screens.
#include "data/static/activities/open_pages.h"
#include "data/static/activities/open_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "protocol/activities.h"
#include "protocol/promotions.h"
#include "sandbox/character/titles.h"
#include "sandbox/companions/companions.h"
#include "sandbox/gifts.h"
#include "sandbox/promotions/periods.h"

namespace sandbox {
namespace {

// Each award is a table row, and its page decides how claimsEarned measures progress: gold, goals
// of the server, companion stages or combat power. claim compares that number with the claims
// already made. On login and on a new day, endOffers first mails what was earned in offers that
// have ended, then moves the starting points, and only then is the progress sent.
class OpenAwards : public Feature {
 public:
  explicit OpenAwards(World& theWorld) : Feature(theWorld) {
    on(MessageType::ACTIVE_OS_AWARD, &OpenAwards::claim);
    on(MessageType::ACTIVE_OS_STAGE, &OpenAwards::sendGoal);
    on(MessageType::ACTIVE_OS_TOTAL_PAY,
       [this](Player& player) { player.send(MessageType::ACTIVE_OS_TOTAL_PAY, {countPayingHeroes(player.hero)}); });
  }

 private:
  using Row = OpenTemplateInfo;
  static constexpr int PAYING_BOT_COUNT = 19;

  struct Progress {
    std::map<int, int> claims;  // number of claims, by id of the award in its table
    // The hero's total of bought gold from which boughtToday counts; moved forward on each new day
    // after the opening day.
    int boughtBefore = 0;
    // The opening against which this progress was last settled; `never` until the first
    // settlement.
    ServerTime openedAt{};
    // The hero's total of spent gold when a new opening was last noticed. The spending awards
    // count from here.
    int spentBefore = 0;
    void fields(auto& io) { io(claims, boughtBefore, openedAt, spentBefore); }
  };

  void onNewDay(Player& player) override {
    // Must come before boughtBefore is moved: the awards of the ended day are measured from the
    // old value, and afterwards the day's purchases would count as 0.
    endOffers(player);
    if (world.daysSinceOpening(player.hero) > 0) progress_[player.id].boughtBefore = player.hero.boughtGold;
    sendProgress(player);
  }

  void onLogin(Player& player) override {
    endOffers(player);
    sendProgress(player);
  }

  // On the trial server, which counts as newly opened every week, the awards for spending and for daily goals can then be earned again.
  void endOffers(Player& player) {
    auto& progress = progress_[player.id];
    // The new opening is stored before the mailing, because mailExpiredAwards compares it with the
    // previous one to see whether the server has reopened.
    ServerTime previousOpening = std::exchange(progress.openedAt, world.feature<ServerDates>().openedAt(player.hero));
    // At the first settlement there is no earlier offer to close.
    if (previousOpening == ServerTime::never) return;
    mailExpiredAwards(player, previousOpening, OpenPageType::spending, "消费有礼");
    mailExpiredAwards(player, previousOpening, OpenPageType::playerGoal, "当日充值");
    if (previousOpening == progress.openedAt) return;
    // Reset after the mailing, which still needs the old starting point and the old claims.
    progress.spentBefore = player.hero.spentGold;
    for (auto& row : allTemplates::openTemplateList->getTemplates())
      if (row.showType == OpenPageType::spending || row.showType == OpenPageType::playerGoal) progress.claims.erase(row.id);
  }

  // Mails the awards on this page that the player has earned but not claimed before the offer ended.
  void mailExpiredAwards(Player& player, ServerTime previousOpening, int page, const char* title) {
    auto& progress = progress_[player.id];
    bool hasReopened = progress.openedAt != previousOpening;
    // Judges the periods by the hero's seenAt and the previous opening, not by today. An award has
    // expired if it ran then and does not run now.
    ServerCalendar lastSeen{player.hero.seenAt, World::startOfDay(previousOpening)};
    Goods unclaimed;
    for (auto& row : allTemplates::openTemplateList->getTemplates()) {
      // After a reopening the old offer is over, even if the same row is running again.
      bool isStillRunning = !hasReopened && row.period().runs(calendarFor(world, player.hero));
      if (row.showType != page || !row.period().runs(lastSeen) || isStillRunning) continue;
      int& claims = progress.claims[row.id];
      // With 5 claims earned and 2 made, 3 are mailed and the saved number rises to 5, so the next
      // login finds nothing left.
      auto unclaimedCount = static_cast<int>(claimsEarned(player.hero, row)) - claims;
      if (unclaimedCount <= 0) continue;
      claims += unclaimedCount;
      append(unclaimed, times(goodsFor(player.hero, row.itemList), unclaimedCount));
    }
    mailUnclaimed(world, player.id, title, unclaimed);
  }

  // Until the client has the record of an award for buying gold, it counts no gold towards it. So these records are always sent.
  void sendProgress(Player& player) {
    OpenProgress progress;
    for (auto& row : allTemplates::openTemplateList->getTemplates()) {
      auto record = recordOf(player.hero, row);
      if (record.count > 0 || record.sign > 0 || row.showType == OpenPageType::recharge || row.showType == OpenPageType::playerGoal)
        progress.rows.push_back(record);
    }
    player.send(MessageType::ACTIVE_OS_INFO, progress);
  }

  // For the two pages with a starting point, sign carries it, so the record shows from where the
  // hero's gold is counted.
  OpenSelfInfo recordOf(const Hero& hero, const Row& row) {
    auto& progress = progress_.read(hero.id);
    OpenSelfInfo record{.id = row.id, .count = valueAt(progress.claims, row.id)};
    if (row.showType == OpenPageType::playerGoal) record.sign = progress.boughtBefore;
    if (row.showType == OpenPageType::spending) record.sign = progress.spentBefore;
    return record;
  }

  void claim(Player& player, const OpenAwardRequest& request) {
    auto* row = allTemplates::openTemplateList->getTemplate(request.awardId);
    if (!row || !row->period().runs(calendarFor(world, player.hero))) return world.refuse(player, "活动已结束");
    int claims = recordOf(player.hero, *row).count;
    // The row's own limit comes first, then what the hero has earned. With a limit of 3, 1 claim
    // made and 2 earned, this claim succeeds and the next is refused as not yet reached.
    if (claims >= row->count) return world.refuse(player, "奖励已经领取过了");
    if (claims >= claimsEarned(player.hero, *row)) return world.refuse(player, "还没有达到领取条件");
    ++progress_[player.id].claims[row->id];
    if (row->showType == OpenPageType::prestigeTitle) grantTitle(player, *row);
    else world.give(player, goodsFor(player.hero, row->itemList));
    // Sends just the changed record, unlike sendProgress.
    player.send(MessageType::ACTIVE_OS_INFO, {{recordOf(player.hero, *row)}});
  }

  // The gold pages can return several claims. The other pages return a truth value, so they count
  // as 0 or 1 claim.
  int64_t claimsEarned(const Hero& hero, const Row& row) {
    switch (row.showType) {
      case OpenPageType::recharge: return row.claimsEarned(hero.boughtGold);
      case OpenPageType::spending: return row.claimsEarned(hero.spentGold - progress_.read(hero.id).spentBefore);
      // Condition 0 is the gold that the hero must buy today, condition 1 the number of paying
      // heroes on the server.
      case OpenPageType::playerGoal: return boughtToday(hero) >= row.condition(0) && countPayingHeroes(hero) >= row.condition(1);
      // The hero needs the VIP level, but the stage may be reached by others: condition 1 is how
      // many heroes must have it.
      case OpenPageType::stageGoals: return hero.vipLevel() >= vipLevelOf(row) && countHeroesAtGoal(row, hero) >= row.condition(1);
      case OpenPageType::prestigeTitle: return hero.vipLevel() >= row.condition(0) && world.powers(hero).combat() >= row.condition(1);
      default: return hasStage(hero, row);
    }
  }

  bool hasStage(const Hero& hero, const Row& row) {
    return std::ranges::any_of(COMPANION_PAGES, [&](auto& pages) {
      // Rows of the shared show type find their companion by the row's type, the rest by the page
      // number. A row that fits no companion gives false and can never be claimed.
      bool isForPages =
          row.showType == Row::STAGE_AWARD_SHOW_TYPE ? row.type == companionFacts(pages.kind).stageAwardType : row.showType == pages.stages;
      return isForPages && world.feature<Companions>().read(hero, pages.kind).stage >= row.condition();
    });
  }

  static int vipLevelOf(const Row& goal) {
    auto& levels = OpenPageType::GOAL_VIP_LEVELS;
    // Condition 2 is a position counted from 1. A value of 0 picks the first level, one beyond the
    // end the last.
    return levels[std::clamp<int64_t>(goal.condition(2), 1, std::ssize(levels)) - 1];
  }

  // Whether `participant` counts towards the server-wide goals of `viewer`. On the trial server everything is free, so its heroes count
  // only there.
  static bool areOnOneServer(const Hero& viewer, const Hero& participant) {
    return participant.isBot() || viewer.isOnTrial() == participant.isOnTrial();
  }

  int countHeroesAtGoal(const Row& goal, const Hero& viewer) {
    auto* pages = companionPages(&CompanionPages::goal, goal.type);
    // Uses `pages` without a test, so it must run only after the null check in the return
    // statement.
    auto hasReachedGoal = [&, stage = goal.condition(0)](auto* hero) {
      return areOnOneServer(viewer, *hero) && world.feature<Companions>().read(*hero, pages->kind).stage >= stage;
    };
    return pages ? static_cast<int>(std::ranges::count_if(world.allHeroes(), hasReachedGoal)) : 0;
  }

  void sendGoal(Player& player, const OpenKindRequest& request) {
    // The first row of this kind decides which stage is counted. If there is none, no answer is
    // sent.
    for (auto& row : allTemplates::openTemplateList->getTemplates())
      if (row.showType == OpenPageType::stageGoals && row.type == request.kind)
        return player.send(MessageType::ACTIVE_OS_STAGE, {row.type, countHeroesAtGoal(row, player.hero)});
  }

  // With 500 gold bought in total and a starting point of 300, today's purchases are 200.
  int boughtToday(const Hero& hero) { return hero.boughtGold - progress_.read(hero.id).boughtBefore; }

  int countPayingHeroes(const Hero& viewer) {
    // Each hero is measured from their own starting point. Real bots are left out, and the fixed
    // number is added instead, so the count never falls below 19.
    auto hasPaid = [&](auto& entry) {
      auto& hero = entry.second->hero;
      return !hero.isBot() && areOnOneServer(viewer, hero) && boughtToday(hero) > 0;
    };
    return PAYING_BOT_COUNT + static_cast<int>(std::ranges::count_if(world.players, hasPaid));
  }

  // Grants the title that the row's item stands for.
  void grantTitle(Player& player, const Row& row) {
    auto profession = CareerType::getCareerNoSex(player.hero.career);
    for (auto& entry : row.itemList) {
      auto* goods = allTemplates::goodsTemplateList->getTemplate(entry.templateId);
      // A row can hold entries for several professions; those of other professions are passed
      // over. Goods missing from the table grant nothing.
      if (goods && CareerType::Profession{entry.career} == profession) world.feature<Titles>().grant(player, goods->titleId());
    }
  }

  PerHero<Progress> progress_{world, "openAwards"};
};

}  // namespace

void Features::addOpenAwards(World& world) { world.feature<OpenAwards>(); }

}  // namespace sandbox
