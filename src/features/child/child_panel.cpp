/*
 * Builds the page that shows a child's level, costs, attributes, equipment and skills, and the
 * pop-up that names the child. Both read models::childInfo, where level 0 means that there is no
 * child yet; teaching then becomes activation, and renaming becomes the first naming. initView()
 * redraws the page from the model. The buttons check materials or gold and send requests, and the
 * result comes back through childInfoUpdate.
 */
#include "features/child/child_panel.h"

#include "core/events/child.h"
#include "core/events/modules.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/people/word_filters_info.h"
#include "data/model/system_date_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/child/child_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/shop_template.h"
#include "data/static/hero/outfit_template.h"
#include "data/static/hero/property_type.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/sprite.h"
#include "features/child/child_parts.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/prices/discount_badge.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/tips/child_tips.h"
#include "ui/tips/own_child_tips.h"

namespace {
// Used only for the badge. The price itself comes from skipWaitPrice().
constexpr int DISCOUNTED_PRICE_TENTHS = 8;
// The first 9 of the 12 attributes also have a gain and a growth bar. The last 3 show only a
// value.
constexpr size_t GROWING_ATTRIBUTE_COUNT = 9;

int64_t renameCards() { return models::goodsInfoList->getGoodsCount(CategoryType::CHANGE_NAME_CARD); }
int currentSkipWaitPrice() { return skipWaitPrice(models::childInfo->secondsToLevel(), models::consumenGiftInfo->childFree); }
// The cost comes from the first template row at every level. The level only chooses the list:
// itemList to get the child, teachList to teach it.
GoodsEntry nextChildItem() {
  auto& row = allTemplates::childTemplateList->first();
  return entryAt(models::childInfo->level > 0 ? row.teachList : row.itemList, 0);
}
}  // namespace

// Whether this is a first naming or a rename is settled once, here, and then steers the hint,
// getBtn and confirm().
ReChildNamePanel::ReChildNamePanel() : PopUp("reChildNamePanel"), isRenaming_(models::childInfo->level > 0) {
  set("hintLabel", isRenaming_ ? texts("ReChildNamePanel.text2", renameCards()) : texts("ReChildNamePanel.first"));
  auto [width, height] = at<Widget>("nameArea").size();
  input_ = &put<EditBox>(
      "nameArea", EditBox::Options{.w = width, .h = height, .maxChars = 20, .fontSize = 20, .hint = texts("ReChildNamePanel.text1")});
  input_->name("nameInput");
  show("getBtn", isRenaming_);
  lineUp(at<Widget>("hintRow"), 8, Align::Centre);
  onTap("okBtn", [this] { confirm(); });
  onTap("getBtn", [this] {
    dispose();
    modules().open(ModuleType::shop, ShopPage::ofItem(CategoryType::CHANGE_NAME_CARD));
  });
}

// The name is checked before the cards, so a bad name is reported even to a player without a card.
// A failed check leaves the pop-up open. Otherwise the request is sent and the pop-up closes
// without waiting for the answer.
void ReChildNamePanel::confirm() {
  std::string name = input_->text();
  if (auto errorKey = models::wordFiltersInfo->findNameErrorKey(name); !errorKey.empty()) return notice().showTip(texts(errorKey));
  if (isRenaming_ && renameCards() == 0) return notice().showTip(texts(Word::needsRenameCard));
  if (isRenaming_) ChildMessageSender::reChangeChildName(name);
  else ChildMessageSender::activeChild(name);
  dispose();
}

