/*
 * Keeps the server's latest picture of the 3v3 battle and draws it. Each message replaces the
 * whole state in the model, which then dispatches an event, and the follow panel redraws the
 * sides, the team mates and the clock from the model. The result window does not use the model: it
 * works out the score before the battle from the result message alone.
 */
#include "features/arena/chaos_battle.h"

#include "core/events/arena.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/arena/arena_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/career_type.h"
#include "engine/base/find.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/tips/tips_manager.h"

Model<CopyChaosInfo> models::copyChaosInfo;

constexpr int MATE_COUNT = 3;

void CopyChaosInfo::setInfo(const WarInfo3V3& message) {
  // The state is replaced before the event goes out, because the listeners read it from the model.
  battle = message;
  dispatch(GlobalEventType::chaosCopyInfo_update);
}

// Forgets the battle but keeps awardCount, which belongs to the lobby. clearAllData resets both.
void CopyChaosInfo::clear() {
  CopyInfoBase::clear();
  battle = {};
}

ChaosFollowPanel::ChaosFollowPanel() : CopyFollowPanel("chaosFollowPanel") {
  showCaptions();
  for (int row = 1; row <= MATE_COUNT; ++row) {
    // The rows stay hidden until a message has filled them.
    show(formatText("mate%s", row), false);
    onTap(formatText("reportBtn%s", row), [this, row] { reportMate(row); });
  }
  onHelpTap(*this, "helpBtn", "10029");
  // The panel starts listening before it asks for the state, so the answer cannot be missed.
  models::copyChaosInfo->addEventListener(GlobalEventType::chaosCopyInfo_update, &ChaosFollowPanel::followUpdate, this);
  SceneMessageSender::sendGetCopyInfo3V3();
}

void ChaosFollowPanel::showCaptions() {
  setCaptions(*this, {{"campCaptionLabel", "ChaosFollowPanel.text2"},
                      {"blueLabel", Word::blueSide},
                      {"redLabel", Word::redSide},
                      {"blueScoreCaptionLabel", Word::score},
                      {"redScoreCaptionLabel", Word::score},
                      {"blueCrystalCaptionLabel", "ChaosFollowPanel.text5"},
                      {"redCrystalCaptionLabel", "ChaosFollowPanel.text5"}});
  for (int row = 1; row <= MATE_COUNT; ++row) {
    set(formatText("countCaptionLabel%s", row), texts("ChaosFollowPanel.kills"));
    set(formatText("reportBtn%s", row), texts("ChaosFollowPanel.text1"));
  }
}

void ChaosFollowPanel::followUpdate() {
  auto& battle = models::copyChaosInfo->battle;
  bool blue = battle.myCamp == WarInfo3V3::blue;
  set("campLabel", texts(blue ? Word::blueSide : Word::redSide));
  showColour("campLabel", blue ? palette::readable(ColorType::ITEMCOLOR3, palette::ivory) : palette::brightVermilion);
  for (auto& side : battle.sides) {
    // The next line takes any camp that is not blue for red, so a side with another camp would
    // overwrite the red labels.
    if (side.camp != WarInfo3V3::blue && side.camp != WarInfo3V3::red) continue;
    std::string camp = side.camp == WarInfo3V3::blue ? "blue" : "red";
    set(camp + "ScoreLabel", side.score, "/", WarInfo3V3::TOTAL_SCORE);
    set(camp + "CrystalLabel", side.crystals);
  }
  for (int row = 1; row <= MATE_COUNT; ++row) {
    // findNth counts from 1 and gives null past the end. With two mates in the message, row 3 is
    // hidden.
    auto* mate = findNth(battle.mates, row);
    show(formatText("mate%s", row), mate);
    if (mate) showMate(row, *mate);
  }
  // The message holds the moment of the end, so each update sets the clock again from the time
  // that is left.
  setCopyTime(static_cast<double>(secondsUntil(battle.endTime)));
}

