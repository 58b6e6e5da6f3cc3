/*
 * Fills the guild's main page from the shared models::leagueInfo and sends what the player decides
 * there. The constructor connects buttons and listeners, requests fresh data and at once draws
 * what the model already holds. Later events run updateView() again. The button handlers change
 * nothing on the page themselves: they check, ask, send a request and leave the redraw to those
 * events. The notice box is kept apart from the other labels through isTyping_ and shownNotice_,
 * so that a redraw cannot wipe out a half-written text.
 */
#include "features/guild/league_info_view.h"

#include <utility>

#include "core/events/guild.h"
#include "core/events/player.h"
#include "core/notice.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/league_info.h"
#include "data/model/server_clock.h"
#include "data/static/people/league_template.h"
#include "engine/scene/edit_box.h"
#include "protocol/guild.h"
#include "protocol/system.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

// A level above the last one in the table also counts as the top, hence >= and not ==.
static bool isGuildAtTopLevel() { return models::leagueInfo->level >= allTemplates::leagueTemplateList->maxLevel(); }

LeagueInfoView::LeagueInfoView() : View("LeagueInfoView"), upgradeCountDown_(at<Label>("countDownLabel")) {
  showCaptions();
  onTap("upgradeBtn", [this] { askToUpgrade(); });
  onTap("quitBtn", [this] { askToQuit(); });
  onTap("goldBtn", [this] { donateGold(); });
  onTap("copperBtn", [this] { donateCopper(); });
  at<EditBox>("input").onBegan([this] { isTyping_ = true; });
  // Return only takes the focus away. Sending hangs on onEnded alone, so the notice goes out in
  // one place however the player finishes typing.
  at<EditBox>("input").onReturn([this] { at<EditBox>("input").blur(); });
  at<EditBox>("input").onEnded([this] { sendNotice(); });

  using namespace GlobalEventType;
  // Both events redraw the page, but only league_info also refills the notice box, because
  // league_myInfo concerns the player's own data.
  for (auto event : {league_info, league_myInfo}) models::leagueInfo->addEventListener(event, &LeagueInfoView::updateView, this);
  models::leagueInfo->addEventListener(league_info, &LeagueInfoView::showNoticeInBox, this);
  selfInfo().addEventListener(playerInfo_vip, &LeagueInfoView::updateView, this);
  CommonMessageAdder::getLeagueInfo();
  showNoticeInBox();
  updateView();
}

void LeagueInfoView::showCaptions() {
  constexpr std::pair<const char*, const char*> CAPTIONS[] = {
      {"nameCaption", "LeagueInfoView.text1"},   {"levelCaption", Word::levelCaption},      {"wealthCaption", "LeagueInfoView.text3"},
      {"memberCaption", "LeagueInfoView.text4"}, {"costCaption", "LeagueInfoView.text5"},   {"fightCaption", "LeagueInfoView.text6"},
      {"noticeCaption", "LeagueInfoView.text7"}, {"countCaption1", "LeagueInfoView.text8"}, {"countCaption2", "LeagueInfoView.text8"},
      {"gainCaption1", "LeagueInfoView.text9"},  {"gainCaption2", "LeagueInfoView.text9"},  {"fundCaption1", "LeagueInfoView.text10"},
      {"fundCaption2", "LeagueInfoView.text10"}};
  // Adds the full-width colon to each caption of this table. The texts that go through
  // setCaptions() below are passed without one.
  for (auto [child, key] : CAPTIONS) set(child, texts(key), "：");
  setCaptions(*this, {{"hintLabel", "LeagueInfoView.text12"},
                      {"quitBtn", "LeagueInfoView.text14"},
                      {"goldBtn", "LeagueInfoView.text31"},
                      {"copperBtn", "LeagueInfoView.text32"},
                      {"countLabel1", "LeagueInfoView.text25"}});
  showPrice(*this, "price1", {PayType::GOLD, GuildDonation::GOLD_PER_DONATION});
  showPrice(*this, "price2", {PayType::COPPER, GuildDonation::COPPER_PER_DONATION}, {.shorten = Shorten::fromTenThousand});
  // Both labels of a donation are filled from one constant, so the two numbers cannot drift apart.
  for (auto* label : {"gainLabel1", "fundLabel1"}) set(label, GuildDonation::CONTRIBUTION_PER_GOLD_DONATION);
  for (auto* label : {"gainLabel2", "fundLabel2"}) set(label, GuildDonation::CONTRIBUTION_PER_COPPER_DONATION);
}

