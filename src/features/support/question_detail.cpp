#include "features/support/question_detail.h"

#include "core/notice.h"
#include "core/texts.h"
#include "engine/scene/scroll.h"
#include "features/support/support_service.h"
#include "ui/kit/text/rich_label.h"

namespace {

enum QuestionStatus { answered = 3, needsMore = 5 };
constexpr int AWARDS[] = {2, 4, 5};  // value of each rating box; the last box is a complaint
constexpr int COMPLAINT_BOX = 3, ALREADY_RATED = 2;

// Shows the service's own message. The page closes if the request succeeded.
SupportService::Answer tellAndClose(PopUp& page) {
  return [&page](const Json& answer) {
    notice().tip(answer["data"].asText());
    if (SupportService::succeeded(answer)) page.dispose();
  };
}

void tellWhetherAdded(const Json& answer) {
  notice().tip(texts(SupportService::succeeded(answer) ? "SetUpPersonInfoPanel.text3" : "GMMessageHandler.text2"));
}

}  // namespace

SetUpInfoPanel::SetUpInfoPanel(int64_t id) : SupportPage("setUpInfoPanel", "close_btn_Copy0"), id_(id), rating_(*this, 3) {
  onTap("clickBtn", [this] { act(); });
  rating_.touchable(false);
  SupportService::askQuestion(*this, id, [this](const Json& answer) { showDetail(answer["data"]); });
}

void SetUpInfoPanel::showDetail(const Json& detail) {
  status_ = detail["status"].asInt();
  bool rated = status_ == answered && detail["award"].asInt() == ALREADY_RATED;
  set(status_ == answered ? "desLabel" : "input", detail["content"].asText());
  show("editing", status_ != answered);
  showAnswer(detail["answser"].asText());
  if (auto given = std::ranges::find(AWARDS, detail["awardid"].asInt()); rated && given != std::end(AWARDS))
    rating_.choose(static_cast<int>(given - AWARDS) + 1);
  rating_.touchable(status_ == answered && !rated);
  show("clickBtn", status_ == needsMore || (status_ == answered && !rated));
}

// The text comes from outside the game, so only colours and line breaks are kept.
void SetUpInfoPanel::showAnswer(const std::string& text) {
  auto& area = at<ScrollView>("answerLabel");
  auto pieces = parseRichText(text, Links::None);
  std::erase_if(pieces, [](auto& piece) { return piece.kind != RichPiece::Text && piece.kind != RichPiece::Break; });
  auto label = make<RichLabel>(area.size().w, palette::ink);
  label->setPieces(pieces);
  area.innerSize(area.size().w, label->size().h);
  label->y(area.inner().size().h - label->size().h);
  area.add(*label);
}

void SetUpInfoPanel::act() {
  if (refusedForSending()) return;
  int box = rating_.chosen();
  if (status_ == needsMore) {
    SupportService::addInformation(*this, id_, typed("input"), awaiting(tellWhetherAdded));
  } else if (status_ == answered) {
    if (box == 0) dispose();
    else if (box == COMPLAINT_BOX) turnTo<SetUpWarmTipPanel>(id_);
    else SupportService::rate(*this, id_, AWARDS[box - 1], awaiting(tellAndClose(*this)));
  }
}

SetUpWarmTipPanel::SetUpWarmTipPanel(int64_t id) : SupportPage("setUpWarmTipPanel", "close_btn_Copy0"), id_(id), reason_(*this, 3, 1) {
  onTap("auto_btn_Copy1", [this] { saveInfo(); });
}

void SetUpWarmTipPanel::saveInfo() {
  if (refusedForSending()) return;
  if (typed("input").empty()) return notice().tip(texts("SetUpWarmTipPanel.empty"));
  SupportService::complain(*this, id_, reason_.chosen(), typed("input"), awaiting(tellAndClose(*this)));
}
