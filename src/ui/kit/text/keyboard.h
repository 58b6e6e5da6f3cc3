#pragma once
#include "engine/app/app.h"

// With real keys, a screen puts the caret into its edit box at once. A phone's keyboard would cover half of the screen.
inline bool hasRealKeyboard() { return platform() != Platform::android && platform() != Platform::ios; }
