#include "features/character/rename_panel.h"

#include "core/events/modules.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/word_filters_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "protocol/hero.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/text/captions.h"

static int64_t renameCards() { return models::goodsInfoList->getGoodsCount(CategoryType::CHANGE_NAME_CARD); }

// The text key of the reason why the hero cannot be renamed; nullptr if there is none.
static const char* objectionToName(const std::string& name) {
  constexpr int SHORTEST = 2, LONGEST = 6;
  if (renameCards() < 1) return "RenamePanel.text4";
  if (utf8::length(name) < SHORTEST) return "RenamePanel.text5";
  if (utf8::length(name) > LONGEST) return "RenamePanel.text6";
  return models::wordFiltersInfo->checkName(name) ? nullptr : "RenamePanel.text7";
}

RenamePanel::RenamePanel() : PopUp("renamePanel", "closeBtn_Copy0") {
  setCaptions(*this, {{"renameBtn", "RenamePanel.text1"}, {"getBtn", "RenamePanel.text2"}, {"Label_770430", "RenamePanel.text3"}});
  onTap("renameBtn", [this] { rename(); });
  onTap("getBtn", [this] {
    dispose();
    modules().open(ModuleType::shop, CategoryType::CHANGE_NAME_CARD);
  });
  showCards();
}

void RenamePanel::showCards() {
  using namespace ColorType;
  bool held = renameCards() > 0;
  if (auto* card = allTemplates::goodsTemplateList->getTemplate(CategoryType::CHANGE_NAME_CARD))
    richText("cardArea", texts("RenamePanel.text8", filled("[%s]%s[-]", getColorStrByQuality(card->quality), card->name),
                               filled("[%s]%s[-]", held ? ITEMCOLOR2_STR : ITEMCOLOR7_STR, renameCards())));
  setUsable(at<Button>("getBtn"), !held);
}

void RenamePanel::rename() {
  std::string name = at<Widget>("input").text();
  if (auto* objection = objectionToName(name)) return notice().tip(texts(objection));
  SceneMessageSender::sendChangeName(name);
  dispose();
}
