// Awards that players can claim on a new server, including those on the companions' screens.
#include "data/static/activities/open_pages.h"
#include "data/static/activities/open_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "protocol/activities.h"
#include "protocol/promotions.h"
#include "sandbox/companions/companions.h"
#include "sandbox/gifts.h"
#include "sandbox/hero/titles.h"
#include "sandbox/promotions/periods.h"

namespace sandbox {
namespace {

class OpenAwards : public Topic {
 public:
  explicit OpenAwards(World& theWorld) : Topic(theWorld) {
    on(MessageType::ACTIVE_OS_AWARD, &OpenAwards::claim);
    on(MessageType::ACTIVE_OS_STAGE, &OpenAwards::tellGoal);
    on(MessageType::ACTIVE_OS_TOTAL_PAY,
       [this](Player& player) { player.send(MessageType::ACTIVE_OS_TOTAL_PAY, OpenTotalPay{payers(player.hero)}); });
  }

 private:
  using Row = OpenTemplateInfo;
  static constexpr int BOTS_WHO_RECHARGE = 19;  // number of bots that count as paying players each day

  struct Progress {
    std::map<int, int> claims;  // number of claims, by id of the award in its table
    int chargedBefore = 0;      // gold bought before today
    int opening = 0, spentBefore = 0;
    void fields(auto& io) { io(claims, chargedBefore, opening, spentBefore); }
  };

  void newDay(Player& player) override {
    closePages(player);
    if (world.daysSinceOpening(player.hero) > 0) progress_[player.id].chargedBefore = player.hero.charged;
    loggedIn(player);
  }

  // Mails the awards for spending and for daily goals that the player has earned but not claimed before the offer ended. On the trial
  // server, which counts as newly opened every week, both kinds can then be earned again.
  void closePages(Player& player) {
    auto& progress = progress_[player.id];
    int opening = world.topic<ServerDates>().opening(player.hero), before = std::exchange(progress.opening, opening);
    if (before == 0) return;
    ServerTime lastSeen{player.hero.seenAt, World::midnightOf(before)};
    for (auto [page, title] : {std::pair{OpenPageType::spending, "消费有礼"}, {OpenPageType::playerGoal, "当日充值"}}) {
      Goods unfetched;
      for (auto& row : allTemplates::openTemplateList->getTemplates()) {
        bool isOver = row.period().runs(lastSeen) && (before != opening || !row.period().runs(timeFor(world, player.hero)));
        if (row.showType != page || !isOver) continue;
        int& claims = progress.claims[row.id];
        auto left = static_cast<int>(timesEarned(player.hero, row)) - claims;
        if (left <= 0) continue;
        claims += left;
        std::ranges::copy(times(goodsFor(player.hero, row.itemList), left), std::back_inserter(unfetched));
      }
      mailUnfetched(world, player.id, title, unfetched);
    }
    if (before == opening) return;
    progress.spentBefore = player.hero.spent;
    for (auto& row : allTemplates::openTemplateList->getTemplates())
      if (row.showType == OpenPageType::spending || row.showType == OpenPageType::playerGoal) progress.claims.erase(row.id);
  }

  // Until the client has the record of an award for buying gold, it counts no gold towards it. So these records are always sent.
  void loggedIn(Player& player) override {
    closePages(player);
    OpenProgress progress;
    for (auto& row : allTemplates::openTemplateList->getTemplates()) {
      auto record = recordOf(player.hero, row);
      if (record.count > 0 || record.sign > 0 || row.showType == OpenPageType::recharge || row.showType == OpenPageType::playerGoal)
        progress.rows.push_back(record);
    }
    player.send(MessageType::ACTIVE_OS_INFO, progress);
  }

  OpenSelfInfo recordOf(const Hero& hero, const Row& row) {
    auto& progress = progress_.read(hero.id);
    auto claims = progress.claims.find(row.id);
    return {.id = row.id,
            .count = claims == progress.claims.end() ? 0 : claims->second,
            .sign = row.showType == OpenPageType::playerGoal ? progress.chargedBefore
                    : row.showType == OpenPageType::spending ? progress.spentBefore
                                                             : 0};
  }

