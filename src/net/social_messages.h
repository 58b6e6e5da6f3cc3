/*
 * Declares the function that installs the handlers for friend and team messages.
 */
#pragma once

void registerSocialMessages();
