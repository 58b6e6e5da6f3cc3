/*
 * Shows the questions page by page from infoList in gmInfo, which holds the pages loaded so far.
 * setPage() shows what is there and requests a page that is missing; the answer fills infoList and
 * redraws the rows. lastPage_ starts without a real limit and shrinks when a page comes back
 * short.
 */
#include "features/support/question_list.h"

#include "core/notice.h"
#include "core/support_config.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"
#include "engine/base/find.h"
#include "features/support/question_detail.h"
#include "features/support/question_form.h"
#include "features/support/support_service.h"
#include "ui/kit/controls/page_dots.h"

namespace {

constexpr int QUESTIONS_PER_PAGE = SupportConfig::QUESTIONS_PER_PAGE;

// Counts characters, not bytes: five stay whole, while "abcdef" becomes "abcd..".
std::string shortTitle(const std::string& title) { return utf8::length(title) > 5 ? utf8::substring(title, 0, 4) + ".." : title; }

std::string statusText(int64_t status) {
  constexpr int CLOSED = 4, CLOSED_AFTER_COMPLAINT = 6;
  if (status < 1 || status > CLOSED_AFTER_COMPLAINT) return "";
  // Status 6 shares the text of status 4.
  return texts(formatText("SetUpQuestionItem.text%s", status == CLOSED_AFTER_COMPLAINT ? CLOSED : status));
}

}  // namespace

SetUpQuestionPanel::SetUpQuestionPanel() : SupportPage("setUpQuestionPanel", "close_btn_Copy1") {
  for (int number = 1; number <= QUESTIONS_PER_PAGE; ++number)
    rows_.push_back(&put<View>(formatText("slot%s", number), "setUpQuestionItem"));
  onTap("tabBtn1", [this] { replaceWith<SetUpQuestionInfoPanel>(); });
  onSwipe(at<Widget>("itemList"), [this](int step) {
    bool isPageMissing = !models::gmInfo->infoList.contains(page_);
    // If page 3 has not arrived, a swipe forward asks for 3 again and a swipe back goes to 2.
    int page = (step > 0 && isPageMissing) ? page_ : page_ + step;  // does not go past a missing page
    if (page >= 1 && page <= lastPage_) setPage(page);
  });
  setPage(1);
}

void SetUpQuestionPanel::dispose() {
  models::gmInfo->clearInfo();
  SupportPage::dispose();
}

void SetUpQuestionPanel::setPage(int page) {
  page_ = page;
  showRows();
  if (models::gmInfo->infoList.contains(page)) return;
  SupportService::requestPage(*this, page, [this, page](const Json& answer) {
    // A list counts as a page even without the success mark.
    if (answer["data"].kind() != Json::Kind::List && !SupportService::isSuccess(answer)) return onPageFailed(page);
    // If page 3 brings two questions, it is the last. The minimum keeps a smaller limit that
    // another answer has set.
    if (models::gmInfo->setInfoList(answer["data"], page) < QUESTIONS_PER_PAGE) lastPage_ = std::min(lastPage_, page);
    page_ = std::min(page_, lastPage_);
    showRows();
  });
}

// Returns to the previous page, so that the next swipe requests the missing page again.
void SetUpQuestionPanel::onPageFailed(int page) {
  notice().showTip(texts("SetUpQuestionPanel.failed"));
  // There is nothing to undo if the player has moved on, and page 1 has no page before it.
  if (page != page_ || page == 1) return;
  --page_;
  showRows();
}

void SetUpQuestionPanel::showRows() {
  auto* questions = findIn(models::gmInfo->infoList, page_);
  set("pageLabel", texts("SetUpQuestionPanel.page", page_));
  // A page still loading has no list, so the label appears for a loaded page without questions and
  // not during the wait.
  show("emptyLabel", questions && questions->empty());
  for (auto [number, row] : numbered(rows_)) {
    auto* question = questions ? findNth(*questions, number) : nullptr;
    row->enabled(question);
    if (!question) continue;
    row->set("idLabel", question->sysid);
    row->set("titleLabel", shortTitle(question->pb_title));
    row->set("timeLabel", question->pb_addtime);
    row->set("stateLabel", statusText(question->pb_status));
    // The id is copied, since the question belongs to a list that may be gone when the tap comes.
    row->onTap("info_btn", [id = question->sysid] { openSupportPage<SetUpInfoPanel>(id); });
  }
}
