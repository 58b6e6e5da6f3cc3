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

// Runs two kinds of offers. Daily tiers compare the hero's total gold with the totals at the start
// of the day, so newDay() has to settle the old tiers before it moves those totals. Packs add up
// the gold bought since the hero's creation and end after a fixed time, which everySecond()
// watches. Whatever changes a claim is followed by tellTiers() or tellPacks(), which send the
// stored progress.
class EventGifts : public Topic {
 public:
  explicit EventGifts(World& theWorld) : Topic(theWorld) {
    on(MessageType::CONSUMENGIFTGET, &EventGifts::fetchTier);
    on(MessageType::CONSUMENEWSERVERGIFT, &EventGifts::fetchPack);
  }

 private:
  struct Progress {
    int spentBefore = 0, chargedBefore = 0;  // total gold spent and bought when today began
    // Tiers claimed today: `tiers` for spending, `exclusive` for gold bought.
    std::vector<int> tiers, exclusive;
    // Unlike the daily totals, this sum and the claimed packs are kept when a new day begins.
    int chargedForPacks = 0;
    std::vector<int> packs;
    void fields(auto& io) { io(spentBefore, chargedBefore, tiers, exclusive, chargedForPacks, packs); }
  };

  // Starts the day's count at the present total, so gold credited before this call earns no tier.
  void equipForTrial(Player& player) override { progress_[player.id].chargedBefore = player.hero.charged; }

  void newDay(Player& player) override {
    // Runs before the reset below, while the old totals and lists still tell which tiers were
    // earned and which were taken.
    for (auto [type, title] : {std::pair{ConsumenGiftTemplateInfo::charge, "专享福利"}, {ConsumenGiftTemplateInfo::spending, "消费好礼"}})
      endAwards(world, player.id, takenOf(player, type), tiersOf(player.hero, type), title);
    auto& progress = progress_[player.id];
    progress.spentBefore = player.hero.spent;
    progress.chargedBefore = player.hero.charged;
    progress.tiers.clear();
    progress.exclusive.clear();
    loggedIn(player);
  }

  void loggedIn(Player& player) override {
    // With -1, even events of level 0 count as newly reached, so a login shows all events open to
    // the hero. levelled() passes the former level instead: going from 29 to 31 shows an event of
    // level 30, but not one of level 29.
    introduce(player, -1);
    tellTiers(player);
    tellPacks(player);
  }

  void levelled(Player& player, int before) override { introduce(player, before); }

  // Shows the events whose level the hero has reached since `sinceLevel`.
  void introduce(Player& player, int sinceLevel) {
    using Show = ConsumenGiftShow;
    constexpr struct {
      int kind, level;
      bool daily = false;
    } EVENTS[] = {{Show::spendingGift, IntroducedAt::spendingGift, true},
                  {Show::rechargeGift, IntroducedAt::rechargeGift, true},
                  {Show::washGold, IntroducedAt::washGold, true},
                  {Show::pointsMall, IntroducedAt::pointsMall},
                  {Show::redBag, 0},
                  {Show::backGold, 0}};
    Show show;
    for (auto [kind, level, daily] : EVENTS)
      if (sinceLevel < level && level <= player.level)
        show.events.push_back({kind, true, daily ? world.midnight() + World::DAY : Show::NEVER});
    if (!show.events.empty()) player.send(MessageType::CONSUMENGIFTSHOW, show);
  }

