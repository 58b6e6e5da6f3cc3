/*
 * Builds the tooltip of an item, either of existing goods or of a bare template row, which may
 * come with a sale. The public constructors first run the private one, which adds the body: power,
 * attributes and gems for equipment, then the description and the expiry date. After that they
 * pass the head and any buttons or sale view to drawLayout. Without goods_, the methods fall back
 * to the values of row_ or to neutral ones.
 */
#include "ui/tips/goods_tip.h"

#include <cmath>

#include "core/global_data.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/child/child_rules.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/goods_type.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/hero/property_type.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/rules/item_offers.h"

namespace {
constexpr float WIDTH = 420;
// Applies only to templates: 7 means seven days, 3600 means one hour, and 100 already counts as
// seconds.
constexpr int MIN_VALID_SECONDS = 100;  // lower values of vaildDate are days

Colour conditionColour(bool isMet) { return isMet ? palette::ivory : palette::brightVermilion; }
double raisedByStage(double value, int stage) { return allTemplates::furnaceAdvanceTemplateList->raisedByStage(value, stage); }
}  // namespace

// Needs existing goods, because the template is read from them. For tip types without buttons
// makeButtons returns an empty reference, and drawLayout gets nullptr.
GoodsTipII::GoodsTipII(const Ref<GoodsInfo>& goods, GoodsTipType::Type tipType, int level)
    : GoodsTipII(*goods->getTemplate(), goods, level) {
  drawLayout(makeHead().get(), makeButtons(tipType).get());
}

GoodsTipII::GoodsTipII(const GoodsTemplateInfo& row) : GoodsTipII(row, nullptr, 0) { drawLayout(makeHead().get()); }

GoodsTipII::GoodsTipII(const GoodsTemplateInfo& row, Sale sale) : GoodsTipII(row, nullptr, 0) {
  constexpr SaleView::TextKeys KEYS{"GoodsTipII.text3", "GoodsTipII.text4", "GoodsTipII.text16", Synonym::notEnoughPoints};
  drawLayout(makeHead().get(), make<SaleView>(std::move(sale), *this, KEYS).get());
}

// level_ must be settled before the body runs, since the equipment values are computed from it. A
// level of 0 is replaced by that of the local player.
GoodsTipII::GoodsTipII(const GoodsTemplateInfo& row, const Ref<GoodsInfo>& goods, int level)
    : BaseTip(WIDTH), row_(row), goods_(goods), level_(level ? level : selfInfo().level) {
  board().touchable(true);
  if (CategoryType::IsEquip(row_.categoryId)) updateEquipProperty();
  updateBasicPropertys();
  if (goods_ && goods_->isBind && row_.maxCount > 1)
    addRichLabel(texts("GoodsTipII.bound"), palette::stone);  // bound items cannot be stacked with unbound ones
  updateVaildDate();
}

Ref<View> GoodsTipII::makeHead() {
  auto head = make<View>("goodsTipHead");
  auto& player = selfInfo();
  int quality = goods_ ? goods_->getQuality() : row_.quality;
  head->set("nameLabel", goods_ ? goods_->getFullName() : row_.name);
  head->showColour("nameLabel", palette::readable(ColorType::getColorByQuality(quality), palette::ivory));
  head->set("typeLabel", CategoryType::getCategoryName(row_.categoryId));
  head->showColour("typeLabel", conditionColour(isForCareer(row_.needCareer)));
  // For equipment that the local player's level allows, the label shows level_, on which the
  // values are based. Otherwise it shows the required level, in red if the player is below it. An
  // item without a required level leaves the label alone.
  if (CategoryType::IsEquip(row_.categoryId) && player.level >= row_.needLevel) {
    head->set("levelLabel", texts("GoodsTipII.text8", level_));
    head->showColour("levelLabel", palette::brightLeaf);
  } else if (row_.needLevel > 0) {
    head->set("levelLabel", texts("GoodsTipII.text6"), row_.needLevel);
    head->showColour("levelLabel", conditionColour(player.level >= row_.needLevel));
  }
  auto& cell = head->put<GoodsInfoGrid>("goodsCell", GoodsInfoGrid::Marks{.strengthLevel = false});
  if (goods_) cell.setGoodsInfo(goods_);
  else cell.setGoodsTempInfo(&row_);
  cell.setClickHandler([] {});  // a tap would open this same tooltip again
  return head;
}

