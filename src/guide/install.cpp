#include "guide/install.h"

#include "guide/trigger_handlers.h"

void installGuide(Game&) { addTriggerHandlers(); }
