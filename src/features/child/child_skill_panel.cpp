#include "features/child/child_skill_panel.h"

#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/system_date_info.h"
#include "data/static/child/child_template.h"
#include "data/static/hero/property_type.h"
#include "features/child/child_parts.h"
#include "features/child/child_skill_bag.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/own_child_tips.h"

static int64_t skillPages() { return models::goodsInfoList->getGoodsCount(ChildInfo::PAGE_ITEM); }

ChildSkillPanel::ChildSkillPanel(std::function<void()> back) : BasePanel("childSkillPanel"), drawTimer_(at<Label>("timeLabel")) {
  onTap("backBtn", std::move(back));
  onHelpTap(*this, "helpBtn", "10065", WIDE_HELP);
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
  put<ChildSkillBag>("bookArea", [this](int position) { showSkillDetails(position); });
}

void ChildSkillPanel::dispose() {
  awards_.close();
  drawTimer_.stop();
  ticks().removeTick(&ChildSkillPanel::drawTick, this);
  BasePanel::dispose();
}

void ChildSkillPanel::update() {
  showEquippedSkills(*this, [this](int position) { showSkillDetails(position); });
  showSkillDetails(position_);
  showDrawTimer();
}

void ChildSkillPanel::fusionUpdate() {
  position_ = 0;
  update();
}

void ChildSkillPanel::showSkillDetails(int position) {
  auto* skill = models::childInfo->skillAt(position);
  auto* row = skill ? models::childInfo->getChildSkillTemplate(skill->skillId, skill->stage) : nullptr;
  position_ = row ? position : 0;
  show("details", row);
  show("emptyLabel", !row);
  if (!row) return;

  auto& steps = *allTemplates::childSkillExpTemplateList;
  int top = steps.getMaxLevel(skill->stage), share = steps.getChildSkillPercent(skill->stage, skill->level, skill->exp);
  showChildSkill(*this, "detailCell", skill, [](int) {});
  set("nameLabel", childGradeName(skill->stage), row->name);
  set("topLabel", texts("ChildSkillPanel.text7", top));
  set("equipBtn", texts(skill->equipped == 1 ? "GoodsTipII.text14" : "common.btnlabel23"));
  set("expLabel", share, "%");
  percent("expBar", static_cast<float>(share));
  showProperties(*skill, skill->level >= top);
  bool described = skill->level >= 1 && skill->level <= std::ssize(row->descriptText);
  richText("detailScroll", described ? descriptions(row->descriptText[static_cast<size_t>(skill->level - 1)]) : "");
}

// For the next level, the last row shows only the increase, the other rows the whole value.
void ChildSkillPanel::showProperties(const ChildSkill& skill, bool atTop) {
  constexpr size_t ROWS = 3;
  auto& gives = *allTemplates::childSkillAttrTemplateList;
  auto now = gives.getProperty(skill.skillId, skill.stage, skill.level);
  auto next = atTop ? ChildValues{} : gives.getProperty(skill.skillId, skill.stage, skill.level + 1);
  if (next.empty()) next = now;
  for (size_t i = 0; i < ROWS; ++i) {
    std::string row = filled("property%s", i + 1);
    show(row, i < now.size());
    if (i >= now.size()) continue;
    set(row + "/nameText", PropertyType::getNameByType(now[i].propertyId), "：");
    set(row + "/valueText", now[i].propertyValue);
    if (atTop) set(row + "/nextText", "");
    else if (i + 1 < ROWS) set(row + "/nextText", propertyAt(next, i));
    else set(row + "/nextText", "+", propertyAt(next, i) - now[i].propertyValue);
  }
}

void ChildSkillPanel::showDrawTimer() {
  int64_t left = models::childInfo->secondsToFreeDraw();
  drawTimer_.stop();
  set("pagesLabel", skillPages());
  set("drawBtn", texts(left > 0 ? "Zhuanpan3Panel.text1" : "ChildSkillPanel.text2"));
  show("price", left > 0);
  frame("priceIcon", skillPages() >= ChildInfo::DRAW_PRICE ? "outPic/childSkillBuyIcon.png" : "icon/ui_moneyIcon1.png");
  set("freeLabel", left > 0 ? texts("ChildSkillPanel.text3") : "");
  set("timeLabel", left > 0 ? models::systemDateInfo->secondsToDateString8(left) : "");
  if (left > 0) drawTimer_.start(static_cast<double>(left), [this] { showDrawTimer(); });
}

void ChildSkillPanel::equip() {
  auto* skill = models::childInfo->skillAt(position_);
  if (!skill) return;
  if (skill->equipped != 1 && models::childInfo->onEquipmentSkillList().size() >= ChildInfo::MOST_EQUIPPED)
    return notice().tip(texts("ChildSkillPanel.text6"));
  ChildMessageSender::operateSkill({skill->equipped == 1 ? ChildSkillRequest::takeOff : ChildSkillRequest::equip, position_});
}

void ChildSkillPanel::refine() {
  constexpr int LOCKED_SECONDS = 10;
  if (refineLock_.getLeftTime() > 0) return notice().tip(texts("ChildSkillPanel.text5", refineLock_.getLeftTime()));
  refineLock_.start(LOCKED_SECONDS, [](int) {});
  ChildMessageSender::fusionSkill();
}

static int goldFor(int draws) {
  bool free = draws == 1 && (models::childInfo->secondsToFreeDraw() <= 0 || skillPages() >= ChildInfo::DRAW_PRICE);
  return free ? 0 : ChildInfo::DRAW_PRICE * draws;
}

void ChildSkillPanel::askDraw(int count) {
  if (serverSocket().awaits(MessageType::CHILD_RANDOM_SKILL)) return notice().tip(texts("Heartbeat.silence"));
  int price = goldFor(count);
  if (ChildInfo::BAG_PLACES - std::ssize(models::childInfo->bagSkillList) < count) notice().tip(texts("ChildSkillPanel.text4"));
  else if (price == 0) startDraw(count);
  else if (checkChildGold(price))
    Alert::ask(*this, {.text = texts("ZhuanpanPanel.text6", price),
                       .noAlertKey = NoAlertUtils::CHILD_DRAW,
                       .price = {PayType::GOLD, price},
                       .onOk = [this, count] { startDraw(count); }});
}

void ChildSkillPanel::startDraw(int count) {
  constexpr int FRAMES = 120, EFFECT_OF_ONE = 17017, EFFECT_OF_TEN = 17018;
  draws_ = count;
  agreedGold_ = goldFor(count);
  drawFrames_ = FRAMES;
  show("shade", true);
  playEffectOn(at<Widget>("light"), count == 1 ? EFFECT_OF_ONE : EFFECT_OF_TEN);
  ticks().addTick(&ChildSkillPanel::drawTick, this);
}

void ChildSkillPanel::drawTick() {
  if (--drawFrames_ > 0) return;
  ticks().removeTick(&ChildSkillPanel::drawTick, this);
  emptied(at<Widget>("light"));
  show("shade", false);
  if (goldFor(draws_) <= agreedGold_) ChildMessageSender::randomSkill(draws_);  // the free draw may have been used since the player agreed
}

void ChildSkillPanel::awardReturn(const std::vector<DrawnSkill>& drawn) {
  std::vector<ZhuanpanAwardPanel::Skill> skills;
  for (auto& skill : drawn)
    skills.push_back({models::childInfo->getChildSkillTemplate(skill.skillId, skill.stage),
                      [position = skill.position] { showChildSkillTip(position); }});
  if (!skills.empty()) awards_.reopen().showSkill(skills);
}
