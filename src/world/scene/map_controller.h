#pragma once
// Shows the ground, moves the camera, and handles touches on the map.
#include <array>

#include "engine/scene/widget.h"
#include "world/map/lib_map_list.h"
#include "world/map/lib_map_viewport.h"
#include "world/map/lib_scene_obj_controller.h"

class MapController : public Owner {
 public:
  MapController();
  LibSceneObjController& getSoController() { return figures_; }
  void setMapSize(float w, float h) { viewport_.setMapSize(w, h); }
  void setFocus();                   // moves the camera to the local player
  bool loadView();                   // returns true once all ground pictures in view are loaded
  void shake() { shakeFrame_ = 0; }  // shakes the view after a strong hit
  void clear() { tiles_.clear(); }   // called when another map is entered
  Point toScene(Point window) const;
  bool isInSight(Point position) const;  // whether objects at this point are visible, or just beyond the edge of the view

 private:
  static constexpr std::array<float, 7> SHAKE_OFFSETS{-10, 0, 0, -4, 0, -4, 0};  // in pixels, for one frame each

  void tick();
  void placeLayers(float shakeOffset);
  void removeUnreported();
  void onTouch(const Touch& touch);
  void stageClick(Point window);

  Ref<Node> ground_ = make<Node>();  // moves inside mapContainer, which stays in place and receives the touches
  LibMapList tiles_{*ground_};
  LibMapViewport viewport_;
  LibSceneObjController figures_;
  bool needsPlacing_ = false;
  size_t shakeFrame_ = SHAKE_OFFSETS.size();
  int frameCount_ = 0;
};

void shakeScreen();  // does nothing if the player has disabled it in the settings
