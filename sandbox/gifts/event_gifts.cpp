// Hands out gifts for the gold that a hero spends and buys in a day, and the gift packs of a hero's first week.
#include "data/static/hero/new_module_level_config.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "data/static/welfare/welfare_template.h"
#include "protocol/welfare.h"
#include "sandbox/chat/talk.h"
#include "sandbox/gifts.h"
#include "sandbox/promotions/introduced_at.h"

namespace sandbox {
namespace {

// Works out which gifts a hero has earned with gold, lets the player claim them, and mails earned
// ones that are left when their time is over. The amounts for today's tiers are the hero's running
// totals minus the totals noted when the day began, whereas purchases for the packs are added up
// one by one while the packs are offered. After a claim or a new day, the client gets the current
// state from sendTiers() or sendPacks().
class EventGifts : public Feature {
 public:
  explicit EventGifts(World& theWorld) : Feature(theWorld) {
    on(MessageType::CONSUMENGIFTGET, &EventGifts::claimTier);
    on(MessageType::CONSUMENEWSERVERGIFT, &EventGifts::claimPack);
  }

 private:
  struct Progress {
    int spentBefore = 0, boughtBefore = 0;  // total gold spent and bought when today began
    std::vector<int> claimedSpendingTiers, claimedRechargeTiers;
    int boughtForPacks = 0;
    std::vector<int> claimedPacks;
    void fields(auto& io) { io(spentBefore, boughtBefore, claimedSpendingTiers, claimedRechargeTiers, boughtForPacks, claimedPacks); }
  };

  // Gold already counted as bought at this point becomes the starting total, so it earns no
  // recharge gift.
  void equipForTrial(Player& player) override { progress_[player.id].boughtBefore = player.hero.boughtGold; }

  void onNewDay(Player& player) override {
    // The mail must come before the reset below, because tiersOf() still needs yesterday's
    // starting totals and the lists of claimed tiers. After the reset, the amounts would be 0 and
    // nothing would count as earned.
    for (auto [type, title] : {std::pair{ConsumenGiftTemplateInfo::charge, "专享福利"}, {ConsumenGiftTemplateInfo::spending, "消费好礼"}})
      mailUnclaimedAwards(world, player.id, claimedTiers(player, type), tiersOf(player.hero, type), title);
    auto& progress = progress_[player.id];
    progress.spentBefore = player.hero.spentGold;
    progress.boughtBefore = player.hero.boughtGold;
    progress.claimedSpendingTiers.clear();
    progress.claimedRechargeTiers.clear();
    sendOffers(player);
  }

  void onLogin(Player& player) override { sendOffers(player); }

  void sendOffers(Player& player) {
    // -1 is below every level in the table, so events of level 0 are shown too.
    showNewEvents(player, -1);
    sendTiers(player);
    sendPacks(player);
  }

  void onLevelUp(Player& player, int previousLevel) override { showNewEvents(player, previousLevel); }

  // Shows the events whose level the hero has reached since `sinceLevel`.
  void showNewEvents(Player& player, int sinceLevel) {
    using Show = ConsumenGiftShow;
    constexpr struct {
      Show::Kind kind;
      int level;
      int days = 30;  // after so many days, it begins anew
    } EVENTS[] = {{Show::spendingGift, IntroducedAt::spendingGift, 1},
                  {Show::rechargeGift, IntroducedAt::rechargeGift, 1},
                  {Show::washGold, IntroducedAt::washGold, 1},
                  {Show::pointsMall, IntroducedAt::pointsMall},
                  {Show::redBag, 0},
                  {Show::backGold, 0}};
    Show show;
    for (auto [kind, level, days] : EVENTS) {
      // Today is included. With 30 days and a remainder of 28, 2 days are left, and the event ends
      // at the end of tomorrow. With 1 day, the remainder is 0 and the event ends tonight.
      int daysLeft = days - world.today() % days;
      if (sinceLevel < level && level <= player.level)
        show.events.push_back({kind, true, world.endOfToday() + (daysLeft - 1) * World::SECONDS_PER_DAY});
    }
    if (!show.events.empty()) player.send(MessageType::CONSUMENGIFTSHOW, show);
  }

  void onDeed(Player& player, const Deed& deed) override {
    // Gold bought after the offer has ended does not count towards the packs.
    if (deed.kind != Deed::recharged || !arePacksOffered(player.hero)) return;
    int& bought = progress_[player.id].boughtForPacks;
    // The cap keeps a large total from turning negative in the cast.
    bought = static_cast<int>(std::min<int64_t>(INT32_MAX, bought + deed.count));
    sendPacks(player);
  }

