#pragma once

void addTriggerHandlers();  // adds the handlers of this file to triggers()
