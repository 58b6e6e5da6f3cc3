#pragma once
// The server's time in whole seconds, which is how messages and tables give it.
#include "data/model/system_date_info.h"

inline int64_t serverSeconds() { return models::systemDateInfo->getSystemTime() / 1000; }
inline int64_t secondsUntil(int64_t time) { return time - serverSeconds(); }  // negative once it has passed
