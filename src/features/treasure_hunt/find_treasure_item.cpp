#include "features/treasure_hunt/find_treasure_item.h"

#include "core/events/copy.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/copies/find_treasure_info.h"
#include "data/model/goods/purse.h"
#include "data/static/copies/copy_id.h"
#include "data/static/goods/color_type.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/windows/alert.h"

FindTreasureItem::FindTreasureItem(int index) : View("findTreasureItem"), index_(index) {
  picture("overImg", paths::getUISource("outPic/TreasureCard2.png"));
  onTap("backGroundImg", [this] { tapped(); }, Click::Silent);
  for (auto event : {GlobalEventType::findTreasureInfo_update, GlobalEventType::findTreasureOpenCard_update})
    models::findTreasureInfo->addEventListener(event, &FindTreasureItem::update, this);
  update();
}

void FindTreasureItem::update() {
  auto& hunt = *models::findTreasureInfo;
  auto* card = hunt.behind(index_);
  show("overImg", !hunt.isOpen(index_));
  show("goodsImg", card && card->isDone);
  showContent(card && !card->isDone ? card->icon : 0, card && card->mapType == CopyFindtreasureInfo::Card::CHEST);
}

// A chest is also a row of the monster table, but its picPath is the id of the collectable object that is shown.
void FindTreasureItem::showContent(int monsterId, bool chest) {
  if (std::exchange(shown_, monsterId) == monsterId) return;
  auto& place = at<Widget>("figurePlace");
  emptied(place);
  auto* monster = allTemplates::monsterTemplateList->getTemplate(monsterId);
  if (!monster) return;
  place.scale(chest ? 1.6f : 0.6f);
  place.y(chest ? 38.f : 24.f);  // a monster is placed by its feet, a chest by its middle
  if (!chest) return showFigure(place, monster->picPath);
  if (auto* thing = allTemplates::collectTemplateList->getTemplate(static_cast<int>(toNumber(monster->picPath).value_or(0))))
    showFigure(place, thing->picPath, SourceStaticType::collect);
}

void FindTreasureItem::tapped() {
  using namespace ColorType;
  auto& hunt = *models::findTreasureInfo;
  if (hunt.isOpen(index_)) {
    if (auto* card = hunt.behind(index_); card && !card->isDone)
      bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::TREASURE, index_});
    return;
  }
  if (hunt.nextIsFree()) return open();
  if (hunt.layer > FindTreasureInfo::LAYERS) return notice().tip(texts("FindTreasureItem.text2"));
  if (hunt.remainTimes() <= 0) return notice().tip(texts("FindTreasureItem.text1"));
  if (!purse::check({PayType::GOLD, FindTreasureInfo::OPENING_PRICE})) return;
  Alert::ask(*this, {.text = texts("FindTreasureItem.text3", TIPTITLE_COLOR_STR, TRUE_COLOR_STR, hunt.remainTimes()),
                     .noAlertKey = NoAlertUtils::FIND_TREASURE,
                     .onOk = [this] { open(); }});
}

// The card stays face down until the server has agreed.
void FindTreasureItem::open() {
  constexpr int FLASH = 103;
  if (!CommonMessageAdder::findTreasureOpenCard(index_)) return;
  playEffectOn(at<Widget>("flashPlace"), FLASH, 1);
  models::findTreasureInfo->asked(index_);
}