// Adds the item's combat power, compared with that of the piece worn in the same equipment slot.
void GoodsTipII::addFight() {
  auto score = make<View>("goodsTipScore");
  score->set("fightLabel_Copy1", texts("GoodsTipII.text2"), "：");
  // The score of existing goods has just been recalculated for level_ by updateEquipProperty; a
  // bare template works out its value here.
  score->set("fightLabel", static_cast<int64_t>(goods_ ? goods_->score : row_.getFightValue(level_)));
  auto sameCategory = models::goodsInfoList->getGoodsByCategoryId(row_.categoryId);
  // Only the first item of the category is examined. A position below EQUIPMENT_CAPCITY means that
  // it is worn; if the first one lies elsewhere, there is no comparison.
  bool hasComparison = goods_ && !sameCategory.empty() && sameCategory[0]->position < GlobalData::EQUIPMENT_CAPCITY;
  auto gain = hasComparison ? static_cast<int64_t>(fightOf(*goods_) - fightOf(*sameCategory[0])) : 0;
  // Hides a loss for an item that the player does not have yet: gifts are upgraded when they are given, and then surpass the worn piece.
  if (gain < 0 && goods_->goodsId == 0) hasComparison = false;
  // Visibility is set in both cases before the early return, so that no arrow or number is left
  // showing without a comparison.
  score->show("compareImg", hasComparison);
  score->show("compareLabel", hasComparison);
  addRow(*score);
  if (!hasComparison) return;
  score->showFrame("compareImg", gain >= 0 ? "arrow/ui_arrow4.png" : "arrow/ui_arrow3.png");
  score->set("compareLabel", std::abs(gain));
  score->showColour("compareLabel", gain >= 0 ? palette::brightLeaf : palette::brightVermilion);
}

void GoodsTipII::updateEquipProperty() {
  int strengthLevel = goods_ ? goods_->strengthLevel : 0, stage = goods_ ? goods_->stage : 0;
  auto* strength = strengthLevel > 0 ? allTemplates::strengthPropertyTemplateList->getTemplate(row_.categoryId, strengthLevel) : nullptr;
  // Has to come before addFight, which shows the stored score.
  if (goods_) goods_->resetScore(level_);
  addFight();
  addRichLabel(texts(Word::basicAttributes), palette::brightGold);
  auto propertys = row_.equipPropertys(level_);
  for (size_t i = 0; i < propertys.size(); ++i) {
    // The additions from strengthening are matched to the attributes by index, so both lists must
    // keep the same order. The base value and the addition are each raised by the stage.
    double bonus = strength ? raisedByStage(propertyAt(strength->propertyAdd, i), stage) : 0;
    auto line =
        formatText("%s    +%s", PropertyType::getNameByType(propertys[i].propertyId), raisedByStage(propertys[i].propertyValue, stage));
    if (bonus > 0) line += formatText("    [%s]%s%s[-]", ColorType::TRUE_COLOR_STR, texts("GoodsTipII.text19"), bonus);
    addRichLabel(line);
  }
  if (strength) {
    // The extras of the current level are green and those of the next level grey, as a preview: at
    // level 7 these are 7 and 8. An item that is not strengthened shows neither, and after the
    // last level addExtras finds no row and adds nothing.
    addExtras(strengthLevel, palette::brightLeaf);
    addExtras(strengthLevel + 1, palette::stone);
  }
  addLine();
  addGems();
}

// The bonuses that come in addition at this strengthening level.
void GoodsTipII::addExtras(int strengthLevel, Colour colour) {
  // Values are divided by 100 and rounded down for display, so 350 appears as 3.
  auto* strength = allTemplates::strengthPropertyTemplateList->getTemplate(row_.categoryId, strengthLevel);
  if (!strength) return;
  for (auto& extra : strength->plusPropertyAdd)
    if (extra.propertyValue > 0)
      addRichLabel(formatText("(%s+%s%s%s%s)", PropertyType::getNameByType(extra.propertyId), std::floor(extra.propertyValue / 100),
                              texts("GoodsTipII.text19"), strengthLevel, texts("GoodsTipII.text20")),
                   colour);
}

void GoodsTipII::addGems() {
  addRichLabel(texts("GoodsTipII.text9"), palette::brightGold);
  auto& gems = *allTemplates::baoshiTemplateList;
  for (int gemNumber = 1; gemNumber <= 3; ++gemNumber) {
    int level = goods_ ? goods_->getBaoshiLevel(gemNumber) : 0;
    // The slot in which the item lies decides the kind of gem, so the lookup needs
    // goods_->position. With no goods the level is 0, and the position is not read.
    auto* gem = level > 0 ? gems.getGem(goods_->position, level) : nullptr;
    // An empty place, an unknown gem and a gem without properties all get the same closed row, so
    // there are always three rows.
    if (!gem || gem->propertys.empty()) {
      addGem("icon/ui_baoshiClose.png", texts("GoodsTipII.text10"), palette::stone);
      continue;
    }
    auto name = gems.getPropertyName(goods_->position);
    addGem(formatText("outPic/jewel%s.png", gems.getPropertyId(goods_->position)),
           formatText("%s%sLv.%s  %s+%s", name, texts(Word::gem), level, name, gem->propertys[0].propertyValue), palette::brightLeaf);
  }
  addLine();
}

void GoodsTipII::addGem(std::string_view picture, std::string_view text, Colour colour) {
  auto line = make<View>("goodsTipGem");
  line->showFrame("gemIcon", picture);
  line->set("gemLabel", text);
  line->showColour("gemLabel", colour);
  addRow(*line);
}

