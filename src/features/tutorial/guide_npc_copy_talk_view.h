#pragma once
// A scene in a newcomer's copy: between black bars, bubbles follow each other by themselves. Auto-fight begins when it is over.
// A script is a description "text,x,y,direction,ticks|...".
#include "engine/scene/widget.h"
#include "features/tutorial/speech_bubble.h"

class GuideNpcCopyTalkView : public Layer {
 public:
  GuideNpcCopyTalkView();
  void start(std::string_view script);
  void showAward(int giftKind);  // what the copy will bring
  void dispose() override;       // without the fight

 private:
  void nextPanel();
  void followSpeaker();
  void tick();
  void finish();

  std::vector<std::vector<int64_t>> infoList_;
  size_t next_ = 0;
  int64_t ticksLeft_ = 0;
  bool atSpeaker_ = false;  // no place is given
  SpeechBubble::Side side_{true, true};
  WeakRef<Node> bubble_, award_;
};
