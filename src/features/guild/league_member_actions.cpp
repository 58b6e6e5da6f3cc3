#include "features/guild/league_member_actions.h"

#include "core/markup.h"
#include "core/texts.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "ui/kit/windows/alert.h"

namespace {

constexpr std::pair<const char*, const char*> MEMBER_ACTIONS[] = {{"handOverBtn", "LeagueMemberView.text8"},
                                                                  {"promoteBtn", "LeagueMemberView.text9"},
                                                                  {"relieveBtn", "LeagueMemberView.text10"},
                                                                  {"kickBtn", "LeagueMemberView.text11"},
                                                                  {"inspectBtn", "LeagueMemberView.text12"}};

std::vector<const char*> buttonsFor(int hisJob) {
  using namespace LeagueJob;
  int ownJob = models::leagueInfo->myJob;
  if (ownJob == leader && hisJob == member) return {"promoteBtn", "kickBtn", "inspectBtn"};
  if (ownJob == leader && hisJob == viceLeader) return {"handOverBtn", "relieveBtn", "inspectBtn"};
  if (ownJob == viceLeader && hisJob == member) return {"kickBtn", "inspectBtn"};
  return {};
}

}  // namespace

bool LeagueMemberActions::existFor(const LeagueMember& member) { return !buttonsFor(member.job).empty(); }

LeagueMemberActions::LeagueMemberActions(const LeagueMember& member)
    : PopUp("LeagueMemberActions"), member_(member), ownJob_(models::leagueInfo->myJob) {
  using namespace LeagueMessageSender;
  int64_t id = member.userId;
  set("nameLabel", member.name);
  placeButtons();
  askFirst("handOverBtn", "LeagueMemberView.text13", [id] { masterChange(id); });
  askFirst("promoteBtn", "LeagueMemberView.text14", [id] { jobChange(id, LeagueJob::viceLeader); });
  askFirst("relieveBtn", "LeagueMemberView.text15", [id] { jobChange(id, LeagueJob::member); });
  askFirst("kickBtn", "LeagueMemberView.text16", [id] { kick(id); }, NoAlertUtils::LEAGUE_KICK);
  onTap("inspectBtn", [id] { CommonMessageAdder::infoQuery(id); });
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueMemberActions::followJob, this);
}

// Places the available buttons side by side, centred in their row.
void LeagueMemberActions::placeButtons() {
  constexpr float STEP = 146;
  for (auto [button, key] : MEMBER_ACTIONS) {
    set(button, texts(key));
    show(button, false);
  }
  auto buttons = buttonsFor(member_.job);
  float x = (at<Widget>("buttons").size().w - STEP * static_cast<float>(std::ssize(buttons) - 1)) / 2;
  for (auto* button : buttons) {
    show(button, true);
    at<Widget>(button).x(std::exchange(x, x + STEP));
  }
}

void LeagueMemberActions::askFirst(const char* button, const char* question, std::function<void()> send, std::string_view noAlertKey) {
  auto confirmed = [send, this] {
    send();
    dispose();
  };
  onTap(button, [=, this] {
    Alert::ask(*this, {.text = texts(question, escapeMarkup(member_.name)), .noAlertKey = noAlertKey, .onOk = confirmed});
  });
}

bool LeagueMemberActions::isCurrent() const {
  auto* member = models::leagueInfo->getUser(member_.userId);
  return !member || member->job == member_.job;
}

void LeagueMemberActions::followJob() {
  if (models::leagueInfo->myJob != ownJob_) dispose();
}
