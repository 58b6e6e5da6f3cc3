/*
 * Runs the lobby of the 3v3 battle. The constructor builds the seats and the buttons and then asks
 * the server for the player info, whose answer fills the seats, divisions, score and award button.
 * The buttons send requests, and the answers come back through the public handlers. Requests to
 * start or cancel a search are counted, so that a late answer cannot disturb a newer search. The
 * panel shares the search window with its owner and closes it when it is disposed.
 */
#include "features/arena/chaos_panel.h"

#include "core/global_data.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/oath_info.h"
#include "data/model/server_clock.h"
#include "data/static/activities/matter_template.h"
#include "data/static/arena/arena_template.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/effect_template.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "protocol/bonds.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

namespace {

const MatterTemplateInfo* findChaosHours() { return allTemplates::matterTemplateList->getTemplateByType(ActivityIconList::PVP33); }

bool checkAdmission() {
  int64_t secondOfDay = models::systemDateInfo->getZeroPassTime();
  auto* hours = findChaosHours();
  // Both ends of the hours are included. Without an entry for the event it counts as closed,
  // unless events are always open.
  bool isOpen = globalData.eventsAlwaysOpen || (hours && hours->startTime <= secondOfDay && secondOfDay <= hours->endTime);
  if (isOpen && selfInfo().combat >= SelfInfo3V3::MIN_COMBAT) return true;
  // The tip names the first obstacle: the hours come before the combat strength.
  notice().showTip(texts(isOpen ? "ChaosPanel.text10" : Word::eventNotRunning));
  return false;
}

// Returns whether a request was sent. Nothing goes to the server for a player below the minimum
// level.
bool requestInvitation(const FriendInfo& player, int seat) {
  constexpr int MIN_LEVEL = NewModuleLevelConfig::chaosLevel;
  if (player.info->level < MIN_LEVEL) {
    notice().showTip(texts("ChaosInviteItemView.text1", MIN_LEVEL));
    return false;
  }
  SceneMessageSender::sendInviteFriend3V3(player.info->userId, seat);
  return true;
}

void brotherIsNotFriendTips() {
  auto brothers = models::oathInfo->getOtherUserId();
  auto names = models::oathInfo->getOtherTwoName();
  // Ids and names are paired by position, so the loop stops at the end of the shorter list. Only
  // the first one who is not a friend is named.
  for (size_t i = 0; i < std::min(brothers.size(), names.size()); ++i)
    if (!models::friendList->isFriend(brothers[i])) return notice().showTip(escapeMarkup(names[i]) + texts("ChaosPanel.text23"));
}

// The server's list holds only the other members, so the player's own seat is built from local
// data.
SeatedPlayer makeOwnSeat(int seat) {
  auto& info = selfInfo();
  SeatedPlayer self{.userId = info.userId, .pos = seat, .career = info.career, .combat = info.combat, .nick = info.nick};
  // A style of 0 means that nothing is set for the slot, so it is left out of the look.
  for (int slot = CharacterInfo::cloth; slot <= CharacterInfo::foot; ++slot)
    if (int style = info.characterInfo->getStyle(CharacterInfo::Style{slot})) self.look.styles.push_back({slot, style});
  return self;
}

SeatedPlayer makeSeat(const SelfInfo3V3::Member& member) {
  return {.userId = member.userId,
          .pos = member.pos,
          .career = member.career,
          .combat = member.combat,
          .nick = member.nick,
          .look = member.look};
}

}  // namespace

// Used by the lobby and by the message handler. The cancel action here only sends the request, and
// startSearch replaces it with one that also counts it.
MatchingPanel::Search makeChaosSearch() {
  auto checkOver = [] {
    auto* hours = findChaosHours();
    // Without an entry for the hours, the event counts as over here too.
    bool isPastHours = !hours || hours->endTime <= models::systemDateInfo->getZeroPassTime();
    bool isOver = !globalData.eventsAlwaysOpen && isPastHours;
    if (isOver) notice().showTip(texts(Synonym::eventOver));
    return isOver;
  };
  return {.captionKey = "ChaosMatchingPanel.text2",
          .cancel = SceneMessageSender::sendQuitMatch3V3,
          .checkOver = checkOver,
          .firstTimeKey = Word::matching};
}

