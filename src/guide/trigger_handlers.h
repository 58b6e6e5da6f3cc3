#pragma once

void addTriggerHandlers();  // for triggers()
