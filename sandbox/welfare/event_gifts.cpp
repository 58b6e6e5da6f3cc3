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
    mailTiers(player);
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

  static std::vector<int>& takenOf(Progress& progress, const ConsumenGiftTemplateInfo& tier) {
    return tier.type == ConsumenGiftTemplateInfo::spending ? progress.tiers : progress.exclusive;
  }

  static bool hasEarned(const Hero& hero, const Progress& progress, const ConsumenGiftTemplateInfo& tier) {
    bool forSpending = tier.type == ConsumenGiftTemplateInfo::spending;
    return (forSpending ? hero.spent - progress.spentBefore : hero.charged - progress.chargedBefore) >= tier.consumen;
  }

  void fetchTier(Player& player, const ConsumenGiftRequest& request) {
    auto* tier = allTemplates::consumenGiftTemplateList->getTemplate(request.type, request.id);
    if (!tier) return world.refuse(player, "没有这份奖励");
    auto& progress = progress_[player.id];
    claimOnce(world, player, takenOf(progress, *tier), tier->id, hasEarned(player.hero, progress, *tier),
              goodsFor(player.hero, tier->itemList));
    tellTiers(player);
  }

  // What was earned and not fetched comes by letter, here and when the packs end.
  void mailTiers(const Player& player) {
    auto progress = progress_.read(player.id);
    Goods unfetched;
    for (auto& tier : allTemplates::consumenGiftTemplateList->getTemplates())
      if (hasEarned(player.hero, progress, tier) && std::ranges::count(takenOf(progress, tier), tier.id) == 0)
        std::ranges::copy(goodsFor(player.hero, tier.itemList), std::back_inserter(unfetched));
    if (!unfetched.empty()) world.mail(player.id, {"未领取的礼包", "昨天你还有消费或充值礼包没有领取，请查收。", unfetched});
  }

  void mailPacks(const Player& player) {
    auto& progress = progress_[player.id];
    Goods unfetched;
    for (int number = 1; auto* pack : allTemplates::newServerGiftTemplateList->getTemplateList()) {
      if (progress.chargedForPacks >= pack->yuanbao && std::ranges::count(progress.packs, number) == 0) {
        progress.packs.push_back(number);
        std::ranges::copy(goodsOf(pack->award_list), std::back_inserter(unfetched));
      }
      ++number;
    }
    if (!unfetched.empty()) world.mail(player.id, {"新服礼包", "活动已结束，其中还有你未领取的礼包，请查收。", unfetched});
  }

  bool packsOffered(const Hero& hero) const { return world.seconds() - hero.created < NewServerGiftTemplateList::DAYS * World::DAY; }

  void tellPacks(Player& player) {
    bool offered = packsShown_[player.id] = packsOffered(player.hero);
    if (!offered) mailPacks(player);
    auto& progress = progress_.read(player.id);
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
