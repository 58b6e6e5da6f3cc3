// The welfare centre: a daily sign-in, gifts for login days and for levels, gift codes, and experience that is sold for gold.
#include <algorithm>
#include <chrono>

#include "data/model/welfare/welfare_info.h"
#include "data/static/hero/experience_template.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/base/divide.h"
#include "protocol/welfare.h"
#include "sandbox/daily/double_rewards.h"
#include "sandbox/gifts.h"

namespace sandbox {
namespace {

// Keeps what each hero has signed and claimed, and checks every claim against it. The handlers for
// signing and for claiming awards end by sending the stored state, even after a refusal, so the
// client shows what really counts. beginDay() has to run before a new day's state is sent, because
// it counts the login day and empties the signing lists when the month changes. Claims stay from
// day to day; only the purchase of experience is counted per day.
class WelfareCentre : public Feature {
 public:
  explicit WelfareCentre(World& theWorld) : Feature(theWorld) {
    on(MessageType::DAY_AWARD_INFO, &WelfareCentre::sendLoginDays);
    on(MessageType::DAY_AWARD_FETCH, &WelfareCentre::claimLoginDay);
    on(MessageType::MONTH_AWARD_INFO, &WelfareCentre::sendSignings);
    on(MessageType::MONTH_AWARD_SIGN, &WelfareCentre::sign);
    on(MessageType::MONTH_AWARD_SIGN_ALL, &WelfareCentre::signMissedDays);
    on(MessageType::MONTH_AWARD_FETCH, &WelfareCentre::claimSigningAward);
    on(MessageType::PP_LEVEL_AWARD_FETCH, &WelfareCentre::claimLevel);
    on(MessageType::WELFARE_EXP_INFO, &WelfareCentre::sendExperienceOffer);
    on(MessageType::WELFARE_EXP_BUY, &WelfareCentre::buyExperience);
    on(MessageType::ACTIVE_CODE, &WelfareCentre::redeemCode);
  }

 private:
  static constexpr int WORLD_LEVEL = 75;
  static constexpr std::string_view GIFT_CODE = "QINGYUN";
  struct Claims {
    int loginDays = 0, lastDay = 0, month = 0;
    std::vector<int> claimedLoginDays, signedDays, claimedSignings, claimedLevels;
    bool unused = false, hasUsedCode = false;
    void fields(auto& io) {
      io(loginDays, lastDay, month, claimedLoginDays, signedDays, claimedSignings, claimedLevels, unused, hasUsedCode);
    }
  };

  // Reads world.today() as days since 1 January 1970, so that 31 would be 1 February 1970.
  std::chrono::year_month_day date() const { return std::chrono::sys_days(std::chrono::days(world.today())); }

  // Both onLogin() and onNewDay() call this. The check of lastDay lets only the first call of a
  // day count, so several logins on one day add one login day.
  void beginDay(Player& player) {
    auto& claims = claims_[player.id];
    if (claims.lastDay == world.today()) return;
    claims.lastDay = world.today();
    claims.loginDays = std::min(claims.loginDays + 1, WelfareInfo::LOGIN_DAYS);
    // Numbers the months without a break across years: December 2024 is 24300 and January 2025 is
    // 24301. The same month of another year therefore counts as a new one.
    int month = int{date().year()} * 12 + static_cast<int>(unsigned{date().month()});
    if (claims.month == month) return;
    claims.month = month;
    // Must come before the lists are cleared: signingAwards() works out what was earned from
    // signedDays, and claimedSignings tells which of it was already taken.
    mailUnclaimedAwards(world, player.id, claims.claimedSignings, signingAwards(player.hero), "签到奖励");
    claims.signedDays.clear();
    claims.claimedSignings.clear();
  }

  void onNewDay(Player& player) override {
    beginDay(player);
    sendLoginDays(player);
    sendSignings(player);
    sendExperienceOffer(player);
  }
  void onLevelUp(Player& player, int) override { sendExperienceOffer(player); }

  // Only the levels are sent unasked here. Login days, signings and the experience offer follow
  // when the client requests them, or on a new day.
  void onLogin(Player& player) override {
    beginDay(player);
    sendLevels(player);
  }

  void sendLoginDays(Player& player) {
    auto& claims = claims_.read(player.id);
    player.send(MessageType::DAY_AWARD_INFO, {claims.loginDays, claims.claimedLoginDays});
  }

  void claimLoginDay(Player& player, const GiftRequest& request) {
    auto& claims = claims_[player.id];
    auto* gift = allTemplates::dayAwardTemplateList->getTemplate(request.number);
    // A number without a template counts as not earned and brings empty goods, so the null pointer
    // is never read.
    claimOnce(world, player, claims.claimedLoginDays, request.number, gift && gift->day <= claims.loginDays,
              gift ? goodsOf(gift->awardList) : Goods{});
    sendLoginDays(player);
  }

  void sendSignings(Player& player) {
    auto& claims = claims_.read(player.id);
    player.send(MessageType::MONTH_AWARD_INFO, {claims.signedDays, claims.claimedSignings});
  }

  void sign(Player& player) {
    auto& signedDays = claims_[player.id].signedDays;
    // Signed days are stored as days of the month, which is unambiguous only because beginDay()
    // clears them each month.
    int today = static_cast<int>(unsigned{date().day()});
    if (contains(signedDays, today)) world.refuse(player, "今天已经签到过了");
    else signedDays.push_back(today);
    sendSignings(player);
  }

