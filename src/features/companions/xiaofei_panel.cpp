/*
 * Builds the page of one companion and redraws the parts of it that an event concerns. Two stages
 * have to be kept apart: companion_.stage is the one reached, currentStage_ the one on display,
 * and the arrows and the button for changing the look depend on both. stageUpdate() returns the
 * display to the reached stage, while setStage() handles browsing. Hiding or showing the companion
 * is collected locally and sent in dispose().
 */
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
#include "data/static/world/effect_template.h"
#include "features/companions/advance_view.h"
#include "features/companions/companion_checks.h"
#include "features/companions/pill_view.h"
#include "protocol/companion_gear.h"
#include "protocol/companions.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/kit/companions/companion_gear_view.h"
#include "ui/kit/companions/companion_stand.h"
#include "ui/kit/controls/attribute_rows.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {
// Counted from the reached stage: a companion at stage 2 can be previewed up to stage 5.
constexpr int MAX_PREVIEWED_STAGES = 3;
}  // namespace

// oldStage_ starts at the current stage, so the first stageUpdate() does not celebrate a rise. A
// companion that the player does not have yet counts as shown. The stand, the gear and the
// attribute rows are created in the initializer list because the update methods below write to
// them.
XiaofeiPanel::XiaofeiPanel(CompanionKind::Kind kind)
    : BasePanel("xiaofeiPanel"),
      companion_(models::companions->of(kind)),
      kind_(kind),
      stand_(put<CompanionStand>("stand", kind, selfInfo().career, "outPic/xiaofei_bg.png")),
      gear_(put<CompanionGearView>("gear", kind, FiveEquipOwner::self)),
      attributes_(put<AttributeRows>("attributes", companion_.facts.attributes)),
      oldStage_(companion_.stage),
      isShow_(companion_.stage == 0 || companion_.isShow) {
  for (auto pill : CompanionFacts::PILLS) put<PillView>(formatText("pill%s", pill + 1), companion_, pill);
  put<AdvanceView>("advance", companion_);
  addButtons();
  stageUpdate();
  infoUpdate();
  equipUpdate();
  addListeners();
  // Requested last, when the listener for the answer is already registered.
  XiaofeiMessageSender::sendGetJingLianInfo(kind);
}

void XiaofeiPanel::addButtons() {
  onSwipe(at<Widget>("swipeArea"), [this](int step) { setStage(currentStage_ + step); });
  onTap("left_btn", [this] { setStage(currentStage_ - 1); });
  onTap("right_btn", [this] { setStage(currentStage_ + 1); });
  set("huanhua_btn", texts("XiaofeiPanel.text47"));
  onTap("huanhua_btn", [this] { CommonMessageAdder::changeHuanhua(kind_, currentStage_); }, Click::Silent);
  show("huaxing_btn", CompanionKind::hasSpecialLooks(kind_));
  onTap("huaxing_btn", [this] { openSpecialLooks(); }, Click::Silent);
  show("show_btn", CompanionKind::canHide(kind_));
  onTap("show_btn", [this] { toggleVisibility(); });
  showVisibilityIcon();
  onClose("panelClose_btn", [this] { closeOrWarn(); });
}

// The companion's own events concern this page alone. Those on the bus are shared by all kinds, so
// jingLianUpdateInfo() and openSpecialLooks() check the kind themselves.
void XiaofeiPanel::addListeners() {
  using namespace GlobalEventType;
  companion_.addEventListener(companion_stage, &XiaofeiPanel::stageUpdate, this);
  companion_.addEventListener(companion_info, &XiaofeiPanel::infoUpdate, this);
  companion_.addEventListener(companion_huanhua, &XiaofeiPanel::huanhuaUpdate, this);
  models::goodsInfoList->addEventListener(playerInfo_goodsUpdate, &XiaofeiPanel::showSkills, this);
  models::fiveEquipList->addEventListener(playerInfo_xiaoFeiEquipUpdate, &XiaofeiPanel::equipUpdate, this);
  bus().addEventListener(xiaofei_jingLianInfo, &XiaofeiPanel::jingLianUpdateInfo, this);
  bus().addEventListener(openRiderHuaXingPanel, &XiaofeiPanel::openSpecialLooks, this);
  bus().addEventListener(scene_reConnect, &XiaofeiPanel::discardVisibilityChange, this);
}

void XiaofeiPanel::dispose() {
  // However often the button was tapped, one message with the final state is sent. Clearing the
  // flag keeps a second call from sending it again.
  if (isVisibilityChanged_) XiaofeiMessageSender::sendShow(kind_, isShow_);
  isVisibilityChanged_ = false;
  BasePanel::dispose();
}

void XiaofeiPanel::stageUpdate() {
  int stage = companion_.stage;
  auto* row = companion_.getTemplate();
  auto* next = stage < CompanionStage::MAX ? companion_.facts.stageRow(stage + 1) : nullptr;
  std::vector<PropertyInfo> gains;
  // The gain is the next stage minus the present one: 150 after 100 is shown as 50. Without a
  // present row, or at the highest stage, the list stays empty.
  if (row && next) {
    gains = next->baseAttrs;
    addProperties(gains, row->baseAttrs, -1);
  }
  attributes_.showGains(gains);
  gear_.showStage(stage);
  // setStage() ignores the stage that is already on display. The reset forces it to run, because
  // the arrows and labels also depend on companion_.stage, which may have changed. Stage 0 is
  // displayed as stage 1.
  currentStage_ = -1;
  setStage(std::max(stage, 1));
  if (stage > oldStage_) playEffectOn(stand_.at<Widget>("show_panel"), EffectTemplateList::success, 1);
  oldStage_ = stage;
  offerStageGift();
}

