/*
 * Shows one letter and handles its single button. The window keeps the letter's id and looks the
 * letter up again on a tap, since the list may have changed meanwhile. Depending on the letter,
 * the tap leads straight to deletion or first to collecting the items.
 */
#include "features/mail/letter_content_panel.h"

#include <algorithm>

#include "core/markup.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/letter_info_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/windows/alert.h"

namespace {
// True if the letter brings at least one box and the box section of the bag has no free slot.
// Other goods do not count, nor do goods without a template row.
bool lacksRoomForBox(const LetterItemInfo& letter) {
  auto isBox = [](const GoodsRecord& goods) {
    auto* row = allTemplates::goodsTemplateList->getTemplate(goods.templateId);
    return row && row->categoryId == CategoryType::BOX_TYPES;
  };
  return std::ranges::any_of(letter.goods, isBox) &&
         std::ssize(models::goodsInfoList->getBoxList()) >= GoodsInfoList::BOX_END - GoodsInfoList::BOX;
}
}  // namespace

LetterContentPanel::LetterContentPanel(const LetterItemInfo& letter) : PopUp("letterContent"), letterId_(letter.letterId) {
  set("letterTittle", letter.title);
  // Escaped first, so that markup characters in the letter appear as text and are not interpreted.
  showRichText("contentLabel", escapeMarkup(letter.content));
  bool hasGoods = !letter.goodsList.empty();
  for (int number = 1; number <= LetterRecord::MAX_GOODS; ++number) {
    auto widgetName = formatText("goods%s", number);
    show(widgetName, hasGoods);
    // The slots past the last item get no grid, because findNth() returns null there.
    if (auto* goods = findNth(letter.goodsList, number)) put<GoodsInfoGrid>(widgetName).setGoodsInfo(*goods);
  }
  set("backBtn_Copy0", texts(hasGoods ? Word::claim : Word::ok));
  onTap("backBtn_Copy0", [this] { onTapButton(); });
}

void LetterContentPanel::onTapButton() {
  auto letter = models::letterInfoList->getLetter(letterId_);
  // The letter has left the list while it was open, so there is nothing to request.
  if (!letter) return dispose();
  if (letter->goodsList.empty()) LetterMessageSender::sendLetterRead(letterId_);
  if (!letter->canReceiveGoods()) return deleteLetter();
  // Set locally, because this path sends no read request.
  letter->read = true;
  // Until the player confirms, nothing is collected or deleted and the letter stays open.
  if (lacksRoomForBox(*letter)) Alert::ask(*this, {.text = texts("LetterContentPanel.text1"), .onOk = [this] { collectAttachments(); }});
  else collectAttachments();
}

// Also deletes the letter, which the server refuses if the items did not fit into the bag.
void LetterContentPanel::collectAttachments() {
  // Has to be sent before the deletion, or the letter would be gone before its items were taken.
  LetterMessageSender::sendAttachReceive(letterId_);
  deleteLetter();
}

void LetterContentPanel::deleteLetter() {
  LetterMessageSender::sendLetterDeletedById(letterId_);
  dispose();
}
