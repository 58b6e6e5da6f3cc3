/*
 * Shows the players who want to join and sends the officer's answers. A list that arrives goes
 * into waitingApplicants_, and tick() turns it into rows one at a time, which spreads the cost of
 * a long list. itemList_ pairs each visible row with its user id. answer() sends the reply,
 * removes the row and leaves a flag, from which the next tick makes a single request for the
 * member list.
 */
#include "features/guild/league_request_view.h"

#include "core/ticks.h"
#include "core/words.h"
#include "data/model/people/inspection.h"
#include "data/model/people/league_info.h"
#include "data/model/red_dots.h"
#include "data/static/hero/career_type.h"
#include "engine/base/find.h"
#include "engine/scene/scroll.h"
#include "ui/kit/controls/combo_box.h"
#include "ui/kit/text/captions.h"

namespace {

struct AutoLevelChoice {
  const char* textKey;
  int level;
};
// The combo box shows these choices in this order, and chooseAutoLevel() finds the chosen one by
// its position. The level is the value sent to the server and compared with the model's autoLevel.
constexpr AutoLevelChoice AUTO_LEVELS[] = {{"LeagueRequestView.text1", 5},
                                           {"LeagueRequestView.text2", 3},
                                           {"LeagueRequestView.text3", 1},
                                           {"LeagueRequestView.text4", 45},
                                           {"LeagueRequestView.text5", 0}};
// The first row appears on tick 10, the second on tick 20.
constexpr int TICKS_PER_ROW = 10;

}  // namespace

LeagueRequestItemView::LeagueRequestItemView(const GuildApplicant& applicant, const std::function<void(bool)>& answer)
    : View("LeagueRequestItemView") {
  showFrame("headIcon", CareerType::getHeadPath(applicant.career));
  set("nameLabel", applicant.name);
  set("levelLabel", applicant.level, texts(Word::level));
  set("vipLabel", applicant.vipLevel);
  show("vipMark", applicant.vipLevel > 0);
  setCaptions(*this, {{"refuseBtn", "LeagueRequestItemView.text1"}, {"agreeBtn", "LeagueRequestItemView.text2"}});
  // Copies the id, because addNextRow() removes the applicant from the queue as soon as the row
  // exists.
  onTap("headIcon", [id = applicant.userId] { CommonMessageAdder::infoQuery(id); });
  onTap("refuseBtn", [answer] { answer(false); });
  onTap("agreeBtn", [answer] { answer(true); });
}

LeagueRequestView::LeagueRequestView() : View("LeagueRequestView") {
  setCaptions(*this, {{"refuseAllBtn", Word::refuseAll}, {"agreeAllBtn", Word::agreeToAll}});
  // If the model's value is not among the choices, the label is left as it is.
  if (auto* choice = findBy(AUTO_LEVELS, models::leagueInfo->autoLevel, &AutoLevelChoice::level))
    set("autoLevelLabel", texts(choice->textKey));
  onTap("chooseBtn", [this] { chooseAutoLevel(); });
  onTap("refuseAllBtn", [this] { answerAll(false); });
  onTap("agreeAllBtn", [this] { answerAll(true); });

  models::leagueInfo->addEventListener(GlobalEventType::league_requestList, &LeagueRequestView::onListArrived, this);
  ticks().addTick(&LeagueRequestView::tick, this);
  CommonMessageAdder::getRequestList();
}

void LeagueRequestView::dispose() {
  // The red dot goes out when the view is disposed, not when it opens.
  redDots().set(PopType::league, 0);
  View::dispose();
}

void LeagueRequestView::onListArrived() {
  // A new list replaces both the rows and the queue, so nobody appears twice. The rows are taken
  // out of itemList_ before they are disposed, so the list holds no dead rows meanwhile.
  auto rows = std::exchange(itemList_, {});
  for (auto& [id, row] : rows) row->dispose();
  waitingApplicants_.assign(models::leagueInfo->applyList.begin(), models::leagueInfo->applyList.end());
  timeCount_ = 0;
}

void LeagueRequestView::tick() {
  // However many applicants were accepted since the last tick, one request follows, after all the
  // answers have been sent.
  if (needsMemberList_) {
    needsMemberList_ = false;
    LeagueMessageSender::getMemberList();
  }
  if (!waitingApplicants_.empty()) {
    ++timeCount_;
    if (timeCount_ % TICKS_PER_ROW == 0) addNextRow();
  }
  // Between the arrival of a list and its first row nothing is visible yet, so the queue must be
  // empty too before the label appears.
  show("emptyLabel", waitingApplicants_.empty() && itemList_.empty());
  for (auto* button : {"refuseAllBtn", "agreeAllBtn"}) showUsable(button, !itemList_.empty());
}

void LeagueRequestView::addNextRow() {
  // Taken before pop_front(), which destroys the applicant.
  int64_t id = waitingApplicants_.front().userId;
  auto row = make<LeagueRequestItemView>(waitingApplicants_.front(), [this, id](bool agree) { answer(id, agree); });
  waitingApplicants_.pop_front();
  at<ListView>("listView").push(*row);
  itemList_.emplace_back(id, row);
}

void LeagueRequestView::answer(int64_t userId, bool agree) {
  auto request = std::ranges::find_if(itemList_, [userId](auto& item) { return item.first == userId; });
  // An applicant whose row is already gone is not answered a second time.
  if (request == itemList_.end()) return;
  LeagueMessageSender::handleRequest(agree, userId);
  needsMemberList_ = needsMemberList_ || agree;
  // Holds the row while its entry is erased. Without this reference, the row could be destroyed
  // before dispose(), and while its own button is still calling.
  Ref<View> row = request->second;
  itemList_.erase(request);
  row->dispose();
}

// Each call removes one entry, so the loop ends, and working from the back moves no other entries.
// Applicants still in the queue are not answered; their rows appear on later ticks.
void LeagueRequestView::answerAll(bool agree) {
  while (!itemList_.empty()) answer(itemList_.back().first, agree);
}

void LeagueRequestView::chooseAutoLevel() {
  constexpr float WIDTH = 180;
  std::vector<std::string> rows;
  for (auto& choice : AUTO_LEVELS) rows.push_back(texts(choice.textKey));
  auto& field = at<Widget>("autoLevel");
  ComboBox::open(*this, rows, WIDTH, field.toWindow({0, field.size().h}), [this](int row) {
    // The rows count from 1, and 0 matches no choice. Row 1 is therefore AUTO_LEVELS[0], which
    // sends level 5.
    if (row == 0) return;
    LeagueMessageSender::setAutoLevel(AUTO_LEVELS[row - 1].level);
    set("autoLevelLabel", texts(AUTO_LEVELS[row - 1].textKey));
  });
}
