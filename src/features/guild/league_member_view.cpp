#include "features/guild/league_member_view.h"

#include "core/markup.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/model/system_date_info.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

namespace {

constexpr std::pair<const char*, const char*> MEMBER_ACTIONS[] = {{"handOverBtn", "LeagueMemberView.text8"},
                                                                  {"promoteBtn", "LeagueMemberView.text9"},
                                                                  {"relieveBtn", "LeagueMemberView.text10"},
                                                                  {"kickBtn", "LeagueMemberView.text11"},
                                                                  {"inspectBtn", "LeagueMemberView.text12"}};

std::string presenceOf(const LeagueMember& member) {
  constexpr int64_t DAY = 86'400, LONG_AGO = 30 * DAY;
  if (member.state == 1) return texts("LeagueMemberItemView.text1");
  int64_t away = models::systemDateInfo->getSystemTime() / 1000 - member.lastDate;
  if (away > LONG_AGO) return texts("LeagueMemberItemView.text2");
  if (away > DAY) return texts("LeagueMemberItemView.text4") + std::to_string(away / DAY) + texts("common.btnlabel6");
  return texts("LeagueMemberItemView.text3");
}

}  // namespace

LeagueMemberItemView::LeagueMemberItemView(int64_t userId, std::function<void()> tapped) : View("LeagueMemberItemView"), userId_(userId) {
  onTap("actBtn", std::move(tapped));
  show("actBtn", !isSelf(userId));
  models::leagueInfo->addEventListener(GlobalEventType::league_jobChange, &LeagueMemberItemView::updateView, this);
  updateView();
}

void LeagueMemberItemView::updateView() {
  auto* member = models::leagueInfo->getUser(userId_);
  if (!member) return;
  show("jobIcon", member->job > LeagueJob::member);
  frame("jobIcon", member->job == LeagueJob::leader ? "icon/job1.png" : "icon/job2.png");
  show("vipMark", member->vipLevel > 0);
  set("vipLabel", "V", member->vipLevel);
  set("nameLabel", member->name);
  set("levelLabel", member->level);
  set("gongxianLabel", member->gongxian);
  set("fightLabel", member->fight);
  set("stateLabel", presenceOf(*member));
  if (member->state != 1)
    for (auto* child : {"nameLabel", "levelLabel", "gongxianLabel", "fightLabel", "stateLabel", "actBtn"}) at<Widget>(child).tint(palette::stone);
}

LeagueMemberView::LeagueMemberView()
    : View("LeagueMemberView"),
      rows_(at<ListView>("listView"), [this](int64_t id) { return make<LeagueMemberItemView>(id, [this, id] { choose(id); }); }) {
  setCaptions(*this, {{"nameCaption", "LeagueMemberView.text1"},
                      {"levelCaption", "FiveEquipTip.text11"},
                      {"gongxianCaption", "LeagueMemberView.text3"},
                      {"fightCaption", "LeagueMemberView.text4"},
                      {"actCaption", "LeagueMemberView.text5"},
                      {"stateCaption", "ActivityPanel.text4"}});
  for (auto [button, key] : MEMBER_ACTIONS) set(button, texts(key));
  using namespace LeagueMessageSender;
  askFirst("handOverBtn", "LeagueMemberView.text13", masterChange);
  askFirst("promoteBtn", "LeagueMemberView.text14", [](int64_t id) { jobChange(id, LeagueJob::viceLeader); });
  askFirst("relieveBtn", "LeagueMemberView.text15", [](int64_t id) { jobChange(id, LeagueJob::member); });
  askFirst("kickBtn", "LeagueMemberView.text16", kick, NoAlertUtils::LEAGUE_KICK);
  onTap("inspectBtn", [this] { CommonMessageAdder::infoQuery(selectData_.userId); });
  onTap("catcher", [this] { closeActions(); }, Click::Silent);
  closeActions();

  models::leagueInfo->addEventListener(GlobalEventType::league_memberList, &LeagueMemberView::showMembers, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_kick, &LeagueMemberView::memberKicked, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueMemberView::followJobs, this);
  getMemberList();
}

void LeagueMemberView::showMembers() {
  closeActions();
  std::vector<int64_t> ids;
  for (auto& member : models::leagueInfo->leagueMembers) ids.push_back(member.userId);
  rows_.show({});
  rows_.show(ids);
}

void LeagueMemberView::choose(int64_t userId) {
  auto* member = models::leagueInfo->getUser(userId);
  if (!member) return;
  selectData_ = *member;
  offeredAs_ = models::leagueInfo->myJob;
  using namespace LeagueJob;
  if (offeredAs_ == leader && member->job == LeagueJob::member) offer({"promoteBtn", "kickBtn", "inspectBtn"});
  else if (offeredAs_ == leader && member->job == viceLeader) offer({"handOverBtn", "relieveBtn", "inspectBtn"});
  else if (offeredAs_ == viceLeader && member->job == LeagueJob::member) offer({"kickBtn", "inspectBtn"});
  else CommonMessageAdder::infoQuery(userId);
}

// Side by side, around the middle of their row.
void LeagueMemberView::offer(std::initializer_list<const char*> buttons) {
  constexpr float STEP = 146;
  for (auto [button, key] : MEMBER_ACTIONS) show(button, false);
  float x = (at<Widget>("buttons").size().w - STEP * static_cast<float>(buttons.size() - 1)) / 2;
  for (auto* button : buttons) {
    show(button, true);
    at<Widget>(button).x(std::exchange(x, x + STEP));
  }
  set("chosenLabel", selectData_.name);
  show("actions", true);
}

void LeagueMemberView::followJobs() {
  if (models::leagueInfo->myJob != offeredAs_) closeActions();
}

void LeagueMemberView::askFirst(const char* button, const char* question, std::function<void(int64_t)> send, std::string_view noAlertKey) {
  onTap(button, [=, this] {
    auto confirmed = [=, this, id = selectData_.userId] {
      send(id);
      closeActions();
    };
    Alert::ask(*this, {.text = texts(question, escapeMarkup(selectData_.name)), .noAlertKey = noAlertKey, .onOk = confirmed});
  });
}