ChaosPanel::ChaosPanel(PanelSlot<MatchingPanel>& search)
    : BasePanel("chaosPanel"),
      seasonCountDown_(at<Label>("seasonLabel")),
      awardGlow_(at<Widget>("awardBtn"), EffectTemplateList::datiEffect),
      search_(search) {
  showArt("background", "outPic/chaos_bg.png");
  showArt("awardBtn", "outPic/chaos_award_icon.png");
  showArt("rankBtn", "outPic/chaos_rank_icon.png");
  showRichText("description", descriptions("10028"));
  showCaptions();
  // The seats are built before the player info is requested, because updatePlayerInfo uses them
  // without checking that they exist.
  seats_.emplace(*this, TeamSeats::Requests{requestInvitation, SceneMessageSender::sendKickMember3V3, closeWindow, checkAdmission});
  onTap("matchBtn", [this] { startSearch(); });
  onTap("brothersBtn", [this] { inviteBrothers(); });
  onTap("awardBtn", [this] { claimOrShowAwards(); });
  onTap("rankBtn", [this] { ranking_.open(); });
  onClose("closeBtn", [] { TeamSeats::askToLeave(closeWindow); });
  showDaily([this] { showSeason(); });
  CommonMessageAdder::sendTaoYuanInfo();
  CommonMessageAdder::sendGetPlayerInfo3V3();
}

void ChaosPanel::dispose() {
  // The seats also mark a live panel. They are gone after the first call, so a second one sends
  // nothing.
  if (seats_) {
    bool keepsSeat = app().isQuitting();  // the server keeps the seat for a minute, as after a lost connection
    // The server is told that the player leaves, except in three cases: the player has been
    // dismissed and has no seat to give up, the battle has begun and the team is in it, or the app
    // is quitting.
    if (!isKick_ && globalData.currentCopyId != CopyId::CHAOS && !keepsSeat) SceneMessageSender::sendQuitTeam3V3();
    // The cancel action of the search window refers to this panel, so that window must not stay
    // open after it.
    search_.close();
  }
  seats_.reset();
  BasePanel::dispose();
}

void ChaosPanel::showCaptions() {
  setCaptions(*this, {{"duanCaptionLabel", "ChaosPanel.text2"},
                      {"scoreCaptionLabel", "ChaosPanel.text3"},
                      {"timesCaptionLabel", "ChaosPanel.text4"},
                      {"seasonCaptionLabel", "ChaosPanel.text5"},
                      {"awardCaptionLabel", Word::rewardDetails},
                      {"matchBtn", "ChaosPanel.text7"},
                      {"brothersBtn", "ChaosPanel.text18"}});
}

// A season lasts from Monday, 14:00, to Sunday, 22:00. Where events are always open, it lasts the whole week.
void ChaosPanel::showSeason() {
  constexpr int SEASON_START = 50400, SEASON_END = 79200;  // seconds since midnight
  constexpr int MONDAY = 1, SUNDAY = 7;
  // With events always open, the end lies at midnight, which the second of the day does not reach,
  // so the season never shows as ended.
  const int64_t endsAt = globalData.eventsAlwaysOpen ? SECONDS_PER_DAY : SEASON_END;
  auto& clock = *models::systemDateInfo;
  int weekday = serverWeekday();
  int64_t secondOfDay = clock.getZeroPassTime();
  auto showEnded = [this] {
    set("seasonLabel", texts(Word::eventOver));
    showColour("seasonLabel", palette::vermilion);
  };
  bool hasBegun = globalData.eventsAlwaysOpen || secondOfDay >= SEASON_START;
  // Monday only tells whether the season has begun. Tuesday to Saturday show the days left until
  // Sunday: Tuesday gives 7 - 2 = 5. Sunday counts down in seconds: at 20:00, which is second
  // 72000, 79200 - 72000 = 7200 are left.
  if (weekday == MONDAY) set("seasonLabel", texts(hasBegun ? "ChaosPanel.text12" : "common.btnlabel78"));
  else if (weekday < SUNDAY) set("seasonLabel", SUNDAY - weekday, texts(Word::days));
  else if (secondOfDay >= endsAt) showEnded();
  else seasonCountDown_.showAndStart(endsAt - secondOfDay, showEnded);
}

void ChaosPanel::updatePlayerInfo(const SelfInfo3V3& message) {
  std::vector<SeatedPlayer> members;
  // All seats are cleared first, because a seat that has become empty is not in the message and
  // would keep its old division.
  for (int seat = 1; seat <= TeamSeats::SEATS; ++seat) showDivision(seat, {});
  for (auto& member : message.others) {
    members.push_back(makeSeat(member));
    showDivision(member.pos, member.duan);
  }
  members.push_back(makeOwnSeat(message.myPos));
  showDivision(message.myPos, message.duan);
  seats_->updatePlayerInfo(members);

  int top = allTemplates::chaosTemplateList->getCurMaxScoreByDuan(message.duan);
  set("duanLabel", ChaosTemplateList::getDuanWei(message.duan));
  set("scoreLabel", message.score, "/", top);
  set("topLabel", message.score == top ? texts("ChaosPanel.text14") : "");
  set("timesLabel", message.times, texts("ChaosPanel.text15"));
  // Only the captain may start a search or invite the sworn brothers and sisters.
  for (auto button : {"matchBtn", "brothersBtn"}) showUsable(button, seats_->isCaptain());
  canGainAward_ = message.awardCount > 0;
  awardGlow_.show(canGainAward_);
}