// The description. That of a spirit stone has two placeholders for the stone's bonus.
void GoodsTipII::updateBasicPropertys() {
  // Properties with this id or a higher one are percentages: id 1000 gets a percent sign and id
  // 999 does not.
  constexpr int MIN_PERCENTAGE_ID = 1000;
  auto text = row_.description();
  if (text.empty()) return;
  if (CategoryType::IsLingShi(row_.categoryId)) {
    // Such a stone shows the bonus of stage 1 without strengthening, so that the placeholders are
    // still filled.
    bool isOwned = goods_ && goods_->stage > 0;  // a stone that is only shown, such as a reward, has no stage yet
    auto bonus = isOwned ? stoneProperty(goods_->stage, goods_->strengthLevel, goods_->strengthTimes) : stoneProperty(1, 0, 0);
    text = formatText(text, PropertyType::getNameByType(bonus.propertyId),
                      formatText("%s%s", bonus.propertyValue, bonus.propertyId >= MIN_PERCENTAGE_ID ? "%" : ""));
  }
  addRichLabel(text);
  if (goods_ && allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_STORE, row_.templateId))
    addRichLabel(texts("GoodsTipII.inStore"), palette::stone);
}

void GoodsTipII::updateVaildDate() {
  auto& date = *models::systemDateInfo;
  ServerTime expiresAt{};
  // Existing goods store the moment when they expire, while a template stores a duration that is
  // counted from the current server time. A template with 0 gets no date, and the row is left out.
  bool isInDays = !goods_ && row_.vaildDate < MIN_VALID_SECONDS;
  if (goods_) expiresAt = goods_->vaildDate;
  else if (row_.vaildDate > 0) expiresAt = serverTime() + row_.vaildDate * (isInDays ? SECONDS_PER_DAY : 1);
  if (expiresAt <= ServerTime::never) return;
  auto day = date.getDate(expiresAt);
  // With a duration in days the time of day is shown as 00:00:00; otherwise it would just repeat
  // the time at which the tooltip was opened.
  if (isInDays) {
    day.hour = 0;
    day.minute = 0;
    day.second = 0;
  }
  bool hasExpired = goods_ && goods_->outOfDate();
  addRichLabel(texts("GoodsTipII.text18", day.year, day.month, day.day, day.hour, day.minute, day.second),
               hasExpired ? palette::brightVermilion : palette::brightLeaf);
}

// The tooltip closes before the action runs. Several actions still read goods_ and row_ through
// the tooltip, so the object must outlive the call to dispose.
void GoodsTipII::showButton(View& buttons, std::string_view name, std::string_view key, std::function<void()> tapped) {
  buttons.show(name, true);
  buttons.set(name, texts(key));
  buttons.onTap(
      name,
      [this, tapped = std::move(tapped)] {
        dispose();
        tapped();
      },
      Click::Silent);
}

Ref<View> GoodsTipII::makeButtons(GoodsTipType::Type tipType) {
  if (tipType != GoodsTipType::BAG && tipType != GoodsTipType::EQUIP) return {};
  bool isGearInBag = tipType == GoodsTipType::BAG && CategoryType::IsEquip(row_.categoryId);
  auto buttons = make<View>(isGearInBag ? "goodsTipButtonsOfGear" : "goodsTipButtons");
  // Hidden first, because showButton makes visible only what is needed: an item that cannot be
  // sold keeps no first button.
  buttons->show("btn1", false);
  // Below the required level, a tap just closes the tooltip.
  auto strengthen = [] {
    if (selfInfo().level >= NewModuleLevelConfig::strengthLevel) openPage(PanelTab::furnaceStrength);
  };
  if (tipType == GoodsTipType::EQUIP) {
    showButton(*buttons, "btn1", Word::takeOff, [this] { GoodsInfoTester::goodsDisboard(goods_); });
    showButton(*buttons, "btn2", Word::strengthen, strengthen);
  } else if (isGearInBag) {
    showButton(*buttons, "btn3", Word::throwAway, [this] { GoodsInfoTester::throwAway(goods_); });
    showButton(*buttons, "btn1", Word::strengthen, strengthen);
    showButton(*buttons, "btn2", Word::equip, [this] { GoodsInfoTester::goodsEquip(goods_); });
  } else {
    // A price of 0 changes only the caption; the tap calls sellGoods either way.
    if (row_.canSell)
      showButton(*buttons, "btn1", row_.sellPrice > 0 ? Word::sell : Word::throwAway, [this] { GoodsInfoTester::sellGoods(goods_); });
    showButton(*buttons, "btn2", Word::use, [this] {
      // The order matters: a usable stack of 5 that allows batches goes to batchUseGoods, while a
      // single one falls through to useGoods. Triggers run only for an item that cannot be used
      // itself but has some. An item with neither also goes to useGoods.
      if (row_.canUse && row_.canBatch && goods_->count > 1) GoodsInfoTester::batchUseGoods(goods_);
      else if (row_.canUse || row_.triggers.empty()) GoodsInfoTester::useGoods(goods_);
      else triggers().handlerList(row_.triggers);
    });
  }
  return buttons;
}
