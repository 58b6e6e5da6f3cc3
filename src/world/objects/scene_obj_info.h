#pragma once
// The data of an object on the map. Server messages change it, and the figure on the screen is drawn from it. A SceneObjList owns all
// objects of one kind. When an object leaves the map, it is disposed of, and weak references to it become nullptr.
#include <cstdint>
#include <string>

#include "core/event.h"
#include "data/static/goods/color_type.h"
#include "engine/base/geometry.h"
#include "engine/base/ref.h"
#include "protocol/scene_obj_type.h"

class SceneObjInfo : public RefCounted, public EventDispatcher {
 public:
  bool isVirsual = false;  // in an arena replay

  explicit SceneObjInfo(SceneObjType::Type type) : type_(type) {}
  SceneObjType::Type getObjType() const { return type_; }
  int64_t getObjId() const { return objId_; }  // unique within its type; pets and child companions have their owner's id
  void setObjId(int64_t id) { objId_ = id; }

  Point getPosition() const { return position_; }        // position of its feet, in scene pixels
  void setScenePos(Point position, bool notify = true);  // dispatches the event sceneinfo_move
  int getDir() const { return dir_; }                    // a DirectType; 0 if it has never turned
  void updateDir(int direction) { dir_ = direction; }
  bool getIsSelect() const { return isSelected_; }
  // Dispatches sceneinfo_target. Only SceneInfo selects an object, as the player's target. Death or leaving the map also deselects it.
  void setIsSelect(bool selected);

  virtual std::string getName() const { return {}; }
  virtual Colour getNameColor() const { return ColorType::COLORWHITE; }
  virtual int getLevel() const { return 0; }
  virtual int getServerId() const { return 0; }
  virtual int getTitleId() const { return -1; }  // 0 or less = no title
  virtual bool canBeSelect() const { return true; }

  virtual void dispose();

 private:
  SceneObjType::Type type_;
  int64_t objId_ = 0;
  Point position_;
  int dir_ = 0;
  bool isSelected_ = false;
};