// Before the player has the companion, shows the values of its first stage.
void XiaofeiPanel::infoUpdate() {
  auto* first = companion_.stage == 0 ? companion_.facts.stageRow(1) : nullptr;
  attributes_.showValues(first ? first->baseAttrs : companion_.valueList);
  // While the stage is 0, the combat power is computed from the same first row as the values
  // above, so the two figures match.
  stand_.showFight(first ? static_cast<int64_t>(combatPowerOf(first->baseAttrs)) : companion_.fight);
  showSkills();
  huanhuaUpdate();
}

// Called for changes of the goods as well as of the companion, so that the up icons are tested
// again when items come or go.
void XiaofeiPanel::showSkills() {
  for (int number = 1; number <= CompanionFacts::SKILLS; ++number) {
    int level = companion_.skillLevel(companion_.facts.skillId(number));
    gear_.skill(number).setLevel(level);
    gear_.skill(number).setUpIcon(canRaiseSkill(level));
  }
}

void XiaofeiPanel::equipUpdate() {
  // Kind 2, slot 3 gives 3 + 1 * 4 + 3 - 1 = 9, so "XiaofeiPanel.text9". The last one, kind 7 with
  // slot 4, gives 30.
  constexpr int FIRST_SLOT_NAME = 3;  // "XiaofeiPanel.text3" to "text30", four for each CompanionKind
  for (int number = 1; number <= CompanionFacts::GEAR_SLOT_COUNT; ++number)
    gear_.showPiece(number, models::fiveEquipList->getFiveEquipInfo(kind_, number),
                    texts(formatText("XiaofeiPanel.text%s", FIRST_SLOT_NAME + (kind_ - 1) * CompanionFacts::GEAR_SLOT_COUNT + number - 1)));
}

void XiaofeiPanel::jingLianUpdateInfo(const RefineInfo& info) {
  if (info.kind == kind_) gear_.showRefinement(info);
}

void XiaofeiPanel::offerStageGift() {
  int stage = models::openInfo->findClaimableStage(kind_);
  // Stage 0 means that there is no gift to claim. The key contains the kind, so turning the offer
  // off for one companion leaves the others alone.
  if (stage && NoAlertUtils::getIsShow(StageReturnPanel::noAlertKey(kind_))) stageGift_.open(kind_, stage, StageReturnPanel::CanGet);
}

void XiaofeiPanel::setStage(int stage) {
  int lastPreview = companion_.stage + MAX_PREVIEWED_STAGES;
  // Arrows and swipes pass the neighbouring stage unchecked, and it is rejected here. A stage
  // above CompanionStage::MAX is accepted only if the companion is at that stage.
  bool exists = stage >= 1 && (stage <= CompanionStage::MAX || stage == companion_.stage);
  if (stage == currentStage_ || !exists || stage > lastPreview) return;
  currentStage_ = stage;
  stand_.showStage(stage);
  show("left_btn", stage > 1);
  show("right_btn", stage < CompanionStage::MAX);
  // At the preview limit the arrow stays visible but grey, whereas at the highest stage it is
  // hidden. With companion stage 2, it turns grey at 5.
  showGrey("right_btn", stage == lastPreview);
  // A player without the companion sees stage 1 without this label; it begins at stage 2.
  show("notReachedLabel", stage > std::max(companion_.stage, 1));
  huanhuaUpdate();
}

void XiaofeiPanel::huanhuaUpdate() {
  // A huanhua of 0 means that the look follows the stage. At stage 5 with 0, the button appears
  // for stages 1 to 4; with huanhua 3, it appears for 1, 2, 4 and 5.
  int wornLookId = companion_.huanhua ? companion_.huanhua : companion_.stage;
  show("huanhua_btn", currentStage_ <= companion_.stage && currentStage_ != wornLookId);
}

void XiaofeiPanel::openSpecialLooks() {
  if (CompanionKind::hasSpecialLooks(kind_) && onScene()) huaxingPanel_.open(companion_);
}

void XiaofeiPanel::toggleVisibility() {
  if (companion_.stage <= 0) return;
  isShow_ = !isShow_;
  // The flag flips instead of being set: two taps restore the first state, and then nothing needs
  // to be sent.
  isVisibilityChanged_ = !isVisibilityChanged_;
  showVisibilityIcon();
  if (kind_ == CompanionKind::fazhen) notice().showTip(texts(isShow_ ? "FazhenPanel.text2" : "FazhenPanel.text1"));
  else notice().showTip(texts(isShow_ ? "LonghunPanel.text2" : "LonghunPanel.text1"));
}

void XiaofeiPanel::showVisibilityIcon() { showFrame("show_btn", isShow_ ? "icon/ui_copyShowIcon.png" : "icon/ui_copyHideIcon.png"); }

void XiaofeiPanel::closeOrWarn() {
  // Wish points that are still running out lead to a warning instead of closing. The page then
  // closes from the warning's cancel button.
  if (companion_.wishSecondsLeft() > 0) closeWarning_.reopen(companion_, ZhufuPanel::CloseWarning);
  else globalManager.uiPanelContainer->close();
}
