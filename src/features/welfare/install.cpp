/*
 * Connects the welfare centre and the seven days' panel to the game. Server messages write to the
 * shared welfareInfo, and its events make the red dots and the menu icon evaluate their conditions
 * again. The conditions read the models and keep no state of their own. After login, the month
 * card, the daily gifts and the monthly sign-in are requested, and their answers go through the
 * same handlers.
 */
#include "features/welfare/install.h"

#include <algorithm>

#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/events/welfare.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/welfare_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/welfare/vip_template.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "features/welfare/seven_days_panel.h"
#include "features/welfare/welfare_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/icons/menu_icons.h"
#include "protocol/welfare.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

// findNth counts from 1, hence the + 1: result 0 shows text1 and 4 shows text5. Results 1 and 3
// share a message, and one outside 0 to 4 is only logged.
void showGiftCodeResult(ActiveCode& code) {
  constexpr const char* RESULT_KEYS[] = {"ActiveCodeMessageHandler.text1", "ActiveCodeMessageHandler.text2",
                                         "ActiveCodeMessageHandler.text3", "ActiveCodeMessageHandler.text2",
                                         "ActiveCodeMessageHandler.text5"};
  if (auto* key = findNth(RESULT_KEYS, code.result + 1)) notice().showTip(texts(*key));
  else logLine(formatText("a gift code had the unknown result %s", code.result));
  // Only result 0 means that the code was accepted; the event empties the input field of
  // WelfareGiftView.
  if (code.result == 0) bus().dispatch(GlobalEventType::giftCode_taken);
}

void registerWelfareMessages() {
  auto& server = serverSocket();
  server.on(MessageType::DAY_AWARD_INFO, [](auto& gifts) { models::welfareInfo->loginUpdate(gifts); });
  server.on(MessageType::MONTH_AWARD_INFO, [](auto& days) { models::welfareInfo->signUpdate(days); });
  server.on(MessageType::PP_LEVEL_AWARD_INFO, [](auto& gifts) { models::welfareInfo->levelAwarderUpdate(gifts); });
  server.on(MessageType::MONTH_CARD_INFO, [](auto& card) { models::welfareInfo->monthCardInfoUpdate(card); });
  server.on(MessageType::WELFARE_EXP_INFO, [](auto& offer) { models::welfareInfo->expInfoUpdate(offer); });
  server.on(MessageType::LOSS_INFO, [](auto& loss) { models::welfareInfo->updateLossExp(loss.exp); });
  // This answer carries no amount, so the stored experience is set to 0 here after the player is
  // told.
  server.on(MessageType::LOSS_FETCH, [] {
    notice().showTip(texts(Word::received));
    models::welfareInfo->updateLossExp(0);
  });
  server.on(MessageType::ACTIVE_CODE, showGiftCodeResult);
}

bool hasClaimableLoginGift() {
  auto& info = *models::welfareInfo;
  // A gift counts once its day has been reached and stays claimable on later days until it is
  // taken.
  return std::ranges::any_of(allTemplates::dayAwardTemplateList->getTemplates(),
                             [&](auto& gift) { return gift.day <= info.loginDays && !info.loginAwardDays.contains(gift.day); });
}

bool hasClaimableLevelGift() {
  return std::ranges::any_of(allTemplates::welfareLevelTemplateList->getTemplates(), [](auto& gift) {
    return gift.level <= selfInfo().level && !models::welfareInfo->hasGetLevel.contains(gift.level);
  });
}

int countWeeklyGifts() {
  return static_cast<int>(std::ranges::count_if(allTemplates::vipTemplateList->getTemplates(), [](auto& vip) {
    // Leaves out level 0 and counts the untaken gifts up to the player's VIP level. At VIP 3 with
    // only level 1 taken, rows for levels 1 to 3 give 2.
    return vip.level >= 1 && vip.level <= selfInfo().vipLevel && !selfInfo().vipInfo.getIsAward(vip.level);
  }));
}

void addWelfareDots() {
  using namespace GlobalEventType;
  using namespace NewModuleLevelConfig;
  // The lambdas below run after this function has returned. Capturing this reference binds them to
  // the model object itself, so that object must not be replaced while the checks exist.
  auto& info = *models::welfareInfo;
  auto& checks = playerInfoTester();
  checks.add({.type = PopType::sign, .level = welfareSignLevel, .reminder = Reminder::sign, .count = [&] { return !info.signedToday(); }})
      .on(info, playerInfo_signUpdate);
  checks.add({.type = PopType::login, .level = welfareLoginLevel, .count = hasClaimableLoginGift}).on(info, playerInfo_loginUpdate);
  checks.add({.type = PopType::sevenDay, .level = welfareLoginLevel, .count = [&] { return info.isSevenDayShowPop(); }})
      .on(info, playerInfo_loginUpdate);
  // The condition depends on the player's level as well as on the gifts taken, so it is checked at
  // both changes.
  checks.add({.type = PopType::level, .level = welfareLevelLevel, .count = hasClaimableLevelGift})
      .on(info, playerInfo_levelAward)
      .at(Moment::levelUp);
  checks.add({.type = PopType::gift, .count = [&] { return info.monthCard.state == MonthCard::ready; }}).on(info, playerInfo_monthInfo);
  // A higher VIP level can add gifts and a claim removes one, so both events are registered.
  checks.add({.type = PopType::welfareVip, .count = countWeeklyGifts})
      .on(selfInfo().vipInfo, playerInfo_vipWeekAwardUpdate)
      .on(selfInfo(), playerInfo_vip)
      .at(Moment::afterLogin);
}

IconState sevenDaysIcon() {
  auto& info = *models::welfareInfo;
  // The icon stays until the last login day is reached, and after that only while a gift is left
  // to claim.
  return {info.loginDays < WelfareInfo::LOGIN_DAYS || hasClaimableLoginGift()};
}

}  // namespace

void installWelfare(Game& game) {
  game.install<PanelSlot<WelfarePanel>>(ModuleType::welfare, inTab(PanelTab::welfare));
  // The slot is kept by reference because the hide event below has to close this same panel.
  auto& sevenDays = game.install<PanelSlot<SevenDaysPanel>>(GlobalEventType::scene_showSevenDayPanel);
  bus().addEventListener(GlobalEventType::scene_hideSevenDayPanel, &PanelSlot<SevenDaysPanel>::close, &sevenDays);
  registerWelfareMessages();
  addWelfareDots();
  menuIcons().supply(ActivityIcon::sevenDay, sevenDaysIcon).on(*models::welfareInfo, GlobalEventType::playerInfo_loginUpdate);
  playerInfoTester().at(Moment::afterLogin, [] {
    CommonMessageAdder::getMonthInfo(MonthCard::KIND);
    CommonMessageAdder::getDayAwardInfo();
    CommonMessageAdder::getMonthAwardInfo();
  });
}
