#pragma once
#include "engine/scene/node.h"

class SceneObjInfo;

// A figure on the map, as seen by the layer that contains it. Its position is that of its feet.
class SceneObjNode : public Node {
 public:
  virtual SceneObjInfo& getObjInfo() const = 0;
  virtual bool getFigureVisible() const = 0;
  virtual bool responseMouse() const = 0;   // whether it reacts to touches
  virtual Size getContentSize() const = 0;  // size of the touch area, which extends upward from the feet
  virtual void doMouseClick() = 0;
};
