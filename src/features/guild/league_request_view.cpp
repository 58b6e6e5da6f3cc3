#include "features/guild/league_request_view.h"

#include "core/ticks.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/model/red_dots.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/scroll.h"
#include "ui/kit/controls/combo_box.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/text/captions.h"

namespace {

struct AutoLevelChoice {
  const char* text;
  int level;
};
constexpr AutoLevelChoice AUTO_LEVELS[] = {{"LeagueRequestView.text1", 5},
                                           {"LeagueRequestView.text2", 3},
                                           {"LeagueRequestView.text3", 1},
                                           {"LeagueRequestView.text4", 45},
                                           {"LeagueRequestView.text5", 0}};
constexpr int TICKS_BETWEEN_REQUESTS = 10;

}  // namespace

LeagueRequestItemView::LeagueRequestItemView(const LeagueApplicant& applicant, const std::function<void(bool)>& decide)
    : View("LeagueRequestItemView") {
  frame("headIcon", CareerType::getHeadPath(applicant.career));
  set("nameLabel", applicant.name);
  set("levelLabel", applicant.level, texts("common.btnlabel48"));
  set("vipLabel", applicant.vipLevel);
  show("vipMark", applicant.vipLevel > 0);
  setCaptions(*this, {{"refuseBtn", "LeagueRequestItemView.text1"}, {"agreeBtn", "LeagueRequestItemView.text2"}});
  onTap("headIcon", [id = applicant.userId] { CommonMessageAdder::infoQuery(id); });
  onTap("refuseBtn", [decide] { decide(false); });
  onTap("agreeBtn", [decide] { decide(true); });
}

LeagueRequestView::LeagueRequestView() : View("LeagueRequestView") {
  setCaptions(*this, {{"refuseAllBtn", "ResponsePanel.text5"}, {"agreeAllBtn", "ResponsePanel.text4"}});
  for (auto& choice : AUTO_LEVELS)
    if (choice.level == models::leagueInfo->autoLevel) set("autoLevelLabel", texts(choice.text));
  onTap("chooseBtn", [this] { chooseAutoLevel(); });
  onTap("refuseAllBtn", [this] { decideAll(false); });
  onTap("agreeAllBtn", [this] { decideAll(true); });

  models::leagueInfo->addEventListener(GlobalEventType::league_requestList, &LeagueRequestView::listArrived, this);
  ticks().addTick(&LeagueRequestView::tick, this);
  CommonMessageAdder::getRequestList();
}

void LeagueRequestView::dispose() {
  redDots().set(PopType::league, 0);
  View::dispose();
}

void LeagueRequestView::listArrived() {
  for (auto& [id, row] : std::exchange(itemList_, {})) row->dispose();
  coming_.assign(models::leagueInfo->applyList.begin(), models::leagueInfo->applyList.end());
  timeCount_ = 0;
}

void LeagueRequestView::tick() {
  if (std::exchange(membersDue_, false)) LeagueMessageSender::getMemberList();
  if (!coming_.empty() && ++timeCount_ % TICKS_BETWEEN_REQUESTS == 0) addNextRow();
  show("emptyLabel", coming_.empty() && itemList_.empty());
  for (auto* all : {"refuseAllBtn", "agreeAllBtn"}) setUsable(at<Button>(all), !itemList_.empty());
}

void LeagueRequestView::addNextRow() {
  int64_t id = coming_.front().userId;
  auto row = make<LeagueRequestItemView>(coming_.front(), [this, id](bool agree) { decide(id, agree); });
  coming_.pop_front();
  at<ListView>("listView").push(*row);
  itemList_.emplace_back(id, row);
}

void LeagueRequestView::decide(int64_t userId, bool agree) {
  auto found = std::ranges::find_if(itemList_, [userId](auto& item) { return item.first == userId; });
  if (found == itemList_.end()) return;
  LeagueMessageSender::handleRequest(agree, userId);
  membersDue_ = membersDue_ || agree;
  Ref<View> row = found->second;
  itemList_.erase(found);
  row->dispose();
}

void LeagueRequestView::decideAll(bool agree) {
  while (!itemList_.empty()) decide(itemList_.back().first, agree);
}

void LeagueRequestView::chooseAutoLevel() {
  constexpr float WIDTH = 180;
  std::vector<std::string> rows;
  for (auto& choice : AUTO_LEVELS) rows.push_back(texts(choice.text));
  auto& field = at<Widget>("autoLevel");
  ComboBox::open(*this, rows, WIDTH, field.toWindow({0, field.size().h}), [this](int row) {
    if (row == 0) return;
    LeagueMessageSender::setAutoLevel(AUTO_LEVELS[row - 1].level);
    set("autoLevelLabel", texts(AUTO_LEVELS[row - 1].text));
  });
}
