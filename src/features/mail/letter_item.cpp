/*
 * Draws one letter of the mailbox and redraws it when that letter is read or its attachments
 * change. The row stores just the letter's id and takes the content from the shared list at each
 * redraw.
 */
#include "features/mail/letter_item.h"

#include <algorithm>
#include <cmath>

#include "core/events/mail.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/people/letter_info_list.h"
#include "ui/kit/cells/goods_info_grid.h"

namespace {
// Counts characters rather than bytes, so a multibyte character is not cut in half. A text of 29
// characters stays whole; one of 30 becomes its first 29 and three dots. Line breaks turn into
// spaces to keep the preview on one line.
std::string preview(const std::string& content) {
  constexpr int MAX_PREVIEW_LENGTH = 29;  // characters
  std::string start = utf8::length(content) <= MAX_PREVIEW_LENGTH ? content : utf8::substring(content, 0, MAX_PREVIEW_LENGTH) + "...";
  std::ranges::replace(start, '\n', ' ');
  return start;
}
}  // namespace

LetterItem::LetterItem(int64_t letterId, std::function<void()> open)
    : View("letterItem"), letterId_(letterId), grid_(put<GoodsInfoGrid>("equipCell1_Copy1")) {
  grid_.setClickHandler(open);
  // The grid and the row share the handler, so the move must come after the grid has received it.
  onTap("letterBoard", std::move(open));
  models::letterInfoList->addEventListener(GlobalEventType::playerInfo_letterRead, &LetterItem::updateInfo, this);
  models::letterInfoList->addEventListener(GlobalEventType::playerInfo_letterAttach, &LetterItem::updateInfo, this);
  showLetter(Synonym::timeLeftColon);
}

void LetterItem::updateInfo(int64_t letterId) {
  if (letterId == letterId_) showLetter(Word::timeLeftColon);
}

// Keeps the old content if the letter is no longer in the list. The days left are rounded to one
// decimal: 2.34 becomes 23.4, then 23, then 2.3.
void LetterItem::showLetter(std::string_view daysKey) {
  auto letter = models::letterInfoList->getLetter(letterId_);
  if (!letter) return;
  set("letterTitle", letter->title);
  set("letterTime", texts(daysKey), std::round(letter->leftDay() * 10) / 10, texts(Word::days));
  set("Label_423301", preview(letter->content));
  bool hasGoods = !letter->goodsList.empty();
  show("equipCell1_Copy1", hasGoods);
  show("mailIcon", !hasGoods);
  grid_.setGoodsInfo(hasGoods ? letter->goodsList.front() : nullptr);
}
