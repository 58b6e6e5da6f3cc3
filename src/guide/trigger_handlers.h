#pragma once

void addTriggerHandlers();  // registers the handlers of scripted actions, such as walking to an NPC, with triggers()
