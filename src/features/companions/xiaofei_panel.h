#pragma once
// The page of one companion, the same for all seven kinds: its state, a preview of the next stages, and everything that improves it.
#include "core/events/companions.h"
#include "data/model/companions/companions.h"
#include "features/companions/hua_xing_panel.h"
#include "features/companions/stage_return_panel.h"
#include "features/companions/zhufu_panel.h"
#include "ui/kit/windows/base_panel.h"
#include "ui/kit/windows/panel_slot.h"

class AttributeRows;
class CompanionGearView;
class CompanionStand;

class XiaofeiPanel : public BasePanel {
 public:
  explicit XiaofeiPanel(CompanionKind::Kind kind);
  void dispose() override;

 private:
  void addButtons();
  void addListeners();

  void stageUpdate();
  void infoUpdate();
  void showSkills();
  void equipUpdate();
  void jingLianUpdateInfo(const RefineInfo& info);
  void offerStageGift();

  void setStage(int stage);  // also a stage that the companion has not reached yet
  void huanhuaUpdate();
  void openSpecialLooks();

  void toggleVisibility();
  void showVisibilityIcon();
  void discardVisibilityChange() { isVisibilityChanged_ = false; }
  void closeOrWarn();

  Companion& companion_;
  const CompanionKind::Kind kind_;
  CompanionStand& stand_;
  CompanionGearView& gear_;
  AttributeRows& attributes_;
  int currentStage_ = -1;                             // the stage that is shown
  int oldStage_;                                      // the companion's stage at the latest update, to notice a rise
  bool isShow_ = true, isVisibilityChanged_ = false;  // a change is sent when the page closes
  ScreenPanelSlot<HuaXingPanel> huaxingPanel_{*this};
  ScreenPanelSlot<ZhufuPanel> closeWarning_{*this};
  ScreenPanelSlot<StageReturnPanel> stageGift_{*this};
};