// Without a division the label is emptied. A seat outside the team's range is ignored, because it
// has no label.
void ChaosPanel::showDivision(int seat, std::optional<int> division) {
  if (seat >= 1 && seat <= TeamSeats::SEATS)
    set(formatText("seatLabel%s", seat), division ? texts("ChaosItemView.text5") + "：" + ChaosTemplateList::getDuanWei(*division) : "");
}

void ChaosPanel::quitTeam(int seat) {
  seats_->quitTeam(seat);
  showDivision(seat, {});
}

void ChaosPanel::kickMenber(int seat) {
  // When another member is dismissed, the lobby shows the same as when that member leaves.
  if (seat != seats_->myPos()) return quitTeam(seat);
  // Set before the window closes, because dispose reads it to decide whether to tell the server
  // that the player leaves.
  isKick_ = true;
  closeWindow();
  notice().showTip(texts(Word::dismissedFromTeam));
}

void ChaosPanel::updateRank(const RankInfo3V3& page) {
  if (ranking_) ranking_->updateRank(page);
}

// Only the answer that brings the count to 0 is current. Start, cancel and start again make 3
// pending requests: the first two answers leave 2 and 1 and are ignored, and the third leaves 0
// and counts. With nothing pending the count stays 0 and the answer is current.
bool ChaosPanel::onSearchAnswer() {
  if (pendingSearchRequests_ > 0) --pendingSearchRequests_;
  return pendingSearchRequests_ == 0;
}

void ChaosPanel::startSearch() {
  if (!checkAdmission()) return;
  auto search = makeChaosSearch();
  // Cancelling is a request with an answer of its own, so it raises the count as well.
  search.cancel = [this] {
    ++pendingSearchRequests_;
    SceneMessageSender::sendQuitMatch3V3();
  };
  ++pendingSearchRequests_;
  SceneMessageSender::sendBeginMatch3V3();
  // The window opens at once, without waiting for the answer. If the server reports that the event
  // is closed or that no tries are left, the message handler closes it again.
  search_.open(std::move(search));
}

// Invites the player's sworn brothers and sisters who are online, are on the friend list, and are not in the team yet. If there is only one
// free seat for two of them, invites nobody, because the player has to choose.
void ChaosPanel::inviteBrothers() {
  constexpr int ONLINE = 1;
  if (!checkAdmission()) return;
  auto free = seats_->freeSeats();
  auto brothers = models::oathInfo->getOtherUserId(ONLINE);
  if (models::oathInfo->oathPosition <= 0) return notice().showTip(texts("ChaosPanel.text19"));
  if (free.empty()) return notice().showTip(texts("ChaosPanel.text20"));
  if (brothers.empty()) return notice().showTip(texts("ChaosPanel.text21"));
  // Only friends may remain, because the last line looks each one up in the friend list and
  // dereferences the result.
  auto removedCount = std::erase_if(brothers, [](int64_t id) { return !models::friendList->isFriend(id); });
  if (removedCount > 0) brotherIsNotFriendTips();
  // Those already seated or invited are removed before the comparison with the free seats. With
  // one of two brothers in the team, a single free seat is enough for the other.
  std::erase_if(brothers, [this](int64_t id) { return seats_->isSeatedOrInvited(id); });
  if (brothers.size() > free.size()) return notice().showTip(texts("ChaosPanel.text22"));
  // The check above guarantees a free seat for each index.
  for (size_t i = 0; i < brothers.size(); ++i) seats_->invite(*models::friendList->getPlayer(brothers[i]), free[i]);
}

void ChaosPanel::claimOrShowAwards() {
  constexpr int DIVISIONS_PER_MEDAL = 3, LOWEST_MEDAL = 5;
  if (canGainAward_) {
    // Cleared before the server answers, so a second tap shows the list of awards instead of
    // claiming again.
    canGainAward_ = false;
    awardGlow_.show(false);
    return SceneMessageSender::sendGetAward3V3();
  }
  std::vector<AwardRow> rows;
  // Lists the highest division first. Three divisions share a medal: 1 to 3 give 5 - 0 = 5, and 4
  // to 6 give 5 - 1 = 4. A division without a daily template gets no row.
  for (int division = ChaosTemplateList::MAX_DIVISION; division >= 1; --division)
    if (auto* row = allTemplates::chaosTemplateList->getDailyTemplate(division))
      rows.push_back({ChaosTemplateList::getDuanWei(division), LOWEST_MEDAL - (division - 1) / DIVISIONS_PER_MEDAL, row->awardList});
  awardList_.open(texts("ChaosAwardPanel.text1"), std::move(rows));
}
