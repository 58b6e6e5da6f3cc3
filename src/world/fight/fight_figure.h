#pragma once
#include "engine/base/geometry.h"

class Node;

// Interface through which fight animations control the figure of a fighter. The figure holds an AttackBehaviorList, which plays them.
class FightFigure {
 public:
  virtual Node& getNode() = 0;  // the node on the map; effects attached to the figure are added to it
  virtual bool getFigureVisible() const = 0;
  virtual Point getBehitPos() const = 0;  // where hits land, in scene pixels
  virtual void playAttack() = 0;
  virtual void cancelAnima() = 0;                     // returns to standing or walking
  virtual void setCharacterOffset(Point offset) = 0;  // shifts the picture from its resting position during jumps and shakes; y upward

 protected:
  ~FightFigure() = default;
};
