// The gifts for a day's spending and recharging, and the packs of a hero's first week. These events run every day.
#include "data/static/welfare/consumen_gift_template.h"
#include "data/static/welfare/welfare_template.h"
#include "protocol/welfare.h"
#include "sandbox/gifts.h"
#include "sandbox/promotions/introduced_at.h"

namespace sandbox {
namespace {

class EventGifts : public Topic {
 public:
  explicit EventGifts(World& theWorld) : Topic(theWorld) {
    on(MessageType::CONSUMENGIFTGET, &EventGifts::fetchTier);
    on(MessageType::CONSUMENEWSERVERGIFT, &EventGifts::fetchPack);
  }

 private:
  struct Progress {
    int spentBefore = 0, chargedBefore = 0;  // today
    std::vector<int> tiers, exclusive;
    int chargedForPacks = 0;
    std::vector<int> packs;
    void fields(auto& io) { io(spentBefore, chargedBefore, tiers, exclusive, chargedForPacks, packs); }
  };

  void equipForTrial(Player& player) override { progress_[player.id].chargedBefore = player.hero.charged; }

  void newDay(Player& player) override {
    auto& progress = progress_[player.id];
    progress.spentBefore = player.hero.spent;
    progress.chargedBefore = player.hero.charged;
    progress.tiers.clear();
    progress.exclusive.clear();
    loggedIn(player);
  }

  void loggedIn(Player& player) override {
    introduce(player, -1);
    tellTiers(player);
    tellPacks(player);
  }

  void levelled(Player& player, int before) override { introduce(player, before); }

  // The events that the hero has reached since that level.
  void introduce(Player& player, int sinceLevel) {
    using Show = ConsumenGiftShow;
    constexpr std::pair<int, int> LEVELS[] = {{Show::spendingGift, IntroducedAt::spendingGift},
                                              {Show::rechargeGift, IntroducedAt::rechargeGift},
                                              {Show::washGold, IntroducedAt::washGold},
                                              {Show::pointsMall, IntroducedAt::pointsMall},
                                              {Show::redBag, 0},
                                              {Show::backGold, 0}};
    Show show;
    for (auto [kind, level] : LEVELS)
      if (sinceLevel < level && level <= player.level) show.events.push_back({kind, true, world.midnight() + World::DAY});
    if (!show.events.empty()) player.send(MessageType::CONSUMENGIFTSHOW, show);
  }

  void did(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::recharged || !packsOffered(player.hero)) return;
    int& charged = progress_[player.id].chargedForPacks;
    charged = static_cast<int>(std::min<int64_t>(INT32_MAX, charged + deed.count));
    tellPacks(player);
  }

  void tellTiers(Player& player) {
    auto& progress = progress_.read(player.id);
    player.send(MessageType::CONSUMENGIFTINFO,
                ConsumenGiftRecord{{{ConsumenGiftTemplateInfo::charge, progress.chargedBefore, progress.exclusive},
                                    {ConsumenGiftTemplateInfo::spending, progress.spentBefore, progress.tiers}}});
  }

  void fetchTier(Player& player, const ConsumenGiftRequest& request) {
    auto* tier = allTemplates::consumenGiftTemplateList->getTemplate(request.type, request.id);
    if (!tier) return world.refuse(player, "没有这份奖励");
    auto& progress = progress_[player.id];
    bool forSpending = tier->type == ConsumenGiftTemplateInfo::spending;
    int done = forSpending ? player.hero.spent - progress.spentBefore : player.hero.charged - progress.chargedBefore;
    claimOnce(world, player, forSpending ? progress.tiers : progress.exclusive, tier->id, done >= tier->consumen,
              goodsFor(player.hero, tier->itemList));
    tellTiers(player);
  }

  bool packsOffered(const Hero& hero) const { return world.seconds() - hero.created < NewServerGiftTemplateList::DAYS * World::DAY; }

  void tellPacks(Player& player) {
    auto& progress = progress_.read(player.id);
    bool offered = packsShown_[player.id] = packsOffered(player.hero);
    player.send(MessageType::CONSUMENEWSERVERGIFT, NewServerGiftRecord{offered, progress.chargedForPacks, progress.packs});
  }

  // They end at the hour at which the hero was made.
  void everySecond() override {
    for (auto* player : world.people())
      if (packsShown_[player->id] && !packsOffered(player->hero)) tellPacks(*player);
  }

  void fetchPack(Player& player, const GiftRequest& request) {
    auto packs = allTemplates::newServerGiftTemplateList->getTemplateList();
    if (request.which < 1 || request.which > std::ssize(packs) || !packsOffered(player.hero)) return world.refuse(player, "活动已结束");
    auto& pack = *packs[static_cast<size_t>(request.which - 1)];
    auto& progress = progress_[player.id];
    claimOnce(world, player, progress.packs, request.which, progress.chargedForPacks >= pack.yuanbao, goodsOf(pack.award_list));
    tellPacks(player);
  }

  PerHero<Progress> progress_{world, "eventGifts"};
  std::map<int64_t, bool> packsShown_;  // by hero
};

}  // namespace

template class Listed<EventGifts>;

}  // namespace sandbox
