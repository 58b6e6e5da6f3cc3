/*
 * Sets up the guide by adding its trigger handlers and common checks.
 */
#include "guide/install.h"

#include "guide/red_dots/common_checks.h"
#include "guide/trigger_handlers.h"

void installGuide(Game&) {
  addTriggerHandlers();
  addCommonChecks();
}
