/*
 * Loads one question, shows its answer and turns its status into what the player may do next.
 * showDetail() sets status_, which onTapButton() then reads: an addition, a rating, or the step to
 * the complaint page. Sending goes through checkCanSend() and beginSending(), so a page has one
 * form under way at a time.
 */
#include "features/support/question_detail.h"

#include "core/notice.h"
#include "core/texts.h"
#include "engine/base/find.h"
#include "engine/scene/scroll.h"
#include "features/support/support_service.h"
#include "ui/kit/text/rich_label.h"

namespace {

enum { answered = 3, needsMore = 5 };
// Box 1 sends 2 and box 2 sends 4. Box 3 opens the complaint page instead, but its 5 is needed to
// tick the box of a question already rated that way.
constexpr int RATING_VALUES[] = {2, 4, 5};  // value of each rating box; the last box is a complaint
constexpr int COMPLAINT_BOX = 3, ALREADY_RATED = 2;

// Shows the service's own message. The page closes if the request succeeded.
SupportService::AnswerHandler showMessageAndClose(PopUp& page) {
  // The handler refers to the page, so it must not run after the page is gone. A failed request
  // leaves the page open with its text.
  return [&page](const Json& answer) {
    notice().showTip(answer["data"].asText());
    if (SupportService::isSuccess(answer)) page.dispose();
  };
}

void showAdditionResult(const Json& answer) {
  notice().showTip(texts(SupportService::isSuccess(answer) ? "SetUpPersonInfoPanel.text3" : "GMMessageHandler.text2"));
}

}  // namespace

SetUpInfoPanel::SetUpInfoPanel(int64_t id) : SupportPage("setUpInfoPanel", "close_btn_Copy0"), id_(id), rating_(*this, 3) {
  onTap("clickBtn", [this] { onTapButton(); });
  // Locked until the detail has arrived. While status_ is still 0, a tap on the button sends
  // nothing.
  rating_.touchable(false);
  SupportService::requestQuestion(*this, id, [this](const Json& answer) { showDetail(answer["data"]); });
}

void SetUpInfoPanel::showDetail(const Json& detail) {
  status_ = detail["status"].asInt();
  bool isRated = status_ == answered && detail["award"].asInt() == ALREADY_RATED;
  bool canRate = status_ == answered && !isRated;
  set(status_ == answered ? "desLabel" : "input", detail["content"].asText());
  show("editing", status_ != answered);
  showAnswer(detail["answser"].asText());
  // A stored rating of 4 ticks box 2.
  for (auto [box, value] : numbered(RATING_VALUES))
    if (isRated && value == detail["awardid"].asInt()) rating_.select(box);
  rating_.touchable(canRate);
  show("clickBtn", canRate || status_ == needsMore);
}

// The text comes from outside the game, so only colours and line breaks are kept.
void SetUpInfoPanel::showAnswer(const std::string& text) {
  auto& area = at<ScrollView>("answerLabel");
  auto pieces = parseRichText(text, Links::None);
  std::erase_if(pieces, [](auto& piece) { return piece.kind != RichPiece::Text && piece.kind != RichPiece::Break; });
  auto label = make<RichLabel>(area.size().w, palette::ink);
  label->setPieces(pieces);
  area.innerSize(area.size().w, label->size().h);
  // Heights count from the bottom: with 300 inside and a label of 120, y is 180, which keeps a
  // short text at the top.
  label->y(area.inner().size().h - label->size().h);
  area.add(*label);
}

void SetUpInfoPanel::onTapButton() {
  if (!checkCanSend()) return;
  int box = rating_.selectedBox();
  if (status_ == needsMore) {
    SupportService::sendAddition(*this, id_, inputText("input"), beginSending(showAdditionResult));
  } else if (status_ == answered) {
    // Without a ticked box the button merely closes the page.
    if (box == 0) dispose();
    else if (box == COMPLAINT_BOX) replaceWith<SetUpWarmTipPanel>(id_);
    else SupportService::sendRating(*this, id_, RATING_VALUES[box - 1], beginSending(showMessageAndClose(*this)));
  }
}

SetUpWarmTipPanel::SetUpWarmTipPanel(int64_t id) : SupportPage("setUpWarmTipPanel", "close_btn_Copy0"), id_(id), reason_(*this, 3, 1) {
  onTap("auto_btn_Copy1", [this] { saveInfo(); });
}

void SetUpWarmTipPanel::saveInfo() {
  if (!checkCanSend()) return;
  // The reason needs no such test, since its box 1 is ticked from the start.
  if (inputText("input").empty()) return notice().showTip(texts("SetUpWarmTipPanel.empty"));
  SupportService::sendComplaint(*this, id_, reason_.selectedBox(), inputText("input"), beginSending(showMessageAndClose(*this)));
}