  void claim(Player& player, const OpenAwardRequest& request) {
    auto* row = allTemplates::openTemplateList->getTemplate(request.id);
    if (!row || !row->period().runs(timeFor(world, player.hero))) return world.refuse(player, "活动已结束");
    int claims = recordOf(player.hero, *row).count;
    if (claims >= row->count) return world.refuse(player, "奖励已经领取过了");
    if (claims >= timesEarned(player.hero, *row)) return world.refuse(player, "还没有达到领取条件");
    ++progress_[player.id].claims[row->id];
    if (row->showType == OpenPageType::prestigeTitle) grantTitle(player, *row);
    else world.give(player, goodsFor(player.hero, row->itemList));
    player.send(MessageType::ACTIVE_OS_INFO, OpenProgress{{recordOf(player.hero, *row)}});
  }

  int64_t timesEarned(const Hero& hero, const Row& row) {
    switch (row.showType) {
      case OpenPageType::recharge: return row.timesEarned(hero.charged);
      case OpenPageType::spending: return row.timesEarned(hero.spent - progress_.read(hero.id).spentBefore);
      case OpenPageType::playerGoal: return chargedToday(hero) >= row.condition(0) && payers(hero) >= row.condition(1);
      case OpenPageType::stageGoals: return hero.vipLevel() >= vipLevelOf(row) && heroesAtGoal(row, hero) >= row.condition(1);
      case OpenPageType::prestigeTitle: return hero.vipLevel() >= row.condition(0) && world.powers(hero).combat() >= row.condition(1);
      default: return hasStage(hero, row);
    }
  }

  bool hasStage(const Hero& hero, const Row& row) {
    return std::ranges::any_of(COMPANION_PAGES, [&](auto& pages) {
      bool isIts = row.showType == Row::STAGES ? row.type == companionFacts(pages.kind).stageAward : row.showType == pages.stages;
      return isIts && world.topic<Companions>().read(hero, pages.kind).stage >= row.condition();
    });
  }

  static int vipLevelOf(const Row& goal) {
    auto& levels = OpenPageType::GOAL_VIP_LEVELS;
    return levels[static_cast<size_t>(std::clamp<int64_t>(goal.condition(2), 1, std::ssize(levels)) - 1)];
  }

  // Whether `other` counts towards the server-wide goals of `one`. On the trial server everything is free, so its heroes count only there.
  static bool areOnOneServer(const Hero& one, const Hero& other) { return other.isBot() || one.onTrial() == other.onTrial(); }

  int heroesAtGoal(const Row& goal, const Hero& of) {
    auto* pages = companionPages(&CompanionPages::goal, goal.type);
    auto isThere = [&, stage = goal.condition(0)](auto* hero) {
      return areOnOneServer(of, *hero) && world.topic<Companions>().read(*hero, pages->kind).stage >= stage;
    };
    return pages ? static_cast<int>(std::ranges::count_if(world.everybody(), isThere)) : 0;
  }

  void tellGoal(Player& player, const OpenKindRequest& request) {
    for (auto& row : allTemplates::openTemplateList->getTemplates())
      if (row.showType == OpenPageType::stageGoals && row.type == request.kind)
        return player.send(MessageType::ACTIVE_OS_STAGE, OpenStage{row.type, heroesAtGoal(row, player.hero)});
  }

  int chargedToday(const Hero& hero) { return hero.charged - progress_.read(hero.id).chargedBefore; }

  int payers(const Hero& of) {
    auto hasPaid = [&](auto& entry) {
      auto& hero = entry.second->hero;
      return !hero.isBot() && areOnOneServer(of, hero) && chargedToday(hero) > 0;
    };
    return BOTS_WHO_RECHARGE + static_cast<int>(std::ranges::count_if(world.players, hasPaid));
  }

  // Grants the title that the row's item stands for.
  void grantTitle(Player& player, const Row& row) {
    for (auto& entry : row.itemList) {
      auto* goods = allTemplates::goodsTemplateList->getTemplate(numberAt(entry, 0));
      if (goods && numberAt(entry, 2) == CareerType::getCareerNoSex(player.hero.career))
        world.topic<Titles>().grant(player, goods->property[0]);
    }
  }

  PerHero<Progress> progress_{world, "openAwards"};
};

}  // namespace

template class Listed<OpenAwards>;

}  // namespace sandbox
