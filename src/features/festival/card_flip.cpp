#include "features/festival/card_flip.h"

#include <algorithm>

#include "core/events/activity.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "data/model/goods/rewards.h"
#include "data/model/server_clock.h"
#include "data/static/activities/activity_period.h"
#include "data/static/activities/festival_template.h"
#include "engine/base/text.h"
#include "engine/scene/sprite.h"
#include "features/festival/double_eleven_info.h"
#include "protocol/festival.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/captions.h"

DoubleElevenFour::DoubleElevenFour() : View("DoubleElevenFour") {
  setCaptions(*this, {{"startBtn", "DoubleElevenFour.text4"},
                      {"hintLabel", "DoubleElevenFour.text5"},
                      {"timeCaption", "DoubleElevenFour.text6"},
                      {"priceLabel", "DoubleElevenFour.text7"}});
  for (int position = 1; position <= CardHand::CARDS; ++position) {
    picture(filled("back%s", position), paths::getUISource("outPic/TreasureCard2.png"));
    onTap(filled("back%s", position), [this, position] { touchCard(position); }, Click::Silent);
  }
  onTap("startBtn", [this] { start(); });
  bus().addEventListener(GlobalEventType::playerInfo_doubleFourInforUpdate, &DoubleElevenFour::updateView, this);
  CommonMessageAdder::doubleElevenFourInfor();
}

void DoubleElevenFour::updateView() {
  constexpr int GRACE = 3;  // seconds after the end time in which the server deals new cards
  auto& hand = models::doubleElevenInfo->hand;
  bool dealt = std::exchange(lastsTo_, hand.endTimes) != hand.endTimes;
  // Only a change of the cards or of the end time counts as an answer to the flip.
  if (std::exchange(turned_, hand.itemList.size()) != hand.itemList.size() || dealt) unanswered_.stop();
  set("flipsLabel", texts("DoubleElevenFour.text1", hand.restTimes));
  left_.startShown(hand.endTimes - serverSeconds() + GRACE, [] { CommonMessageAdder::doubleElevenFourInfor(); });
  bool untouched = hand.restTimes >= CardHand::FLIPS;
  preview_ |= dealt;
  setUsable(at<Button>("startBtn"), untouched && preview_);
  show("hintLabel", untouched && !preview_);
  if (untouched && preview_) showPreview();
  else showHand();
}

// The backs of the cards are invisible, but still receive the touch that starts the game.
void DoubleElevenFour::showPreview() {
  auto* row = allTemplates::doubleElevenFourTemplateList->getCurTemplate(serverSeconds());
  if (!row) return;
  Rewards prizes = row->itemList;
  for (size_t i = 0; i < std::min<size_t>(prizes.size(), CardHand::CARDS); ++i) {
    auto& back = at<Widget>(filled("back%s", i + 1));
    back.enabled(true);
    back.visible(false);
    showReward(*this, filled("cell%s", i + 1), prizes[i]);
  }
}

void DoubleElevenFour::showHand() {
  auto& turned = models::doubleElevenInfo->hand.itemList;
  for (int position = 1; position <= CardHand::CARDS; ++position) {
    auto card = std::ranges::find(turned, position, &CardHand::Card::position);
    auto& back = at<Widget>(filled("back%s", position));
    back.visible(true);
    back.enabled(card == turned.end());
    if (card == turned.end()) emptied(at<Widget>(filled("cell%s", position)));
    else showReward(*this, filled("cell%s", position), {card->goodsId, card->count});
  }
}

void DoubleElevenFour::start() {
  preview_ = false;
  updateView();
}

void DoubleElevenFour::touchCard(int position) {
  constexpr int FLIP_EFFECT = 103, ANSWER_SECONDS = 3;
  if (preview_) return start();
  if (models::doubleElevenInfo->hand.restTimes <= 0) return notice().tip(texts("DoubleElevenFour.text3"));
  if (!purse::check({PayType::GOLD, CardHand::FLIP_GOLD})) return;
  if (!CommonMessageAdder::doubleElevenOpenCard(position)) return;
  show(filled("back%s", position), false);
  playEffectOn(at<Widget>(filled("card%s", position)), FLIP_EFFECT, 1);
  unanswered_.start(ANSWER_SECONDS, [](int) {}, [this] { askAgain(); });
}

// The server does not answer a refused flip, so the current state is requested.
void DoubleElevenFour::askAgain() {
  showHand();
  CommonMessageAdder::doubleElevenFourInfor();
}
