/*
 * Draws one slot and sends the player's actions on it to the server. What it shows follows from
 * two sources: the box that BoxInfo reports and, if there is none, the box chosen locally. state()
 * derives the situation from them on each call, so it is stored nowhere. Server updates and
 * choices redraw the whole slot, while the tick mostly refreshes just the time. Sending a request
 * changes nothing here; the view waits for the server's update.
 */
#include "features/boxes/box_slot_view.h"

#include <algorithm>
#include <utility>

#include "core/events/boxes.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/goods/purse.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/find.h"
#include "engine/scene/sprite.h"
#include "features/boxes/box_info.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/prices/price_view.h"

namespace {
constexpr int MIN_BOX_QUALITY = 2, MAX_BOX_QUALITY = 5;
constexpr int COUNTING_EFFECTS[] = {92, 91, 90, 89};  // for boxes of the qualities 2 to 5
constexpr int BUTTON_EFFECT = 23, READY_EFFECT = 87, SPARKLE_EFFECT = 88;
constexpr int SPARKLING_BOX_IDS[] = {158003, 158006, 158009}, SPARKLING_WHEN_READY_ID = 158001;

// An unknown template counts as quality 0 and is clamped to 2, so the result always fits as an
// index into COUNTING_EFFECTS.
int boxQuality(int templateId) {
  auto* box = allTemplates::goodsTemplateList->getTemplate(templateId);
  return std::clamp(box ? box->quality : 0, MIN_BOX_QUALITY, MAX_BOX_QUALITY);
}
}  // namespace

std::string boxPicture(int templateId) { return paths::getUISource(formatText("outPic/box_icon%s.png", boxQuality(templateId))); }

BoxSlotView::BoxSlotView(int slotNumber, std::function<void()> onChoiceDropped)
    : View("boxSlot"), slotNumber_(slotNumber), onChoiceDropped_(std::move(onChoiceDropped)) {
  set("tip_label", texts("BoxPanel.text11"));
  set("down_label", texts("BoxPanel.text10"));
  onTap("open_btn", [this] { onTapButton(); });
  onTap("item_icon", [this] { clearChoice(); });
  models::boxInfo->addEventListener(GlobalEventType::playerInfo_boxInfo, &BoxSlotView::boxInfoUpdate, this);
  ticks().addTick(&BoxSlotView::tick, this);
  update();
}

// A box from the server takes precedence over a local choice. With time left it is Counting,
// otherwise Ready.
BoxSlotView::State BoxSlotView::state() const {
  if (!models::boxInfo->getInfo(slotNumber_)) return chosenBox_ ? State::Chosen : State::Empty;
  return models::boxInfo->getSecondsLeft(slotNumber_) > 0 ? State::Counting : State::Ready;
}

// Does not call onChoiceDropped_: BoxPanel sets choices itself and redraws the store afterwards.
void BoxSlotView::setChosenBox(const Ref<GoodsInfo>& box) {
  chosenBox_ = box;
  update();
}

void BoxSlotView::clearChoice() {
  if (!chosenBox_) return;
  setChosenBox(nullptr);
  // Comes after the choice is gone, because the callback redraws the store from the current
  // choices.
  onChoiceDropped_();
}

void BoxSlotView::boxInfoUpdate() {
  auto* box = models::boxInfo->getInfo(slotNumber_);
  if (box) clearChoice();
  // The whole box is compared, so the question also closes when a different box now lies in the
  // slot.
  if (openEarlyQuestion_ && !(box && *box == questionedBox_))
    openEarlyQuestion_->dispose();  // an earlier request has opened the box while the question was shown
  update();
}

void BoxSlotView::update() {
  State currentState = state();
  auto* box = models::boxInfo->getInfo(slotNumber_);
  int chosenId = chosenBox_ ? chosenBox_->getTemplateId() : 0;
  int templateId = box ? box->itemTemplateId : chosenId;
  if (currentState != State::Empty) showPicture("item_icon", boxPicture(templateId));
  show("item_icon", currentState == State::Chosen || currentState == State::Ready);
  show("tip_label", currentState == State::Empty);
  show("down_label", currentState == State::Chosen);
  show("label_bg", currentState == State::Counting);
  const char* captionKey = "BoxPanel.text6";
  if (currentState == State::Ready) captionKey = "BoxPanel.text7";
  if (currentState == State::Counting) captionKey = "BoxPanel.text8";
  set("open_btn", texts(captionKey));
  showUsable("open_btn", currentState != State::Empty);
  if (currentState != State::Empty)
    showFrame("open_btn", currentState == State::Counting ? "btn/ui_tabBtn1_4.png" : "btn/ui_tabBtn1_3.png");
  showTime();
  showEffects(templateId);
}

