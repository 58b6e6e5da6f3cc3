#pragma once
#include "engine/base/geometry.h"

class Node;

// What a fight asks of the figure of a fighter. The figure holds an AttackBehaviorList, which plays the fight on it.
class FightFigure {
 public:
  virtual Node& getNode() = 0;  // stands on the map; takes the effects that hang on the figure
  virtual bool getFigureVisible() const = 0;
  virtual Point getBehitPos() const = 0;  // where blows land, in scene pixels
  virtual void playAttack() = 0;
  virtual void cancelAnima() = 0;                     // back to what it does by itself
  virtual void setCharacterOffset(Point offset) = 0;  // of its picture from where it rests, in jumps and shakes; y upward

 protected:
  ~FightFigure() = default;
};
