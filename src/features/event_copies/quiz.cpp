/*
 * Shows the quiz, where the two answers are areas to the left and right on the map. Questions and
 * standings are stored in models::copyDTInfo, whose events redraw the panel, while the final
 * rewards open a result window directly. Tapping an answer sends nothing to the server; it makes
 * the player walk to that side. The marker follows the player's position, not the tap.
 */
#include "features/event_copies/quiz.h"

#include "core/events/event_copies.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/markup.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/effect_template.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "features/event_copies/event_records.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/chat_line.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
constexpr float ANSWER_BORDER_X = 1000;  // on the map
// Both points are 500 away from the border, one on each side.
constexpr Point LEFT_ANSWER{500, 820}, RIGHT_ANSWER{1500, 820};

// The player's own name is coloured and not a link. It is escaped because it goes straight into
// markup, where brackets in a nick could be read as tags. For others, playerLink needs a player
// object, so a temporary one is filled from the record.
std::string leaderName(const LinkRecord& leader) {
  if (isSelf(leader.userId)) return "[0xffd17a]" + escapeMarkup(leader.nick) + "[-]";
  auto player = make<BasePlayerInfo>();
  player->userId = leader.userId;
  player->serverId = leader.serverId;
  player->nick = leader.nick;
  player->career = leader.career;
  return playerLink(*player);
}

void showQuizResult(const AnswerQuit& won) {
  CopyCompletePanel::open({.captions = {"CopyDTCompletePanel.text1", "CopyDTCompletePanel.text2", "CopyDTCompletePanel.text3"},
                           .exp = won.exp,
                           .copper = won.copper});
}
}  // namespace

// The order matters towards the end: first the listeners, then the state that is already known,
// then the request for the standing.
CopyDTFollowPanel::CopyDTFollowPanel() : CopyFollowPanel("copyFollowView5"), clock_(at<Label>("clockLabel"), CountDownLabel::Seconds) {
  using namespace GlobalEventType;
  set("rankCaption", texts("CopyDTFollowPanel.text1"));
  for (auto* caption : {"countCaption1", "countCaption2"}) set(caption, texts("CopyDTFollowPanel.text2"));
  set("expCaption", texts("CopyDTFollowPanel.text3"));
  set("questionLabel", texts("CopyDTFollowPanel.text4"));
  showArt("background", "outPic/dtpanel.png");
  // Placed relative to the middle of the window: at a width of 1280, x is 440.
  at<Widget>("answerPanel").position(app().windowSize().w / 2 - 200, -200);
  layers().lowerRow.holdBackNews(at<Widget>("answerPanel"));
  // The handler copies the position, because the list of pairs is gone once the loop ends.
  for (auto [area, answerPosition] : {std::pair{"leftArea", LEFT_ANSWER}, {"rightArea", RIGHT_ANSWER}})
    onTap(area, [answerPosition] { globalManager.sceneModule->walkTester.walkToPoint(answerPosition); });
  showEventTime({ActivityIconList::DATI, ActivityIconList::DATI2});
  copy().addEventListener(playerInfo_datiCopyTiMu, &CopyDTFollowPanel::updateTimu, this);
  copy().addEventListener(playerInfo_datiCopyUpdate, &CopyDTFollowPanel::updateInfo, this);
  copy().addEventListener(playerInfo_datiShowRight, &CopyDTFollowPanel::showResult, this);
  if (selfOnMap()) selfOnMap()->addEventListener(sceneinfo_move, &CopyDTFollowPanel::moveHandler, this);
  // A question that came before this panel was built has already sent its event, so it is read
  // from the record.
  if (!models::copyDTInfo->timuC.empty()) updateTimu();
  // Sets the marker for the current position instead of waiting for the first move.
  moveHandler();
  SceneMessageSender::sendAnswerInfo();
}

void CopyDTFollowPanel::updateTimu() {
  constexpr int MAX_ANSWER_SECONDS = 20;
  auto& quiz = *models::copyDTInfo;
  // Keeps the time from the server within 0 to 20 seconds: 35 becomes 20 and -3 becomes 0.
  int seconds = std::clamp(quiz.timeC, 0, MAX_ANSWER_SECONDS);
  // Without a question the label keeps its text, which at first is the one set in the constructor.
  if (!quiz.timuC.empty()) set("questionLabel", quiz.timuC);
  set("clockLabel", seconds);
  clock_.start(seconds);
}

void CopyDTFollowPanel::updateInfo() {
  auto& standing = models::copyDTInfo->standing;
  set("amountLabel", standing.amount);
  set("expLabel", standing.exp);
  // Goes through the places and not the leaders, so a place that has no leader any more is
  // emptied.
  for (int rank = 1; rank <= AnswerInfo::LEADER_COUNT; ++rank) {
    auto* leader = findNth(standing.leaders, rank);
    showRichText(formatText("player%s", rank), leader ? leaderName(leader->player) : "", palette::ivory);
    set(formatText("countLabel%s", rank), leader ? std::to_string(leader->amount) : "");
  }
}

// The effect is played on a layer of its own, not inside this panel, and centred in the window. If
// no effect is returned, there is nothing to place.
void CopyDTFollowPanel::showResult(bool isRight) {
  constexpr int ABOVE_ALL = 10;
  if (auto effect =
          playEffectOn(*layers().fixUIContainer, isRight ? EffectTemplateList::answerRight : EffectTemplateList::answerWrong, ABOVE_ALL))
    effect->position(app().windowSize().w / 2, app().windowSize().h / 2);
}

void CopyDTFollowPanel::moveHandler() {
  // A player without an object on the map is treated as standing on the border, which favours
  // neither answer, so the marker stays where it is.
  float x = selfOnMap() ? selfOnMap()->getPosition().x : ANSWER_BORDER_X;
  if (x == ANSWER_BORDER_X) return;
  auto& marker = at<Widget>("marker");
  // The effect starts the first time the player is on one side. Later moves only shift the marker.
  if (!hasMarkerEffect_) playEffectOn(marker, EffectTemplateList::datiEffect);
  hasMarkerEffect_ = true;
  // An x of 999 puts the marker at 118, and an x of 1001 puts it at 288.
  marker.x(x < ANSWER_BORDER_X ? 118.f : 288.f);
}

void addQuiz() {
  using namespace MessageType;
  auto& server = serverSocket();
  server.on(ANSWER_INFO, [](auto& message) { models::copyDTInfo->update(message); });
  server.on(ANSWER_TOPIC, [](auto& question) { models::copyDTInfo->timu(question); });
  // The result is not stored: the record just passes it on to the panel that listens to it. Any
  // value above 0 counts as right.
  server.on(ANSWER_RESULT,
            [](auto& answer) { models::copyDTInfo->dispatch(GlobalEventType::playerInfo_datiShowRight, answer.isRight > 0); });
  server.on(ANSWER_FAILCOUNT, [](auto& wrong) { notice().showTip(texts("AnswerMessageHandler.text1", wrong.count)); });
  server.on(ANSWER_QUIT, showQuizResult);
  copyPanels().add<CopyDTFollowPanel>(CopyId::DATI);
}
