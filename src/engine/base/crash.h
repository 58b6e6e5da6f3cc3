#pragma once
// After this call, uncaught exceptions and crashes print 40 dashes, the message, the call stack and 40 dashes.
void reportCrashes();