void LeagueInfoView::updateView() {
  constexpr int ADVISED_WEALTH_PER_LEVEL = 10'000;
  auto& guild = *models::leagueInfo;
  auto* row = allTemplates::leagueTemplateList->rowFor(guild.level);
  // A level without a row in the table gives a capacity of 0. The member label then ends in "/0",
  // and maxDonationsPerDay() is also called with 0.
  int capacity = row ? row->member : 0;
  set("nameLabel", guild.name);
  set("levelLabel", guild.level);
  set("wealthLabel", guild.wealth);
  set("memberLabel", guild.member, "/", capacity);
  set("costLabel", guild.level * LeagueTemplateInfo::DAILY_UPKEEP_PER_LEVEL, texts("LeagueInfoView.text24"));
  set("fightLabel", guild.totalFight);
  // The tip is visible only when the wealth is used up, though its text is set every time. For a
  // row of level 3 it names 3 * 10,000 = 30,000.
  show("wealthTipLabel", guild.wealth <= 0);
  set("wealthTipLabel", row ? texts("LeagueInfoView.text27", row->level * ADVISED_WEALTH_PER_LEVEL) : texts("LeagueInfoView.text11"));
  set("countLabel2", texts(Word::left), GuildDonation::COPPER_DONATIONS_PER_DAY - guild.copperCount, texts(Word::times));
  set("leftLabel", texts("LeagueInfoView.text28", GuildDonation::maxDonationsPerDay(capacity) - guild.giveCount));
  // Uses the same limit as donateGold(), which tests it again on a tap. Change the two together.
  greyUnless(at<Button>("goldBtn"), selfInfo().vipLevel >= GuildDonation::MIN_VIP_LEVEL_FOR_GOLD);
  greyUnless(at<Button>("copperBtn"), guild.copperCount < GuildDonation::COPPER_DONATIONS_PER_DAY);
  showNotice();
  showUpgrade();
}

// Called only when the server has sent the notice. Until then, the box keeps what the player has typed.
void LeagueInfoView::showNoticeInBox() {
  if (isTyping_) return;
  // Remembers the text that goes into the box. sendNotice() compares the box with it to tell
  // whether the player has changed anything.
  shownNotice_ = models::leagueInfo->descript;
  set("input", shownNotice_);
}

// Officers get the edit box, everybody else a plain label, which is emptied for officers so that
// the notice does not appear twice. As updateView() calls this each time, a promotion or demotion
// swaps the two while the page is open.
void LeagueInfoView::showNotice() {
  auto& guild = *models::leagueInfo;
  show("input", guild.isOfficer());
  show("hintLabel", guild.isOfficer());
  set("noticeLabel", guild.isOfficer() ? "" : guild.descript);
}

// Officers see either the button or the countdown, and other members see neither. With 90 seconds
// left, the countdown replaces the button. When it ends, updateView() comes back here, finds no
// time left and shows the button again.
void LeagueInfoView::showUpgrade() {
  auto& guild = *models::leagueInfo;
  int64_t secondsLeft = secondsUntil(guild.updateTime);
  bool isWaiting = guild.isOfficer() && secondsLeft > 0;
  show("upgradeBtn", guild.isOfficer() && !isWaiting);
  set("upgradeBtn", texts(isGuildAtTopLevel() ? Word::atTopLevel : Word::upgrade));
  greyUnless(at<Button>("upgradeBtn"), !isGuildAtTopLevel());
  show("countDown", isWaiting);
  // The other branch stops a countdown that an earlier call has started, for example when the
  // player has lost the office since then.
  if (isWaiting) upgradeCountDown_.showAndStart(secondsLeft, [this] { updateView(); });
  else upgradeCountDown_.stop();
}

