/*
 * Looks up a PK mode's name and announces a mode.
 */
#pragma once
#include <string_view>

#include "protocol/pk_mode.h"

namespace PKmodeType {

std::string_view name(Mode mode);
void showChangeTip(Mode mode);

}  // namespace PKmodeType