  // Signs all missed days before today at once, for 20 gold each; today is left to sign(). On the
  // 10th, a hero who signed six of the nine earlier days pays 60 gold for the other three. If the
  // payment fails, no day is added.
  void signMissedDays(Player& player) {
    constexpr int GOLD_PER_DAY = 20;
    auto& signedDays = claims_[player.id].signedDays;
    std::vector<int> missed;
    for (int day = 1; day < static_cast<int>(unsigned{date().day()}); ++day)
      if (!contains(signedDays, day)) missed.push_back(day);
    if (missed.empty()) world.refuse(player, "没有需要补签的日子");
    else if (world.pay(player, {gold(GOLD_PER_DAY * static_cast<int>(missed.size()))}))
      signedDays.insert(signedDays.end(), missed.begin(), missed.end());
    sendSignings(player);
  }

  // An award is earned by the number of signed days, not by their dates: the row for day 5 needs
  // any five signed days of the month, including those bought later. The list is built anew for
  // each call, so the hero's present VIP level decides about doubling.
  Awards signingAwards(const Hero& hero) {
    Awards awards;
    for (auto& row : allTemplates::monthAwardTemplateList->getTemplates()) {
      // A vipDouble of 0 means that the row is never doubled.
      bool isDoubled = row.vipDouble > 0 && hero.vipLevel() >= row.vipDouble;
      awards.push_back(
          {row.day, row.day <= std::ssize(claims_.read(hero.id).signedDays), times(goodsOf({row.awardList}), isDoubled ? 2 : 1)});
    }
    return awards;
  }

  void claimSigningAward(Player& player, const GiftRequest& request) {
    claimOnce(world, player, claims_[player.id].claimedSignings, request.number, signingAwards(player.hero));
    sendSignings(player);
  }

  void sendLevels(Player& player) { player.send(MessageType::PP_LEVEL_AWARD_INFO, {claims_.read(player.id).claimedLevels}); }

  void claimLevel(Player& player, const LevelAwardRequest& request) {
    auto* gift = allTemplates::welfareLevelTemplateList->getTemplate(request.level);
    claimOnce(world, player, claims_[player.id].claimedLevels, request.level, gift && gift->level <= player.hero.level,
              gift ? goodsFor(player.hero, gift->item_list) : Goods{});
    sendLevels(player);
  }

  static int64_t nextLevelExp(const Hero& hero) { return allTemplates::experienceTemplateList->expToNextLevel(hero.level); }

  // The experience that the hero can buy: a tenth of the experience that the next level takes, for each level below WORLD_LEVEL, but at
  // least one tenth and at most five. Doubled at weekends.
  int offeredExperience(const Hero& hero) const {
    // A hero of level 72 gets 3 tenths, one of level 60 gets 5, and one of level 80 still gets 1.
    // The weekend factor applies after the limits, so it can exceed five tenths.
    int tenths = std::clamp(WORLD_LEVEL - hero.level, 1, 5) * weekendFactor(world);
    return static_cast<int>(std::min<int64_t>(INT32_MAX, divideUp(nextLevelExp(hero) * tenths, 10)));
  }

  void sendExperienceOffer(Player& player) {
    player.send(MessageType::WELFARE_EXP_INFO, {boughtExperience_.read(player.id), WORLD_LEVEL, offeredExperience(player.hero)});
  }

  void buyExperience(Player& player) {
    // Fixed before anything is given, so that the price and the amount belong to the same offer
    // even if the experience raises the hero's level.
    int offer = offeredExperience(player.hero);
    // The offer is 0 when the next level takes no experience, and then there is nothing to sell.
    if (boughtExperience_.read(player.id) || offer == 0) return world.refuse(player, "今天不能再兑换经验了");
    if (!world.pay(player, {gold(static_cast<int>(experiencePrice(offer, nextLevelExp(player.hero), weekendFactor(world) > 1)))})) return;
    // Set before the experience is given, so that an offer sent by onLevelUp() in the meantime
    // already shows the purchase as made.
    boughtExperience_[player.id] = true;
    world.give(player, {experience(offer)});
    sendExperienceOffer(player);
  }

  void redeemCode(Player& player, const ActiveCodeRequest& request) {
    // Only the request's letters are turned to upper case, so GIFT_CODE itself must be written in
    // capitals. The parameter is an unsigned char because std::toupper() is undefined for negative
    // values.
    bool isKnown = std::ranges::equal(request.code, GIFT_CODE, {}, [](unsigned char letter) { return std::toupper(letter); });
    auto result = ActiveCode::unknown;
    if (isKnown) result = claims_.read(player.id).hasUsedCode ? ActiveCode::usedBefore : ActiveCode::granted;
    if (result == ActiveCode::granted) {
      claims_[player.id].hasUsedCode = true;
      world.give(player, {boundGold(200), copper(100'000)});
    } else world.refuseSilently(player);
    // The client gets an answer in all three cases; an unknown or used code differs from a granted
    // one only by this result.
    player.send(MessageType::ACTIVE_CODE, {result});
  }

  PerHero<Claims> claims_{world, "welfareCentre"};
  PerDay<bool> boughtExperience_{world, "welfareCentre"};
};

}  // namespace

void Features::addWelfareCentre(World& world) { world.feature<WelfareCentre>(); }

}  // namespace sandbox
