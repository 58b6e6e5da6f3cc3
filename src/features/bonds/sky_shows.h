#pragma once
// Flowers and fireworks over the whole window, when a notice celebrates something. One show runs at a time.
#include "engine/scene/sprite.h"

class FlowerBehavior : public Node {
 public:
  explicit FlowerBehavior(int kind);  // SkyShow::flowers rise, all others fall

 private:
  struct FollowItemInfo {
    Ref<Sprite> image;
    Point speed;
    float scaleSpeed, rotationSpeed;
    bool tick();  // moves the flower; returns false once the flower has left the game window at the top or at a side
  };
  void createRandomItem();
  void tick();
  int kind_, ageFrames_ = 0;
  std::vector<FollowItemInfo> flowers_;
};

// One ring of rays of a firework.
class FireworkItemView : public Node {
 public:
  FireworkItemView(Colour colour, int durationFrames, int rayCount, int delayFrames);

 private:
  struct Ray {
    Ref<Sprite> image;
    float speed, length;
  };
  void tick();
  std::vector<Ray> rays_;
  int durationFrames_, ageFrames_;
  float offset_ = 0;
};

class SkyShows : public Owner {
 public:
  SkyShows();

 private:
  void flyflower(int kind);
  void startFireworks(int kind);
  void addBurst();
  void stopShow();
  Node& skyLayer();

  WeakRef<Node> skyLayer_;
  WeakRef<FlowerBehavior> flowers_;
  int kind_ = 0, burstsLeft_ = 0;  // of the fireworks
};
