#pragma once
// A scripted dialogue in the world, shown instead of the HUD: the speaker's head and one text at a time. The script has the form
// "speaker,textId|speaker,textId". Speaker 1 is the player's own hero, any other the id of an NPC.
#include "ui/kit/view.h"

class GuideNpcTalkView : public View {
 public:
  GuideNpcTalkView();
  // `endAction` follows the dialogue: above 0, this tutorial step counts as finished; 0 = nothing; below 0, an action that finish() knows.
  void start(std::string_view script, int endAction);
  void dispose() override;  // closes the dialogue without `endAction`

 private:
  struct Line {
    int speaker = 0, textId = 0;
  };
  void nextPanel();
  void showPanel(Line line);
  void changeNpc(int speaker);
  void tick(double seconds);
  void finish();
  void breakOff();

  std::vector<Line> infoList_;
  size_t nextLine_ = 0;
  int currentNpc_ = 0, endAction_ = 0;
  std::string text_;
  double visibleLetters_ = 0, lettersPerSecond_ = 0;
};