ChildPanel::ChildPanel(std::function<void()> showSkills)
    : BasePanel("childPanel"), levelTimer_(at<Label>("timeLabel"), CountDownLabel::LongClock) {
  setCaptions(*this, {{"totalCaption", "ChildPanel.text5"},
                      {"itemCaption", "ChildPanel.text8"},
                      {"renameBtn", Word::rename},
                      {"autoBuyLabel", Word::buysMaterials}});
  onTap("teachBtn", [this] { activateOrTeach(); });
  onTap("levelUpBtn", [this] { askToLevelUp(); });
  onTap("renameBtn", [this] { naming_.open(); });
  onTap("lookBtn", [] { openPage(PanelTab::childFashion); });
  onHelpTap(*this, "helpBtn", "10063", WIDE_HELP_WIDTH);
  onTap("skillBtn", [showSkills = std::move(showSkills)] {
    // The level is read at the tap, so the skills open as soon as the model has the level, without
    // a new handler.
    if (models::childInfo->level >= ChildInfo::SKILLS_UNLOCK_LEVEL) showSkills();
    else notice().showTip(texts("ChildPanel.skillsClosed"));
  });
  models::childInfo->addEventListener(GlobalEventType::childInfoUpdate, &ChildPanel::initView, this);
  showDaily([this] { initView(); });
}

void ChildPanel::initView() {
  auto& child = *models::childInfo;
  bool hasChild = child.level > 0;
  for (auto name : {"renameBtn", "looks", "autoBuy"}) show(name, hasChild);
  set("teachBtn", texts(hasChild ? "ChildPanel.text11" : "ChildPanel.text10"));
  set("nameLabel", hasChild ? child.childName : texts("ChildPanel.none"));
  set("levelLabel", hasChild ? formatText("Lv.%s(%s):", child.level, childGradeName(child.stage)) : "");
  set("fightLabel", child.fightNum);
  set("totalLabel", child.totleNum);
  showCost(*this, "itemCell", nextChildItem().goodsTemplateId, nextChildItem().count);
  // Stays 0 when no costume is worn, which showChildFigure() draws as the original appearance.
  // Worn looks of other kinds are passed over.
  int costume = 0;
  for (auto& look : child.outLookList)
    if (look.worn && look.kind == ChildOutLookTemplateInfo::costume) costume = look.id;
  show("noChild", !hasChild);
  // initView() runs after each change, so the figure is rebuilt only for a different costume.
  // shownCostume_ starts at -1, so costume 0 is drawn the first time too.
  if (hasChild && costume != shownCostume_) {
    shownCostume_ = costume;
    showChildFigure(at<Widget>("figure"), costume);
  }

  for (int pieceNumber = 1; pieceNumber <= std::ssize(CategoryType::CHILDEQUIPMENT); ++pieceNumber)
    showChildPiece(*this, formatText("equipCell%s", pieceNumber), pieceNumber).setClickHandler([pieceNumber] {
      if (checkChildPieceOpen(pieceNumber)) showChildEquipTip(pieceNumber);
    });
  showEquippedSkills(*this, showChildSkillTip);
  showAttributes();
  showLevelTimer();
}

void ChildPanel::showAttributes() {
  using namespace PropertyType;
  // The order matters: entry i here, in the property lists and in groupUpList all belong to the
  // row "attribute" i + 1. Inserting an attribute in the middle would shift the names against the
  // values.
  constexpr int ATTRIBUTES[] = {ATTR_Hp,   ATTR_Attack,   ATTR_Defense,   PROPERTY_ATTACK,      PROPERTY_DEFENSE, ATTR_Hittarget,
                                ATTR_Duck, ATTR_Powerhit, ATTR_Deligency, ATTR_Add_Reduce_Hurt, MAGIC_DEFENSE,    MUMP_DEFENSE};
  auto& child = *models::childInfo;
  bool canLevel = child.level > 0 && child.level < ChildInfo::MAX_LEVEL;
  auto properties = child.level > 0 ? child.getPropertyNumList(child.level) : ChildProperties{};
  // Without a child or at the highest level, the next values equal the current ones, so each gain
  // is 0 and its arrow is hidden.
  auto nextProperties = canLevel ? child.getPropertyNumList(child.level + 1) : properties;
  auto* stage = allTemplates::childStageTemplateList->getTemplate(ChildInfo::growthStage());
  int maxGrowth = stage ? stage->top : 0;
  for (size_t i = 0; i < std::size(ATTRIBUTES); ++i) {
    std::string row = formatText("attribute%s/", i + 1);
    set(row + "nameText", getNameByType(ATTRIBUTES[i]), ":");
    set(row + "valueLabel", propertyAt(properties, i));
    if (i >= GROWING_ATTRIBUTE_COUNT) continue;
    // The growth list may be shorter than the rows, and a missing entry counts as 0.
    int growth = i < child.groupUpList.size() ? child.groupUpList[i].value : 0;
    // With 120 now and 150 at the next level, the gain is 30 and the arrow shows.
    auto gain = propertyAt(nextProperties, i) - propertyAt(properties, i);
    set(row + "gainLabel", gain);
    for (auto* part : {"gainLabel", "arrow"}) show(row + part, gain > 0);
    set(row + "growthLabel", growth, "/", maxGrowth);
    showPercent(row + "growthBar", percentOf(growth, maxGrowth));
  }
}

