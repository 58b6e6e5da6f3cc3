/*
 * Lists the guild's members in rows that are identified by user id. LeagueMemberView decides which
 * rows exist, while each row looks up its own member in models::leagueInfo and redraws itself on
 * events. A tap leads from the row back to showActions(), which opens either the pop-up with
 * actions or the player's details. The list is requested when the view is created, and again when
 * the guild's member count no longer matches it.
 */
#include "features/guild/league_member_view.h"

#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/model/server_clock.h"
#include "ui/kit/text/captions.h"

namespace {

// A member whose state is set gets the first text, whatever lastDate says. Otherwise the absence
// decides: 36 hours are 129,600 / 86,400 = 1 full day, and exactly 30 days still show as a number,
// since only more than that counts as long. An absence of one day or less gets the last text.
std::string stateText(const GuildMember& member) {
  constexpr int64_t LONG_ABSENCE_SECONDS = 30 * SECONDS_PER_DAY;
  if (member.state) return texts("LeagueMemberItemView.text1");
  int64_t absenceSeconds = serverTime() - member.lastDate;
  if (absenceSeconds > LONG_ABSENCE_SECONDS) return texts("LeagueMemberItemView.text2");
  if (absenceSeconds > SECONDS_PER_DAY)
    return texts("LeagueMemberItemView.text4") + std::to_string(absenceSeconds / SECONDS_PER_DAY) + texts(Word::days);
  return texts("LeagueMemberItemView.text3");
}

}  // namespace

LeagueMemberItemView::LeagueMemberItemView(int64_t userId, std::function<void()> onTapped) : View("LeagueMemberItemView"), userId_(userId) {
  onTap("actBtn", std::move(onTapped));
  // Players get no action button in their own row.
  show("actBtn", !isSelf(userId));
  for (auto event : {GlobalEventType::league_jobChange, GlobalEventType::league_memberList})
    models::leagueInfo->addEventListener(event, &LeagueMemberItemView::updateView, this);
  updateView();
}

void LeagueMemberItemView::updateView() {
  auto* member = models::leagueInfo->getUser(userId_);
  // A row whose member has left the model keeps its last content until the list removes it.
  if (!member) return;
  // Relies on plain members having the lowest job number. The icon is hidden for them, so it does
  // not matter that the next line still sets a frame.
  show("jobIcon", member->job > GuildJob::member);
  showFrame("jobIcon", member->job == GuildJob::leader ? "icon/job1.png" : "icon/job2.png");
  show("vipMark", member->vipLevel > 0);
  set("vipLabel", member->vipLevel);
  set("nameLabel", member->name);
  set("levelLabel", member->level);
  set("gongxianLabel", member->gongxian);
  set("fightLabel", member->fight);
  set("stateLabel", stateText(*member));
  // Members who are away are drawn in muted colours, and the button follows suit although it can
  // still be tapped.
  bool isAway = !member->state;
  for (auto* child : {"nameLabel", "levelLabel", "gongxianLabel", "fightLabel", "stateLabel"})
    showColour(child, isAway ? palette::readable(palette::stone, palette::ink) : palette::ink);
  showColour("actBtn", isAway ? palette::stone : Colour{});
}

LeagueMemberView::LeagueMemberView()
    : View("LeagueMemberView"),
      rows_(at<ListView>("listView"), [this](int64_t id) { return make<LeagueMemberItemView>(id, [this, id] { showActions(id); }); }) {
  setCaptions(*this, {{"nameCaption", "LeagueMemberView.text1"},
                      {"levelCaption", Word::levelCaption},
                      {"gongxianCaption", "LeagueMemberView.text3"},
                      {"fightCaption", "LeagueMemberView.text4"},
                      {"actCaption", "LeagueMemberView.text5"},
                      {"stateCaption", Word::state}});

  models::leagueInfo->addEventListener(GlobalEventType::league_memberList, &LeagueMemberView::showMembers, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_kick, &LeagueMemberView::onKicked, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_info, &LeagueMemberView::requestChangedList, this);
  LeagueMessageSender::getMemberList();
}

void LeagueMemberView::showMembers() {
  if (actions_ && !actions_->isCurrent()) actions_.close();  // the member's job has changed, and with it the possible actions
  // Only ids are handed over, in the order of the model. A new row draws itself in its
  // constructor, and an existing one through its own listener for the same event.
  std::vector<int64_t> ids;
  for (auto& member : models::leagueInfo->leagueMembers) ids.push_back(member.userId);
  rows_.show(ids);
}

// Requests the list when the member count has changed. Apart from kicks, nothing else shows that somebody has joined or left.
void LeagueMemberView::requestChangedList() {
  // Comparing the counts avoids a new request on each league_info that was sent for another
  // reason.
  if (models::leagueInfo->member != std::ssize(models::leagueInfo->leagueMembers)) LeagueMessageSender::getMemberList();
}

void LeagueMemberView::showActions(int64_t userId) {
  // The row has kept only the id, so the job is read at the moment of the tap and the actions fit
  // it. If the member is gone, the tap does nothing.
  auto* member = models::leagueInfo->getUser(userId);
  if (!member) return;
  if (LeagueMemberActions::hasActionsFor(*member)) actions_.reopen(*member);
  else CommonMessageAdder::infoQuery(userId);
}
