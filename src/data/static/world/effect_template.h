#pragma once
#include <string>
#include <vector>

#include "core/career.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// A sprite animation that is played on the map or on a screen.
struct EffectTemplateInfo {
  enum Type : int { animation = 0, bullet = 1, line = 2, range = 3 };

  int id = 0;
  std::vector<std::string> frames;  // numbers of the pictures in the sprite sheet, in the order in which they are shown
  int xoffset = 0, yoffset = 0;
  int picPath = 0;  // number of the sprite sheet
  int count = 0;    // number of small effects that make up a line or a range
  int bound = 0;    // 1 = points in the direction of the bullet that ends with this effect
  int time = -1;    // duration in milliseconds; -1 = plays once; from 800000000 on, it never ends
  int addMode = 0;
  bool isMove = false;
  int completeEffect = 0;  // effect that is played where a bullet ends
  Type type{};
  int param1 = 0;  // bullet: speed in points per frame; line and range: frames between two small effects
  int param2 = 0;  // bullet: distance from the target at which it stops; range: width
  int param3 = 0;  // range: height
  int param4 = 0;
  float scale = 1;

  void fields(auto& io) {
    io.int32(id);
    column::pieces(io, frames, ',');
    io.int32(xoffset).int32(yoffset).int32(picPath).int32(count).int32(bound).int32(time).int32(addMode).boolean(isMove);
    io.int32(completeEffect).int16(type).int16(param1).int16(param2).int16(param3).int16(param4);
    column::scaled(io, scale, 1000);
  }
};

class EffectTemplateList : public TemplateList<EffectTemplateInfo, &EffectTemplateInfo::id> {
 public:
  // Effects that the code refers to by id.
  enum : int {
    clickStage = 1,
    upgrade = 2,
    gate = 5,
    acceptTask = 6,
    submitTask = 7,
    loading = 8,
    answerWrong = 17,
    answerRight = 18,
    finger = 27,       // points at what the player can tap
    success = 35,      // an upgrade has succeeded
    activity = 36,     // a ring of light around an icon
    datiEffect = 37,   // a ring of light, in the quiz and around several buttons
    chestRing = 38,    // a ring of light, above all around a chest that can be claimed
    nextUpgrade = 75,  // a light around what can be raised next
    selfEffect = 86,
    cardFlip = 103,
    seatRing = 1075,  // a ring on the ground, where a figure can stand
  };

  struct WeaponEffect {
    int id;      // 0 = no effect
    int scaleX;  // -1 = mirrored
  };
  static WeaponEffect getWeaponEffectAndScale(Career career, int direction);
};

namespace allTemplates {
extern Table<EffectTemplateList> effectTemplateList;
}
