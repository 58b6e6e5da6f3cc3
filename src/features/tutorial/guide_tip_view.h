#pragma once
// Points at what the player should tap, with a speech bubble, a tapping finger, or both. Positions are measured from the window's top left.
#include "engine/scene/widget.h"

struct NewlyGuildTemplateInfo;
struct TriggerInfo;

class GuideTipView : public Owner {
 public:
  GuideTipView();
  void showByTemplate(const NewlyGuildTemplateInfo& step, Rect target);
  void showByParam(const TriggerInfo& trigger);  // the trigger's parameters: x, y, the kind of pointer, and a number to show as text
  void hide();

 private:
  void showPop(Point at, int direction, std::string_view text);
  void showFinger(Point at);
  void showPopAndFinger(Point at, int direction, std::string_view text);
  void makeRoomForNpc(bool speaks);
  void begin(Point at);
  WeakRef<Widget> container_;
  bool visible_ = true;
};
