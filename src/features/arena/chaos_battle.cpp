#include "features/arena/chaos_battle.h"

#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/arena/arena_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/label.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

Model<CopyChaosInfo> models::copyChaosInfo;

constexpr size_t CHAOS_MATES = 3;

void CopyChaosInfo::setInfo(const WarInfo3V3& message) {
  battle = message;
  dispatch(GlobalEventType::chaosCopyInfo_update);
}

void CopyChaosInfo::clear() {
  CopyInfoBase::clear();
  battle = {};
}

ChaosFollowPanel::ChaosFollowPanel() : CopyFollowPanel("chaosFollowPanel") {
  showCaptions();
  for (size_t row = 0; row < CHAOS_MATES; ++row) {
    show(filled("mate%s", row + 1), false);
    onTap(filled("reportBtn%s", row + 1), [this, row] { report(row); });
  }
  onHelpTap(*this, "helpBtn", "10029");
  models::copyChaosInfo->addEventListener(GlobalEventType::chaosCopyInfo_update, &ChaosFollowPanel::followUpdate, this);
  SceneMessageSender::sendGetCopyInfo3V3();
}

void ChaosFollowPanel::showCaptions() {
  set("campCaptionLabel", texts("ChaosFollowPanel.text2"));
  set("blueLabel", texts("ChaosFollowPanel.text4"));
  set("redLabel", texts("ChaosFollowPanel.text3"));
  set("blueCrystalCaptionLabel", texts("ChaosFollowPanel.text5"));
  set("redCrystalCaptionLabel", texts("ChaosFollowPanel.text5"));
  for (size_t row = 1; row <= CHAOS_MATES; ++row) {
    set(filled("countCaptionLabel%s", row), texts("ChaosFollowPanel.kills"));
    set(filled("reportBtn%s", row), texts("ChaosFollowPanel.text1"));
  }
}

void ChaosFollowPanel::followUpdate() {
  auto& battle = models::copyChaosInfo->battle;
  bool blue = battle.myCamp == WarInfo3V3::blue;
  set("campLabel", texts(blue ? "ChaosFollowPanel.text4" : "ChaosFollowPanel.text3"));
  at<Label>("campLabel").tint(blue ? palette::readable(ColorType::ITEMCOLOR3, palette::ivory) : palette::brightVermilion);
  for (auto& side : battle.sides) {
    if (side.camp != WarInfo3V3::blue && side.camp != WarInfo3V3::red) continue;
    std::string camp = side.camp == WarInfo3V3::blue ? "blue" : "red";
    set(camp + "ScoreLabel", side.score, "/", WarInfo3V3::TOTAL_SCORE);
    set(camp + "CrystalLabel", side.crystals);
  }
  for (size_t row = 0; row < CHAOS_MATES; ++row) {
    show(filled("mate%s", row + 1), row < battle.mates.size());
    if (row < battle.mates.size()) showMate(row + 1, battle.mates[row]);
  }
  setCopyTime(static_cast<double>(battle.endTime - serverSeconds()));
}

void ChaosFollowPanel::showMate(size_t row, const WarInfo3V3::Mate& mate) {
  frame(filled("headIcon%s", row), CareerType::getHeadPath(mate.career));
  set(filled("playerName%s", row), mate.nick);
  set(filled("levelLabel%s", row), mate.level, texts("common.btnlabel48"));
  set(filled("countLabel%s", row), mate.count);
  show(filled("reportBtn%s", row), !isSelf(mate.userId));
  bool atTop = isSelf(mate.userId) && mate.score == allTemplates::chaosTemplateList->getCurMaxScoreByDuan(mate.duan);
  if (atTop && !std::exchange(hasShowTips_, true)) globalManager.tipsManager->sceneWordTip.showText(texts("ChaosFollowPanel.text10"));
}

void ChaosFollowPanel::report(size_t row) {
  constexpr int64_t PAUSE = 30;  // seconds without activity before a player can be reported, and seconds between two reports
  auto& mates = models::copyChaosInfo->battle.mates;
  if (row >= mates.size()) return;
  int64_t now = models::systemDateInfo->getSystemTime();
  if (now / 1000 - mates[row].activeAt < PAUSE) return notice().tip(texts("ChaosFollowPanel.text8"));
  if (now - lastReport_ < PAUSE * 1000) return notice().tip(texts("ChaosFollowPanel.text9"));
  auto send = [this, now, userId = mates[row].userId] {
    SceneMessageSender::sendReport3v3(userId);
    lastReport_ = now;
    notice().tip(texts("ChaosFollowPanel.text7"));
  };
  Alert::ask(*this, {.text = texts("ChaosFollowPanel.text11"), .onOk = send});
}

ChaosResultPanel::ChaosResultPanel(const ResultInfo3V3& result) : BriefResultPanel("chaosResultPanel", "ChaosResultPanel.text13") {
  bool won = result.sign == 1, atTop = result.type == 1;
  int64_t top = allTemplates::chaosTemplateList->getCurMaxScoreByDuan(result.duan), score = result.score;
  int64_t before = atTop ? (won ? score : top) : (won ? score - ResultInfo3V3::SCORE_FOR_A_WIN : score);
  set("titleLabel", texts("ChaosResultPanel.text1"));
  set("expCaptionLabel", texts("ChaosResultPanel.text3"));
  set("prestigeCaptionLabel", texts("ChaosResultPanel.text4"));
  set("scoreCaptionLabel", texts("ChaosResultPanel.text5"));
  set("duanCaptionLabel", texts("ChaosResultPanel.text6"));
  frame("signImg", won ? "arena/succ.png" : "arena/fail.png");
  set("winLabel", texts(won ? "ChaosResultPanel.text9" : "ChaosResultPanel.text11"));
  set("expLabel", result.exp);
  set("prestigeLabel", result.shengwang);
  set("scoreLabel", before, "/", won && atTop ? score : top, " → ", score, "/", top);
  set("changeLabel", texts(won ? "ChaosResultPanel.text10" : "ChaosResultPanel.text12"));
  set("duanLabel", ChaosTemplateList::getDuanWei(result.duan));
  show("changeLabel", atTop);
  for (auto label : {"duanCaptionLabel", "duanLabel"}) show(label, won && atTop);
  if (won) return;
  at<Label>("winLabel").tint(palette::brightVermilion);
  at<Label>("changeLabel").tint(palette::vermilion);
}
