#include "features/companions/xiaofei_panel.h"

#include "core/events/goods.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/activities/open_info.h"
#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_template.h"
#include "features/companions/advance_view.h"
#include "features/companions/companion_checks.h"
#include "features/companions/pill_view.h"
#include "protocol/companions.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/shared/attribute_rows.h"
#include "ui/kit/shared/companion_gear_view.h"
#include "ui/kit/shared/companion_stand.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {
constexpr int STAGES_AHEAD = 3;  // how many future stages the player can preview
constexpr int RISE_EFFECT = 35;
}  // namespace

XiaofeiPanel::XiaofeiPanel(int kind)
    : BasePanel("xiaofeiPanel"),
      companion_(models::companions->of(kind)),
      kind_(kind),
      stand_(put<CompanionStand>("stand", kind, selfInfo().career, "outPic/xiaofei_bg.png")),
      gear_(put<CompanionGearView>("gear", kind, FiveEquipOwner::self)),
      attributes_(put<AttributeRows>("attributes", companion_.facts.attributes)),
      oldStage_(companion_.stage),
      isShow_(companion_.stage == 0 || companion_.isShow) {
  for (auto pill : CompanionFacts::PILLS) put<PillView>(filled("pill%s", pill + 1), companion_, pill);
  put<AdvanceView>("advance", companion_);
  addButtons();
  stageUpdate();
  infoUpdate();
  equipUpdate();
  listen();
  XiaofeiMessageSender::sendGetJingLianInfo(kind);
}

void XiaofeiPanel::addButtons() {
  onSwipe(at<Widget>("swipeArea"), [this](int step) { setStage(currentStage_ + step); });
  onTap("left_btn", [this] { setStage(currentStage_ - 1); });
  onTap("right_btn", [this] { setStage(currentStage_ + 1); });
  set("huanhua_btn", texts("XiaofeiPanel.text47"));
  onTap("huanhua_btn", [this] { CommonMessageAdder::changeHuanhua(kind_, currentStage_); }, Click::Silent);
  show("huaxing_btn", CompanionKind::hasSpecialLooks(kind_));
  onTap("huaxing_btn", [this] { showHuaXingPanel(); }, Click::Silent);
  show("show_btn", CompanionKind::canHide(kind_));
  onTap("show_btn", [this] { toggleShow(); });
  showToggle();
  onClose("panelClose_btn", [this] { tapClose(); });
}

void XiaofeiPanel::listen() {
  using namespace GlobalEventType;
  companion_.addEventListener(companion_stage, &XiaofeiPanel::stageUpdate, this);
  companion_.addEventListener(companion_info, &XiaofeiPanel::infoUpdate, this);
  companion_.addEventListener(companion_huanhua, &XiaofeiPanel::huanhuaUpdate, this);
  models::goodsInfoList->addEventListener(playerInfo_goodsUpdate, &XiaofeiPanel::showSkills, this);
  models::fiveEquipList->addEventListener(playerInfo_xiaoFeiEquipUpdate, &XiaofeiPanel::equipUpdate, this);
  bus().addEventListener(xiaofei_jingLianInfo, &XiaofeiPanel::jingLianUpdateInfo, this);
  bus().addEventListener(openRiderHuaXingPanel, &XiaofeiPanel::showHuaXingPanel, this);
  bus().addEventListener(scene_reConnect, &XiaofeiPanel::forgetToggle, this);
}

void XiaofeiPanel::dispose() {
  if (std::exchange(toggled_, false)) XiaofeiMessageSender::sendShow(kind_, isShow_);
  huaxingPanel_.close();
  closeWarning_.close();
  BasePanel::dispose();
}

