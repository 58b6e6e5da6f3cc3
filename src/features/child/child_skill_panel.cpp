/*
 * Lets the player look at the child's skills, equip them, fuse them and draw new ones. Server
 * answers come back as events from the child model or the bus; they lead to a redraw or, after a
 * draw, to the award window. The selected slot number links the parts: the details and the equip
 * button both work on it, and 0 stands for no selection. A paid draw goes from the question to the
 * player through a timed light effect to the request, and its price is worked out again before the
 * request is sent.
 */
#include "features/child/child_skill_panel.h"

#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/system_date_info.h"
#include "data/static/child/child_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"
#include "features/child/child_parts.h"
#include "features/child/child_skill_bag.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/child_tips.h"
#include "ui/tips/own_child_tips.h"

static int64_t skillPages() { return models::goodsInfoList->getGoodsCount(ChildInfo::SKILL_PAGE_ITEM_ID); }

ChildSkillPanel::ChildSkillPanel(std::function<void()> back) : BasePanel("childSkillPanel"), drawTimer_(at<Label>("timeLabel")) {
  onTap("backBtn", std::move(back));
  onHelpTap(*this, "helpBtn", "10065", WIDE_HELP_WIDTH);
  onTap("equipBtn", [this] { equip(); });
  onTap("refineBtn", [this] { refine(); });
  onTap("drawBtn", [this] { askDraw(1); });
  onTap("drawTenBtn", [this] { askDraw(10); });
  show("shade", false);
  models::childInfo->addEventListener(GlobalEventType::childBagSkillUpdate, &ChildSkillPanel::update, this);
  bus().addEventListener(GlobalEventType::fusion_skill_return, &ChildSkillPanel::fusionUpdate, this);
  bus().addEventListener(GlobalEventType::equipmentSkillUpdate, &ChildSkillPanel::update, this);
  bus().addEventListener(GlobalEventType::random_skill_return, &ChildSkillPanel::awardReturn, this);
  update();
  put<ChildSkillBag>("bookArea", [this](int slotNumber) { showSkillDetails(slotNumber); });
}

void ChildSkillPanel::update() {
  showEquippedSkills(*this, [this](int slotNumber) { showSkillDetails(slotNumber); });
  showSkillDetails(selectedSlotNumber_);
  showDrawTimer();
}

// Drops the selection before redrawing, so the details do not go on to show whatever the fusion
// left in that slot.
void ChildSkillPanel::fusionUpdate() {
  selectedSlotNumber_ = 0;
  update();
}

void ChildSkillPanel::showSkillDetails(int slotNumber) {
  auto* skill = models::childInfo->skillAt(slotNumber);
  auto* row = skill ? models::childInfo->getChildSkillTemplate(skill->skillId, skill->stage) : nullptr;
  // The selection survives a redraw only while the slot still has a skill with a template row.
  // Otherwise it falls back to 0, so equip() does not act on a slot whose details are hidden.
  selectedSlotNumber_ = row ? slotNumber : 0;
  show("details", row);
  show("emptyLabel", !row);
  if (!row) return;

  auto& steps = *allTemplates::childSkillExpTemplateList;
  int maxLevel = steps.getMaxLevel(skill->stage);
  int expPercent = steps.getChildSkillPercent(skill->stage, skill->level, skill->exp);
  showChildSkill(*this, "detailCell", skill, [](int) {});
  set("nameLabel", childGradeName(skill->stage), row->name);
  set("topLabel", texts("ChildSkillPanel.text7", maxLevel));
  set("equipBtn", texts(skill->equipped ? Word::takeOff : Word::equip));
  set("expLabel", expPercent, "%");
  showPercent("expBar", static_cast<float>(expPercent));
  showProperties(*skill, skill->level >= maxLevel);
  auto* descriptionKey = findNth(row->descriptText, skill->level);
  showRichText("detailScroll", descriptionKey ? descriptions(*descriptionKey) : "");
}

// For the next level, the last row shows only the increase, the other rows the whole value.
void ChildSkillPanel::showProperties(const ChildSkill& skill, bool isAtTop) {
  constexpr size_t ROW_COUNT = 3;
  auto& gives = *allTemplates::childSkillAttrTemplateList;
  auto properties = gives.getProperty(skill.skillId, skill.stage, skill.level);
  auto nextProperties = isAtTop ? ChildProperties{} : gives.getProperty(skill.skillId, skill.stage, skill.level + 1);
  // Without values for a next level, the current ones stand in, so propertyAt() has a list to
  // read.
  if (nextProperties.empty()) nextProperties = properties;
  for (size_t i = 0; i < ROW_COUNT; ++i) {
    std::string row = formatText("property%s", i + 1);
    // Rows beyond the skill's properties are hidden: a skill with two properties leaves the third
    // row out.
    show(row, i < properties.size());
    if (i >= properties.size()) continue;
    set(row + "/nameText", PropertyType::getNameByType(properties[i].propertyId), ":");
    set(row + "/valueText", properties[i].propertyValue);
    // An example below the top level: if a property is 50 now and 65 at the next level, the first
    // two rows would show 65, but the third would show +15.
    if (isAtTop) set(row + "/nextText", "");
    else if (i + 1 < ROW_COUNT) set(row + "/nextText", propertyAt(nextProperties, i));
    else set(row + "/nextText", "+", propertyAt(nextProperties, i) - properties[i].propertyValue);
  }
}

