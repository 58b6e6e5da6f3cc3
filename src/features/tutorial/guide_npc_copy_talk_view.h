#pragma once
// A dialogue in a new player's dungeon, between black bars. Its speech bubbles follow each other without a touch, and auto-fight begins
// after the last one. The script has the form "textId,x,y,direction,ticks|...". If x and y are 0, the bubble is placed at the speaker.
#include "engine/scene/widget.h"
#include "features/tutorial/speech_bubble.h"
#include "features/tutorial/tutorial_parts.h"

class GuideNpcCopyTalkView : public Layer {
 public:
  GuideNpcCopyTalkView();
  void start(std::string_view script);
  void showAward(CompanionKind::Kind kind);  // shows the companion that the player will get in the dungeon
  void dispose() override;                   // does not start the fight

 private:
  struct Bubble {
    int64_t textId = 0;
    Point position;
    int64_t direction = 0, ticks = 0;
  };
  void nextPanel();
  void followSpeaker();
  void tick();
  void finish();
  void startFight();

  std::vector<Bubble> infoList_;
  size_t nextBubble_ = 0;
  int64_t ticksLeft_ = 0;
  bool isAtSpeaker_ = false;
  SpeechBubble::Side side_{true, true};
  WeakRef<Node> bubble_, gift_;
};
