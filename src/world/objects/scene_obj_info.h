#pragma once
// What is known of everything on the map. Messages change these records, figures are drawn from them, lists own them.
// A record that has left the map is disposed of: weak references to it read as none.
#include <cstdint>
#include <string>

#include "core/event.h"
#include "data/static/goods/color_type.h"
#include "data/static/world/scene_obj_type.h"
#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class SceneObjInfo : public RefCounted, public EventDispatcher {
 public:
  bool isVirsual = false;  // a fighter of an arena replay

  explicit SceneObjInfo(int type) : type_(type) {}
  int getObjType() const { return type_; }     // a SceneObjType
  int64_t getObjId() const { return objId_; }  // unique within its kind; pets and children have that of their owner
  void setObjId(int64_t id) { objId_ = id; }

  Point getPosition() const { return position_; }     // of its feet, in scene pixels
  void setScenePos(Point place, bool notify = true);  // raises sceneinfo_move
  int getDir() const { return dir_; }                 // a DirectType; 0: never turned
  void updateDir(int direction) { dir_ = direction; }
  bool getIsSelect() const { return isSelect_; }
  void setIsSelect(bool selected);  // raises sceneinfo_target. SceneInfo chooses; who falls or leaves ends it

  virtual std::string getName() const { return {}; }
  virtual Colour getNameColor() const { return ColorType::COLORWHITE; }
  virtual int getLevel() const { return 0; }
  virtual int getServerId() const { return 0; }
  virtual int getTitleId() const { return -1; }  // 0 or less: none
  virtual bool canBeSelect() const { return true; }

  virtual void dispose();

 private:
  int type_;
  int64_t objId_ = 0;
  Point position_;
  int dir_ = 0;
  bool isSelect_ = false;
};
