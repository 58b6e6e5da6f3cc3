#pragma once
// A scripted dialogue in the world, shown instead of the HUD: the speaker's head and one text at a time. The script has the form
// "speaker,textId|speaker,textId". Speaker 1 is the player's own hero, any other the id of an NPC.
#include "ui/kit/view.h"

class GuideNpcTalkView : public View {
 public:
  GuideNpcTalkView();
  void start(std::string_view script, int endAction);  // `endAction`: what follows; above 0, the step that trigger_next starts; 0 = nothing
  void dispose() override;                             // closes the dialogue, and nothing follows

 private:
  struct Line {
    int speaker = 0, textId = 0;
  };
  void nextPanel();
  void showPanel(Line line);
  void changeNpc(int speaker);
  void tick(double seconds);
  void finish();

  std::vector<Line> infoList_;
  size_t next_ = 0;
  int currentNpc_ = 0, endAction_ = 0;
  std::string words_;
  double uncovered_ = 0, lettersASecond_ = 0;
};