// Draws one of four states. Without a child the time is blank, at the highest level a fixed text
// stands without the button, a child that is ready has the upgrade button, and a waiting child has
// the price and a countdown.
void ChildPanel::showLevelTimer() {
  auto& child = *models::childInfo;
  bool canLevel = child.level > 0 && child.level < ChildInfo::MAX_LEVEL;
  bool isWaiting = canLevel && child.secondsToLevel() > 0;
  bool isDiscounted = isWaiting && models::consumenGiftInfo->childFree;
  // Stopping comes before the early returns, so that an old countdown cannot write over the text
  // set below.
  levelTimer_.stop();
  show("levelUpBtn", canLevel);
  show("hurryPrice", isWaiting);
  showDiscount(*this, "discountFlag", isDiscounted ? DISCOUNTED_PRICE_TENTHS : 0);
  set("levelUpBtn", texts(isWaiting ? "ChildPanel.text13" : Word::upgrade));
  if (child.level == 0) return set("timeLabel", "");
  if (!isWaiting) return set("timeLabel", texts(canLevel ? "ChildPanel.text6" : "ChildPanel.text7"));
  showPrice(*this, "hurryPrice", {PayType::GOLD, currentSkipWaitPrice()});
  set("timeLabel", models::systemDateInfo->secondsToDateString8(child.secondsToLevel()));
  // At the end of the countdown this method runs again, and once secondsToLevel() is 0 it draws
  // the ready state.
  levelTimer_.start(static_cast<double>(child.secondsToLevel()), [this] { showLevelTimer(); });
}

// Goes on at once if nothing is missing, or if a child exists and automatic buying is ticked.
// Otherwise the player is asked to buy what is missing: with 10 needed, 7 owned and a unit price
// of 20, the question names 60.
void ChildPanel::activateOrTeach() {
  bool hasChild = models::childInfo->level > 0;
  auto proceed = [this, hasChild] {
    if (hasChild) ChildMessageSender::childTeach();
    else naming_.open();
  };
  auto need = nextChildItem();
  int64_t missing = need.count - models::goodsInfoList->getGoodsCount(need.goodsTemplateId);
  if (missing <= 0 || (hasChild && at<CheckBox>("autoBuyCheck").selected())) return proceed();
  auto* offer = allTemplates::shopTemplateList->getForgeShopItems(need.goodsTemplateId).gold;
  int64_t price = offer ? offer->price * missing : 0;
  // Price and `proceed` are captured by value, because the answer can come after this method has
  // returned. The gold is checked only then.
  auto buy = [=, this] {
    if (!checkChildGold(price)) return;
    // Agreeing also ticks automatic buying, so the next shortage is not asked about. Before there
    // is a child the box stays clear, as it is hidden then.
    at<CheckBox>("autoBuyCheck").selected(hasChild);
    proceed();
  };
  Alert::ask(*this, {.text = texts("ChildPanel.text9", price), .onOk = buy});
}

// A price of 0 sends the request without a question. Otherwise the gold is checked first, so a
// player who has too little sees a tip and no question.
void ChildPanel::askToLevelUp() {
  int price = currentSkipWaitPrice();
  if (price == 0) ChildMessageSender::childUpLevel();
  else if (checkChildGold(price))
    Alert::ask(*this, {.text = texts("ChildPanel.text12", price),
                       // `price` is left out. Otherwise "do not ask again" would end with the next level, which costs more.
                       .noAlertKey = NoAlertUtils::CHILD_TIPS,
                       .onOk = ChildMessageSender::childUpLevel});
}
