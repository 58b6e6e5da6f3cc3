#pragma once

void addTriggerHandlers();                                  // for triggers() of all types but the windows
