/*
 * Decides what the player may do to another member, and offers it as buttons in a pop-up.
 * buttonsFor() holds the rules for both the test before opening and the layout afterwards. Except
 * for inspecting, each action asks first, then sends its request and closes the pop-up. The pop-up
 * works on the member and the own job as they were when it opened, and compares these copies with
 * the live model to notice that they are outdated.
 */
#include "features/guild/league_member_actions.h"

#include "core/markup.h"
#include "core/texts.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "ui/kit/windows/alert.h"

namespace {

// placeButtons() captions and hides exactly the buttons listed here, so a new button needs an
// entry as well as a place in buttonsFor().
constexpr std::pair<const char*, const char*> MEMBER_ACTIONS[] = {{"handOverBtn", "LeagueMemberView.text8"},
                                                                  {"promoteBtn", "LeagueMemberView.text9"},
                                                                  {"relieveBtn", "LeagueMemberView.text10"},
                                                                  {"kickBtn", "LeagueMemberView.text11"},
                                                                  {"inspectBtn", "LeagueMemberView.text12"}};

// The order of the names is the order on screen from left to right. Pairs of jobs not named here,
// such as one vice leader and another, give an empty list.
std::vector<const char*> buttonsFor(int memberJob) {
  using namespace GuildJob;
  int ownJob = models::leagueInfo->myJob;
  if (ownJob == leader && memberJob == member) return {"promoteBtn", "kickBtn", "inspectBtn"};
  if (ownJob == leader && memberJob == viceLeader) return {"handOverBtn", "relieveBtn", "inspectBtn"};
  if (ownJob == viceLeader && memberJob == member) return {"kickBtn", "inspectBtn"};
  return {};
}

}  // namespace

bool LeagueMemberActions::hasActionsFor(const GuildMember& member) { return !buttonsFor(member.job).empty(); }

LeagueMemberActions::LeagueMemberActions(const GuildMember& member)
    : PopUp("LeagueMemberActions"), member_(member), ownJob_(models::leagueInfo->myJob) {
  using namespace LeagueMessageSender;
  // The closures below hold a copy of the id, because the member reference may no longer be valid
  // when a button is tapped.
  int64_t id = member.userId;
  set("nameLabel", member.name);
  placeButtons();
  askOnTap("handOverBtn", "LeagueMemberView.text13", [id] { masterChange(id); });
  // Promoting and relieving are the same request with a different target job.
  askOnTap("promoteBtn", "LeagueMemberView.text14", [id] { jobChange(id, GuildJob::viceLeader); });
  askOnTap("relieveBtn", "LeagueMemberView.text15", [id] { jobChange(id, GuildJob::member); });
  askOnTap("kickBtn", "LeagueMemberView.text16", [id] { kick(id); }, NoAlertUtils::LEAGUE_KICK);
  onTap("inspectBtn", [id] { CommonMessageAdder::infoQuery(id); });
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueMemberActions::closeOnJobChange, this);
}

// Places the available buttons side by side, centred in their row.
void LeagueMemberActions::placeButtons() {
  constexpr float BUTTON_DISTANCE = 146;
  for (auto [button, key] : MEMBER_ACTIONS) {
    set(button, texts(key));
    show(button, false);
  }
  auto buttons = buttonsFor(member_.job);
  // Three buttons span two distances: in a row 600 wide, x starts at (600 - 292) / 2 = 154 and
  // goes on to 300 and 446, evenly around the middle. std::ssize is signed, so an empty list gives
  // -1 here instead of a huge number, and the loop then places nothing.
  float x = (at<Widget>("buttons").size().w - BUTTON_DISTANCE * static_cast<float>(std::ssize(buttons) - 1)) / 2;
  for (auto* button : buttons) {
    show(button, true);
    at<Widget>(button).x(x);
    x += BUTTON_DISTANCE;
  }
}

void LeagueMemberActions::askOnTap(const char* button, const char* questionKey, std::function<void()> send, std::string_view noAlertKey) {
  auto sendAndClose = [send, this] {
    send();
    dispose();
  };
  onTap(button, [=, this] {
    // The name is escaped so that characters in it cannot act as markup in the question.
    Alert::ask(*this, {.text = texts(questionKey, escapeMarkup(member_.name)), .noAlertKey = noAlertKey, .onOk = sendAndClose});
  });
}

bool LeagueMemberActions::isCurrent() const {
  auto* member = models::leagueInfo->getUser(member_.userId);
  return !member || member->job == member_.job;
}

void LeagueMemberActions::closeOnJobChange() {
  // league_myInfo can arrive without a new job, and then the pop-up stays open.
  if (models::leagueInfo->myJob != ownJob_) dispose();
}