void ChaosFollowPanel::showMate(int row, const WarInfo3V3::Mate& mate) {
  showFrame(formatText("headIcon%s", row), CareerType::getHeadPath(mate.career));
  set(formatText("playerName%s", row), mate.nick);
  set(formatText("levelLabel%s", row), mate.level, texts(Word::level));
  set(formatText("countLabel%s", row), mate.count);
  show(formatText("reportBtn%s", row), !isSelf(mate.userId));
  bool atTop = isSelf(mate.userId) && mate.score == allTemplates::chaosTemplateList->getCurMaxScoreByDuan(mate.duan);
  // Updates keep coming during the battle, so the flag limits the tip about the full score to once
  // per panel.
  if (!atTop || hasShowTips_) return;
  hasShowTips_ = true;
  globalManager.tipsManager->sceneWordTip.showText(texts("ChaosFollowPanel.text10"));
}

void ChaosFollowPanel::reportMate(int row) {
  constexpr int64_t MIN_IDLE_SECONDS = 30, REPORT_COOLDOWN_MS = 30'000;
  auto* mate = findNth(models::copyChaosInfo->battle.mates, row);
  if (!mate) return;
  int64_t nowMs = serverMs();
  // This check is in seconds and the next one in milliseconds. A mate last active at second 100
  // cannot be reported at second 120, but can be at 130.
  if (serverTime() - mate->activeAt < MIN_IDLE_SECONDS) return notice().showTip(texts("ChaosFollowPanel.text8"));
  // While reportedAtMs_ is 0, the difference is the whole server time, so the first report passes.
  if (nowMs - reportedAtMs_ < REPORT_COOLDOWN_MS) return notice().showTip(texts("ChaosFollowPanel.text9"));
  // An update can replace the list of mates while the question is open, which would leave the
  // pointer dangling. The user id is therefore copied, and the report goes to the player whose
  // button was tapped.
  auto send = [this, nowMs, userId = mate->userId] {
    SceneMessageSender::sendReport3v3(userId);
    reportedAtMs_ = nowMs;
    notice().showTip(texts("ChaosFollowPanel.text7"));
  };
  Alert::ask(*this, {.text = texts("ChaosFollowPanel.text11"), .onOk = send});
}

ChaosResultPanel::ChaosResultPanel(const ResultInfo3V3& result) : BriefResultPanel("chaosResultPanel", "ChaosResultPanel.text13") {
  bool won = result.sign, atTop = result.type;
  int64_t top = allTemplates::chaosTemplateList->getCurMaxScoreByDuan(result.duan), score = result.score;
  // Works back from the new score. An ordinary win subtracts the points of one win, so if a win
  // gave 10 points, a new score of 30 would show 20 before it. A loss with atTop started from the
  // full score, and any other loss left the score unchanged.
  int64_t previousScore = score;
  if (won && !atTop) previousScore -= ResultInfo3V3::SCORE_PER_WIN;
  if (!won && atTop) previousScore = top;
  setCaptions(*this, {{"titleLabel", "ChaosResultPanel.text1"},
                      {"expCaptionLabel", "ChaosResultPanel.text3"},
                      {"prestigeCaptionLabel", "ChaosResultPanel.text4"},
                      {"scoreCaptionLabel", "ChaosResultPanel.text5"},
                      {"duanCaptionLabel", "ChaosResultPanel.text6"}});
  showFrame("signImg", won ? "arena/succ.png" : "arena/fail.png");
  set("winLabel", texts(won ? "ChaosResultPanel.text9" : "ChaosResultPanel.text11"));
  set("expLabel", result.exp);
  set("prestigeLabel", result.shengwang);
  // A win with atTop moves the maximum, so the score itself stands for the old one: a score of 100
  // with a new maximum of 200 reads "100/100 → 100/200".
  int64_t previousTop = won && atTop ? score : top;
  set("scoreLabel", previousScore, "/", previousTop, " → ", score, "/", top);
  set("changeLabel", texts(won ? "ChaosResultPanel.text10" : "ChaosResultPanel.text12"));
  set("duanLabel", ChaosTemplateList::getDuanWei(result.duan));
  show("changeLabel", atTop);
  for (auto label : {"duanCaptionLabel", "duanLabel"}) show(label, won && atTop);
  // The captions are coloured only after a loss.
  if (won) return;
  showColour("winLabel", palette::brightVermilion);
  showColour("changeLabel", palette::vermilion);
}
