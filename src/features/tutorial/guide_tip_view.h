#pragma once
// Points at what the player should tap, with a speech bubble, a tapping finger, or both. Positions are measured from the window's top left.
#include "engine/scene/widget.h"

struct NewlyGuildTemplateInfo;
struct TriggerInfo;

class GuideTipView : public Owner {
 public:
  GuideTipView();
  void showByTemplate(const NewlyGuildTemplateInfo& step, Rect target);
  void showByParam(const TriggerInfo& trigger);  // its parameters: x, y, the kind of pointer, and a number to show as text
  void hide();

 private:
  void showPop(Point at, int kind, std::string_view text);
  void showFinger(Rect target);
  void showPopAndFinger(Rect target, int kind, std::string_view text);
  void addHand(Rect target);
  void hideWhileNpcSpeaks(bool npcSpeaks);
  void createContainer(Point at);
  WeakRef<Widget> container_;
  bool isVisible_ = true;
};
