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

// Two records work together: gifts_ remembers which level and weekly gifts were given, and used_
// counts the free uses of the day. Logins, claims, recharges and free uses end in tell(), which
// sends the client the whole state again.
class VipPrivileges : public Topic {
 public:
  explicit VipPrivileges(World& theWorld) : Topic(theWorld) { on(MessageType::VIP_WEEK_AWARD, &VipPrivileges::fetchWeekly); }

 private:
  struct Gifts {
    int level = 0;   // VIP level up to which the hero has got the gifts
    int monday = 0;  // first day of the week in which the gifts in `weekly` were claimed
    std::vector<int> weekly;
    void fields(auto& io) { io(level, monday, weekly); }
  };
  struct Used {
    int lines = 0, revivals = 0;
    void fields(auto& io) { io(lines, revivals); }
  };

  static const VipTemplateInfo* levelOf(const Hero& hero) { return allTemplates::vipTemplateList->getTemplate(hero.vipLevel()); }

  // Chat and fight ask for free uses through these hooks. The member pointers choose the counter
  // and the allowance, so both share takeFree().
  void opened() override {
    world.talk.takeFreeSpeaker = [this](Player& player) { return takeFree(player, &Used::lines, &VipTemplateInfo::speakerCount); };
    world.fight.takeFreeRevival = [this](Player& player) { return takeFree(player, &Used::revivals, &VipTemplateInfo::reliveCount); };
  }

  // An allowance of 3 with 1 used leaves 2. Without a VIP row, or with more used than granted, the
  // result is 0, which takeFree() refuses.
  int left(const Hero& hero, int Used::* used, int VipTemplateInfo::* granted) {
    auto* vip = levelOf(hero);
    return vip ? std::max(0, vip->*granted - used_.read(hero.id).*used) : 0;
  }

  bool takeFree(Player& player, int Used::* used, int VipTemplateInfo::* granted) {
    if (left(player.hero, used, granted) == 0) return false;
    ++(used_[player.id].*used);
    tell(player);
    return true;
  }

  // Marks the starting levels as already rewarded, so did() gives gifts only for levels reached
  // later.
  void equipForTrial(Player& player) override { gifts_[player.id].level = player.hero.vipLevel(); }

  void loggedIn(Player& player) override {
    auto& gifts = gifts_[player.id];
    // Day 1003 with weekday 3 gives 1001, and so does day 1004 with weekday 4, so the value
    // changes only with the week.
    int monday = world.today() - world.weekday() + 1, before = std::exchange(gifts.monday, monday);
    if (before != monday) {
      // A stored 0 means that there is no earlier week to close. endAwards() needs the old claims,
      // so they are cleared only after it.
      if (before > 0) endAwards(world, player.id, gifts.weekly, weeklyGifts(player.hero), "VIP周礼");
      gifts.weekly.clear();
    }
    tell(player);
  }

  void newDay(Player& player) override { loggedIn(player); }

  void did(Player& player, const Deed& deed) override {
    if (deed.kind != Deed::recharged) return;
    // Stores the new level while keeping the old one: a jump from 2 to 5 gives the gifts of 3, 4
    // and 5, and another recharge at level 5 gives none.
    int before = std::exchange(gifts_[player.id].level, player.hero.vipLevel());
    for (auto& vip : allTemplates::vipTemplateList->getTemplates())
      if (vip.level > before && vip.level <= player.hero.vipLevel()) world.give(player, vip.showAwardList);
    tell(player);
  }

  // baseAttrs counts for the hero's own level alone, while attrStr adds up: level 3 gets its own
  // baseAttrs and the attrStr of each row up to 3.
  void addPowers(const Hero& hero, Attributes& sum) override {
    auto* own = levelOf(hero);
    if (!own) return;
    sum.add(own->baseAttrs);
    for (auto& vip : allTemplates::vipTemplateList->getTemplates())
      if (vip.level <= own->level) sum.add(vip.attrStr);
  }

  void tell(Player& player) {
    VipInfoRecord record{.speakerCount = left(player.hero, &Used::lines, &VipTemplateInfo::speakerCount),
                         .reliveCount = left(player.hero, &Used::revivals, &VipTemplateInfo::reliveCount)};
    // Merges the claimed levels into one bit mask; a level without a row adds nothing.
    for (int level : gifts_.read(player.id).weekly)
      if (auto* vip = allTemplates::vipTemplateList->getTemplate(level)) record.weekAwards |= vip->weekAwardIndex;
    player.send(MessageType::VIP_INFO, record);
  }

  static Awards weeklyGifts(const Hero& hero) {
    Awards gifts;
    for (auto& vip : allTemplates::vipTemplateList->getTemplates())
      gifts.push_back({vip.level, vip.level <= hero.vipLevel(), goodsOf(vip.weekAwardList)});
    return gifts;
  }

  void fetchWeekly(Player& player, const GiftRequest& request) {
    claimOnce(world, player, gifts_[player.id].weekly, request.which, weeklyGifts(player.hero));
    tell(player);
  }

  PerHero<Gifts> gifts_{world, "vip"};
  PerDay<Used> used_{world, "vip"};
};

}  // namespace

template class Listed<VipPrivileges>;

}  // namespace sandbox
