// The welfare centre: a daily sign-in, gifts for login days and for levels, gift codes, and experience that is sold for gold.
#include <algorithm>
#include <chrono>

#include "data/static/hero/experience_template.h"
#include "data/static/welfare/welfare_template.h"
#include "protocol/system.h"
#include "protocol/welfare.h"
#include "sandbox/daily/double_rewards.h"
#include "sandbox/gifts.h"

namespace sandbox {
namespace {

class WelfareCentre : public Topic {
 public:
  explicit WelfareCentre(World& theWorld) : Topic(theWorld) {
    on(MessageType::DAY_AWARD_INFO, &WelfareCentre::tellDays);
    on(MessageType::DAY_AWARD_FETCH, &WelfareCentre::fetchDay);
    on(MessageType::MONTH_AWARD_INFO, &WelfareCentre::tellMonth);
    on(MessageType::MONTH_AWARD_SIGN, &WelfareCentre::sign);
    on(MessageType::MONTH_AWARD_SIGN_ALL, &WelfareCentre::signMissedDays);
    on(MessageType::MONTH_AWARD_FETCH, &WelfareCentre::fetchSigning);
    on(MessageType::PP_LEVEL_AWARD_FETCH, &WelfareCentre::fetchLevel);
    on(MessageType::WELFARE_EXP_INFO, &WelfareCentre::tellOffer);
    on(MessageType::WELFARE_EXP_BUY, &WelfareCentre::buyExperience);
    on(MessageType::ACTIVE_CODE, &WelfareCentre::redeem);
  }

 private:
  static constexpr int LOGIN_DAYS = 7, WORLD_LEVEL = 75;
  static constexpr std::string_view CODE = "QINGYUN";
  enum CodeResult { granted = 0, unknown = 1, usedBefore = 2 };

  struct Claims {
    int loginDays = 0, lastDay = 0, month = 0;
    std::vector<int> days, signedDays, signings, levels;
    bool unused = false, usedCode = false;
    void fields(auto& io) { io(loginDays, lastDay, month, days, signedDays, signings, levels, unused, usedCode); }
  };

  std::chrono::year_month_day date() const { return std::chrono::sys_days(std::chrono::days(world.today())); }

  void beginDay(Player& player) {
    auto& claims = claims_[player.id];
    if (std::exchange(claims.lastDay, world.today()) == world.today()) return;
    claims.loginDays = std::min(claims.loginDays + 1, LOGIN_DAYS);
    int month = int{date().year()} * 12 + static_cast<int>(unsigned{date().month()});
    if (std::exchange(claims.month, month) == month) return;
    endAwards(world, player.id, claims.signings, signingAwards(player.hero), "签到奖励");
    claims.signedDays.clear();
    claims.signings.clear();
  }

  void newDay(Player& player) override {
    beginDay(player);
    tellDays(player);
    tellMonth(player);
    tellOffer(player);
  }
  void levelled(Player& player, int) override { tellOffer(player); }

  void loggedIn(Player& player) override {
    beginDay(player);
    tellLevels(player);
  }

  void tellDays(Player& player) {
    auto& claims = claims_.read(player.id);
    player.send(MessageType::DAY_AWARD_INFO, DayAwardInfo{claims.loginDays, claims.days});
  }

  void fetchDay(Player& player, const GiftRequest& request) {
    auto& claims = claims_[player.id];
    auto* gift = allTemplates::dayAwardTemplateList->getTemplate(request.which);
    claimOnce(world, player, claims.days, request.which, gift && gift->day <= claims.loginDays, gift ? goodsOf(gift->awardList) : Goods{});
    tellDays(player);
  }

  void tellMonth(Player& player) {
    auto& claims = claims_.read(player.id);
    player.send(MessageType::MONTH_AWARD_INFO, MonthAwardInfo{claims.signedDays, claims.signings});
  }

  void sign(Player& player) {
    auto& days = claims_[player.id].signedDays;
    int today = static_cast<int>(unsigned{date().day()});
    if (std::ranges::count(days, today)) world.refuse(player, "今天已经签到过了");
    else days.push_back(today);
    tellMonth(player);
  }