void LeagueInfoView::askToUpgrade() {
  // The row of the current level holds the price of leaving that level. A level without a row is
  // answered like the top level.
  auto* row = allTemplates::leagueTemplateList->getTemplate(models::leagueInfo->level);
  if (!row || isGuildAtTopLevel()) return notice().showTip(texts("LeagueInfoView.text15"));
  // Copies the price and the level that the question shows, because the model can change while it
  // is open. The wealth is read only after the player confirms, so donations made meanwhile count.
  auto upgrade = [price = row->money, level = row->level] {
    // If another officer has upgraded the guild while this question was open, the next level costs more than the player has agreed to.
    if (level != models::leagueInfo->level) return notice().showTip(texts("LeagueInfoView.raised"));
    // A guild whose wealth equals the price can still upgrade.
    if (price > models::leagueInfo->wealth) notice().showTip(texts("LeagueInfoView.text16"));
    else LeagueMessageSender::upgrade();
  };
  Alert::ask(*this, {.text = texts("LeagueInfoView.text26", row->money), .onOk = upgrade});
}

void LeagueInfoView::askToQuit() {
  // The job selects only the wording. Leaders and other members send the same request.
  bool isLeader = models::leagueInfo->myJob == GuildJob::leader;
  Alert::ask(*this, {.text = texts(isLeader ? "LeagueInfoView.text29" : "LeagueInfoView.text30"), .onOk = LeagueMessageSender::quit});
}

void LeagueInfoView::donateGold() {
  // The purse is checked before the VIP level, so a player who lacks both does not get the tip
  // about VIP.
  if (!purse::check({PayType::GOLD, GuildDonation::GOLD_PER_DONATION})) return;
  if (selfInfo().vipLevel < GuildDonation::MIN_VIP_LEVEL_FOR_GOLD) return notice().showTip(texts("LeagueInfoView.text18"));
  askToDonate(GuildPay::gold, {PayType::GOLD, GuildDonation::GOLD_PER_DONATION}, texts("LeagueInfoView.text23") + texts(Word::diamonds));
}

void LeagueInfoView::donateCopper() {
  if (!purse::check({PayType::COPPER, GuildDonation::COPPER_PER_DONATION})) return;
  // Refuses once the count has reached the daily limit, so the last donation is possible at one
  // below it.
  if (models::leagueInfo->copperCount >= GuildDonation::COPPER_DONATIONS_PER_DAY) return notice().showTip(texts("LeagueInfoView.text17"));
  askToDonate(GuildPay::copper, {PayType::COPPER, GuildDonation::COPPER_PER_DONATION},
              texts("LeagueInfoView.text22") + texts(Word::copper));
}

// Adds "[-]", which ends the colour that the question has left open.
void LeagueInfoView::askToDonate(GuildPay::Type kind, Price price, const std::string& question) {
  // Gold and copper share one noAlertKey. The answer captures only the kind of donation, so it
  // does not depend on this view when it runs.
  Alert::ask(*this, {.text = question + "[-]", .noAlertKey = NoAlertUtils::LEAGUE_GONGXIAN, .price = price, .onOk = [kind] {
                       LeagueMessageSender::gongxian(kind);
                     }});
}

void LeagueInfoView::sendNotice() {
  // Must be cleared first, because showNoticeInBox() does nothing while it is true.
  isTyping_ = false;
  std::string text = at<EditBox>("input").text();
  // Without a change nothing is sent, and the box takes over the current notice. The same happens
  // to the draft of a player who stopped being an officer while typing.
  if (!models::leagueInfo->isOfficer() || text == shownNotice_) return showNoticeInBox();  // the notice may have changed meanwhile
  // An empty notice is not sent. The box stays empty until showNoticeInBox() fills it again.
  if (text.empty()) return notice().showTip(texts("LeagueInfoView.text20"));
  LeagueMessageSender::noticeUpdate(text);
}
