/*
 * Draws the card game from the hand in models::doubleElevenInfo. updateView runs on each update
 * event and chooses between the preview of all prizes and the hand with its turned cards, using
 * isPreview_ and the number of flips left. A tap on a card either ends the preview or sends a
 * flip. The prize of a flip is drawn only when the model changes, and answerTimeout_ handles a
 * flip that gets no answer.
 */
#include "features/festival/card_flip.h"

#include <algorithm>

#include "core/events/festival.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/goods/rewards.h"
#include "data/model/server_clock.h"
#include "data/static/activities/festival_template.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "engine/base/text.h"
#include "features/festival/double_eleven_info.h"
#include "protocol/festival.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/captions.h"

DoubleElevenFour::DoubleElevenFour() : View("DoubleElevenFour") {
  setCaptions(*this, {{"startBtn", "DoubleElevenFour.text4"},
                      {"hintLabel", "DoubleElevenFour.text5"},
                      {"timeCaption", "DoubleElevenFour.text6"},
                      {"priceLabel", "DoubleElevenFour.text7"}});
  for (int cardNumber = 1; cardNumber <= CardHand::CARD_COUNT; ++cardNumber) {
    showArt(formatText("back%s", cardNumber), "outPic/TreasureCard2.png");
    onTap(formatText("back%s", cardNumber), [this, cardNumber] { flipCard(cardNumber); }, Click::Silent);
  }
  onTap("startBtn", [this] { startGame(); });
  bus().addEventListener(GlobalEventType::playerInfo_doubleFourInforUpdate, &DoubleElevenFour::updateView, this);
  CommonMessageAdder::doubleElevenFourInfor();
}

// A new end time means new cards, and a different number of turned cards means that a flip was
// answered. Either one stops the timeout; an update with neither leaves it running. Both values
// are stored at once, so that the call from startGame does not see the same cards as new and bring
// the preview back.
void DoubleElevenFour::updateView() {
  constexpr int NEW_CARDS_DELAY_SECONDS = 3;
  auto& hand = models::doubleElevenInfo->hand;
  bool hasNewCards = handEndsAt_ != hand.endTimes, hasNewFlip = turnedCount_ != hand.itemList.size();
  if (hasNewCards || hasNewFlip) answerTimeout_.stop();
  handEndsAt_ = hand.endTimes;
  turnedCount_ = hand.itemList.size();
  set("flipsLabel", texts("DoubleElevenFour.text1", hand.restTimes));
  // Runs 3 seconds past the end of the hand before asking for the new one. With 10 seconds left,
  // it starts at 13.
  timeLeft_.showAndStart(secondsUntil(hand.endTimes) + NEW_CARDS_DELAY_SECONDS, [this] {
    isPreview_ = true;  // so that a tap does not pay for a new card before the player has seen the prizes
    CommonMessageAdder::doubleElevenFourInfor();
  });
  bool isUntouched = hand.restTimes >= CardHand::MAX_FLIPS;
  // New cards can only switch the preview on here; startGame switches it off.
  isPreview_ |= hasNewCards;
  showUsable("startBtn", isUntouched && isPreview_);
  show("hintLabel", isUntouched && !isPreview_);
  if (isUntouched && isPreview_) showPreview();
  else showHand();
}

// The backs of the cards are invisible, but still receive the touch that starts the game.
void DoubleElevenFour::showPreview() {
  auto* row = allTemplates::doubleElevenFourTemplateList->getCurTemplate(serverTime());
  if (!row) return;
  auto& prizes = row->itemList;
  // Stops at the shorter of the prize list and the cards, so surplus prizes never ask for a widget
  // that does not exist.
  for (size_t i = 0; i < std::min<size_t>(prizes.size(), CardHand::CARD_COUNT); ++i) {
    auto& back = at<Widget>(formatText("back%s", i + 1));
    back.enabled(true);
    back.visible(false);
    showReward(*this, formatText("cell%s", i + 1), {prizes[i].templateId, prizes[i].count});
  }
}

// Cards are matched by position, so the order of the turned list does not matter. If only position
// 5 is turned, cell5 shows its prize and back5 takes no more touches, while the other cells lose
// whatever the preview put there.
void DoubleElevenFour::showHand() {
  auto& turned = models::doubleElevenInfo->hand.itemList;
  for (int cardNumber = 1; cardNumber <= CardHand::CARD_COUNT; ++cardNumber) {
    auto* card = findBy(turned, cardNumber, &CardHand::Card::position);
    auto& back = at<Widget>(formatText("back%s", cardNumber));
    back.visible(true);
    back.enabled(!card);
    if (!card) clearArea(at<Widget>(formatText("cell%s", cardNumber)));
    else showReward(*this, formatText("cell%s", cardNumber), {card->templateId, card->count});
  }
}

void DoubleElevenFour::startGame() {
  isPreview_ = false;
  updateView();
}

void DoubleElevenFour::flipCard(int cardNumber) {
  constexpr int ANSWER_TIMEOUT_SECONDS = 3;
  // Comes before the checks of flips and gold, because this tap costs nothing.
  if (isPreview_) return startGame();
  if (models::doubleElevenInfo->hand.restTimes <= 0) return notice().showTip(texts("DoubleElevenFour.text3"));
  if (!purse::check({PayType::GOLD, CardHand::GOLD_PER_FLIP})) return;
  // If the request is not sent, the card stays as it is and no timeout starts.
  if (!CommonMessageAdder::doubleElevenOpenCard(cardNumber)) return;
  show(formatText("back%s", cardNumber), false);
  playEffectOn(at<Widget>(formatText("card%s", cardNumber)), EffectTemplateList::cardFlip, 1);
  answerTimeout_.start(ANSWER_TIMEOUT_SECONDS, [](int) {}, [this] { requestHandAgain(); });
}

// The server does not answer a refused flip, so the current state is requested.
void DoubleElevenFour::requestHandAgain() {
  // Brings back the card hidden by flipCard at once, from the model, without waiting for the
  // answer.
  showHand();
  CommonMessageAdder::doubleElevenFourInfor();
}
