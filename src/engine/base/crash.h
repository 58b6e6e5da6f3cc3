#pragma once
// From here on, uncaught errors and crashes print 40 dashes, the message, the call stack and 40 dashes.
void reportCrashes();
