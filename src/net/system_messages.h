/*
 * Declares the function that installs the handlers for system messages.
 */
#pragma once

void registerSystemMessages();
