/*
 * Takes a new name from the input field, checks it and sends it to the server. findRenameObstacle
 * is the only gate before sending, and it tests the card again although the panel has already
 * shown the stock. The panel closes right after sending, and the server's answer appears as a tip
 * from the handler of CHANGE_NAME.
 */
#include "features/character/rename_panel.h"

#include "core/events/modules.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/word_filters_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "protocol/hero.h"
#include "protocol/name_length.h"
#include "ui/kit/text/captions.h"

static int64_t renameCards() { return models::goodsInfoList->getGoodsCount(CategoryType::CHANGE_NAME_CARD); }

// Returns a text key; nullptr if the hero can be renamed.
static const char* findRenameObstacle(const std::string& name) {
  // The first obstacle found is the one reported, and a name of exactly MIN or MAX length is
  // accepted. The length comes from utf8::length because size() would count bytes.
  if (renameCards() < 1) return Word::needsRenameCard;
  if (utf8::length(name) < NameLength::MIN) return "RenamePanel.text5";
  if (utf8::length(name) > NameLength::MAX) return "RenamePanel.text6";
  return models::wordFiltersInfo->checkName(name) ? nullptr : "RenamePanel.text7";
}

RenamePanel::RenamePanel() : PopUp("renamePanel", "closeBtn_Copy0") {
  setCaptions(*this, {{"renameBtn", "RenamePanel.text1"}, {"getBtn", "RenamePanel.text2"}, {"Label_770430", "RenamePanel.text3"}});
  onTap("renameBtn", [this] { rename(); });
  onTap("getBtn", [this] {
    // Closes this panel before the shop opens at the page of the card.
    dispose();
    modules().open(ModuleType::shop, ShopPage::ofItem(CategoryType::CHANGE_NAME_CARD));
  });
  showRenameCards();
}

void RenamePanel::showRenameCards() {
  using namespace ColorType;
  // The colour of the number depends on whether there is a card, and the button to the shop can be
  // used only without one. This runs once, from the constructor, so the number is that of the
  // moment of opening.
  bool hasCard = renameCards() > 0;
  if (auto* card = allTemplates::goodsTemplateList->getTemplate(CategoryType::CHANGE_NAME_CARD))
    showRichText("cardArea", texts("RenamePanel.text8", formatText("[%s]%s[-]", getColorStrByQuality(card->quality), card->name),
                                   formatText("[%s]%s[-]", hasCard ? ITEMCOLOR2_STR : ITEMCOLOR7_STR, renameCards())));
  showUsable("getBtn", !hasCard);
}

void RenamePanel::rename() {
  std::string name = at<Widget>("input").text();
  if (auto* obstacleKey = findRenameObstacle(name)) return notice().showTip(texts(obstacleKey));
  SceneMessageSender::sendChangeName(name);
  dispose();
}
