// What a VIP level gives: attributes, a gift when it is reached and one every week, and free loudspeaker messages and revivals every day.
#include <algorithm>

#include "data/static/welfare/vip_template.h"
#include "protocol/hero.h"
#include "protocol/player.h"
#include "protocol/welfare.h"
#include "sandbox/chat/talk.h"
#include "sandbox/fight/fight.h"
#include "sandbox/gifts.h"

namespace sandbox {
namespace {

// Stores only what the hero has received or used. What a level grants is looked up in the VIP
// table by the hero's current level.
class VipPrivileges : public Feature {
 public:
  explicit VipPrivileges(World& theWorld) : Feature(theWorld) { on(MessageType::VIP_WEEK_AWARD, &VipPrivileges::claimWeeklyGift); }

 private:
  struct Gifts {
    int giftedLevel = 0;   // VIP level up to which the hero has got the gifts
    int weekStartDay = 0;  // first day of the week in which the gifts in `claimedWeeklyGifts` were claimed
    std::vector<int> claimedWeeklyGifts;
    void fields(auto& io) { io(giftedLevel, weekStartDay, claimedWeeklyGifts); }
  };
  struct Used {
    int speakerLines = 0, revivals = 0;
    void fields(auto& io) { io(speakerLines, revivals); }
  };

  static const VipTemplateInfo* vipRow(const Hero& hero) { return allTemplates::vipTemplateList->getTemplate(hero.vipLevel()); }

  void onWorldOpened() override {
    world.talk.useFreeSpeaker = [this](Player& player) {
      return useFreeAllowance(player, &Used::speakerLines, &VipTemplateInfo::speakerCount);
    };
    world.fight.takeFreeRevival = [this](Player& player) {
      return useFreeAllowance(player, &Used::revivals, &VipTemplateInfo::reliveCount);
    };
  }

  // The two member pointers must name a counter and its matching table column. With 3 granted and
  // 1 used, 2 are left. A level without a row grants nothing, and max() gives 0 if the row grants
  // fewer than were already used.
  int allowanceLeft(const Hero& hero, int Used::* used, int VipTemplateInfo::* granted) {
    auto* vip = vipRow(hero);
    return vip ? std::max(0, vip->*granted - used_.read(hero.id).*used) : 0;
  }

  // True means that one use has been counted, so callers must not ask just to look.
  bool useFreeAllowance(Player& player, int Used::* used, int VipTemplateInfo::* granted) {
    if (allowanceLeft(player.hero, used, granted) == 0) return false;
    ++(used_[player.id].*used);
    sendState(player);
    return true;
  }

  // Counts the gifts up to the trial level as given, so that a later recharge brings only those of
  // higher levels.
  void equipForTrial(Player& player) override { gifts_[player.id].giftedLevel = player.hero.vipLevel(); }

  void onLogin(Player& player) override {
    beginWeekOnce(player);
    sendState(player);
  }
  void onNewDay(Player& player) override {
    beginWeekOnce(player);
    sendState(player);
  }

  void beginWeekOnce(Player& player) {
    auto& gifts = gifts_[player.id];
    // The same for all days of a week: day 100 with weekday 3 gives 98, and so does day 101 with
    // weekday 4.
    int weekStartDay = world.today() - world.weekday() + 1;
    if (gifts.weekStartDay == weekStartDay) return;
    // Has to come before the list is cleared, because the list tells which gifts were claimed. A
    // new record has weekStartDay 0 and no past week to settle.
    if (gifts.weekStartDay > 0) mailUnclaimedAwards(world, player.id, gifts.claimedWeeklyGifts, weeklyGifts(player.hero), "VIP周礼");
    gifts.weekStartDay = weekStartDay;
    gifts.claimedWeeklyGifts.clear();
  }

  void onDeed(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::recharged) return;
    // Reads the old level and stores the new one. From level 2 to 5, the loop gives the gifts of
    // 3, 4 and 5; at an unchanged level it gives none.
    int previousLevel = std::exchange(gifts_[player.id].giftedLevel, player.hero.vipLevel());
    for (auto& vip : allTemplates::vipTemplateList->getTemplates())
      if (vip.level > previousLevel && vip.level <= player.hero.vipLevel()) world.give(player, vip.showAwardList);
    sendState(player);
  }

  void addAttributes(const Hero& hero, Attributes& sum) override {
    auto* row = vipRow(hero);
    if (!row) return;
    sum.add(row->baseAttrs);
    // Unlike baseAttrs, which counts for the hero's own level only, attrStr adds up over this
    // level and all lower ones.
    for (auto& vip : allTemplates::vipTemplateList->getTemplates())
      if (vip.level <= row->level) sum.add(vip.attrStr);
  }

  void sendState(Player& player) {
    VipInfoRecord record{.speakerCount = allowanceLeft(player.hero, &Used::speakerLines, &VipTemplateInfo::speakerCount),
                         .reliveCount = allowanceLeft(player.hero, &Used::revivals, &VipTemplateInfo::reliveCount)};
    // Claims are stored as VIP levels, but the client gets them combined into the bits of one
    // number.
    for (int level : gifts_.read(player.id).claimedWeeklyGifts)
      if (auto* vip = allTemplates::vipTemplateList->getTemplate(level)) record.weekAwards |= vip->weekAwardIndex;
    player.send(MessageType::VIP_INFO, record);
  }

  static Awards weeklyGifts(const Hero& hero) {
    Awards gifts;
    for (auto& vip : allTemplates::vipTemplateList->getTemplates())
      gifts.push_back({vip.level, vip.level <= hero.vipLevel(), goodsOf(vip.weekAwardList)});
    return gifts;
  }

  // Relies on beginWeekOnce() having cleared the last week's claims at login or on the new day.
  void claimWeeklyGift(Player& player, const GiftRequest& request) {
    claimOnce(world, player, gifts_[player.id].claimedWeeklyGifts, request.number, weeklyGifts(player.hero));
    sendState(player);
  }

  PerHero<Gifts> gifts_{world, "vip"};
  PerDay<Used> used_{world, "vip"};
};

}  // namespace

void Features::addVipPrivileges(World& world) { world.feature<VipPrivileges>(); }

}  // namespace sandbox
