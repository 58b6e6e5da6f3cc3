// Shows off a prize: light behind it, and a picture that floats. Each stands at the origin of its place.
#pragma once
#include <string>
#include <string_view>

#include "engine/scene/sprite.h"

void showRays(Node& place);
std::string weaponOfCareer();  // the file of its picture: what the own player's first recharge brings

class BobbingPicture : public ImageView {
 public:
  BobbingPicture(std::string_view path, float height, float pointsAFrame);

 private:
  void tick();
  float height_, step_, lifted_ = 0;
};
