/*
 * Steps through a scripted dialogue by taps. start() turns the script into lines, hides the HUD
 * and shows the first line; a tap on the shade calls nextPanel(), and tick() lets the text appear
 * letter by letter. After the last line, or on the skip button, finish() closes the view and sends
 * the event chosen by the end action. If the map is left or the connection is lost, the view
 * closes without that event.
 */
#include "features/tutorial/guide_npc_talk_view.h"

#include "core/events/guide.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/paths.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/world/npc_template.h"
#include "engine/app/app.h"
#include "engine/app/touches.h"
#include "features/tutorial/tutorial_parts.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/npc/npc_panel_view.h"

namespace {
constexpr int OWN_HERO_SPEAKER = 1;
constexpr int WALK_TO_GUIDE = -1, START_FIGHTING = -98, START_NEXT_ACTION = -99;  // what follows the dialogue
constexpr int GUIDE_NPC_ID = 100301;
constexpr float FINGER_WIDTH = 150;  // kept free of text
constexpr double SECONDS_PER_LINE = 0.33;
}  // namespace

GuideNpcTalkView::GuideNpcTalkView() : View("guideNpcTalk") {
  auto [width, height] = app().windowSize();
  size(width, height);
  auto shade = makeShade();
  shade->name("shade");
  shade->size(width, height);
  shade->touchable(true);
  // A tap goes on to the next line even while the letters of this one are still appearing.
  shade->onTap([this] { nextPanel(); });
  add(*shade, -1);
  auto& box = at<Widget>("box");
  box.size(width, box.size().h);
  auto& words = at<Label>("dialogLabel");
  words.anchor(0, 1);
  words.box(width - words.x() - FINGER_WIDTH, 0);
  at<Widget>("jumpBtn").position(width - 94, height - 72);
  addFinger(*this, {width - 100, 100});
  onTap("jumpBtn", [this] { finish(); });
  bus().addEventListener(GlobalEventType::scene_mapLeft, &GuideNpcTalkView::breakOff, this);
  bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &GuideNpcTalkView::dispose, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &GuideNpcTalkView::dispose, this);
}

void GuideNpcTalkView::start(std::string_view script, int endAction) {
  endAction_ = endAction;
  for (auto& entry : splitString(script, "|")) {
    auto numbers = splitStringToInt(entry, ",");
    // An entry without exactly two numbers becomes a line of zeros, at which nextPanel() pauses:
    // with "1,50|0|2,51", the first tap keeps text 50 and the second shows text 51.
    infoList_.push_back(numbers.size() == 2 ? Line{static_cast<int>(numbers[0]), static_cast<int>(numbers[1])} : Line{});
  }
  layers().updateNpcTalkVisible(false);
  layers().tipContainer->add(*this, TutorialLayer::overlay);
  touches().onWindowChange(*this);
  bus().dispatch(GlobalEventType::trigger_stopMoving);
  nextPanel();
}

// The hero has left the map before the end of the dialogue, for example after a defeat. If the hero has only reached an NPC, whose dialogue
// replaces this one, the story goes on there.
void GuideNpcTalkView::breakOff() {
  dispose();
  // Without this, Tutorial::tick() would find a running step with no dialogue open and count it as
  // finished.
  models::tutorialInfo->interruptLesson();
}

void GuideNpcTalkView::dispose() {
  // Only a view that start() has added has hidden the HUD, and a second disposal must not show it
  // again.
  if (!isDisposed() && parent()) layers().updateNpcTalkVisible(true);
  View::dispose();
}

void GuideNpcTalkView::nextPanel() {
  while (nextLine_ < infoList_.size()) {
    Line line = infoList_[nextLine_];
    ++nextLine_;
    if (line.speaker != 0) return showPanel(line);
    if (line.textId <= 0) return;  // the previous text stays until the next tap
  }
  finish();
}

void GuideNpcTalkView::showPanel(Line line) {
  // A speaker who goes on talking keeps the picture, so that it does not slide in anew.
  // nextPanel() never passes speaker 0, so the first line differs from the initial currentNpc_ and
  // sets the picture.
  if (line.speaker != currentNpc_) changeNpc(line.speaker);
  currentNpc_ = line.speaker;
  text_ = descriptions(std::to_string(line.textId));
  auto& label = at<Label>("dialogLabel");
  label.text(text_);
  // The label holds the full text just long enough to count its wrapped lines. 60 letters on 2
  // lines give 60 / (0.33 * 2), about 91 letters a second. The minimum of 1 prevents a division by
  // zero.
  lettersPerSecond_ = utf8::length(text_) / (SECONDS_PER_LINE * std::max(1, label.lineCount()));
  visibleLetters_ = 0;
  label.text("");
  ticks().addTick(&GuideNpcTalkView::tick, this);
}

// For an id without a template, the name stays empty and the picture is hidden.
void GuideNpcTalkView::changeNpc(int speaker) {
  std::string name;
  std::string head;
  if (speaker == OWN_HERO_SPEAKER) {
    name = selfInfo().nick;
    head = paths::getNpcHead(baseCareer());
  } else if (auto* npc = allTemplates::npcTemplateList->getTemplate(speaker)) {
    name = npc->name;
    head = npcHeadPath(*npc);
  }
  set("nameLabel", name);
  show("npcImage", !head.empty());
  showPicture("npcImage", head, SourceStaticType::clearOneM);
  auto& image = at<Widget>("npcImage");
  // A slide that is still running would compete with the new one for the picture's position.
  image.stopActions();
  image.x(-200);
  image.run(moveTo(0.33f, {40, image.y()}));
}

void GuideNpcTalkView::tick(double seconds) {
  int length = utf8::length(text_), previous = static_cast<int>(visibleLetters_);
  // Fractions of a letter are kept between ticks: at 90 letters a second and 60 ticks a second,
  // the count goes 1.5, 3, 4.5 and the label shows 1, 3, 4 letters. Counting in UTF-8 characters
  // keeps a letter of several bytes whole.
  visibleLetters_ = std::min<double>(length, visibleLetters_ + seconds * lettersPerSecond_);
  if (static_cast<int>(visibleLetters_) != previous) set("dialogLabel", utf8::substring(text_, 0, static_cast<int>(visibleLetters_)));
  if (visibleLetters_ >= length) ticks().removeTick(&GuideNpcTalkView::tick, this);
}

// Disposes of the view first, because another dialogue may follow this one.
void GuideNpcTalkView::finish() {
  dispose();
  if (endAction_ > 0) bus().dispatch(GlobalEventType::trigger_next, endAction_);
  if (endAction_ == WALK_TO_GUIDE) bus().dispatch(GlobalEventType::trigger_walkToNpc, GUIDE_NPC_ID);
  if (endAction_ == START_FIGHTING) bus().dispatch(GlobalEventType::trigger_hangUp, true);
  if (endAction_ == START_NEXT_ACTION) bus().dispatch(GlobalEventType::newly_nextAction);
}
