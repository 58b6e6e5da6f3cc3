#pragma once
// The ground, the camera over it, and the fingers on it.
#include "engine/widget.h"
#include "world/map/lib_map_list.h"
#include "world/map/lib_map_viewport.h"
#include "world/map/lib_scene_obj_controller.h"

class MapController : public Owner {
 public:
  MapController();
  LibSceneObjController& getSoController() { return figures_; }
  void setMapSize(float w, float h) { viewport_.setMapSize(w, h); }
  void setFocus();                                          // follows the own player
  bool complete() const { return !doRender_ && pieces_.complete(); }      // the ground in view is drawn
  void clear() { pieces_.clear(); }                         // another map comes
  Point toScene(Point window) const;

 private:
  void tick();
  void place();
  void removeOutBrost();
  void touched(const Touch& touch);
  void stageClick(Point window);

  Ref<Node> ground_ = make<Node>();                         // moves below the layer that takes the touches
  LibMapList pieces_{*ground_};
  LibMapViewport viewport_;
  LibSceneObjController figures_;
  bool doRender_ = false;
  int frameCount_ = 0;
};

void closeMainMenu();                                       // the player has something else to do