void ChildSkillPanel::showDrawTimer() {
  int64_t secondsLeft = models::childInfo->secondsToFreeDraw();
  // The old countdown has to end first, because this method runs at every update and also when the
  // countdown itself runs out.
  drawTimer_.stop();
  set("pagesLabel", skillPages());
  set("drawBtn", texts(secondsLeft > 0 ? Word::drawOnce : "ChildSkillPanel.text2"));
  show("price", secondsLeft > 0);
  // The icon shows what a single draw would use up: skill pages if the bag has enough of them,
  // otherwise gold.
  showFrame("priceIcon", skillPages() >= ChildInfo::SKILL_DRAW_PRICE ? "outPic/childSkillBuyIcon.png" : "icon/ui_moneyIcon1.png");
  set("freeLabel", secondsLeft > 0 ? texts("ChildSkillPanel.text3") : "");
  set("timeLabel", secondsLeft > 0 ? models::systemDateInfo->secondsToDateString8(secondsLeft) : "");
  // When the time is up, the method runs again, finds no seconds left and switches the button,
  // price and labels to the free draw.
  if (secondsLeft > 0) drawTimer_.start(static_cast<double>(secondsLeft), [this] { showDrawTimer(); });
}

void ChildSkillPanel::equip() {
  auto* skill = models::childInfo->skillAt(selectedSlotNumber_);
  if (!skill) return;
  // The limit holds only for equipping, so a skill can still be taken off when all places are
  // full.
  if (!skill->equipped && models::childInfo->onEquipmentSkillList().size() >= ChildInfo::MAX_EQUIPPED_SKILLS)
    return notice().showTip(texts("ChildSkillPanel.text6"));
  // Nothing changes on the page yet. It is redrawn when the server's answer arrives as
  // equipmentSkillUpdate.
  ChildMessageSender::operateSkill({skill->equipped ? ChildSkillRequest::takeOff : ChildSkillRequest::equip, selectedSlotNumber_});
}

void ChildSkillPanel::refine() {
  constexpr int REFINE_COOLDOWN_SECONDS = 10;
  if (refineCooldown_.getLeftTime() > 0) return notice().showTip(texts("ChildSkillPanel.text5", refineCooldown_.getLeftTime()));
  // The wait starts with the request and not with the answer, so a second tap within ten seconds
  // is stopped here.
  refineCooldown_.start(REFINE_COOLDOWN_SECONDS, [](int) {});
  ChildMessageSender::fusionSkill();
}

// Only a single draw can cost 0 gold, either because the free draw is ready or because enough
// skill pages are in the bag. Ten draws cost ten times SKILL_DRAW_PRICE, whatever the timer and
// the pages say.
static int drawPrice(int draws) {
  bool isFree = draws == 1 && (models::childInfo->secondsToFreeDraw() <= 0 || skillPages() >= ChildInfo::SKILL_DRAW_PRICE);
  return isFree ? 0 : ChildInfo::SKILL_DRAW_PRICE * draws;
}

void ChildSkillPanel::askDraw(int count) {
  // While an earlier draw is unanswered, the bag list and the free draw time may be out of date,
  // so no new draw begins.
  if (serverSocket().isAwaiting(MessageType::CHILD_RANDOM_SKILL)) return notice().showTip(texts(Word::slowConnection));
  int price = drawPrice(count);
  // Room is checked before the price: with 9 free places, a tenfold draw is refused, but a single
  // one goes on.
  if (ChildInfo::SKILL_BAG_SIZE - std::ssize(models::childInfo->bagSkillList) < count) notice().showTip(texts("ChildSkillPanel.text4"));
  else if (price == 0) startDraw(count);
  else if (checkChildGold(price))
    Alert::ask(*this, {.text = texts(Word::askDraw, price),
                       .noAlertKey = NoAlertUtils::CHILD_DRAW,
                       .price = {PayType::GOLD, price},
                       .onOk = [this, count] { startDraw(count); }});
}

void ChildSkillPanel::startDraw(int count) {
  constexpr int DRAW_FRAMES = 120, SINGLE_DRAW_EFFECT = 17017, TENFOLD_DRAW_EFFECT = 17018;
  drawCount_ = count;
  // The price is kept because the effect runs for 120 frames before the request, and the timer or
  // the bag can change meanwhile.
  agreedPrice_ = drawPrice(count);
  show("shade", true);
  playEffectOn(at<Widget>("light"), count == 1 ? SINGLE_DRAW_EFFECT : TENFOLD_DRAW_EFFECT);
  ticks().callAfter(DRAW_FRAMES, &ChildSkillPanel::finishDraw, this);
}

void ChildSkillPanel::finishDraw() {
  clearArea(at<Widget>("light"));
  show("shade", false);
  bool isPriceAgreed = drawPrice(drawCount_) <= agreedPrice_;  // the free draw may have been used since the player agreed
  // If the price rose from 0 to SKILL_DRAW_PRICE during the effect, no request goes out. An equal
  // or lower price passes.
  if (isPriceAgreed) ChildMessageSender::randomSkill(drawCount_);
}

void ChildSkillPanel::awardReturn(const ChildDrawnSkills& drawn) {
  std::vector<ZhuanpanAwardPanel::Skill> skills;
  // Each callback keeps its own copy of the position, because it runs on a later tap, when the
  // message may be gone.
  for (auto& skill : drawn.skills)
    skills.push_back({models::childInfo->getChildSkillTemplate(skill.skillId, skill.stage),
                      [slotNumber = skill.position] { showChildSkillTip(slotNumber); }});
  if (!skills.empty()) awards_.reopen().showSkill(skills);
}
