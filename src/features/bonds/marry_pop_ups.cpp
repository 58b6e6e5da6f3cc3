/*
 * Holds the three steps of a marriage: proposing, answering and divorcing. The proposer picks a
 * friend and a ring, and sendProposal() then checks the obstacles, the ring and the purse before
 * it asks for confirmation and sends. The asked player sees the proposal with the ring and answers
 * through one method, whichever button is used. The panels only send requests; the server's
 * replies are handled elsewhere and reach the player as tips or model updates.
 */
#include "features/bonds/marry_pop_ups.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/marry_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/hero/career_type.h"
#include "features/bonds/marry_ring_tip.h"
#include "hud/copies/team_seats.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/tips/tips_manager.h"

// The partner's seat is created in the initialiser because it is kept as a reference, which has to
// be bound at once. Until a friend is picked it shows a prompt and no portrait.
MarryApplyPanel::MarryApplyPanel() : ProposalPanel("MarryApplyPanel"), partnerSeat_(put<BondSeatView>("seat2")) {
  showArt("bg", "outPic/marryBg.png");
  put<BondSeatView>("seat1").showPlayer(selfInfo().nick, selfInfo().career);
  partnerSeat_.showPlayer(texts("MarryApplyPanel.text3"));
  // A grade without a template row is left out. The other loops over the grades allow for that as
  // well.
  for (int grade = 1; grade <= BondGradeInfo::GRADES; ++grade)
    if (auto* ring = allTemplates::marryTemplateList->getTemplate(grade))
      addOffer(grade, ring->name, ring->iconPath, ring->cost(models::consumenGiftInfo->marryFree));
  showDaily([this] { showPrices(); });
  set("okBtn", texts("MarryApplyPanel.text1"));
  onTap("okBtn", [this] { sendProposal(); });
  // The friends offered are those who were online when the panel was built. One of them may have
  // left since, so findObstacle() asks again before sending.
  onTap("dropDownImg", [this] {
    MarryFriendView::letPlayerPick(*this, onlineFriends_, "MarryApplyPanel.text7", [this](auto& partner) {
      userId_ = partner.userId;
      partnerSeat_.showPlayer(partner.nick, partner.career);
    });
  });
}

// Rewrites just the price areas instead of adding the offers again, so the selected ring stays
// selected.
void MarryApplyPanel::showPrices() {
  for (int grade = 1; grade <= BondGradeInfo::GRADES; ++grade)
    if (auto* ring = allTemplates::marryTemplateList->getTemplate(grade))
      showPrice(*this, formatText("grade%s/priceArea", grade), {PayType::GOLD, ring->cost(models::consumenGiftInfo->marryFree)},
                {.align = Align::Centre});
}

// The order matters: a partner must have been picked and be online before the last check, which
// reads the friend's record without testing it for null.
const char* MarryApplyPanel::findObstacle() const {
  using CareerType::getSexByCareer;
  if (userId_ == 0) return "MarryApplyPanel.text3";
  if (!models::friendList->isOnline(userId_)) return "MarryApplyPanel.text4";
  if (models::marryInfo->isMarried()) return "MarryApplyPanel.text5";
  bool isSameSex = getSexByCareer(models::friendList->getPlayer(userId_)->info->career) == getSexByCareer(selfInfo().career);
  return isSameSex ? "MarryApplyPanel.text6" : nullptr;
}

void MarryApplyPanel::sendProposal() {
  if (auto* obstacleKey = findObstacle()) return notice().showTip(texts(obstacleKey));
  auto* ring = allTemplates::marryTemplateList->getTemplate(grade());
  if (!ring) return;
  // The cost is worked out again at this moment, as marryFree may have changed since the panel
  // opened. The same amount is checked against the purse and named in the question.
  int cost = ring->cost(models::consumenGiftInfo->marryFree);
  if (!purse::check({PayType::GOLD, cost})) return;
  // Runs after the player has confirmed. The message carries the partner and the grade but no
  // price, and the panel closes without waiting for the reply.
  auto propose = [this] {
    BondMessageSender::sendMarry(userId_, grade());
    dispose();
  };
  Alert::ask(*this, {.text = texts("MarryApplyPanel.text8", cost), .onOk = propose});
}

// Keeps its own copy of the proposal, since the answer is sent long after the constructor has
// returned.
MarryAcceptPanel::MarryAcceptPanel(const MarryProposal& proposal) : PopUp("MarryAcceptPanel"), proposal_(proposal) {
  showArt("bg", "outPic/marryBg.png");
  setCaptions(*this,
              {{"titleLabel", "MarryAcceptPanel.text1"}, {"juJueBtn", "MarryAcceptPanel.text2"}, {"acceptBtn", "MarryAcceptPanel.text3"}});
  set("askLabel", proposal.name, texts("MarryAcceptPanel.text4"));
  // The proposer may be absent from the friend list. The name still comes from the proposal, and
  // careerNone takes the place of the career.
  auto proposer = models::friendList->getPlayer(proposal.userId);
  put<BondSeatView>("seat1").showPlayer(selfInfo().nick, selfInfo().career);
  put<BondSeatView>("seat2").showPlayer(proposal.name, proposer ? proposer->info->career : CareerType::careerNone);
  if (auto* ring = allTemplates::marryTemplateList->getTemplate(proposal.grade)) {
    showArt("ringImg", "outPic/" + ring->iconPath);
    onTap("ringImg", [ring] { globalManager.tipsManager->open<MarryRingTip>(*ring); });
  }
  // Closing the window counts as a refusal, so the proposal does not stay unanswered.
  for (auto* button : {"juJueBtn", "closeBtn"}) onTap(button, [this] { sendAnswer(false); });
  onTap("acceptBtn", [this] { sendAnswer(true); });
}

void MarryAcceptPanel::sendAnswer(bool accept) {
  BondMessageSender::repleyMarry({accept, proposal_.grade, proposal_.userId});
  dispose();
  // After accepting, the open window is closed too, except when TeamSeats reports friends.
  if (accept && !TeamSeats::hasFriends()) globalManager.uiPanelContainer->close();
}

MarryBreakPanel::MarryBreakPanel()
    : BreakPanel({.title = texts("MarryBreakPanel.text1"),
                  .names = texts("MarryBreakPanel.text8", models::marryInfo->marryName),
                  .lines = {texts("MarryBreakPanel.text2"), texts("MarryBreakPanel.text3"), texts("MarryBreakPanel.text4"),
                            texts("MarryBreakPanel.text5")},
                  .accept = texts("MarryBreakPanel.text6"),
                  .refuse = texts("MarryBreakPanel.text7")}) {
  // The refusal is already handled by BreakPanel. This sends the divorce and closes without
  // waiting for the reply.
  onTap("acceptBtn", [this] {
    BondMessageSender::divorceMarry();
    dispose();
  });
}