  // The client gets the totals from the start of the day, not today's amounts.
  void sendTiers(Player& player) {
    auto& progress = progress_.read(player.id);
    player.send(MessageType::CONSUMENGIFTINFO,
                {{{ConsumenGiftTemplateInfo::charge, progress.boughtBefore, progress.claimedRechargeTiers},
                  {ConsumenGiftTemplateInfo::spending, progress.spentBefore, progress.claimedSpendingTiers}}});
  }

  // Returns a reference into the saved progress, because claimOnce() and mailUnclaimedAwards() add
  // ids to it. A type other than spending counts as recharge, as in tiersOf().
  std::vector<int>& claimedTiers(const Player& player, int type) {
    auto& progress = progress_[player.id];
    return type == ConsumenGiftTemplateInfo::spending ? progress.claimedSpendingTiers : progress.claimedRechargeTiers;
  }

  // Today's gifts. A hero below the event's level has earned nothing.
  Awards tiersOf(const Hero& hero, int type) {
    auto& progress = progress_.read(hero.id);
    bool isForSpending = type == ConsumenGiftTemplateInfo::spending;
    // If 500 was spent before today and the total is now 800, the amount is 300. This earns the
    // tiers at 100 and 300, but not one at 500.
    int amount = isForSpending ? hero.spentGold - progress.spentBefore : hero.boughtGold - progress.boughtBefore;
    bool hasLevel = hero.level >= (isForSpending ? IntroducedAt::spendingGift : IntroducedAt::rechargeGift);
    Awards tiers;
    for (auto& tier : allTemplates::consumenGiftTemplateList->getTemplates())
      if (tier.type == type) tiers.push_back({tier.id, hasLevel && amount >= tier.consumen, goodsFor(hero, tier.itemList)});
    return tiers;
  }

  void claimTier(Player& player, const ConsumenGiftRequest& request) {
    bool claimed = claimOnce(world, player, claimedTiers(player, request.type), request.id, tiersOf(player.hero, request.type));
    if (claimed && request.type == ConsumenGiftTemplateInfo::spending)
      world.talk.announceLater(player.hero, {.code = NoticeCode::consumenNotice, .templateId = request.id});
    sendTiers(player);
  }

  // Packs that are not earned yet are listed too, so that a pack's id stays its position counted
  // from 1. claimPack() relies on this.
  Awards packsOf(const Hero& hero) {
    Awards packs;
    for (auto* pack : allTemplates::newServerGiftTemplateList->getTemplateList()) {
      bool isEarned = hero.level >= NewModuleLevelConfig::newServerGift && progress_.read(hero.id).boughtForPacks >= pack->yuanbao;
      packs.push_back({static_cast<int>(packs.size()) + 1, isEarned, goodsOf(pack->award_list)});
    }
    return packs;
  }

  bool arePacksOffered(const Hero& hero) const {
    // Measured in seconds from the creation of the hero, not in calendar days.
    return world.now() - hero.createdAt < NewServerGiftTemplateList::DAYS * World::SECONDS_PER_DAY;
  }

  void sendPacks(Player& player) {
    bool isOffered = arePacksOffered(player.hero);
    // Remembers what the client was last told, so that onSecond() notices the end of the offer
    // once and does not send the packs again every second.
    arePacksShown_[player] = isOffered;
    // This also reaches a hero who was offline when the offer ended, since each login comes
    // through here. Mailed packs are marked as claimed, so later calls mail nothing.
    if (!isOffered) mailUnclaimedAwards(world, player.id, progress_[player.id].claimedPacks, packsOf(player.hero), "新服礼包");
    auto& progress = progress_.read(player.id);
    player.send(MessageType::CONSUMENEWSERVERGIFT, {isOffered, progress.boughtForPacks, progress.claimedPacks});
  }

  // Checks every second, because the packs end at the time of day at which the hero was created.
  void onSecond() override {
    for (auto* player : world.onlinePlayers())
      if (arePacksShown_[*player] && !arePacksOffered(player->hero)) sendPacks(*player);
  }

  void claimPack(Player& player, const GiftRequest& request) {
    if (!arePacksOffered(player.hero)) return world.refuse(player, "活动已结束");
    auto packs = packsOf(player.hero);
    // A successful claim proves that the number is the id of a pack, so the index `number - 1` is
    // within the list.
    if (claimOnce(world, player, progress_[player.id].claimedPacks, request.number, packs))
      world.talk.announceRareGain(player.hero, NoticeCode::xinfukuizeng, packs[request.number - 1].goods);
    sendPacks(player);
  }

  PerHero<Progress> progress_{world, "eventGifts"};
  PerVisit<bool> arePacksShown_;
};

}  // namespace

void Features::addEventGifts(World& world) { world.feature<EventGifts>(); }

}  // namespace sandbox
