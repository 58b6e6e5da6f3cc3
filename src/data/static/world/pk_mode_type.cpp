/*
 * Gives PK modes their Chinese names and shows the name in a tip.
 */
#include "data/static/world/pk_mode_type.h"

#include "core/notice.h"
#include "core/texts.h"

namespace PKmodeType {

std::string_view name(Mode mode) {
  static constexpr std::string_view nameList[] = {"和平", "自由", "善恶", "队伍", "PK"};
  // Modes outside this range get an empty name.
  if (mode < PEACE || mode > CLUB) return {};
  return nameList[mode];
}

void showChangeTip(Mode mode) { notice().showTip(texts("PKmodeType.text1", name(mode))); }

}  // namespace PKmodeType
