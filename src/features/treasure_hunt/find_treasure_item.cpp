/*
 * Draws one card of the treasure hunt from the shared hunt model and handles taps on it. Two model
 * events lead to update(), which picks between the cover, a figure still to be dealt with and the
 * done picture. A tap on an open card enters its copy; a tap on a closed one runs through the
 * checks and ends in open(), which sends the request. The card never turns itself over: that
 * follows from the model's next update.
 */
#include "features/treasure_hunt/find_treasure_item.h"

#include "core/events/copies.h"
#include "core/events/treasure_hunt.h"
#include "core/notice.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/copies/find_treasure_info.h"
#include "data/model/goods/purse.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/color_type.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/effect_template.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/windows/alert.h"

FindTreasureItem::FindTreasureItem(int cardNumber) : View("findTreasureItem"), cardNumber_(cardNumber) {
  showArt("overImg", "outPic/TreasureCard2.png");
  onTap("backGroundImg", [this] { onTapCard(); }, Click::Silent);
  for (auto event : {GlobalEventType::findTreasureInfo_update, GlobalEventType::findTreasureOpenCard_update})
    models::findTreasureInfo->addEventListener(event, &FindTreasureItem::update, this);
  update();
}

void FindTreasureItem::update() {
  auto& hunt = *models::findTreasureInfo;
  auto* card = hunt.findTreasure(cardNumber_);
  show("overImg", !hunt.isOpen(cardNumber_));
  show("goodsImg", card && card->isDone);
  bool isWaiting = card && !card->isDone;
  bool isChest = card && card->mapType == CopyFindtreasureInfo::Card::chest;
  // Id 0 stands for no figure, so a card that is closed or done loses the one it had.
  showContent(isWaiting ? card->icon : 0, isChest);
}

// A chest is also a row of the monster table, but its picPath is the id of the collectable object that is shown.
void FindTreasureItem::showContent(int monsterId, bool isChest) {
  // Each card updates on every event of the hunt, whichever card it concerns, so an unchanged
  // figure is left alone instead of being rebuilt.
  if (shownMonsterId_ == monsterId) return;
  // Stored before the lookup, so an id without a row still clears the old figure and is not looked
  // up again on the next update.
  shownMonsterId_ = monsterId;
  auto& figureArea = at<Widget>("figurePlace");
  clearArea(figureArea);
  auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId);
  if (!monster) return;
  figureArea.scale(isChest ? 1.6f : 0.6f);
  figureArea.y(isChest ? 38.f : 24.f);  // a monster is placed by its feet, a chest by its middle
  if (!isChest) return showFigure(figureArea, monster->picPath);
  // A picPath that is not a number becomes id 0, and without a matching row the place stays empty.
  if (auto* thing = allTemplates::collectTemplateList->getTemplate(static_cast<int>(toNumber(monster->picPath).value_or(0))))
    showFigure(figureArea, thing->picPath, SourceStaticType::collect);
}

void FindTreasureItem::onTapCard() {
  using namespace ColorType;
  auto& hunt = *models::findTreasureInfo;
  // An open card never reaches the opening checks below: it enters its copy while unfinished, and
  // does nothing once done.
  if (hunt.isOpen(cardNumber_)) {
    if (auto* card = hunt.findTreasure(cardNumber_); card && !card->isDone)
      bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::TREASURE, cardNumber_});
    return;
  }
  // A free opening skips the layer, count and price checks and the question. For a paid one the
  // order decides which tip is shown when several conditions fail.
  if (hunt.isNextFree()) return open();
  if (hunt.layer > FindTreasureInfo::LAYER_COUNT) return notice().showTip(texts("FindTreasureItem.text2"));
  if (hunt.remainTimes() <= 0) return notice().showTip(texts("FindTreasureItem.text1"));
  if (!purse::check({PayType::GOLD, FindTreasureInfo::OPENING_PRICE})) return;
  Alert::ask(*this, {.text = texts("FindTreasureItem.text3", TIPTITLE_COLOR_STR, TRUE_COLOR_STR, hunt.remainTimes()),
                     .noAlertKey = NoAlertUtils::FIND_TREASURE,
                     .onOk = [this] { open(); }});
}

// The card stays face down until the server has agreed.
void FindTreasureItem::open() {
  // If the request is refused here, neither the flash nor the remembered card number may follow,
  // since no answer would belong to them.
  if (!CommonMessageAdder::findTreasureOpenCard(cardNumber_)) return;
  playEffectOn(at<Widget>("flashPlace"), EffectTemplateList::cardFlip, 1);
  models::findTreasureInfo->rememberRequest(cardNumber_);
}
