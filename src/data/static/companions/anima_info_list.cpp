#include "data/static/companions/anima_info_list.h"

#include "data/static/world/direct_type.h"

std::string CharacterAnimaInfo::getFrameByIndex(int index, int direction) const {
  if (index < 1 || index > dirFrameCount) return {};
  bool away = direction == DirectType::leftTop || direction == DirectType::rightTop;
  std::string_view view = views == 1 ? "0" : away ? "4" : "2";
  std::string number = std::to_string(index - 1);
  return std::string(view) + (number.size() < 2 ? "0" : "") + number + ".png";
}
