#pragma once
#include "engine/scene/node.h"

class SceneObjInfo;

// A figure on the map, as the layer that holds it sees it. Its place is that of its feet.
class SceneObjNode : public Node {
 public:
  virtual SceneObjInfo& getObjInfo() const = 0;
  virtual bool getFigureVisible() const = 0;
  virtual bool responseMouse() const = 0;   // a finger can touch it
  virtual Size getContentSize() const = 0;  // of the box that takes the touch; it stands on the feet
  virtual void doMouseClick() = 0;
};
