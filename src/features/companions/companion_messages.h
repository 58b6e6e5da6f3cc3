/*
 * Offers the single call that registers the handlers for companion messages.
 */
#pragma once

void registerCompanionMessages();