  void signMissedDays(Player& player) {
    constexpr int GOLD_A_DAY = 20;
    auto& days = claims_[player.id].signedDays;
    std::vector<int> missed;
    for (int day = 1; day < static_cast<int>(unsigned{date().day()}); ++day)
      if (!std::ranges::count(days, day)) missed.push_back(day);
    if (missed.empty()) world.refuse(player, "没有需要补签的日子");
    else if (world.pay(player, {gold(GOLD_A_DAY * static_cast<int>(missed.size()))})) days.insert(days.end(), missed.begin(), missed.end());
    tellMonth(player);
  }

  Awards signingAwards(const Hero& hero) {
    Awards awards;
    for (auto& row : allTemplates::monthAwardTemplateList->getTemplates()) {
      bool doubled = row.vipDouble > 0 && hero.vipLevel() >= row.vipDouble;
      awards.push_back(
          {row.day, row.day <= std::ssize(claims_.read(hero.id).signedDays), times(goodsOf({row.awardList}), doubled ? 2 : 1)});
    }
    return awards;
  }

  void fetchSigning(Player& player, const GiftRequest& request) {
    claimOnce(world, player, claims_[player.id].signings, request.which, signingAwards(player.hero));
    tellMonth(player);
  }

  void tellLevels(Player& player) { player.send(MessageType::PP_LEVEL_AWARD_INFO, LevelAwardInfo{claims_.read(player.id).levels}); }

  void fetchLevel(Player& player, const LevelAwardRequest& request) {
    auto* gift = allTemplates::welfareLevelTemplateList->getTemplate(request.level);
    claimOnce(world, player, claims_[player.id].levels, request.level, gift && gift->level <= player.hero.level,
              gift ? goodsFor(player.hero, gift->item_list) : Goods{});
    tellLevels(player);
  }

  static int64_t nextLevelExp(const Hero& hero) { return allTemplates::experienceTemplateList->stepAfter(hero.level); }

  // The experience that the hero can buy: a tenth of the experience that the next level takes, for each level below WORLD_LEVEL, but at
  // least one tenth and at most five. Doubled at weekends.
  int offerTo(const Hero& hero) const {
    int tenths = std::clamp(WORLD_LEVEL - hero.level, 1, 5) * weekendFactor(world);
    return static_cast<int>(std::min<int64_t>(INT32_MAX, (nextLevelExp(hero) * tenths + 9) / 10));
  }

  void tellOffer(Player& player) {
    player.send(MessageType::WELFARE_EXP_INFO, WelfareExpInfo{boughtExperience_.read(player.id), WORLD_LEVEL, offerTo(player.hero)});
  }

  void buyExperience(Player& player) {
    int offer = offerTo(player.hero);
    if (boughtExperience_.read(player.id) || offer == 0) return world.refuse(player, "今天不能再兑换经验了");
    if (!world.pay(player, {gold(static_cast<int>(experiencePrice(offer, nextLevelExp(player.hero), weekendFactor(world) > 1)))})) return;
    boughtExperience_[player.id] = true;
    world.give(player, {experience(offer)});
    tellOffer(player);
  }

  void redeem(Player& player, const ActiveCodeRequest& request) {
    bool known = std::ranges::equal(request.code, CODE, {}, [](unsigned char letter) { return std::toupper(letter); });
    CodeResult result = !known ? unknown : std::exchange(claims_[player.id].usedCode, true) ? usedBefore : granted;
    if (result == granted) world.give(player, {boundGold(200), copper(100'000)});
    else world.refuse(player);
    player.send(MessageType::ACTIVE_CODE, ActiveCode{result});
  }

  PerHero<Claims> claims_{world, "welfareCentre"};
  PerDay<bool> boughtExperience_{world, "welfareCentre"};
};

}  // namespace

template class Listed<WelfareCentre>;

}  // namespace sandbox
