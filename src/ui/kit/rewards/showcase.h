// Presents a prize: rays of light behind it, and a picture that moves up and down. Both are centred on the origin of their parent.
#pragma once
#include <string>
#include <string_view>

#include "engine/scene/sprite.h"

void showRays(Node& parent);
std::string firstPurchaseWeapon();  // picture of the weapon that the player gets for the first purchase of gold

class BobbingPicture : public ImageView {
 public:
  BobbingPicture(std::string_view path, float height, float pointsPerFrame);

 private:
  void tick();
  float height_, step_, offset_ = 0;
};