void BoxSlotView::showTime() {
  // Remembers what is on screen, so tick() can tell whether the time has changed.
  shownSeconds_ = models::boxInfo->getSecondsLeft(slotNumber_);
  showPrice(*this, "label_bg", {PayType::GOLD, BoxFetchRequest::getGoldBySec(shownSeconds_)}, {.align = Align::Centre});
  showColour("time_label", state() == State::Ready ? palette::jade : palette::ink);
  switch (state()) {
    case State::Empty: return set("time_label", "");
    case State::Chosen: return set("time_label", texts("BoxPanel.text5"));
    case State::Ready: return set("time_label", texts("BoxPanel.text4"));
    case State::Counting: return set("time_label", texts(Word::timeLeftColon), models::systemDateInfo->secondsToDateString(shownSeconds_));
  }
}

void BoxSlotView::showEffects(int templateId) {
  // Old effects go first, or each update would add another layer. An entry can be null, hence the
  // test.
  for (auto& effect : effects_)
    if (effect) effect->dispose();
  effects_.clear();
  auto play = [this](std::string_view widgetName, int id, int z) {
    return effects_.emplace_back(playEffectOn(at<Widget>(widgetName), id, z));
  };
  State currentState = state();
  // Quality 4 gives index 4 - 2 = 2, which is effect 90.
  if (currentState == State::Counting) play("item_bg", COUNTING_EFFECTS[boxQuality(templateId) - MIN_BOX_QUALITY], 0);
  if (currentState == State::Ready) {
    play("item_icon", READY_EFFECT, -1);
    if (auto glow = play("open_btn", BUTTON_EFFECT, -1)) glow->scale(1.5f, 2.1f);
  }
  // Box 158003 sparkles while counting and when ready, 158001 only when ready; a chosen box does
  // not sparkle.
  bool sparkles = contains(SPARKLING_BOX_IDS, templateId) || (currentState == State::Ready && templateId == SPARKLING_WHEN_READY_ID);
  if (sparkles && currentState != State::Chosen) play("item_bg", SPARKLE_EFFECT, 1);
}

void BoxSlotView::tick() {
  int64_t seconds = models::boxInfo->getSecondsLeft(slotNumber_);
  if (seconds == shownSeconds_) return;
  // From 5 to 4 only the time and the price change. From 1 to 0, or from 0 upwards, the state
  // changes too, so button, icon and effects need a full update.
  if (seconds > 0 && shownSeconds_ > 0) showTime();
  else update();
}

void BoxSlotView::sendChosenBox() {
  // The tutorial calls this without checking the state, so a slot with nothing chosen must send
  // nothing.
  if (state() == State::Chosen) BoxMessageSender::sendBoxMove(slotNumber_, chosenBox_->goodsId);
}

void BoxSlotView::onTapButton() {
  if (state() == State::Counting) askToOpenEarly();
  else if (state() == State::Ready) BoxMessageSender::sendBoxFetch(slotNumber_, false);
  else sendChosenBox();
}

void BoxSlotView::askToOpenEarly() {
  int64_t price = BoxFetchRequest::getGoldBySec(models::boxInfo->getSecondsLeft(slotNumber_));
  if (!purse::check({PayType::GOLD, price})) return;
  // The box exists, because this is reached only while counting. A copy is kept, since each server
  // update rebuilds the list.
  questionedBox_ = *models::boxInfo->getInfo(slotNumber_);
  // Opens the box for free if its time has run out before the player answers the question.
  auto open = [this] { BoxMessageSender::sendBoxFetch(slotNumber_, state() == State::Counting); };
  openEarlyQuestion_ = Alert::ask(*this, {.text = texts("BoxPanel.text1") + std::to_string(price) + texts("BoxPanel.text2"), .onOk = open});
}