void XiaofeiPanel::stageUpdate() {
  int stage = companion_.stage;
  auto *row = companion_.getTemplate(), *next = stage < CompanionStage::TOP ? companion_.facts.stageRow(stage + 1) : nullptr;
  std::vector<PropertyInfo> gains;
  if (row && next) addProperties(gains = next->baseAttrs, row->baseAttrs, -1);
  attributes_.showGains(gains);
  gear_.showStage(stage);
  currentStage_ = -1;
  setStage(std::max(stage, 1));
  if (stage > std::exchange(oldStage_, stage)) playEffectOn(stand_.at<Widget>("show_panel"), RISE_EFFECT, 1);
  offerStageGift();
}

// Before the player has the companion, shows the values of its first stage.
void XiaofeiPanel::infoUpdate() {
  auto* first = companion_.stage == 0 ? companion_.facts.stageRow(1) : nullptr;
  attributes_.showValues(first ? first->baseAttrs : companion_.valueList);
  stand_.showFight(first ? static_cast<int64_t>(combatOf(first->baseAttrs)) : companion_.fight);
  showSkills();
  huanhuaUpdate();
}

void XiaofeiPanel::showSkills() {
  for (int number = 1; number <= CompanionFacts::SKILLS; ++number) {
    int level = companion_.skillLevel(companion_.facts.skillId(number));
    gear_.skill(number).setLevel(level);
    gear_.skill(number).setUpIcon(canRaiseSkill(level));
  }
}

void XiaofeiPanel::equipUpdate() {
  constexpr int FIRST_PLACE_NAME = 3;
  for (int place = 1; place <= CompanionFacts::PLACES; ++place)
    gear_.showPiece(place, models::fiveEquipList->getFiveEquipInfo(kind_, place),
                    texts(filled("XiaofeiPanel.text%s", FIRST_PLACE_NAME + (kind_ - 1) * CompanionFacts::PLACES + place - 1)));
}

void XiaofeiPanel::jingLianUpdateInfo(const RefineInfo& info) {
  if (info.type == kind_) gear_.showRefinement(info.list);
}

void XiaofeiPanel::offerStageGift() {
  int stage = models::openInfo->stageToClaim(kind_);
  if (stage && NoAlertUtils::getIsShow(StageReturnPanel::noAlertKey(kind_))) stageGift_.open(kind_, stage, StageReturnPanel::CanGet);
}

void XiaofeiPanel::setStage(int stage) {
  int furthest = companion_.stage + STAGES_AHEAD;
  if (stage == currentStage_ || stage < 1 || stage > furthest || (stage > CompanionStage::TOP && stage != companion_.stage)) return;
  currentStage_ = stage;
  stand_.showStage(stage);
  show("left_btn", stage > 1);
  show("right_btn", stage < CompanionStage::TOP);
  at<Button>("right_btn").grey(stage == furthest);
  show("notReachedLabel", stage > std::max(companion_.stage, 1));
  huanhuaUpdate();
}

void XiaofeiPanel::huanhuaUpdate() {
  int worn = companion_.huanhua ? companion_.huanhua : companion_.stage;
  show("huanhua_btn", currentStage_ <= companion_.stage && currentStage_ != worn);
}

void XiaofeiPanel::showHuaXingPanel() {
  if (CompanionKind::hasSpecialLooks(kind_) && onScene()) huaxingPanel_.open(companion_);
}

void XiaofeiPanel::toggleShow() {
  if (companion_.stage <= 0) return;
  isShow_ = !isShow_;
  toggled_ = !toggled_;
  showToggle();
  notice().tip(texts(filled("%sPanel.text%s", kind_ == CompanionKind::fazhen ? "Fazhen" : "Longhun", isShow_ ? 2 : 1)));
}

void XiaofeiPanel::showToggle() { frame("show_btn", isShow_ ? "icon/ui_copyShowIcon.png" : "icon/ui_copyHideIcon.png"); }

void XiaofeiPanel::tapClose() {
  if (companion_.wishSecondsLeft() > 0) closeWarning_.reopen(companion_, ZhufuPanel::CloseWarning);
  else globalManager.uiPanelContainer->close();
}
