#include "features/mail/letter_content_panel.h"

#include <algorithm>

#include "core/markup.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/letter_info_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr size_t SLOTS = 4;

bool holdsBoxWithoutRoom(const LetterItemInfo& letter) {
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
  richText("contentLabel", escapeMarkup(letter.content));
  bool holds = !letter.goodsList.empty();
  for (size_t slot = 0; slot < SLOTS; ++slot) {
    auto place = filled("goods%s", slot + 1);
    show(place, holds);
    if (slot < letter.goodsList.size()) put<GoodsInfoGrid>(place).setGoodsInfo(letter.goodsList[slot]);
  }
  set("backBtn_Copy0", texts(holds ? "common.btnlabel37" : "common.btnlabel1"));
  onTap("backBtn_Copy0", [this] { finish(); });
}

void LetterContentPanel::finish() {
  auto letter = models::letterInfoList->getLetter(letterId_);
  if (!letter) return dispose();
  if (letter->goodsList.empty()) LetterMessageSender::sendLetterRead(letterId_);
  if (!letter->canReceiveGoods()) return throwAway();
  letter->read = true;
  if (holdsBoxWithoutRoom(*letter)) Alert::ask(*this, {.text = texts("LetterContentPanel.text1"), .onOk = [this] { collect(); }});
  else collect();
}

// Also deletes the letter, which the server refuses if the items did not fit into the bag.
void LetterContentPanel::collect() {
  LetterMessageSender::sendAttachReceive(letterId_);
  throwAway();
}

void LetterContentPanel::throwAway() {
  LetterMessageSender::sendLetterDeletedById(letterId_);
  dispose();
}
