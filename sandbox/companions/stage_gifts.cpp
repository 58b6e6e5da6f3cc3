// The gifts for a companion's stage, each once.
#include "data/static/activities/open_template.h"
#include "protocol/activities.h"
#include "sandbox/companions/companions.h"

namespace sandbox {

// Each gift is a table row. The ids of claimed rows are saved per hero.
class StageGifts : public Topic {
 public:
  explicit StageGifts(World& theWorld) : Topic(theWorld) { on(MessageType::ACTIVE_OS_AWARD, &StageGifts::claim); }

 private:
  struct Claimed {
    std::set<int> rows;
    void fields(auto& io) { io(rows); }
  };

  // Also called by claim() as its answer, so it sends the whole list of claimed rows each time.
  void loggedIn(Player& player) override {
    OpenProgress progress;
    for (int id : claimed_.read(player.id).rows) progress.rows.push_back({.id = id, .count = 1});
    player.send(MessageType::ACTIVE_OS_INFO, progress);
  }

  // One companion with the matching award type is enough. A condition that is not a number becomes
  // INT32_MAX, a stage out of reach.
  bool hasReached(const Hero& hero, const OpenTemplateInfo& row) {
    return row.showType == OpenTemplateInfo::STAGES && std::ranges::any_of(CompanionKind::ALL, [&](int kind) {
             return companionFacts(kind).stageAward == row.type &&
                    world.topic<Companions>().read(hero, kind).stage >= toNumber(row.conditionList).value_or(INT32_MAX);
           });
  }

  void claim(Player& player, const OpenAwardRequest& request) {
    auto* row = allTemplates::openTemplateList->getTemplate(request.id);
    if (!row || !hasReached(player.hero, *row)) return world.refuse(player, "还没有达到领取条件");
    // insert() checks and marks the claim in one step, before anything is given, so a repeated
    // request gets a refusal instead of a second gift.
    if (!claimed_[player.id].rows.insert(row->id).second) return world.refuse(player, "奖励已经领取过了");
    world.give(player, goodsOf(row->itemList));
    loggedIn(player);
  }

  PerHero<Claimed> claimed_{world, "stageGifts"};
};

template class Listed<StageGifts>;

}  // namespace sandbox
