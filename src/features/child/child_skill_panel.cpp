#include "features/child/child_skill_panel.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/system_date_info.h"
#include "data/static/child/child_template.h"
#include "data/static/hero/property_type.h"
#include "features/child/child_parts.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/own_child_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int SKILLS_A_PAGE = 10, BOOK_PAGES = ChildInfo::BAG_PLACES / SKILLS_A_PAGE;
int64_t skillPages() { return models::goodsInfoList->getGoodsCount(ChildInfo::PAGE_ITEM); }
}  // namespace

ChildSkillPanel::ChildSkillPanel(std::function<void()> back)
    : BasePanel("childSkillPanel"), position_(1), drawTimer_(at<Label>("timeLabel")) {
  onTap("backBtn", std::move(back));
  onTap("helpBtn", [] { globalManager.tipsManager->showString(descriptions("10065"), 440); });
  onTap("equipBtn", [this] { equip(); });
  onTap("refineBtn", [this] { refine(); });
  onTap("drawBtn", [this] { askDraw(1); });
  onTap("drawTenBtn", [this] { askDraw(10); });
  onTap("earlierBtn", [this] { setPage(page_ - 1); });
  onTap("laterBtn", [this] { setPage(page_ + 1); });
  onSwipe(at<Widget>("book"), [this](int step) { setPage(page_ + step); });
  show("shade", false);
  models::childInfo->addEventListener(GlobalEventType::childBagSkillUpdate, &ChildSkillPanel::update, this);
  bus().addEventListener(GlobalEventType::fusion_skill_return, &ChildSkillPanel::update, this);
  bus().addEventListener(GlobalEventType::equipmentSkillUpdate, &ChildSkillPanel::update, this);
  bus().addEventListener(GlobalEventType::random_skill_return, &ChildSkillPanel::awardReturn, this);
  update();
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

void ChildSkillPanel::setPage(int page) {
  page_ = std::clamp(page, 1, BOOK_PAGES);
  emptied(at<Widget>("dots"));
  put<PageDots>("dots", at<Widget>("dots").size()).show(BOOK_PAGES, page_);
  for (int cell = 1; cell <= SKILLS_A_PAGE; ++cell) {
    int position = (page_ - 1) * SKILLS_A_PAGE + cell;
    showChildSkill(
        *this, format("bookCell%s", cell), models::childInfo->skillAt(position), [this](int tapped) { showSkillDetails(tapped); },
        position == position_);
  }
}

void ChildSkillPanel::showSkillDetails(int position) {
  auto* skill = models::childInfo->skillAt(position);
  auto* row = skill ? models::childInfo->getChildSkillTemplate(skill->skillId, skill->stage) : nullptr;
  position_ = row ? position : 0;
  setPage(page_);
  show("details", row);
  show("emptyLabel", !row);
  if (!row) return;

  auto& steps = *allTemplates::childSkillExpTemplateList;
  auto& gives = *allTemplates::childSkillAttrTemplateList;
  int top = steps.getMaxLevel(skill->stage), share = steps.getChildSkillPercent(skill->stage, skill->level, skill->exp);
  showChildSkill(*this, "detailCell", skill, [](int) {});
  set("nameLabel", childGradeName(skill->stage), row->name);
  set("topLabel", texts("ChildSkillPanel.text7", top));
  set("equipBtn", texts(skill->equipped == 1 ? "GoodsTipII.text14" : "common.btnlabel23"));
  set("expLabel", share, "%");
  percent("expBar", static_cast<float>(share));
  std::string lines;
  auto now = gives.getProperty(skill->skillId, skill->stage, skill->level);
  auto next = skill->level < top ? gives.getProperty(skill->skillId, skill->stage, skill->level + 1) : now;
  for (auto [id, value, unused] : now)
    lines += texts("ChildSkillPanel.property", PropertyType::getNameByType(id), value, propertyOf(next, id)) + "\n";
  if (skill->level >= 1 && skill->level <= std::ssize(row->descriptText))
    lines += descriptions(row->descriptText[static_cast<size_t>(skill->level - 1)]);
  richText("detailScroll", lines);
}

void ChildSkillPanel::showDrawTimer() {
  int64_t left = models::childInfo->secondsToFreeDraw();
  drawTimer_.stop();
  set("pagesLabel", skillPages());
  set("drawBtn", texts(left > 0 ? "ChildSkillPanel.drawOnce" : "ChildSkillPanel.text2"));
  set("priceLabel", left <= 0 ? ""
                              : texts(skillPages() >= ChildInfo::DRAW_PRICE ? "ChildSkillPanel.forPages" : "ChildSkillPanel.forGold",
                                      ChildInfo::DRAW_PRICE));
  set("freeLabel", left > 0 ? texts("ChildSkillPanel.text3") : "");
  set("timeLabel", left > 0 ? models::systemDateInfo->secondsToDateString8(left, false) : "");
  if (left > 0) drawTimer_.start(static_cast<double>(left), [this] { showDrawTimer(); });
}

void ChildSkillPanel::equip() {
  auto* skill = models::childInfo->skillAt(position_);
  if (!skill) return;
  if (skill->equipped != 1 && models::childInfo->onEquipmentSkillList().size() >= ChildInfo::MOST_EQUIPPED)
    return childTip("ChildSkillPanel.text6");
  ChildMessageSender::operateSkill({skill->equipped == 1 ? ChildSkillRequest::takeOff : ChildSkillRequest::equip, position_});
}

void ChildSkillPanel::refine() {
  constexpr int LOCKED_SECONDS = 10;
  if (refineLock_.getLeftTime() > 0) return notice().tip(texts("ChildSkillPanel.text5", refineLock_.getLeftTime()));
  refineLock_.start(LOCKED_SECONDS, [](int) {});
  ChildMessageSender::fusionSkill();
}

void ChildSkillPanel::askDraw(int count) {
  auto& child = *models::childInfo;
  int price = ChildInfo::DRAW_PRICE * count;
  if (ChildInfo::BAG_PLACES - std::ssize(child.bagSkillList) < count) childTip("ChildSkillPanel.text4");
  else if (count == 1 && (child.secondsToFreeDraw() <= 0 || skillPages() >= ChildInfo::DRAW_PRICE)) startDraw(count);
  else if (purse::check({PayType::GOLD, price}))
    Alert::ask(*this, {.text = texts("ChildSkillPanel.askDraw", price), .noAlertKey = NoAlertUtils::CHILD_TIPS, .onOk = [this, count] {
                         startDraw(count);
                       }});
}

void ChildSkillPanel::startDraw(int count) {
  constexpr int FRAMES = 120, EFFECT_OF_ONE = 17017, EFFECT_OF_TEN = 17018;
  draws_ = count;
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
  ChildMessageSender::randomSkill(draws_);
}

void ChildSkillPanel::awardReturn(const std::vector<DrawnSkill>& drawn) {
  std::vector<ZhuanpanAwardPanel::Skill> skills;
  for (auto& skill : drawn)
    skills.push_back({models::childInfo->getChildSkillTemplate(skill.skillId, skill.stage),
                      [position = skill.position] { showChildSkillTip(position); }});
  if (!skills.empty()) awards_.reopen().showSkill(skills);
}