  void did(Player& player, const Deed& deed) override {
    // Gold bought after the packs have ended does not count towards them.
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

  // Returns a reference into the stored progress, so that a claim recorded in the list is kept.
  // Any type other than spending leads to the list for gold bought.
  std::vector<int>& takenOf(const Player& player, int type) {
    auto& progress = progress_[player.id];
    return type == ConsumenGiftTemplateInfo::spending ? progress.tiers : progress.exclusive;
  }

  // Today's gifts. A hero below the event's level has earned nothing.
  Awards tiersOf(const Hero& hero, int type) {
    auto& progress = progress_.read(hero.id);
    bool forSpending = type == ConsumenGiftTemplateInfo::spending;
    // Gold since the day began: with 1500 spent in total and 1200 at the start of the day, 300
    // count.
    int done = forSpending ? hero.spent - progress.spentBefore : hero.charged - progress.chargedBefore;
    bool mayHave = hero.level >= (forSpending ? IntroducedAt::spendingGift : IntroducedAt::rechargeGift);
    Awards tiers;
    for (auto& tier : allTemplates::consumenGiftTemplateList->getTemplates())
      if (tier.type == type) tiers.push_back({tier.id, mayHave && done >= tier.consumen, goodsFor(hero, tier.itemList)});
    return tiers;
  }

  void fetchTier(Player& player, const ConsumenGiftRequest& request) {
    bool claimed = claimOnce(world, player, takenOf(player, request.type), request.id, tiersOf(player.hero, request.type));
    // Only a successful claim of a spending tier is announced; tiers for gold bought are not.
    if (claimed && request.type == ConsumenGiftTemplateInfo::spending)
      world.talk.report(player.hero, {.code = NoticeCode::consumenNotice, .templateId = request.id});
    tellTiers(player);
  }

  // Packs are numbered from 1 by their place in the template list. Claims are stored under these
  // numbers, so a changed order of the list would make old claims point to other packs.
  Awards packsOf(const Hero& hero) {
    Awards packs;
    for (auto* pack : allTemplates::newServerGiftTemplateList->getTemplateList()) {
      bool earned = hero.level >= NewModuleLevelConfig::newServerGift && progress_.read(hero.id).chargedForPacks >= pack->yuanbao;
      packs.push_back({static_cast<int>(packs.size()) + 1, earned, goodsOf(pack->award_list)});
    }
    return packs;
  }

  // The time runs from the second of the hero's creation, not from midnight, and the offer is over
  // as soon as the full span has passed.
  bool packsOffered(const Hero& hero) const { return world.seconds() - hero.created < NewServerGiftTemplateList::DAYS * World::DAY; }

  void tellPacks(Player& player) {
    // Remembers what the client was last told. Once the packs have ended this becomes false, so
    // everySecond() calls this method only once for the end.
    bool offered = packsShown_[player] = packsOffered(player.hero);
    if (!offered) endAwards(world, player.id, progress_[player.id].packs, packsOf(player.hero), "新服礼包");
    auto& progress = progress_.read(player.id);
    player.send(MessageType::CONSUMENEWSERVERGIFT, NewServerGiftRecord{offered, progress.chargedForPacks, progress.packs});
  }

  // Checks every second, because the packs end at the time of day at which the hero was created.
  void everySecond() override {
    // Heroes who are away when their packs end are handled by loggedIn(), which calls tellPacks()
    // too.
    for (auto* player : world.people())
      if (packsShown_[*player] && !packsOffered(player->hero)) tellPacks(*player);
  }

  void fetchPack(Player& player, const GiftRequest& request) {
    // Checked again on each request, since the offer may have ended after the client was last
    // told.
    if (!packsOffered(player.hero)) return world.refuse(player, "活动已结束");
    auto packs = packsOf(player.hero);
    // The goods are looked up by number minus one, because pack 1 stands at index 0.
    if (claimOnce(world, player, progress_[player.id].packs, request.which, packs))
      world.talk.reportGain(player.hero, NoticeCode::xinfukuizeng, packs[static_cast<size_t>(request.which) - 1].goods);
    tellPacks(player);
  }

  PerHero<Progress> progress_{world, "eventGifts"};
  PerVisit<bool> packsShown_;
};

}  // namespace

// EventGifts lives in an unnamed namespace, so no other source file can name it and Listed has to
// be instantiated for it here.
template class Listed<EventGifts>;

}  // namespace sandbox
